/*
 * Sends the requests for the trial of the brave: entering, boss drops, the store, ranks, passing a
 * layer and leaving. Most calls just fill a message, but passing a layer and leaving also read the
 * store and the main hero, and send quest progress without waiting for the server's answer.
 * Leaving moreover ends the level locally and reports a summary of the run.
 */
#include "net/send/Trials.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "features/quests/QuestNetInfo.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

namespace {

// The trial's own season, 0 while no season info is stored. The unnamed namespace keeps it apart
// from the function of the same name for team battles.
int32 Season() {
  auto season = Store()->ttobSeasonInfoRes;
  return season ? season->seasonid() : 0;
}

}  // namespace

void CClientSendMessage::SendTheTrialOfBraveInfoReq(Action<> known) {
  Ask(CT_WarriorTrail, CC_WarriorInfoReq, WarriorInfoReq(), Quietly().IfGranted(std::move(known)));
}
// The callback goes through Then, not IfGranted, so it must look at the return code itself. The
// same holds for SendBOSSDropReq.
void CClientSendMessage::SendTheTrialOfBraveEnterReq(int32 difficulty, uint64 clientId, Answered answered) {
  EnterWarriorReq request;
  request.set_diff(difficulty);
  request.set_clientuid(clientId);
  Ask(CT_WarriorTrail, CC_EnterWarriorReq, request, Retry().Then(answered));
}
void CClientSendMessage::SendBOSSDropReq(const std::string& spaceId, int32 order, int32 difficulty, int32 boss,
                                         Answered dropped) {
  BOSSDropReq request;
  request.set_uniqid(spaceId);
  request.set_orderid(order);
  request.set_diff(difficulty);
  request.set_bossid(boss);
  Ask(CT_WarriorTrail, CC_BOSSDropReq, request, Retry().Then(dropped));
}
void CClientSendMessage::SendTTOBUploadImageInfoReq(const Proto::CS::OtherRoleInfoRes& image, int32 isSwitch) {
  UploadImageInfoReq request;
  *request.mutable_imageinfo() = image;
  request.set_isswitch(isSwitch);
  Ask(CT_WarriorTrail, CC_UploadImageInfoReq, request, Retry().Hidden());
}
void CClientSendMessage::SendTheTrialOfBraveStoreBuyReq(int32 buff, int32 cost) {
  StoreBuyReq request;
  request.set_buff(buff);
  request.set_cost(cost);
  Ask(CT_WarriorTrail, CC_StoreBuyReq, request);
}
void CClientSendMessage::SendTheTrialOfBraveStoreSellReq(int32 buff, int32 score) {
  StoreSellReq request;
  request.set_buff(buff);
  request.set_scoreget(score);
  Ask(CT_WarriorTrail, CC_StoreSellReq, request);
}
void CClientSendMessage::SendTheTrialOfBraveStoreHpEnergyAddReq(int32 type, int32 cost,
                                                                const Proto::CS::WarriorRoleAttrInfo& role) {
  StoreHpEnergyAddReq request;
  request.set_type(type);
  request.set_cost(cost);
  *request.mutable_roleinfo() = role;
  Ask(CT_WarriorTrail, CC_StoreHpEnergyAddReq, request);
}
void CClientSendMessage::SendTTOBLastSeasonInfoReq(const std::string& channel) {
  TTOBLastSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_WarriorTrail, CC_TTOBLastSeasonInfoReq, request, RankTip());
}
void CClientSendMessage::SendTheTrialOfBraveSeasonInfoReq(const std::string& channel) {
  TTOBSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_WarriorTrail, CC_TTOBSeasonInfoReq, request, RankTip());
}
void CClientSendMessage::SendTheTrialOfBraveRankInfoReq(int32 season, int32 stage) {
  // Remembers the stage asked for last: asking for 1 and then for 2 leaves 2, whichever answer
  // comes first.
  TTOBManager::Instance()->RankStage = stage;
  TTOBRankListReq request;
  request.set_seasonid(season);
  request.set_stage(stage);
  Ask(CT_WarriorTrail, CC_TTOBRankListReq, request, RankTip());
}
// The layer's own figures come from the caller; the door, health, energy and season are read here.
// The next door must therefore be in the store before this call.
void CClientSendMessage::SendTheTrialOfBravePassLevelReq(const TrialLayer& layer) {
  auto store = Store();
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  PassLevelReq request;
  request.set_cur_level_id(layer.levelId);
  request.set_door(store->NextLevelConfID);
  request.set_diff(layer.difficulty);
  // The cast keeps the fraction: 300 of 1200 gives 0.25, where whole numbers would give 0.
  request.set_hp(static_cast<float>(hero.Hp()) / hero.HpMax());
  request.set_energy(hero.EnergyLogic()->GetEnergyPer());
  request.set_pass_time(layer.passTime);
  request.set_is_pvp(layer.isTogether);
  request.set_is_host(layer.isHost);
  request.set_random_seed(layer.randomSeed);
  request.set_rankscore(layer.rankScore);
  request.set_seasonid(Season());
  // Not every layer has an image to fight; without one the image info stays unset. Its health is a
  // fraction like the hero's.
  if (auto image = store->GetTTOBImageEntity())
    request.mutable_imageinfo()->set_hp(static_cast<float>(image->monsterInfo->Hp()) / image->monsterInfo->HpMax());
  // Set before Ask, so that it already holds when the answer arrives.
  TTOBManager::Instance()->awaitsGains = true;
  // Counts one layer at the time of sending. A successful leave sends the same update, so a layer
  // reported through both calls is counted twice.
  SendQuestInfoUpdateReq(QuestCompleteType::TTOBPassOneLayer, 1, 0, 0);
  Ask(CT_WarriorTrail, CC_PassLevelReq, request, Retry());
}

// The level sent to the server comes from the store; the layer parameter serves only the summary
// at the end.
void CClientSendMessage::SendTheTrialOfBraveLeaveReq(bool isSuccess, int32 layer, bool isTogether, bool isHost,
                                                     int32 difficulty, int32 passTime, float hurtShare) {
  auto store = Store();
  LeaveReq request;
  // At least 1: an order id of 0 is sent as 1, while 7 stays 7.
  request.set_level_id(std::max(store->TheTrialOfBraveOrderID(), 1));
  request.set_is_success(isSuccess);
  request.set_is_pvp(isTogether);
  request.set_is_host(isHost);
  request.set_diff(difficulty);
  request.set_door(store->NextLevelConfID);
  request.set_pass_time(passTime);
  request.set_seasonid(Season());
  request.set_hurtpercent(hurtShare);
  // The choices for the next layer are dropped as the run is over. NextLevelConfID isn't cleared
  // here and has been copied into the request above.
  store->TheTrialOfBraveNextOrderDoors.clear();
  store->TheTrialOfBraveNextOrderBossCounts.clear();
  Ask(CT_WarriorTrail, CC_LeaveReq, request, Retry());

  // Only a win counts for these quests, and the difficulty matters just to the first.
  if (isSuccess) {
    SendQuestInfoUpdateReq(QuestCompleteType::TTOBDifficult, 1, difficulty, 0);
    SendQuestInfoUpdateReq(QuestCompleteType::TTOBPassOneLayer, 1, 0, 0);
  }
  // From here on everything happens after a loss as well, and without waiting for the reply to the
  // leave request.
  QuestNetInfo::SendTTOBPass();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndLevel, 0);
  // Mode is 2 together and 1 alone. A lost layer doesn't count: losing on layer 5 reports 4,
  // winning it reports 5, and losing on 0 stays at 0.
  QevCollectClient::RushGameEndSummary(difficulty, isSuccess, isTogether ? 2 : 1,
                                       ToInt(GameUIRoots::Instance->playtime), isHost,
                                       std::max(layer - (isSuccess ? 0 : 1), 0));
}
