#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

namespace Proto::CS {
class TLProgressReward;
}
struct QuestChestData;

// A chest that today's activity opens, or one that many draws of a lottery do.
class ChestInfoItem final : public UIControlBase {
 public:
  // --- For activity
  Handle<Sprite> spChest;
  Handle<SceneObject> btnNormal2, btnClaim, btnClaimed;  // still closed, to be had, empty
  Handle<SceneObject> goRedPoint;
  Handle<Label> lbChestValue;
  void Init(Shared<QuestChestData> info, int32 currentActVal);
  Shared<QuestChestData> GetChestInfo() const { return info_; }

  // --- For draws
  Handle<Label> lbActivityVal;
  Handle<Sprite> btnNormal, btnGetReward, btnFinish;            // the same three states
  Handle<SceneObject> goRewardPreview, goFinishPreview, goGot;  // the last marks what the player has
  Handle<Sprite> spPreviewBg, spFinishBg;
  Handle<Grid> gridReward, gridFinish;
  bool isDiceLottery = false;
  Shared<Proto::CS::TLProgressReward> progressInfo;
  void InitProgressReward(Shared<Proto::CS::TLProgressReward> reward, int32 drawCount, int32 ActivityId, int32 id);
  void UpdateProgressRewardState(int32 drawCount);
  void GetReward();  // the server has given it

  void Fields(FieldList& f) override;

 private:
  void Select();
  void Claim();
  void Glisten(bool on);
  Shared<QuestChestData> info_;
  Handle<SceneObject> effect_;
  bool isGlistening_ = false, isEffectAsked_ = false;

  void FillPreview(Handle<Grid> grid, Handle<Sprite> back, bool isGot);
  void Preview(Handle<SceneObject> panel);
  void PreviewReward() { Preview(goRewardPreview); }
  void PreviewFinish() { Preview(goFinishPreview); }
  void ClaimProgress();
  int32 activityId_ = 0;
};
