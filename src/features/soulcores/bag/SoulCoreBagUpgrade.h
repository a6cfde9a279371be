/*
 * Declares the panels that feed up to 40 cores to the selected one, and the control with their
 * widgets. SoulCoreManyPanel owns the places, the choice by click and the gold check, while the
 * two final classes decide what may be added, what the choice brings and which request is sent.
 */
#pragma once
#include "features/soulcores/SoulCoreItemControl.h"
#include "features/soulcores/growth/SoulCoreGrowPanel.h"

class ButtonAndTxt;

class SoulCoreUpgradeControl final : public UIControlBase {
 public:
  Handle<Label> lbSoulcoreTitle, lbSoulcoreCost, lbUpgradeQuickSelect, lbUpgradeQuickSelectDisable,
      lbUpgradeSureNoChoose, lbUpgradeMax;
  Handle<SceneObject> btnUpgradeQuickSelect, btnUpgradeQuickSelectDisable, btnUpgradeSureNoChoose, btnUpgradeMax;
  Handle<ButtonAndTxt> btnUpgradeSure;
  Handle<Grid> upgradeSelectGrid;
  // Starts with the places of the layout and grows by copies up to kPlaces. Place i shows the core
  // at index i of lstChooseItems.
  std::vector<Handle<SoulCoreUpgradeChooseItemControl>> upgradeSelectSoulCoreItems;
  Handle<SceneObject> unSelectRedPoint, selectRedPoint;
  void Fields(FieldList& f) override;
};

// Up to 40 cores, for gold.
class SoulCoreManyPanel : public SoulCoreGrowPanel {
 public:
  static constexpr size_t kPlaces = 40;
  Handle<SoulCoreUpgradeControl> mControl;
  void SetUp() override;
  void UpdatePanel() override;
  bool SelectItem(int32 id) override;

 protected:
  virtual bool MayAdd(const SoulCoreItemVo& core) = 0;  // or the player is told why not
  virtual void Send() = 0;
  void OnClickSure();
  bool HasType(int32 type) const;
  // Gold for the present choice. ShowChoice writes it and OnClickSure checks it, so a new derived
  // panel has to set it in its own ShowChoice.
  int32 cost_ = 0;

 private:
  Handle<SoulCoreUpgradeChooseItem> Place(size_t place);
  void FillPlaces();
};

// Other cores are experience for the selected one.
class SoulCoreBagUpgrade final : public SoulCoreManyPanel {
 public:
  void Start() override;

 private:
  void Offer() override;
  bool MayAdd(const SoulCoreItemVo& core) override;
  void ShowChoice() override;
  void Send() override;
  bool IsFull() const;
  void OnClickUpgradeQuickSelect();
  void TellToChoose();
};

// They raise its skills, or their limits.
class SoulCoreBagFuse final : public SoulCoreManyPanel {
 public:
  void Start() override;

 private:
  void Offer() override;
  bool MayAdd(const SoulCoreItemVo& core) override;
  void ShowChoice() override;
  void Send() override;
};
