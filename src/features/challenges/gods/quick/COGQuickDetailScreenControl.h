/*
 * Holds the widgets that the detail screen writes to, in three controls: the whole screen, a place
 * of the ranking and a soul core slot. Fields ties each member to a name, and the controls derived
 * from UIControlBase let the base register its own first.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/challenges/gods/ChallengeGodInstanceItemControl.h"
#include "features/challenges/gods/ChallengeGodLoadingTips.h"
#include "ui/UIControlBase.h"

// A place of the ranking.
class COGRankItemControl final : public UIControlBase {
 public:
  Handle<Sprite> bg, icon;
  Handle<Label> lbRank, lbName, lbTime;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("bg", bg)("lbRank", lbRank)("lbName", lbName)("lbTime", lbTime)("icon", icon);
  }
};

// One slot for a core of the level's preset; InitControl fills it or hides it.
class COGShowSoulCoreControl final : public Component {
 public:
  Handle<Sprite> bg;
  Handle<TextureWidget> icon;
  void Fields(FieldList& f) override { f("bg", bg)("icon", icon); }
};

class COGQuickDetailScreenControl final : public UIControlBase {
 public:
  Handle<ChallengeGodLoadingTipsControl> goLoading;
  Handle<Grid> rankGrid;
  // The template is hidden on load and only cloned for the list, while selfRankItem is filled in
  // place.
  Handle<COGRankItemControl> rankItemTemplate, selfRankItem;
  Handle<ChallengeGodInstanceItemControl> cogInstanceItem;
  Handle<Button> rankListBtn, EquipBtn, SkillBtn, challengeBtn;
  Handle<Label> lbQuickRank, lbDetails, lbStart;
  Handle<Sprite> icon;  // the role as it fights here, like the next ones
  Handle<Label> name_, level, job, warring;
  // May be longer than the preset's list of cores, as the slots left over are hidden.
  std::vector<Handle<COGShowSoulCoreControl>> ShowSoulCore;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("goLoading", goLoading)("rankGrid", rankGrid)("rankItemTemplate", rankItemTemplate);
    f("selfRankItem", selfRankItem)("cogInstanceItem", cogInstanceItem)("rankListBtn", rankListBtn);
    f("EquipBtn", EquipBtn)("SkillBtn", SkillBtn)("challengeBtn", challengeBtn)("lbQuickRank", lbQuickRank);
    f("lbDetails", lbDetails)("lbStart", lbStart)("icon", icon)("name_", name_)("level", level)("job", job);
    f("warring", warring)("ShowSoulCore", ShowSoulCore, 3);
  }
};
