/*
 * Sends the requests for entering and leaving levels and for what happens inside them. Entering
 * reads the chosen level from Store(), so that must be set before; a refusal puts the choice back.
 * Leaving gathers the result from the fight's managers and is repeated through ReportAgain while
 * no answer comes. SendInstanceLeaveTimes links these steps: it counts the reports, and at 0 a
 * pending repeat is dropped. The requests from within a level carry the space id where the server
 * needs to know the run, and pass the reply to the caller's callback.
 */
#include "net/send/Levels.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/SecretAreaOfSoulManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/GreedBorderManager.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/guild/GuildData.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/InstanceRank.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

namespace {

// Tells how long a ranked level has taken; says whether its ticket is used up.
bool EndRankedLevel() {
  auto store = Store();
  const bool isAlive = !AppGlobal::isPlayerDead;
  // A level counts as played together if it was shared at some time, even if he is alone at its
  // end.
  const bool isTogether =
      AppGlobal::isInPvp || AppGlobal::IsInstanceRankHelper || BattleSceneManager::Instance()->wasShared;
  // The time becomes whole seconds before it is multiplied: 83 seconds are reported as 83000 ms,
  // and finer parts are lost.
  const int32 seconds = ToInt(GameUIRoots::Instance->playtime);
  if (!isTogether)
    CClientSendMessage::SendPassLevelRefreshTimeReq(store->InstEnterId(), store->LevelDif(), store->LevelRank,
                                                    seconds * 1000);
  // The third value is 1 for a level played together and 2 for one played alone.
  QevCollectClient::RankGameEndSummary(store->InstEnterId(), isAlive, isTogether ? 1 : 2, seconds);
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RankPassWithTimeLimit, 1, store->LevelRank,
                                             seconds * 1000);
  // The ticket is spent only by a living player in his own level. The dead, helpers and guests of
  // a floor get false.
  return isAlive && !AppGlobal::IsInstanceRankHelper && !NetworkInstanceRankClient::isFloorGuest;
}

}  // namespace

// Asks for the level in the store, with its difficulty and rank. Who wants another one has to
// change the store first, which is why a refusal must undo that change.
void CClientSendMessage::SendInstanceEnter() {
  InstanceEnterReq request;
  request.set_enter_instance_id(Store()->InstEnterId());
  request.set_instance_difficult(Store()->LevelDif());
  request.set_enter_rank(Store()->LevelRank);
  auto comeBack = [](bool isLetIn) {
    // With leave to enter there is nothing to put back.
    if (isLetIn) return;
    // From the guild's hall he wanted to plunder somebody. Else that one would come, too, when he tries another.
    if (GameAppStateManager::IsIn(GameAppState::GuildCamp)) Store()->GuildNetInfo()->PlunderMemberDic.clear();
    // He is where he was: on a floor whose next one stays shut, or in the story, which would be asked for as a floor.
    const auto floor = BattleSceneManager::Instance()->instanceRank;
    // Say he plays the floor of rank 5 and asked for rank 6: LevelRank returns to 5. Outside a
    // fight, or in one without a ranked floor, it becomes 0.
    Store()->LevelRank = GameAppStateManager::IsIn(GameAppState::BattlePVE) && floor ? floor->rank_id() : 0;
    StoryLevelScreen2::ComeBack();
  };
  Ask(CT_Instance, CC_InstanceEnterReq, request, OkDialog().Outcome(comeBack));
}

// Names the floor by enter_level_id and sets no rank. The difficulty is fixed at 1, and
// SendInstanceLeave sends the same 1 for this kind of level, so change both together.
void CClientSendMessage::SendEndlessCloisterEnterReq(int32 instanceId, int32 floorLevelId, int32 endlessType) {
  InstanceEnterReq request;
  request.set_enter_instance_id(instanceId);
  request.set_enter_level_id(floorLevelId);
  request.set_instance_difficult(1);
  request.set_endlesstype(endlessType);
  auto comeBack = [](bool isLetIn) {
    if (!isLetIn) EndlessCloisterFightScreen::OnNotLetIn();
  };
  Ask(CT_Instance, CC_InstanceEnterReq, request, OkDialog().Outcome(comeBack));
}

// The answer may come meanwhile. Time in the fight, and with it all timers, may stand.
static Routine SendLater(Action<> send) {
  // Counts real time, as the game's own may stand still. Afterwards the counter is read anew: 0
  // means that the report is settled.
  AWAIT(RealSeconds(2));
  if (CClientSendMessage::SendInstanceLeaveTimes > 0) send();
}
// Repeats a report after a short pause, until the tenth has failed as well; then a dialog leaves
// it to the player. It doesn't count by itself: send has to raise SendInstanceLeaveTimes, as
// SendInstanceLeave does.
void CClientSendMessage::ReportAgain(Action<> send) {
  constexpr int32 kMostReports = 10;
  // The first report makes the counter 1, so its failure passes 1 < 10 and leads to a second. The
  // tenth makes it 10, the test fails, and the dialog comes.
  if (SendInstanceLeaveTimes < kMostReports) {
    TimerBehaviour::Instance()->StartRoutine(SendLater(send));
    return;
  }
  ShowNetFailedDialog([send] {
    // The counter is set to 0 before sending, so the player's consent starts a new round of ten.
    // If it is 0 already, the matter was settled while the dialog stood open, and nothing is sent.
    if (std::exchange(SendInstanceLeaveTimes, 0) > 0) send();
  });
}

// Reports the end of a level with all that the server needs to settle it. It reads the hero
// through m_MainPlayer without a test, so he must still exist, for a repeat too. A repeat calls
// this function again and thus collects the values anew; just the level's id is kept.
void CClientSendMessage::SendInstanceLeave(int32 levelId) {
  auto store = Store();
  auto battle = BattleSceneManager::Instance();
  auto secretArea = SecretAreaOfSoulManager::Instance();
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;

  ReplyWait wait;
  // The living, and the dead too in the secret area, report until there is an answer. Other deaths
  // are reported once and don't touch the counter.
  if (!AppGlobal::isPlayerDead || secretArea->IsInSecretOfSoul) {
    SendInstanceLeaveTimes++;
    auto report = [=](int32) {
      // The mask is put up at the first failure alone; later ones find a counter above 1.
      if (auto screen = GameUIRoots::Get<InstanceResultScreen>(); screen && SendInstanceLeaveTimes == 1)
        screen->ShowNetWaitingMask(true);
      ReportAgain([=] { SendInstanceLeave(levelId); });
    };
    // With 3 seconds of waiting and the 2 of SendLater, a repeat leaves about 5 seconds after the
    // one before. Ten waits and nine pauses bring the dialog after some 48 seconds.
    wait = {.timeOut = report, .seconds = 3, .showAnim = false};
  } else {
    // After 10 seconds without a reply the store handles the failed leave, and there is no repeat.
    wait = {.timeOut = [](int32) { Store()->HandlerSpaceInstanceLeaveFaild(); }, .seconds = 10};
  }

  InstanceLeaveReq request;
  request.set_leave_instance_id(levelId);
  request.set_instance_difficult(store->LevelDif());
  request.set_enter_rank(store->LevelRank);
  request.set_damage(hero.TotalHurt);
  request.set_hurt(hero.TotalBeHurt);
  request.set_is_dead(AppGlobal::isPlayerDead);
  request.set_uniqid(store->InstanceSpaceId);
  request.mutable_verify()->set_real_damage_sum(hero.RealTotalHurt);
  request.set_leave_level_id(EndlessCloisterFloor::curSelectedFloorNo);
  request.set_treasurenum(battle->TreasureNum());
  request.set_offerorhelp(battle->offerOrHelp);
  // Elsewhere the score stays unset, which differs from a score of 0 only if the field records its
  // presence.
  if (secretArea->IsInSecretOfSoul) request.set_passscore(secretArea->GetSecretAreaOfSoulScore());

  auto row = DataManager::Instance()->GetInstById(levelId, -1);
  const int32 kind = row ? row->chapter_type() : 0;  // a level without a row is left like any other
  // The first kind that fits wins, so a ranked level is looked at only when it is neither of these
  // two.
  if (kind == IT_LandOfLust) {
    request.set_lolbossblood(GreedBorderManager::Instance()->Score);
  } else if (kind == IT_EndlessCloister) {
    // Overrides the difficulty set from the store above, to match what SendEndlessCloisterEnterReq
    // sent.
    request.set_instance_difficult(1);
    request.set_endlesstype(static_cast<int32>(EndlessCloisterScreen::EndlessTypeCur));
  } else if (battle->instanceRank) {
    // More than a question: EndRankedLevel sends the pass time and the quest's progress, and these
    // go out before the leave request.
    request.set_is_costrankitem(EndRankedLevel());
  }
  Ask(CT_Instance, CC_InstanceLeaveReq, request, wait);
}

// Calls the store's handler directly, as if a reply had come.
void CClientSendMessage::SendInstanceQuitReq() { Store()->HandlerSpaceInstanceQuitRes(); }

void CClientSendMessage::SendBattleFoeFinishReq(int32 instanceId, int32 difficulty, const std::string& spaceId,
                                                int32 wave) {
  BattleFoeFinishReq request;
  request.set_instance_id(instanceId);
  request.set_instance_diff(difficulty);
  request.set_uniqid(spaceId);
  request.set_index(wave);
  Ask(CT_Instance, CC_BattleFoeFinishReq, request, Quietly());
}

void CClientSendMessage::SendBattleDropReq(const std::string& spaceId, int32 dropGroup, Answered dropped) {
  BattleDropReq request;
  request.set_uniqid(spaceId);
  request.set_dropgroupid(dropGroup);
  Ask(CT_Instance, CC_BattleDropReq, request, OkDialog().Then(std::move(dropped)));
}

void CClientSendMessage::SendSacrificialReq(const std::string& spaceId, int32 choice, int32 levelId, int32 difficulty,
                                            int32 rank, Answered decided) {
  SacrificialReq request;
  request.set_uniqid(spaceId);
  request.set_sacrificesavior(choice);
  request.set_levelid(levelId);
  request.set_leveldif(difficulty);
  request.set_levelrank(rank);
  Ask(CT_Instance, CC_SacrificialReq, request, Retry().Then(decided));
}

void CClientSendMessage::SendOpenCollectionReq(int32 levelId, int32 difficulty, int32 collection,
                                               const std::string& spaceId, Answered opened) {
  OpenCollectionReq request;
  request.set_levelid(levelId);
  request.set_leveldif(difficulty);
  request.set_collectionid(collection);
  request.set_uniqid(spaceId);
  Ask(CT_Instance, CC_OpenCollectionReq, request, Retry().Then(std::move(opened)));
}

void CClientSendMessage::SendRandomDiceReq(int32 levelId, int32 difficulty, int32 collection,
                                           const std::string& spaceId, int32 dice, Answered rolled) {
  RandomDiceReq request;
  request.set_levelid(levelId);
  request.set_leveldif(difficulty);
  request.set_collectionid(collection);
  request.set_uniqid(spaceId);
  request.set_indexdice(dice);
  // The die's index says which one is thrown; the collection and the space id say where.
  Ask(CT_Instance, CC_RandomDiceReq, request, Retry().Then(std::move(rolled)));  // thrown twice, it costs no more
}

// Unlike the requests for collections this one names no level, just the space id.
void CClientSendMessage::SendTombFinishReq(int32 choice, int32 monsterLevel, const std::string& spaceId,
                                           Answered dropped) {
  TombFinishReq request;
  request.set_sacrificesavior(choice);
  request.set_monsterlevel(monsterLevel);
  request.set_uniqid(spaceId);
  Ask(CT_Instance, CC_TombFinishReq, request, OkDialog().Then(std::move(dropped)));
}

void CClientSendMessage::SendInstanceDefBossReq(const std::string& roles) {
  InstanceDefBossReq request;
  request.set_ids(roles);
  Ask(CT_Instance, CC_InstanceDefBossReq, request, Retry().Hidden());
}

void CClientSendMessage::SendDefBossFinishReq(int32 building, const std::string& spaceId, int32 diceCount,
                                              const std::string& roleIds, Answered rewarded) {
  DefBossFinishReq request;
  request.set_uniqid(spaceId);
  request.set_level_building_id(building);
  request.set_dicecount(diceCount);
  request.set_roleids(roleIds);
  Ask(CT_Instance, CC_DefBossFinishReq, request, OkDialog().Then(std::move(rewarded)));
}

void CClientSendMessage::SendHeighChaosPilotReq(int32 npcId) {
  HeighChaosPilotReq request;
  request.set_npc_id(npcId);
  Ask(CT_Instance, CC_HeighChaosPilotReq, request, Quietly());
}

void CClientSendMessage::SendHeighChaosTriggerPilotReq(int32 npcId, int32 pilotIndex) {
  HeighChaosTriggerPilotReq request;
  request.set_npc_id(npcId);
  request.set_pilot_index(pilotIndex);
  Ask(CT_Instance, CC_HeighChaosTriggerPilotReq, request, Quietly());
}

void CClientSendMessage::SendAreaChangeReq(int32 code, int32 area) {
  AreaReq request;
  request.set_id(area);
  request.set_code(static_cast<CmdCodeArea>(code));
  // The code serves twice, as the command and within the message. The wait is put under C_AreaRes
  // whatever the code is.
  Ask(CT_AreaUnlock, code, request, Retry().Under(C_AreaRes));
}

// Several neighbours share a type, and the order differs from that of the message, so the compiler
// won't notice swapped arguments.
void CClientSendMessage::SendInstanceLuanRuReq(int32 minLevel, int32 maxLevel, bool isTopLevel, int32 count,
                                               InvatesType type, bool isBossBattle, int32 roleId, int32 jobId) {
  InstanceLuanRuReq request;
  request.set_minlevel(minLevel);
  request.set_maxlevel(maxLevel);
  request.set_type(type);
  request.set_count(count);
  request.set_isbossbattle(isBossBattle);
  request.set_roleid(roleId);
  request.set_jobid(jobId);
  request.set_istoplevel(isTopLevel);
  Ask(CT_Instance, CC_InstanceLuanRuReq, request, Retry().Hidden());
}

void CClientSendMessage::InvatesSendMailReq(InvatesType type, bool isWin, int32 surplusHP, uint64 roleid,
                                            int32 instanceid, int32 diff) {
  // The qualified name is needed, since the bare one means this function.
  Proto::CS::InvatesSendMailReq request;
  request.set_type(type);
  request.set_iswin(isWin);
  request.set_surplushp(surplusHP);
  request.set_roleid(roleid);
  // Without a row for this level and difficulty the name stays unset; the id and difficulty are
  // sent in any case.
  if (auto row = DataManager::Instance()->GetInstByIdByDiff(instanceid, diff))
    request.set_instancename(DataManager::Instance()->GetInstNameWithDiff(row));
  request.set_instanceid(instanceid);
  request.set_instancediff(diff);
  Ask(CT_Instance, CC_InvatesSendMailReq, request, Quietly());
}
