#pragma once
#include <memory>

#include "Forward.h"
#include "features/activities/events/EventPage.h"

class ItemShowCompent;
class Label;
class LoadImageController;

// Rewards for each day's login while an event of the server runs.
class EventPageLoginTimeLimit final : public EventPage {
 public:
  static inline Shared<Proto::CS::ResActivityLoginTimeLimitInfo> info;  // as the server has told it last
  static std::vector<int32> ClaimableDays();  // none once it is over: what was left comes by letter

  bool isEventEnable() override;
  std::string GetEventTitle() override;
  void EventInitialize() override;
  void Fields(FieldList& f) override;

  Handle<SceneObject> btnGetAll, btnAlreayGet;
  std::vector<Handle<ItemShowCompent>> itemList;  // a cell for each day
  Handle<Label> lbTimeCounter, lbRule;
  Handle<TextureWidget> txBg;

 private:
  void Init();
  void ShowDays();  // also when midnight brings another
  void LoadImg();
  void InitItem(ItemShowCompent& cell, const Proto::CS::DailyRewardInfo& entry);
  void UpdateBtn();
  void OnClickBtnGetAll();
  void OnMsgActivityLoginTimeLimitReward(const Message<UIMsg>& message);
  static Routine StartTimeCounter(Handle<Label> label, int64 remaining);

  std::shared_ptr<LoadImageController> picture_;
};
