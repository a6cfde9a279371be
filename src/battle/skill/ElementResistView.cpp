/*
 * Draws one element's load on a fighter as a small bar and reports to a list of bars whether it
 * shows. Init ties the view to a gauge, whose OnERChange then drives Redraw with each load and
 * maximum. Redraw moves the front bar at once and starts the tween from the background's old fill
 * to the new one; the light goes out when that tween ends. OnDestroy takes the listener off the
 * gauge, so that it no longer calls a view that is gone.
 */
#include "battle/skill/ElementResistView.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityBase.h"
#include "battle/skill/ElementResist.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"
#include "fx/FourAttributeHitted.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarScreen.h"
#include "ui/fight/FightUICommonPanel.h"

void ElementResistView::Fields(FieldList& f) {
  f("Icon", Icon)("Bar", Bar)("BarBg", BarBg)("BarBgTween", BarBgTween)("Light", Light)("ERLbl", ERLbl);
}

void ElementResistView::Init(Handle<ElementResist> gauge) {
  // Indexed by ERType, so the order must be that of ELEMENT_RESIST_TYPE. ICE gives "Pic_ICE" in
  // Chinese and "Pic_ICE_En" in other languages.
  static constexpr const char* kNames[] = {"NONE", "ICE", "FIRE", "POISON", "ELECTRIC"};
  const std::string name = kNames[static_cast<size_t>(gauge->ERType)];
  Icon->spriteName = "Pic_" + name + (AppGlobal::WordsLanguage == LanguageType::zh_CN ? "" : "_En");
  if (gauge->ERType != ELEMENT_RESIST_TYPE::NONE) ERLbl->SetText(GetUIText("UIElement_" + name));

  gauge_ = gauge;
  gauge->OnERChange = On<&ElementResistView::Redraw>(this);
  Bar->fillAmount = BarBg->fillAmount = 0;
  BarBgTween->onFinished.Add(On<&ElementResistView::HideLight>(this));
  HideLight();
  ShowParts(false);
  Report(false);
  gauge->Owner()->m_EntityGo->GetOrAdd<FourAttributeHitted>();  // he has gone if the line broke as he loaded
}

void ElementResistView::HideLight() { Light->SetActive(false); }

void ElementResistView::ShowParts(bool on) {
  for (auto& part : {Icon->object, BarBg->object, ERLbl->object}) part->SetActive(on);
}

void ElementResistView::Report(bool isShown) {
  // Only a change goes on to the lists, so Redraw may call this with every load. The bar of a
  // plain monster stands in neither list.
  if (isShown == isShown_) return;
  isShown_ = isShown;
  if (gauge_->Belongs() == BELONGS_TYPE::ROLE) {
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ChangeViewListValue(this, isShown);
  } else if (gauge_->Belongs() == BELONGS_TYPE::BOSS) {
    if (auto screen = GameUIRoots::Get<MonsterHpBarScreen>()) screen->ChangeViewListValue(this, isShown);
  }
}

void ElementResistView::Redraw(float load, float maximum) {
  Bar->spriteName = gauge_->ERStatus == ELEMENT_RESIST_STATUS::EXCEPT ? "Pic_bar_JiHuo" : "Pic_bar_WeiJiHuo";
  Bar->object->SetActive(load > 0);
  ShowParts(load > 0);
  Report(load > 0);
  Bar->fillAmount = load / maximum;
  BarBgTween->from = BarBg->fillAmount;
  BarBgTween->to = Bar->fillAmount;
  BarBgTween->ResetToBeginning();
  BarBgTween->PlayForward();
  // Lit only when the load has fallen: with the background at 0.5 and the bar now at 0.3 it shows,
  // with the bar at 0.7 it doesn't.
  Light->SetActive(BarBg->fillAmount > Bar->fillAmount);
}

void ElementResistView::LateUpdate() {
  if (!gauge_) return;
  const float behind = BarBg->fillAmount - Bar->fillAmount;
  if (behind <= 0 || behind >= 0.001f) {
    BarBg->fillAmount = 1;
    Light->localPosition.x = static_cast<float>(Bar->Width()) * Bar->fillAmount - 0.5f;
  }
}

void ElementResistView::OnDestroy() {
  if (gauge_) gauge_->OnERChange = nullptr;
}
