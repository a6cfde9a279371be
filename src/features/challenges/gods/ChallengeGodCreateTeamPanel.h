#pragma once
#include <array>

#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class ChallengeGodFriendList;

class ChallengeGodCreateTeamControl final : public UIControlBase {
 public:
  struct Seat {
    Handle<Label> caption;  // none for the leader
    Handle<SceneObject> root;
    Handle<Sprite> head;
    Handle<Label> level, name;
  };
  Handle<SceneObject> goContainer;
  Handle<Button> btnBack, btnFriend, btnGuild, btnStranger, btnRefresh, btnStart, btnSendToChatRoom, btnStartMember;
  Seat me, left, right;
  Handle<SceneObject> goFriendList, goChat, goMatchingTips, goWaittingBattleStart;
  Handle<Button> btnKickLeft, btnKickLeftMask, btnKickRight, btnKickRightMask, btnHeaderLeft, btnHeaderRight;
  Handle<SceneObject> goBottomButtonsHost, goBottomButtonsMember;
  void Fields(FieldList& f) override;
};

// The room of a team that challenges a god: its leader, two seats, and whom to ask along. Each change shows with the
// next frame.
class ChallengeGodCreateTeamPanel final : public Component {
 public:
  enum class RoomMode { Normal, Hire };  // likenesses of other players can be hired

  void Show(bool isShow);
  void RefreshUI() { bNeedRefreshUI = true; }
  void SetRoomMode(RoomMode mode);
  void OnEnterBattleTrap();
  void OnEnterBattleFailed();

  void Start() override;
  void Update() override;

 private:
  void UpdateMemebersInfo();
  void Kick(uint64 role, Handle<Button> button);
  void OnClickBack();
  void OnClickStart();
  void OnClickSendToChatRoom();

  Handle<ChallengeGodCreateTeamControl> mControls;
  Handle<ChallengeGodFriendList> friends_;
  uint64 leftRolerId = 0, rightRolerId = 0;  // 0: the seat is free
  bool bShow = false, bNeedRefreshUI = false, isShowQuitDialog = false;
  RoomMode roomMode = RoomMode::Normal;
};
