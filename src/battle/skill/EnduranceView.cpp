/*
 * Shows a fighter's endurance and passes the calls of its actions on to EnduranceSystem, redrawing
 * after them. An action first asks TriggerUseEnduranceProactive, which stores the adjusted cost,
 * and then pays it with UseEnduranceProactive. The outer bar shows the endurance, the inner one
 * what can be won back, and the change strip trails behind a loss. Update redraws the bars each
 * frame, while showing or hiding the preview is left to the calls that open, break or take it. A
 * second, sample set of bars may be drawn instead of the full one.
 */
#include "battle/skill/EnduranceView.h"

#include <algorithm>
#include <cmath>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_role_init.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Slider.h"
#include "features/guide/Lesson.h"
#include "net/NetDataMgr.h"

static constexpr float kChangeTime = 0.8f;       // s
static constexpr float kEffectDuration = 0.55f;  // s of the preview's effect at normal speed

void EnduranceView::Fields(FieldList& f) {
  f("OuterBg", OuterBg)("OuterSlider", full.OuterSlider)("OuterBar", full.OuterBar)("OuterLight", OuterLight, Optional);
  f("InnerBg", full.InnerBg)("InnerSlider", full.InnerSlider)("InnerBar", full.InnerBar)("Change", Change, Optional);
  f("sampleOuterSlider", sample.OuterSlider, Optional)("sampleOuterBar", sample.OuterBar, Optional);
  f("sampleInnerBg", sample.InnerBg, Optional)("sampleInnerSlider", sample.InnerSlider, Optional);
  f("sampleInnerBar", sample.InnerBar, Optional)("ChangeValue", ChangeValue, Optional);
}

void EnduranceView::Init(Handle<UnitBaseInfo> unit, bool isMonster, Handle<SceneObject> entity,
                         Action<std::string> onStaggerExit) {
  UnitInfo = unit;
  // Null for the gauge of a boss, which is another class; Update then draws nothing.
  EnduranceLogic = dynamic_cast<EnduranceSystem*>(unit->EnduranceLogic().Get());
  isMonster_ = isMonster;
  onStaggerExit_ = std::move(onStaggerExit);
  DrawEndurance(1);
  full.InnerSlider->SetValue(0);
  ShowPreview(false);
  // Both get the length of the outer bar, so that a fill of the inner one covers the same distance
  // as the same share of endurance.
  full.InnerBg->SetWidth(full.OuterBar->Width());
  full.InnerBar->SetWidth(full.OuterBar->Width());
  // Monsters get no name, effect or click. Without the effect ShowEffect does nothing for them.
  if (isMonster) return;
  object->SetActive(true);
  if (auto name = object->Find("name")) SetTxt(name->Get<Label>(), unit->Name());  // of somebody else's
  LoadPreviewEffect(entity);
  if (ChangeValue) BindClick(ChangeValue, On<&EnduranceView::ChangeState>(this));
}

void EnduranceView::LoadPreviewEffect(Handle<SceneObject> entity) {
  auto role = UnitInfo.As<UnitRoleInfo>();
  const int32 jobSign = role ? role->JobSign : Store()->JobSkillType();
  auto row = DataManager::Instance()->GetRoleInitByRoleJob(UnitInfo->property_id, jobSign);
  if (!row || row->preview_eff().empty()) return;
  ResourceManager::Instance()->LoadResource(
      row->preview_eff(), ResLoadDelegate(this, [this, entity](Shared<ResLoadParams>, Handle<Object> loaded) {
        auto effect = loaded.As<SceneObject>();
        // The fighter may be gone by the time the effect has loaded.
        if (!effect || !entity) return;
        previewEff_ = effect->Copy(Vector3::zero, Quaternion(), entity);
        previewEffArr_ = previewEff_->GetAllBelow<ParticleSystem>(true);
        // Hidden until TriggerPreviewWhite opens a window.
        ShowEffect(false);
      }));
}

// ---- Costs

bool EnduranceView::TriggerUseEnduranceProactive(float cost) {
  // Cleared first, so that after a refusal neither the payment nor WinBack finds an older cost.
  costEndurance_ = lastCostEndurance_ = 0;
  if (!EnduranceLogic->CanUseEndurance()) return false;
  if (cost > 0) {
    const EntryAdd& more = UnitInfo->EntryControl()->UseSpAdd;
    // With a percentAdd of -0.2 and a fixAdd of 5 a cost of 50 becomes 45. Affixes can't turn a
    // cost into a gain, and a free action stays free.
    cost = std::max((1 + more.percentAdd) * cost + static_cast<float>(more.fixAdd), 0.0f);
  }
  costEndurance_ = lastCostEndurance_ = cost;
  return true;
}

void EnduranceView::UseEnduranceProactive(PREVIEW_BREAK breakType, bool triggerPreviewRed) {
  // Taken out as it is paid, so a second call without a new request deducts 0.
  const float cost = std::exchange(costEndurance_, 0.0f);
  if (EnduranceLogic->UseEnduranceProactive(cost, breakType, triggerPreviewRed))
    EnduranceLogic->DeductEndurance(cost, false);
  RedrawAfterCost(breakType, triggerPreviewRed);
}

// A hit ends what a monster could win back; a hero keeps it.
void EnduranceView::EnduranceCostReactive(float cost) {
  const auto breakType = isMonster_ ? PREVIEW_BREAK::RED : PREVIEW_BREAK::NONE;
  // With NONE a hero's hit is always allowed and takes at most what is left. A monster without
  // endurance loses its preview but pays nothing.
  if (EnduranceLogic->UseEnduranceReactive(cost, breakType, false)) EnduranceLogic->DeductEndurance(cost, false);
  RedrawAfterCost(breakType, false);
}

// ---- What can be won back

void EnduranceView::TriggerHit() {
  EnduranceLogic->TriggerHit();
  Redraw(true);
}

void EnduranceView::TriggerPreviewWhite(int32 resetFrame) {
  const float seconds = EnduranceLogic->TriggerPreviewWhite(resetFrame, On<&EnduranceView::Previewing>(this));
  Redraw(true);
  ShowEffect(true);
  // The lesson comes only to the main player, and only below a third of the maximum.
  const bool isShort = EnduranceLogic->CurEndurance() < EnduranceLogic->MaxEndurance() / 3;
  if (isShort && UnitInfo->owner == AppGlobal::m_MainPlayer) Teach(Lesson::Breath);
  for (auto particles : previewEffArr_)
    particles->main.simulationSpeed = kEffectDuration / (seconds + EnduranceSystem::ExtraPreviewTime);
}

void EnduranceView::Previewing(float /*deltaTime*/) {
  // Called after the gauge has advanced the window, so the tick that closes it also hides the
  // preview.
  if (EnduranceLogic->BInPreviewStatus()) return;
  ShowPreview(false);
  ShowEffect(false);
}

bool EnduranceView::TriggerVariant() {
  if (EnduranceLogic->CurPreview == 0) return false;
  // The inner call takes the preview and empties it, the outer one adds it up to the maximum.
  EnduranceLogic->AddEndurance(EnduranceLogic->TriggerVariant());
  Redraw(false);
  ShowPreview(false);
  ShowEffect(false);
  return true;
}

bool EnduranceView::WinBack() {
  if (!TriggerVariant()) return false;
  // On top of the preview the whole last cost comes back: after a red cost of 50 with its preview
  // of 40 full, that is 46 + 50, up to the maximum.
  EnduranceLogic->RecoverEndurance(lastCostEndurance_);
  return true;
}

// ---- Recovery, stagger, stance

void EnduranceView::EnterNatureRecover() { EnduranceLogic->EnterNatureRecover(nullptr); }
void EnduranceView::BreakNatureRecover() { EnduranceLogic->BreakNatureRecover(); }
void EnduranceView::SwitchStaggerStatus(float seconds, std::string animName) {
  EnduranceLogic->SwitchStaggerStatus(seconds, std::move(animName), onStaggerExit_);
}

void EnduranceView::TriggerStatusSwitch(Action<int32, int32, std::string> switched, int32 next) {
  auto change = EnduranceLogic->SwitchStatus(next);
  switched(change.from, change.to, change.animName);
}
int32 EnduranceView::TriggerAtkSwitchStatus() { return EnduranceLogic->AtkSwitchStatus(); }
void EnduranceView::SwitchStatus() { EnduranceLogic->AutoSwitchStatus(); }

// ---- What shows

void EnduranceView::Update() {
  if (!EnduranceLogic) return;
  Redraw(false);  // it comes back while a preview shows
  DrawChange(std::max(EnduranceLogic->CurEndurance(), 0.0f) / EnduranceLogic->MaxEndurance());
}

void EnduranceView::DrawEndurance(float share) {
  const auto slider = Shown().OuterSlider;
  if (!slider) return;
  slider->SetValue(share);
  if (OuterLight) OuterLight->localPosition = {slider->Value() * static_cast<float>(slider->foreground->Width()), 0, 0};
}

void EnduranceView::DrawChange(float share) {
  if (!Change) return;
  if (share != lastShare_) {
    // What is left of the old gap plus the new loss. After a fall from 1 to 0.6 changeShare_ is
    // 0.4; with 0.4 s left the strip stands at 0.6 + 0.4 * 0.4 = 0.76. A further fall to 0.5 makes
    // it 0.16 + 0.1 = 0.26 and starts the time again.
    changeShare_ = changeShare_ * changeTime_ + lastShare_ - share;
    lastShare_ = share;
    changeTime_ = kChangeTime;
  } else if (changeTime_ > 0) {
    changeTime_ = std::max(changeTime_ - Time::deltaTime, 0.0f);
    Change->fillAmount = lastShare_ + changeShare_ * changeTime_;
  } else {
    changeShare_ = 0;
  }
}

void EnduranceView::RedrawAfterCost(PREVIEW_BREAK breakType, bool triggerPreviewRed) {
  // Neither broken nor added to: an open window goes on, so preview and effect stay as they are.
  if (breakType == PREVIEW_BREAK::NONE && !triggerPreviewRed) return Redraw(false);
  if (breakType == PREVIEW_BREAK::RED && !triggerPreviewRed)
    ShowPreview(false);
  else
    Redraw(true);
  ShowEffect(false);
}

// The preview begins where the endurance ends. Below no endurance, part of it or all is out of sight.
void EnduranceView::Redraw(bool showPreview) {
  const float current = EnduranceLogic->CurEndurance(), maximum = EnduranceLogic->MaxEndurance();
  const float preview = EnduranceLogic->MaxPreview;
  const float share = std::max(current, 0.0f) / maximum;
  DrawEndurance(share);
  const Bars& bars = Shown();
  if (!bars.InnerBg) return;

  // The share of the preview that lies below 0: at -10 with a preview of 40 it is 0.25, at -40
  // nothing is left to show. A preview of 0 gives infinity here and is hidden too.
  invisible_ = current < 0 ? -current / preview : 0;
  if (invisible_ >= 1) return ShowPreview(false);
  // The preview never reaches past the maximum: at 80 of 100 only 20 of 40 are drawn. At -10 the
  // factor leaves 30 of 40.
  const float width =
      std::min(preview, maximum - current) / maximum * static_cast<float>(OuterBg->Width()) * (1 - invisible_);
  bars.InnerBg->fillAmount = width / static_cast<float>(bars.InnerBg->Width());
  if (isSample_) {
    // The sample's inner bar starts at the left end instead of where the endurance ends, so its
    // fill includes the endurance.
    bars.InnerBg->fillAmount += bars.OuterSlider->Value();
    bars.InnerBg->object->localPosition = Vector3::zero;
  } else {
    bars.InnerBg->object->localPosition.x =
        bars.OuterBar->object->localPosition.x + share * static_cast<float>(bars.OuterBar->Width());
  }
  DrawPreview();
  if (showPreview) ShowPreview(true);
}

void EnduranceView::DrawPreview() {
  const Bars& bars = Shown();
  if (!bars.InnerSlider) return;
  const float hidden = invisible_ * EnduranceLogic->MaxPreview;
  const float visible = EnduranceLogic->MaxPreview - hidden;
  // Only what is above 0 counts: with 10 of 40 hidden, a CurPreview of 25 fills 15 of 30, half of
  // the visible part. Until it has passed the hidden part the bar stays empty.
  const float share = visible == 0 ? 0 : std::max(EnduranceLogic->CurPreview - hidden, 0.0f) / visible;
  bars.InnerSlider->SetValue(share * bars.InnerBg->fillAmount);
}

void EnduranceView::ShowPreview(bool isShown) {
  if (Shown().InnerBg) Shown().InnerBg->object->SetActive(isShown);
}
void EnduranceView::ShowEffect(bool isShown) {
  if (previewEff_) previewEff_->SetActive(isShown);
}
