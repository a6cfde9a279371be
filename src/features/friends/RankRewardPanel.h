#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Grid;
class ItemShowCompent;
class Label;
class MyRankDetailData;
class RewardDetailItem;
class Sprite;

// What each place in the turntable's ranking brings, and where the player stands.
class RankRewardPanel final : public Component {
 public:
  Handle<RewardDetailItem> itemTemplate;
  Handle<Grid> gridRewardList, gridMyReward;
  Handle<SceneObject> btnClose;
  Handle<MyRankDetailData> myRank;
  Handle<ItemShowCompent> templateReward;

  void Init(const std::vector<Shared<Proto::CS::TLRankReward>>& rankList,
            Shared<Proto::CS::TurntableLotteryRankInfo> myRank);
  void InitMyRankInfo(Shared<Proto::CS::TurntableLotteryRankInfo> myRank);  // absent: not ranked
  void Fields(FieldList& f) override;

 private:
  std::vector<Shared<Proto::CS::TLRankReward>> rankList;
  std::vector<Handle<ItemShowCompent>> itemList;
};

// For a moment: the player has risen to a place.
class RankUpTip final : public Component {
 public:
  static inline Handle<RankUpTip> instance;
  Handle<SceneObject> tipObj;
  Handle<Sprite> icon;
  Handle<Label> rankID, name_;

  void ShowTip(int32 rank);  // nothing while it shows one
  void Awake() override { instance = this; }
  void Fields(FieldList& f) override;
};
