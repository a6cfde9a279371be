#pragma once
#include "Forward.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class EndlessCloisterFightControl;
class EndlessMgr;
class EntityPlayerMain;
enum class MsgConst : int32;

// Over the fight controls on a floor of the endless cloister, and in its mystery rooms.
class EndlessCloisterFightScreen final : public Screen<EndlessCloisterFightControl> {
 public:
  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // it stays in use
  void OnClose() override;

  void HideFloor();        // its number makes room for what the victory brings
  void OnClickContinue();  // the next floor
  void OnClickExit();
  void OnClickReStart();
  void ShowChoosePanel(bool bShow);
  void ShowArriveNextFloorBtn(bool bShow);
  void ShowMysteryRoomEnterBtn(bool bShow);
  void UpdateFloorInfo(int32 floor);
  static void OnNotLetIn();  // to the floor that has been asked for

  // ---- The same scene for another floor
  void OnMsgNextFloor(int32 levelcfgId, int32 currentFloor);

  // ---- Mystery rooms (MysteryRoomFight.cpp)
  void OnClickMysteryRoom();
  void OnMsgECRoomEnter();
  void UpdateMysteryRoomInfo();
  void OnMsgECMysteryRoomEnterRes();  // whoever holds the room comes
  void OnFightFinished();

 private:
  Held<HoldJoystick> joystick_;  // once a mystery room is decided
  void OnMsgArriveNextFloor(const Message<MsgConst>& message);
  void GoToNextFloor();
  void PreloadMonsters();
  Routine PreloadFinish();

  void CreateOpponent(const Proto::Com::RoleSimplifyInfo& owner);
  void OnOpponentLoaded(Handle<SceneObject> place);
  Routine LeaveRoomLater();
  void LeaveRoom(bool isWon);
  void UpdateFightingInfo(int64 seconds);

  Handle<EntityPlayerMain> opponent;
  int32 mFloor = 0;
  Handle<EndlessMgr> endlessMgr;
};
