#pragma once
#include <vector>

#include "Forward.h"
#include "features/quests/RewardState.h"
#include "lang/Lang.h"

class ChapterPackageInfo;

// A reward that a fund gives at a level of the role; its extra level for high funds.
struct FundQuestInfo {
  Ptr<Proto::CS::Fund_Quest> dataNew;
  bool isReceive = false, isBuy = false;
  int32 Level() const;
  RewardState GetQuestState(int32 level) const;
};

struct MonthCardData {
  Ptr<Proto::CS::Moon_card> data;
  Ptr<const Proto::CS::MonthCardInfo> info;  // absent: never bought
  int32 LeftDays() const;
  RewardState CardState() const;
};

// The pay shop's state.
class ShopInfoManager {
 public:
  Shared<Proto::CS::ResShopInfo> info;  // absent until the server has told it
  bool IsShopInfoLoad() const { return info != nullptr; }

  struct Fund {
    int32 id;
    bool isHigh;  // for extra levels
    bool isFree;
  };
  static constexpr Fund fundIdDic[] = {{1, false, true}, {2, false, false}, {3, true, true}, {4, true, false}};
  bool IsFundBuy(int32 fundId) const;  // or free
  bool IsFundQuestReceive(int32 questId, int32 fundId) const;
  std::vector<Shared<FundQuestInfo>> GetFundQuestInfoList(int32 fundId) const;
  Shared<MonthCardData> GetMonthCardDataById(int32 id) const;
  const Proto::CS::DailyRewardsShop& GetDailyShopInfo() const;

  // Packages that chapters bring, and the one for the first draws.
  std::vector<Shared<ChapterPackageInfo>> GetChapterPackageInfoList(bool isCheckLock, bool isCheckBuy) const {
    NOT_SHOWN;
    return {};
  }
  struct DrawPackage {
    bool isGuided = false, isBought = false;
  };
  DrawPackage GetZUDEInfo() const {
    NOT_SHOWN;
    return {};
  }
};
