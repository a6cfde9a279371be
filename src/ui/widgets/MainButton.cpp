#include "ui/widgets/MainButton.h"

#include "engine/ui/Widgets.h"

static constexpr const char* kGolden = "main";

bool IsMain(const SceneObject& widget) {
  auto sprite = widget.Get<Sprite>();
  return sprite && sprite->spriteName == kGolden;
}

void MarkMain(Handle<Button> button, bool isMain) {
  const Color onGold{0.2f, 0.13f, 0.05f, 1}, caption{0.949f, 0.91f, 0.82f, 1};
  button->Get<Sprite>()->spriteName = isMain ? kGolden : "button";
  if (auto label = button->object->GetBelow<Label>(true)) label->color = isMain ? onGold : caption;
}

void MarkOpen(Handle<SceneObject> tab, bool isOpen) {
  if (auto sprite = tab->Get<Sprite>()) sprite->spriteName = isOpen ? "tabOn" : "tab";
}
