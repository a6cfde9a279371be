/*
 * Splits the calls by phase: entering belongs to the screen before the fight, while attacks,
 * battery work and the result go to the one in it.
 */
#pragma once
#include "ui/ScreenBase.h"

// Before the fight of all players against one boss.
class WorldBossScreen : public ScreenBase {
 public:
  void OnEnter() { NOT_SHOWN; }
};

// In it.
class WorldBossFighttingScreen : public ScreenBase {
 public:
  void OnLeave() { NOT_SHOWN; }
  void OnWorldBossBegin() { NOT_SHOWN; }
  void OnBossStateChange() { NOT_SHOWN; }
  void OnInstanceResult() { NOT_SHOWN; }
  void OnBatteryUpgradeSucc() { NOT_SHOWN; }
  // An upgrade's failure has its own method with a code; a repair tells both outcomes through one
  // flag.
  void OnBatteryUpgradeFailed(int32 code) { NOT_SHOWN; }
  void OnAttackBossRes() { NOT_SHOWN; }
  void OnAttackedByBoss() { NOT_SHOWN; }
  void OnRepairBatteryRes(bool isSuccess) { NOT_SHOWN; }
};
