#pragma once
#include <string>

#include "core/Singletons.h"

// Numbers and short texts that rise above whom they concern. Kind of damage: a number of HurtType.
class HudTextManager final : public BehaviorSingleton<HudTextManager> {
 public:
  void Init() { NOT_SHOWN; }  // with each fight's panel
  void CloseManager() { DestroySelf(); }
  void AddHud(Handle<SceneObject> target, const std::string& text) { NOT_SHOWN; }
  void AddHeadHud(Handle<SceneObject> target, const std::string& text, Vector3 offset, float stayTime) { NOT_SHOWN; }
  void AddPuGongHud(Handle<SceneObject> target, int32 value, int32 skillType) { NOT_SHOWN; }  // damage dealt
  void AddBaoJiHud(Handle<SceneObject> target, int32 value, int32 skillType) { NOT_SHOWN; }   // critical
  void AddBeiDongHud(Handle<SceneObject> target, int32 value) { NOT_SHOWN; }                  // damage taken
  void AddImmuneHud(Handle<SceneObject> target, int32 skillType) { NOT_SHOWN; }
  void AddHpHud(Handle<SceneObject> target, int32 value) { NOT_SHOWN; }
  void AddMpHud(Handle<SceneObject> target, int32 value) { NOT_SHOWN; }
};
