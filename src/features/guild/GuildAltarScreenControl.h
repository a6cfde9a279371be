/*
 * Gathers the widgets of the altar screen and hands each of them, paired with a name, to the field
 * list. They fall into the log and one panel for each AltarState, besides a few that belong to
 * none of these.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildInfoPanel.h"
#include "ui/UIControlBase.h"

// Holds no state of the contest and decides nothing; GuildAltarScreen, which takes this class as
// its control, does both.
class GuildAltarScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnAltarLog;
  Handle<Label> lbAltarState;
  Handle<Sprite> spProgress;
  // What has happened
  Handle<SceneObject> goLogPanel, btnLogPanelClose;
  Handle<Grid> gridLogList;
  Handle<GuildDynamicItem> itemTemplate;
  Handle<Label> lbNoLogTip;
  // While the altar is nobody's
  Handle<SceneObject> goNeutralPanel, btnStartOccupy;
  Handle<Sprite> spMyGuildIcon, spEnemyGuildIcon;
  Handle<Label> lbMyGuildName, lbEnemyGuildName;
  // While two guilds fight for it
  Handle<SceneObject> goContendingPanel, btnHelpOccupy;
  Handle<Grid> gridMyGuildMemberList, gridEnemyGuildMemberList;
  // One for each side, as with the grids and the power labels, so that GuildAltarScreen::Side can
  // bundle a grid, a row and a label.
  Handle<PlayerInfoItem> selfItemTemp, enemyItemTemp;
  // The names ending in 2 and 3 are separate widgets, not aliases: a guild's icon or name has to
  // be set on the copy in the panel that is shown.
  Handle<Sprite> spMyGuildIcon2, spEnemyGuildIcon2;
  Handle<Label> lbMyGuildName2, lbMyGuildFightForce, lbEnemyGuildName2, lbEnemyGuildFightForce, lbRemainTime;
  // When a guild has won it
  Handle<SceneObject> goOccupiedPanel, goOccupyFinished;
  Handle<Sprite> spMyGuildIcon3, spEnemyGuildIcon3;
  Handle<Label> lbMyGuildName3, lbMyResult, lbEnemyGuildName3, lbEnemyResult;
  Handle<Label> lbSelfFirstDes, lbSelfMvpDes, lbEnemyFirstDes, lbEnemyMvpDes;
  Handle<PlayerInfoItem> selfFirstItem, selfMvpItem, enemyFirstItem, enemyMvpItem;

  // The base's fields go in first. A handle added above needs its pair here too, and the string
  // doesn't follow when a member is renamed. None is marked Optional, unlike panelEff of
  // GuildAltarSelfPanel.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("lbAltarState", lbAltarState)("btnAltarLog", btnAltarLog)("spProgress", spProgress);
    f("goLogPanel", goLogPanel)("btnLogPanelClose", btnLogPanelClose)("gridLogList", gridLogList);
    f("itemTemplate", itemTemplate)("lbNoLogTip", lbNoLogTip)("goNeutralPanel", goNeutralPanel);
    f("spMyGuildIcon", spMyGuildIcon)("lbMyGuildName", lbMyGuildName)("spEnemyGuildIcon", spEnemyGuildIcon);
    f("lbEnemyGuildName", lbEnemyGuildName)("btnStartOccupy", btnStartOccupy)("goContendingPanel", goContendingPanel);
    f("btnHelpOccupy", btnHelpOccupy)("gridMyGuildMemberList", gridMyGuildMemberList);
    f("gridEnemyGuildMemberList", gridEnemyGuildMemberList)("selfItemTemp", selfItemTemp);
    f("enemyItemTemp", enemyItemTemp)("spMyGuildIcon2", spMyGuildIcon2)("lbMyGuildName2", lbMyGuildName2);
    f("lbMyGuildFightForce", lbMyGuildFightForce)("spEnemyGuildIcon2", spEnemyGuildIcon2);
    f("lbEnemyGuildName2", lbEnemyGuildName2)("lbEnemyGuildFightForce", lbEnemyGuildFightForce);
    f("lbRemainTime", lbRemainTime)("goOccupiedPanel", goOccupiedPanel)("goOccupyFinished", goOccupyFinished);
    f("spMyGuildIcon3", spMyGuildIcon3)("lbMyGuildName3", lbMyGuildName3)("lbMyResult", lbMyResult);
    f("spEnemyGuildIcon3", spEnemyGuildIcon3)("lbEnemyGuildName3", lbEnemyGuildName3)("lbEnemyResult", lbEnemyResult);
    f("lbSelfFirstDes", lbSelfFirstDes)("selfFirstItem", selfFirstItem)("lbSelfMvpDes", lbSelfMvpDes);
    f("selfMvpItem", selfMvpItem)("lbEnemyFirstDes", lbEnemyFirstDes)("enemyFirstItem", enemyFirstItem);
    f("lbEnemyMvpDes", lbEnemyMvpDes)("enemyMvpItem", enemyMvpItem);
  }
};
