/*
 * Gathers the widgets of the team battle room in one object, so that the room's screen can reach
 * them as typed handles. There is no behaviour here beyond Fields, which pairs each handle with a
 * string and hands the pairs to a FieldList. The handles start out empty and nothing in the class
 * sets them otherwise, so they are of use only after that pass.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/rooms/GameInviteControl.h"
#include "features/rooms/QuickChatItem.h"
#include "features/rooms/RoomMemberMenu.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/versus/team/TeamBattleChatMessageItem.h"
#include "ui/UIControlBase.h"
#include "ui/bars/EntryShowPanel.h"

class TeamBattleRoomScreenControl final : public UIControlBase {
 public:
  // The boss
  Handle<PositionTween> bossTweener;
  Handle<Sprite2D> spBossDraw;
  Handle<SceneObject> BossInfoFrame;
  Handle<Label> lbBossTitle, lbBossLevel;
  Handle<EntryShowPanel> entryPanel;
  // Seats: one row, or two of five
  Handle<RoomerInfoItem> roomerInfoPrefab;
  Handle<SceneObject> teamList, tenTeamList;
  Handle<Grid> grid, tenGrid_1, tenGrid_2;
  Handle<Button> btnStartGame, btnQuickMatch, btnReadly;
  Handle<Label> lbReadly;
  Handle<RoomMemberMenu> playerInfoPanel;
  // Invitations, which come in from the side
  Handle<PositionTween> rightMenuTweener;
  Handle<SceneObject> btnCloseInviteMask;
  Handle<GameInviteControl> invitePanel;
  Handle<Button> btnChat, btnSetting;
  // Talk
  Handle<TableLayout> chatGrid;
  Handle<Grid> quickChatGrid;
  Handle<ScrollView> scrollViewPanel;
  Handle<InputField> iptChat;
  Handle<Button> btnChatSend, btnQuickChat;
  Handle<TeamBattleChatMessageItem> chatMessageItem;
  Handle<SceneObject> quickChatPanel, btnClosePhrases;
  Handle<QuickChatItem> quickChatItem;
  Handle<SceneObject> btnShieldMicrophone;  // in the menu of a member
  Handle<Button> btnMicrophone, btnTeamSound;
  Handle<SceneObject> enableMicrophone, disableMicrophone, enableSound, disableSound;

  // Each string must stay in step with the name under which the widget is stored, for it is passed
  // as plain text and the compiler can't check it. A handle that is declared above but has no pair
  // here stays empty. The base adds its own pairs first.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("bossTweener", bossTweener)("spBossDraw", spBossDraw)("BossInfoFrame", BossInfoFrame)("lbBossTitle", lbBossTitle);
    f("lbBossLevel", lbBossLevel)("entryPanel", entryPanel)("roomerInfoPrefab", roomerInfoPrefab);
    f("teamList", teamList)("tenTeamList", tenTeamList)("grid", grid)("tenGrid_1", tenGrid_1)("tenGrid_2", tenGrid_2);
    f("btnStartGame", btnStartGame)("btnQuickMatch", btnQuickMatch)("btnReadly", btnReadly)("lbReadly", lbReadly);
    f("playerInfoPanel", playerInfoPanel)("rightMenuTweener", rightMenuTweener);
    f("btnCloseInviteMask", btnCloseInviteMask)("invitePanel", invitePanel)("btnChat", btnChat);
    f("btnSetting", btnSetting)("chatGrid", chatGrid)("scrollViewPanel", scrollViewPanel)("iptChat", iptChat);
    f("btnChatSend", btnChatSend)("chatMessageItem", chatMessageItem)("btnQuickChat", btnQuickChat);
    f("quickChatPanel", quickChatPanel)("quickChatGrid", quickChatGrid)("quickChatItem", quickChatItem);
    // Of all the handles here, btnShieldMicrophone alone is marked Optional, so code that uses it
    // must be ready for an empty one.
    f("btnClosePhrases", btnClosePhrases)("btnShieldMicrophone", btnShieldMicrophone, Optional);
    f("btnMicrophone", btnMicrophone)("btnTeamSound", btnTeamSound);
    f("enableMicrophone", enableMicrophone)("disableMicrophone", disableMicrophone)("enableSound", enableSound);
    f("disableSound", disableSound);
  }
};
