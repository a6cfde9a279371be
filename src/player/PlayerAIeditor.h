#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

class EntityBase;
class EntityPlayerMain;

// Plays a hero by itself, by the rules of a file.
class PlayerAIeditor final : public Component {
 public:
  static inline bool isInMovieStory = false;  // a cutscene plays in the battle

  Handle<EntityPlayerMain> player;
  Handle<EntityBase> enermy;
  bool IsJoystickEnable = true;                                                   // while it is off nothing is decided
  bool IsInQTEArea = false, IsInQteSliderArea = false, IsInClimbingArea = false;  // what it can do there
  bool IsInSceneInteracArea = false, IsInSceneInterac = false;  // near something to touch, and doing so
  bool IsHandMove = false;                                      // the player moves it
  std::string EnermyEvent;                                      // the latest message of another fighter

  static Handle<PlayerAIeditor> Create(const std::string& name) {
    return SceneObject::Create(name)->Add<PlayerAIeditor>();
  }
  void LoadXML(const std::string& path) { NOT_BUILT; }
  void SetIsFighting(bool isFighting) { NOT_BUILT; }
  void StartAI(bool delay) { NOT_BUILT; }  // delay: it thinks for a moment first
  void EndAI() { NOT_BUILT; }
  void ClearNextRoadPoint() { NOT_BUILT; }
  void Delay() { NOT_BUILT; }  // it does so again: the player has pressed something
};
