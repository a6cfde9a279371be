#pragma once
#include "Forward.h"
#include "core/MsgConst.h"
#include "features/handbook/HandbookPanelBase.h"

enum class CollectState : int32;
template <class T>
struct Message;

// A collection, and the reward for all of it.
class HandbookCollectItem final : public Component {
 public:
  void Refesh(int32 id, Proto::CS::HandbookRewardType type, Handle<ScrollView> list);
  void SetFinished();
  int32 ID = 0;
  CollectState state{};
  void Fields(FieldList& f) override;

 private:
  void ChangeStateRefresh(bool ContainsReward, bool collectAll);
  void ClickGetReward();
  Handle<Grid> sonGrid, rewardGrid;
  Handle<SceneObject> receiveObj, finishObj;
  Handle<Label> sliderLable, tip;
  Handle<Sprite> sliderSp;
  Proto::CS::HandbookRewardType type{};
};

// The collections of a kind with their rewards. Its rows exist only while it is shown.
class TaskRewardPanel final : public Component {
 public:
  void Init(Handle<HandbookScreen> screen);
  void Refresh(Proto::CS::HandbookRewardType type);
  void MarkTaken();  // also those whose news got lost
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void SelectItemType(int32 choice);
  void ShowCount();
  void HandHandbookCollectReward(const Message<MsgConst>& message);
  Handle<ScrollView> collectScrollView;
  Handle<Grid> collectGrid;
  Handle<HandbookCollectItem> collectItem;  // template
  Handle<Label> collectTip;
  Handle<PopupHandbook> select;
  Handle<HandbookScreen> hs;
  std::vector<Handle<HandbookCollectItem>> rows_;
  Proto::CS::HandbookRewardType type_{};
};
