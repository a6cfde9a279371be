/*
 * Shows an attribute as a number over two bars that are filled by their share of a maximum.
 * SetAttrValue compares two given values and leaves curValue alone, while SetAttrCount stores its
 * count at once. SetAttrChange measures from curValue, so an earlier count or a finished change
 * must have set it, or the difference is taken from 0.
 */
#include "ui/widgets/OneAttribute.h"

#include "core/common/Widgets.h"
#include "core/ex/SceneChores.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

namespace {
// A value above the maximum fills the bar and no more.
void Fill(Handle<Sprite> bar, float share) {
  if (bar) bar->fillAmount = Maths::Clamp01(share);
}
}  // namespace

void OneAttribute::SetTitle(const std::string& title) {
  if (!title.empty()) LbAttrTitle->SetText(title);
}

void OneAttribute::SetAttrValue(int32 cur, int32 next, const std::string& title, bool useFormula, float max) {
  SetTitle(title);
  if (max == 0) max = MaxValue;
  auto share = [&](int32 value) {
    return useFormula ? CommonUtil::GetAttrSliderValue(value, ToInt(max)) : static_cast<float>(value) / max;
  };
  // The back bar sticks out by the gain: 30 and 45 of 100 fill the front to 0.3 and the back to
  // 0.45.
  Fill(SpBackAttrBar, share(next));
  Fill(SpFrontAttrBar, share(cur));
  LbAttrValue->SetText(std::to_string(cur));
  // Left empty without a gain, which also keeps PlayAttrChangeEff from playing.
  LbAttrChange->SetText(cur < next ? "+" + std::to_string(next - cur) : "");
}

void OneAttribute::SetAttrCount(int32 count, float max, const std::string& title) {
  SetTitle(title);
  curValue = newValue = count;
  LbAttrValue->SetText(std::to_string(count));
  Fill(SpBackAttrBar, static_cast<float>(count) / max);
  Fill(SpFrontAttrBar, static_cast<float>(count) / max);
  Show(LbAttrChange, false);
}

void OneAttribute::SetAttrChange(int32 count, const std::string& title, float max) {
  SetTitle(title);
  if (count != curValue) StartRoutine(Change(count, max == 0 ? MaxValue : max));
}

// A gain shows behind the bar, a loss is what the bar leaves free.
Routine OneAttribute::Change(int32 count, float max) {
  const bool isGain = count > curValue;
  const float share = static_cast<float>(count) / max;
  if (SpBackAttrBar)
    SpBackAttrBar->color = LbAttrChange->color = isGain ? Color{22 / 255.0f, 244 / 255.0f, 22 / 255.0f, 1} : Color::red;
  Show(LbAttrChange, true);
  newValue = count;
  // From 50 to 70 of 100 the back bar goes to 0.7 and the front follows after the wait. From 50 to
  // 30 the front drops to 0.3 at once and the back keeps its fill.
  Fill(isGain ? SpBackAttrBar : SpFrontAttrBar, share);
  // A loss brings its own minus sign.
  LbAttrChange->SetText((isGain ? "+" : "") + std::to_string(count - curValue));
  AWAIT(Seconds(2));
  curValue = count;
  Fill(SpFrontAttrBar, share);
  LbAttrValue->SetText(std::to_string(count));
  Show(LbAttrChange, false);
}

void OneAttribute::PlayAttrChangeEff() {
  if (!object->ActiveInHierarchy() || LbAttrChange->Text().empty()) return;
  // Otherwise the former run would hide the effect in the middle of the new one.
  StopRoutine(effect_);
  effect_ = StartRoutine(PlayEffect());
}

Routine OneAttribute::PlayEffect() {
  Show(EffAttrChange, false);
  Show(EffAttrChange, true);
  AWAIT(Seconds(5));
  Show(EffAttrChange, false);
}

void OneAttribute::Fields(FieldList& f) {
  f("LbAttrTitle", LbAttrTitle)("LbAttrValue", LbAttrValue)("LbAttrChange", LbAttrChange);
  f("SpBackAttrBar", SpBackAttrBar)("SpFrontAttrBar", SpFrontAttrBar)("EffAttrChange", EffAttrChange, Optional);
  f("MaxValue", MaxValue, Optional);
}
