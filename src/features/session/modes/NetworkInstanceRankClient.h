#pragma once
#include <limits>

#include "features/session/RelaySceneClient.h"
#include "lang/Map.h"

// Every member's side of ranked instances.
class NetworkInstanceRankClient final : public RelaySceneClient {
 public:
  bool IsContaminate = false;  // this member has come to disturb
  // This player fights on the floor of another, until he is back in the city: times and the way on belong to the host.
  static inline bool isFloorGuest = false;
  static bool HasJustJoined();  // a fight that was on: what its level has told and shown before is old

  void CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj, Handle<NetworkUserData> userData) override;
  void ClientReady() override;
  void SetRoleColor() override;  // the light on the heroes says who they are

  void RemovePlayerFromBattleScene(uint64 clientId);
  void BindNetPlayerEnduranceView();  // their bars on the combat panel

  void OnNetworkSpawn() override;

 private:
  Routine LoadMangerReady();
  void loadComplete(Handle<SceneObject> go, Handle<Object>);
  Routine SendReadyOnceSeen();
  void SendReadyToServer();
  void SetPlayerTransfor();
  void GoToOthers();
  void ShowSide(EntityPlayerMain& hero);  // friend or foe, once that is no secret any more

  Map<uint64, Handle<EntityPlayerMain>> networkPlayerIndDic;    // heroes by their members' clients, the own one too
  int32 localNetworkPlayerCount = 0;                            // heroes whose models are there
  bool clientReadyFlag = false;                                 // the level is there, the host doesn't know yet
  bool isRoleLocked_ = false;                                   // sides are shown
  double knowsItAt_ = std::numeric_limits<double>::infinity();  // the fight that he has joined, Time::time
};
