/*
 * Decides which marks the shops, funds, cards, charge rewards, lotteries and daily functions
 * carry. The checks read data held by Store() and rows of the tables, and leave their result in a
 * flag or in a set of points. EnablePayShopScreenRedPoint joins the flags of the pay shop, so
 * those checks have to run again when their data changes. Marks that show once a day need two
 * memories: the set of points tells what is up now, and a saved day tells that the player has
 * already seen it.
 */
#include "account/ProxyUser.h"
#include "account/RoleKey.h"
#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_legend_froge.pb.h"
#include "engine/files/Preferences.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/guild/GuildData.h"
#include "features/items/RoleBagItemVo.h"
#include "features/shop/ShopInfoManager.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "ui/redpoints/RedPointManager.h"

// Marks of shops, payments and lotteries, and those that show once a day.

void RedPointManager::RefreshShopPoint() {
  using enum FunctionType;
  // Points are added for the tabs that are open; nothing here takes one away from a tab that
  // isn't.
  for (FunctionType tab : {SoulcoreShop, ShopTad01, ShopTad02, ShopTad03, ShopTad04})
    if (DataManager::Instance()->IsFunctionOpen(tab))
      ExchangeShopRedPoint().AddPoint(static_cast<int32>(tab), ExchangeShopRedPointType::New);
  UpdateMainCity();
}

// --- Once a day

static std::string DayKey(FunctionType type) {  // of the day on which the player last saw the mark
  return RoleKey("LastRecordDay" + std::string(NameOf(type)));
}
// The day comes from the server's time, not the device's clock, and both the saving and the
// comparing side use it.
static int32 Today() { return Ex::Convert2DayIndex_CCT(ProxyUser::Instance()->ServerTime()); }

// Whether the function has anything to do today.
static bool HasDailyOffer(FunctionType type) {
  using namespace Proto::CS;
  auto store = Store();
  auto tables = DataManager::Instance();
  switch (type) {
    // The four counts are added up, so one entry left in one of them is enough: 0 + 0 + 1 + 0 > 0.
    case FunctionType::WanFa:
      return store->GetDailyLevelCanEnter(IT_COG_Quick) + store->GetDailyLevelCanEnter(IT_LandOfLust) +
                 store->GetDailyLevelCanEnter(IT_TreasureOfSecrtArea) +
                 store->GetDailyLevelCanEnter(IT_SoulOfSecrtArea) >
             0;
    case FunctionType::GuildSystem: return !store->GuildNetInfo()->BeInGuild();
    case FunctionType::AdvForging:
      return std::ranges::any_of(store->RoleBagEquips, [&](auto& entry) {
        return entry.value->eInfo && tables->GetCastingEvolutionId(entry.value->eInfo->item_info().data_id()) > 0;
      });
    case FunctionType::LegForging:
      return std::ranges::any_of(store->RoleDrawItems, [&](auto& entry) {
        auto recipe = entry.value->iInfo ? tables->GetLegendFrogeDataByID(entry.value->iInfo->data_id()) : nullptr;
        // A recipe alone isn't enough: the equipment it names must have a row too.
        return recipe && tables->GetEquipInfo(recipe->equip_id());
      });
    case FunctionType::DrawCard:
      // Without a DrawPool the answer is yes; with one, it takes a pool of type 4 or 5.
      return !store->DrawPool || std::ranges::any_of(store->DrawPool->cardpoollist(), [](auto& pool) {
        return pool.pooltype() == 4 || pool.pooltype() == 5;
      });
    default: return true;
  }
}

// Puts the mark up if the saved day lies before today, and takes it down if the function is hidden
// or has nothing to do. With 100 saved, day 100 gives no mark and day 101 gives one; with nothing
// saved, 0 is compared instead. The day is saved by SetDailyRefreshRedPoint and not here, so
// calling this again doesn't use up the day.
void RedPointManager::CheckFunctionDailyRedPoint(FunctionType type) {
  const auto key = static_cast<int32>(type);
  auto tables = DataManager::Instance();
  auto row = tables->GetFunctionOpen(type);
  // A function that isn't open yet can still carry a mark, unless its front_show is -1.
  const bool isHidden = !row || (row->front_show() == -1 && !tables->IsFunctionOpen(type));
  if (isHidden || !HasDailyOffer(type))
    DailyRefreshState().RemovePoint(key, DailyRefrashRedPoint::New);
  else if (!CheckNeedShowDailyRefreshRedPoint(type) && QevPlayerPrefs::Instance()->GetInt(DayKey(type), 0) < Today())
    DailyRefreshState().AddPoint(key, DailyRefrashRedPoint::New);
}

bool RedPointManager::CheckNeedShowDailyRefreshRedPoint(FunctionType type) {
  return DailyRefreshState().CheckPoint(static_cast<int32>(type), DailyRefrashRedPoint::New);
}

void RedPointManager::SetDailyRefreshRedPoint(FunctionType type) {
  // Without this check, a visit with no mark up would save today and hold back a mark that falls
  // due later the same day.
  if (!CheckNeedShowDailyRefreshRedPoint(type)) return;
  DailyRefreshState().RemovePoint(static_cast<int32>(type), DailyRefrashRedPoint::New);
  QevPlayerPrefs::Instance()->SetInt(DayKey(type), Today());
  UpdateMainCity();
}

// --- Lotteries

void RedPointManager::CheckLotteryRedPoints() {
  constexpr int32 Axe = 1021;
  // While the lottery mark is disabled, NeedShowLotteryPoint keeps its last value and isn't
  // cleared.
  if (enableLotteryRedPoint_) NeedShowLotteryPoint = Store()->GetRoleBagItemNumByDataId(Axe) >= AppGlobal::LotteryNeed;
}

// The role's id is part of the key, so that roles on one device don't share the state.
static std::string TurntableKey() { return std::to_string(Store()->roleId) + "Turntable"; }

bool RedPointManager::IsNewTurntableLotteryToken() { return Ex::ParseBool(Preferences::GetString(TurntableKey(), "")); }
void RedPointManager::SetIsNewTurntableLotteryToken(bool isNew) {
  if (IsNewTurntableLotteryToken() == isNew) return;
  Preferences::SetString(TurntableKey(), isNew ? "True" : "False");
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::EVENTSCREEN);
}

// --- Pay shop

void RedPointManager::SetIsOpenNormalFundPanel(bool open) {
  // The exchange stores the new flag first because CheckFundReward reads it, and the message goes
  // last so that its listeners find the new result.
  if (std::exchange(isOpenNormalFundPanel_, open) == open) return;
  CheckFundReward(false);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::PAYSHOPSCREEN);
}
void RedPointManager::SetIsOpenHighFundPanel(bool open) {
  if (std::exchange(isOpenHighFundPanel_, open) == open) return;
  CheckFundReward(true);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::PAYSHOPSCREEN);
}

// A locked reward is worth a mark until its page has been looked at.
void RedPointManager::CheckFundReward(bool isHigh) {
  auto store = Store();
  auto shop = store->ShopInfoNew();
  // The high fund goes by top_level, the normal one by level.
  const int32 level = isHigh ? store->RoleBaseInfo->top_level() : store->RoleBaseInfo->level();
  const bool isSeen = isHigh ? isOpenHighFundPanel_ : isOpenNormalFundPanel_;
  auto isWorthAMark = [&](const FundQuestInfo& quest) {
    const RewardState state = quest.GetQuestState(level);
    // A quest of level 30 that is still locked gives no mark at level 29 and one at level 30, as
    // long as isSeen is false. A reward that can be claimed counts whether seen or not.
    return state == RewardState::AbleClaim || (state == RewardState::Lock && level >= quest.Level() && !isSeen);
  };
  // Stays false if the shop's data isn't loaded, which also clears an earlier mark.
  bool any = false;
  if (shop->IsShopInfoLoad())
    for (auto& fund : shop->fundIdDic)
      if (fund.isHigh == isHigh)
        any =
            any || std::ranges::any_of(shop->GetFundQuestInfoList(fund.id), [&](auto& q) { return isWorthAMark(*q); });
  (isHigh ? HaveHighFundRewrd : HaveNormalFundReward) = any;
}

void RedPointManager::CheckMonthCardInfo() {
  auto shop = Store()->ShopInfoNew();
  HaveMonthCardReward = shop->IsShopInfoLoad() && std::ranges::any_of(std::array{1, 2}, [&](int32 id) {
                          auto card = shop->GetMonthCardDataById(id);
                          return card && card->CardState() == RewardState::AbleClaim;
                        });
}

void RedPointManager::CheckDailyShopReward() {
  auto shop = Store()->ShopInfoNew();
  if (!shop->IsShopInfoLoad()) {
    HaveDailyShopReward = false;
    return;
  }
  auto bought = MapOf(shop->GetDailyShopInfo().buyinfo());
  HaveDailyShopReward = std::ranges::any_of(DataManager::Instance()->GetDailyRewardsList(), [&](auto& row) {
    const int32 state = bought.Or(row->id());
    // A row with a price counts in state 1 alone, a free one in every state but 2. In state 0 a
    // free row therefore gives a mark and a priced one doesn't.
    return row->price() != 0 ? state == 1 : state != 2;
  });
}

bool RedPointManager::CheckSaleInfo() {
  auto& sales = Store()->saleInfo;
  return sales && std::ranges::any_of(sales->goods(), [](auto& good) {
           // Goods without a row, or of a type other than 1, are passed over. With a limit of 3,
           // two bought still give a mark and three don't.
           auto row = DataManager::Instance()->GetGoods(good.goodid());
           return row && row->type() == 1 && good.boughtcount() < good.limitnum();
         });
}

bool RedPointManager::EnablePayShopScreenRedPoint() {
  // The four flags hold what the last checks found; the sale is worked out anew, and only if all
  // four are false.
  return HaveNormalFundReward || HaveHighFundRewrd || HaveMonthCardReward || HaveDailyShopReward || CheckSaleInfo();
}

void RedPointManager::CheckChargeReward() {
  auto charge = Store()->EventInfoManager()->ChargeRewardInfoManager();
  bool any = false;
  // Day 1 needs a count of 0, day 2 of 1 and day 3 of 2, so a count of 1 offers the first two days
  // if they are unclaimed.
  if (charge->IsInit() && charge->IsCharged())
    for (int32 day = 1; day <= 3; day++)
      any = any || (charge->GetChargeDayCount() >= day - 1 && !charge->IsClaimed(day));
  HaveChargeReward = any;
}
