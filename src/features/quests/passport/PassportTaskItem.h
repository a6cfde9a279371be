#pragma once
#include <string>
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class NewQuestInfo;
class PassportInfoManager;

// A quest of the season in a list, or a place for a challenge that isn't there yet.
class PassportTaskItem final : public UIControlBase {
 public:
  Handle<SceneObject> goQuest, btnGuide, btnClaim, btnCliamed, goLock, goBuyLock, goRefresh;
  Handle<Label> lbTaskDes, lbTaskDes2, lbRecommend, lbRecommend2, lbTaskProgress, lbReceiveLimit;
  Handle<Sprite> spDaily, spChallenge, spProgress;
  Handle<ItemShowCompent> templateReward;  // with "LbBuff", the mark of recommended quests
  Handle<Grid> gridReward;

  // On the season's own screen it glows when there is something to claim.
  void InitTaskInfo(Shared<NewQuestInfo> quest, Shared<PassportInfoManager> passport, bool isPassPortScreen);
  void SetLock(bool isLock);
  Shared<NewQuestInfo> GetQuestInfo() const { return info; }
  static std::string GetActivityTime(int64 seconds);  // "01:02", hours and minutes
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void UpdateLabelDes(float width, const std::string& text);
  void UpdateRewardItemList();
  void UpdateBtnState(bool isClaimed, bool isAble);
  void UpdateQuestState(const PassportInfoManager& passport);
  void UpdateRewardLight(bool on);
  void AddEffect(const std::string& name, Vector3 place, Vector3 scale, Handle<SceneObject>& kept, bool isMark);
  void Go();
  void Claim();

  Shared<NewQuestInfo> info;
  bool isPassPortScreen_ = false;
  std::vector<Handle<ItemShowCompent>> rewardItemList;
  Handle<SceneObject> questFinish, questRewardLight, questAbleClaim;
  bool isLit_ = false, areEffectsAsked_ = false;
};
