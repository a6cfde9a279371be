/*
 * Asks the server for five answers and builds the menu of events when the last has come.
 * OnLoadSuccess enters each awaited page in loadSuccessDic, OnAnswer ticks them off, and the map
 * is emptied just before InitMenu, so an empty map means that the menu stands. InitMenu copies the
 * offered pages in order of weight into activeEventList, gives each an entry at the left and opens
 * OpenningPage. From then on pages are found by their index in that list, and -1 stands for none.
 */
#include "features/activities/events/EventScreen.h"

#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "cs/cs_activity.pb.h"
#include "engine/physics/Collider.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/events/EventScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Lotteries.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/AnnouncementPage.h"

using Page = ActivityEventSID;

static constexpr const char* kWait = "EventScreenLoad";

struct AwaitedAnswer {
  UIMsg event;
  Page page;
};
// Each entry needs its request in OnLoadSuccess. One that is never answered would keep the menu
// from being built.
static constexpr AwaitedAnswer kAwaited[] = {
    {UIMsg::Shop_TurntableLotteryInfo, Page::TurntableLottery}, {UIMsg::Shop_DiceLotteryInfo, Page::JLJLottery},
    {UIMsg::Activity_LoginTimeLimitInfo, Page::LoginTimeLimit}, {UIMsg::Activity_AccountBindInfo, Page::AccountBind},
    {UIMsg::Activity_NewPlayerLoginInfo, Page::NewPlayerLogin},
};

// Pages that the server gives a weight; the heaviest stand first.
static const Map<Page, int32> pageTypeDic = {
    {Page::Community, Proto::CS::JoinCommunity},           {Page::OfficialAccounts, Proto::CS::FollowOfficial},
    {Page::SurveyQuestion, Proto::CS::SurveyQuest},        {Page::SevenDay, Proto::CS::SevenDay},
    {Page::TurntableLottery, Proto::CS::TurntableLottery}, {Page::JLJLottery, Proto::CS::JLJLottery},
    {Page::ChargeReward, Proto::CS::ChargeReward},
};

static int32 Id(Page page) { return static_cast<int32>(page); }

void EventScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // Must be done before the requests go out: an answer that met an empty map would be taken for a
  // later one, and not ticked off.
  for (auto& answer : kAwaited) {
    Listen(answer.event, On<&EventScreen::OnAnswer>(this));
    loadSuccessDic[answer.page] = false;
  }
  Listen(UIMsg::Shop_SevenDay,  // another day has begun
         {this, [this] { control->leftMenu->SetRedPointBySPID(Id(Page::SevenDay)); }});
  UINetWaitting::WaitForSeconds(kWait, 10, nullptr, true);
  CClientSendMessage::SendActivityLoginNewPlayerInfoReq();
  CClientSendMessage::SendShopTurntableLotteryInfoReq();
  CClientSendMessage::SendShopDiceLotteryInfoReq();
  CClientSendMessage::SendActivityLoginTimeLimitInfoReq();
  CClientSendMessage::SendActivityAccountBindInfoReq();
  BindClick(control->btnBack, On<&EventScreen::onClickBack>(this));
  control->leftMenu->UpdateSelectEffSortOrder(control->panelMenuBg->sortingOrder + 1);
  SetComponentForPCVersion();
}

void EventScreen::OnClose() {
  // The screen may be closed while answers are still awaited, with the wait still up.
  UINetWaitting::RemoveByTag(kWait);
  // The list is emptied before the actions run, so one that adds another or closes the screen
  // again neither disturbs this loop nor runs twice.
  for (auto& action : std::exchange(onCloseDelegate, {})) Guard("end of a page", [&] { action(); });
  ScreenBase::OnClose();
}

void EventScreen::AddOnCloseAction(Action<> action) {
  if (!Has(onCloseDelegate, action)) onCloseDelegate.push_back(std::move(action));
}

void EventScreen::OnAnswer(const Message<UIMsg>& message) {
  // Leaving here also keeps the line below from putting an entry back into the empty map, which
  // would make HasMenu false again.
  if (loadSuccessDic.empty()) return ShowTimeLeft();  // the menu stands, and another round may have begun
  loadSuccessDic[std::ranges::find(kAwaited, message.type, &AwaitedAnswer::event)->page] = true;
  if (std::ranges::any_of(loadSuccessDic, [](auto& entry) { return !entry.value; })) return;
  // Emptied before InitMenu, so that pages which ask HasMenu while they are set up are told yes.
  loadSuccessDic.clear();
  UINetWaitting::RemoveByTag(kWait);
  InitMenu();
}

// ---- The menu

// The pages by their weight; those of the same weight, or of none, stay as they are laid out.
std::vector<Page> EventScreen::InOrder() const {
  struct Weighted {
    Page page;
    int32 weight;
  };
  // Each weighted page goes in front of the first lighter one, and one without a weight goes to
  // the end as 0. Pages A, B, C and D with weights 5, none, 9 and 5 become C, A, D, B; the strict
  // comparison is what keeps A before D.
  std::vector<Weighted> order;
  auto& weights = Store()->activityPageWeightDic;
  for (auto& page : control->EventList) {
    const Page sid = page->GetEventSID();
    auto* type = pageTypeDic.Find(sid);
    auto* weight = type ? weights.Find(*type) : nullptr;
    auto place = order.end();
    if (weight) place = std::ranges::find_if(order, [&](auto& other) { return other.weight < *weight; });
    order.insert(place, {sid, weight ? *weight : 0});
  }
  std::vector<Page> pages;
  for (auto& entry : order) pages.push_back(entry.page);
  return pages;
}

void EventScreen::InitMenu() {
  for (Page sid : InOrder()) Guard("event page", [&] { AddEventPage(sid); });
  control->leftMenu->RepositionPage();
  control->leftMenu->SetOnSelectCallBack(On<&EventScreen::OnSelectPage>(this));
  // Needs the finished activeEventList, and must come before SelectFirstPage, which takes the mark
  // off the page that opens.
  MarkNewDay();
  // The wanted page may not be on offer; then the first in the menu opens. With no pages at all,
  // nothing is shown.
  if (GetEventIndexViaSID(OpenningPage) == -1 && !activeEventList.empty())
    OpenningPage = activeEventList.front()->GetEventSID();
  SelectFirstPage();
  // The value is static and would otherwise decide the next opening too.
  OpenningPage = Page::None;
  ShowTimeLeft();
}

void EventScreen::ShowTimeLeft() {
  auto lottery = control->leftMenu->GetPageViaSPID(Id(Page::TurntableLottery));
  auto manager = Store()->EventInfoManager()->TurntableLotteryManager();
  if (lottery) lottery->UpdtaeTimeCounter(static_cast<int32>(manager->GetRemainSecond()));
}

void EventScreen::AddEventPage(Page sid) {
  // The laid-out page is asked whether it is on offer before a copy is made, so isEventEnable
  // can't rely on Awake or EventInitialize having run.
  auto offered = std::ranges::find_if(
      control->EventList, [&](auto& page) { return page && page->GetEventSID() == sid && page->isEventEnable(); });
  if (offered == control->EventList.end()) return;
  auto page = AddChild(control->eventPanelparent, *offered);
  page->SetRelateEventScreen(this);
  control->leftMenu->AddPage(Id(sid), page->GetEventTitle(), false);  // pages mark their entry from the first
  Guard("event page", [&] { page->EventInitialize(); });
  if (page->OffceFix) page->object->localPosition = {-121, 56, 0};
  // Every page starts hidden; SelectEventIndex shows the chosen one.
  Show(page, false);
  activeEventList.push_back(page);
  Guard("red point", [&] { control->leftMenu->SetRedPointBySPID(Id(sid)); });
}

// Once a day every page is new again.
void EventScreen::MarkNewDay() {
  auto marks = RedPointManager::Instance();
  // This point serves as the record that today's marks have been set, so opening the screen again
  // doesn't bring back marks already seen.
  if (marks->NewDayState().CheckPoint(0, NewDayRedPoint::A01)) return;
  marks->NewDayState().AddPoint(0, NewDayRedPoint::A01);
  std::vector<Page> listed;
  for (auto& page : activeEventList) {
    listed.push_back(page->GetEventSID());
    marks->EventRedPointState().AddPoint(listed.back(), EventRedPoint::Page);
  }
  marks->EventRedPointState().ClearRedundancy(listed);
}

void EventScreen::SelectFirstPage() {
  control->leftMenu->SelectPageSP(Id(OpenningPage));
  SelectEvent(OpenningPage);
}

// ---- Its pages

void EventScreen::SelectEvent(Page sid) {
  // A page that isn't offered has index -1: the former page is hidden and none takes its place.
  SoundManager::PlayUISound(UISoundID::EventChange);
  SelectEventIndex(GetEventIndexViaSID(sid));
  auto marks = RedPointManager::Instance();
  marks->EventRedPointState().RemovePoint(sid, EventRedPoint::Page);
  switch (sid) {
    // Falls through so that the wheel's showing is counted like those of the two pages below.
    case Page::TurntableLottery: marks->SetIsNewTurntableLotteryToken(false); [[fallthrough]];
    case Page::SevenDay:
    case Page::ChargeReward: return QevCollectClient::UpdateEventShowCount("Event" + std::string(NameOf(sid)));
    case Page::NewPlayerLogin: return QevCollectClient::UpdateNewPlayerLoginShowCount();
    case Page::AccountBind: marks->HaveAccountBind = false; return control->leftMenu->SetRedPoint(Id(sid), false);
    default: return;
  }
}

void EventScreen::SelectLeftMenu(Page sid) {
  auto entry = control->leftMenu->GetPageViaSPID(Id(sid));
  if (!entry) return Tip("uiEventNotOpen");
  control->leftMenu->SelectPage(*entry);
}

// Hides before it shows, so choosing the same page again leaves it visible. The range check lets
// -1 through for either index, as on the first choice, when there is no former page.
void EventScreen::SelectEventIndex(int32 index) {
  auto show = [&](int32 page, bool on) {
    if (page >= 0 && page < static_cast<int32>(activeEventList.size()))
      Show(activeEventList[static_cast<size_t>(page)], on);
  };
  show(lastSelectEventIndex, false);
  show(index, true);
  lastSelectEventIndex = index;
}

int32 EventScreen::GetEventIndexViaSID(Page sid) const {
  for (size_t i = 0; i < activeEventList.size(); i++)
    if (activeEventList[i]->GetEventSID() == sid) return static_cast<int32>(i);
  return -1;
}
Handle<EventPage> EventScreen::GetEventPageViaSID(Page sid) const {
  const int32 index = GetEventIndexViaSID(sid);
  return index == -1 ? nullptr : activeEventList[static_cast<size_t>(index)];
}

void EventScreen::SetPageRedPoint(Page sid, bool show) {
  // For the wheel the caller's value is ignored and the red point worked out afresh.
  if (sid == Page::TurntableLottery) show = RedPointManager::Instance()->CheckTurntableLottery();
  control->leftMenu->SetRedPoint(Id(sid), show);
}
void EventScreen::HideEventPage(Page sid) { control->leftMenu->RemovePageSID(Id(sid)); }

void EventScreen::onClickBack() {
  Click();
  OnClose();
}

// ---- The background, for displays of any width

void EventScreen::SetComponentForPCVersion() {
  auto whole = control->fitFullScreenWidget;
  if (control->pcTexture) control->bgPC->mainTexture = control->pcTexture;
  Show(control->bgPC, true);
  Show(control->bg, false);
  // Without a widget to fit, only the picture is swapped and the layout stays as it is.
  if (!whole) return;
  auto& back = *control->bgPC;
  back.SetAnchor(whole->object);
  back.aspectMode = AspectMode::Free;
  back.SetSize(1482, 1112);
  // The touch area is sized by hand to the whole widget below, not to the 1482 by 1112 picture.
  back.resizeCollider = false;
  if (auto touch = back.object->Get<BoxCollider>())
    touch->size = {static_cast<float>(whole->Width()), static_cast<float>(whole->Height()), 0};
  if (auto menu = control->leftMenu->object->Get<Widget>()) {
    // Stretches the menu from the bottom edge of its anchor's target to the top, with no margin.
    menu->topAnchor.relative = 1;
    menu->bottomAnchor.relative = 0;
    menu->topAnchor.absolute = menu->bottomAnchor.absolute = 0;
  }
}

SCREEN(EventScreen);
