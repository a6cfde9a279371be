#pragma once
#include "features/activities/events/EventPage.h"

class Label;
class ScrollView;
class SevenDayChest;
class SevenDayTag;
class SevenDayTask;
class Sprite;

// The first seven days of a role: each has its quests, quests give stars, and stars open chests.
class EventPageSevenDays final : public EventPage {
 public:
  bool isEventEnable() override;
  void AddListener() override;
  void RemoveListener() override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override { RemoveListener(); }
  void Fields(FieldList& f) override;

  // Those to be claimed first, then those under way, then the rest.
  static std::vector<int32> QuestListSort(int32 day);
  // How full the bar is, between marks that stand at uneven distances.
  static float ProgressOf(int32 stars, const std::vector<int32>& points);

  std::vector<Handle<SevenDayTag>> dayTags;
  Handle<SceneObject> daySelect;  // lies over the chosen one
  Handle<Label> daySelectLabel;
  Handle<SevenDayTask> questPrefab;
  Handle<Grid> questGrid;
  Handle<ScrollView> questScrollView;
  Handle<SevenDayChest> chestPrefab;
  Handle<Grid> chestGrid;
  std::vector<Handle<Label>> progressPointNumber;
  Handle<Label> progressValue, eventCountDown, eventCurrent;
  Handle<Sprite> progressBarLight, progressDisplay, spTitle;
  Handle<SceneObject> progressDisplayTexture, traSpineParent;

 private:
  void Refresh();
  void ShowDays();  // also when midnight brings another
  void DayTagInit();
  void SelectDayTag(int32 day);
  void SetDaySelectState(int32 day);
  void DisplayTasks(const std::vector<int32>& quests);
  void ChestsInit();
  void InitChest(SevenDayChest& chest);
  void UpdateProgress();
  void UpdateChest(SevenDayChest& chest);
  int64 RemainingSeconds() const;
  Routine TimeCounter();

  std::vector<Handle<SevenDayTask>> questList;
  std::vector<Handle<SevenDayChest>> chestList;
  std::vector<int32> progressPoint;  // stars for each chest
  int32 lastDayTag = -1;
};
