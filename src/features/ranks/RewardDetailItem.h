#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"

class DropItemInfo;
class Grid;
class Label;
class Sprite;

// Places of a ranking, and what they bring. A text names one place or the first and the last: "1", "4,10", "4;10"; a
// last one of -1 stands for all that follow.
struct RankBand {
  using Items = std::vector<std::pair<int32, int32>>;  // ids and counts
  std::string area;
  Items rewards;

  static std::pair<int32, int32> Places(const std::string& area);
  static std::string Text(const std::string& area);
  static Items GetItems(const std::string& text);  // "1001:5;1002:1"
  bool Holds(int32 place) const;
};

class RewardDetailItem final : public Component {
 public:
  Handle<Label> rankID;
  Handle<Sprite> rankSpr, bgSprite;
  Handle<Grid> rankGrid, rewardGrid;
  Handle<DropItemInfo> dropItemInfo;  // to copy from

  void Init(const RankBand& band, int32 index);  // its row
  void Fields(FieldList& f) override;
};

// Cells out of a template, half as large.
void ShowRewards(Handle<Grid> grid, Handle<DropItemInfo> copyFrom, const RankBand::Items& items);
