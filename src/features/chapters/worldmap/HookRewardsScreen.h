#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/Screen.h"
#include "ui/widgets/UITab.h"

class HookRewardsControl;
class HookRewardsScreen;
class ItemInfoControl;
class LevelSelectPanel;

// A difficulty in the list.
class HookChapterTabButton final : public Component {
 public:
  Handle<UITabButton> tabDiff;
  Handle<Label> lbDiff, lbSelectDiff;
  Handle<SceneObject> goChaos, goLock;
  int32 Diff() const { return diff; }
  void Init(int32 difficulty, bool isLock, bool isChaos, Handle<HookRewardsScreen> screen);
  void SetSelectEffect(Handle<SceneObject> effect);
  void Fields(FieldList& f) override;

 private:
  void SelectChapterTab();
  int32 diff = 0;
  Handle<HookRewardsScreen> hookScreen;
};

// A chapter below the chosen difficulty.
class HookSubTabButton final : public Component {
 public:
  Handle<UITabButton> tabChapter;
  Handle<Label> lbChapter, lbSelectChapter;
  Handle<SceneObject> upMask, downMask, goLock, goChaos;
  int32 Chapter() const { return chapter; }
  void Init(int32 chapterId, bool isLock, bool isChaos, Handle<HookRewardsScreen> screen);
  void Fields(FieldList& f) override;

 private:
  void SelectChapterTab();
  int32 chapter = 0;
  Handle<HookRewardsScreen> hookScreen;
};

// What a chapter brings in a day.
class HookReward final : public Component {
 public:
  Handle<Sprite> hookRewardIcon;
  Handle<Label> lbHookTime;
  void Init(int32 item, int32 number);
  void Fields(FieldList& f) override { f("hookRewardIcon", hookRewardIcon)("lbHookTime", lbHookTime); }

 private:
  void OnClickIcon();
  void OnCloseInfo();
  int32 itemId = 0;
  Handle<ItemInfoControl> itemInfo;
};

// The rewards that passed chapters have gathered while the player was away.
class HookRewardsScreen final : public Screen<HookRewardsControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;
  void SetMenuTabButton(Handle<HookChapterTabButton> tab);
  void SetSubTabButton(Handle<HookSubTabButton> tab);

 private:
  void InitData();
  void FindChaos();
  void InitAllHockReward();
  void InitTabButton();
  void ShowHookSubTabButtonList();
  void SortSubTabs(size_t count);
  void ShowSelectEffect();
  void ShowChapterHockRewards();
  void SetChapterHookLevel();
  void SetChapterHookRewardsTime();
  Routine CountHookTime();
  void OnClickGetHookReward();
  void OnClickQuestGo();
  int32 LockQuest(int32 difficulty, int32 chapterId) const;  // 0: it is open

  Ptr<Data::Instance> chaosInstance;  // holds all rewards back
  bool chapterLock = false;
  Map<int32, std::vector<int32>> passInstanceDic;  // chapters that gather something, by difficulty
  int32 diff = 1, chatpter = 0;
  Handle<LevelSelectPanel> lsp;
  Handle<HookChapterTabButton> selectTabButton;
  Handle<HookSubTabButton> selectSubTabButton;
  std::vector<Handle<HookReward>> hookRewards;
  std::vector<Handle<HookSubTabButton>> subTabButtonList;
  Map<int32, int32> chapterOrderDic;
  bool isInit = false;  // the first list of chapters has been shown
  Handle<SceneObject> selectEffect;
  int32 unlockQuestId = -1;
  Handle<RoutineRun> hookTimeCountCoro;
  int64 hookTime = 0;                          // s
  Map<int32, Map<int32, int32>> lockQuestDic;  // quests that still lock chapters, by difficulty and chapter
};
