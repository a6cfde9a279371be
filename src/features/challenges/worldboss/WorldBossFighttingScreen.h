/*
 * Declares the battle screen: handlers for what the server reports, the clicks on weapons and the
 * countdown, with handles to the panels it drives.
 */
#pragma once
#include <string>

#include "ui/Screen.h"

// Forward declarations are enough, since the class holds these types only through Handle.
class EntityPlayerShip;
class InvokeRepeat;
class WorldBossFighttingScreenControl;
class WorldBossFighttingTopDPS;
class WorldBossGoldLvUpTips;
class WorldBossInstanceResult;
class WorldBossRepairTips;

// The controls of the ship in the fight against the world boss, and how that stands.
class WorldBossFighttingScreen final : public Screen<WorldBossFighttingScreenControl> {
 public:
  // Static, so that the result panel can leave the fight without a handle to this screen.
  static void LeaveFight();  // into the city
  void OnLoadSuccess() override;
  void OnClose() override;

  // ---- What the server says
  void OnLeave() {}
  void OnWorldBossBegin();
  void OnBossStateChange();
  void OnInstanceResult();
  void OnBatteryUpgradeSucc();
  void OnBatteryUpgradeFailed(int32 code);
  // An answer to an attack just refreshes the weapon display; damage to the boss arrives
  // separately, as a health message to WorldBossManager.
  void OnAttackBossRes() { UpdateWeaponInfo(); }
  void OnAttackedByBoss();
  void OnRepairBatteryRes(bool isSuccess);

 private:
  void BindButtons();
  void AddPanels();
  void UpdateWeaponInfo();
  void UpdateShipInfo();
  void UpdateBatteryLevelInfo();
  Routine ShipDies();
  void OnClickedBack();
  void OnClickedFire();
  void UseWeapon(int32 weapon);
  void StartCountdown(bool isPreparing);
  void ShowCountdown();

  Handle<WorldBossFighttingTopDPS> rankInfo;
  Handle<WorldBossRepairTips> repairTips;
  Handle<WorldBossInstanceResult> instanceResult;
  Handle<WorldBossGoldLvUpTips> goldLvUpTips;
  Handle<EntityPlayerShip> playerShip;
  Handle<InvokeRepeat> repeater;
  bool isPreparing_ = false;  // it hasn't begun
};
