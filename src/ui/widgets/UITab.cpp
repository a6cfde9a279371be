/*
 * Runs buttons with two looks, alone or in a group. Clicks go through SetValue, which in a group
 * hands a selection to OnChangeTab; that switches the old button off and the new one on. Both ways
 * end in OnSet, which stores the value, swaps the looks and reports a selection. Buttons register
 * in Awake, so that startActive finds an id in Start.
 */
#include "ui/widgets/UITab.h"

#include "engine/physics/Collider.h"
#include "engine/ui/EventCamera.h"
#include "ui/SmallWords.h"

void UITabButton::Awake() {
  if (group) group->RegisterTabButton(this);
}
void UITabButton::Start() {
  ShowLook();  // its template may show both
  if (startActive) SetValue(true);
}
void UITabButton::OnDestroy() {
  if (group) group->UnregisterTabButton(mRegisterId);
}

void UITabButton::SetValue(bool value) {
  if (!Enabled() || value == mValue) return;
  if (group && value)
    group->OnChangeTab(mRegisterId);
  else
    OnSet(value);
}

void UITabButton::OnSet(bool value) {
  mValue = value;
  ShowLook();
  if (value) onSelected_(object);
}

void UITabButton::ShowLook() {
  Show(activeRoot, mValue);
  Show(disableRoot, !mValue);
}

bool UITabButton::isColliderEnabled() const {
  auto collider = Get<Collider>();
  return collider && collider->Enabled();
}

void UITabButton::OnClick() {
  constexpr int32 kRightButton = -2;
  if (!isColliderEnabled() || EventCamera::CurrentTouch().id == kRightButton) return;
  // Alone, a click flips the button; in a group, a click on the selected one does nothing, so a
  // selection remains.
  if (!group)
    SetValue(!mValue);
  else if (!mValue)
    SetValue(true);
}

void UITabButton::Fields(FieldList& f) {
  f("activeRoot", activeRoot, Optional)("disableRoot", disableRoot, Optional)("startActive", startActive, Optional);
  f("group", group, Optional);
}

void UITabGroup::RegisterTabButton(Handle<UITabButton> button) {
  // A button that has an id keeps it. Ids count up from 1, as 0 means none, and aren't used again.
  if (!button || button->mRegisterId != 0) return;
  buttons_[++curRegisterId] = button;
  button->mRegisterId = curRegisterId;
}

void UITabGroup::OnChangeTab(int32 registerId) {
  auto button = buttons_.Or(registerId);
  if (!button || !button->Enabled()) return;
  if (currentTabButton && !(currentTabButton == button)) currentTabButton->OnSet(false);
  // Set before OnSet runs the callback, so a callback that selects another tab finds the right
  // button to switch off.
  currentTabButton = button;
  button->OnSet(true);
}
