/*
 * Declares the widgets of two season windows, the ranking of the last season and the bosses of the
 * new one. As in other controls, Fields pairs each handle with its stored name. The bosses are
 * components of their own, which carry their type with them, so the window holds just a list of
 * them.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/ranks/RankRows.h"
#include "lang/NamedEnum.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/UITab.h"

class TeamBattleLastSeasonRankControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnMask;
  Handle<Label> lbSeasonTime, lbMyRank, lbLevel, lbName;
  Handle<UITabButton> tabButtonTemplate;  // with its caption on "Text"
  Handle<RankDetailItem> rankItemTemplate;
  Handle<Grid> tabGrid, rankGrid, rewardGrid;
  Handle<Sprite> spHeadshot, spHeadframe, spLvFrame;  // the player's own
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnMask", btnMask)("lbSeasonTime", lbSeasonTime)("tabButtonTemplate", tabButtonTemplate);
    f("tabGrid", tabGrid)("rankGrid", rankGrid)("rankItemTemplate", rankItemTemplate)("lbMyRank", lbMyRank);
    f("rewardGrid", rewardGrid)("spHeadshot", spHeadshot)("spHeadframe", spHeadframe)("spLvFrame", spLvFrame);
    f("lbLevel", lbLevel)("lbName", lbName);
  }
};

// A boss of the new season, whose picture shows if he can be fought.
class TeamBattleNewSeasonBoss final : public Component {
 public:
  int32 instanceType = 0;  // his, a Proto::CS::TeamBattleInstanceType
  Handle<TextureWidget> showBossPic;
  // This is a plain Component and not a UIControlBase, so there are no pairs of a base control to
  // add first.
  void Fields(FieldList& f) override { f("instanceType", instanceType)("showBossPic", showBossPic); }
};

class TeamBattleNewSeasonControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnCloseMask;
  Handle<Sprite> spTitle;
  Handle<Label> lbSeasonTime;
  // Each entry tells by its instanceType which boss it stands for, so code can match on that and
  // need not rely on the order of the list.
  std::vector<Handle<TeamBattleNewSeasonBoss>> seasonBoss;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnCloseMask", btnCloseMask)("spTitle", spTitle)("lbSeasonTime", lbSeasonTime);
    f("seasonBoss", seasonBoss, 3);
  }
};
