#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"

class LevelSelectPanel;

// A level on the map of its chapter. One of them stands for the rewards that the chapter gathers by itself.
class ChapterLevelMapItem final : public Component {
 public:
  int32 LevelId = 0;  // 0: the idle rewards
  Handle<Sprite> spLevelArea, spLevelBg;
  Handle<Collider> polygonCollider;  // that is tapped
  Handle<Label> lbLevelName, lbEnterLevel;
  Handle<Sprite> spDiffIcon;
  std::vector<Handle<Sprite>> spLevelEventPos;  // where the icon of an event may stand
  Handle<ScaleTween> tweenScale;                // as it is pressed
  Handle<PositionTween> tweenPosition;

  Ptr<Data::Instance> tInstData;
  bool isInstanceUnlock = false, isLvLimitUnlock = false, isChapterQuestUnlock = false;
  bool isUnlock() const { return isInstanceUnlock && isLvLimitUnlock && isChapterQuestUnlock; }
  bool isAbyssGrave = false, isGoldChest = false, isChaos = false;
  Proto::CS::RandomEventType eventTypeToShow{};

  void UpdateMapItem();
  void UpdateMapHook();
  void UpdateChapterEvent();
  void OnClickLevel();
  void OnClickEventIcon();

  void Awake() override;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  bool NoteChaos();
  void ShowName();
  void ShowEnterLevel();
  void AddEventPriority(Proto::CS::RandomEventType type);
};

// The map of a chapter, over the zoomed world map.
class ChapterLevelMap final : public Component {
 public:
  std::vector<Handle<ChapterLevelMapItem>> ChapterInstItems;
  Handle<ChapterLevelMapItem> ChapterInstHook;
  Handle<SceneObject> btnStars;  // to what its stars open, and to sweeps
  Handle<AlphaTween> chapterAlpha;
  Handle<Label> lbHookTime;
  Handle<Sprite> spHookIcon;
  int32 chapterId = 0;
  bool ishookOpen = false;  // it gathers rewards
  bool isChaos = false;
  Handle<SceneObject> hookRewardsEff, hookRewardsGuideEff;

  void UpdateMap();
  void UpdateRewards();
  void ClearRandomEventPos() { map_event_icon.clear(); }
  void AddRandomEventPos(Handle<SceneObject> pos) { map_event_icon.push_back(pos); }
  void ShowRandomEvent();
  void ShowHookRewardsEff(bool show);
  void ShowHookRewardsGuideEff(bool show);
  void ClickLevel(Handle<ChapterLevelMapItem> level);
  void OnClickOnhook();
  Ptr<Data::Instance> HookLevel() const { return tHookInst; }

  void Start() override;
  void OnEnable() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void ShowWaitingChests();
  Handle<LevelSelectPanel> Lsp();
  Routine PressLevel(Handle<ChapterLevelMapItem> level);
  Routine CountHookTime();
  void ShowHookTime();

  Handle<LevelSelectPanel> lsp;
  Handle<RoutineRun> clickLevel;  // while a level is pressed, others can't be
  Ptr<Data::Instance> tHookInst;  // that opens the idle rewards
  int32 hookQuestId = -1;
  int64 startTime = 0, hookTime = 0;  // s
  Handle<RoutineRun> hookTimer;
  std::vector<Handle<SceneObject>> map_event_icon;
};
