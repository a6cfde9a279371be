/*
 * Moves a caption to the left each frame and puts it back to its start once it has passed its end.
 * Init compares the width of the text with the room there is, works out both places and decides
 * whether to run; Update then needs nothing but these. The first class measures a label against
 * its panel, the second reckons the width of a scene text against the scale of its mask.
 */
#include "ui/widgets/CaptionTween.h"

#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "lang/Text.h"

namespace {

// -1 for a widget that stands on its left edge, 1 for its right one.
float SideOf(Pivot pivot) { return PlaceOf(pivot).x * 2 - 1; }

void Pass(SceneObject& text, float speed, float start, float end) {
  float& x = text.localPosition.x;
  x -= speed * Time::deltaTime;
  if (x < end) x = start;
}

}  // namespace

float CaptionTween::LabelWidth() const { return static_cast<float>(context->Width()) * context->object->localScale.x; }

void CaptionTween::Init(Handle<Label> label, bool isStart) {
  // Cleared before the check, so a failed Init leaves the caption standing still.
  isStartMove = false;
  if (!label) return Console::Error("A caption has no label");
  context = label;
  auto& panel = *Get<Panel>();
  const float width = LabelWidth(), room = panel.ViewSize().x, side = SideOf(label->pivot);
  // From just behind the right edge of the panel to just behind its left one.
  const float way = width / 2 + room / 2 + 5;
  // The side shifts the way from the middle of the text to its pivot. With width 400, room 300 and
  // a left pivot, way is 355, so it starts at 155, just right of the edge at 150, and ends at
  // -555, where its right end is at -155.
  startPos = way + side * width / 2;
  endPos = -way + side * width / 2;
  isCanMove = isStartMove = isStart && width > room;
  if (isStartMove) return;
  // A caption that stands still is centred whatever its pivot: a left one lies half a width to the
  // left.
  label->object->localPosition = {side * width / 2, 0, 0};
  panel.clipRegion.z = width + 30;
}

void CaptionTween::ResetStartPosition() {
  // A caption that can't move keeps the place Init gave it.
  if (!isCanMove) return;
  const float width = LabelWidth(), room = Get<Panel>()->ViewSize().x, side = SideOf(context->pivot);
  const float x = side < 0 ? 8 : width / 2 - room / 2 + 8 + (side > 0 ? width : 0);
  context->object->localPosition = {x, 0, 0};
}

void CaptionTween::Update() {
  if (isStartMove && context) Pass(*context->object, speed, startPos, endPos);
}

void CaptionTween3D::Init(Handle<TextMesh> text, bool isStart) {
  isStartMove = false;
  if (!mask || !text) return Console::Error("A running caption lacks its mask or its text");
  context = text;
  constexpr float kCharacterSize = 0.1f;
  // Reckoned, not measured: font size 40 and 12 units give 0.1 * 40 * 12 / 10 = 4.8.
  const float width = kCharacterSize * static_cast<float>(text->fontSize) * static_cast<float>(Units(text->text)) / 10;
  const float room = mask->localScale.x;
  // Depends on the widths alone, so StartMove can set the caption going after an Init with isStart
  // false.
  isCanMove = room < width;
  startPos = width / 2 + room / 2 + 0.2f;
  endPos = -startPos;
  isStartMove = isCanMove && isStart;
  if (!isStartMove) text->object->localPosition = {};
}

void CaptionTween3D::Update() {
  if (isStartMove && context) Pass(*context->object, speed, startPos, endPos);
}
