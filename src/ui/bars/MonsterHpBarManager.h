#pragma once
#include <vector>

#include "core/Singletons.h"
#include "engine/scene/Routine.h"

class ChallengeGodFightingScreen;
class EnitiyMonsterBase;
class EntityBase;
class EntityPlayerMain;
class MonsterHpBarScreen;
class MonsterHpBarUI;

// The bars of those who fight: above their heads, and of bosses at the top of the screen.
class MonsterHpBarManager final : public BehaviorSingleton<MonsterHpBarManager> {
 public:
  bool isQTE = false;                     // the bars step aside
  Handle<EnitiyMonsterBase> BossMonster;  // the latest with a boss's bar
  const std::vector<Handle<MonsterHpBarUI>>& MonsterHpBarList() const { return monsterHpBarList; }
  bool IsInBoss() const;  // one of them is a boss's

  // They come as soon as the screen is there.
  void AddNormalHpBar(Handle<EnitiyMonsterBase> monster) { StartRoutine(AddBar(monster, false)); }
  void AddBossHpBar(Handle<EnitiyMonsterBase> monster);
  void AddPlayerHpBar(Handle<EntityPlayerMain> player) { StartRoutine(AddPlayerBar(player)); }
  void AddBreakAnimBar(Handle<SceneObject> target, bool isMonster, Handle<EntityBase> entity) {
    StartRoutine(AddBreakBar(target, isMonster, entity));
  }
  void AddResistViewBar(Handle<EnitiyMonsterBase> monster, bool isBoss, Handle<SceneObject> grid);
  void CloseHpBar(Handle<MonsterHpBarUI> bar);
  static void CloseManager();

  // Show how much time is left in the level.
  void UpdateLeftTime(int32 timeLeft);  // of the god challenge; the dead hero waits for his revival
  void UpdateCOGOllineLeftTime(int32 seconds);
  void UpdateCOGOllineLeftTimeMs(int32 milliseconds);

  void Awake() override;
  void OnDestroy() override;

 private:
  void ShowClock(const std::string& time) const;  // from the first time told on
  Wait ScreenIsThere();
  Routine AddBar(Handle<EnitiyMonsterBase> monster, bool isBoss);
  Routine AddPlayerBar(Handle<EntityPlayerMain> player);
  Routine AddBreakBar(Handle<SceneObject> target, bool isMonster, Handle<EntityBase> entity);
  void PlaceBoss(Handle<MonsterHpBarUI> bar, Handle<EnitiyMonsterBase> monster, int32 type);
  static void CloseScreens();

  Handle<MonsterHpBarScreen> root;
  std::vector<Handle<MonsterHpBarUI>> monsterHpBarList;           // in the order they came
  Map<int32, std::vector<Handle<EnitiyMonsterBase>>> BossHpType;  // bosses by the kind of their bar
  int32 heroDieTime = 0;                                          // on the level's clock; 0: he lives
  Handle<ChallengeGodFightingScreen> fightScreen;
};
