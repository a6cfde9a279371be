#pragma once
#include "core/Singletons.h"

// What is left of an older effect service: it only hangs things below others. Effects come from EffectManager.
class EffectMgr final : public Singleton<EffectMgr> {
 public:
  static Handle<SceneObject> AddChildToHUDRoot(Handle<SceneObject> child) { return child; }
  static void SetChild(Handle<SceneObject> child, Handle<SceneObject> parent) {
    if (!child) return;
    child->SetParent(parent);
    child->localPosition = {};
    child->localRotation = {};
  }
};
