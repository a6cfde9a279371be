#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class AroundEffectPrefabCtrl;
class EffectPrefabFade;
class EntityBase;

// Whether time goes on for all that moves in or below the object as if there were no slow motion.
void SetRealTime(SceneObject& object, bool isReal);

// One effect that plays in a scene. When it is over its object waits below the manager for the next time.
class EffectPrefabCtrl final : public Component {
 public:
  static inline bool isPause = false;  // none goes on

  std::string effectName;
  Handle<EntityBase> role;  // whose it is

  float existTime = 1;            // s; -1: until it is finished
  bool fadeOut = false;           // when it is finished
  bool isIgnoreRotation = false;  // of what it is fixed to
  bool UnscaleTime = false;       // lives in real time
  bool isfollow = false;          // its parent, for so long:
  float followParentTime = 0;     // s
  bool isUse = false;             // somebody has it, also while it is hidden
  bool isRoleMonster = false;     // its materials are those of a hostile player's image
  std::string slotVP;             // where a buff has fixed it

  void StartEffect();
  void finishEffect(bool isPreLoad = false);
  void SetSpeed(float speed);
  void SetAroundEffectCount(int32 count);  // of parts that circle around
  void DisplayAdvance(bool isAdvance);     // the part for strong devices

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Start() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void EffEnd();
  void EffFadeEnd();
  Routine FadeEff();
  void HideAroundEffects();

  bool isStart_ = false;
  bool isPaused_ = false;
  bool hasOwner_ = false;  // or has had one
  bool isFading_ = false;
  double hiddenAt_ = -1;       // since it began; not yet
  Vector3 scale_;              // its own, whatever it was fixed to
  Quaternion keepQuaternion_;  // its rotation before its first frame
  Handle<EffectPrefabFade> fade_;
  Handle<AroundEffectPrefabCtrl> aroundEffects_;
};
