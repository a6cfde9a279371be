#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "engine/scene/Maths.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class ChapterTabItem;
class DropItemInfo;
class Grid;
class LevelProperty;
class LevelSelectControl;
class LevelSelectWorldBtn;
class WorldWheel;
class WorldmapControl;

// The way from the city into a level. It lies over the world map: worlds, their chapters, the levels of a chapter, and
// what awaits the hero there.
class LevelSelectPanel final : public Screen<LevelSelectControl> {
 public:
  // Of an advised power: ShowAdvisedPower. All else that is short has kWarning (data/QualityColors.h).
  static constexpr Color NormalColor{207 / 255.0f, 207 / 255.0f, 205 / 255.0f, 1};
  static constexpr Color WarningColor{232 / 255.0f, 47 / 255.0f, 33 / 255.0f, 1};
  static constexpr const char* TitleName = "WoldRegionName";  // alone, or with the chapter's number
  static constexpr const char* instanceRankRuleId = "13";     // a help text: the rules of floors

  static Handle<WorldmapControl> wmc();
  Ptr<Data::Instance> select_level;
  bool inLevel = false;   // it is shown
  bool isChange = false;  // one world turns into another
  int32 rankLevel = 0;    // floor of the level; 0: the plain one

  void OnLoadSuccess() override;
  void OnClose() override;
  void FitScreen() override;
  void CloseToCity() override;
  void OpenLevelWithChapter(int32 chapterId);  // lists its levels and shows the first
  void OpenLevel(Ptr<Data::Instance> row);
  void BackMainScene(Handle<SceneObject> clicked);
  void ShowGuideMask(bool show);

  // ---- Into it (LevelEntry.cpp)
  void EnterLevel(Ptr<Data::Instance> row);  // shows it, if the role may play it
  void GoToLevel();
  void EnterInstanceRank();
  void OnLetIn();  // into a level: the map falls silent
  void GoTONowChapter();
  void gotoNowChapter(int32 chapter, Ptr<Data::Instance> next);

  // ---- What awaits the hero (LevelDetails.cpp)
  void SetLevelDesc();
  void OnPowerChange();
  void SetChaosPanel(bool chaos);
  void ShowTips();

  // ---- Worlds (WorldChange.cpp)
  void CheckWorldChange();
  void toWorldChange(int32 difficulty, Action<> next);
  Routine WorldChangeAni();

  // ---- Floors (RankedLevels.cpp)
  void ShowSelectPanel();
  void ShowInstanceRankPanel();
  void ChoseRankLevel();
  void BackSelectLevel(Handle<SceneObject> clicked);
  void ChangeRankLevel(int32 step);
  void ClickRankLevelChangeAdd();
  void ClickRankLevelChangeSub();
  void ShowRankPanel();
  void CreaterRoom();
  void GoToInstanceRankLevel();

  // ---- Chapters and what happens in them (ChapterStrip.cpp)
  void UpdateChapterTab();
  void ShowChapterTab(bool show, Action<> next);
  Handle<ChapterTabItem> GetChapterTabById(int32 chapter);  // if it is shown
  void UpdateHookRewards();
  void UpdateRandomEvent();
  static constexpr int32 kRingOfChaos = 13865103;          // the tutorial's part about it
  static bool IsGuidedToChaos(const Data::Instance& row);  // the one level that the tutorial shows
  static bool OffersFloors(const Data::Instance& row);     // once it has been passed
  void ShowHookRewardsView(bool show);
  void ShowEventIconEff(Handle<SceneObject> parent);
  void ShowHookRewardsEff(Handle<SceneObject> parent);
  void ShowHookRewardsGuideEff(Handle<SceneObject> parent);

 private:
  using Placed = void (LevelSelectPanel::*)(Handle<SceneObject> parent);

  void BindButtons();
  void ShowTitle(const std::string& chapter);  // its number, or nothing for the world
  void FitPictures();
  void CheckMap();
  void CheckNewChapter();
  void SeeAllWorldMap();
  void sumbitSelectedChapter();
  void OnClickChapterLevel(Handle<LevelProperty> level);
  void RefleshLevelListState();
  void Choose(Ptr<Data::Instance> row);
  bool IsChaosLevel(
      const Data::Instance& row) const;  // the server has put an event there, or the tutorial has led there
  void Sleep();

  void EnterOrAsk();
  int32 Required() const;

  void ShowBoss();
  void ShowProfile(const std::vector<float>& values);
  void ShowAttributes(Handle<Grid> grid, const std::string& types);
  void SetReward();

  void InitWorldChange();
  void SetChange(bool change);
  struct WorldTurn;
  void EndWorldChange();
  void OnClickWorldChange(Handle<LevelSelectWorldBtn> world);

  void BeginFloors();
  Routine delayShowInstanceRankPanel();
  void StopFloors();
  int32 CenteredFloor() const;
  void SetSlide(float seconds);
  void OnCenterRankChange();
  void SetInstanceRankDesc();

  void InitChapterTab();
  void OnClickChapterTabShow();
  std::vector<Handle<ChapterTabItem>> ShownTabs() const;
  void ToShowWorldRandomEvent();
  void toShowWorldRandomEvent();
  Routine ShowWorldRandomEvent();
  void ShowHookOutput(int32 chapter);
  void OnClickHookRewardsViewSure();
  void OnClickHookRewardsViewClose(Handle<SceneObject> clicked);
  void Place(Handle<SceneObject>& asset, const char* path, Handle<SceneObject> parent, Placed place);
  void showEventIconEff(Handle<SceneObject> parent);
  void showHookRewardsEff(Handle<SceneObject> parent);
  void showHookRewardsGuideEff(Handle<SceneObject> parent);

  Held<HideCity> city_{true};
  bool levelUnlock = false, levelLvLimit = false;
  bool isChaos = false;
  std::string pre_instance_tips;  // why it is locked
  std::vector<Handle<LevelProperty>> levels;
  std::vector<Handle<DropItemInfo>> dropItemInfos;
  Handle<WorldWheel> wheel_;
  int32 change_ = 0;  // of worlds: the latest
  Action<> afterChange_;
  bool isShowInstacneRank = false;  // the floors came by themselves, with a title of their own
  bool isShowSelect = false;        // they are there
  Handle<RoutineRun> floors_;
  bool chapterTabShow = false;
  Handle<RoutineRun> showWorldRandomEvent;
  Handle<SceneObject> eventIconEff, hookRewardsEff, hookRewardsGuideEff;  // to copy from, once loaded
};
