// The trial of the brave: a run's state, its store, and seasons.
#include <algorithm>

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitTypes.h"
#include "com/com_drop_item.pb.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_space.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_rank_stage.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_random.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "data/data_warrior_trial_shop.pb.h"
#include "features/quests/QuestNetInfo.h"
#include "features/session/modes/NetworkTTOBMgrClient.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "features/trial/store/TheTrialOfBraveStoreScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

// Keeps a run of the trial in NetDataMgr: layer, doors, coins, buffs, offers and purchase counts,
// together with the season's data. The info reply restores a run, the enter reply starts it, and
// the pass reply books its gains and draws new offers. Alone, a player has purchases confirmed by
// the server; with a partner, the TTOBLocal methods book them here, and both ways end in the same
// helpers. Buffs have to be updated before UpdateRoleAttrs and SyncBuff, and the shop and
// buffCountExtra before DrawOffers, because those read them.
void Assign(std::vector<int32>& list, const google::protobuf::RepeatedField<int32>& values) {
  list.assign(values.begin(), values.end());
}

// Makes a new object on each call. A change of level thus replaces the map's entry, and whoever
// still holds the earlier object keeps the earlier level.
Shared<WarriorTrialBuffVo> Buff(int32 id, int32 level) {
  return MakeShared<WarriorTrialBuffVo>(WarriorTrialBuffVo{DataManager::Instance()->GetTTOBBuffInfo(id), level});
}

// Adds levels instead of setting them: a buff owned at level 2 that comes with level 1 ends at 3,
// and its count of purchases rises by 1. Entries with the same id add up as well.
void AddBuffs(NetDataMgr& store, const google::protobuf::RepeatedPtrField<WarriorBuff>& buffs) {
  for (auto& buff : buffs) {  // on top of what a partner owns already
    // The lookup creates an empty entry for a buff not owned yet, hence the check of owned in the
    // next line.
    auto& owned = store.TTOBBuffInfos[buff.dataid()];
    owned = Buff(buff.dataid(), buff.lv() + (owned ? owned->lv : 0));
    store.TTOBStoreBuyInfos[buff.dataid()] += buff.lv();
  }
}
// Clears first, so the result is just what the list holds. This suits replies that carry totals;
// AddBuffs suits those that carry gains.
void TakeBuffs(NetDataMgr& store, const google::protobuf::RepeatedPtrField<WarriorBuff>& buffs) {
  store.TTOBBuffInfos.clear();
  store.TTOBStoreBuyInfos.clear();
  AddBuffs(store, buffs);
}

// Fills the store with new offers, each at level 1. Their draw depends on buffCountExtra, so that
// has to be up to date. Without a shop the store is left empty.
void DrawOffers(NetDataMgr& store) {
  store.TTOBStoreInfos.clear();
  if (!store.TTOBShop) return;
  for (auto& [id, row] : DataManager::Instance()->GetTTOBShopBuffs(store.TTOBShop, store.buffCountExtra))
    store.TTOBStoreInfos[id] = MakeShared<WarriorTrialBuffVo>(WarriorTrialBuffVo{row, 1});
}

// Puts a run back to its start: full health and energy, no coins, buffs, purchases or partner.
// Layer, doors and discount aren't touched; the callers see to those. TTOBRoleinfo has to be set
// already.
void ResetRun(NetDataMgr& store) {
  store.TTOBRoleinfo->set_hp(1);
  store.TTOBRoleinfo->set_energy(1);
  store.TTOBScoreRank = 0;
  store.curImageInfo = nullptr;
  store.TTOBBuffInfos.clear();
  store.TTOBStoreBuyInfos.clear();
  store.TTOBReviveBuyCount = store.TTOBRefreshBuyCount = 0;
  // Goes through the setter so that the change is announced too.
  store.SetTTOBStoreCoin(0);
  store.TTOBHpBuyCount = store.TTOBEnergyBuyCount = 0;
  store.buffCountExtra = 0;
  store.TheTrialOfBraveAward = nullptr;
}

void Begin() {
  auto trial = TTOBManager::Instance();
  if (trial->bRuning)
    trial->TheTrialOfBraveEnter();
  else
    trial->StartFight();
}

void ShowStore() {
  if (auto screen = GameUIRoots::Get<TheTrialOfBraveStoreScreen>()) screen->UpdateStore();
}

// Gives the player what he has paid for; its price rises.
void Serve(NetDataMgr& store) {
  auto trial = TTOBManager::Instance();
  // The server's answers carry counts but not what was bought, so the kind comes from
  // TTOBtoRecover. It has to keep its value from the purchase until this call. The first three
  // kinds also read TTOBShop, which an enter reply sets.
  switch (trial->TTOBtoRecover) {
    case TTOBItemType::Hp: trial->TTOBRecover(TTOBItemType::Hp, store.TTOBShop->hp_recover_perc()); break;
    case TTOBItemType::Energy: trial->TTOBRecover(TTOBItemType::Energy, store.TTOBShop->energy_recover_perc()); break;
    case TTOBItemType::Revive: trial->ReviveImage(store.TTOBShop->revive_hp()); break;
    case TTOBItemType::Refresh: DrawOffers(store); break;
    default: break;
  }
  ShowStore();
}

}  // namespace

int32 NetDataMgr::EndLessMaxTimes() {
  // 0 stands for "not read yet", so a limit of 0 is looked up again on each call. The two getters
  // below use -1 and can keep a 0.
  if (!EndLessMaxTimes_)
    EndLessMaxTimes_ = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::EndLessMaxTimes, ""));
  return EndLessMaxTimes_;
}

float NetDataMgr::HelpScoreRatio() {
  // Without an entry in the table the ratio is 1, which leaves a helper's score as it is.
  if (HelpScoreRatio_ == -1)
    HelpScoreRatio_ = Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(GlobalType::TTOBHelpScoreRatio, "1"));
  return HelpScoreRatio_;
}

int32 NetDataMgr::ReceivedRewardsMax() {
  if (ReceivedRewardsMax_ == -1)
    ReceivedRewardsMax_ = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::ReceivedRewardsMax, "0"));
  return ReceivedRewardsMax_;
}

// The message goes out before the field changes, so a listener should take the new sum from the
// text it carries.
void NetDataMgr::SetTTOBStoreCoin(int32 coins) {
  Console::Info("Coins of the trial: " + std::to_string(coins));
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOBCoinChange, 0, std::to_string(coins));
  TTOBStoreCoin_ = coins;
}

void NetDataMgr::SetTheTrialOfBraveOrderID(int32 order) {
  // The host passes the layer on to its partner; the field below is set on either side. If the
  // scene client is of another kind, the cast gives null and nothing is sent.
  if (AppGlobal::isServer())
    if (auto trial = RelaySceneClient::Instance.As<NetworkTTOBMgrClient>()) trial->TheTrialOfBraveOrderID.Set(order);
  TheTrialOfBraveOrderID_ = order;
}

// ---- The run

// After a lost link it comes in the midst of a run: of a first layer the server knows nothing yet, nor of another's run
// in which he helps.
void NetDataMgr::HandleTheTrialOfBraveInfoRes(Shared<WarriorInfoRes> reply) {
  const bool isGuest = AppGlobal::isInPvp && !AppGlobal::isServer();
  // With layer 3 running, a reply for layer 2 is dropped and one for layer 3 is taken. A guest in
  // a running trial drops them all.
  if (TTOBManager::Instance()->bRuning && (isGuest || reply->cur_level() < TheTrialOfBraveOrderID())) return;
  // The server doesn't know yet whom he takes along, or won't before the player lets the game try again.
  if (UINetWaitting::HasResponse(CT_WarriorTrail, CC_UploadImageInfoRes)) return;
  // A partner is known here but missing in the reply; taking it would lose him in the midst of the
  // run.
  if (TTOBManager::Instance()->bRuning && curImageInfo && !reply->imageinfo().has_imageinfo()) return;
  // Without these the health and energy of an absent partner would read as the message's defaults
  // instead of full.
  if (!reply->has_imageinfo()) {
    auto& full = *reply->mutable_imageinfo()->mutable_roleinfo();
    full.set_hp(1);
    full.set_energy(1);
  }
  auto& image = *reply->mutable_imageinfo();
  TTOBImageInfo = {reply, &image};
  curImageInfo = nullptr;
  if (image.has_imageinfo()) curImageInfo = {reply, image.mutable_imageinfo()};
  IsSwitch = image.isswitch();

  // Reads the fields anew at each call, so the same sum can be taken before and after they are
  // overwritten.
  const auto served = [this] { return TTOBHpBuyCount + TTOBEnergyBuyCount + TTOBReviveBuyCount + TTOBRefreshBuyCount; };
  // Has to be taken here, before the reply's counts replace the old ones.
  const int32 servedBefore = served();
  buffCountExtra = reply->buffcountextra();
  ttobDiscount = reply->discount();
  TTOBRoleinfo = {reply, reply->mutable_roleinfo()};
  TTOBHpBuyCount = reply->hp_buy();
  TTOBEnergyBuyCount = reply->energy_buy();
  TTOBReviveBuyCount = reply->revive_buy();
  TTOBRefreshBuyCount = reply->refreshcount();
  TTOBScoreRank = reply->scorerank();
  receivedRewardsCnt = reply->receivedrewardscnt();
  // A difficulty below 1 is raised to 1, so a reply with 0 gives 1.
  TTOBDiff = std::max(reply->diff(), 1);
  TTOBDiffPass = reply->max_diff();
  SetTheTrialOfBraveOrderID(reply->cur_level());
  Assign(TheTrialOfBraveNextOrderDoors, reply->doors());
  Assign(TheTrialOfBraveNextOrderBossCounts, reply->bosscounts());
  SetTTOBStoreCoin(reply->storecoin());
  TakeBuffs(*this, reply->buffs());
  SyncBuff();
  // Outside a run the reply just fills the store; there are no attributes to renew and nothing to
  // hand out.
  if (!TTOBManager::Instance()->bRuning) return;
  UpdateRoleAttrs();
  // If the counts added up to 3 before and 4 now, the server has booked one purchase more than was
  // handed out here, so Serve delivers it. With equal sums the screen is merely refreshed.
  served() > servedBefore ? Serve(*this) : ShowStore();  // he has paid, and the answer was lost with the link
}

// The host tells its partner, who hears nothing of the run from the server.
void NetDataMgr::HandleTheTrialOfBraveEnterRes(Shared<Proto::CS::EnterWarriorRes> reply) {
  // Only at the very start, with layer 0 and no doors known, do the doors come from this reply.
  // Later those of the info or pass reply stay valid.
  const bool isNew = TheTrialOfBraveOrderID() == 0 && TheTrialOfBraveNextOrderDoors.empty();
  if (AppGlobal::isInPvp && !AppGlobal::isServer()) return;
  if (isNew) {
    TTOBManager::Instance()->monsterIndex = 0;
    Assign(TheTrialOfBraveNextOrderDoors, reply->doors());
    Assign(TheTrialOfBraveNextOrderBossCounts, reply->bosscounts());
  }
  ttobUniqid = reply->uniqid();
  // With a partner the host starts nothing here. It writes its own doors, boss counts and layer
  // into the reply and publishes it, since HandleTheTrialOfBraveEnterResPVP reads them from there.
  if (AppGlobal::isInPvp) {
    auto& doors = TheTrialOfBraveNextOrderDoors;
    auto& bosses = TheTrialOfBraveNextOrderBossCounts;
    reply->mutable_doors()->Assign(doors.begin(), doors.end());
    reply->mutable_bosscounts()->Assign(bosses.begin(), bosses.end());
    reply->set_level_id(TheTrialOfBraveOrderID());
    // The leading :: picks the type outside Proto::CS; the message of the same name is why the
    // signatures spell out their namespace.
    if (auto trial = RelaySceneClient::Instance.As<NetworkTTOBMgrClient>())
      trial->enterWarriorRes.Set(::EnterWarriorRes(*reply, TheTrialOfBraveOrderID()));
    return;
  }
  TTOBShop = DataManager::Instance()->GetTTOBShopInfo(reply->store());
  // Resets before the offers are drawn, because ResetRun sets buffCountExtra to 0 and the draw
  // uses it. When no run is going yet, the values from the info reply are kept.
  if (TTOBManager::Instance()->bRuning) {
    ttobDiscount = 0;
    ResetRun(*this);
  }
  DrawOffers(*this);
  Begin();
  UpdateRoleAttrs();
}

// The same, from the host; its layer is the reply's level.
void NetDataMgr::HandleTheTrialOfBraveEnterResPVP(Shared<Proto::CS::EnterWarriorRes> reply) {
  // Takes layer and doors from the host if none are known here. When isJustCliect() holds it takes
  // them in any case, as those already here may belong to another run.
  if ((TheTrialOfBraveOrderID() == 0 && TheTrialOfBraveNextOrderDoors.empty()) || AppGlobal::isJustCliect()) {
    TTOBManager::Instance()->monsterIndex = 0;
    SetTheTrialOfBraveOrderID(reply->level_id());
    Assign(TheTrialOfBraveNextOrderDoors, reply->doors());
    Assign(TheTrialOfBraveNextOrderBossCounts, reply->bosscounts());
    ttobDiscount = 0;
    ResetRun(*this);
  }
  ttobUniqid = reply->uniqid();
  TTOBShop = DataManager::Instance()->GetTTOBShopInfo(reply->store());
  // Comes before DrawOffers, as in the handler above, so that the offers are drawn without extras
  // of an earlier run.
  if (TTOBManager::Instance()->bRuning) ResetRun(*this);
  DrawOffers(*this);
  Begin();
  UpdateRoleAttrs();
  SyncBuff();  // a guest has come with those of his own run
}

void NetDataMgr::HandletheTrialOfBravePassLevelRes(Shared<PassLevelRes> reply) {
  // Reads the flag and clears it in one step, so each wait is answered once. A repeated reply
  // would otherwise add the partner's gains a second time.
  if (!std::exchange(TTOBManager::Instance()->awaitsGains, false)) return;
  // Alone or as host, the reply carries totals that replace what is stored.
  if (!reply->is_pvp() || reply->is_host()) {
    buffCountExtra = reply->buffcountextra();
    SetTTOBStoreCoin(reply->storecoin());
    TakeBuffs(*this, reply->buffs());
  } else {  // a partner is told only what it has gained
    buffCountExtra += reply->buffcountextra();
    SetTTOBStoreCoin(TTOBStoreCoin() + reply->storecoin());
    // The percentage applies to the whole sum, not just to the gain. With 100 coins, a gain of 60
    // and 25 percent, the line above gives 160 and this one 200.
    SetTTOBStoreCoin(
        ToInt((1 + static_cast<float>(reply->storecoinaddpercent()) / 100) * static_cast<float>(TTOBStoreCoin())));
    AddBuffs(*this, reply->buffs());
  }
  ttobDiscount = reply->discount();
  // Has to follow the change of buffCountExtra above, on which the draw depends.
  DrawOffers(*this);
  Assign(TheTrialOfBraveNextOrderDoors, reply->door());
  Assign(TheTrialOfBraveNextOrderBossCounts, reply->bosscounts());
  // 0 means that no buff has dropped. TTOBBuffDrop is set before BuffDrop is called, and an id
  // without a row drops nothing.
  if (reply->buff() > 0) {
    TTOBBuffDrop = DataManager::Instance()->GetTTOBBuffInfo(reply->buff());
    if (TTOBBuffDrop) TTOBManager::Instance()->BuffDrop();
    UpdateRoleAttrs();
  }
  TTOBManager::Instance()->TTOBPassLevelRes();
  SyncBuff();
}

void NetDataMgr::HandleTheTrialOfBraveNextLevelRes(Shared<NextLevelRes>) {
  // Just the step from 0 to 1 is made here, when the run leaves its start.
  if (TheTrialOfBraveOrderID() == 0) SetTheTrialOfBraveOrderID(1);
  TTOBManager::Instance()->monsterIndex = 0;
  TTOBManager::Instance()->TTOBNextLevelRes();
}

void NetDataMgr::HandleTheTrialOfBraveLeaveRes(Shared<LeaveRes> reply) {
  // Award and reply are stored before the manager is told to leave, so both can be read from then
  // on.
  TheTrialOfBraveAward = {reply, reply->mutable_warrior_reward_res()};
  TTOBLeaveRes = reply;
  TTOBManager::Instance()->TTOBLeaveLevel();
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::MultiPlay, 1, 2, 0);
}
void NetDataMgr::HandleTheTrialOfBraveQuit() { TTOBManager::Instance()->TTOBQuitRes(); }

// Shares the buffs with the partner. Does nothing without a trial's network client or in another
// type of instance, so callers needn't check whether the run has a partner.
void NetDataMgr::SyncBuff() {
  if (auto trial = RelaySceneClient::Instance.As<NetworkTTOBMgrClient>();
      trial && DataManager::Instance()->GetCurrentInstType() == IT_Active)
    trial->ShareBuffs(TTOBBuffInfos);
}

// Score of a layer, from its base and the time left. With a base of 100, a time ratio of 50 and 40
// left over, it is 100 + 0.5 * 40 = 120. A score door of 50 percent makes it 180, and a helper at
// a ratio of 0.5 gets 90. Without a row for the difficulty it is 0.
int32 NetDataMgr::AddTTOBRankScoreTotal(bool isHelp) {
  constexpr int32 kScoreDoor = 8;
  auto tables = DataManager::Instance();
  auto row = tables->GetWarriorTrialScore(TTOBDiff, DifficultyMode());
  if (!row) return 0;
  int32 score = row->score_base() + ToInt(static_cast<float>(row->score_time_ratio()) / 100 *
                                          static_cast<float>(TTOBManager::Instance()->SurplusTime));
  // The bonus multiplies base and time together; if the door has no row, the score stays as it is.
  if (NextLevelConfID == kScoreDoor)
    if (auto door = tables->GetTTOBLevelConf(kScoreDoor))
      score = ToInt((1 + static_cast<float>(door->score()) / 100) * static_cast<float>(score));
  return isHelp ? ToInt(HelpScoreRatio() * static_cast<float>(score)) : score;
}

// The kind of space alone decides; the first argument is ignored.
UnitCamp NetDataMgr::PVPGetCamp(uint64, SpaceType space) {
  return space == SpaceTypeChallengeOfGod ? UnitCamp::FRIENDLY : UnitCamp::ENERMY;
}
Handle<EntityMonsterNormal> NetDataMgr::GetTTOBImageEntity() {
  // Without a partner there is no id to search for, so the handle comes back empty.
  if (!curImageInfo) return {};
  return BattleLogicManager::Instance()->GetTTOBImageEntity(curImageInfo->roleinfo().id());
}

// ---- Its store

template <class Reply>
static void TakeTrade(NetDataMgr& store, const Reply& reply) {
  // Buying and selling bring totals, so coins and buffs are replaced. The attributes and the
  // partner's copy follow once the new buffs are in place.
  store.SetTTOBStoreCoin(reply.score());
  TakeBuffs(store, reply.buffs());
  store.UpdateRoleAttrs();
  ShowStore();
  store.SyncBuff();
}
void NetDataMgr::HandleTheTrialOfBraveStoreBuyRes(Shared<StoreBuyRes> reply) { TakeTrade(*this, *reply); }
void NetDataMgr::HandleTheTrialOfBraveStoreSellRes(Shared<StoreSellRes> reply) { TakeTrade(*this, *reply); }
void NetDataMgr::HandletheTrialOfBraveHpEnergyAddRes(Shared<StoreHpEnergyAddRes> reply) {
  SetTTOBStoreCoin(reply->score());
  TTOBHpBuyCount = reply->hp_buy();
  TTOBEnergyBuyCount = reply->energy_buy();
  TTOBReviveBuyCount = reply->revive_buy();
  TTOBRefreshBuyCount = reply->refreshcount();
  // Counted here for the quests, because the server's answer doesn't say that a refresh was
  // bought.
  if (TTOBManager::Instance()->TTOBtoRecover == TTOBItemType::Refresh)
    QuestNetInfo::TTOBQuestTypeInfo[TTOBQuestType::refreshStoreCount]++;
  // The counts are stored first, so an open store is refreshed with the new ones.
  Serve(*this);
}

// Books a purchase in a trial with a partner, of which the server isn't told.
void NetDataMgr::TTOBLocalStoreBuy(int32 buff, int32 cost, bool levelGet) {
  // Having just enough will do: 50 coins pay a cost of 50 and leave 0.
  if (TTOBStoreCoin() < cost) return;
  SetTTOBStoreCoin(TTOBStoreCoin() - cost);
  auto& owned = TTOBBuffInfos[buff];
  // A new buff starts at level 1; one owned at level 2 becomes 3.
  owned = Buff(buff, owned ? owned->lv + 1 : 1);
  // With levelGet the level rises but the count of purchases doesn't.
  if (!levelGet) TTOBStoreBuyInfos[buff]++;
  UpdateRoleAttrs();
  ShowStore();
  SyncBuff();
}
// Sells a buff with all its levels at once, so the argument get has to be the price for the whole.
// The count of purchases goes with it.
void NetDataMgr::TTOBLocalStoreSell(int32 buff, int32 get) {
  SetTTOBStoreCoin(TTOBStoreCoin() + get);
  TTOBBuffInfos.erase(buff);
  TTOBStoreBuyInfos.erase(buff);
  UpdateRoleAttrs();
  ShowStore();  // it costs less again
  SyncBuff();
}
// Local counterpart of HandletheTrialOfBraveHpEnergyAddRes: takes the coins, raises the count for
// what TTOBtoRecover names, then lets Serve hand it out. Too few coins change nothing.
void NetDataMgr::TTOBLocalHpEnergyRevive(int32 cost) {
  if (TTOBStoreCoin() < cost) return;
  SetTTOBStoreCoin(TTOBStoreCoin() - cost);
  switch (TTOBManager::Instance()->TTOBtoRecover) {
    case TTOBItemType::Hp: TTOBHpBuyCount++; break;
    case TTOBItemType::Energy: TTOBEnergyBuyCount++; break;
    case TTOBItemType::Revive: TTOBReviveBuyCount++; break;
    case TTOBItemType::Refresh: TTOBRefreshBuyCount++; break;
    default: break;
  }
  Serve(*this);
}

// ---- Seasons

void NetDataMgr::HandleTTobLastSeasonInfoRes(Shared<TTOBLastSeasonInfoRes> reply) {
  ttobLastSeasonInfoRes = reply;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTobLastSeasonInfo, 0);
}
void NetDataMgr::HandleTTobSeasonInfoRes(Shared<TTOBSeasonInfoRes> reply) {
  ttobSeasonInfoRes = reply;
  const int64 now = ProxyUser::Instance()->ServerTime();
  // An end of 0 means open without limit, whatever the start. Otherwise both ends count: from 100
  // to 200 it is open at 200 and closed at 201. The result is fixed when the reply arrives and
  // doesn't change as time passes.
  ttobSeasonOpen = reply->end_time() == 0 || (reply->start_time() <= now && now <= reply->end_time());
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTobSeasonInfo, 0);
}
void NetDataMgr::HandleTTobRankListRes(Shared<TTOBRankListRes> reply) {
  ttobRankListRes = reply;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTobRankList, 0);
}

// "5", "1,10", or "11,-1" for all ranks from there on, and for who has none: -1.
bool NetDataMgr::InThisAreaTTOB(const std::string& area, int32 rank) {
  // Rank 0 lies in no area; a player without a rank has to come as -1.
  if (rank == 0) return false;
  const auto parts = Split(area, ',');
  const int32 from = Ex::ParseInt(parts[0]);
  if (parts.size() < 2) return rank == from;
  const int32 to = Ex::ParseInt(parts[1]);
  // With "11,-1" both 500 and -1 match. With "1,10" rank 10 matches but -1 doesn't, as it lies
  // below 1.
  return to == -1 ? rank == -1 || from <= rank : from <= rank && rank <= to;
}

// Finds the rewards of a rank within the stage for the player's level. The first area that holds
// the rank wins. The list is empty if there is no stage, no season reply yet or no fitting area.
std::vector<Shared<RewardItem>> NetDataMgr::GetRewardByrank(int32 rank) {
  auto stage = DataManager::Instance()->GetRankStageByLevel(RoleBaseInfo->level(), RoleBaseInfo->top_level());
  if (!stage || !ttobSeasonInfoRes) return {};
  for (auto& entry : *ttobSeasonInfoRes->mutable_reward_list()) {
    if (entry.key() != stage->id()) continue;
    for (auto& area : *entry.mutable_value()->mutable_reward_list()) {
      if (!InThisAreaTTOB(area.rank_area(), rank)) continue;
      std::vector<Shared<RewardItem>> rewards;
      // The items are part of the season reply's memory, so each is paired with that reply.
      for (auto& item : *area.mutable_rewards()) rewards.push_back({ttobSeasonInfoRes, &item});
      return rewards;
    }
  }
  return {};
}

// Equipment first, then by row, the highest first.
int32 NetDataMgr::SortItem(const Proto::Com::InstanceDropItem& a, const Proto::Com::InstanceDropItem& b) {
  // The result is three-way, not a bool: negative puts a first, 0 means equal. Equipment of row 5
  // comes before another item of row 9, while of two pieces of equipment row 9 comes before row 5.
  if (a.is_equip() != b.is_equip()) return a.is_equip() ? -1 : 1;
  return a.data_id() == b.data_id() ? 0 : a.data_id() > b.data_id() ? -1 : 1;
}
