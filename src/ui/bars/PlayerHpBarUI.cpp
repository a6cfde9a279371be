/*
 * Puts a plate with health, name and level over a target, and loads it through a controller that
 * belongs to an entity. The controller keeps the latest wishes in flags and applies them at once
 * if the plate exists, or else when the prefab has loaded. From then on the plate reads the unit
 * info in each update, follows its target and switches its parts by display type and city switch.
 * It destroys itself once the target is gone.
 */
#include "ui/bars/PlayerHpBarUI.h"

#include "app/GameAppStateManager.h"
#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"
#include "content/ResourceManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "lang/Statics.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void PlayerHpBarUI::SetGlobalShowSwitch(bool bShow) {
  AtReset([] { globalShowSwitch = true; });
  globalShowSwitch = bShow;
}

void PlayerHpBarUI::SetFollowTarget(Handle<SceneObject> target, Handle<UnitBaseInfo> info) {
  targetObj = target;
  roleInfo = info;
}

// The Show methods call this too, because the controller uses them right after adding the
// component, when Start may not have run. A found hpSlider marks the search as done.
void PlayerHpBarUI::FindWidgets() {
  if (hpSlider) return;
  hpSlider = object->Find("hpBar")->Get<Slider>();
  hpSliderGreen = object->Find("hpBar_Green")->Get<Slider>();
  nameLabel = object->Find("lbName")->Get<Label>();
  levelLabel = object->Find("lbLevel")->Get<Label>();
}

void PlayerHpBarUI::Start() { FindWidgets(); }

void PlayerHpBarUI::Update() {
  if (!targetObj) return Destroy(object);
  const bool isInFront = FollowOnScreen(object, targetObj->Position() + vOffset);
  SetHpProgress(static_cast<float>(roleInfo->Hp()) / static_cast<float>(roleInfo->HpMax()));
  nameLabel->SetText(roleInfo->Name());
  levelLabel->SetText(std::to_string(roleInfo->Level()));
  // The switch counts in the main city only; elsewhere the parts may show even while it is off.
  showValue = globalShowSwitch || !GameAppStateManager::IsIn(GameAppState::MainCity);
  ShowName(isInFront);
  ShowLevel(isInFront);
  ShowHpProgress(isInFront);
}

void PlayerHpBarUI::SetHpProgress(float progress) { (colorIsGreen ? hpSliderGreen : hpSlider)->SetValue(progress); }

// The display type is a set of bits: with 5, health and level, 5 & 2 is 0 and the name stays
// hidden.
bool PlayerHpBarUI::Wants(uint32 part, bool isShow) const {
  return isShow && showValue && (_currentDisplayType & part) != 0;
}

void PlayerHpBarUI::ShowText(Handle<Label> label, bool isShow) const {
  if (label->object->ActiveSelf() != isShow) label->object->SetActive(isShow);
  if (colorIsGreen) label->color = Color::green;
}

void PlayerHpBarUI::ShowName(bool isShow) {
  FindWidgets();
  ShowText(nameLabel, Wants(displayName, isShow));
}
void PlayerHpBarUI::ShowLevel(bool isShow) {
  FindWidgets();
  ShowText(levelLabel, Wants(displayLevel, isShow));
}
void PlayerHpBarUI::ShowHpProgress(bool isShow) {
  FindWidgets();
  const bool isWanted = Wants(displayHp, isShow);
  Show(hpSlider, isWanted && !colorIsGreen);
  Show(hpSliderGreen, isWanted && colorIsGreen);
}

// ---- Who loads it

void PlayerHpBarCtrl::Start() {
  ResourceManager::Instance()->LoadResource(
      "Prefab/UI/$HealthBarScreen/PlayerHpBarUI.prefab",
      Action<Shared<ResLoadParams>, Handle<Object>>(this, [this](auto, Handle<Object> loaded) {
        // The owner can vanish while the prefab loads; then no plate is made.
        if (!loaded || !owner) return;
        playerHpBar = loaded.As<SceneObject>()->Copy(GameUIRoots::Instance->fixedLayout0)->GetOrAdd<PlayerHpBarUI>();
        playerHpBar->SetFollowTarget(owner->m_EntityGo, owner->GetUnitInfo());
        // Copied once, so a later change of the controller's offset doesn't reach the plate.
        playerHpBar->vOffset = vOffset;
        Apply();
      }));
}

void PlayerHpBarCtrl::Apply() const {
  if (!playerHpBar) return;
  playerHpBar->object->SetActive(isShown_);
  playerHpBar->ShowName(isShown_ && withTexts_);
  playerHpBar->ShowLevel(isShown_ && withTexts_);
  if (withTexts_) playerHpBar->ShowHpProgress(isShown_);
  if (isGreen_) playerHpBar->SetColorGreen();
}

void PlayerHpBarCtrl::ShowPlayerHpBar(bool bShow) {
  isShown_ = bShow;
  withTexts_ = false;
  Apply();
}

void PlayerHpBarCtrl::ShowPlayerProfile(bool bShow) {
  isShown_ = bShow;
  withTexts_ = true;
  Apply();
}

void PlayerHpBarCtrl::SetHpbarGreen() {
  isGreen_ = true;
  Apply();
}
