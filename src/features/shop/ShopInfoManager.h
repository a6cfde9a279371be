#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "features/quests/RewardState.h"
#include "lang/Lang.h"

using Rewards = Map<int32, int32>;  // counts by item

// A reward that a fund gives at a level of the role; its extra level for high funds.
struct FundQuestInfo {
  Ptr<Proto::CS::Fund_Quest> dataNew;
  bool isReceive = false, isBuy = false, isHigh = false, isNeedBuy = false;

  int32 Level() const;
  int32 FundId() const;
  int32 QuestId() const;
  Rewards RewardDic() const;  // without fashions that the role can't wear
  RewardState GetQuestState(int32 level) const;
};

struct MonthCardData {
  Ptr<Proto::CS::Moon_card> data;
  Shared<Proto::CS::MonthCardInfo> info;  // absent: never bought

  int32 Id() const;
  int32 TranstractionId() const;
  Rewards BuyRewardDic() const;
  Rewards DailyRewardDic() const;
  int32 LeftDays() const;
  RewardState CardState() const;
  bool IsRetrieve() const;
  int32 SweepCount() const;
};

// A package that comes with a chapter.
class ChapterPackageInfo {
 public:
  Ptr<Proto::CS::Instance_Chapter_Package> data;
  Shared<Proto::CS::InstanceChapterPackage> info;  // absent: never bought

  int32 Id() const;
  std::string PackageName() const;  // keys of the language table
  std::string PackageEnName() const;
  std::string Discount() const;
  std::string ChapterName() const;
  std::string IconPath() const;
  bool IsUnlock() const;
  bool IsBuy() const;
  struct Cost {
    int32 currency_type = 0;  // 0: money
    int32 price = 0;          // for money the transaction
  };
  Cost Price() const;
  Rewards RewardDic() const;
  int32 SortId() const;  // place of its chapter among the quests; -1 without one
};

// The pay shop's state.
class ShopInfoManager {
 public:
  Shared<Proto::CS::ResShopInfo> info;  // empty until the server has told it
  bool isInit = false;
  ShopInfoManager();

  struct Fund {
    int32 id;
    bool isHigh;  // for extra levels
    bool isFree;
  };
  static constexpr Fund fundIdDic[] = {{1, false, true}, {2, false, false}, {3, true, true}, {4, true, false}};
  static constexpr int32 ZUDE_TranstractioId = 10051;  // buys the package for the first draws

  // ---- What the server says
  void HandleShopInfoRes(Shared<Proto::CS::ResShopInfo> reply);
  void HandleShopFundBuyRes(Shared<Proto::CS::ResShopFundBuyRes> reply);
  void HandleShopFundQuestRewardRes(Shared<Proto::CS::ResShopFundQuestRewardGet> reply);
  void HandleShopFundGetAllRewardRes(Shared<Proto::CS::ResShopFundGetAllReward> reply);
  void HandleShopMonthCardBuy(Shared<Proto::CS::ResShopMonthCardBuyRes> reply);
  void HandleShopMonthCardClaim(Shared<Proto::CS::Kyv2_RecvMonthCardRewardRes> reply);
  void HandleShopMonthCardSweep(Shared<Proto::CS::ResShopMonthCardSweep> reply);
  void HandleShopChapterPackageBuy(Shared<Proto::CS::ResBuyInstanceChapterPkg> reply);

  bool IsShopInfoLoad() const { return isInit; }

  // ---- Funds
  static bool IsFundHigh(int32 id);
  static bool IsFundNeedBuy(int32 fundId);
  bool IsFundBuy(int32 fundId) const;                          // or free
  bool IsFundQuestReceive(int32 questId, int32 fundId) const;  // fund -1: of any
  std::vector<Shared<FundQuestInfo>> GetFundQuestInfoList(int32 fundId) const;
  Ptr<Data::FashionInfo> GetFundFashion(bool isHigh) const;  // the first one among the rewards

  // ---- Month cards
  int32 GetMonthCardIndexById(int32 id) const;
  Shared<MonthCardData> GetMonthCardDataById(int32 id) const;
  int32 MonthCardSweepMaxCount() const;
  std::string GetMonthCardSystemHelpDes() const;

  // ---- Packages that chapters bring, and the one for the first draws
  bool IsHaveUnlockChapterPackage() const;
  std::vector<Shared<ChapterPackageInfo>> GetChapterPackageInfoList(bool isCheckLock, bool isCheckBuy) const;
  Shared<ChapterPackageInfo> GetChapterPackageInfoById(int32 packageId) const;
  struct DrawPackage {
    bool isGuided = false, isBought = false;
    Shared<ChapterPackageInfo> package;
  };
  DrawPackage GetZUDEInfo() const;

  const Proto::CS::DailyRewardsShop& GetDailyShopInfo() const;

 private:
  Shared<Proto::CS::InstanceChapterPackage> PackageRecord(int32 id) const;
};

Rewards ReadRewards(std::string_view text);  // "1001,500;9001,3"
