#include "features/shop/ShopInfoManager.h"

#include "account/ProxyUser.h"
#include "core/ex/Formatting.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"

int32 FundQuestInfo::Level() const { return dataNew->level_limit(); }
RewardState FundQuestInfo::GetQuestState(int32 level) const {
  if (isReceive) return RewardState::Claimed;
  if (!isBuy) return RewardState::Lock;
  return level < Level() ? RewardState::UnableClaim : RewardState::AbleClaim;
}

int32 MonthCardData::LeftDays() const {
  if (!info) return 0;
  return info->left_time() -
         (Ex::Convert2DayIndex_CCT(ProxyUser::Instance()->ServerTime()) - Ex::Convert2DayIndex_CCT(info->buy_date()));
}
RewardState MonthCardData::CardState() const {
  if (LeftDays() <= 0) return RewardState::Lock;
  return info->is_receive() ? RewardState::Claimed : RewardState::AbleClaim;
}

static Ptr<const Proto::CS::FundInfo> Bought(const Shared<Proto::CS::ResShopInfo>& info, int32 fundId) {
  if (info)
    for (auto& fund : info->fundinfodic())
      if (fund.key() == fundId) return &fund.value();
  return nullptr;
}

bool ShopInfoManager::IsFundBuy(int32 fundId) const {
  for (auto& fund : fundIdDic)
    if (fund.id == fundId && fund.isFree) return true;
  return Bought(info, fundId) != nullptr;
}
bool ShopInfoManager::IsFundQuestReceive(int32 questId, int32 fundId) const {
  auto fund = Bought(info, fundId);
  return fund && std::ranges::find(fund->getrewardlist(), questId) != fund->getrewardlist().end();
}

std::vector<Shared<FundQuestInfo>> ShopInfoManager::GetFundQuestInfoList(int32 fundId) const {
  std::vector<Shared<FundQuestInfo>> quests;
  for (auto& row : DataManager::Instance()->GetFundQuestListByFundId(fundId))
    quests.push_back(MakeShared<FundQuestInfo>(row, IsFundQuestReceive(row->id(), fundId), IsFundBuy(fundId)));
  return quests;
}

Shared<MonthCardData> ShopInfoManager::GetMonthCardDataById(int32 id) const {
  auto row = DataManager::Instance()->GetMoonCardDataById(id);
  if (!row) return nullptr;
  auto card = MakeShared<MonthCardData>(row);
  if (info)
    for (auto& known : info->monthcardinfo().info_list())
      if (known.id() == id) card->info = &known;
  return card;
}

const Proto::CS::DailyRewardsShop& ShopInfoManager::GetDailyShopInfo() const { return info->dailyrewardsshop(); }
