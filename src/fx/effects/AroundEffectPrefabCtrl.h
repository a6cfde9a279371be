#pragma once
#include <vector>

#include "engine/scene/Component.h"

// Shows one part for each stack of a buff, in a ring around its holder.
class AroundEffectPrefabCtrl final : public Component {
 public:
  std::vector<Handle<SceneObject>> effectList;  // the first is copied when there are too few
  bool IsAverageSetPosition = false;            // the ring is always evenly filled
  bool IsChangeCountDelayShow = false;
  float DelayShowTime = 0.1f;  // s

  void SetAroundBuffEffetCount(int32 count);
  void EffectBuffEnd();  // hides them

  void Fields(FieldList& f) override;

 private:
  void Spread(size_t count);
  void Show(size_t count);
  Routine ShowLater(size_t count);
  void StopWaiting();
  Handle<RoutineRun> showEffectCoro_;
};
