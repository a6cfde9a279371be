#pragma once
#include <deque>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "player/LedHero.h"
#include "ui/Holds.h"

class CharacterController;
class EntityBase;
class EntityPlayerMain;
class NavMeshAgent;
struct JoystickMove;
struct ServerPoint;

enum class eSYNC_MOVESTOPTYPE : int32 { NormalStop = 1, ObstructStop };

// Moves an actor: by joystick and keys, to a point, through the navigation mesh, or as the server says.
class MoveControl final : public Component {
 public:
  enum class MoveType {
    Stop,
    TouchPT_Move,
    Joystick_Move,
    Joystick_Move_Auto,
    ServerSync_Move,
    Fly_Move,
    SLine_Move,
    NAVMesh_Move
  };
  enum class DIR { NONE, LEFT, UP, RIGHT, DOWN, LEFTUP, LEFTDOWN, RIGHTUP, RIGHTDOWN };

  MoveType moveType = MoveType::Stop;
  Handle<EntityBase> theOwner;
  void Init(Handle<Component> owner);  // the controller of whom it moves
  void Start() override;
  void Update() override;

  // ---- Joystick
  Vector2 nowDirect;  // of the joystick; zero at rest
  bool IsClicked() const { return nowDirect != Vector2(); }
  bool BJoystickMove() const { return bJoystickMove_; }
  DIR CurDir() const;                 // of the joystick
  Vector3 JoystickDirection() const;  // where it leads in the world, level; zero at rest
  void HandleOn_JoystickMove(const JoystickMove& move);
  void HandleOn_JoystickMoveEnd(const JoystickMove& move);
  void HandleOn_JoystickMoveAuto(const JoystickMove& move);  // of a hero that plays by itself
  void SetRoleDirection();                                   // looks where the joystick leads
  // Actions decide what the joystick does meanwhile.
  bool JoystickSkillMoveOpen = false;  // moves
  bool changeMoveToRotate = false;     // only turns,
  float tempRotateSpd = 20;            // degrees a second

  // ---- Other moves
  float RoleMoveSpeed() const;  // units a second
  bool StraightMove(Vector3 targetPosition, float speed);
  void GoToNavTarget(Vector3 pos, Action<bool> ended = nullptr);  // not on another way; true: he has given it up
  void NavMeshStop(bool isBreak);
  bool IsMovingNavTarget() const { return isMovingNavTarget_; }
  void StopMove(eSYNC_MOVESTOPTYPE stopType, bool iSendCallback);
  void SetPosition(Vector3 iPosition);     // and stands there
  void SetMoveStop();                      // the joystick is taken away: as if the player had let it go
  static inline bool sleepCanEnd = false;  // the hero under the tree is waking up

  // ---- Worlds shared with others (MoveSync.cpp)
  static void InitSycMove();
  bool ServerMove(const std::vector<ServerPoint>& iPosList);
  bool ServerMoveStop(const ServerPoint& stopPos, eSYNC_MOVESTOPTYPE stopType);
  int32 lastNetPlayerSyncMoveStopAngle = -1;

 private:
  Handle<EntityPlayerMain> Hero() const;
  float FrameTime() const;
  bool CanWalk() const;
  void UpdateJoystickMove();
  void UpdateJoystickMoveAuto();
  void UpdateWayMove();
  void UpdateNavMove();
  void WakeUp();
  void EndJoystickMove();
  void Reset();  // forgets the joystick's input
  void EndOfWay();

  void SetBlend(Vector2 axis);
  void AddBlend(Vector2 axis);
  Vector2 NextBlend() const;

  bool UsesController() const;
  bool TryMove(Vector3 motion);
  void Move(Vector3 motion);
  void SetMoveDest(Vector3 dest);
  void TurnToDest();
  float WaySpeed() const;
  bool IsNear(Vector3 target) const;
  void OnMoveToTargetFinish();

  void SendLocalMove2Server(Vector3 fromPosition, Vector3 dest);
  bool PreCheckForMoveSend(Vector3 dest, int32 angle) const;
  void SendLocalMoveStop2Server(Vector3 dest, eSYNC_MOVESTOPTYPE stopType);
  void AdjustServerMove(Vector3 start, Vector3 dest);
  void ChangeToIdle();

  Handle<CharacterController> controller_;
  Handle<NavMeshAgent> agent_;  // of heroes
  Vector3 desPos_;
  Quaternion rotation_;  // towards it
  float angle_ = 0;      // from there, degrees

  bool bJoystickMove_ = false;
  bool isEnding_ = false;  // released, but it hasn't turned into the direction yet
  Vector2 blend_, blendTarget_;
  float forwardBlend_ = 0;

  float inputSpeed_ = 6;  // of a straight way, units a second
  bool isStraightSmooth_ = false;
  Held<LeadHero> joystick_;  // on a straight way the player has nothing to say
  Held<HideFightButtons> buttons_;
  Action<> onArrival_;
  Vector3 navTarget_;
  Action<bool> navEnded_;
  bool isMovingNavTarget_ = false;

  std::deque<Vector3> track_;  // further points of a way that the server sent
  float waitForServer_ = 1;    // s at its end
  float catchUp_ = 0;          // fraction of the speed
  Vector3 sentDest_, sentFrom_;
  int32 sentAngle_ = -1;
  int64 sentTime_ = 0;  // ticks of 100 ns
};
