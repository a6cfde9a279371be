#pragma once
#include <array>
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

class ActionPlayEffectEventData;
class EffectPrefabCtrl;
class EntityBase;

enum class NameEffType : int32 { NameType_Item, NameType_Npc };

// Plays effects and keeps their objects for the next time. An effect is a row of their table, named by id or by name.
// Callbacks get the effect once it is there; they are not called when there is none.
class EffectManager final : public BehaviorSingleton<EffectManager> {
 public:
  using Played = Action<Handle<EffectPrefabCtrl>>;
  using Loaded = Action<Handle<SceneObject>>;

  static constexpr const char* OverlayShader = "arts/Prefab_Preload/$material/$shader/UI_Overlay.shader";
  bool EnableLOD0 = true;  // otherwise simpler effects

  // At or under a place in the scene, moved by deltapos along its axes, for so many seconds. -1: until it is finished.
  void PlayEffectTransform(Handle<SceneObject> place, const std::string& effectName, Vector3 deltapos, float existTime,
                           bool isFollowParent, Played played = nullptr);
  void PlayEffectTransform(Handle<SceneObject> place, int32 effectID, Vector3 deltapos, float existTime,
                           bool isFollowParent, Played played = nullptr);
  // Where an entity stands. Reverse: the callback comes after the start.
  void PlayEffect(Handle<EntityBase> entity, const std::string& effectName, Vector3 deltapos, float existTime,
                  Played played = nullptr, bool isReverse = false);
  void CreateEffect(Shared<ActionPlayEffectEventData> data, Played played);  // of an action
  void PlayCameraEffect(const std::string& effectName, Vector3 deltapos, float existTime);
  void PlayCameraBroken();                                                            // as if its glass had broken
  void TestPlayCameraBroken();                                                        // three times
  void StopEffect(const std::string& effectName, Handle<EntityBase> role = nullptr);  // all, or the first of somebody's

  // A free object of an effect, for whoever moves it.
  void XoqEmissionGetResourcrs(const std::string& effectName, Loaded loaded);
  // A template by its path, below an object for so many seconds.
  void AttachEffect(Handle<SceneObject> parent, const std::string& path, float seconds);
  void CreateNameEff(Handle<SceneObject> target, const std::string& text, Color color, Vector3 offset,
                     NameEffType nameType, const std::string& path = "Prefab/UI/$HealthBarScreen/NameEffUI.prefab");
  void addSplatterOnGround(float stay, Vector3 place, int32 bloodType);

  // Templates: always answered, with nothing if there is none.
  void LoadEffect(int32 effectID, Loaded loaded);
  void LoadEffect(const std::string& effectName, Loaded loaded);
  void GetEffectPrefab(const std::string& effectName, Loaded loaded);  // a copy
  void PreLoadEffect(int32 effectID);
  void PreLoadEffectObj(Handle<SceneObject> effect, const std::string& effectName);
  void PreloadEffectsByIDs(const std::vector<int32>& ids, Action<> preloadFinish, int32 count = -1);  // -1: all

  void Clear();                                      // ends them all
  static void TakeBack(Handle<SceneObject> effect);  // below the manager, where it is
  static void GiveBack(Handle<SceneObject> effect);  // from an emission: others can have it
  static void MarkRoleMonster(EffectPrefabCtrl& effect, Handle<EntityBase> owner);

  void Awake() override { AwakeDontDestroyOnLoad(); }
  void Start() override;

 private:
  using Effects = std::vector<Handle<EffectPrefabCtrl>>;

  std::string PathOf(const Data::EffectCfg& effect) const;
  Handle<EffectPrefabCtrl> FindFree(const std::string& effectName, bool oldest = false);
  Handle<EffectPrefabCtrl> Keep(Handle<SceneObject> effect, const std::string& effectName, bool isPreload);
  void Provide(const std::string& effectName, Played place, bool oldest = false);  // a free one or a new one
  Routine Preload(std::vector<int32> ids, Action<> preloadFinish);
  Handle<SceneObject> GetGroundBlood(size_t kind);
  static Routine HideLater(Handle<SceneObject> blood, float seconds);
  Routine BreakThrice();

  Map<std::string, Effects> effectPrefabs_;  // all that were made, by name; the inactive ones are free
  std::array<Handle<SceneObject>, 2> groundBlood_;
  std::array<std::vector<Handle<SceneObject>>, 2> groundBloods_;  // copies of these
};
