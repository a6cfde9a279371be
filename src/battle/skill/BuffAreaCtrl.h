#pragma once
#include "Forward.h"
#include "lang/Lang.h"

class EntityBase;
class SceneObject;

// An aura: gives a buff to those around a place, again and again.
class BuffAreaCtrl final : public Object {
 public:
  static void Open(Ptr<Data::BuffEntry> buffEntry, Handle<EntityBase> owner, Handle<SceneObject> place, float duration,
                   int32 selectionId) {
    NOT_BUILT;
  }
};
