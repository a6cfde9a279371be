#pragma once
#include <deque>
#include <string>

#include "engine/scene/Maths.h"
#include "features/session/Pursuit.h"
#include "net/relay/RelayBehaviour.h"

class EntityPlayerMain;
class NetworkRoleData;
class NetworkRoleServer;
class UnitRoleInfo;

// Keeps this client's copy of a member's hero as its player and the host say, and tells them in turn.
class NetworkRoleClient final : public RelayBehaviour {
 public:
  Handle<NetworkRoleData> RoleData;
  Handle<NetworkRoleServer> roleServer;

  RelayValue<int32> NetworkCurStatus{this, RelayRight::Owner};  // of its endurance
  RelayValue<bool> NetworkUseLockCamera{this, RelayRight::Owner};
  RelayValue<Vector2> NetworkMoveCtrlIsNowDirect{this, RelayRight::Owner};
  RelayValue<int32> NetworkMoveCtrlIsMoveType{this, RelayRight::Owner};
  RelayValue<int32> NetworkDamageNum{this};
  RelayValue<Vector3> NetworkPosVariable{this, RelayRight::Owner};  // where the player's copy stands
  RelayValue<float> NetworkRotVariable{this, RelayRight::Owner};    // and looks, degrees

  float LastRTT = 0;                  // s to the host and back, as measured of late
  float SecondsThereAndBack() const;  // of whoever plays this hero, as the host believes him

  // A guest of a duel rolls or parries once the host has answered. A blow that reaches him before that may miss him.
  void AwaitEscape();
  float SecondsToEscape() const;

  void PingServerRPC(int32 pingId);
  void PongClientRPC(int32 pingId);

  void Awake() override;
  void OnNetworkSpawn() override;
  void Ping();  // once a second, also while time stands
  void Update() override;
  void LateUpdate() override;
  void Calls(RelayCalls& calls) override;

 private:
  Handle<EntityPlayerMain> Hero() const;
  void LoadPVPRoleData();
  void SeeForm(EntityPlayerMain& hero);
  void SeeWeapon(EntityPlayerMain& hero);
  void SeeMount(EntityPlayerMain& hero);
  void SeeRide(EntityPlayerMain& hero);
  void FollowPlayer(EntityPlayerMain& hero);
  void NoticeSilence();
  int32 LifeHere(UnitRoleInfo& role) const;
  void UpdateRTTSlidingWindowAverage();

  void RoleHpValueChanged(const int32& before, const int32& hp);
  void RoleElementsChanged(const int32& before, const int32& full);
  void RoleEnduranceValueChanged(const float& before, const float& endurance);
  void RoleStanceValueChanged(const int32& before, const int32& stance);
  void RoleWeakStateValueChanged(const bool& before, const bool& weak);
  void CurStatusValueChanged(const int32& before, const int32& status);
  void UseLockCameraValueChanged(const bool& before, const bool& use);
  void MoveIsClickedValueChanged(const Vector2& before, const Vector2& direct) { TakeMove(); }
  void MoveIsMoveTypeValueChanged(const int32& before, const int32& type) { TakeMove(); }
  void TakeMove();
  void PosValueChanged(const Vector3& before, const Vector3& place);
  void DamageNumChanged(const int32& before, const int32& damage);

  RelayValue<float> delay_{this, RelayRight::Owner};
  bool hasSeenForm_ = false;
  double sameSince_ = 0;  // s, when he last held here what he holds in his own game
  double escapesBy_ = 0;  // s
  Pursuit pursuit_;       // of the player's copy
  Vector3 place_;         // where that can be
  double setAt_ = -1000;  // s, when it has been somewhere else at once
  double silence_ = 0;    // s, at the host: since its player has pinged; at that player: since the host has answered
  double lookedAt_ = 0;   // s

  static constexpr double m_PingIntervalSeconds = 1;
  static constexpr size_t m_MaxWindowSize = 3;
  bool StartRTT = false;
  double m_LastPingTime = 0;
  int32 m_CurrentRTTPingId = 0;
  std::deque<float> m_MovingWindow;            // the latest samples
  Map<int32, double> m_PingHistoryStartTimes;  // of those that wait for their answer
};
