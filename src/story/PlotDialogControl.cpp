/*
 * Carries out the visible effects of a talk on heads, background and gift card, and names the
 * widgets to the field lists. PlotHeadEffect goes back to rest before a new effect, and its short
 * effects return there through a routine. PlotBgChangeEffect works with two pictures, the old and
 * the new, and orders them by depth. PlotGetItem slides its card in when the picture has loaded
 * and out when the caller closes it.
 */
#include "story/PlotDialogControl.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "features/items/ItemShowCompent.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

static void Restart(const std::vector<Handle<Tween>>& tweens) {
  for (auto& tween : tweens) {
    if (!tween) continue;
    // Back to the beginning first, so that a tween which has already run can be seen again.
    tween->ResetToBeginning();
    tween->PlayForward();
  }
}

// ---- Heads

void PlotHeadEffect::Rest() {
  // Also stops a waiting After of the effect before, which would otherwise cut the new one short.
  StopAllRoutines();
  for (auto& tween : SplashWhiteTweens)
    if (tween) tween->SetEnabled(false);
  TargetSprit->color = Color::white;
  if (SpAnimator) SpAnimator->Play("Normal");
  Show(SpHead2, false);
}

Routine PlotHeadEffect::After(float seconds, Action<> then) {
  // Real time, so that an effect ends even while the game's own time stands.
  AWAIT(RealSeconds(seconds));
  then();
}

void PlotHeadEffect::Shake() {
  if (SpAnimator) SpAnimator->Play("Zhendong", 0);
}

void PlotHeadEffect::Play(PlotHeadEffType effect) {
  constexpr float kFlash = 0.25f, kAppear = 1;
  auto restAfter = [this](float seconds) { StartRoutine(After(seconds, On<&PlotHeadEffect::Rest>(this))); };
  // Takes away a dark tint, a flash or an animation left by the last effect. BrightHeadType needs
  // no more than this.
  Rest();
  switch (effect) {
    // Stays dark until the next effect, as no return to rest is started.
    case PlotHeadEffType::DarkHeadType: TargetSprit->color = {0.35f, 0.35f, 0.35f, 1}; return;
    case PlotHeadEffType::FlashRedType:
      if (auto tween = TargetSprit->Get<ColorTween>()) Restart({tween});
      Shake();
      return restAfter(kFlash);
    case PlotHeadEffType::FlashWhiteType:
      Restart(SplashWhiteTweens);
      // The flash lies in a second sprite, which must take over the speaker's present picture
      // before it is shown.
      if (SpHead2) SpHead2->sprite = TargetSprit->sprite;
      Show(SpHead2, true);
      return restAfter(kFlash);
    case PlotHeadEffType::BossType:
      if (!SpAnimator) return;
      SpAnimator->Play(AnimBossAppearName, 0);
      return restAfter(kAppear);
    case PlotHeadEffType::DeathType:
      Shake();
      if (SpHead1) SpHead1->sprite = TargetSprit->sprite;
      // Shakes for 0.25 s and then plays the death. There is no return to rest, so the head keeps
      // its last state until the next effect.
      StartRoutine(After(kFlash, [this] {
        if (SpAnimator) SpAnimator->Play(AnimDeathName, 0);
      }));
      return;
    case PlotHeadEffType::AppearType: return Restart(AppearTweens);
    case PlotHeadEffType::BrightHeadType: return;
  }
}

void PlotHeadEffect::PlayGetItem() {
  if (SpAnimator) SpAnimator->Play(AnimGetItemName, 0);
}

void PlotHeadEffect::Fields(FieldList& f) {
  f("TargetSprit", TargetSprit)("SpHead1", SpHead1, Optional)("SpHead2", SpHead2, Optional);
  f("SplashWhiteTweens", SplashWhiteTweens, Optional)("AppearTweens", AppearTweens, Optional);
  f("SpAnimator", SpAnimator, Optional)("AnimBossAppearName", AnimBossAppearName, Optional);
  f("AnimDeathName", AnimDeathName, Optional)("AnimGetItemName", AnimGetItemName, Optional);
}

// ---- Background

void PlotBgChangeEffect::SetFront(const Handle<Sprite2D>& front) {
  constexpr int32 kBehind = 20, kFront = 21;
  for (auto& picture : {ScreenBgNormal, ScreenBgBlinds}) picture->depth = picture == front ? kFront : kBehind;
}

void PlotBgChangeEffect::ChangeScreenBg(const std::string& path, PlotBgChangeType changeType, Action<> loaded) {
  // After a change ScreenBgBlinds holds the latest picture. Copied to ScreenBgNormal, it stands
  // for the old one while the new one loads.
  ScreenBgNormal->sprite = ScreenBgBlinds->sprite;
  SetFront(changeType == PlotBgChangeType::Blinds ? ScreenBgBlinds : ScreenBgNormal);
  CommonUtil::LoadSprite(path, ScreenBgBlinds, Action<>(this, [this, changeType, loaded] {
                           loaded();
                           if (changeType != PlotBgChangeType::Normal) {
                             // The state is named after the enum value, such as "ChangeBgAlpha",
                             // so renaming a value needs the animator to follow.
                             if (AniChangeBg) AniChangeBg->Play("ChangeBg" + NameOf(changeType), 0);
                             return;
                           }
                           // Without an animation both sprites get the new picture as soon as it
                           // is there.
                           ScreenBgNormal->sprite = ScreenBgBlinds->sprite;
                           SetFront(ScreenBgBlinds);
                         }));
}

void PlotBgChangeEffect::Fields(FieldList& f) {
  f("ScreenBgNormal", ScreenBgNormal)("ScreenBgBlinds", ScreenBgBlinds)("AniChangeBg", AniChangeBg, Optional);
}

// ---- Gifts

void PlotGetItem::SlideIn() {
  // The zero position is the card's place on the screen; CloseGetItem sends it 500 units to the
  // side.
  PositionTween::Begin(object, 1, {});
  SoundManager::PlayUISound(UISoundID::PlotGetItem);
}

void PlotGetItem::ShowGetItem(const std::string& name, const std::string& desc, const std::string& picture,
                              int32 count) {
  lbName->SetText(name);
  lbDesc->SetText(desc);
  lbCount->SetText(std::to_string(count));
  // A single item goes without a number; two show "2".
  Show(lbCount, count > 1);
  Show(spItem, false);
  Show(sp2dItem, true);
  // The card moves when its picture has loaded, so it doesn't come in empty.
  CommonUtil::LoadSprite(picture, sp2dItem, On<&PlotGetItem::SlideIn>(this));
}

void PlotGetItem::CloseGetItem() {
  PositionTween::Begin(object, 1, {500, 0, 0});
  SoundManager::PlayUISound(UISoundID::PlotGetItemEnd);
}

void PlotGetItem::Fields(FieldList& f) {
  f("lbName", lbName)("lbDesc", lbDesc)("lbCount", lbCount)("sp2dItem", sp2dItem)("spItem", spItem);
}

// ---- All

void PlotDialogContorl::Fields(FieldList& f) {
  f("SpHead", SpHead, 3)("HeadEffContorl", HeadEffContorl, 3)("NameLbls", NameLbls, 3)("LbDialog", LbDialog);
  f("GoAppear", GoAppear, Optional)("SpGetItem", SpGetItem, Optional)("EnterTweens", EnterTweens, Optional)(
      "ExitTweens", ExitTweens, Optional);
  f("BtnChoices", BtnChoices, 4)("BtnChoicesGrid", BtnChoicesGrid)("GoNormalBg", GoNormalBg, Optional);
  f("GoSelfBg", GoSelfBg, Optional)("Borders", Borders, Optional)("goArrow", goArrow, Optional);
  f("spLeftLine", spLeftLine, Optional)("spRightLine", spRightLine, Optional);
  f("spNomeTitleLine", spNomeTitleLine, Optional);
}

void PlotDialogScreenContorl::Fields(FieldList& f) {
  // The screen uses the kind of a row as an index into pdContorls, so the order of this list must
  // follow the kinds.
  constexpr int kKinds = 11;
  UIControlBase::Fields(f);
  f("Mask", Mask)("BtnSkip", BtnSkip)("lbBtnSkip", lbBtnSkip)("BtnSpeed", BtnSpeed)("BtnNext", BtnNext);
  f("MaskEffectSprite", MaskEffectSprite)("PlotBg", PlotBg)("PlotItem", PlotItem)("pdContorls", pdContorls, kKinds);
}
