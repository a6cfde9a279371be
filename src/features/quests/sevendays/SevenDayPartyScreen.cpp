/*
 * Runs the window of the seven-day event, where a day and a tab together make the page and a
 * change of either redraws the content. Loading turns the time left into a fixed end time and
 * chooses the first page. After that, a tick each second works out the time left anew, unlocks
 * days and closes the window at the end.
 */
#include "features/quests/sevendays/SevenDayPartyScreen.h"

#include "account/ProxyUser.h"
#include "core/TimeUtil.h"
#include "core/events/DayMsg.h"
#include "cs/cs_operation_activity.pb.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "features/quests/sevendays/SevenDayPartyScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/SmallWords.h"

static constexpr int32 kDays = 7;

void SevenDayPartyScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnBack, {this, [this] { OnClose(); }});
  // CountDown may close the screen, so the request goes out only if it is still open.
  Listen(DayMsg::NewDay, {this, [this] {
                            CountDown();
                            if (!IsClosed()) CClientSendMessage::SendGetSevenDayInfoReq();
                          }});
  if (auto event = Store()->ActivitySevenDay) activeCountDown = event->active_count_down();
  for (size_t i = 0; i < c.btn7Days.size(); i++)
    c.btn7Days[i]->onChange.Add(Action<>(this, [this, i] {
      if (control->btn7Days[i]->Value()) OnDayChanged(static_cast<int32>(i) + 1);
    }));
  for (size_t i = 0; i < c.btnTabs.size(); i++)
    c.btnTabs[i]->onChange.Add(Action<>(this, [this, i] {
      if (control->btnTabs[i]->Value()) OnTabChanged(static_cast<ItemTypeEnum>(i + 1));
    }));
  // Read and reset in one step, so a page asked for once isn't used again. The day is set before
  // the tab, because OnDayChanged puts the tab back to DailyReward.
  const Page first = std::exchange(opensOn, kFirst);
  c.btn7Days.at(static_cast<size_t>(first.day - 1))->SetValue(true);
  c.btnTabs.at(static_cast<size_t>(first.tab) - 1)->SetValue(true);
  endsAt_ = ProxyUser::Instance()->ServerTime() + activeCountDown;
  LockDays();
  UpdateItemInfo();
  UpdateCDTimeStr();
  if (activeCountDown > 0) control->InvokeRepeating(On<&SevenDayPartyScreen::CountDown>(this), 1, 1);
}

// A day more is open each day.
void SevenDayPartyScreen::LockDays() {
  // The whole days left are the locked ones: with 5 days and 3 hours left, 5 are locked and days 1
  // and 2 are open.
  const auto locked = std::clamp<int64>(activeCountDown / TimeUtil::SecondPerDay, 0, kDays);
  auto& days = control->btn7Days;
  for (size_t i = 0; i < days.size(); i++) {
    const bool isOpen = static_cast<int64>(i) < kDays - locked;
    // CountDown comes here at each tick, so a day whose state is unchanged isn't bound again.
    if (days[i]->Enabled() == isOpen) continue;
    days[i]->SetEnabled(isOpen);
    SetAlpha(days[i], isOpen ? 1 : 0.5f);  // a click says why
    using Handler = Action<Handle<SceneObject>>;
    BindClick(days[i], isOpen ? Handler() : Handler([] { Tip("PushTipItsNotTime"); }));
  }
}

void SevenDayPartyScreen::OnDayChanged(int32 day) {
  page = {day, ItemTypeEnum::DailyReward};
  control->btnTabs[0]->SetValue(true);
  // Called directly, so the content is redrawn even when the first tab was already on.
  UpdateItemInfo();
}
void SevenDayPartyScreen::OnTabChanged(ItemTypeEnum tab) {
  page.tab = tab;
  UpdateItemInfo();
}
void SevenDayPartyScreen::RefreshContent() { UpdateItemInfo(); }

void SevenDayPartyScreen::UpdateItemInfo() {
  auto& c = *control;
  if (page.tab == ItemTypeEnum::RushPurchase) {
    c.template1->Hide();
    c.template2->Show(page.day);
  } else {
    c.template2->Hide();
    c.template1->Show(page.day, page.tab);
  }
}

void SevenDayPartyScreen::CountDown() {
  // Taken from the fixed end, not lowered by one, so late or missed ticks add no error.
  activeCountDown = endsAt_ - ProxyUser::Instance()->ServerTime();
  if (activeCountDown < 1) {
    Tip("SevenDaysOver");
    return OnClose();
  }
  LockDays();
  UpdateCDTimeStr();
}
void SevenDayPartyScreen::UpdateCDTimeStr() {
  SetTxt(control->lbActivityRemainTimeInfo,
         GetUIText("活动结束倒计时：{0}天{1}小时{2}分", {Ex::FormatTimeStrWithDays(activeCountDown)}));
}

SCREEN(SevenDayPartyScreen);
