#pragma once

#include "engine/scene/SceneObject.h"
#include "lang/Lang.h"

class UnitBaseInfo;
enum class SHADOWTYPE : int32;

// Whatever takes part in a fight or stands in a scene as an actor.
class EntityBase : public Object {
 public:
  Handle<SceneObject> m_EntityGo;  // the model; absent until it has loaded
  bool IsGuildMirror = false;      // a copy of a guild member in the guild camp
  bool IsInWater = false;          // no shadow there

  virtual Handle<UnitBaseInfo> GetUnitInfo() const { return nullptr; }  // every kind has one
  virtual Vector3 GetPos() const { return m_EntityGo ? m_EntityGo->Position() : Vector3::zero; }

  virtual void OnEnterWorld() {}
  virtual void OnLeaveWorld() {}
  virtual void RecieveTouch(Handle<SceneObject> part) {}

  virtual void UpdateShadowVisible(SHADOWTYPE type) { NOT_SHOWN; }
};
