/*
 * Shows a hero's energy by polling the gauge each frame, and switches between the usual, the
 * transformed and the compact look. Init connects the callbacks and starts the gauge; before that,
 * Update does nothing. SwitchWeaponSprite and ChangeToSmail both choose the bar that Update fills,
 * so the later call wins.
 */
#include "battle/skill/EnergyView.h"

#include "battle/entries/EntryControl.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/DataManager.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

static constexpr int32 kTransformationSkill = 5;
static constexpr int32 kMinWidth = 2;  // a narrower bar would show nothing but its edges

void EnergyView::Fields(FieldList& f) {
  f("normal_barSprite", normal_barSprite)("normal_animSprite", normal_animSprite)("normal_foreLight", normal_foreLight);
  f("bs", bs)("bs_barSprite", bs_barSprite)("bs_whiteSprite", bs_whiteSprite)("bs_foreLight", bs_foreLight);
  f("bs_effect", bs_effect, Optional)("slider_effect", slider_effect)("tr_s", tr_s);
  f("smail_barSprite", smail_barSprite, Optional);
}

void EnergyView::Awake() {
  // Has to come first: it sets the sprites that the next two lines hide.
  SwitchWeaponSprite(false);
  animSprite_->object->SetActive(false);
  foreLight_->object->SetActive(false);
  bs->SetActive(DataManager::Instance()->IsSkillOpen(kTransformationSkill));
  // Taken before Update narrows the bar, since every later width is a share of this one.
  maxEnergyLength_ = bs_barSprite->Width();
}

void EnergyView::Init(Handle<UnitRoleInfo> unit, Action<> onEnergyEnough2BS, Action<int32> onEnergyZero,
                      Action<bool> onEnergyChange4Final, Action<int32> onEnergyZero4Final) {
  unit_ = unit;
  auto energy = unit->EnergyLogic();
  // Set before the gauge's Init, which already changes the energy and may call them.
  energy->onEnergyEnough2BSCallback = std::move(onEnergyEnough2BS);
  energy->onEnergyZeroCallback = std::move(onEnergyZero);
  energy->onEnergyChange4FinalCallback = std::move(onEnergyChange4Final);
  energy->onEnergyZero4FinalCallback = std::move(onEnergyZero4Final);
  energy->Init(unit->MaxEnergy(), unit->BSStatus(), unit->EntryControl()->BaseEnergy);
}

float EnergyView::Fill() const { return unit_->EnergyLogic()->GetEnergyPer(); }

void EnergyView::Update() {
  if (!unit_) return;
  const float fill = Fill();
  barSprite_->fillAmount = fill;
  // 200 at a fill of 0.3 becomes 60. At 0.01 it is 2, which is not above kMinWidth, so the bar is
  // hidden.
  bs_barSprite->SetWidth(ToInt(static_cast<float>(maxEnergyLength_) * fill));
  bs_barSprite->object->SetActive(bs_barSprite->Width() > kMinWidth);

  auto energy = unit_->EnergyLogic();
  // AllowEnterBS looks at the energy alone, so a hero already transformed has to be ruled out
  // here.
  const bool canTransform = energy->AllowEnterBS() && energy->curStatus() != EnergySystem::STATUS::BS;
  slider_effect->SetActive(canTransform);
  tr_s->SetEnabled(canTransform);
  // Moves by what is missing: at 0.75 of a width of 200, x is 50; when full, 0.
  if (bs_effect) bs_effect->localPosition = {(1 - fill) * static_cast<float>(barSprite_->Width()), 10, 0};
}

void EnergyView::ChangeToSmail(bool isSmail) {
  isSmail_ = isSmail;
  // ChangeToSmail never touches animSprite_, so it still tells the look to return to from the
  // compact bar.
  const bool isBS = animSprite_ == bs_whiteSprite;
  barSprite_ = isSmail && smail_barSprite ? smail_barSprite : isBS ? bs_barSprite : normal_barSprite;
}

void EnergyView::UpdateBar() {
  if (isSmail_ && unit_) barSprite_->fillAmount = Fill();
}

void EnergyView::SwitchWeaponSprite(bool isBS) {
  barSprite_ = isBS ? bs_barSprite : normal_barSprite;
  animSprite_ = isBS ? bs_whiteSprite : normal_animSprite;
  foreLight_ = isBS ? bs_foreLight : normal_foreLight;
  if (bs_effect) bs_effect->SetActive(isBS);
}

void EnergyView::SwitchFillAmount(bool isBS) {
  auto tween = bs_barSprite->object->GetOrAdd<FillTween>();
  // From where the fill stands now, so a switch halfway through goes on without a jump.
  tween->from = bs_barSprite->fillAmount;
  tween->to = isBS ? 1 : 0;  // of its width, which is the energy
  tween->ResetToBeginning();
  tween->PlayForward();
}
