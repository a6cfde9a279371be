/*
 * Holds a value that is on or off; switching one on switches off the others of its group. The list
 * of active toggles is shared and follows OnEnable and OnDisable. The others go off before the
 * chosen one comes on, each with its own report through Change.
 */
#include "engine/ui/controls/Toggle.h"

#include "engine/ui/Widget.h"
#include "lang/Statics.h"

Handle<Toggle> Toggle::current;

namespace {
struct Toggles {
  std::vector<Toggle*> active;  // on active objects
};
}  // namespace

void Toggle::Fields(FieldList& f) {
  f("group", group, Optional)("startsActive", startsActive, Optional)("canBeNone", canBeNone, Optional);
  f("value", value_, Optional)("activeSprite", activeSprite, Optional);
}

Handle<Toggle> Toggle::ActiveOf(int32 group) {
  for (Toggle* toggle : Global<Toggles>().active)
    if (toggle->group == group && toggle->value_) return toggle;
  return nullptr;
}

void Toggle::SetValue(bool on) {
  if (on == value_) return;
  if (on && group != 0) {
    auto& active = Global<Toggles>().active;
    // A copy, because listeners may disable toggles and so change the list during the loop.
    std::vector<Handle<Toggle>> others(active.begin(), active.end());
    for (auto& other : others) {
      if (!other || other->group != group) continue;
      other->startsActive = false;  // who chooses before they start has chosen
      if (other->value_) other->Change(false);
    }
  }
  Change(on);
}

void Toggle::Change(bool on) {
  value_ = on;
  Show();
  // A listener may change another toggle; the outer one is put back afterwards.
  auto outer = std::exchange(current, this);
  onChange();
  current = outer;
}

void Toggle::Show() {
  if (activeSprite) activeSprite->color.a = value_ ? 1 : 0;
}

void Toggle::Start() {
  if (startsActive) SetValue(true);
}
void Toggle::OnEnable() {
  Show();
  Global<Toggles>().active.push_back(this);
}
void Toggle::OnDisable() { std::erase(Global<Toggles>().active, this); }

void Toggle::OnClick() {
  if (value_ && group != 0 && !canBeNone) return;
  SetValue(!value_);
}
