#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class SevenDayPartyScreenControl;

// Tasks, rewards and offers of a role's first seven days.
class SevenDayPartyScreen final : public Screen<SevenDayPartyScreenControl> {
 public:
  enum class ItemTypeEnum : int32 { DailyReward = 1, DailyGoal, ChapterReward, RushPurchase };
  void RefreshContent();  // when something has been claimed or bought, or is known anew
  void OnLoadSuccess() override;

 private:
  void LockDays();
  void OnDayChanged(int32 day);
  void OnTabChanged(ItemTypeEnum tab);
  void UpdateItemInfo();
  void CountDown();
  void UpdateCDTimeStr();

  int32 currentDayIndex = 1;
  ItemTypeEnum currentTab = ItemTypeEnum::DailyReward;
  int64 activeCountDown = 0, endsAt_ = 0;  // s, and s since 1970
};
