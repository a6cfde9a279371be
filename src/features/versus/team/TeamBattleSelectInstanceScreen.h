#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Map.h"
#include "ui/Screen.h"
#include "ui/widgets/Cells.h"

class TeamBattleActiveInstItem;
class TeamBattleInstanceItem;
class TeamBattleSelectInstanceControl;
enum class TeamBattleInstType : int32;

// The instances that teams can fight in: those of the season's activity, and those of the story. A new season first
// shows how the last one ended.
class TeamBattleSelectInstanceScreen final : public Screen<TeamBattleSelectInstanceControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;
  void ShowInstances();  // those of the store

  void SetSelectActiveInstanceItem(Handle<TeamBattleActiveInstItem> item);
  // On to the choice of a difficulty, in place of this screen; or tells why not.
  static void EnterInstance(const Proto::CS::TeamBattleInstanceInfo& instance);
  static void OpenShop();
  static void OpenFameHall();

 private:
  void CheckSeason();
  void GetTeamBattleSeasonInfo();
  void GetTeamBattleLastSeasonInfo();
  void InitActiveInstanceList();
  void SetActiveChangeCount();
  void SelectTab(TeamBattleInstType type);
  void ShowInstanceListByType();
  void PlayTweener();
  void RefreshSelectEffect();
  void ShowTimeLeft();
  static bool EnterInstanceExcondition(int32 instanceType);
  static void CloseTeamBattleSelectScreen();
  void OnCliclStartInstance();
  void OnClickClose();

  Handle<TeamBattleActiveInstItem> selectActiveItem;
  Cells<TeamBattleActiveInstItem> activeItems;  // but for the first, which has its own place
  Cells<TeamBattleInstanceItem> plotItems;
  Map<int32, Handle<SceneObject>> bossAttributeDic;  // marks of the selected one, by its boss's attribute
};
