#pragma once
#include "Forward.h"
#include "data/TableEnums.h"
#include "ui/Screen.h"

class EndlessCloisterControl;
class EndlessCloisterFloor;
class RenderTexture;

// The endless cloister: a tower of floors that are fought one after another, for skills or for talents.
class EndlessCloisterScreen final : public Screen<EndlessCloisterControl> {
 public:
  static inline EndlessType EndlessTypeCur = EndlessType::skill;  // shown and fought
  static int32 RunsLeft();                                        // today, in this tower
  static bool IsSeasonOpen();                                     // of this tower
  static void ReportTime();                                       // of a won fight, for the season's ranking

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void Update() override;

  void UpdateVisbileFloorData(EndlessType endlessType, Action<> onComplete = nullptr);
  void BindFloorData(Handle<EndlessCloisterFloor> cell, int32 floor);
  bool IsHardModeOpen() const { return isHardModeOpen; }

  // ---- Into a fight
  static int32 TowerInstance();             // of this tower's floors
  static void ChooseTower(int32 instance);  // whose floors these are; another instance changes nothing
  static void EnterSelected();              // asks the server for the selected floor, in the instance to be entered
  void OnMsgECInstanceEnterRes();
  void OnEnterMysteryRoomReq(int32 floor);
  void OnMsgECMysteryRoomEnterRes();

  // ---- What it says of a floor, and of the season (FloorDetails.cpp)
  void ShowFirstDownItems(int32 floor);
  void RefreshFloorInfo(int32 floor);
  void RefreshFloorFastInfo(int32 floor);
  void RefreshFast(int32 floor);
  void RefreshSeasonInfo();
  void RefreshTimes();

 private:
  void AskForSeason() const;
  Routine AddFlooritem(int32 VisibleCount, Action<> onComplete);
  void OnClickClose();
  void ChangeTypeBtn();
  void ChangeTypeUIRefresh();
  void ShowUI();
  void OnClickStartFighting();
  void OnStartFightingReq();

  void OnSeason();
  void RankListBtnClick();
  void LoadMonster(int32 monID, int32 fourattribute);

  bool isHardModeOpen = false, isChanging_ = false;  // the second: the other tower is on its way
  int32 floorToAskFor_ = 0;                          // who was fastest there, once the season is known
  Handle<RoutineRun> listing_;
  Handle<SceneObject> monster;  // that the floor shows
  int32 boss_ = 0;              // the same, also while it loads
  Handle<RenderTexture> picture_;
};
