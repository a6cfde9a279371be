#pragma once
#include <string>
#include <vector>

#include "features/session/RelaySceneServer.h"

class EntityMonsterNormal;
class EntityPlayerMain;
class NetworkUserData;

// Every member's side of the manager of a battle between members; each mode has its own.
class RelaySceneClient : public RelayBehaviour {
 public:
  static inline Handle<RelaySceneClient> Instance;  // absent outside of such battles
  // The room in which the hero fights. Absent for who plays alone, and for who asks for another mode's.
  template <class Mode = RelaySceneServer>
  static Handle<Mode> Room() {
    return AppGlobal::isInPvp && Instance ? Instance->netServer.As<Mode>() : Handle<Mode>();
  }

  Handle<RelaySceneServer> netServer;
  Handle<EntityPlayerMain> playerMain;
  std::vector<Handle<EntityPlayerMain>> networkPlayerList;  // the other members'
  std::vector<Handle<EntityMonsterNormal>> networkPlayerAIList;

  virtual void CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj, Handle<NetworkUserData> userData) {}
  virtual void SendMessageToOther(int32 msgtype, const std::string& sendname, const std::string& content) {}
  virtual void ClientReady() {}  // the level has all it needs
  virtual void SetRoleColor() {}
  virtual void ClientDestroy(uint64 clientId) {}

  void Awake() override;  // becomes Instance
};
