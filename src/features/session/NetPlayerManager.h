#pragma once
#include "core/Singletons.h"
#include "engine/scene/Maths.h"

class UnitBaseInfo;
enum class eSYNC_MOVESTOPTYPE : int32;
namespace Proto::CS {
enum SpaceType : int;
}

// Heroes and monsters of a world that the game server keeps in step.
class NetPlayerManager final : public BehaviorSingleton<NetPlayerManager> {
 public:
  static inline bool IsSync = false;  // such a world is on: the server decides all damage
  bool IsReqHPMax = false;
  Proto::CS::SpaceType CurrentSpaceType{1};

  void Awake() override { AwakeDontDestroyOnLoad(); }

  // Simulated: the server isn't told.
  void C2SEnterWorld(Proto::CS::SpaceType st, bool _netSimulator);
  void C2SLeaveWorld(bool _netSimulator);
  // Of its own hero this client tells the game server nothing.
  void C2SPlayerMove(Handle<UnitBaseInfo> actor, Vector3 startPos, Vector3 targetPos) {}
  void C2SPlayerStop(Handle<UnitBaseInfo> actor, Vector3 stopPos, Vector3 eulerAngles, eSYNC_MOVESTOPTYPE stopType) {}
};
