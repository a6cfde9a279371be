#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "core/Singletons.h"
#include "engine/scene/Maths.h"
#include "player/LedHero.h"

enum class MsgConst : int32;

// Points of a level at which the hero can do something by a button: it walks to a spot, plays animations, or rides
// along with an object, while the level leads.
class SceneInteractionManager final : public BehaviorSingleton<SceneInteractionManager> {
 public:
  using Words = std::vector<std::string>;

  void EnterJHArea(const Words& args);
  void ExitJHArea(const Words& args);
  void Offer();  // what he can do where he stands
  bool IsNear() const { return _isInJHArea; }
  void StartJH();
  void FinishJH();
  void ClickJHUI();

  void StartSearchingRoad(Handle<SceneObject> spot);
  void PlayAnim(const std::string& name);
  void FinishAnimPlay();  // the hero has played it
  void PlaySceneAnim(const std::string& path, const std::string& animName);
  void BindObj(const std::string& path);
  void UnBindObj();

  void Update() override;

 private:
  void SetMind(int32 isNear, int32 isBusy);
  Routine WalkTo(Handle<SceneObject> spot);

  bool _isInJHArea = false;
  std::optional<Words> offer_;  // until he takes it or goes
  Held<LeadHero> joystick_;     // the level leads
  Handle<SceneObject> bindObj;
  Vector3 deltaPos;  // from the hero to it
};
