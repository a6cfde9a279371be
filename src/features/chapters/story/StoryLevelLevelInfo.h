/*
 * Declares the panel beside the chapter map as two components that work on one object: one holds
 * the widgets, the other fills them. StoryLevelScreen2 adds the second to the object of its
 * LevelInfo and then opens a view (a level, one chest, the chest preview or a sweep result)
 * through the matching public update call.
 */
#pragma once
#include <string>

#include "Forward.h"
#include "engine/ui/Widgets.h"

int32 Brought(int32 amount);  // of what a level gives: more in harder worlds

class StoryLevelLevelInfoControl final : public Component {
 public:
  Handle<Button> btnClose;

  Handle<SceneObject> goMessage;  // a level
  Handle<Label> lbName, lbType, lbChapterIndex, lbChapterName, lbGetGoldNum, lbGetExpNum, lbEnergy, lbRoleLevel;
  Handle<Label> lbLimitTime, lbBattleScore, lbChallengeTimes, lbDesc, lbSweepTickets;
  std::vector<Handle<Label>> lbStartNeeds;  // for each of its stars
  Handle<Grid> gdItemDrop;
  Handle<ScrollView> scrollItemDrop;
  Handle<Sprite> spArrow;
  Handle<Button> btnFight, btnSweep, btnSweepTen, btnReset;
  Handle<SceneObject> LevelSelectRole;
  Handle<Button> btnSeleclFemale, btnSeleclMale, btnCloseSelect;

  Handle<SceneObject> goReward;  // a chest
  Handle<Label> lbStarNum;
  Handle<Grid> gdChestPrize;
  Handle<Sprite> spChestArrow;
  Handle<Button> btnGet;

  Handle<SceneObject> goRewardPreview;  // all chests
  Handle<SceneObject> goReward1, goReward2, goReward3;
  Handle<Label> lbStartNum1, lbStartNum2, lbStartNum3;
  Handle<Grid> gdPrize1, gdPrize2, gdPrize3;

  Handle<SceneObject> goSweep;  // what a sweep has brought
  Handle<Label> lbExp, lbGold, lbLeftSweepTickets, lbSweeping;
  Handle<Grid> gdSweepPrize;
  Handle<Sprite> spSweepArrow;
  Handle<Button> btnKeepSweep, btnSweepAgain, btnSweepTenAgain;
  void Fields(FieldList& f) override;
};

// Beside the map: a level, the chests of the chapter, or the result of a sweep.
class StoryLevelLevelInfoPanel final : public Component {
 public:
  // Can be handed 0 by StoryLevelScreen2::OnClickMaskId, which passes its argument on unchanged
  // and takes 0 for no level.
  void UpdateInfoByLevelInfo(int32 instId);
  void UpdateInfoByChestPreview(int32 chapterId);
  void UpdateInfoByOpenChest(int32 chapterId, int32 chapterType);  // 1 low, 2 middle, 3 high
  void UpdateInfoByInstanceSweepRes(Shared<Proto::CS::InstanceSweepRes> reply);
  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  // Dereferences what Get finds without a check, so the control has to be there before this panel
  // is used.
  StoryLevelLevelInfoControl& Control() const { return *Get<StoryLevelLevelInfoControl>(); }
  void ShowView(Handle<SceneObject> view);
  void ShowNumbers(const Data::Instance& row);
  void ShowDrops(const Data::Instance& row);
  int32 setItemGrid(const std::string& content, Handle<Grid> grid);
  void OnClickClose();

  void OnClickFight();
  void GoIntoLevel();
  void EnterThroughCity();
  void OnCityIsReady();
  void ComeBack();

  void Sweep(int32 count);
  void OnClickReset();
  void OnClickGet();
  void ShowTickets();
  // Takes the Shared by value, so the reply stays alive while the routine waits, even after the
  // handler that passed it has returned.
  Routine UpdateSweepResult(Shared<Proto::CS::InstanceSweepRes> reply);
  Routine UpdateSweepResultTip();

  // The ids start at 0, before a level or chapter was shown. The chest type starts at 1, the low
  // chest, because its range is 1 to 3.
  int32 mChapterId = 0, mInstId = 0, mChestType = 1;
  bool bSweepEnd = true;
};
