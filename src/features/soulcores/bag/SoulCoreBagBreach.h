#pragma once
#include "features/soulcores/SoulCoreItemControl.h"
#include "features/soulcores/growth/SoulCoreGrowPanel.h"

class SoulCoreBreachChooseItem;

class SoulCoreBreachControl final : public UIControlBase {
 public:
  Handle<Label> lbSoulcoreTitle, lbBreachSure, lbBreachSureNoChoose, LbCurrNum;
  Handle<SceneObject> btnBreachSure, btnBreachSureNoChoose;
  Handle<Grid> breachSelectGrid;
  std::vector<Handle<SoulCoreUpgradeChooseItemControl>> breachSelectSoulCoreItems;
  Handle<SceneObject> unSelectRedPoint, selectRedPoint;
  void Fields(FieldList& f) override;
};

// A star more, for up to three cores of certain kinds.
class SoulCoreBagBreach : public SoulCoreGrowPanel {
 public:
  Handle<SoulCoreBreachControl> mControl;
  void SetUp() override;
  void UpdatePanel() override;
  bool SelectItem(int32 id) override;

 protected:
  struct Words {
    const char *title, *sure, *count, *misfit;  // the last may be missing
  };
  virtual const Words& Says() const;
  virtual void Sound() const;
  virtual bool HasRedPoint() const;
  void Offer() override;

 private:
  bool Fits(const SoulCoreItemVo& core, const SoulCoreBreachChooseItem& place) const;
  bool IsComplete() const;
  void Put(size_t place, Shared<SoulCoreItemVo> core);
  void ShowChoice() override;
  void OnClickBreachSure();
  void OnClickBreachSureNoChoose();
  void Send();
  std::vector<Handle<SoulCoreBreachChooseItem>> breachSelectItems_;  // of them, as many as the star asks for
};

// The same at the stars that awaken a core.
class SoulCoreBagSublimation final : public SoulCoreBagBreach {
  const Words& Says() const override;
  void Sound() const override;
  bool HasRedPoint() const override { return false; }
  void Offer() override;
};
