#pragma once
#include <optional>
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "net/StoreRecords.h"

class Grid;
class InstanceRankItem;
class Label;
class Sprite;
class Tween;

enum class rankShowState : int32 { Normal, FastPassInfo, RewardShow, SelfPassInfoShow };

// A floor of the ranked tower on its wheel: what it asks for and gives, and how fast it has been passed. Floor 0 is the
// level itself.
class InstanceRankPassInfo final : public Component {
 public:
  void InitRankId(int32 rankId);
  void ShowState(rankShowState state);  // in a place of its own each

  Handle<InstanceRankItem> tempItem;  // to copy from
  Handle<Label> rankLabel, BattleLevelInfo, selfUseTime;
  Handle<SceneObject> sp;  // what moves
  float strength = 15;
  std::vector<Handle<SceneObject>> statePos;
  Handle<SceneObject> rewardInfo, fastInfo, SelfInfo;
  Handle<Sprite> userIcon, userFrame, userLvFrame, userCamp;
  Handle<Label> userLevel, userName, fastUseTime;
  std::vector<Handle<Tween>> playTween;
  Handle<Grid> rewardGrid, rewardGrid2;  // the second beside the fastest player
  Handle<SceneObject> lockSpr;

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void OnRecords();
  void ShowFastest();
  void ShowDropItem(Handle<Grid> grid);
  void showBattleLv();
  void ShowName();
  void MoveTo(rankShowState state);
  Ptr<Data::InstanceRank> Floor() const;

  int32 rank = 0;
  std::optional<everRankPassInfo> passInfo;  // the floor's, once it is known
  rankShowState nowState = rankShowState::Normal;
};
