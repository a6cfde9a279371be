#pragma once
#include "Forward.h"
#include "core/time/DateTime.h"
#include "features/session/RelaySceneClient.h"
#include "lang/Map.h"

class EntityBase;

// Every member's side of duels.
class NetworkSoloMgrClient final : public RelaySceneClient {
 public:
  static constexpr int32 kEarly = 30;  // s

  DateTime BattleStartTime;
  int32 SecondsFought() const;
  bool IsEarly() const { return SecondsFought() < kEarly; }  // who gives up now hasn't lost
  int32 teamCamp = 0;                                        // 2 attacks, 1 defends
  Handle<EntityMonsterNormal> mirrorRole;                    // in place of an opponent
  Map<uint64, Handle<EntityBase>> playerMainDic;             // who fights, by role

  void CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj, Handle<NetworkUserData> userData) override;
  void ClientReady() override;
  void CreateMirrorModel(::Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes);
  void ReleaseMirror();  // it stands until the count-down is over

  void OnNetworkSpawn() override;

 private:
  void LoadMangerReady();
  void loadComplete(Handle<SceneObject> go, Handle<Object> obj);
  void ShowOpponent(EntityPlayerMain& hero);
  void PlaceMirror(EntityMonsterNormal& mirror);
  std::string GetPlayerRank() const;
  void SendReadyToServer();

  size_t localNetworkPlayerCount = 0;  // heroes whose models are there
  bool isMirrorHeld_ = false;
  bool clientReadyFlag = false;  // the level is there, the host doesn't know yet
};
