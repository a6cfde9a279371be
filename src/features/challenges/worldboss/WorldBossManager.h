#pragma once
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "core/Singletons.h"

class EntityBase;
class EntityMonsterNormal;
class EntityPlayerShip;
class EntityShipWeapon;
enum class MsgConst : int32;

// The fight of all players against one boss, each from a ship. The server decides; this only shows what it says.
class WorldBossManager final : public BehaviorSingleton<WorldBossManager> {
 public:
  static void EnterWorld();  // into its scene
  void EnterWorldEnd();      // that has loaded
  Handle<EntityPlayerShip> PlayerShip;

  // ---- The ship
  Handle<EntityShipWeapon> GetWeapon(int32 weaponId) const;
  float CurrentWeaponCD() const;  // s
  void SetHurtPercent(float percent);
  void SetPlayerDead();
  void Reborn();
  void AutoRepaired();

  // ---- The boss
  int32 GetBossHpPer() const;
  void BossAttack(bool isPlayer);  // or somebody else
  void MonsterDie(Handle<EntityMonsterNormal> monster);
  bool IsInWeakness = false;         // it shows a weak point,
  std::string CurrentWeaknessPoint;  // which is this one of its areas
  void HideWeakness();

  void Update() override;
  void OnDestroy() override;

 private:
  struct UsedPlayerInfo {
    bool isUsed = false;  // a ship in the scene bears it
    std::string name;
    int32 level = 0;
  };
  void Listen();
  Routine InitUsedPlayerInfos();
  void AddPlayerInfo(const std::string& name, int32 level);
  void OnMonsterCreated(const Message<MsgConst>& message);
  void InitMonsterInfo(Handle<EntityMonsterNormal> ship);

  void CreatBoss();
  Handle<EntityMonsterNormal> MakeBoss(int32 monster, Action<> loaded);
  void OnBossLoaded();
  void OnBossHpUpdate(const Message<MsgConst>& message);
  void BossKillPlayer();
  void DisplayWeakness();
  void Shine(Vector2 place, float splash);
  Routine MonsterAttackPlayer();
  Routine ChangePlayerHp();
  Routine BossAttackDead(Handle<EntityMonsterNormal> ship);

  int32 currentActivityID = 1;
  int32 attackShipEffectid = 0;
  float atkshipEffectExitTime = 1;  // s
  Handle<EntityMonsterNormal> boss;
  std::vector<UsedPlayerInfo> usedPlayerInfos;
  bool isCreateShip = false;  // other ships have been asked for
  float currentTimePast = 0;  // s since the weak point has changed
  float currentWeaknessIntervalTime = 3;
  Handle<RoutineRun> attacks_;
};
