#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class EntityShipWeapon;

// Panels of the fight against the world boss. Each stands on an object of the screen's, beside its widgets.

class WorldBossDPSItemControl final : public UIControlBase {
 public:
  Handle<Label> lbName, lbPoint, lbRank;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbName", lbName)("lbPoint", lbPoint)("lbRank", lbRank);
  }
};
class WorldBossFighttingTopDPSControl final : public UIControlBase {
 public:
  std::vector<Handle<WorldBossDPSItemControl>> top5Info;
  Handle<WorldBossDPSItemControl> myInfo;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("top5Info", top5Info, 5)("myInfo", myInfo);
  }
};
// Who has done most damage.
class WorldBossFighttingTopDPS final : public Component {
 public:
  void UpdateInfo() { isRefreshUI = true; }  // with the next frame
  void Update() override;

 private:
  void RefreshUI();
  bool isRefreshUI = true;
};

class WorldBossFighttingRepairTipsControl final : public UIControlBase {
 public:
  Handle<Button> btnOK;
  Handle<Label> lbTips, lbCountdown;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnOK", btnOK)("lbTips", lbTips)("lbCountdown", lbCountdown);
  }
};
// Tells that the ship is being repaired, and for how long.
class WorldBossRepairTips final : public Component {
 public:
  void Show(uint64 remainSeconds);
  void Hide();
  void Start() override;

 private:
  Routine CountDown(uint64 cdTime);
  Handle<RoutineRun> countdown_;
};

class WorldBossFighttingGoldLevelUpTipsControl final : public UIControlBase {
 public:
  Handle<Button> btnOK, btnCancel;
  Handle<Label> lbConsumables;
  Handle<SceneObject> goGoldLvUp;
  Handle<Label> lbGoldLvUpNumber;
  Handle<SceneObject> goJewelLvUp;
  Handle<Label> lbJewelLvUpNumber, lbLevel, lbSuccessRate, lbRemainCount;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnOK", btnOK)("btnCancel", btnCancel)("lbConsumables", lbConsumables)("goGoldLvUp", goGoldLvUp);
    f("lbGoldLvUpNumber", lbGoldLvUpNumber)("goJewelLvUp", goJewelLvUp)("lbJewelLvUpNumber", lbJewelLvUpNumber);
    f("lbLevel", lbLevel)("lbSuccessRate", lbSuccessRate)("lbRemainCount", lbRemainCount);
  }
};
// A battery for gold or for diamonds gets stronger.
class WorldBossGoldLvUpTips final : public Component {
 public:
  void Show(int32 type);  // a number of Proto::CS::WorldBossUpgradeType
  void UpdateInfo() { isRefreshUI = true; }
  void Start() override;
  void Update() override;

 private:
  void UpdateItemInfo();
  int32 lvUpType = 1;
  bool isRefreshUI = true;
};

class WorldBossFighttingInstanceResultControl final : public UIControlBase {
 public:
  Handle<Button> btnBackToMaincity;
  Handle<Label> lbKillerName, lbFirstName, lbSecondName, lbThirdName, lbMyName, lbMyRank;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnBackToMaincity", btnBackToMaincity)("lbKillerName", lbKillerName)("lbFirstName", lbFirstName);
    f("lbSecondName", lbSecondName)("lbThirdName", lbThirdName)("lbMyName", lbMyName)("lbMyRank", lbMyRank);
  }
};
// The result of a battle against a world boss, with its ranking.
class WorldBossInstanceResult final : public Component {
 public:
  void Show();
  void Start() override;
  void Update() override;

 private:
  void UpdatItemInfo();
  void OnClickedBack();
  bool isRefreshUI = true;
};

// Fills while a weapon loads.
class WorldBossWeaponCDMask final : public Component {
 public:
  void Init(int32 weaponId);
  void Update() override;

 private:
  Handle<EntityShipWeapon> weapon;
};
