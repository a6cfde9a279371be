/*
 * Asks the server for events when the window wakes, drops those that have been shown often enough
 * on this device, and builds a tab for each of the rest. Awake hides everything, Init filters the
 * answer, and the routine InstantiateTab sorts, adds the tabs and chooses the first. Tabs,
 * btnToggle and popActivityList share one index, so the order must not change once tabs exist. A
 * click on the picture closes the window and follows the guide of the current event.
 */
#include "features/activities/ActivityPushPop.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/QevPlayerPrefs.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "cs/cs_pop_event_window.pb.h"
#include "data/TableEnums.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/PopActivityPage.h"
#include "features/activities/SinglePopActivity.h"
#include "features/guide/GuideMgr.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/ExFunctionOpen.h"
#include "ui/SmallWords.h"

void ActivityPushPop::Fields(FieldList& f) {
  MainCityPushPop::Fields(f);
  f("BG", BG)("backBG", backBG)("btnCloseMask", btnCloseMask)("gridBtn", gridBtn);
  f("pageBtnTemplate", pageBtnTemplate)("page", page);
}

bool ActivityPushPop::PopupAvailable() {
  return GuideMgr::BNotInGuide() && !havePop && ExFunctionOpen::CheckFunctionOpen(FunctionType::Event, "", true) &&
         !AppGlobal::versionActivityHavePop;
}

// The server says which event is offered. The background is to cover the whole display.
void ActivityPushPop::Awake() {
  MainCityPushPop::Awake();
  CClientSendMessage::SendGetPopEventWindowInfoReq(On<&ActivityPushPop::Init>(this));
  if (auto cover = backBG->Get<Widget>()) cover->SetAnchor(btnCloseMask, -200, -200, 200, 200);
  BindClick(backBG, {this, [this] { onClickClose(); }});
  BindClick(page->pageImage, {this, [this] { onClickGo(); }});
  for (auto& part : {btnCloseMask, backBG, BG}) Show(part, false);  // until there is something to tell
}

void ActivityPushPop::Init(bool isTold) {
  Show(BG, false);
  Show(page->pageImage, false);
  auto list = Store()->popEventInfo;
  // isTold is tested first, so the list is not touched after a failed request.
  if (!isTold || !list->infos_size()) return onClickClose();
  for (auto& event : list->infos()) {
    // Ask once per event: a yes is stored at once, and a second call could then answer no.
    if (!EventFrequence(event)) {
      hasHeldBack_ = true;
      continue;
    }
    popActivityList.push_back(std::make_shared<SinglePopActivity>());
    popActivityList.back()->Init(event);
  }
  Show(pageBtnTemplate, false);
  StartRoutine(InstantiateTab());
}

bool ActivityPushPop::EventFrequence(const Proto::CS::PopEventInfo& event) {
  constexpr int32 kNever = -1;
  const std::string key = "popKey" + std::to_string(event.id());
  const DateTime now = DateTime::Now();
  const int32 today = now.Year() * 366 + now.Month() * 31 + now.Day();
  auto prefs = QevPlayerPrefs::Instance();
  const int32 shown = prefs->GetInt(key, kNever);
  // NoPop and kinds unknown here return without storing anything. EveryTimeEnterGame stores the
  // day too, though it does not look at it.
  switch (event.frequece()) {
    case Proto::CS::NoPop: return false;
    case Proto::CS::OnlyPopOnce:
      if (shown != kNever) return false;
      break;
    case Proto::CS::EveryDayEnterGame:
      if (shown == today) return false;
      break;
    case Proto::CS::EveryTimeEnterGame: break;
    default: return true;
  }
  prefs->SetInt(key, today);
  prefs->Save();
  return true;
}

Routine ActivityPushPop::InstantiateTab() {
  if (hasHeldBack_) AWAIT(Seconds(1));
  if (popActivityList.empty()) {
    onClickClose();
    co_return;
  }
  for (auto& part : {btnCloseMask, backBG, BG}) Show(part, true);
  Show(page->pageImage, true);
  // Before the tabs are added, since each keeps its index into the sorted list. Events of equal
  // rank stay in the server's order.
  std::stable_sort(popActivityList.begin(), popActivityList.end(), [](auto& a, auto& b) { return a->rank < b->rank; });
  for (size_t i = 0; i < popActivityList.size(); i++) AddTab(static_cast<int32>(i));
  gridBtn->Reposition();
  AWAIT(Seconds(0.2f));
  // There is a first tab, as an empty list has ended the routine above.
  ShowSelectTexture(btnToggle[0]->object);
}

void ActivityPushPop::AddTab(int32 index) {
  auto& activity = popActivityList[static_cast<size_t>(index)];
  auto tab = AddChild(gridBtn->object, pageBtnTemplate);
  tab->index = index;
  SetTxt(tab->activeLb, activity->activityName);
  SetTxt(tab->deactiveLb, activity->activityName);
  page->LoadPage(activity);
  page->LoadImage(activity->smallImage, [tab](Handle<Texture2D> picture) {
    // The picture may arrive after the window has closed, so the tab is tested again.
    if (tab) tab->tagBg->mainTexture = picture;
  });
  BindClick(tab, On<&ActivityPushPop::ShowSelectTexture>(this));
  btnToggle.push_back(tab->Get<Toggle>());
}

// Used for clicks and by InstantiateTab for the first tab, so it sets the toggle itself.
void ActivityPushPop::ShowSelectTexture(Handle<SceneObject> tab) {
  const auto index = static_cast<size_t>(tab->Get<PopSingleBtn>()->index);
  btnToggle[index]->SetValue(true);
  current_ = popActivityList[index];
  page->UpdateCurrentShowActivity(current_);
}

void ActivityPushPop::onClickGo() {
  // Nothing is chosen until the first tab has been selected.
  if (!current_) return;
  SoundManager::PlayUISound(UISoundID::GoToDrawCard);
  const int32 guide = Ex::ParseInt(current_->tag);
  // While the function is locked the window stays open.
  if (!QuestTrackScreen::CheckFunctionOpen(guide)) return;
  onClickClose();
  QuestTrackScreen::NewQuestGuide(guide);
}
