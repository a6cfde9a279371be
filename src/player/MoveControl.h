#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;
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
  void Init(Handle<Component> owner) { NOT_SHOWN; }  // the controller of whom it moves

  // ---- Joystick
  Vector2 nowDirect;  // of the joystick; zero at rest
  bool IsClicked() const { return nowDirect != Vector2(); }
  bool BJoystickMove() const { return bJoystickMove_; }
  DIR CurDir() const { NOT_BUILT; }  // of the joystick
  void HandleOn_JoystickMove(const JoystickMove& move) { NOT_BUILT; }
  void HandleOn_JoystickMoveEnd(const JoystickMove& move) { NOT_BUILT; }
  void HandleOn_JoystickMoveAuto(const JoystickMove& move) { NOT_BUILT; }  // of a hero that plays by itself
  void SetRoleDirection() { NOT_BUILT; }                                   // looks where the joystick points
  void Reset() { NOT_BUILT; }                                              // forgets the joystick's input
  // Actions decide what the joystick does meanwhile.
  bool JoystickSkillMoveOpen = false;  // moves
  bool changeMoveToRotate = false;     // only turns,
  float tempRotateSpd = 20;            // degrees a second

  // ---- Other moves
  float RoleMoveSpeed() const { NOT_BUILT; }  // units a second
  bool StraightMove(Vector3 targetPosition, float speed) { NOT_BUILT; }
  void GoToNavTarget(Vector3 pos) { NOT_BUILT; }
  void NavMeshStop(bool isBreak) { NOT_BUILT; }
  bool IsMovingNavTarget() const { return false; }
  bool CheckGoMove(Vector3 TargetPos) const { NOT_BUILT; }  // too far off to be there at once
  void StopMove(eSYNC_MOVESTOPTYPE stopType, bool iSendCallback) { NOT_BUILT; }
  void SetPosition(Vector3 iPosition) { NOT_BUILT; }  // and stands there
  void SetMoveStop() { NOT_BUILT; }                   // without a word to anybody
  static inline bool sleepCanEnd = false;             // the hero under the tree is waking up

  // ---- Worlds shared with others
  static void InitSycMove() { NOT_BUILT; }
  bool ServerMove(const std::vector<ServerPoint>& iPosList) { NOT_BUILT; }
  bool ServerMoveStop(const ServerPoint& stopPos, eSYNC_MOVESTOPTYPE stopType) { NOT_BUILT; }
  int32 lastNetPlayerSyncMoveStopAngle = -1;

 private:
  bool bJoystickMove_ = false;
};
