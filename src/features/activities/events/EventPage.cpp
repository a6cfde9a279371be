/*
 * Common ground for the pages of the event screen: title, red point, reward icons and background.
 * SetRelateEventScreen ties a page to its screen and should come before SetRedPoint, which does
 * nothing without one. The background can do without that tie, as it looks for the open screen
 * itself.
 */
#include "features/activities/events/EventPage.h"

#include "core/MessageDispatcher.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventScreen.h"
#include "features/activities/events/EventScreenControl.h"
#include "ui/DropItemInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UIControlBase.h"
#include "ui/redpoints/RedPointManager.h"

using Bus = MessageDispatcher<UIMsg>;

std::string EventPage::GetEventTitle() {
  // The text key comes from the name of the page, such as "EventSevenDay". Pages without an id or
  // text use the eventTitle set on them.
  const std::string text = eventSID == ActivityEventSID::None ? "" : GetUIText("Event" + NameOf(eventSID));
  return text.empty() ? eventTitle : text;
}

bool EventPage::isEventHasRedPoint() {
  return RedPointManager::Instance()->EventRedPointState().CheckPoint(eventSID, EventRedPoint::Page);
}

void EventPage::AddListener() { Bus::AddListener(UIMsg::Event_RewardGot, On<&EventPage::HandleRewardGot>(this)); }
void EventPage::RemoveListener() { Bus::RemoveListener(UIMsg::Event_RewardGot, On<&EventPage::HandleRewardGot>(this)); }

void EventPage::SetRelateEventScreen(Handle<EventScreen> es) {
  eventScreen = es;
  // All four sides of the anchored widgets follow the fitted area of the screen, which the page
  // cannot know until it is given one.
  auto fit = es->mPanelRoot->Get<UIControlBase>()->fitScreenWidget;
  for (auto& widget : widgetAnchors)
    for (auto* anchor : {&widget->leftAnchor, &widget->rightAnchor, &widget->bottomAnchor, &widget->topAnchor})
      anchor->target = fit->object;
}

void EventPage::UpdateRewardIcons(const std::vector<int32>& rewards) {
  // Item and count take turns: {101, 5, 102, 1} makes two icons. A last number without a partner
  // is ignored.
  const size_t count = rewards.size() / 2;
  // Icons are only added, never removed; a shorter list later hides the surplus, and a longer one
  // uses them again.
  while (rewardList.size() < count) {
    auto icon = AddChild(rewardGrid->object, rewardTemplate);
    icon->localScale = Vector3::one * 0.64f;
    rewardList.push_back(icon->Get<DropItemInfo>());
    // Called once for a new icon, with its index, after it is in the list.
    UpdateRewardIcons_AddInsert(static_cast<int32>(rewardList.size()) - 1);
  }
  for (size_t i = 0; i < rewardList.size(); i++) {
    Show(rewardList[i], i < count);
    if (i >= count) continue;
    rewardList[i]->InitItem(rewards[2 * i], rewards[2 * i + 1], itemInfoParent);
    rewardList[i]->ShowNameAndNum(true);
  }
  // Comes last, when it is settled which icons are visible.
  rewardGrid->Reposition();
}

void EventPage::SpreadBackground(Handle<TextureWidget> bg, Handle<Texture> pcTexture, float ratio, int32 margin) {
  auto screen = eventScreen ? eventScreen : GameUIRoots::Get<EventScreen>();
  if (!bg || !screen) return;
  if (pcTexture) bg->mainTexture = pcTexture;
  auto whole = screen->control->fitFullScreenWidget;
  if (!whole) return;
  // The margin widens both sides, so 20 makes the picture 40 wider than the screen area. The
  // height then follows from the width and the ratio.
  bg->SetAnchor(whole->object, -margin, 0, margin, 0);
  bg->aspectMode = AspectMode::BasedOnWidth;
  bg->aspectRatio = ratio;
}

void EventPage::SetRedPoint(bool on) {
  if (eventScreen) eventScreen->SetPageRedPoint(eventSID, on);
}

void EventPage::Fields(FieldList& f) {
  f("eventTitle", eventTitle, Optional)("eventSID", eventSID)("OffceFix", OffceFix, Optional);
  f("widgetAnchors", widgetAnchors, Optional)("rewardTemplate", rewardTemplate, Optional);
  f("rewardGrid", rewardGrid, Optional)("itemInfoParent", itemInfoParent, Optional)("rewardGot", rewardGot, Optional);
}
