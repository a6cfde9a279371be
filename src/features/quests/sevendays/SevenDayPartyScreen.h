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
  static inline std::optional<Page> opensOn;  // the next time only; otherwise on today's
  Page page{1, ItemTypeEnum::DailyReward};
  void RefreshContent();  // when something has been claimed or bought, or is known anew
  void OnLoadSuccess() override;

 private:
  void Choose(Page wanted);
  int32 Today() const;
  void LockDays();
  void OnDayChanged(int32 day);
  void OnTabChanged(ItemTypeEnum tab);
  void UpdateItemInfo();
  void CountDown();
  void UpdateCDTimeStr();

  int64 activeCountDown = 0, endsAt_ = 0;  // s, and s since 1970
};
