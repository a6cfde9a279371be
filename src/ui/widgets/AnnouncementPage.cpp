/*
 * Fills a tab with its ids, title and colour, leads clicks on its button to a callback or to a
 * UIMsg, and runs a countdown in its label. Both forms of Init end in SetOnClickCallBack, which
 * binds the button. The countdown runs on the shared TimerBehaviour and not on the tab, so
 * OnDestroy has to stop it.
 */
#include "ui/widgets/AnnouncementPage.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "engine/ui/Label.h"
#include "ui/SmallWords.h"

void AnnouncementPage::Init(int32 id, int32 aId, const std::string& text, Color color, ClickCallBack onClick) {
  Init(id, aId, text, std::move(onClick));
  SetColor(color);
}

void AnnouncementPage::Init(int32 id, int32 aId, const std::string& text, ClickCallBack onClick) {
  pageID_ = id;
  announcementID_ = aId;
  if (!text.empty()) SetTitle(text);
  SetOnClickCallBack(std::move(onClick));
}

void AnnouncementPage::InitFromPage(const AnnouncementPage& from) {
  Init(from.pageID_, from.announcementID_, from.title->Text(), from.title->color, from.onClickCallBack_);
  SetRedPoint(from.redPoint->ActiveSelf());
}

void AnnouncementPage::SetTitle(const std::string& text) { title->SetText(text); }
void AnnouncementPage::SetColor(Color color) { title->color = color; }

void AnnouncementPage::SetOnClickCallBack(ClickCallBack onClick) {
  onClickCallBack_ = onClick ? std::move(onClick) : ClickCallBack(On<&AnnouncementPage::onClickMsg>(this));
  BindClick(pageButton, onClickCallBack_);
}
void AnnouncementPage::onClickMsg() {
  // selectable holds back this message alone; a callback given by the caller runs whatever its
  // value.
  if (selectable) MessageDispatcher<UIMsg>::SendMessage(UIMsg::Event_PageSelect, 0, this);
}

void AnnouncementPage::SetRedPoint(bool visible) { Show(redPoint, visible); }

void AnnouncementPage::UpdtaeTimeCounter(int32 second) {
  // Comes before the check below, so the title moves even on a tab that has no label for the
  // countdown.
  title->object->localPosition = {0, -24.3f, 0};
  if (!lbTimeCounter) return;
  Show(lbTimeCounter, true);
  auto host = TimerBehaviour::Instance();  // it goes on while the tab is hidden
  // Ends an earlier countdown first, or two of them would write to the same label.
  host->StopRoutine(timeCounter_);
  timeCounter_ = host->StartRoutine(CountDown(lbTimeCounter, second));
}

void AnnouncementPage::OnDestroy() {
  if (timeCounter_) TimerBehaviour::Instance()->StopRoutine(timeCounter_);
}

Routine AnnouncementPage::CountDown(Handle<Label> label, int32 second) {
  // The end is a fixed moment and the rest is taken from the clock each round, so late wake-ups
  // don't add up. With 90 s at clock 1000 the end is 1090, and a round at 1003 shows 87. A count
  // of zero or less goes straight to the closing text.
  const int64 end = TimeUtil::GetDateTime() / 1000 + second;
  while ((second = static_cast<int32>(end - TimeUtil::GetDateTime() / 1000)) > 0) {
    label->SetText(GetUIText("UIInstanceResultScreen_Remain") + Ex::FormatTimeStrDetail(second));
    AWAIT(Seconds(1));
  }
  label->SetText(GetUIText("uiSevenDayCountDownOver"));
}

void AnnouncementPage::Fields(FieldList& f) {
  f("title", title)("pageButton", pageButton)("redPoint", redPoint)("lbTimeCounter", lbTimeCounter, Optional);
}
