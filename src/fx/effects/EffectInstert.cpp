/*
 * Copies a second effect when it is first enabled and lets EffectDelayParent time its stay; later
 * enablings only start that same copy over with Delay. The first time also hides the named parts
 * and adapts the trails and movers, steps that must not be repeated.
 */
#include "fx/effects/EffectInstert.h"

#include "core/common/SceneSearch.h"
#include "engine/render/Renderer.h"
#include "fx/effects/EffectDelayParent.h"
#include "fx/effects/EffectDisappearCtrl.h"
#include "fx/effects/EffectMovement.h"

void EffectInstert::Fields(FieldList& f) {
  f("TempEff", TempEff, Optional)("localposition", localposition, Optional)("HideStrings", HideStrings, Optional);
  f("Length", Length, Optional)("TimeScale", TimeScale, Optional);
  f("DelayTime", DelayTime, Optional)("DestroyTime", DestroyTime, Optional);
}

void EffectInstert::OnEnable() {
  if (!TempEff) return;
  // From here on the place is set, which Insert relies on.
  if (!localposition) localposition = object;
  if (clone_)
    clone_->GetOrAdd<EffectDelayParent>()->Delay(DelayTime, DestroyTime, object);
  else
    Insert();
}

void EffectInstert::Insert() {
  clone_ = TempEff->Copy(localposition->Position(), localposition->Rotation(), localposition);
  // A copy that brings its own EffectDelayParent keeps the times and pose set there; this one's
  // times reach it only at a later enabling.
  if (!clone_->Get<EffectDelayParent>()) {
    auto delay = clone_->Add<EffectDelayParent>();
    // The copy will hang below this object, not below the place it was made at, so the place is
    // first converted. SetOrigin must precede Delay, which applies it.
    if (localposition != object) delay->SetOrigin(localposition, object);
    delay->Delay(DelayTime, DestroyTime, object);
  }
  if (auto disappear = TempEff->Get<EffectDisappearCtrl>()) {
    auto own = Add<EffectDisappearCtrl>();
    own->Trail = disappear->Trail;
    own->Head = disappear->Head;
    own->DelayTime = disappear->DelayTime;
  }
  for (auto& name : HideStrings)
    if (auto part = CommonUtil::FindTransform(localposition, name, true)) part->SetActive(false);
  // Multiplies what is there, hence once only: Length 2 and TimeScale 0.5 make a trail last 4
  // times as long, while the movers' LimitTime is halved.
  for (auto& trail : object->GetAllBelow<TrailRenderer>()) trail->time *= Length / TimeScale;
  for (auto& mover : object->GetAllBelow<EffectMovement>()) mover->LimitTime *= TimeScale;
}
