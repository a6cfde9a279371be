#pragma once
#include <string>

#include "core/Singletons.h"

class ActionPlayEffectEventData;
class EffectPrefabCtrl;
class EntityBase;

enum class NameEffType : int32 { NameType_Item, NameType_Npc };

// Plays effects and keeps their objects for the next time. Callbacks get the effect once it is there.
class EffectManager final : public BehaviorSingleton<EffectManager> {
 public:
  using Played = Action<Handle<EffectPrefabCtrl>>;

  void Awake() override { AwakeDontDestroyOnLoad(); }
  void Clear() { NOT_SHOWN; }  // ends them all

  // At an entity, moved by deltapos along its axes, for so many seconds.
  void PlayEffect(Handle<EntityBase> entity, const std::string& effectName, Vector3 deltapos, float existTime,
                  Played played = nullptr, bool isReverse = false) {
    NOT_SHOWN;
  }
  // A template by its path, below an object for so many seconds.
  void AttachEffect(Handle<SceneObject> parent, const std::string& path, float seconds) { NOT_SHOWN; }
  void CreateEffect(Shared<ActionPlayEffectEventData> data, Played played) { NOT_SHOWN; }  // of an action
  // A free object of an effect, for whoever moves it; or nothing.
  void XoqEmissionGetResourcrs(const std::string& effectName, Action<Handle<SceneObject>> loaded) {
    NOT_SHOWN;
    loaded(nullptr);
  }
  void CreateNameEff(Handle<SceneObject> target, const std::string& text, Color color, Vector3 offset,
                     NameEffType nameType) {
    NOT_SHOWN;
  }
  void PlayCameraBroken() { NOT_SHOWN; }  // as if its glass had broken
  void addSplatterOnGround(float stay, Vector3 place, int32 bloodType) { NOT_SHOWN; }
  // At or under a place in the scene.
  void PlayEffectTransform(Handle<SceneObject> place, const std::string& effectName, Vector3 deltapos, float existTime,
                           bool isFollowParent, Played played = nullptr) {
    NOT_SHOWN;
  }
  void PlayEffectTransform(Handle<SceneObject> place, int32 effectID, Vector3 deltapos, float existTime,
                           bool isFollowParent, Played played = nullptr) {
    NOT_SHOWN;
  }
};
