#pragma once
#include <set>
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "features/session/Pursuit.h"
#include "net/relay/RelayBehaviour.h"

class EntityBase;
class EntityMonsterNormal;
class IEnduranceSystem;
class UnitMonsterInfo;
enum class StateEventType : int32;
struct MonsterBirth;
struct SummonedMonster;

// What a monster is, for clients that make it anew.
struct NetworkMonsterId {
  int32 groupId = 0;  // of the battle; 0: only its model is loaded ahead
  int32 monsterId = 0, refreshGroup = 0;
  bool bloodEnable = false;
  int32 fourattribute = 0;
  int32 createType = 0;
  int32 SacrificeSavior = 0;
  int32 feature = 0;
};

// A monster in a battle between members. Each of them has a copy of it; the host's has a mind, and the others follow
// it: where it stands, how much life and endurance it has, and what it does.
class NetworkMonsterServer final : public RelayBehaviour {
 public:
  // The host makes one for everybody.
  static void Make(const NetworkMonsterId& monster);
  static void Summon(const SummonedMonster& monster);                     // by an affix
  static void MakeRobot(::Shared<Proto::CS::OtherRoleInfoRes> roleInfo);  // a hero that a mind plays
  static void Share(Handle<EntityMonsterNormal> monster);  // of one that fights already: others join this battle
  static void BringLoadingAgain();                         // the room is lost, and the host fights on alone

  RelayValue<Vector3> NetworkPosVariable{this}, NetworkRotVariable{this};  // in the world; angles
  RelayValue<int32> NetworkHp{this}, NetworkMaxHp{this};
  RelayValue<int32> NetworkcurEndurance{this}, NetworkMaxEndurance{this};
  RelayValue<int32> NetworkElements{this};                         // how far each has come
  RelayValue<int32> NetworkShieldBuff{this}, NetworkShield{this};  // the state that gives it; what is left
  RelayValue<int32> NetworkDamageNum{this};                        // a robot's

  Trail trail;            // host: of its own copy
  bool isRidden = false;  // or was: in each window it goes where its rider does

  ::Shared<Proto::CS::OtherRoleInfoRes> RobotRole() const;    // or an image's; absent: it is neither
  static std::vector<Handle<NetworkMonsterServer>> Robots();  // in this battle, the fallen ones too

  Handle<EntityMonsterNormal> EntityMonster() const { return mEntityMonster; }  // this client's copy
  void SetEntityPlayer(Handle<EntityMonsterNormal> monster) { mEntityMonster = monster; }

  void Show();                                // becomes visible once every member has loaded it
  void Leave();                               // it has fallen, and its model is gone
  void PlayeAnim(const std::string& name);    // only the host's counts
  void ChangeState(const std::string& name);  // the same
  void UpdateStateEventClientRpc(StateEventType state, const std::string& args);  // the host's, for the others
  void NormalHurtView(bool _isCrit, int32 _hpHurt, int32 skillType);
  void JXCreateEntryMonsterServerRpc(const SummonedMonster& monster);
  void ExecuteServerRpc();                                        // a guest's hero has: the host's dies of it
  void RoleHpValueChanged(const int32& before, const int32& hp);  // what the host says; below 1 it dies

  void Awake() override;
  void OnNetworkSpawn() override;
  void OnNetworkDespawn() override;
  void LateUpdate() override;
  void Calls(RelayCalls& calls) override;

 private:
  enum class Kind : int32 { OfBattle, OfMonster, OfHero, Robot, Image };  // the second and third are summoned by one

  void SetEntityId(const NetworkMonsterId& monster);
  void SetEntryId(const SummonedMonster& monster);
  void SetRoleAIEntryId(const Proto::CS::OtherRoleInfoRes& roleInfo);

  bool IsOfRunningBattle() const;
  Routine BuildInLevel();
  void Build();
  void BuildMonster();
  void BuildSummoned();
  void BuildRobot();
  void BuildImage();
  void OnMonsterLoaded();
  MonsterBirth Birth() const;
  void OnSummonedLoaded();
  void OnImageLoaded();
  void JoinSummoner(Handle<EntityBase> summoner);
  void InitProperty();
  Handle<EntityMonsterNormal> Follower() const;  // the copy, where it follows the host and has its model

  void FollowHost();
  void TakePlace();
  void RoleMaxHpValueChanged(const int32& before, const int32& hp);
  void ElementsChanged(const int32& before, const int32& full);
  void ShieldChanged(const int32& before, const int32& left);

  void TakeHealth(UnitMonsterInfo& unit, int32 hp);
  void TakeEndurance(IEnduranceSystem& gauge);
  void Appear();

  void ShowServerRpc();
  void ShowOnceAllWant();
  void ShowClientRpc();
  void ShowClientElseClientRpc();
  void SetPositionServerRpc();
  void SetPositionClientRpc();
  void PlayAnimClientRpc(const std::string& name);
  void ChangeStateClientRpc(const std::string& name);
  void NormalHurtViewServerRpc(bool _isCrit, int32 _hpHurt, int32 skillType);
  void NormalHurtViewClientRpc(bool _isCrit, int32 _hpHurt, int32 skillType);

  RelayValue<Kind> kind_{this};
  RelayValue<int32> m_Monsterid{this}, m_monsterFeture{this}, m_monsterGroupID{this}, m_SacrificeSavior{this};
  RelayValue<bool> m_bloodEnable{this};
  RelayValue<int32> m_createType{this}, m_fourattribute{this}, m_refreshGroupID{this};
  RelayValue<Vector3> m_pos{this};
  RelayValue<int32> m_objectId{this}, m_UID{this};  // the monster that summons it, and by which affix
  RelayValue<bool> userRoleAttr{this};
  RelayValue<std::string> m_RoleInfoData{this};  // an OtherRoleInfoRes as bytes
  RelayValue<int32> camp_{this};                 // an image's
  RelayValue<std::string> aiXml_{this};          // the host's mind; some bosses change theirs
  RelayValue<uint64> aim_{this};                 // whom the host's goes for: what it casts comes up below him

  Handle<EntityMonsterNormal> mEntityMonster;
  Pursuit pursuit_;               // of the host's copy
  std::set<uint64> wantItShown_;  // host: members that have loaded it, and whose battle has begun
};
