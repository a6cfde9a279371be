#pragma once
#include "engine/scene/Component.h"

class UnitMonsterInfo;

// The clock of a god challenge without a battle server, and what it tells the server: with helpers there are two
// minutes, a quick run counts up. It stands still while there is no foe.
class ChallengeGodOfflineMgr final : public Component {
 public:
  static constexpr int32 cogOfflineBossTimeSet = 120;  // s
  static inline float cogOfflineBossTime = 0;          // s left
  static inline Handle<UnitMonsterInfo> BossInfo;

  void StartBattle();
  static void ReportDeath();  // of the hero

  void Awake() override;
  void OnDestroy() override;
  void Update() override;

 private:
  void OnFinishBattleHandler();
  static int32 DamageDone();
  static bool Report(int32 passTime, bool isBossDead, int32 damage);  // a battle once
  float cogQuickBossTime = 0;                                         // s
};
