// Bosses that teams fight: today's levels, the chosen one, and seasons.
#include <algorithm>

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/time/DateTime.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "data/data_multiplayer_boss.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/InCity.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/team/TeamBattleInstanceInfoScreen.h"
#include "features/versus/team/TeamBattleRobots.h"
#include "features/versus/team/TeamBattleSelectInstanceScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "net/store/Parts.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

// Keeps the server's replies about team boss fights in NetDataMgr and takes the player from the
// lobby through the fight to its result. The list reply fills two lists, and TeamBattleInstType
// decides which of them a choice is looked up in. The chosen nest and boss stay in
// SelectMultiplayerNest and SelectMultiplayerBoss; the nest sets the battle level on entry and the
// kind of damage quest at the end. So a choice has to be stored before the enter reply arrives, or
// the level keeps the value of its table. Season and rank replies are kept whole and announced by
// message.
class TeamBattleSelectInstanceScreen;
class TeamBattleInstanceResultScreen;

namespace {

// The order of the nests: those of the guild first, then open ones, by kind and time.
auto LobbyOrder(const TeamBattleInstanceInfo& info) {
  // Tuples compare from left to right and false sorts before true, hence the negations. An open
  // nest that isn't the guild's gives (true, false, ...) and a closed one (true, true, ...), so
  // the open one comes first whatever their kinds and times.
  return std::tuple(info.instance_type() != GuildInstanceType, !info.is_open(), info.instance_type(),
                    info.instance_time());
}

void Tell(MsgConst event) { MessageDispatcher<MsgConst>::SendMessage(event, 0); }

}  // namespace

// ---- Choosing a level

void NetDataMgr::HandleTeamBattleInstanceListRes(Shared<TeamBattleInstanceListRes> reply) {
  TeamBattleScore = reply->score();
  // Both counts are totals from the server. Between two lists the finish handler raises them
  // itself after a win.
  TeamBattleIntstanceRewardCount = reply->instance_receive_count();
  TeamBattleLevelRewardCount = reply->level_receive_count();
  // The parts belong to the reply's memory, so the reply is handed over along with the list inside
  // it.
  TeamBattleInstList = PartsOf(reply, reply->mutable_instance_list());
  // Stable, so nests with equal keys stay in the order the server sent.
  std::ranges::stable_sort(TeamBattleInstList, {}, [](auto& info) { return LobbyOrder(*info); });
  TeamBattleLevelList = PartsOf(reply, reply->mutable_level_list());
  // The lists are stored by now, so in a fight the data is still renewed and just the screens are
  // left alone.
  if (!IsInCity()) return;  // a friend has called him into a fight meanwhile
  // The info screen is asked first; if it is open, the selection screen gets no call from here.
  // With neither open, the reply itself opens the selection.
  if (auto nest = GameUIRoots::Get<TeamBattleInstanceInfoScreen>()) return nest->OnInstances();  // a new day
  if (auto nests = GameUIRoots::Get<TeamBattleSelectInstanceScreen>()) return nests->ShowInstances();
  MultiplayManager::Instance()->SelectMode = MultiplayerType::TeamBattle;
  MultiplayManager::Instance()->Open<TeamBattleSelectInstanceScreen>();
}

// The leading :: names the enum, which the field of the same name hides inside the class.
void NetDataMgr::SetTeamBattleInstanceType(::TeamBattleInstType type) { TeamBattleInstType = type; }

// Picks the entry, the nest and the boss for a fight, each by its own lookup. One that isn't found
// leaves the earlier choice in place, unlike in setSelectMNest, which clears it.
void NetDataMgr::ChangeTeamBattleInstanceInfo(TeamBattleInstanceType type, int32 difficulty, int32 levelId) {
  const bool isActivity = TeamBattleInstType == ::TeamBattleInstType::Activity;
  for (auto& info : isActivity ? TeamBattleInstList : TeamBattleLevelList) {
    // Activities are matched by kind and other fights by the boss's level id; the other argument
    // plays no part in this loop. The first match wins.
    if (isActivity ? info->instance_type() != type : info->boss_level_id() != levelId) continue;
    SelectTeamBattleInstInfo = info;
    break;
  }
  auto tables = DataManager::Instance();
  // The nest also depends on DifficultyMode(), so the same type and difficulty can lead to another
  // row in another mode.
  if (auto nest = tables->GetMultiplayerNestByModeDiff(type, difficulty, DifficultyMode()))
    SelectMultiplayerNest = nest;
  if (auto boss = tables->GetMultiplayerBossByLevelId(levelId)) SelectMultiplayerBoss = boss;
}

// Overwrites both choices even when a lookup finds nothing, so an unknown id leaves null and a
// line in the log. Code that reads the nest has to check it first, as the handlers below do. The
// argument called instance is looked up as a boss's level id.
void NetDataMgr::setSelectMNest(int32 instance, int32 nest) {
  SelectMultiplayerBoss = DataManager::Instance()->GetMultiplayerBossByLevelId(instance);
  SelectMultiplayerNest = DataManager::Instance()->GetMultiplayerNestByInstId(nest);
  if (!SelectMultiplayerBoss) Console::Error("No boss for level " + std::to_string(instance));
  if (!SelectMultiplayerNest) Console::Error("No nest " + std::to_string(nest));
}
void NetDataMgr::SetClientTeamBattleType(int32 instance, int32 nest) { setSelectMNest(instance, nest); }

std::vector<Ptr<Data::MultiplayerNest>> NetDataMgr::GetMulitiplayNestListByType(TeamBattleInstanceType type) {
  return DataManager::Instance()->GetMultiplayNestByMode(type, DifficultyMode());
}

// ---- The fight

void NetDataMgr::HandleTeamBattleInstanceEnterRes(Shared<TeamBattleInstanceEnterRes> reply) {
  // The counters of the previous fight are cleared before anything of the new one is set.
  SceneDropingManager::treasureInInstance = SceneDropingManager::treasureOpenCount = 0;
  HandbookDataMgr::Instance()->InstMaterialCount = 0;
  IsCollectLimit = false;
  // Has to precede the lookups below, which read the id back through InstEnterId().
  SetInstEnterId(reply->enter_instance_id());
  InstanceSpaceId = reply->uniqid();
  if (auto row = DataManager::Instance()->GetInstById(InstEnterId(), -1)) {
    // The battle level is written before the equipment and soul cores are brought to level below.
    if (SelectMultiplayerNest) row->set_battle_level(SelectMultiplayerNest->player_ce());
    AppGlobal::nLevelID = DataManager::Instance()->GetInstLevelId(InstEnterId());
    UpdateRoleBagEquipsTolevel();
    UpdateSoulCoreItemsTolevel();
    UpdateSoulCoresOnSkillsTolevel();
  }
  const auto now = GameAppStateManager::GetCurrentWorldState();
  // From any other state the reply just prepares the data; neither the room nor the game state
  // changes.
  if (now != GameAppState::MainCity && now != GameAppState::GuildCamp) return;
  MultiplayManager::Instance()->ChangeRoomStateToFighting();
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}

void NetDataMgr::HandleTeamBattleInstanceFinishRes(Shared<TeamBattleInstanceFinishRes> reply) {
  using CClientSendMessage::SendQuestInfoUpdateReq;
  InstLeaveId = reply->leave_instance_id();
  PlayTotalFailedTimes = reply->failed_time();
  TeamBattleInstanceFinishResMsg = reply;
  const bool isActivity = TeamBattleInstType == ::TeamBattleInstType::Activity;
  // The conditional yields one of the two fields themselves, not a copy, so ++ raises the stored
  // count. A lost fight leaves both as they were.
  if (reply->is_success()) (isActivity ? TeamBattleIntstanceRewardCount : TeamBattleLevelRewardCount)++;

  const int32 members = ToInt(GameNetPortal::Instance()->ConnectPlayerDic.size());
  // With nobody in ConnectPlayerDic the fight doesn't count as played together.
  if (members > 0) SendQuestInfoUpdateReq(QuestCompleteType::MultiPlay, 1, 1, 0);
  if (isActivity && reply->is_success()) SendQuestInfoUpdateReq(QuestCompleteType::TeamBattleActivity, 1, 0, 0);
  TaskInfoTeamBattleBossDamage();
  SendQuestInfoUpdateReq(QuestCompleteType::BossSuccess, 1, members, 0);

  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBS, 0, AppGlobal::m_MainPlayer);
  // The fight's panel is closed and the scene moved to its result stage before the result screen
  // opens.
  GameUIRoots::Close<FightUICommonPanel>();
  BattleSceneManager::Instance()->GoTo(LevelStage::Result);
  if (reply->is_success()) AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::IDLE);
  GameUIRoots::Open<TeamBattleInstanceResultScreen>();
  // The summary needs the nest's mode, so without a chosen nest none is sent.
  if (SelectMultiplayerNest)
    QevCollectClient::TeamBattleGameEndSummary(SelectMultiplayerNest->mode(), reply->is_success(), members,
                                               static_cast<int32>(reply->pass_time()));
}

// Reports the damage the main player has done, under the guild's quest type if the chosen nest is
// the guild's. With no nest chosen it counts as ordinary boss damage. The main player has to
// exist, as it is read without a check.
void NetDataMgr::TaskInfoTeamBattleBossDamage() {
  const bool isOfGuild = SelectMultiplayerNest && SelectMultiplayerNest->mode() == GuildInstanceType;
  CClientSendMessage::SendQuestInfoUpdateReq(
      isOfGuild ? QuestCompleteType::BossDamageGuild : QuestCompleteType::BossDamage, 1,
      AppGlobal::m_MainPlayer->roleInfo->DamageNum, 0);
}

// Members that AI plays, likenesses of other players.
void NetDataMgr::HandleTeamBatteMatchAIRes(Shared<TeamBattleMatchAIRes> reply) {
  // Kept by type: a new reply replaces the members of its own type and leaves those of the others.
  invatesDic[reply->type()] = PartsOf(reply, reply->mutable_info());
  TeamBattleRobots::Add(invatesDic[reply->type()]);
}

// ---- Times and seasons

void NetDataMgr::HandleTeamBattleInstanceStartTimeRes(Shared<TeamBattleInstanceStartTimeRes> reply) {
  const auto start = DateTime::Parse(reply->instance_start_time()), end = DateTime::Parse(reply->instance_end_time()),
             next = DateTime::Parse(reply->instance_next_start_time());
  // All three times or none: if just the next start can't be parsed, start and end become 0 too,
  // so readers never see a half-filled set.
  const bool areKnown = start && end && next;
  TeamBattleStartTime = areKnown ? start->Ticks() : 0;
  TeamBattleEndTime = areKnown ? end->Ticks() : 0;
  TeamBattleNextStartTime = areKnown ? next->Ticks() : 0;
}

// The reply is stored before the message goes out, so a listener that reads the field finds the
// new season. The two handlers below keep the same order.
void NetDataMgr::HandleTeamBattleSeasonInfoRes(Shared<TeamBattleSeasonInfoRes> reply) {
  teamBattleSeasonInfoRes = reply;
  Tell(MsgConst::Msg_TeamBattleSeasonInfo);
}
void NetDataMgr::HandleTeamBattleRankInfoRes(Shared<TeamBattleRankListRes> reply) {
  teamBattleRankList = reply;
  Tell(MsgConst::Msg_TeamBattleRank);
}
void NetDataMgr::HandleTeamBattleLastSeasonInfoRes(Shared<TeamBattleLastSeasonInfoRes> reply) {
  TeamBattleLastSeasonInfo = reply;
  Tell(MsgConst::Msg_TeamBattleLastSeasonInfo);
}
