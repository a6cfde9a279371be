#pragma once
#include "Forward.h"
#include "core/Singletons.h"
#include "engine/scene/Maths.h"

class EntityBase;
class UnitBaseInfo;
enum class eSYNC_MOVESTOPTYPE : int32;
namespace Proto::CS {
enum SpaceType : int;
}

// Heroes and monsters of a world that the game server keeps in step. What it says of somebody who isn't here is
// ignored.
class NetPlayerManager final : public BehaviorSingleton<NetPlayerManager> {
 public:
  static inline bool IsSync = false;  // such a world is on: the server decides all damage

  // ---- Who is there (NetPlayers.cpp)
  static void S2CEnterWorld(Shared<Proto::CS::SpaceEnterRes> message);
  static void S2CPlayerLeave(Shared<Proto::CS::SpaceLeaveRes> message);
  static void S2CBattleRolesTrap(Shared<Proto::CS::SpaceBattleRolesTrap> message);
  static void S2CCreateMonster(Shared<Proto::CS::SpaceBattleMonstersTrap> message);

  // ---- What they do
  static void S2CPlayerMove(Shared<Proto::CS::MoveRly> message);
  static void S2CPlayerMoveStop(Shared<Proto::CS::MoveStopRly> message);
  static void S2CPlayerState(Shared<Proto::CS::StateRly> message);
  static void S2CSceneAction(Shared<Proto::CS::SceneAction> message);  // NetSceneActions.cpp
  static void S2CRobotChange(Shared<Proto::CS::RobotChangeRly> message);

  // ---- What becomes of them
  static void S2CPlayerHit(Shared<Proto::CS::HitEvent> message);
  static void S2CPlayerReborn(Shared<Proto::CS::RebornTrap> message);
  static void S2CPropertyChange(Shared<Proto::CS::PropertyChangeRly> message);
  static void S2CBattleHpmpTrap(Shared<Proto::CS::SpaceBattleHpMpTrap> message);
  static void S2CHPMax(Shared<Proto::CS::HPMaxTrap> trap);

  static Handle<EntityBase> GetEntityBaseByID(uint64 nFightID);  // of any kind

  bool IsReqHPMax = false;
  Proto::CS::SpaceType CurrentSpaceType{1};

  void Awake() override { AwakeDontDestroyOnLoad(); }

  // Simulated: the server isn't told.
  void C2SEnterWorld(Proto::CS::SpaceType st, bool _netSimulator);
  void C2SLeaveWorld(bool _netSimulator);
  // Of its own hero this client tells the game server nothing.
  void C2SPlayerMove(Handle<UnitBaseInfo> actor, Vector3 startPos, Vector3 targetPos) {}
  void C2SPlayerStop(Handle<UnitBaseInfo> actor, Vector3 stopPos, Vector3 eulerAngles, eSYNC_MOVESTOPTYPE stopType) {}

 private:
  static Routine updatePlayerInfo(Shared<Proto::CS::BattleRoleInfo> role);
};
