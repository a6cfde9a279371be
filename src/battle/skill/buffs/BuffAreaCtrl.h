#pragma once
#include <vector>

#include "Forward.h"
#include "battle/skill/Recoverer.h"
#include "engine/scene/Component.h"

class EffectPrefabCtrl;
class EntityBase;

// An aura: gives a buff to those around a place, again and again. It goes with its place.
class BuffAreaCtrl final : public Component {
 public:
  // Duration: s; 0: the buff's own. SelectionId, 0: the buff's own.
  static void Open(Ptr<Data::BuffEntry> buffEntry, Handle<EntityBase> owner, Handle<SceneObject> place, float duration,
                   int32 selectionId);

  void Update() override;

 private:
  void Remove();
  void StartEffects();
  void Process();

  Ptr<Data::BuffEntry> buffEntry_;
  Ptr<Data::SelectionTarget> selectionTarget_;
  Handle<EntityBase> owner_;
  Recoverer buffUpdate_;
  float durationTime_ = 0;  // s
  std::vector<Handle<EffectPrefabCtrl>> effectList_;
};
