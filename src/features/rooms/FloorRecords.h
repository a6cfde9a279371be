#pragma once
#include <optional>
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "features/items/ItemShowVo.h"

class Grid;
class InstanceRankItem;
class Label;
class Sprite;

// What the floors of ranked levels show: what they give, and who has been the fastest there.

struct FloorReward {
  ItemShowVo item;
  bool isFirst = false;  // only for the first time
};
// The first three. Who helps on a floor that he hasn't reached himself wins nothing "for the first time".
std::vector<FloorReward> RewardsOf(const Data::InstanceRank& floor, bool isHelp = false);
void ShowFloorRewards(Handle<Grid> grid, Handle<InstanceRankItem> copyFrom, const std::vector<FloorReward>& rewards,
                      bool isClickable, float scale);

// What entering one costs: needed and owned, red when the role hasn't enough. Says whether it has; absent: the setting
// is broken, and nothing changes.
std::optional<bool> ShowFloorPrice(const std::vector<Handle<Sprite>>& icons, const std::vector<Handle<Label>>& labels);

struct FastestPlayer {
  Handle<Sprite> icon, frame, levelFrame, camp;
  Handle<Label> name, level, time;
  void Show(const Proto::Com::EverRankRecord& record) const;
};
std::string PassTime(const std::string& key, int64 milliseconds);
