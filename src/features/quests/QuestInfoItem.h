#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class ItemShowCompent;
class NewQuestInfo;
enum class RewardState : int32;

// A quest in a list: what it asks, how far it has come, and what it brings.
class QuestInfoItem final : public UIControlBase {
 public:
  Handle<Label> lbName, lbDesc, lbProgress2;
  Handle<Grid> gridRewardList;
  Handle<SceneObject> btnGuide, btnClaim, goFinish, goMask;

  void Init(Shared<NewQuestInfo> info);  // absent: nothing changes
  int32 GetQuestId() const;
  RewardState GetQuestState() const;
  void Awake() override;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbName", lbName)("lbDesc", lbDesc)("lbProgress2", lbProgress2)("gridRewardList", gridRewardList);
    f("btnGuide", btnGuide)("btnClaim", btnClaim)("goFinish", goFinish)("goMask", goMask, Optional);
  }

 private:
  void Describe();
  void ShowRewards();
  void Go();
  void Claim();
  Shared<NewQuestInfo> info_;
  std::vector<Handle<ItemShowCompent>> itemList;
};

// A list with a row for each quest, in a grid.
struct QuestRows {
  std::vector<Handle<QuestInfoItem>> items;
  void Fill(Handle<Grid> grid, Handle<QuestInfoItem> row, const std::vector<Shared<NewQuestInfo>>& quests);
  Handle<QuestInfoItem> Find(int32 quest) const;
};
