/*
 * Keeps the pay shop's state as the server last told it and joins it with the data tables for the
 * pages. The Handle methods change the shared reply in info, and those that affect funds, month
 * cards or daily rewards then have the red points checked again. The getters build small objects
 * on request from a table row and the matching record of that reply. Fund objects copy their flags
 * and so show one moment, while cards and packages point into the reply itself.
 */
#include "features/shop/ShopInfoManager.h"

#include "account/ProxyUser.h"
#include "core/common/Parsing.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_worldmap.pb.h"
#include "data/data_item.pb.h"
#include "data/data_quest_part.pb.h"
#include "data/rows/Fashions.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;

static constexpr int32 kFashionItem = 4;

// "1001,500;9001,3" becomes 1001 -> 500 and 9001 -> 3. A part that doesn't give exactly two
// numbers is skipped, and when an item comes twice the later count replaces the earlier one.
Rewards ReadRewards(std::string_view text) {
  Rewards rewards;
  for (auto& part : Split(text, ';'))
    if (auto pair = CommonUtil::ParseToArray<int32>(part, ','); pair.size() == 2) rewards[pair[0]] = pair[1];
  return rewards;
}

// Gives a pointer into the list, so a caller can change the record in place; null lets it decide
// whether to add one.
template <class Records>
static auto Find(Records* records, int32 id) -> decltype(&*records->begin()) {
  auto found = std::ranges::find_if(*records, [&](auto& record) { return record.id() == id; });
  return found == records->end() ? nullptr : &*found;
}

// ---- Funds

int32 FundQuestInfo::Level() const { return dataNew->level_limit(); }
int32 FundQuestInfo::FundId() const { return dataNew->fund_id(); }
int32 FundQuestInfo::QuestId() const { return dataNew->id(); }
// Drops only fashions whose row says that the role can't wear them; other items stay, as does a
// fashion item without a row.
Rewards FundQuestInfo::RewardDic() const {
  auto tables = DataManager::Instance();
  Rewards rewards;
  for (auto& [id, count] : ReadRewards(dataNew->reward())) {
    auto item = tables->GetItemInfo(id);
    auto fashion = item && item->type() == kFashionItem ? tables->GetFashionDataByItem(item) : nullptr;
    if (!fashion || IsAbleWear(*fashion, Store()->RoleJobId(), 0)) rewards[id] = count;
  }
  return rewards;
}
// The order of the checks matters: a claimed reward stays claimed whatever else holds, and a fund
// that isn't bought is locked at any level. With a bought fund and a reward at level 12, level 11
// gives UnableClaim and level 12 AbleClaim.
RewardState FundQuestInfo::GetQuestState(int32 level) const {
  if (isReceive) return RewardState::Claimed;
  if (!isBuy) return RewardState::Lock;
  return level < Level() ? RewardState::UnableClaim : RewardState::AbleClaim;
}

static const ShopInfoManager::Fund* FundOf(int32 id) {
  for (auto& fund : ShopInfoManager::fundIdDic)
    if (fund.id == id) return &fund;
  return nullptr;
}
bool ShopInfoManager::IsFundHigh(int32 id) {
  auto fund = FundOf(id);
  return fund && fund->isHigh;
}
// An id that isn't in fundIdDic gives false here and in IsFundHigh, so false doesn't prove that
// the fund is free.
bool ShopInfoManager::IsFundNeedBuy(int32 fundId) {
  auto fund = FundOf(fundId);
  return fund && !fund->isFree;
}

static FundInfo* Bought(ResShopInfo& info, int32 fundId) {
  for (auto& fund : *info.mutable_fundinfodic())
    if (fund.key() == fundId) return fund.mutable_value();
  return nullptr;
}
// Returns the existing entry if there is one, so a repeated reply neither adds a second entry nor
// loses the claimed rewards. The mere presence of an entry is what makes a paid fund count as
// bought.
static FundInfo& Buy(ResShopInfo& info, int32 fundId) {
  if (auto fund = Bought(info, fundId)) return *fund;
  auto entry = info.add_fundinfodic();
  entry->set_key(fundId);
  return *entry->mutable_value();
}

// Funds 1 and 3 are free and count as bought without a record; 2 and 4 need one.
bool ShopInfoManager::IsFundBuy(int32 fundId) const {
  auto fund = FundOf(fundId);
  return (fund && fund->isFree) || Bought(*info, fundId);
}
bool ShopInfoManager::IsFundQuestReceive(int32 questId, int32 fundId) const {
  return std::ranges::any_of(info->fundinfodic(), [&](auto& fund) {
    auto& quests = fund.value().getrewardlist();
    return (fundId == -1 || fund.key() == fundId) && Has(quests, questId);
  });
}
// Builds new objects on each call. Their flags don't follow later replies, so ask again after a
// change instead of keeping them.
std::vector<Shared<FundQuestInfo>> ShopInfoManager::GetFundQuestInfoList(int32 fundId) const {
  std::vector<Shared<FundQuestInfo>> quests;
  for (auto& row : DataManager::Instance()->GetFundQuestListByFundId(fundId))
    quests.push_back(MakeShared<FundQuestInfo>(row, IsFundQuestReceive(row->id(), fundId), IsFundBuy(fundId),
                                               IsFundHigh(fundId), IsFundNeedBuy(fundId)));
  return quests;
}
// Goes through the funds in the order of fundIdDic, so the free fund of a kind is searched before
// the paid one. RewardDic has already dropped what the role can't wear, which makes the result
// depend on the role's job.
Ptr<Data::FashionInfo> ShopInfoManager::GetFundFashion(bool isHigh) const {
  auto tables = DataManager::Instance();
  for (auto& fund : fundIdDic) {
    if (fund.isHigh != isHigh) continue;
    for (auto& quest : GetFundQuestInfoList(fund.id))
      for (auto& reward : quest->RewardDic())
        if (auto item = tables->GetItemInfo(reward.key); item && item->type() == kFashionItem)
          return tables->GetFashionDataByItem(item);
  }
  return nullptr;
}

// ---- Month cards

int32 MonthCardData::Id() const { return data->id(); }
int32 MonthCardData::TranstractionId() const { return data->price(); }
Rewards MonthCardData::BuyRewardDic() const { return ReadRewards(data->buy_reward()); }
Rewards MonthCardData::DailyRewardDic() const { return ReadRewards(data->day_reward()); }
// left_time counts from the day of purchase, so the days since then are taken off: 30 days bought
// on day 100 leave 27 on day 103. Whole day indexes are compared, so the hour of purchase doesn't
// matter. The result goes below zero once a card has run out.
int32 MonthCardData::LeftDays() const {
  if (!info) return 0;
  return info->left_time() -
         (Ex::Convert2DayIndex_CCT(ProxyUser::Instance()->ServerTime()) - Ex::Convert2DayIndex_CCT(info->buy_date()));
}
// The days come first: a card that has run out is locked even if its record still says that
// today's reward was received.
RewardState MonthCardData::CardState() const {
  if (LeftDays() <= 0) return RewardState::Lock;
  return info->is_receive() ? RewardState::Claimed : RewardState::AbleClaim;
}
bool MonthCardData::IsRetrieve() const { return info && info->is_retrieve(); }
int32 MonthCardData::SweepCount() const { return info ? info->sweep_count() : 0; }

int32 ShopInfoManager::GetMonthCardIndexById(int32 id) const {
  auto& cards = info->monthcardinfo().info_list();
  for (int32 i = 0; i < cards.size(); i++)
    if (cards[i].id() == id) return i;
  return -1;
}
// Null only when the table has no such card; one that was never bought comes back without a
// record, and its getters then give 0 or false.
Shared<MonthCardData> ShopInfoManager::GetMonthCardDataById(int32 id) const {
  auto row = DataManager::Instance()->GetMoonCardDataById(id);
  if (!row) return nullptr;
  auto card = MakeShared<MonthCardData>(row);
  const int32 index = GetMonthCardIndexById(id);
  // The pointer leads to the one record but shares ownership of the whole reply, so it stays valid
  // when HandleShopInfoRes puts another reply in place. It then shows the old state.
  if (index >= 0) card->info = {info, info->mutable_monthcardinfo()->mutable_info_list(index)};
  return card;
}
int32 ShopInfoManager::MonthCardSweepMaxCount() const { return info->monthcardinfo().max_sweep_count(); }
std::string ShopInfoManager::GetMonthCardSystemHelpDes() const { return info->monthcardinfo().des(); }

// ---- Packages of chapters

int32 ChapterPackageInfo::Id() const { return data->id(); }
std::string ChapterPackageInfo::PackageName() const { return data->name(); }
std::string ChapterPackageInfo::PackageEnName() const { return data->subtitle(); }
std::string ChapterPackageInfo::Discount() const { return data->discount(); }
// Only the part of the translated chapter name before its first comma is used, together with the
// prefix for the difficulty. Without the instance or its chapter the name is empty.
std::string ChapterPackageInfo::ChapterName() const {
  auto tables = DataManager::Instance();
  auto instance = tables->GetInstById(data->instance_id(), data->diff());
  auto world = instance ? tables->GetWorldDataByChapter(instance->chapter_id()) : nullptr;
  if (!world) return "";
  return GetUIText("UIChapterPackage_Chapter", {Split(GetUIText(world->chapter_name()), ',')[0],
                                                GetUIText("LevelWorldPrefix" + std::to_string(data->diff()))});
}
// Only the file name of the table's path counts: both "a/b/pic" and "pic" end as
// "UI/$PayShopScreen/$web_end/pic". An empty path stays empty, which callers take as no picture.
std::string ChapterPackageInfo::IconPath() const {
  const std::string& path = data->bg_path();
  if (path.empty()) return "";
  const size_t slash = path.rfind('/');
  return "UI/$PayShopScreen/$web_end" + (slash == std::string::npos ? "/" + path : path.substr(slash));
}
// Instance 0 with difficulty 0 means that the package has no condition.
bool ChapterPackageInfo::IsUnlock() const {
  if (data->instance_id() == 0 && data->diff() == 0) return true;
  return Store()->IsInstancePass(data->instance_id(), data->diff());
}
bool ChapterPackageInfo::IsBuy() const { return info && info->buy_type(); }
ChapterPackageInfo::Cost ChapterPackageInfo::Price() const { return {data->currency_type(), data->price()}; }
Rewards ChapterPackageInfo::RewardDic() const { return ReadRewards(data->itemlist()); }
// The place is the index of the first quest of type 1 whose second parameter is the difficulty and
// whose third is the instance.
int32 ChapterPackageInfo::SortId() const {
  auto& quests = DataManager::Instance()->ChapterQuestList();
  for (size_t i = 0; i < quests.size(); i++)
    if (quests[i]->quest_type() == 1 && quests[i]->quest_param2() == data->diff() &&
        quests[i]->quest_param3() == data->instance_id())
      return static_cast<int32>(i);
  return -1;
}

// Both tests are needed: the price is a transaction id only when the currency is 0, and with
// another currency 10051 would be a plain amount.
static bool IsForDraws(const Instance_Chapter_Package& row) {
  return row.currency_type() == 0 && row.price() == ShopInfoManager::ZUDE_TranstractioId;
}

// Shares ownership of the reply like the month card's record; null when the server has sent none
// for this package.
Shared<InstanceChapterPackage> ShopInfoManager::PackageRecord(int32 id) const {
  auto record = Find(info->mutable_chaprerpkginfo()->mutable_instance_chapter_package(), id);
  return record ? Shared<InstanceChapterPackage>(info, record) : nullptr;
}
// Counts packages that were bought already, too. It asks the store directly, so a row with
// instance 0 and difficulty 0 gets no exception as it does in IsUnlock.
bool ShopInfoManager::IsHaveUnlockChapterPackage() const {
  return std::ranges::any_of(DataManager::Instance()->GetInstanceChapterPackage(), [](auto& row) {
    return !IsForDraws(*row) && Store()->IsInstancePass(row->instance_id(), row->diff());
  });
}
// isCheckLock leaves out locked packages and isCheckBuy bought ones; the package for the first
// draws never appears. Without package records from the server the list is empty, whatever the
// table holds.
std::vector<Shared<ChapterPackageInfo>> ShopInfoManager::GetChapterPackageInfoList(bool isCheckLock,
                                                                                   bool isCheckBuy) const {
  struct Place {
    Shared<ChapterPackageInfo> package;
    std::pair<bool, int32> order;  // what has been bought comes last
  };
  std::vector<Place> places;
  if (info->chaprerpkginfo().instance_chapter_package().empty()) return {};
  for (auto& row : DataManager::Instance()->GetInstanceChapterPackage()) {
    auto package = MakeShared<ChapterPackageInfo>(row, PackageRecord(row->id()));
    if (IsForDraws(*row) || (isCheckBuy && package->IsBuy()) || (isCheckLock && !package->IsUnlock())) continue;
    places.push_back({package, {package->IsBuy(), package->SortId()}});
  }
  // Pairs compare the bool first and false is less than true, so {false, 7} comes before {true,
  // 2}. Within each half a package without a chapter quest has -1 and comes first.
  Sort(places, [](auto& a, auto& b) { return a.order < b.order; });
  std::vector<Shared<ChapterPackageInfo>> packages;
  for (auto& place : places) packages.push_back(place.package);
  return packages;
}
Shared<ChapterPackageInfo> ShopInfoManager::GetChapterPackageInfoById(int32 packageId) const {
  return MakeShared<ChapterPackageInfo>(DataManager::Instance()->GetInstanceChapterPackageById(packageId),
                                        PackageRecord(packageId));
}
// isGuided is set before the early returns, so it holds even when package stays null. Either of
// the two signs is enough for it.
ShopInfoManager::DrawPackage ShopInfoManager::GetZUDEInfo() const {
  auto store = Store();
  DrawPackage result;
  result.isGuided = !store->GetSignStrValueWithOutClear("ZUDEGuideFinish").empty() ||
                    !store->GetSignStrValueWithOutClear("PushDrawTenCard").empty();
  if (info->chaprerpkginfo().instance_chapter_package().empty()) return result;
  auto& rows = DataManager::Instance()->GetInstanceChapterPackage();
  auto row = std::ranges::find_if(rows, [](auto& row) { return IsForDraws(*row); });
  if (row == rows.end()) return result;
  result.package = GetChapterPackageInfoById((*row)->id());
  result.isBought = result.package->IsBuy();
  return result;
}

const DailyRewardsShop& ShopInfoManager::GetDailyShopInfo() const { return info->dailyrewardsshop(); }

// ---- What the server says

ShopInfoManager::ShopInfoManager() : info(MakeShared<ResShopInfo>()) {}

// Replaces the whole state, including what the other handlers have changed since. The new reply
// has to be in place before the red points are checked. Cards and packages that were handed out
// earlier keep the old reply.
void ShopInfoManager::HandleShopInfoRes(Shared<ResShopInfo> reply) {
  info = reply;
  isInit = true;
  auto marks = RedPointManager::Instance();
  marks->CheckFundReward(false);
  marks->CheckFundReward(true);
  marks->CheckMonthCardInfo();
  marks->CheckDailyShopReward();
}
void ShopInfoManager::HandleShopFundBuyRes(Shared<ResShopFundBuyRes> reply) {
  Buy(*info, reply->id());
  RedPointManager::Instance()->CheckFundReward(IsFundHigh(reply->id()));
}
// A free fund may have no entry before its first claim, so Buy makes one to hold the list of
// claimed rewards.
void ShopInfoManager::HandleShopFundQuestRewardRes(Shared<ResShopFundQuestRewardGet> reply) {
  Buy(*info, reply->fund_id()).add_getrewardlist(reply->id());
  RedPointManager::Instance()->CheckFundReward(IsFundHigh(reply->fund_id()));
}
// The reply carries the full fund records, so the old ones are cleared first and not merged. Type
// 1 checks the mark of the normal funds and 2 that of the high ones; another type updates the
// records only.
void ShopInfoManager::HandleShopFundGetAllRewardRes(Shared<ResShopFundGetAllReward> reply) {
  info->clear_fundinfodic();
  for (auto& fund : reply->fund_info()) {
    auto entry = info->add_fundinfodic();
    entry->set_key(fund.key());
    *entry->mutable_value() = fund.value();
  }
  if (reply->fund_type() == 1 || reply->fund_type() == 2)
    RedPointManager::Instance()->CheckFundReward(reply->fund_type() == 2);
}
// Buying a card again overwrites its record, so an id keeps a single entry and
// GetMonthCardIndexById finds the new data.
void ShopInfoManager::HandleShopMonthCardBuy(Shared<ResShopMonthCardBuyRes> reply) {
  auto cards = info->mutable_monthcardinfo()->mutable_info_list();
  auto card = Find(cards, reply->id());
  *(card ? card : cards->Add()) = reply->cardinfo();
  RedPointManager::Instance()->CheckMonthCardInfo();
}
// A reply for a card without a record changes nothing, but the red point is checked all the same.
void ShopInfoManager::HandleShopMonthCardClaim(Shared<Kyv2_RecvMonthCardRewardRes> reply) {
  if (auto card = Find(info->mutable_monthcardinfo()->mutable_info_list(), reply->id())) card->set_is_receive(true);
  RedPointManager::Instance()->CheckMonthCardInfo();
}
void ShopInfoManager::HandleShopMonthCardSweep(Shared<ResShopMonthCardSweep> reply) {
  if (auto card = Find(info->mutable_monthcardinfo()->mutable_info_list(), reply->id()))
    card->set_sweep_count(reply->sweep_count());
}
// Only a new record needs its id set; one that the server had already listed is just marked as
// bought.
void ShopInfoManager::HandleShopChapterPackageBuy(Shared<ResBuyInstanceChapterPkg> reply) {
  auto packages = info->mutable_chaprerpkginfo()->mutable_instance_chapter_package();
  auto package = Find(packages, reply->id());
  if (!package) (package = packages->Add())->set_id(reply->id());
  package->set_buy_type(true);
}
