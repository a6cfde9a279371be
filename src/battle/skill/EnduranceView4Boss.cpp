/*
 * Draws a boss's endurance bar and hands costs on to the gauge behind it. After Init has drawn it
 * full, the bar moves when messages from the MSG_SP bus report a new value or ceiling and IsOwn
 * finds that they come from its own gauge. Stagger messages take the same way and end in the
 * callback given to Init, so Init has to come before the other calls.
 */
#include "battle/skill/EnduranceView4Boss.h"

#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/unit/UnitBaseInfo.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/Sprite.h"
#include "lang/Console.h"

using Bus = MessageDispatcher<MSG_SP>;

void EnduranceView4Boss::Fields(FieldList& f) {
  f("CurSprite", CurSprite)("MaxSprite", MaxSprite)("CostSprite", CostSprite);
  f("CurSpriteLight", CurSpriteLight)("CurSpriteLimit", CurSpriteLimit);
}

void EnduranceView4Boss::Init(Handle<UnitBaseInfo> unit, Action<int32, int32> onStagger,
                              Action<std::string> onStaggerExit) {
  // Null when the unit has another kind of gauge. IsOwn then turns every message down, but the
  // calls below that pass costs on need a gauge.
  EnduranceLogic = dynamic_cast<EnduranceSystem4Boss*>(unit->EnduranceLogic().Get());
  onStagger_ = std::move(onStagger);
  onStaggerExit_ = std::move(onStaggerExit);
  DrawEndurance(1);
  DrawCeiling(1);
  Bus::AddListener(MSG_SP::MSG_STAGGER, On<&EnduranceView4Boss::OnStagger>(this));
  Bus::AddListener(MSG_SP::MSG_CUR_ENDURANCE, On<&EnduranceView4Boss::OnEndurance>(this));
  Bus::AddListener(MSG_SP::MSG_MAX_ENDURANCE, On<&EnduranceView4Boss::OnCeiling>(this));
}

void EnduranceView4Boss::EnduranceCostReactive(float cost, float costLimit) {
  EnduranceLogic->DeductEndurance(cost, costLimit);
}

void EnduranceView4Boss::EnterStaggerStatus(float seconds, float recoverEndurance, std::string animName) {
  EnduranceLogic->EnterStaggerStatus(seconds, recoverEndurance, std::move(animName),
                                     On<&EnduranceView4Boss::ExitStagger>(this));
}
void EnduranceView4Boss::ExitStagger(std::string animName) {
  if (!animName.empty()) onStaggerExit_(animName);
}

// ---- What the gauges tell; each bar hears of all

bool EnduranceView4Boss::IsOwn(const Args& values) const {
  return EnduranceLogic && values.at(0).As<EnduranceSystem4Boss>().Get() == EnduranceLogic.Get();
}

void EnduranceView4Boss::OnStagger(const Change& change) {
  const Args& values = *change.data.As<Args>();
  if (IsOwn(values)) onStagger_(values.at(1).Or<int32>(0), values.at(2).Or<int32>(0));
}
void EnduranceView4Boss::OnEndurance(const Change& change) {
  const Args& values = *change.data.As<Args>();
  // Measured against the initial maximum, as the ceiling is, so both share one scale: of 200, a
  // value of 50 gives 0.25 and a ceiling of 150 gives 0.75.
  if (IsOwn(values)) DrawEndurance(values.at(1).Or<float>(0) / EnduranceLogic->InitMaxEndurance());
}
void EnduranceView4Boss::OnCeiling(const Change& change) {
  const Args& values = *change.data.As<Args>();
  if (IsOwn(values)) DrawCeiling(values.at(1).Or<float>(0) / EnduranceLogic->InitMaxEndurance());
}

void EnduranceView4Boss::DrawEndurance(float share) {
  CurSprite->SetValue(share);
  // Counted from the middle: at 0.75 of a foreground 200 wide, x is 50.
  CurSpriteLight->localPosition = {(CurSprite->Value() - 0.5f) * static_cast<float>(CurSprite->foreground->Width()), 0,
                                   0};
}

void EnduranceView4Boss::DrawCeiling(float share) {
  MaxSprite->fillAmount = share;
  CostSprite->fillAmount = 1 - share;
  // Same as (share - 0.5) * width: share 0.8 leaves a cost of 0.2, and a width of 200 puts the
  // mark at 60.
  CurSpriteLimit->localPosition = {(0.5f - CostSprite->fillAmount) * static_cast<float>(CostSprite->Width()), 0, 0};
}
