/*
 * Declares the player list of the team room, with the controls of the list and of a row. Rows are
 * copies of a template, and the room mode decides which of their buttons show.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/challenges/gods/ChallengeGodCreateTeamPanel.h"
#include "lang/Map.h"
#include "ui/UIControlBase.h"

class ChallengeGodFriendItemControl final : public UIControlBase {
 public:
  Handle<Label> lbName, lbLV, lbConbatNumber, lbProfession;
  Handle<Button> btnInvite, btnHirePlayer;
  Handle<SceneObject> lbHaveHired;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbName", lbName)("lbLV", lbLV)("lbConbatNumber", lbConbatNumber)("lbProfession", lbProfession);
    f("btnInvite", btnInvite)("btnHirePlayer", btnHirePlayer)("lbHaveHired", lbHaveHired);
  }
};

class ChallengeGodFriendListControl final : public UIControlBase {
 public:
  Handle<Grid> gridPlayers;
  Handle<ChallengeGodFriendItemControl> goPlayerInfoTemplate;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("gridPlayers", gridPlayers)("goPlayerInfoTemplate", goPlayerInfoTemplate);
  }
};

// Whom a team's leader can ask along, or whose likeness he can hire.
class ChallengeGodFriendList final : public Component {
 public:
  enum class ShowFriendType { CommonFriend, GuildFriend, Strangers };
  using RoomMode = ChallengeGodCreateTeamPanel::RoomMode;

  // Doesn't ask for a rebuild: rows already there keep their buttons until the next Refresh.
  void SetRoomMode(RoomMode mode) { roomMode = mode; }
  void ShowTab(ShowFriendType type);
  void Refresh() { isUpdateItemInfo = true; }
  void Update() override;

 private:
  // A template because friends and strangers come as different types that offer the same getters.
  template <class Player>
  void AddPlayer(const Player& player);
  void OnClickInvitePlayer(uint64 role);
  // Static, since it needs the store and the role but nothing of the list.
  static void OnClickHirePlayer(uint64 role);

  Handle<ChallengeGodFriendListControl> mControls;
  ShowFriendType showFriendType = ShowFriendType::CommonFriend;
  RoomMode roomMode = RoomMode::Normal;
  // True from the start, so the first Update fills the list. ShowTab wouldn't do it for
  // CommonFriend, which already counts as the open tab.
  bool isUpdateItemInfo = true;
  Map<uint64, int64> inviteFriendsLog;  // when each was asked last, s of the server
};
