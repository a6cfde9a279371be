// Settings that can be changed in the middle of a fight.
#include "core/QevPlayerPrefs.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/post/DepthAndColorRT.h"
#include "ui/SmallWords.h"
#include "ui/fight/Parts.h"

using namespace fight;

// Lets the player change graphics level, effect fade, distortion and the place of the keys during
// a fight. The values live in the game's settings, the first three of them under these keys or as
// GraphicLevel, and the widgets only mirror them: a handler reads what is stored, applies the new
// value and then brings its widget in line. BindSettings has to run before the widgets can call
// the handlers. In a fight with others ExecuteEffectFade overrides fade and distortion without
// asking what is stored.
static constexpr const char *kFade = "setting.useEffectAlpha", *kFadeShare = "setting.effectAlpha",
                            *kDistortion = "setting.useEffectDistortion";

static std::vector<Handle<Toggle>> Qualities(const FightUICommonControl& c) {
  // The order carries meaning: position plus one is the graphic level, so low is 1 and ultra is 4.
  // ShowGraphics and OnChangeGraphics both count on it.
  return {c.btn_LowQuality, c.btn_MediumQuality, c.btn_HightQuality, c.btn_UltraQuality};
}

void FightUICommonPanel::BindSettings() {
  auto& c = *control;
  for (auto& quality : Qualities(c)) quality->onChange.Add(On<&FightUICommonPanel::OnChangeGraphics>(this));
  BindClick(c.btn_EffectFade, On<&FightUICommonPanel::OnChangeEffectFade>(this));
  BindClick(c.btn_EffectDistortion, On<&FightUICommonPanel::OnChangeEffectDistortion>(this));
  c.slider_EffectFade->onChange.Add(Action<>(this, [this] { DragEffectFadeBar({}); }));
  c.btn_LowQuality->object->Parent()->SetActive(true);
}

void FightUICommonPanel::ShowGraphics() {
  for (int32 level = 1; auto& quality : Qualities(*control))
    quality->SetValue(level++ == GameSystemSetting::GraphicLevel());
}

void FightUICommonPanel::OnChangeGraphics() {
  const auto qualities = Qualities(*control);
  const auto level = static_cast<int32>(std::ranges::find(qualities, Toggle::current) - qualities.begin()) + 1;
  // The toggle that is switched off reports a change too, and only the one switched on may set a
  // level. The second test stops the changes that ShowGraphics itself causes.
  if (!Toggle::current->Value() || level == GameSystemSetting::GraphicLevel()) return;  // the menu shows what is set
  Click();
  AppGlobal::GameSetting()->applyQualitySettingByRecommandLevel(level);
  auto camera = AppGlobal::MainCamera();
  if (auto targets = camera ? camera->Get<DepthAndColorRT>() : nullptr) targets->ResetRT();
  // Applied again from the stored choice, so that effect and mark agree with it after the new
  // level.
  DoChangeEffectDistortion(AppGlobal::GameSetting()->GetSetting(kDistortion) != 0);
  QevPlayerPrefs::Instance()->Save();
}

void FightUICommonPanel::DoChangeEffectDistortion(bool on) {
  AppGlobal::GameSetting()->applyUseEffectDistortion(on);
  control->spEffectDistortion->SetActive(on);
}

void FightUICommonPanel::DoChangeEffectFade(bool on) {
  auto settings = AppGlobal::GameSetting();
  settings->applyUseEffectAlpha(on, true);
  control->spEffectFade->SetActive(on);
  // Stored in percent while the slider runs from 0 to 1: 35 becomes 0.35, and DragEffectFadeBar
  // turns it back into 35.
  control->slider_EffectFade->SetValue(static_cast<float>(settings->GetSetting(kFadeShare)) * 0.01f);
  control->slider_bg->fillAmount = control->slider_EffectFade->Value();
  // Called directly, so that label and effect follow even if the slider already had this value.
  DragEffectFadeBar({});
}

void FightUICommonPanel::OnChangeEffectFade() { DoChangeEffectFade(AppGlobal::GameSetting()->GetSetting(kFade) == 0); }
void FightUICommonPanel::OnChangeEffectDistortion() {
  DoChangeEffectDistortion(AppGlobal::GameSetting()->GetSetting(kDistortion) == 0);
}

// The bar follows the pointer by itself.
void FightUICommonPanel::DragEffectFadeBar(Vector2) {
  // Rounded first, so 0.347 counts as 35 and not 34.
  const int32 percent = ToInt(std::round(control->slider_EffectFade->Value() * 100));
  control->lbEffectFade->SetText(std::to_string(percent) + "%");
  AppGlobal::GameSetting()->applyEffectAlpha(percent);
}

// With others in the fight effects must not cost much.
void FightUICommonPanel::ExecuteEffectFade() {
  auto settings = AppGlobal::GameSetting();
  if (IsWithOthers()) {
    settings->applyUseEffectAlpha(true, false);
    GameSystemSetting::applyDistortionShaderLod(false);
    control->spEffectDistortion->SetActive(false);
  } else {
    DoChangeEffectFade(settings->GetSetting(kFade) != 0);
    DoChangeEffectDistortion(settings->GetSetting(kDistortion) != 0);
  }
}

// ---- Place of the keys on the display

void FightUICommonPanel::AdjustNormal() {
  currKeyboard = AppGlobal::GameSetting()->GetSetting("KeyBoardPos");
  AdjustNoramlTemp();
}

void FightUICommonPanel::AdjustNoramlTemp() {
  const Handle<Toggle> places[] = {control->tglGraphicLow, control->tglGraphicMiddle, control->tglGraphicHigh};
  // A stored value outside 0 to 2 would index past the array; the toggles then stay as they are.
  if (currKeyboard >= 0 && currKeyboard < 3) places[currKeyboard]->SetValue(true);
}
