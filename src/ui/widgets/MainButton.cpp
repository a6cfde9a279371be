/*
 * Tells the golden button from usual ones by its sprite's name alone: MarkMain writes the name and
 * IsMain reads it back, so there is no separate flag to keep in step.
 */
#include "ui/widgets/MainButton.h"

#include "engine/ui/Widgets.h"

static constexpr const char* kGolden = "main";

bool IsMain(const SceneObject& widget) {
  auto sprite = widget.Get<Sprite>();
  return sprite && (sprite->spriteName == kGolden || sprite->spriteName == "Btn_Red");  // drawn alike
}

void MarkMain(Handle<Button> button, bool isMain) { MarkMain(*button->object, isMain); }
void MarkMain(const SceneObject& button, bool isMain) {
  // The button must have a Sprite of its own; a caption below it is optional.
  button.Get<Sprite>()->spriteName = isMain ? kGolden : "button";
  ColorCaption(button, isMain);
}
void ColorCaption(const SceneObject& button, bool isOnGold) {
  constexpr Color kOnGold{0.2f, 0.13f, 0.05f, 1}, kUsual{0.949f, 0.91f, 0.82f, 1};
  if (auto label = button.GetBelow<Label>(true)) label->color = isOnGold ? kOnGold : kUsual;
}

void MarkOpen(Handle<SceneObject> tab, bool isOpen) {
  if (auto sprite = tab->Get<Sprite>()) sprite->spriteName = isOpen ? "tabOn" : "tab";
}
