/*
 * Shows the activities of one weekday along a time axis, with a reward to claim each day. Loading
 * builds the day buttons once; Update then refreshes their dates, the reward and the chosen day,
 * and runs again when a new day begins. Choosing a day leads through OnClickBtnDay to
 * UpdateActivityList, which fills the rows and ends in UpdateTime, the part that also runs every
 * minute. All of it reads Info(), which has to be in the store before the screen loads.
 */
#include "features/activities/ActivityCalendarScreen.h"

#include "account/ProxyUser.h"
#include "com/com_quest.pb.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "features/activities/ActivityCalendarScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/Refuse.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

// ServerTime counts seconds, GetDate takes milliseconds.
static DateTime Date() { return TimeUtil::GetDate(ProxyUser::Instance()->ServerTime() * 1000); }

Shared<ResActivityCalendarInfo> ActivityCalendarScreen::Info() { return Store()->activityCalendarInfo; }
// Turns a week that starts with Sunday as 0 into one that starts with Monday: Monday 1 becomes 0,
// Sunday 0 becomes 6.
int32 ActivityCalendarScreen::Today() { return (Date().DayOfWeek() + 6) % 7; }
int32 ActivityCalendarScreen::Now() {
  // Read once, so that hour, minute and second belong to the same moment. 13:30:00 gives 48600.
  const DateTime now = Date();
  return now.Hour() * 3600 + now.Minute() * 60 + now.Second();
}

// The busy hours have more room. In cells of the axis.
float ActivityCalendarScreen::GetPosX(float seconds) const {
  constexpr float kHour = 3600;
  const float hour = seconds / kHour;
  // Nine cells in all: one up to 12:00, two up to 14:00, two up to 20:00 and four up to midnight.
  // The pieces meet at 1, 3 and 5, so bars have no jumps. 17:00 lies at 3 + 3 / 3 = 4 and 22:30 at
  // 7.5.
  const float cells = hour < 12   ? hour / 12
                      : hour < 14 ? 1 + (hour - 12)
                      : hour < 20 ? 3 + (hour - 14) / 3
                                  : 5 + (hour - 20);
  return cells * control->gridTime->cellWidth;
}

void ActivityCalendarScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&ActivityCalendarScreen::Update>(this));
  auto& c = *control;
  Listen(UIMsg::Activity_CalendarReward, On<&ActivityCalendarScreen::OnRewarded>(this));
  BindClick(c.btnClose, {this, [this] { OnClose(); }});
  BindClick(c.btnClaim, On<&ActivityCalendarScreen::OnClickBtnClaim>(this));
  Show(c.templateBtn, false);
  Show(c.itemTemplate, false);
  // Has to be read before the first Update, which may grey the labels of hours that are over.
  hourColor_ = c.gridTime->object->GetBelow<Label>(true)->color;
  // Before Update, which writes the dates on these buttons.
  AddDays();
  Update();
  c.InvokeRepeating(On<&ActivityCalendarScreen::UpdateTime>(this), 60, 60);
}

void ActivityCalendarScreen::AddDays() {
  auto& c = *control;
  for (int32 day = 0; day < 7; day++) {
    btnDayList.push_back(AddChild(c.gridBtn->object, c.templateBtn));
    BindClick(btnDayList.back(), {this, [this, day] { OnClickBtnDay(day); }});
  }
  c.gridBtn->Reposition();
}

void ActivityCalendarScreen::Update() {
  static const char* kDays[] = {"Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"};
  // On a Thursday, Today() is 3, so this goes back three days.
  const DateTime monday = Date().AddDays(-Today());
  for (int32 day = 0; auto& button : btnDayList) {
    SetTxt(button->GetBelow<Label>(true), GetUIText(kDays[day]) + " " + monday.AddDays(day).Format(GetUIText("mmdd")));
    day++;
  }
  UpdateDailyReward();
  // The exchange hands back the old today_ while storing the new one. Someone looking at today
  // moves on with it: with Tuesday (1) chosen at midnight, today_ goes from 1 to 2 and 2 is
  // chosen. Another chosen day stays. On the first call both fields are 0, so the screen opens on
  // today.
  const bool wasToday = day_ == std::exchange(today_, Today());
  OnClickBtnDay(wasToday ? today_ : day_);
}

void ActivityCalendarScreen::OnClickBtnDay(int32 day) {
  // Set first, because UpdateTime reads it at the end of the list's update.
  day_ = day;
  for (size_t i = 0; i < btnDayList.size(); i++) {
    const bool isChosen = static_cast<int32>(i) == day;
    btnDayList[i]->Get<Sprite>()->spriteName = isChosen ? "pic_RiLi_Week2" : "pic_RiLi_Week";
    btnDayList[i]->GetBelow<Label>(true)->color = isChosen ? control->selectColor : control->normalColor;
  }
  UpdateActivityList(day);
}

// Those with their hours first, then a quest of the season that today's activities speed up, then those of all day.
void ActivityCalendarScreen::UpdateActivityList(int32 day) {
  auto& c = *control;
  const bool isToday = day == Today();
  size_t shown = 0;
  // Hands out the rows of earlier calls again and adds one only when they run out. Rows are never
  // removed, so those left over are hidden below.
  auto next = [&] {
    if (shown == itemList.size()) itemList.push_back(AddChild(c.gridItem->object, c.itemTemplate));
    Show(itemList[shown], true);
    return itemList[shown++];
  };
  size_t timed = 0;
  for (auto& entry : Info()->info()) {
    if (entry.key() != day) continue;
    for (auto& activity : entry.value().activity_list()) next()->Init(activity, isToday);
    // Rows so far, which is the place for the quest: after three timed ones it gets index 3.
    timed = shown;
    for (auto& activity : entry.value().daily_activity_list()) next()->Init(activity, isToday);
  }
  for (size_t i = shown; i < itemList.size(); i++) Show(itemList[i], false);

  Shared<NewQuestInfo> fitting;
  for (auto& quest : Store()->PassportInfo()->GetPassportQuestListByType(Proto::Com::QT_PassportDaily))
    if (!fitting && quest->IsRecommend()) fitting = quest;
  Show(c.passportQuestItem, isToday && fitting);
  if (isToday && fitting) c.passportQuestItem->InitPassportQuestItem(fitting);
  // Before Reposition, so that the grid is laid out in the new order.
  c.passportQuestItem->object->SetSiblingIndex(timed);
  c.gridItem->Reposition();
  c.scrollView->ResetPosition();
  UpdateTime();
}

void ActivityCalendarScreen::UpdateTime() {
  auto& c = *control;
  const bool isToday = day_ == Today();  // only today has hours that are over
  // On other days this is 0, so hours at or right of the origin keep their normal colour.
  const float now = isToday ? GetPosX(static_cast<float>(Now())) : 0;
  c.goTimeLine->localPosition = {now, 0, 0};
  Show(c.goTimeLine, isToday);
  constexpr Color kPast{0.49f, 0.54f, 0.59f, 1};
  for (auto* hour : c.gridTime->object->Children())
    if (auto label = hour->Get<Label>()) label->color = hour->localPosition.x < now ? kPast : hourColor_;
  for (auto& item : itemList) item->SetActiveState();
}

// ---- A reward for each day

void ActivityCalendarScreen::UpdateDailyReward() {
  const bool isGot = Info()->is_get();
  SetTxt(control->btnClaim->GetBelow<Label>(true), isGot ? "[8A8A8A]" + GetUIText("uiCampScreenAlreadyGet") + "[-]"
                                                         : "[FDB15C]" + GetUIText("uiCommonReceive") + "[-]");
  Show(control->btnClaim->Find("waits"), !isGot);
  // Runs at every update; GetOrAdd keeps it from adding a second component.
  control->btnClaim->GetOrAdd<Claims>()->SetEnabled(!isGot);
  auto parts = Split(Info()->reward(), ',');
  // The text is an item and its count, such as "5,10". The resize makes both indexes below valid
  // even if a part is missing, and drops further parts.
  parts.resize(2);
  control->reward->SetItemIcon(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
  control->reward->BindClick();
}

// Only sends the request; the button changes in OnRewarded, once the answer is there.
void ActivityCalendarScreen::OnClickBtnClaim() {
  if (Info()->is_get()) return Refuse("PushTipTodayRewarded");
  CClientSendMessage::SendActivityCalendarRewardReq();
}

void ActivityCalendarScreen::OnRewarded(Msg message) {
  auto reply = message.data.Or(Shared<ResActivityCalendarReward>());
  if (!reply) return;
  // Reads is_get from Info() and not from the reply, so the button turns only if the stored info
  // has been updated by then.
  UpdateDailyReward();
  Map<int32, int32> rewards;
  for (auto& reward : reply->rewards()) rewards[reward.key()] = reward.value();
  GetItemScreen::ShowGetItems(rewards);
}

SCREEN(ActivityCalendarScreen);
