#pragma once
#include "engine/scene/Maths.h"
#include "player/auto/AutoPlayRules.h"

class EntityBase;
class EntityPlayerMain;

// Plays a hero by itself, by the rules of a file: they press the same buttons as a player.
class PlayerAIeditor final : public Component {
 public:
  static inline bool isInMovieStory = false;  // a cutscene plays in the battle

  Handle<EntityPlayerMain> player;
  Handle<EntityBase> enermy;
  bool IsJoystickEnable = true;                                                   // while it is off it doesn't walk
  bool IsInQTEArea = false, IsInQteSliderArea = false, IsInClimbingArea = false;  // what it can do there
  bool IsInSceneInteracArea = false, IsInSceneInterac = false;  // near something to touch, and doing so
  bool IsHandMove = false;                                      // the player moves it
  std::string EnermyEvent;                                      // the latest message of another fighter

  static Handle<PlayerAIeditor> Create(const std::string& name);
  void LoadXML(const std::string& path);  // in the place of the rules that it had
  void SaveXML(const std::string& path);
  void SetIsFighting(bool isFighting);
  void StartAI(bool delay);  // delay: it thinks for a moment first
  void EndAI();
  void Delay() { countdown_ = StartDelay; }  // it does so again: the player has pressed something
  void ClearNextRoadPoint() { nextSearchPoint_ = nullptr; }

  // ---- What the rules see
  PlayerStateType CurrentStateType = PlayerStateType::NONE, LastStateType = PlayerStateType::NONE;
  float CurrentStatePastTime = 0;  // s
  float StartDelay = 0.5f;         // s
  bool IsFighting() const;
  int32 EnermyHP() const;
  static PlayerStateType GetState(Handle<EntityPlayerMain> hero);
  PlayerStateType GetEnermyState() const;
  float GetEnermyDistance() const;                    // to its body; -10000 without one
  bool CanWalkToEnermy() const;                       // no wall stands between
  std::vector<std::string> GetForwardTarget() const;  // tags of what stands right before the hero
  bool IsNextRoadNull() const { return !nextSearchPoint_; }
  float GetNextSearchPointDistance() const;

  // ---- What they do
  void ExcuteStateEvent(PlayerStateType state);  // asks the hero for it
  void UpdateExcute(const PlayerExcuteItemData& data);

  void Start() override;
  void Update() override;

 private:
  void FindEnermy(float scope, bool withoutObjects);
  void ChangeState(PlayerStateType now);
  void LightAttack();
  void Steer(float angle);
  void Push(Vector2 axis);
  size_t PointAhead(Vector3 from) const;
  void SearchNextRoad();
  Routine PauseMopve();
  bool IsHeldUp();
  Routine AwaitWay();

  Handle<SceneObject> nextSearchPoint_;  // where it walks
  std::vector<Handle<SceneObject>> roadPoints_;
  size_t nextSearchPointIdx_ = 0;
  std::vector<Handle<PlayerAIeditorItem>> aiItems_;
  bool isExcute_ = false;
  bool pauseMove_ = false;
  Vector3 lastPlace_;
  float heldUp_ = 0;     // s
  float countdown_ = 0;  // s until it begins
};
