/*
 * Holds what the calendar is made of: a row that keeps the data of its activity, so that its state
 * can be worked out again later, and the control with the screen's widgets.
 */
#pragma once
#include <string>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class ActivityCalendarScreen;
class ItemShowCompent;
class NewQuestInfo;

// An activity: a bar over its hours, and the way there.
class ActivityCalendarItem final : public UIControlBase {
 public:
  Handle<Sprite> spProgress, spBuffBg, spBanner;
  Handle<Label> lbActivityName, lbBuffValue;
  Handle<SceneObject> lbState, btnGuide;

  void Init(const Proto::CS::ActivityInfo& info, bool isToday);
  void Init(const Proto::CS::DailyActivityInfo& info, bool isToday);  // all day
  void InitPassportQuestItem(Shared<NewQuestInfo> quest);             // one of the season's that fits today
  void SetActiveState();
  bool IsInActive() const;
  void Fields(FieldList& f) override;

 private:
  void Show(const std::string& name, const std::string& banner);
  void OnClickBtnGuide();
  // isToday and isDailyInfo decide, with the times, whether the row is running.
  bool isDailyInfo = false, isToday = false, isGrace_ = false;
  // The times are seconds since midnight. A buff_ of 0 means there is none to show.
  int32 start_ = 0, end_ = 0, guide_ = 0, buff_ = 0;
};

class ActivityCalendarScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnClaim, goTimeLine;
  Handle<ItemShowCompent> reward;
  Handle<Grid> gridBtn, gridItem, gridTime;
  Handle<SceneObject> templateBtn;
  // The template is copied for each activity, while there is just one quest row, shown or hidden
  // as needed.
  Handle<ActivityCalendarItem> itemTemplate, passportQuestItem;
  Handle<ScrollView> scrollView;
  Color normalColor, selectColor;
  Handle<Sprite> spBgRed, spBgBlue, spRedBuffBg;  // whose pictures the bars take
  void Fields(FieldList& f) override;
};
