/*
 * Declares the panel of a pool's contents and chances. Its widgets come in fives, one for each
 * quality, and Section bundles those of one quality so that the code can loop over them.
 */
#pragma once
#include <array>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Map.h"

class Grid;
class ItemShowCompent;
class Label;
class Panel;
class ScrollView;
class Widget;

// What a pool of soul cores can give, by quality, and how likely each quality is.
class DrawProbabilityPanel final : public Component {
 public:
  void OpenProbabilityPanel(Shared<Proto::CS::DrawCardPoolInfo> poolInfo);

  Handle<ScrollView> panel;
  Handle<ItemShowCompent> templateSoulcore, itemUpSoulcore;
  Handle<Grid> gridOriginal, gridLegend, gridEpic, gridRare, gridNormal;
  Handle<Label> lbUpProbability, lbOriginaProbability, lbLegendProbability, lbEpicProbability, lbRareProbability,
      lbNormalProbability, lbBottomTip;
  Handle<SceneObject> btnClose, goUp, goOriginal, goLegend, goEpic, goRare, goNormal, goBottomTip;
  Handle<Widget> wigContainer;
  Handle<Panel> infoPanel;  // where details open
  void Fields(FieldList& f) override;

 private:
  // Made anew on each call of Sections; it holds handles to the widgets and no state of its own.
  struct Section {
    int32 quality;
    Handle<Grid> grid;
    Handle<SceneObject> place;
    Handle<Label> label;
  };
  std::array<Section, 5> Sections() const;  // the best first
  bool IsOffered(int32 quality) const;      // in pools of this kind
  void Fill(const Section& section, const std::vector<int32>& cores);
  void ShowCore(Handle<ItemShowCompent> cell, int32 id) const;
  // Takes the number of cores by quality and leaves out a section whose count is 0.
  void Place(const Map<int32, int32>& counts);
  void ShowRates();
  void Close();

  // Empty until OpenProbabilityPanel sets it; IsOffered, Place and ShowRates read it without a
  // test.
  Shared<Proto::CS::DrawCardPoolInfo> poolInfo;
  // Cells by quality, kept for reuse; there can be more than the present pool needs.
  Map<int32, std::vector<Handle<ItemShowCompent>>> soulCoreItemListDic;
};
