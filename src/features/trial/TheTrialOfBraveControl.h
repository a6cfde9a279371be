/*
 * Declares the widgets of the trial's lobby: the page before a room with the run and the season,
 * the part for a room of two, and the list from which a partner is invited. It holds no logic;
 * Fields ties each member to its name in the layout, and whoever fills the page works on these
 * handles.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/trial/TheTrialOfBraveFriendItem.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"

// Whom a partner for the trial is chosen from.
class InvitationPlayerList final : public Component {
 public:
  // Three sources to choose from, but only two grids below, so sources and grids don't match one
  // to one.
  Handle<Toggle> toggleFriend, toggleChannel, toggleLately;
  Handle<Grid> friendGrid, channelGrid;
  Handle<TheTrialOfBraveFriendItem> friendItem;  // to copy from
  Handle<SceneObject> uptip, lookupObj, lookupBtn;
  void Fields(FieldList& f) override {
    f("toggleFriend", toggleFriend)("toggleChannel", toggleChannel)("toggleLately", toggleLately);
    // Fields marked Optional may be missing from a layout; test them before use. The same holds
    // for the page below.
    f("friendGrid", friendGrid)("channelGrid", channelGrid)("friendItem", friendItem)("uptip", uptip, Optional);
    f("lookupObj", lookupObj, Optional)("lookupBtn", lookupBtn, Optional);
  }
};

// One control serves both states of the lobby, before a room and in one, so their widgets are
// bound together whichever is showing.
class TheTrialOfBraveControl final : public UIControlBase {
 public:
  Handle<Button> btnClose, btnRank, chatBtn, inroomBtn, btnEnter;

  // ---- Before a room: the run in progress, and the season
  Handle<SceneObject> home, archiveArea, noRun;
  Handle<Label> btnEnterLb, lbDiff, lbCurLevel, lbGold, monsterLevel, scoregetspeed, rankindex, rankindexscore;
  Handle<Label> rewardTimes, worldDiff;
  Handle<Sprite> spGold, worldDiffSp;
  Handle<DropItemInfo> itemNeed;
  Handle<Grid> awardGrid, diffawardGrid;

  // ---- In a room
  Handle<SceneObject> friendCheck;
  Handle<Button> friendOKBtn, friendCloseBtn, addItemBtn, prepareBtn, deletePlayer;
  Handle<Label> otherPlayerName, otherPlayerState, lb_prepare, tipName, tipDiff, tipWorlddiff;
  Handle<Sprite> tipWorlddiffSp;
  // A component with Fields of its own; its widgets are bound there and not in the list below.
  Handle<InvitationPlayerList> invitationPlayerList;

  // These three are optional, so a layout without a lobby panel still loads.
  Handle<Button> pvpCloseBtn, closebtnLobby;
  Handle<SceneObject> lobbyPanel;

  void Fields(FieldList& f) override {
    // The base's fields have to be added as well. A new member needs its entry here, or its handle
    // stays empty.
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnRank", btnRank)("chatBtn", chatBtn)("inroomBtn", inroomBtn)("btnEnter", btnEnter);
    f("home", home)("archiveArea", archiveArea)("btnEnterLb", btnEnterLb)("lbDiff", lbDiff)("lbCurLevel", lbCurLevel);
    f("lbGold", lbGold)("monsterLevel", monsterLevel)("scoregetspeed", scoregetspeed)("rankindex", rankindex);
    f("rankindexscore", rankindexscore)("rewardTimes", rewardTimes)("worldDiff", worldDiff)("spGold", spGold, Optional);
    f("worldDiffSp", worldDiffSp)("itemNeed", itemNeed)("awardGrid", awardGrid)("diffawardGrid", diffawardGrid);
    f("friendCheck", friendCheck)("friendOKBtn", friendOKBtn)("friendCloseBtn", friendCloseBtn);
    f("addItemBtn", addItemBtn)("prepareBtn", prepareBtn)("deletePlayer", deletePlayer);
    f("otherPlayerName", otherPlayerName)("otherPlayerState", otherPlayerState)("lb_prepare", lb_prepare);
    f("tipName", tipName)("tipDiff", tipDiff)("tipWorlddiff", tipWorlddiff)("tipWorlddiffSp", tipWorlddiffSp);
    f("invitationPlayerList", invitationPlayerList)("pvpCloseBtn", pvpCloseBtn, Optional);
    f("closebtnLobby", closebtnLobby, Optional)("lobbyPanel", lobbyPanel, Optional)("noRun", noRun, Optional);
  }
};
