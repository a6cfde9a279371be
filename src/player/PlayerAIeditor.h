#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"
#include "player/PlayerAIRules.h"

class EntityBase;
class EntityPlayerMain;

// Plays a hero by itself: every frame it runs the rules for the state that the hero is in. What they ask for goes the
// way of the player's own buttons.
class PlayerAIeditor final : public Component {
 public:
  static inline bool isInMovieStory = false;  // a cutscene plays in the battle

  Handle<EntityPlayerMain> player;
  Handle<EntityBase> enermy;
  bool IsJoystickEnable = true;
  bool IsInQTEArea = false, IsInQteSliderArea = false, IsInClimbingArea = false;  // what it can do there
  bool IsInSceneInteracArea = false, IsInSceneInterac = false;  // near something to touch, and doing so
  bool IsHandMove = false;                                      // the player moves it
  std::string EnermyEvent;                                      // the latest message of another fighter

  static Handle<PlayerAIeditor> Create(const std::string& name) {
    return SceneObject::Create(name)->Add<PlayerAIeditor>();
  }
  void LoadXML(const std::string& path);  // in place of the rules before
  void SaveXML(const std::string& path);
  void SetIsFighting(bool isFighting);
  void StartAI(bool delay);  // delay: it thinks for a moment first
  void EndAI();
  void Delay() { _currentPastTime = StartDelay; }  // it does so again: the player has pressed something
  void ClearNextRoadPoint() { nextSearchPoint = nullptr; }

  // ---- What its rules look at
  PlayerStateType CurrentStateType{}, LastStateType{};
  float CurrentStatePastTime = 0;  // s
  static PlayerStateType GetState(Handle<EntityPlayerMain> hero);
  PlayerStateType GetEnermyState() const;
  static bool IsFighting();
  int32 EnermyHP() const;
  float GetEnermyDistance() const;  // to its surface; very negative without one
  float GetNextSearchPointDistance() const;
  bool IsNextRoadNull() const { return !nextSearchPoint; }
  bool CanWalkToEnermy() const;                       // no wall between
  std::vector<std::string> GetForwardTarget() const;  // tags of what stands right before it

  // ---- What they do
  void ExcuteStateEvent(PlayerStateType state);
  void UpdateExcute(const PlayerExcuteItem& item);

  void Start() override;
  void Update() override;

 private:
  void FindEnemy();
  void FollowState();
  void AttackLightly();
  void MoveByStick(Vector2 axis);
  void MoveOn(float angle);
  void SearchNextRoad();
  Routine PauseMopve();

  std::vector<PlayerAIeditorItem> aiItems;
  std::vector<Handle<SceneObject>> roadPoints;
  size_t nextSearchPointIdx = 0;
  Handle<SceneObject> nextSearchPoint;
  float StartDelay = 0.5f;
  float _currentPastTime = 0;  // s until it begins
  bool isExcute = false;
  bool pauseMove = false;
};
