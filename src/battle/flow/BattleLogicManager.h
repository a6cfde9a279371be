#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

class ActionAttackAreaEventData;
class ActionAttackEventData;
class ActionAttackLineData;
class ActionAttackSphereData;
class EnitiyMonsterBase;
class EntityAIBase;
class EntityBase;
class EntityMonsterNormal;
class EntityPlayerBase;
class EntityPlayerMain;
class HurtDetailItem;
class Material;
class XoqEmission;
enum class FSMExcuteType : int32;
enum class FSMMessageTarget : int32;
enum class FSMMessageType : int32;
enum class UnitCamp : int32;
struct CubeData;
struct EntryAdd;
struct SphereData;
struct XoqTrapItemData;

// Everybody who takes part in the present fight: who is there, who is near, who aims at whom, and who hits whom.
// Unless said otherwise a camp is the one that units have as Kyv2NewCamp.
class BattleLogicManager {
 public:
  using Entities = std::vector<Handle<EntityBase>>;

  static Ptr<BattleLogicManager> Instance() { return Singleton<BattleLogicManager>::Instance(); }

  int32 InstMonsterLevel = 10;     // monster level of the instance
  float MonsterHpMultiplying = 1;  // of this battle's monsters

  // ---- Who is there
  Entities battleEntities;  // in the order they came; each is also in one of the next three
  Entities friendlyEntities, enimyEntities, netualEntities;
  std::vector<Handle<EntityPlayerMain>> heroes;  // among them: asked for in each frame
  // Monsters on the hero's side, the fallen too: what they have done counts until the next world.
  std::vector<Handle<EnitiyMonsterBase>> helpers;
  void AddEntity(Handle<EntityBase> entity);
  void RemoveEntity(Handle<EntityBase> entity);
  void Forget(Handle<EntityBase> entity);  // it goes with its scene
  void Clear();
  Handle<EntityBase> GetEntityByUID(uint64 uid) const;  // by FightObjId
  bool CheckEntityByID(int32 entityID) const;           // by property_id
  int32 GetBattleEntity(int32 property_id) const;       // how many monsters of a kind
  bool EnimyExist() const { return !enimyEntities.empty(); }
  bool HaveMonsterAlive() const { return !netualEntities.empty() || !enimyEntities.empty(); }
  bool CheckFriendEntryPos() const { return !friendlyEntities.empty(); }
  bool HaveMonsterInFight() const;  // the first monster that isn't friendly decides, neutral ones before enemies
  bool CheckFightEntiy() const;     // somebody fights who isn't friendly
  bool EnimyRoleMonsterExist() const;
  std::vector<std::pair<int32, uint64>> FetchInvateLst() const;  // of enemy images of players: HP in percent, role id
  bool AbyssGraveComplete() const;

  // ---- All at once
  void AllDie();
  void KillMonster(int32 monserid);  // only the latest of that kind
  void MonsterClear();               // without dying in their state machines
  void PVPmonsterReset();
  void MonsterHPMax();
  void StopMonsterAI(bool _stop);
  void SetAllEnemyAnimScaleTime(float scaleTime);
  void OnCampMonsterDie(Data::Camp camp);
  bool CleanEPR(int32 camp, int32 type);                       // element loads; camp 0: of all, heroes too
  void AbnormalStateExTime(const EntryAdd& time, int32 camp);  // for monsters; camp 0: of all
  void PauseFighting();
  void PauseMonster();  // heroes go on moving
  void ResumeFighting();

  // ---- Attacks. While one is open, each of the others can be hit once.
  static inline bool HurtPowerLock = false;  // every hit makes bodies flinch by this:
  static inline std::string HurtPower = "0";
  void StartAttack(Handle<EntityBase> attacker, ActionAttackAreaEventData& data);
  void UpdateAttack(ActionAttackAreaEventData& data);
  void EndAttack(Handle<EntityBase> attacker);
  void StartSphereAttack(const ActionAttackSphereData& data);
  void UpdateSphereAttack(const ActionAttackSphereData& data);
  void EndSphereAttack(const ActionAttackSphereData& data);
  void StartLineAttack(const ActionAttackLineData& data);
  void UpdateLineAttack(const ActionAttackLineData& data);
  void EndLineAttack(const ActionAttackLineData& data);
  Entities GetEnermy(Handle<EntityBase> attacker) const;  // everybody else who lives
  void UpdateHurts();                                     // every frame: the oldest hit that waits takes effect
  void LandFarHurts(Handle<EntityBase> defender);         // his own game says that he has blocked them
  bool DoHurtsWait() const { return !battleHurtDatas_.empty(); }
  bool IsStruck(Handle<EntityBase> defender, Handle<EntityBase> attacker) const;  // by a hit that waits
  void ClearHurtList(Handle<EntityBase> attacker);  // its attacks are over, and none of its hits waits any more
  // What it does to whom it has reached.
  void EmissionHurt(Handle<EntityBase> attacker, EntityBase& defender, const XoqEmission& emission, int32 reduction,
                    bool isGrab);
  void TrapHurt(const XoqTrapItemData& data, Entities& alreadyHurts);

  // ---- Whom the player aims at
  bool canLockEnemy = true;
  bool AttackLatelyEntity() const { return false; }  // heroes keep to the target that the player has chosen
  void SetAttackLatelyEntity(bool isLately) { attackLatelyEntity_ = isLately; }
  // The sphere to strike at of the nearest enemy, on the joystick's side or all around.
  Ptr<const SphereData> SearchTarget(Handle<EntityBase> player, bool isJoysTick, float maxScope,
                                     bool filterDropSceneObj);
  void BattleLockTarget(Handle<EntityBase> entity, int32 lockType, int32 maxScope);
  void PlayerLockTarget(Handle<EntityBase> entity, int32 maxScope);
  void UpdateJoystic(Handle<EntityPlayerMain> entity, float angle);  // turns it, so much of the way a second
  void updateDirection(Handle<EntityBase> target, Handle<EntityBase> ebSelf, float rotateSpeed);  // degrees a second

  // ---- Locked targets, one after the other
  Handle<EntityBase> lockPoint;      // where the lock camera looks when none is locked
  Handle<EntityBase> oldLockEntity;  // hidden from locks for a while
  Handle<EntityBase> NowLockTarget();
  Handle<EntityBase> GetLockTarget();  // the next one
  bool HaveTarget() const { return haveTarget_; }
  const Entities& LockTargetList() const { return lockTargetList_; }
  void SetLockIndex();  // back to the one that was hidden
  void ResetLockIndex();
  void ResetLockList();  // camps have changed
  Handle<EntityBase> FindTargetByname(const std::string& name) const;
  void PauseLockEnemy(Handle<EntityBase> entity);
  void ResetLockEnemy();

  // ---- Whom monsters aim at, by threat
  void SelectPlayer(Handle<EntityAIBase> monster);  // starts the threat table anew
  void SetTarget(Handle<EntityAIBase> monster);
  void ClearSelectPlayer(Handle<EntityPlayerBase> player, int32 type);  // from all tables; type 2: empties them
  Handle<EntityPlayerBase> GetNearestPlayer(Handle<EntityBase> monster) const;
  bool SendFriendAttackEvent(Handle<EntityBase> entity, int32 r);  // wakes an ally when an enemy fights within r
  bool CheckBattleEnemy(int32 type) const;                         // an enemy of a monster_type fights
  void CheckBattelEnemy(int32 refreshID);                          // enemies fight: wakes allies at these spawn points
  void UpdateFarFromPlayerMonsterList();
  bool InFarFromPlayerScope(uint64 uid) const;  // too many others are nearer

  // ---- Allies of the player
  void CheckFriendState(Handle<EntityPlayerMain> _player);  // they follow when nobody else fights
  void FinishBattle(Handle<EntityPlayerMain> _player);      // they follow
  void PosFriendEntry(Handle<EntityPlayerMain> _player);    // back to the player, if cut off or too far
  void TransferHero(Handle<SceneObject> postrf);            // there, with the hero
  void PlayTimeline(Handle<SceneObject> _filt);             // a cutscene hides them, except for one
  void EndTimeline();
  void WaitInFight(Handle<EntityPlayerMain> _filt);                          // out of the way, except for one
  void ShowDeadOrAlive();                                                    // monsters among them are gone
  Handle<EntityMonsterNormal> GetTTOBImageEntity(uint64 _roleInfoId) const;  // the image of a player

  // ---- Special choices, by camp
  // Camps are seen from the entity: ENERMY is the other side, FRIENDLY its own, others are those without any.
  Handle<EntityBase> ForceLockEnemy(Handle<EntityBase> entity, int32 property_id, bool isLockfar,
                                    Data::Camp camp) const;
  Handle<EntityBase> GetNearFridentEnemy(int32 monsterID, Data::Camp camp, Handle<EntityBase> entity) const;
  // Of another camp: 1 lowest health, 2 lowest share of it, 3 the farthest.
  Handle<EntityBase> ChooseTarget(Handle<EntityBase> entity, int32 chooseType) const;
  // Nearest first; around the place if there is one. Absent: the main player's enemies.
  Entities GetEnemy(Handle<EntityBase> entity, int32 r, Handle<SceneObject> luncherPos = nullptr) const;
  Entities FiltAttack(UnitCamp camp) const;  // the living of other camps
  int32 GetNumber_EntityByCamp(Data::Camp camp, bool includePlayer) const;
  // Adds the damage of the hero's allies, and fills the rows of the first two and of the hero, who has the third.
  void ShowHurtDetail(int32& _hurtAll, const std::vector<Handle<HurtDetailItem>>& _itemArr) const;
  bool IsEntityInPos(Vector3 pos) const;  // at most 1 away
  // A node below another by its path, or by its name; the other itself when there is none.
  static Handle<SceneObject> GetTarget(Handle<SceneObject> root, const std::string& path);

  // ---- Messages to state machines
  // To those who stand at the spawn points of a group. 0: enemies, 1: friends, 2: all, 3: companions.
  void SendStateEvent(const std::string& param, int32 refreshID, int32 receiveType);
  void CheckMonsterAIEvent(Handle<EnitiyMonsterBase> monster, int32 battleIndex);  // it came late
  void ClearMonsterAIEvent(int32 battleIndex);                                     // -1: of all battles
  void SendCampStateEvent(const std::string& param, int32 refreshID, Data::Camp receiveType);
  // To those within a radius of a point on the sender; without a sender to everybody.
  void SendStateEvent(const std::string& param, Vector3 deltaPos, Handle<EntityBase> entity, float radius,
                      FSMMessageType msType, FSMMessageTarget msTarget, FSMExcuteType excuteType,
                      const std::string& anotherParam, const std::string& parentName);

  // ---- What monsters ask about the whole fight
  int32 CountAllMonstersByStateGroup(const std::string& strStateGroupName, Handle<EntityBase> target) const;
  static bool IsInAttack(Handle<EntityBase> entity, std::string animName);                // empty: what it plays now
  int32 GetInAtkEnemyCount(Handle<EntityBase> entity) const;                              // besides it
  bool CheckRatioResult(const std::string& sOPType, float fValue1, float fValue2) const;  // of any monster's HP
  void UpdateBattleInfo();                                                                // every frame

  // ---- Affixes that an instance gives
  void InitNowInstEntity(const std::vector<int32>& ids);
  void AddEntry(Handle<EntityBase> entity, int32 entryId, bool needShowUi);

  // ---- Boss fights. Times in seconds.
  bool isInBossFight = false;
  void StartBossBattle();
  float BossTime() const;
  void BossTimeDel(float time) { startBossTime_ += static_cast<double>(time); }  // doesn't count
  void BossFightEnd();
  void ReSetBossFightTimt() { bossFightTime_ = 0; }
  float BossFightTime() const { return bossFightTime_; }  // 0: none has ended
  int32 StartBossPlayerHp() const { return startBossPlayerHp_; }
  float BossHp() const;         // of all monsters
  float BossHpPercent() const;  // a fraction

  void BattleEntityAddNetObject();  // others may join: they get to see the monsters that are there

  Handle<Material> GhostMaterial;                                             // of the copies that fast moves leave
  void LoadGhostMaterial(const std::string& path, Action<> ready = nullptr);  // empty: the usual one

  // The template of a model or effect. The battle keeps them: the second time it comes at once.
  void LoadResourceFromBattlePreload(const std::string& path, Action<Handle<SceneObject>> loaded);

 private:
  using Candidates = Map<Handle<EntityBase>, Entities>;  // by attacker: whom it can still hit
  struct BattleHurtItemData {
    Handle<EntityBase> attacker, defender;
    int32 hurtID = 0, skillLevel = 0;
    Vector3 HitPos;
    int32 reduceByEmission = 0;                           // percent
    int32 frame = 0;                                      // in which it was found
    std::function<bool(const EntityBase&)> reaches = {};  // of a foe's blow that its defender sees later
    Shared<const Data::XoqEmissionData> emission = {};    // that has brought it
    bool isGrab = false;
  };
  struct AreaMessage {
    std::string text;
    int32 refreshID = 0, receiveType = 0;
  };

  Map<std::string, Handle<SceneObject>> preLoadObj_;  // templates by path

  Entities& ListOf(Data::Camp camp);
  const Entities* ListOf(int32 camp) const;  // 0: everybody
  void SetAnimationPause(bool isPause, bool heroesToo);
  void StopMonsterAI(Handle<EntityMonsterNormal> _monster);

  void Open(Candidates& lists, Handle<EntityBase> attacker, const ActionAttackEventData& data);
  template <class Test, class Reduction>
  void UpdateBaseAttack(Candidates& lists, const ActionAttackEventData& data, Test test, Reduction reduction);
  static void ClearCandidates(Candidates& lists, Handle<EntityBase> attacker);
  void CloseWindows(Handle<EntityBase> attacker);
  Candidates currentHurtList_, currentSphereHurtList_, currentLineHurtList_;
  std::vector<BattleHurtItemData> battleHurtDatas_;  // the oldest first
  struct FarHurt {
    double due = 0;  // s
    BattleHurtItemData hit;
  };
  // At the host: of heroes whose players see them later than he. At a guest: of his own, who may escape them.
  std::vector<FarHurt> farHurts_;
  void Land(const BattleHurtItemData& hit);
  void TakeEffect(const BattleHurtItemData& hit);

  void CheckLock(Handle<EntityBase> leaving);
  void CheckLockTarget(Handle<EntityBase> entity);
  void GetLockTargetIndex();
  static bool IsLockable(Handle<EntityBase> entity);  // monsters of areas are not
  bool attackLatelyEntity_ = false;
  Entities lockTargetList_;
  size_t index_ = kNoTarget;  // of the present one
  static constexpr size_t kNoTarget = static_cast<size_t>(-1);
  bool haveTarget_ = false;  // locking is on

  void WakeAlly(Handle<EntityBase> ally);
  std::vector<uint64> farFromPlayerList_;
  std::vector<std::pair<float, uint64>> near_;  // monsters near the player: distance, FightObjId
  std::vector<float> monsterHpRatio_;           // percent

  Map<int32, AreaMessage> monsterAIEvent_;  // by battle: the latest

  void GetNowInstEntity(Handle<EntityBase> entity);
  std::vector<int32> friendEntry_, playerEntry_, netralEntry_, enermyEntry_;

  int32 startBossPlayerHp_ = 0;
  double startBossTime_ = 0;  // game time
  float bossFightTime_ = 0;
};
