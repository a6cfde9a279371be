/*
 * Declares the panel that lists a pool's soul cores, together with the quality heading as static
 * helpers that work without an open panel.
 */
#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class Grid;
class Label;
class ScrollView;
class SoulCoreItemControl;
class Sprite;
class TableLayout;

// The soul cores of a pool as a list, by quality.
class DrawPoolRewardsShowPanel final : public Component {
 public:
  void Init(const std::vector<int32>& ids, int32 featured);  // the second is marked
  static void SetQualityLabel(Handle<Label> label, int32 quality);
  static std::string GetQualityText(int32 quality);

  // tempGrid, tempItem and labelQuality are templates: Init hides them and puts copies into
  // listTable.
  Handle<Grid> tempGrid;
  Handle<TableLayout> listTable;
  Handle<SoulCoreItemControl> tempItem;
  Handle<Sprite> btnClose;
  Handle<Label> labelQuality;
  Handle<ScrollView> scroll;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void AddCore(Handle<SceneObject> grid, const Data::Soulcore& core, bool isFeatured);
  void Close();
};
