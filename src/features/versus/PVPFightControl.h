/*
 * Binds the widgets of the duel's screen by name: the count-down, the clock, the cards of both
 * fighters and the hints. PVPFightScreen drives them all.
 */
#pragma once
#include "engine/ui/Tween.h"
#include "engine/ui/Widgets.h"
#include "features/versus/PVPFightScreen.h"
#include "ui/UIControlBase.h"

class PVPFightControl final : public UIControlBase {
 public:
  Handle<Sprite> PVP_HelpPanel;  // which attack beats which
  Handle<SceneObject> PVP_ButtonTip, PVP_BattleInfo;
  // PlaceMarks anchors these to the fight panel's buttons.
  Handle<Sprite> red_btn, blue_bun;  // at buttons of the fight controls
  // Visible from the start of CountDown until the fight begins.
  Handle<SceneObject> PVP_Ready, PVP_ReadyEff;
  Handle<Sprite> PVP_Ready_Num, PVP_Ready_Fight;
  Handle<Label> PVP_Session;
  // These cards get side 0, so they show neither attack nor defence; the upper ones below get the
  // real side.
  Handle<PVPBattleRoleItem> serverList, clientList;  // of the host and of his guest
  Handle<SceneObject> BattleUpInfo;
  Handle<PVPBattleRoleItem> upClientInfo, upServerInfo;
  Handle<Label> CurRoundTimeText, CurRoundText;
  Handle<AlphaTween> BlackWall;
  Handle<Sprite> clientCampPic, serverCampPic;
  // The label campTips is used twice: first for the task of the player's side, later for the
  // boss's arrival.
  Handle<Label> clientCampText, serverCampText, campTips;
  // There is one effect for both, hung on the card of whichever side is pressed.
  Handle<SceneObject> effUI;  // on who has to hurry

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("PVP_HelpPanel", PVP_HelpPanel)("PVP_ButtonTip", PVP_ButtonTip)("PVP_BattleInfo", PVP_BattleInfo);
    f("red_btn", red_btn)("blue_bun", blue_bun)("PVP_Ready", PVP_Ready)("PVP_ReadyEff", PVP_ReadyEff);
    f("PVP_Ready_Num", PVP_Ready_Num)("PVP_Ready_Fight", PVP_Ready_Fight)("PVP_Session", PVP_Session);
    f("serverList", serverList)("clientList", clientList)("BattleUpInfo", BattleUpInfo);
    f("upClientInfo", upClientInfo)("upServerInfo", upServerInfo);
    f("CurRoundTimeText", CurRoundTimeText)("CurRoundText", CurRoundText)("BlackWall", BlackWall);
    f("clientCampPic", clientCampPic)("clientCampText", clientCampText)("serverCampPic", serverCampPic);
    f("serverCampText", serverCampText)("campTips", campTips)("effUI", effUI);
  }
};
