/*
 * Declares the page that breaks down many cores at once, and the control that holds its widgets.
 * The control is filled by name through Fields; the page takes over the steps of SoulCoreGrowPanel
 * and works on the widgets through mControl, which must be set before SetUp binds the clicks.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/soulcores/growth/SoulCoreGrowPanel.h"
#include "ui/UIControlBase.h"

class SoulCoreMultiResolveControl final : public UIControlBase {
 public:
  Handle<Label> lbMultiResolveTitle, lbMultiResolveSure, lbMultiResolveCancel, lbMultiResolveNoChoose,
      lbMultiResolveQualitysTips, lbMultiResolveQualitysSure, lbMultiResolveQualitysancel;
  Handle<SceneObject> btnMultiResolveSure, btnMultiResolveCancel, btnMultiResolveQualitysSure,
      btnMultiResolveQualitysCancel;
  Handle<Grid> multiResolveItemGainGrid;
  Handle<SceneObject> multiResolveQualitysTips;  // the box that chooses by quality
  // Label and toggle of the same index belong together. Fields asks for four of each.
  std::vector<Handle<Label>> lbQualitys;
  std::vector<Handle<Toggle>> btnMultiResolveQualitys;
  void Fields(FieldList& f) override;
};

// Many cores at once become what they are made of.
class SoulCoreBagMultiResolve final : public SoulCoreGrowPanel {
 public:
  Handle<SoulCoreMultiResolveControl> mControl;
  void SetUp() override;
  void UpdatePanel() override;
  // True if the core is chosen after the call, false if the call took it out.
  bool SelectItem(int32 id) override;
  void ShowQualities(bool isShown);
  // Needs no page, only the cores, so the yield of any list can be reckoned with it.
  static Map<int32, int32> GainsOf(const std::vector<Shared<SoulCoreItemVo>>& cores);

 private:
  void Offer() override;
  void ShowGains();
  void OnClickQuality(size_t quality);
  void OnClickQualitiesSure();
  void OnClickSure();
  void OnClickCancel();
  void Send();
  std::array<bool, 4> isQualityChosen_{};  // the last one stands for all above it, too
};
