/*
 * Holds the widgets of the ranked waiting room and names them in Fields; InstanceRankRoomScreen
 * fills them and binds their clicks.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/rooms/GameInviteControl.h"
#include "features/rooms/RoomMemberMenu.h"
#include "features/rooms/RoomerInfoItem.h"
#include "ui/UIControlBase.h"

class InstanceRankRoomScreenControl final : public UIControlBase {
 public:
  // The floor
  Handle<Sprite2D> spBossDraw;
  Handle<Label> lbBossTitle, lbBossLevel, lbBossEntry;
  // The two roots are hidden as a whole when the floor has no boss entry or no row of rewards.
  Handle<SceneObject> BossEntryRoot, PassLevelRewardRoot, btnTips;
  Handle<Grid> PassLevelRewardGrid;

  // Who plays
  Handle<RoomerInfoItem> roomerInfoPrefab;
  Handle<SceneObject> teamList, tenTeamList;  // for up to five, or more
  Handle<Grid> grid;
  Handle<SceneObject> btnReadly;
  Handle<Label> lbReadly, costLabel;
  Handle<Sprite> costIcon;
  Handle<RoomMemberMenu> playerInfoPanel;

  // Its start has to be local position zero, because the screen compares with that to tell whether
  // the invitations are in.
  Handle<PositionTween> rightMenuTweener;  // the invitations are in at its start
  Handle<GameInviteControl> inviteMenu;
  Handle<SceneObject> btnCloseInviteMask;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spBossDraw", spBossDraw)("lbBossTitle", lbBossTitle)("lbBossLevel", lbBossLevel)("lbBossEntry", lbBossEntry);
    f("BossEntryRoot", BossEntryRoot)("PassLevelRewardRoot", PassLevelRewardRoot)("btnTips", btnTips);
    f("PassLevelRewardGrid", PassLevelRewardGrid)("roomerInfoPrefab", roomerInfoPrefab)("teamList", teamList);
    // tenTeamList alone is Optional, so this is the one handle here that a layout may lack.
    f("tenTeamList", tenTeamList, Optional)("grid", grid)("btnReadly", btnReadly)("lbReadly", lbReadly);
    f("costLabel", costLabel)("costIcon", costIcon)("playerInfoPanel", playerInfoPanel);
    f("rightMenuTweener", rightMenuTweener)("inviteMenu", inviteMenu)("btnCloseInviteMask", btnCloseInviteMask);
  }
};
