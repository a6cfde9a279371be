#pragma once
#include <string>
#include <vector>

#include "ui/Screen.h"

class AttrGrowUpItem;
class RoleLevelUpScreenControl;
class SkillGrowUpItem;

// A new level, or top level: the bar of experience fills up, and what has grown is listed. It closes by itself.
class RoleLevelUpScreen final : public Screen<RoleLevelUpScreenControl> {
 public:
  static inline Handle<ScreenBase> shown;               // from when it is asked for
  static void SetPrevPanel(Handle<SceneObject> panel);  // above which it stands
  // Over a result, if the fight has brought a level.
  static void ShowAfterFight(Handle<SceneObject> result, int32 experience);
  static void ShowInCity();  // what hasn't been shown yet; elsewhere it waits
  void ShowLevelUpInFight(int32 experience);
  void ShowLevelUpInMainCity();

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void Begin(float closeTime);
  void SetPanelDepth();
  int32 NeedOf(int32 level) const;  // experience
  Routine AddNewExp(float closeTime);
  Routine ShowLevelUpEffect();
  Routine AutoCloseScreen(float closeTime);
  void ShowExp(int32 level, int32 exp, int32 need);
  void PlayEffect();
  void LevelUp();
  void LevelUpAttrShow();
  int32 GainedPoints() const;
  void SetUnlockSkill();

  static inline Handle<SceneObject> mPrevPanelRoot;
  bool isLevelUp = false;  // what has grown is listed
  bool isTopLvChange = false;
  Handle<RoutineRun> effect_, autoClose_;
  std::vector<Handle<AttrGrowUpItem>> infoGrowUpItemList;
  std::vector<Handle<SkillGrowUpItem>> skillGrowUpItemList;
};
