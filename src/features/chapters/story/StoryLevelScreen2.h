#pragma once
#include <optional>
#include <vector>

#include "Forward.h"
#include "audio/ScreenMusic.h"
#include "engine/scene/Maths.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class ChapterActivityOpenItem;
class StoryLevelChestRewardsPanel;
class StoryLevelLevelInfoPanel;
class StoryLevelLevelMarkPanel;
class StoryLevelScreen2Control;

// The story chapter by chapter, each on a map of its own: its levels with their stars, its chests, and what is open
// there for a while. The hero variant of chapter 1 is chapter 101.
class StoryLevelScreen2 final : public Screen<StoryLevelScreen2Control> {
 public:
  // ---- Wanted of the next opening or refresh; 0: nothing
  static inline int32 s_NeedOpenChapter = 0, s_NeedOpenLevelInfoId = 0, needOpenActivityId = 0;
  static void ShowChapter(int32 InstId, bool mark, Proto::CS::InstanceType InstType);  // that of the level
  static void ShowChapterOpenActivity(int32 instId, int32 activityId);
  // Once the player opens it. The map turns to a harder world that is meant, or to the first if the level is closed.
  static void ShowChapterFromTask(int32 instId, int32 world = 1);
  static void ClearShowChapter();
  static bool IsFirstEnterInstance(int32 instanceID);

  void OnLoadSuccess() override;
  void OnClose() override;
  void InitLanguage() override;
  void Refresh();
  void OnClickMaskId(int32 instId);  // a level is chosen; 0: none
  void onClickActivity(int32 activityId);
  void OnClickRewardPreview(int32 chapterId);
  void OnClickChapterChestByType(int32 chapterId, int32 chapterType);
  void OnClickGuideId(int32 instId);
  void HideStoryLevel(bool bHide);
  static void ComeBack();                         // after the server hasn't let the hero into the level that he went to
  bool IsJYInstAvailable(int32 chapterId) const;  // the hero variant
  void OnPressPanel(bool bPress);
  void OnDragPanel(Vector2 delta);

  // ---- Answers
  void HandlerSpaceInstanceEnterRes();
  void HandlerSpaceInstanceSweepRes(Shared<Proto::CS::InstanceSweepRes> reply);
  void HandlerSpaceInstanceOpenChestRes();

 private:
  static constexpr int32 kHeroChapters = 100;
  void ChooseChapter();
  void ShowMap(int32 chapter);
  void Turn(int32 by);
  void ShowKind(bool isHero);
  Routine OpenMap();
  Routine FlipMap();
  void UpdateLevelMask(int32 chapterId);
  void updateChapterActivity(int32 chapterId);
  void UpdateArrowState();
  void OnClickClose();

  Handle<StoryLevelLevelInfoPanel> mLvInfo;
  Handle<StoryLevelChestRewardsPanel> chests_;
  std::vector<Handle<StoryLevelLevelMarkPanel>> mLstLvMark;
  std::vector<Handle<ChapterActivityOpenItem>> mActivityOpenItems;
  int32 mCurrentChapterId = 0;
  std::optional<ScreenMusic> music_;
  Held<HideCity> city_;
  bool isHero_ = false;    // hero variants are shown
  bool bHaveDrag = false;  // this drag has turned the page
};
