/*
 * Gathers the handles to the parts of the cultivation panel, from the controls for each way of
 * growing to the list and the details, and declares Fields for binding them.
 */
#pragma once
#include "features/soulcores/SoulCoreInfoControl.h"
#include "features/soulcores/SoulCoreRows.h"
#include "features/soulcores/bag/SoulCoreBagBreach.h"
#include "features/soulcores/bag/SoulCoreBagMultiResolve.h"
#include "features/soulcores/bag/SoulCoreBagUpgrade.h"
#include "features/soulcores/growth/SoulCoreAdvancing.h"

class SoulCoreBagCultivateControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose;
  Handle<SoulCoreMultiResolveControl> multiResolveControl;
  // Upgrade and fusion have the same control type, as do breach and sublimation below, so only the
  // handle tells which one is meant.
  Handle<SoulCoreUpgradeControl> upgradeControl, fuseControl;
  Handle<SoulCoreBreachControl> breachControl, sublimationControl;
  Handle<SoulCoreAdvancedControl> advancedControl;
  std::vector<Handle<Toggle>> tgTypes;  // all, attack, defence, recovery, skill, materials
  std::vector<Handle<Label>> lbTypes;
  Handle<SoulCoreRows> rows;
  Handle<Label> lbBagStatistic, lbQuickSelect, lbSort, lbSortOrder;
  Handle<SceneObject> btnQuickSelect, btnSort, btnSortOrder;
  Handle<SoulCoreInfoControl> soulCoreInfoControl;
  std::vector<Handle<SceneObject>> soulcoreGrowupEffs;  // after it has grown
  void Fields(FieldList& f) override;
};
