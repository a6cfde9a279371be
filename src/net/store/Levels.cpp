// The level that is being played: entered, left, and what the pass opens.
#include "net/send/Levels.h"
#include "account/PlatformInteraction.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/CGPlay.h"
#include "app/GameAppStateManager.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SecretAreaOfSoulManager.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_area_unlock.pb.h"
#include "data/data_battle.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/scene/Random.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "net/send/Roles.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

// The type may stay incomplete, as it is used just to look up the screen's name.
class DailyLevelScreen;

namespace {

constexpr const char* kChaosGuide = "heighChaosLevelGuide";

bool IsGuidedChaosLevel(NetDataMgr& store) {
  // The guide applies to one level without a rank, which the table names as text: id 1203 at
  // difficulty 2 must read exactly "1203,2".
  if (!store.IsHeiChaosGuide || store.LevelRank != 0) return false;
  return DataManager::Instance()->GetGlobalValue(GlobalType::HeigChaosLevel, "") ==
         std::to_string(store.InstEnterId()) + "," + std::to_string(store.LevelDif());
}

// Each role has its own chaos. Floors have none: two who climb them together would meet different foes.
bool IsChaosLevel(NetDataMgr& store) {
  return IsGuidedChaosLevel(store) ||
         (store.LevelRank == 0 && store.IsInstanceInEvent(RET_HighLevelChaos, store.InstEnterId(), store.LevelDif()));
}

// Who goes back to his boss meets the same one.
void ChooseChaosBoss(NetDataMgr& store, const Data::Instance& row) {
  auto level = DataManager::Instance()->GetLevelCfg(Ex::ParseInt(row.level_cfg_id()));
  // The choice lives in the store, not here, so on the way back to the boss it is still there and
  // nothing is rolled.
  if (!AppGlobal::isEnterBossBattle(false)) {
    const bool isPlayer = Random::Range(0, 100) >= 50;
    // Without a level row there is no player as boss and the battle id is 0.
    store.IsChaosNPCBoss = level && isPlayer;
    store.ChaosBattleId =
        level ? store.GetBattleIdByWeight(isPlayer ? level->confusion_npc() : level->confusion_boss()) : 0;
  }
  // The flag is set only together with a level row, which is why level can be read below without a
  // test. That holds on the way back too, as long as the row is the one the choice was made for.
  if (!store.IsChaosNPCBoss) return;
  auto battle = DataManager::Instance()->GetBattleInfo(store.ChaosBattleId, level->level());
  auto foe = battle ? DataManager::Instance()->GetFoeItem(Ex::ParseInt(battle->monstergroupid())) : nullptr;
  // The request needs the whole chain: battle row, its monster group read as a number, and the foe
  // of that number. If a link is missing, nothing is asked.
  if (foe) CClientSendMessage::SendHeighChaosPilotReq(foe->roleid());
}

// The state tells how the level was reached: 2 from a result, 3 from a result back to the boss, 1
// from the fight panel and 0 from elsewhere. Ranked levels are not reported.
void TellAnalytics(NetDataMgr& store, int32 state, const std::string& oldSpace = "0") {
  if (store.LevelRank != 0) return;
  if (store.InstEnterId() == kPrologue) {
    store.EnterNewPlayerGuide = true;
    PlatformInteraction::Instance()->SendGameEvent("enter_new_player_guide");
  }
  QevCollectClient::LevelEventEnter(store.InstEnterId(), store.InstanceSpaceId, oldSpace, store.LevelDif(), state);
}

// The screen that has asked for the level leads into it: a result, the map, a story or another.
void GoIntoLevel(NetDataMgr& store, const std::string& oldSpace) {
  // The first screen found wins, so the order matters: a result that is open over the map takes
  // the answer and the map is not told. Each branch reports to analytics before it hands over.
  auto state = GameAppStateManager::Instance();
  if (auto result = GameUIRoots::Get<InstanceResultScreen>()) {
    TellAnalytics(store, AppGlobal::isEnterBossBattle(false) ? 3 : 2);
    return result->OnInstanceEnterRes();
  }
  if (CGPlay::Instance) {
    TellAnalytics(store, 0);
    return CGPlay::Instance->OnMsg_InstanceEnterRes();
  }
  // These stay until the loading screen covers them.
  auto map = GameUIRoots::Get<LevelSelectPanel>();
  // Either screen is enough to start the fight, but the map alone is told that the player is let
  // in.
  if (map || GameUIRoots::GetUI(ScreenRow::Of<DailyLevelScreen>().name)) {
    TellAnalytics(store, 0);
    if (map) map->OnLetIn();
    return state->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
  }
  // Unlike the map, this panel and the story screen change the state in their own handlers, if at
  // all, and are closed here at once.
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    TellAnalytics(store, 1, oldSpace);
    panel->HandlerSpaceInstanceEnterRes();
    GameUIRoots::Close<FightUICommonPanel>();
    return;
  }
  TellAnalytics(store, 0);
  if (auto story = GameUIRoots::Get<StoryLevelScreen2>()) {
    story->HandlerSpaceInstanceEnterRes();
    GameUIRoots::Close<StoryLevelScreen2>();
    return;
  }
  // With none of those screens open, the fight starts from the city or the guild camp. In any
  // other state the answer moves the player nowhere.
  const auto now = GameAppStateManager::GetCurrentWorldState();
  if (now == GameAppState::MainCity || now == GameAppState::GuildCamp)
    state->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}

}  // namespace

// ---- Entering

void NetDataMgr::HandlerSpaceInstanceEnterRes(Shared<InstanceEnterRes> reply) {
  // The store is filled first and GoIntoLevel comes last, so that the screens it calls find the
  // data of the new level and not of the one before.
  SceneDropingManager::treasureInInstance = SceneDropingManager::treasureOpenCount = 0;
  HandbookDataMgr::Instance()->InstMaterialCount = 0;
  IsCollectLimit = false;
  // The difficulty is the one already in the store, so it has to be set before the answer arrives.
  // The call also drops the cached table row of the last level.
  SetInstEnterId(reply->enter_instance_id(), LevelDif());
  // Each list points into the reply and shares its ownership, so the reply lives as long as one of
  // them is held.
  auto list = [&](bool has, InstanceDropList* drops) { return has ? Shared<InstanceDropList>(reply, drops) : nullptr; };
  WeakMonsterDrop = list(reply->has_weak_monster_drop(), reply->mutable_weak_monster_drop());
  StrongMonsterDrop = list(reply->has_strong_monster_drop(), reply->mutable_strong_monster_drop());
  BossDrop = list(reply->has_boss_drop(), reply->mutable_boss_drop());
  BrokenObjDrop = list(reply->has_broken_obj_drop(), reply->mutable_broken_obj_drop());
  LevelDrop = list(reply->has_level_drop(), reply->mutable_level_drop());
  InstanceDoaDropList = PartsOf(reply, reply->mutable_doa_drop());
  InstanceCollectionDropList = PartsOf(reply, reply->mutable_collection_drop());
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_TriggerAwakeMonsterEvent);
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_CheckMonsterInfoEvent);
  // The old space id is needed for analytics and is overwritten by this very step.
  const std::string oldSpace = std::exchange(InstanceSpaceId, reply->uniqid());

  auto row = DataManager::Instance()->GetInstById(InstEnterId_, -1);
  // Everything below reads the row without a test, so control must not come back from here.
  if (!row) Give("no row for instance " + std::to_string(InstEnterId_));
  UpdateRoleBagEquipsTolevel();
  UpdateSoulCoreItemsTolevel();
  UpdateSoulCoresOnSkillsTolevel();

  // Floors of the cloister go their own way: neither the chaos steps nor GoIntoLevel run for them.
  if (row->chapter_type() == IT_EndlessCloister) return EndlessRes(row);
  AppGlobal::nLevelID = DataManager::Instance()->GetInstLevelId(row);
  if (!AppGlobal::isEnterBossBattle(false)) IsChaosInstance = IsChaosLevel(*this);  // his boss waits as he was
  if (row->chapter_type() == IT_SoulOfSecrtArea) SecretAreaOfSoulManager::Instance()->Init();
  // On the way back to the boss the flag is still that of the first entry, so this runs again,
  // keeps the choice and repeats the request for the player's figure.
  if (row->chapter_type() == IT_General && IsChaosInstance) ChooseChaosBoss(*this, *row);
  GoIntoLevel(*this, oldSpace.empty() ? "0" : oldSpace);
}

// ---- Leaving

void NetDataMgr::HandlerSpaceInstanceLeaveRes(Shared<InstanceLeaveRes> reply) {
  auto battle = BattleSceneManager::Instance();
  const int32 left = reply->leave_instance_id();
  // Taken from the id in the reply, not from InstEnterId.
  const auto kind = DataManager::Instance()->GetChapterTypeById(left);
  if (kind == IT_EndlessCloister) {
    // The two kinds of cloister count their daily rewards apart, and the reply does not say which
    // one it means; the kind last chosen on the screen decides.
    if (EndlessCloisterScreen::EndlessTypeCur == EndlessType::skill)
      RoleBaseInfo->set_endless_cloister_receive_reward_cnt(reply->everydaypasstimes());
    else
      RoleBaseInfo->set_endless_cloister_talent_receive_reward_cnt(reply->everydaypasstimes());
  }
  InstLeaveId = left;
  PlayTotalFailedTimes = reply->failed_time();
  // A reply without stars is a level left but not passed, so the last played levels stay as they
  // were.
  if (reply->pass_star() > 0) {
    auto next = GetNextInst();
    if (kind == IT_Hero && (InstLastJyId == 0 || (next && next->id() == left))) InstLastJyId = left;
    if (kind == IT_General) {
      const int32 chapter = DataManager::Instance()->GetChapterIdById(left, LevelDif());
      if (DataManager::Instance()->GetChapterMapDataById(chapter)) InstLastNormalId = left;  // not the choice of a camp
      if (battle->instanceRank) CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::MultiPlay, 1, 4, 0);
    }
    if (LevelDif() == 1 && left == kPrologue)
      QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_FinishTeachInstance);
  }
  SecretAreaOfSoulManager::Instance()->Finish();
  if (auto screen = GameUIRoots::Get<InstanceResultScreen>()) screen->OnInstanceLeaveRes(reply);
  UpdataAreaInfo(reply);
  UpdateInstanceAllComplete(reply);
  if (!battle->instanceRank)
    QevCollectClient::UpdateInstanceBossFightDuration(
        LevelDif(), left, ToInt(BattleLogicManager::Instance()->BossTime()), reply->pass_star() > 0);
  // Leaving ends the guide, passed or not, and the saved "0" records that. The test reads the
  // level from InstEnterId, so it has to run before that is set to the city's 0.
  if (IsGuidedChaosLevel(*this)) {
    IsHeiChaosGuide = false;
    CClientSendMessage::SaveRoleSignStrValue(kChaosGuide, "0");
  }
}

void NetDataMgr::UpdataAreaInfo(Shared<InstanceLeaveRes> reply) {
  // Without a reply the areas listed under "0" are asked for. With one, only a first pass counts,
  // under a key of level and difficulty: level 1105 at difficulty 1 looks for "1105,1".
  if (reply && !reply->is_first()) return;
  const std::string key = reply ? std::to_string(reply->leave_instance_id()) + "," + std::to_string(LevelDif()) : "0";
  const auto& unlocked = RoleBaseInfo->maincityareainfo().areaunlock_infos();
  // Areas that are active or already unlocked are left out, so calling this again asks for nothing
  // that the role's data already shows.
  for (auto row : DataManager::Instance()->GetAreaUnlockByOpenlevel(key))
    if (!AreaIsActive(row->id()) && !Has(unlocked, row->id()))
      CClientSendMessage::SendAreaChangeReq(C_AreaUnlockReq, row->id());
}

void NetDataMgr::HandlerSpaceInstanceLeaveFaild() {
  // Guarded, so that trouble in the screen does not keep the secret area from being finished.
  if (auto screen = GameUIRoots::Get<InstanceResultScreen>())
    Guard("a lost level", [&] { screen->OnInstanceLeaveFaild(); });
  SecretAreaOfSoulManager::Instance()->Finish();
}

void NetDataMgr::HandlerSpaceInstanceQuitRes() {
  // The answer may come when the battle scene is already gone, so its existence is asked first.
  if (BattleSceneManager::Exists()) BattleSceneManager::Instance()->OnInstanceQuitRes();
}

void NetDataMgr::HandleInstanceLuanRuRes(Shared<InstanceLuanRuRes> reply) {
  // Replaces the list of this type and leaves the others. It is stored before the message and the
  // lobby's update, so that both find the new list.
  invatesDic[reply->type()] = PartsOf(reply, reply->mutable_info());
  if (AppGlobal::isInPvp) MessageDispatcher<UIMsg>::SendMessage(UIMsg::PVPLuanRuReq, 0, reply);
  if (auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>()) lobby->FillImages();
}
