// Shops. Nothing asks for money: what a store would sell comes at once.
#include "localserver/replies/Shops.h"

#include "com/com_role.pb.h"
#include "core/encoding/Digest.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/TableEnums.h"
#include "data/data_push_gift.pb.h"
#include "data/data_transactions.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Events.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Leftovers.h"
#include "localserver/rules/Purchases.h"
#include "net/records/Login.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Shop_goods> kGoods("../sales/shop_goods");
const ServerTable<Sale_shop> kSales("../sales/sale_shop");
const ServerTable<Daily_rewards_shop> kDaily("../sales/daily_rewards_shop");
const ServerTable<Moon_card> kCards("../sales/moon_card");
const ServerTable<Fund_Info> kFunds("../sales/fund_info");
const ServerTable<Fund_Quest> kFundQuests("../sales/fund_quest");
const ServerTable<Instance_Chapter_Package> kChapterPackages("../sales/instance_chapter_package");
const ServerTable<HunYuShop> kHunYuPacks("../sales/hunYuShop");
const ServerTable<RecommendInfo> kRecommended("../sales/recommended");
const ServerTable<Package_Info> kPackages("../sales/packages");
const ServerTable<Data::Transactions> kTransactions("transactions");
const ServerTable<Data::PushGift> kPushGifts("push_gift");

constexpr int32 kWeeklyCard = 1, kMostSweeps = 3, kDays = 7;
constexpr int32 kAllForADay = 10024, kAllForAWeek = 10025;  // transactions
const std::vector<Goods> kBonusForAll = {{kDiamonds, 100}}, kSweep = {{kGold, 3000}, {kSpiritIron, 2}};

template <class Row>
std::string Key(const char* kind, const Row& row) {
  return std::string(kind) + "/" + std::to_string(row.id());
}

// A purchase for money. The first one opens the rewards for it.
int32 SellForMoney(Session& session, Offer& offer) {
  const int32 result = Sell(session, offer);
  if (result == 0) NoteCharge(session);
  return result;
}

// ---- Tables that the client gets from here

struct SentTable {
  std::string digest;
  CvsDataRow rows;
};
template <class Row>
SentTable Send(const ServerTable<Row>& table) {
  SentTable sent;
  std::string all;
  for (auto& row : table.Rows()) all += *sent.rows.add_row() = row.SerializeAsString();
  sent.digest = Md5Text(all);
  return sent;
}
const std::map<std::string, SentTable>& SentTables() {
  static const std::map<std::string, SentTable> tables = {
      {"shop_goods", Send(kGoods)},     {"daily_rewards_shop", Send(kDaily)},
      {"moon_card", Send(kCards)},      {"instance_chapter_package", Send(kChapterPackages)},
      {"fund_info", Send(kFunds)},      {"fund_quest", Send(kFundQuests)},
      {"hunYuShop", Send(kHunYuPacks)},
  };
  return tables;
}
int32 NameTables(Session&, CsvMd5Res& reply) {
  reply.couldLogin = true;
  for (auto& [name, table] : SentTables()) reply.csvMd5[name] = table.digest;
  return 0;
}
int32 SendTables(Session&, const ReqCsvData& request, ResCsvData& reply) {
  for (auto& name : request.csvnames()) {
    auto table = SentTables().find(name);
    if (table == SentTables().end()) continue;
    auto& entry = *reply.add_csvdata();
    entry.set_key(name);
    *entry.mutable_value() = table->second.rows;
  }
  return 0;
}

// ---- Goods on sale

std::string KeyOf(const Sale_shop& row) { return "sale/" + std::to_string(row.good_id()); }

void AddSales(Role& role, SaleShopInfo& info) {
  std::map<int32, SaleTabs*> tabs;
  for (auto& row : kSales.Rows()) {
    SaleTabs*& tab = tabs[row.tab_id()];
    if (!tab) {
      tab = info.add_saleinfo();
      tab->set_tabid(row.tab_id());
      tab->set_shopid(row.shop_id());
    }
    const Span span = SpanOf(row.limit_type());
    auto& good = *tab->add_goods();
    good.set_goodid(row.good_id());
    good.set_activityid(row.activity_id());
    good.set_limitnum(row.limit_num());
    good.set_limittype(row.limit_type());
    good.set_saleprice(row.sale_price());
    good.set_weight(row.weight());
    good.set_boughtcount(static_cast<int32>(Bought(role, KeyOf(row), Number(span))));
    good.set_gift_quality(row.weight() >= 80 ? 3 : 2);
    if (row.start_time() == 0) continue;
    good.set_starttime(row.start_time());
    good.set_endtime(static_cast<int32>(EndOf(span)));
  }
}

int32 BuyOnSale(Session& session, const Kyv2_BuySaleShopReq& request, Kyv2_BuyResultRes& reply) {
  auto sale = std::ranges::find(kSales.Rows(), request.good_id(), &Sale_shop::good_id);
  auto good = std::ranges::find(kGoods.Rows(), request.good_id(), &Shop_goods::good_id);
  if (sale == kSales.Rows().end() || good == kGoods.Rows().end()) return EC_InvalidParameter;
  Offer offer = {KeyOf(*sale),
                 {good->currency_type(), good->currency_type() > 1 ? good->price() : 0},
                 ReadGoods(good->items()),
                 sale->limit_num(),
                 SpanOf(sale->limit_type())};
  const int32 result = Sell(session, offer, request.count());
  Tell(offer.goods, reply.mutable_buyinfo());
  return result;
}

// ---- Soul fragments

int32 BuyHunYu(Session& session, const Kyv2_BuyHunYuItemReq& request, Kyv2_BuyResultRes& reply) {
  auto* pack = kHunYuPacks.Find(request.id());
  if (!pack) return EC_InvalidParameter;
  auto goods = ReadGoods(pack->reward());
  if (Bought(*session.Role(), Key("hunyu", *pack)) == 0)
    for (auto& more : ReadGoods(pack->first_buy_reward())) goods.push_back(more);
  Offer offer = {Key("hunyu", *pack), {}, goods};
  if (const int32 refusal = SellForMoney(session, offer)) return refusal;
  Tell(offer.goods, reply.mutable_buyinfo());
  return 0;
}

// ---- Month cards

std::string KeyOf(int32 card) { return "card/" + std::to_string(card); }
MonthCardInfo CardOf(Role& role, int32 id) {
  MonthCardInfo card;
  auto known = role.purchases.Find(KeyOf(id));
  card.set_id(id);
  if (!known) return card;
  card.set_buy_date(known->count);
  card.set_left_time(known->span);
  card.set_is_receive(Bought(role, KeyOf(id) + "/claimed", Today()) > 0);
  card.set_sweep_count(static_cast<int32>(Bought(role, "sweeps", Today())));
  return card;
}
bool IsRunning(const MonthCardInfo& card) { return DayOf(card.buy_date()) + card.left_time() > Today(); }

int32 BuyCard(Session& session, const Kyv2_BuyMonthCardReq& request, ResShopMonthCardBuyRes& reply) {
  Role& role = *session.Role();
  auto* row = kCards.Find(request.id());
  if (!row) return EC_InvalidParameter;
  if (IsRunning(CardOf(role, row->id()))) return EC_InvalidOperation;
  Note(role, KeyOf(row->id()), UnixTime(), row->total_day());
  NoteCharge(session);
  reply.set_id(row->id());
  Tell(Grant(session, ReadGoods(row->buy_reward())), reply.mutable_reward());
  *reply.mutable_cardinfo() = CardOf(role, row->id());
  return 0;
}

int32 ClaimCard(Session& session, const Kyv2_RecvMonthCardRewardReq& request, Kyv2_RecvMonthCardRewardRes& reply) {
  Role& role = *session.Role();
  auto* row = kCards.Find(request.id());
  if (!row) return EC_InvalidParameter;
  const auto card = CardOf(role, row->id());
  if (!IsRunning(card)) return EC_InvalidOperation;
  if (card.is_receive()) return EC_RoleAlreadyReceivedReward;
  Note(role, KeyOf(row->id()) + "/claimed", 1, Today());
  reply.set_id(row->id());
  Tell(Grant(session, ReadGoods(row->day_reward())), reply.mutable_reward());
  return 0;
}

int32 Sweep(Session& session, ResShopMonthCardSweep& reply) {
  Role& role = *session.Role();
  if (!IsRunning(CardOf(role, kWeeklyCard))) return EC_InvalidOperation;
  if (const int32 result = Sell(session, {"sweeps", {}, kSweep, kMostSweeps, Span::Day})) return result;
  reply.set_id(kWeeklyCard);
  reply.set_sweep_count(static_cast<int32>(Bought(role, "sweeps", Today())));
  Tell(kSweep, reply.mutable_reward());
  return 0;
}

// ---- Funds

bool IsFreeFund(int32 fund) { return fund == 1 || fund == 3; }
bool IsHighFund(int32 fund) { return fund == 3 || fund == 4; }

template <class Entries>
void TellFunds(Role& role, Entries* entries) {
  for (auto& fund : kFunds.Rows()) {
    if (!IsFreeFund(fund.id()) && Bought(role, Key("fund", fund)) == 0) continue;
    auto& entry = *entries->Add();
    entry.set_key(fund.id());
    for (auto& quest : kFundQuests.Rows())
      if (quest.fund_id() == fund.id() && Bought(role, Key("fundquest", quest)) > 0)
        entry.mutable_value()->add_getrewardlist(quest.id());
  }
}

int32 BuyFund(Session& session, const Kyv2_BuyFundItemReq& request, ResShopFundBuyRes& reply) {
  auto* fund = kFunds.Find(request.id());
  if (!fund || IsFreeFund(fund->id())) return EC_InvalidParameter;
  Offer offer = {Key("fund", *fund), {}, ReadGoods(fund->buy_reward()), 1};
  const int32 result = SellForMoney(session, offer);
  reply.set_id(fund->id());
  Tell(offer.goods, reply.mutable_reward());
  return result;
}

bool CanClaim(Role& role, const Fund_Quest& quest) {
  const int32 level = IsHighFund(quest.fund_id()) ? role.info->top_level() : role.info->level();
  return level >= quest.level_limit() && Bought(role, Key("fundquest", quest)) == 0 &&
         (IsFreeFund(quest.fund_id()) || Bought(role, "fund/" + std::to_string(quest.fund_id())) > 0);
}
int32 ClaimFundQuest(Session& session, const ReqShopFundQuestRewardGet& request, ResShopFundQuestRewardGet& reply) {
  auto* quest = kFundQuests.Find(request.id());
  if (!quest || !CanClaim(*session.Role(), *quest)) return EC_InvalidParameter;
  Offer offer = {Key("fundquest", *quest), {}, ReadGoods(quest->reward()), 1};
  const int32 result = Sell(session, offer);
  reply.set_id(quest->id());
  reply.set_fund_id(quest->fund_id());
  Tell(offer.goods, reply.mutable_reward());
  return result;
}
int32 ClaimFunds(Session& session, const ReqShopFundGetAllReward& request, ResShopFundGetAllReward& reply) {
  Role& role = *session.Role();
  std::vector<Goods> all;
  for (auto& quest : kFundQuests.Rows()) {
    if (IsHighFund(quest.fund_id()) != (request.fund_type() == 2) || !CanClaim(role, quest)) continue;
    const auto goods = ReadGoods(quest.reward());
    Note(role, Key("fundquest", quest), 1);
    all.insert(all.end(), goods.begin(), goods.end());
  }
  if (all.empty()) return EC_RoleAlreadyReceivedReward;
  reply.set_fund_type(request.fund_type());
  TellFunds(role, reply.mutable_fund_info());
  Tell(Grant(session, all), reply.mutable_reward());
  return 0;
}

// ---- Packages for each day

enum DailyState { ForSale, Claimable, Claimed };

bool HasWeek(Role& role) { return Bought(role, "daily/week") >= UnixTime(); }
DailyState StateOf(Role& role, const Daily_rewards_shop& row) {
  if (Bought(role, Key("daily", row), Today()) > 0) return Claimed;
  return row.price() != 0 && HasWeek(role) ? Claimable : ForSale;
}

void AddDaily(Role& role, DailyRewardsShop& info) {
  float apart = 0;  // what a day's packages cost one by one
  for (auto& row : kDaily.Rows()) {
    if (auto* transaction = kTransactions.Find(row.price())) apart += static_cast<float>(transaction->price());
    auto& entry = *info.add_buyinfo();
    entry.set_key(row.id());
    entry.set_value(StateOf(role, row));
  }
  info.set_sevenday_expire_time(static_cast<int32>(Bought(role, "daily/week")));
  info.set_buy_reward(std::to_string(kBonusForAll[0].id) + "," + std::to_string(kBonusForAll[0].count));
  info.set_one_day_price(kAllForADay);
  info.set_seven_day_price(kAllForAWeek);
  info.set_onedaydiscount(apart);
  info.set_sevendaydiscount(apart * kDays);
}

int32 ClaimDaily(Session& session, const GetDailyRewardsReq& request, GetDailyRewardsRes& reply) {
  Role& role = *session.Role();
  std::vector<Goods> all;
  for (int32 id : request.id()) {
    auto* row = kDaily.Find(id);
    if (!row || StateOf(role, *row) != (row->price() == 0 ? ForSale : Claimable)) continue;
    const auto goods = ReadGoods(row->itemlist());
    Note(role, Key("daily", *row), 1, Today());
    all.insert(all.end(), goods.begin(), goods.end());
    reply.add_id(id);
  }
  if (all.empty()) return EC_RoleAlreadyReceivedReward;
  Tell(Grant(session, all), reply.mutable_rewards());
  return 0;
}
int32 BuyDaily(Session& session, const BuyDailyRewardsReq& request, BuyDailyRewardRes& reply) {
  auto* row = kDaily.Find(request.buyid());
  if (!row || row->price() == 0) return EC_InvalidParameter;
  Offer offer = {Key("daily", *row), {}, ReadGoods(row->itemlist()), 1, Span::Day};
  const int32 result = SellForMoney(session, offer);
  reply.set_buyid(row->id());
  Tell(offer.goods, reply.mutable_rewards());
  return result;
}
int32 BuyDay(Session& session, Kyv2_BuyResultRes& reply) {
  Role& role = *session.Role();
  std::vector<Goods> all = kBonusForAll;
  auto isSold = [&](auto& row) { return row.price() != 0 && StateOf(role, row) != ForSale; };
  if (std::ranges::any_of(kDaily.Rows(), isSold)) return EC_RoleReachDailyGainTimesLimit;
  for (auto& row : kDaily.Rows()) {
    if (row.price() == 0) continue;
    const auto goods = ReadGoods(row.itemlist());
    Note(role, Key("daily", row), 1, Today());
    all.insert(all.end(), goods.begin(), goods.end());
  }
  NoteCharge(session);
  Tell(Grant(session, all), reply.mutable_buyinfo());
  return 0;
}
int32 BuyWeek(Session& session, Kyv2_BuyResultRes& reply) {
  Role& role = *session.Role();
  if (HasWeek(role)) return EC_InvalidOperation;
  Note(role, "daily/week", EndOf(Span::Day) + (kDays - 1) * 86400 - 1);
  for (auto& row : kDaily.Rows())
    if (row.price() != 0) role.purchases.erase(Key("daily", row));  // today's was paid for apart
  NoteCharge(session);
  Tell(Grant(session, kBonusForAll), reply.mutable_buyinfo());
  return 0;
}

// ---- Packages of chapters, and beside the draws

int32 BuyChapterPackage(Session& session, const ReqBuyInstanceChapterPkg& request, ResBuyInstanceChapterPkg& reply) {
  auto* row = kChapterPackages.Find(request.id());
  if (!row) return EC_InvalidParameter;
  const Goods price = {row->currency_type(), row->currency_type() > 1 ? row->price() : 0};
  Offer offer = {Key("chapter", *row), price, ReadGoods(row->itemlist()), 1};
  const int32 result = row->currency_type() == 0 ? SellForMoney(session, offer) : Sell(session, offer);
  reply.set_id(row->id());
  Tell(offer.goods, reply.mutable_reward());
  return result;
}
// The package for the first draws is a present of the tutorial.
int32 GiveForDraws(Session& session, const ReqGuideBuyGX&, ResGuideBuyGX&) {
  return Sell(session, {"guide gift", {}, {{kHighTicket, 10}}, 1});
}

std::vector<Goods> GoodsOf(const Package_Info& row) {
  std::vector<Goods> goods;
  for (auto& item : row.item()) goods.push_back({item.key(), item.value()});
  return goods;
}
int32 ListPackages(Session& session, ResShopPackageInfo& reply) {
  for (auto& row : kPackages.Rows()) {
    const Span span = SpanOf(row.limit_type());
    auto& package = *reply.add_package_list();
    package.set_id(row.id());
    package.set_package_name(row.name());
    package.set_currency_type(row.currency_type());
    package.set_price(row.price());
    package.set_limit_type(row.limit_type());
    package.set_limit_count(row.limit_num());
    package.set_buy_count(static_cast<int32>(Bought(*session.Role(), Key("package", row), Number(span))));
    package.set_limit_end_date(EndOf(span));
    Tell(GoodsOf(row), package.mutable_rewards());
  }
  return 0;
}
int32 BuyPackage(Session& session, const ReqShopPackageBuy& request, ResShopPackageBuy& reply) {
  auto* row = kPackages.Find(request.id());
  if (!row) return EC_InvalidParameter;
  const Goods price = {row->currency_type(), row->currency_type() > 1 ? row->price() : 0};
  Offer offer = {Key("package", *row), price, GoodsOf(*row), row->limit_num(), SpanOf(row->limit_type())};
  const int32 result = Sell(session, offer);
  reply.set_id(row->id());
  Tell(offer.goods, reply.mutable_rewards());
  return result;
}

// ---- Gifts for who lacks something: one of a kind a day

AdvertGiftInfo GiftOf(const Data::PushGift& row, int64 begin, bool isBought) {
  AdvertGiftInfo gift;
  gift.set_id(row.id());
  gift.set_starttime(DateTime(1970, 1, 1).AddSeconds(static_cast<double>(begin + kZone)).Format("yyyy-MM-dd HH:mm:ss"));
  gift.set_isbuy(isBought);
  return gift;
}
// Today's offer, or yesterday's while its time runs: when it began, and on which day. Null when there is none.
const Purchase* OfferOf(Role& role, const Data::PushGift& row) {
  auto offer = role.purchases.Find(Key("gift", row));
  return offer && (offer->span == Today() || Runs(offer->count, row.exist_time() * 60)) ? offer : nullptr;
}
bool IsBought(Role& role, const Data::PushGift& row, const Purchase& offer) {
  return Bought(role, Key("gift bought", row), offer.span) > 0;
}
int32 OfferGift(Session& session, const ReqAdvertGift& request, ResAdvertGift& reply) {
  Role& role = *session.Role();
  auto* row = kPushGifts.Find(request.type());
  if (!row || OfferOf(role, *row)) return 0;  // nothing today
  Note(role, Key("gift", *row), UnixTime(), Today());
  *reply.mutable_giftinfo() = GiftOf(*row, UnixTime(), false);
  return 0;
}
int32 ListGifts(Session& session, ResAdvertGiftInfoList& reply) {
  Role& role = *session.Role();
  for (auto& row : kPushGifts.Rows())
    if (auto* offer = OfferOf(role, row))
      *reply.add_giftinfolist() = GiftOf(row, offer->count, IsBought(role, row, *offer));
  return 0;
}
int32 BuyGift(Session& session, const ReqAdvertGiftBuy& request, ResAdvertGiftBuy& reply) {
  auto* row = kPushGifts.Find(request.id());
  if (!row) return EC_InvalidParameter;
  Role& role = *session.Role();
  auto* offer = OfferOf(role, *row);
  if (!offer || !Runs(offer->count, row->exist_time() * 60) || IsBought(role, *row, *offer)) return EC_InvalidOperation;
  const int32 day = offer->span;
  Offer sold = {Key("gift bought", *row), {}, ReadGoods(row->rewarditem())};
  if (const int32 refusal = SellForMoney(session, sold)) return refusal;
  Note(role, Key("gift bought", *row), 1, day);
  reply.set_id(row->id());
  Tell(sold.goods, reply.mutable_reward());
  return 0;
}

// ---- The pay shop as a whole

void RenewPower(Session& session);

int32 TellShop(Session& session, ResShopInfo& reply) {
  RenewPower(session);
  Role& role = *session.Role();
  for (auto& picture : kRecommended.Rows()) *reply.add_recommendshop() = picture;
  for (auto& pack : kHunYuPacks.Rows()) {
    auto& charge = *reply.mutable_hunyushopinfo()->add_chargeinfo();
    charge.set_id(pack.id());
    charge.set_charge(Bought(role, Key("hunyu", pack)) > 0);
  }
  AddSales(role, *reply.mutable_saleshopinfo());
  AddDaily(role, *reply.mutable_dailyrewardsshop());
  TellFunds(role, reply.mutable_fundinfodic());
  auto& cards = *reply.mutable_monthcardinfo();
  for (auto& row : kCards.Rows())
    if (role.purchases.contains(KeyOf(row.id()))) *cards.add_info_list() = CardOf(role, row.id());
  cards.set_max_sweep_count(kMostSweeps);
  cards.set_des("card_help");
  for (auto& row : kChapterPackages.Rows()) {
    auto& package = *reply.mutable_chaprerpkginfo()->add_instance_chapter_package();
    package.set_id(row.id());
    package.set_buy_type(Bought(role, Key("chapter", row)) > 0);
  }
  return 0;
}
int32 TellSales(Session& session, ResSaleInfo& reply) {
  SaleShopInfo sales;
  AddSales(*session.Role(), sales);
  for (auto& tab : sales.saleinfo())
    if (tab.shopid() == Shop_OnSale) *reply.mutable_goods() = tab.goods();
  return 0;
}

// ---- Stamina

int32 Global(GlobalType type) { return Ex::ParseInt(GlobalValue(type)); }
void RenewPower(Session& session) {  // a new day
  Role& role = *session.Role();
  const auto bought = static_cast<int32>(Bought(role, "power", Today()));
  if (role.info->buy_power_count() == bought) return;
  role.info->set_buy_power_count(bought);
  TellRole(session);
}
int32 BuyPower(Session& session, const RoleBuyPowerReq& request, RoleBuyPowerRes& reply) {
  constexpr int32 kGuideGift = 5;
  Role& role = *session.Role();
  const bool isGift = request.guide_flage() == 1;
  if (isGift && Bought(role, "power gift") > 0) return EC_RoleGuidePowerReceived;
  if (!isGift && role.info->power() >= Global(GlobalType::PowerLimit)) return EC_InvalidOperation;
  const auto price = ReadGoods(GlobalValue(GlobalType::PowerBuyCost));
  const int32 result = isGift ? Sell(session, {"power gift", {}, {}, 1})
                              : Sell(session, {"power", price.at(0), {}, Global(GlobalType::PowerBuyLimit), Span::Day},
                                     request.number());
  if (result != 0) return result;
  RolePowerChangeTrap news;
  news.set_dif_power(Global(GlobalType::PowerBuyGet) * (isGift ? kGuideGift : request.number()));
  news.set_cur_power(role.info->power() + news.dif_power());
  role.info->set_power(news.cur_power());
  role.info->set_buy_power_count(static_cast<int32>(Bought(role, "power", Today())));
  reply.set_power(role.info->power());
  reply.set_buy_power_count(role.info->buy_power_count());
  TellRole(session);
  session.Send(CT_Role, CC_RolePowerChangeTrap, news);
  return 0;
}

}  // namespace

// How many of the days from the first to the last are paid for and weren't claimed. They count as claimed from now on.
static int32 TakeMissed(Role& role, const std::string& claim, int32 first, int32 last) {
  if (auto known = role.purchases.Find(claim)) first = std::max(first, known->span + 1);
  last = std::min(last, Today() - 1);
  if (first > last) return 0;
  Note(role, claim, 1, last);
  return last - first + 1;
}
void LeaveCards(Role& role, Leftovers& left) {
  for (auto& [key, card] : Map(role.purchases)) {
    if (!key.starts_with("card/") || key.ends_with("/claimed") || kCards.Rows().empty()) continue;
    const int32 first = DayOf(card.count);
    const int32 missed = TakeMissed(role, key + "/claimed", first, first + card.span - 1);
    auto* row =
        kCards.Find(Ex::ParseInt(key.substr(5)));  // one that is gone still runs, and brings what the first does
    left.Add(Times(ReadGoods((row ? *row : kCards.Rows().front()).day_reward()), missed));
  }
  const int64 week = Bought(role, "daily/week");
  const int32 lastOfWeek = DayOf(week);
  for (auto& row : kDaily.Rows())
    if (week && row.price() != 0)
      left.Add(
          Times(ReadGoods(row.itemlist()), TakeMissed(role, Key("daily", row), lastOfWeek - kDays + 1, lastOfWeek)));
}

std::vector<Replies> ShopReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_System, CC_CancelQueueReq, NameTables},
               {CT_GetCsv, cmd_GetCsv, SendTables},
               {CT_Role, CC_RoleBuyPowerReq, BuyPower},
               {CT_Shop, CC_GetShopInfoReq, TellShop},
               {CT_Shop, CC_ShopSaleInfoReq, TellSales},
               {CT_Shop, CC_BuySaleShopReq, BuyOnSale},
               {CT_Shop, CC_BuyHunYuItemReq, BuyHunYu},
               {CT_Shop, CC_BuyMonthCardReq, BuyCard},
               {CT_Shop, CC_RecvMonthCardRewardReq, ClaimCard},
               {CT_Shop, CC_ShopMonthCardSweepReq, Sweep},
               {CT_Shop, CC_BuyFundItemReq, BuyFund},
               {CT_Shop, CC_ShopFundQuestRewardGetReq, ClaimFundQuest},
               {CT_Shop, CC_ShopFundGetAllRewardReq, ClaimFunds},
               {CT_Shop, CC_GetDailyRewardsReq, ClaimDaily},
               {CT_Shop, CC_BuyDailyRewardsReq, BuyDaily},
               {CT_Shop, CC_BuyDailyRewardsOneDayReq, BuyDay},
               {CT_Shop, CC_BuyDailyRewardsSevenDayReq, BuyWeek},
               {CT_Shop, CC_ShopChapterPkgBuyReq, BuyChapterPackage},
               {CT_Shop, CC_GuideBuyGXReq, GiveForDraws},
               {CT_Shop, CC_ShopPackageInfoReq, ListPackages},
               {CT_Shop, CC_ShopPackageBuyReq, BuyPackage},
               {CT_Shop, CC_ShopAdvertGiftReq, OfferGift},
               {CT_Shop, CC_ShopAdvertGiftInfoListReq, ListGifts},
               {CT_Shop, CC_ShopAdvertGiftBuyReq, BuyGift},
           }}};
}

}  // namespace local
