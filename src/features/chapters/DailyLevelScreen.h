#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class DailyLevelControl;
class LevelProperty;

// The levels of the day of one mode: which one, how hard, and into it.
class DailyLevelScreen final : public Screen<DailyLevelControl> {
 public:
  void OnLoadSuccess() override;
  void Update() override;
  void RefreshPanel(Ptr<Data::Instance> data, Handle<LevelProperty> property);  // one has been chosen

 private:
  void BuildList();
  Handle<LevelProperty> FirstChoice() const;
  void FillBackground();
  void SetLevel(const Data::Instance& row);
  void RefleshLevelState();
  void ShowBattleLevel();
  void SetReward();
  void OnClickBack();
  void OnGoToLevel();

  std::vector<Handle<LevelProperty>> levels;
  Handle<LevelProperty> select_level;
};
