#pragma once
#include "ui/UIControlBase.h"

class Grid;
class Label;
class NetworkUserData;
class RoomerInfoItem;
class Sprite;

// What can be done with another member of the room: see his profile, ask him for friendship, send him away.
class RoomMemberMenu final : public UIControlBase {
 public:
  void Init();  // binds its entries
  // A click on a card's info area. Nothing comes for the player's own one, nor where nobody sits.
  void Open(Handle<SceneObject> infoArea);
  void Close();  // without a sound

  int32 hostHeight = 340, guestHeight = 278;     // only the host can send members away
  Handle<SceneObject> hidden;                    // while a profile is shown
  Action<Handle<RoomerInfoItem>> onRemoveRobot;  // who isn't in the relay room
  Handle<RoomerInfoItem> selectRoomerInfoItem;   // opened last

  static void Remove(Handle<NetworkUserData> member);  // host only: he is told, and gone half a second later

  Handle<Sprite> spPlayerInfoBG;  // moves to the card
  Handle<Grid> entries;           // the name and what can be done, in its middle
  Handle<SceneObject> uiMask;
  Handle<Label> lbPlayerName, lbCheckPlayerInfo, lbAddFriend, lbRemoveRoomer;
  void Fields(FieldList& f) override;
  void Update() override;  // closes once he has left

 private:
  uint64 role_ = 0;  // for whom it has opened: he may have left by now, and somebody else sit there
  void OnClickClose();
  void OnClickCheckPlayerInfo();
  void OnClickAddFriend();
  void OnClickRemoveRoomer();
};
