#pragma once
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

enum class UIMsg : int32;

// Parts of the event page of a role's first days.

class SevenDayTag final : public UIControlBase {
 public:
  Handle<Label> dayNumLabel;
  Handle<Widget> labelGroup;
  Handle<SceneObject> lockSign, goRedPoint;
  int32 day = 0;
  void SetDay(int32 d);
  void SetLock(bool isLock);
  void SetRedPointVisible(bool isShow);
  void Fields(FieldList& f) override;
};

// A quest with its rewards.
class SevenDayTask final : public UIControlBase {
 public:
  Handle<SceneObject> btnGet, btnGo, goRecived, finishMask;
  Handle<Label> lbGo, lbRecived, questDes, questProgress;
  Handle<Grid> rewardGrid;
  Handle<Sprite> spGetReward;
  int32 questID = 0, progressRequest = 0;  // how many of it the quest asks for

  void UpdateQuestInfo(int32 qid, Shared<Proto::CS::QuestInfo> info);  // absent before any progress
  void UpdateProgress(int32 progress);
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  enum class State { Doing, Done, Received };
  void UpdateReward(int32 dropGroup);
  void UpdateState(State state);
  void OnClickGet();
  void OnClickGo();
  void OnReward(const Message<UIMsg>& message);
  Shared<Proto::CS::QuestInfo> questInfo;
  std::vector<Handle<ItemShowCompent>> rewardList;
};

// A chest for as many stars.
class SevenDayChest final : public UIControlBase {
 public:
  int32 index = 0, collect = 0;
  Handle<ItemShowCompent> itemInfo;
  Handle<SceneObject> overButton, overRecived;  // to open it; opened
  void UpdateAbleClaimEff(bool isShow);
  void Fields(FieldList& f) override;

 private:
  Handle<SceneObject> goAbleClaimEff;
  bool isGlowing_ = false, isAsked_ = false;
};
