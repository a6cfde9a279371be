#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class ActivityCalendarItem;
class ActivityCalendarScreenControl;

enum class UIMsg : int32;

// The week's activities, a day at a time, along the hours of the day.
class ActivityCalendarScreen final : public Screen<ActivityCalendarScreenControl> {
 public:
  static Shared<Proto::CS::ResActivityCalendarInfo> Info();
  static int32 Today();  // of the week, Monday 0, as all times by the server's clock
  static int32 Now();    // s since midnight
  float GetPosX(float seconds) const;
  void OnLoadSuccess() override;
  void Update() override;

 private:
  using Msg = const Message<UIMsg>&;
  void AddDays();
  void UpdateDailyReward();
  void OnClickBtnDay(int32 day);
  void UpdateActivityList(int32 day);
  void UpdateTime();
  void OnClickBtnClaim();
  void OnRewarded(Msg message);

  int32 day_ = 0, today_ = 0;  // chosen; a new day leaves another one chosen
  std::vector<Handle<SceneObject>> btnDayList;
  std::vector<Handle<ActivityCalendarItem>> itemList;
  Color hourColor_;  // of those that are still to come
};
