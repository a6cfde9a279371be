#pragma once
#include "engine/scene/Component.h"
#include "lang/Map.h"

class Grid;
class ItemShowCompent;
class Label;
enum class RewardState : int32;

// What the first purchase brings on one of three days.
class ChargeRewardItem final : public Component {
 public:
  Handle<Label> lbDay;
  Handle<SceneObject> btnLock, btnUnableClaim, btnClaim, btnClaimed;  // one for each state
  Handle<Grid> gridReward;
  Handle<ItemShowCompent> templateReward;

  void Init(int32 dayIndex, const Map<int32, int32>& rewardMap, RewardState rewardState);
  void Fields(FieldList& f) override;

 private:
  void UpdateItemList(const Map<int32, int32>& rewardMap);
  std::vector<Handle<ItemShowCompent>> itemList;
};
