/*
 * Holds the widgets of the duel room, which PvpRoomScreen reaches through its control pointer.
 * Fields pairs each member with a name, so a new widget needs both a member and an entry there.
 * The logic that shows, hides and binds them is in the screen.
 */
#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/GameInviteControl.h"
#include "features/rooms/RoomMemberMenu.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/versus/team/TeamBattleInviteFriendItem.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class PvpRoomScreenControl final : public UIControlBase {
 public:
  // The second one, index 1, is where a mirror is seated.
  std::vector<Handle<RoomerInfoItem>> teamBattleRoomItems;  // the seats
  // lbHostStarts is for guests, who see it where the host has btnReadly.
  Handle<Label> lbRoomName, lbModeTitle, lbMode, lbReadly, lbHostStarts;
  Handle<SceneObject> btnReadly, btnClose, btnChat, btnSetting;

  Handle<GameInviteControl> goInvitePanel;  // a tween of its own moves it in
  // A click on either sends the invitations back.
  Handle<SceneObject> btnCloseInviteMask, clickBox;
  Handle<Toggle> toggleLately;  // players whose likeness can be fought
  Handle<Grid> gridRecommend;
  // The pattern for a row: one copy is added to gridRecommend for each mirror found.
  Handle<TeamBattleInviteFriendItem> ItemRecommend;

  Handle<RoomMemberMenu> playerInfoPanel;

  Handle<SceneObject> RoleModelPrefab, goRoleParent;  // the own hero, when no other screen shows him
  Handle<Camera> camera3D;
  Handle<TextureWidget> texture3d;
  Handle<DragObject> dragObject;
  Handle<Sprite2D> BG;
  Handle<SpriteAsset> bgTexture;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // The 2 is the number of seats, and the screen relies on it when it uses index 1.
    f("teamBattleRoomItems", teamBattleRoomItems, 2)("lbRoomName", lbRoomName)("lbModeTitle", lbModeTitle);
    f("lbMode", lbMode)("lbReadly", lbReadly)("btnReadly", btnReadly)("btnClose", btnClose)("btnChat", btnChat);
    f("btnSetting", btnSetting)("goInvitePanel", goInvitePanel)("btnCloseInviteMask", btnCloseInviteMask);
    f("clickBox", clickBox)("toggleLately", toggleLately)("gridRecommend", gridRecommend)("lbHostStarts", lbHostStarts);
    f("ItemRecommend", ItemRecommend)("playerInfoPanel", playerInfoPanel)("RoleModelPrefab", RoleModelPrefab);
    f("goRoleParent", goRoleParent)("camera3D", camera3D)("texture3d", texture3d)("dragObject", dragObject);
    // These two may be absent, so the screen tests both before it sets the background.
    f("BG", BG, Optional)("bgTexture", bgTexture, Optional);
  }
};
