/*
 * Drives the shader values _Dissolve and _t of a model's materials over time. Update runs one of
 * two courses: Dissolve raises _t to 1, with smoke on the way, and Appear lowers it to 0. bStart
 * and isAppearing_ choose the course, and dissolving goes first if both are set. Both courses
 * write through Set, which also reaches materials the renderers wore earlier.
 */
#include "fx/materials/DissolveCtrl.h"

#include <algorithm>

#include "battle/flow/BattleLogicManager.h"
#include "content/ResourceManager.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void DissolveCtrl::Fields(FieldList& f) {
  f("skr", skr, Optional)("fTimeLenTotal", fTimeLenTotal, Optional)("InvTimeLenToltal", InvTimeLenToltal, Optional);
  f("needInvDisslove", needInvDisslove, Optional)("playEff", playEff, Optional);
}

// Adds what the renderers wear now to worn_, then writes to that whole list. A material that is
// off for the moment so keeps in step and looks right when it returns.
void DissolveCtrl::Set(const char* property, float value) {
  for (auto& renderer : skr)
    if (renderer)
      for (auto& material : renderer->OwnMaterials())
        if (material && !Has(worn_, material)) worn_.push_back(material);
  // Materials may have been destroyed since the last call, and the loop below uses them unchecked.
  std::erase(worn_, nullptr);
  for (auto& material : worn_)
    if (material->HasProperty(property)) material->SetFloat(property, value);
}

void DissolveCtrl::Start() {
  if (skr.empty()) return;
  if (needInvDisslove)
    InvDissolve();
  else
    Set("_t", 0);
  // The pattern is kept whenever it arrives; until then Dissolve goes on without smoke.
  if (playEff)
    BattleLogicManager::Instance()->LoadResourceFromBattlePreload(
        ResPathConst::SiWangEff, {this, [this](Handle<SceneObject> smoke) { smokePattern_ = smoke; }});
}

void DissolveCtrl::InvDissolve() {
  // Otherwise Update would go on dissolving and never reach Appear.
  bStart = false;
  isAppearing_ = true;
  appearTime_ = 0;
  Set("_Dissolve", 1);
  Set("_t", 1);
}

void DissolveCtrl::Update() {
  if (skr.empty()) return;
  if (bStart)
    Dissolve();
  else if (isAppearing_)
    Appear();
}

static bool IsEffect(const std::string& material) {
  for (const char* mark : {"Eff", "EFF", "eff"})
    if (material.find(mark) != std::string::npos) return true;
  return false;
}

void DissolveCtrl::Dissolve() {
  constexpr float kSmokeBegins = 0.7f;  // s
  time_ += Time::deltaTime;
  // The end is written as exactly 1, since the last step before it falls short.
  if (time_ > fTimeLenTotal) {
    bStart = isAppearing_ = false;  // its appearance may have been interrupted
    Set("_t", 1);
    if (smoke_) Destroy(smoke_);
    return;
  }
  // A total time below 0.7 s ends above before any smoke is made. Testing smoke_ keeps it to one
  // copy.
  if (time_ >= kSmokeBegins && !smoke_ && smokePattern_) {
    smoke_ = smokePattern_->Copy(object);
    smoke_->localPosition = Vector3::zero;
  }
  for (auto& renderer : skr)  // each time: what a hit has lent it may go meanwhile
    if (renderer)
      for (auto& material : renderer->OwnMaterials()) {
        if (!material) continue;
        material->renderQueue = 3000;
        if (IsEffect(material->name)) renderer->object->SetActive(false);
      }
  Set("_Dissolve", 1);
  // With a total of 2 s, _t is 0.25 after 0.5 s.
  Set("_t", time_ / fTimeLenTotal);
}

void DissolveCtrl::Appear() {
  appearTime_ += Time::deltaTime;
  // The first frame past the time still writes below, so both values end at exactly 0. Before
  // that, with 2 s in all, _t is 0.75 after 0.5 s.
  isAppearing_ = appearTime_ <= InvTimeLenToltal;
  Set("_Dissolve", isAppearing_ ? 1 : 0);
  Set("_t", isAppearing_ ? 1 - appearTime_ / InvTimeLenToltal : 0);
}

void DissolveCtrl::OnDestroy() {
  if (smoke_) Destroy(smoke_);
}
