#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class SevenDayPartyScreenControl;

// Tasks, rewards and offers of a role's first seven days.
class SevenDayPartyScreen final : public Screen<SevenDayPartyScreenControl> {
 public:
  enum class ItemTypeEnum : int32 { DailyReward = 1, DailyGoal, ChapterReward, RushPurchase };
  struct Page {
    int32 day;
    ItemTypeEnum tab;
  };
  static constexpr Page kFirst{1, ItemTypeEnum::DailyReward};
  static inline Page opensOn = kFirst;  // the next time only
  Page page = kFirst;
  void RefreshContent();  // when something has been claimed or bought, or is known anew
  void OnLoadSuccess() override;

 private:
  void LockDays();
  void OnDayChanged(int32 day);
  void OnTabChanged(ItemTypeEnum tab);
  void UpdateItemInfo();
  void CountDown();
  void UpdateCDTimeStr();

  int64 activeCountDown = 0, endsAt_ = 0;  // s, and s since 1970
};
