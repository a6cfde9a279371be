#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/MsgConst.h"
#include "engine/scene/Maths.h"
#include "ui/Screen.h"

class LevelProperty;
class LevelSelectControl;

// The way from the city into a level: the chapters, their levels, and what awaits the hero there.
class LevelSelectPanel final : public Screen<LevelSelectControl> {
 public:
  static constexpr Color NormalColor{207 / 255.0f, 207 / 255.0f, 205 / 255.0f, 1};
  static constexpr Color WarningColor{232 / 255.0f, 47 / 255.0f, 33 / 255.0f, 1};
  static constexpr const char* TitleName = "WoldRegionName";  // with the chapter's number

  Ptr<Data::Instance> select_level;
  int32 rankLevel = 0;  // floor of a ranked level; 0: the plain one

  void OnLoadSuccess() override;
  void OpenLevelWithChapter(int32 chapterId);  // lists its levels and shows the first
  void OpenLevel(Ptr<Data::Instance> row);
  void EnterLevel(Ptr<Data::Instance> row);  // the same, if the role may play it
  void GoToLevel();
  void GoTONowChapter();
  void EnterInstanceRank();
  void BackMainScene();
  void backToMaincity();
  void UpdateRandomEvent() { NOT_SHOWN; }
  void UpdateHookRewards() { NOT_SHOWN; }

 private:
  void ShowTitle(int32 chapter);
  void SetLevelDesc();
  void CheckNewChapter();
  bool CheckBattleLevel();
  void ShowBattleLevelTips();
  int32 Required() const;

  bool levelUnlock = false;
  std::vector<Handle<LevelProperty>> levels;
};
