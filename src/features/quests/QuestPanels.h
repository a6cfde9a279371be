#pragma once
#include <vector>

#include "Forward.h"
#include "features/activities/lotteries/ChestInfoItem.h"
#include "features/quests/QuestInfoItem.h"

class ItemShowCompent;
class QuestNetInfo;
enum class UIMsg : int32;
template <class T>
struct Message;

// A page of the quest screen. It follows what happens to its quests while it is open.
class QuestPanel : public UIControlBase {
 public:
  Handle<Grid> gridQuestList;
  Handle<QuestInfoItem> templateQuest;

  virtual void Init(Shared<QuestNetInfo> info);
  virtual void OnClose();
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("gridQuestList", gridQuestList)("templateQuest", templateQuest);
  }

 protected:
  explicit QuestPanel(Proto::Com::QuestType type) : type_(type) {}
  virtual void OnClaimed() = 0;
  Shared<QuestNetInfo> info_;
  QuestRows rows_;

 private:
  void OnQuestReward(const Message<UIMsg>& message);
  void OnQuestInfoChange(const Message<UIMsg>& message);
  const Proto::Com::QuestType type_;
};

// The chapter of the story: a star for each of its quests.
class ChapterQuestPanel final : public QuestPanel {
 public:
  Handle<Label> lbChapterTitleNew, lbChapterIdNew, lbChapterProgress;
  Handle<Grid> gridStarList, gridChapterReward;
  Handle<SceneObject> templateStar;  // with "goLight"
  Handle<Sprite> pbChapter;          // filled

  ChapterQuestPanel();
  void Init(Shared<QuestNetInfo> info) override;
  void Fields(FieldList& f) override;

 private:
  void OnClaimed() override { UpdateChapterQuest(); }
  void UpdateChapterInfo();
  void UpdateChapterQuest();
  std::vector<Handle<SceneObject>> starItemList;
};

// Quests of the day, and chests for the activity that they bring.
class DailyQuestPanel final : public QuestPanel {
 public:
  Handle<Label> lbActValue, lbTimeCounter;
  Handle<Slider> sliderDailyProgress;
  Handle<ChestInfoItem> templateChest;
  Handle<Grid> gridChestList, gridPreviewList;
  Handle<SceneObject> goPreview, btnPreviewClose;  // what a chest holds
  Handle<Sprite> spPreviewBg;

  DailyQuestPanel();
  void Init(Shared<QuestNetInfo> info) override;
  void OnClose() override;
  bool IsHaveQuestReward() const;
  void Fields(FieldList& f) override;

 private:
  void OnClaimed() override;
  void UpdateChests();
  void UpdateActivity();
  void OnChestSelect(const Message<UIMsg>& message);
  void ShowPreview();
  void OnChestReward(const Message<UIMsg>& message);
  void OnTime(int32 seconds);
  std::vector<Handle<ChestInfoItem>> chestItemList;
  Handle<ChestInfoItem> previewed_;
  std::vector<Handle<ItemShowCompent>> previewItemList;
};
