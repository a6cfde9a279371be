/*
 * Shows as many parts of a ring as a buff has stacks, copying the first part when the list is too
 * short. The list only grows; parts beyond the count are hidden and reused later. A delayed show
 * runs as a routine, which a new count or the buff's end cancels.
 */
#include "fx/effects/AroundEffectPrefabCtrl.h"

#include "engine/scene/SceneObject.h"

void AroundEffectPrefabCtrl::Fields(FieldList& f) {
  f("effectList", effectList)("IsAverageSetPosition", IsAverageSetPosition, Optional);
  f("IsChangeCountDelayShow", IsChangeCountDelayShow, Optional)("DelayShowTime", DelayShowTime, Optional);
}

void AroundEffectPrefabCtrl::SetAroundBuffEffetCount(int32 stacks) {
  if (effectList.empty()) return;
  const size_t count = static_cast<size_t>(std::max(stacks, 0));
  if (effectList.size() < count) {
    while (effectList.size() < count) effectList.push_back(effectList[0]->Copy(effectList[0]->Parent()));
    Spread(count);
  }
  // Without even filling, angles change only when the list grows: of three parts at 0, 120 and 240
  // degrees, two stacks show those at 0 and 120.
  if (!IsAverageSetPosition) return Show(count);
  Show(0);
  Spread(count);
  // Otherwise a routine from an earlier call could still show its outdated count.
  StopWaiting();
  if (IsChangeCountDelayShow)
    showEffectCoro_ = StartRoutine(ShowLater(count));
  else
    Show(count);
}

void AroundEffectPrefabCtrl::EffectBuffEnd() {
  StopWaiting();
  Show(0);
}

void AroundEffectPrefabCtrl::Spread(size_t count) {
  if (count == 0) return;
  const Vector3 first = effectList[0]->LocalEulerAngles();
  // Only y differs, by equal steps: four parts stand at 0, 90, 180 and 270 degrees. The tilt in x
  // and z comes from the first.
  for (size_t i = 0; i < count; i++)
    effectList[i]->SetLocalEulerAngles({first.x, 360.0f / static_cast<float>(count) * static_cast<float>(i), first.z});
}

void AroundEffectPrefabCtrl::Show(size_t count) {
  for (size_t i = 0; i < effectList.size(); i++) effectList[i]->SetActive(i < count);
}

Routine AroundEffectPrefabCtrl::ShowLater(size_t count) {
  AWAIT(Seconds(DelayShowTime));
  Show(count);
}

void AroundEffectPrefabCtrl::StopWaiting() {
  if (showEffectCoro_) StopRoutine(showEffectCoro_);
  showEffectCoro_ = nullptr;
}
