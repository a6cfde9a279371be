#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class TeamBattleInstanceInfoControl;

// The chosen instance: its boss, a difficulty and what that gives. From here the player makes a room or looks for one.
class TeamBattleInstanceInfoScreen final : public Screen<TeamBattleInstanceInfoControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;
  void OnInstances();          // the store has them anew
  static int32 RewardsLeft();  // today, in all nests of this kind

 private:
  void InitDifficulties();
  void OnClickSelectDiff(int32 index);
  void SetReward();
  void ShowCounts();
  void ShowBossBaseInfo();
  bool IsLevelTooLow() const;  // and says so
  void OnClickCreateRoomWithTips();
  void OnClickCreateRoom();
  void OnClickOpenLobbyScreen();
  void OnClickClose();
  void SetComponentForPCVersion();

  Ptr<Data::Instance> selectInstance;
  int32 selectDiff = -1;  // among the buttons
};
