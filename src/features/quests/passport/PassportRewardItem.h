#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class PassportInfoManager;

// A reward that the player points at: UIMsg::Item_Select carries it.
struct PassportReward {
  int32 item = 0, level = 0;
  bool isHigh = false;
};

// A level of the season: its number, the reward for all, and those for owners of an edition. Claiming one claims all.
class PassportRewardItem final : public UIControlBase {
 public:
  Handle<Label> lbLevel, lbTip;
  Handle<ItemShowCompent> lowRewardItem, itemRepeatChest;
  std::vector<Handle<ItemShowCompent>>
      highRewardItemList;  // with "lowEffect", "highEffect", "goSpecialEff" if they glow
  Handle<Grid> gridReward;
  Handle<SceneObject> goItem, goRepeatChest, goCurrEff, goPreviewEff;
  Color normalColor, curColor;  // of the number

  void UpdateRewardItem(int32 level, Shared<Proto::CS::PassportLevelReward> reward,
                        Shared<PassportInfoManager> passport);
  void ShowIsCurrentLevel(bool on);
  void ShowIsPreview(bool on);
  void ShowRepeatChest(bool on);  // in place of the reward
  int32 GetRewardLevel() const { return level_; }
  int32 realIndex = 0;  // in the list that it goes round in
  void Fields(FieldList& f) override;

 private:
  void ShowRewards(bool isReached, bool isUnlocked);
  void ShowReward(Handle<ItemShowCompent> cell, const Proto::CS::PassportRewardInfo& reward, bool canClaim,
                  bool isHigh);
  int32 level_ = 0;
  Shared<Proto::CS::PassportLevelReward> reward_;
};
