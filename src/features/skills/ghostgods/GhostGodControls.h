/*
 * Ties the widgets of the ghost god screen to fields that the page and card classes write to. Each
 * control overrides Fields, calls the base first and then pairs a name with a member, so a new
 * widget needs both the member and its line there. Names marked Optional may be missing from a
 * layout. The controls nest: the screen holds the two pages, and these hold the controls of their
 * cards, places and skill.
 */
#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/OneAttribute.h"
#include "ui/widgets/lists/CustomScrollView.h"

// Serves both the cards in the book's ring and the single card on the information page. As the
// layouts differ, all but the illustration is optional, and GhostGodCard tests the frames and the
// tween before it touches them.
class GhostGodCardControl final : public UIControlBase {
 public:
  Handle<Sprite> SpIllustrated, SpIcon, SpIconBg, SpBox, SpNameBg;
  // SpUsingFlag stays on while the ghost has a position; GoUsingEff is shown for one second after
  // it is put to use. The two red points carry the same news, one for a chosen card and one for
  // the rest, so at most one is on.
  Handle<SceneObject> SpUsingFlag, GoUsingEff, SpRedPoint, SpRedPointSelected;
  // LbToActive shows only on a ghost that the role lacks but can have now.
  Handle<Label> LbToActive, LbName, LbLevel;
  Handle<DragObject> DragItem;  // absent for a card that stands alone
  Handle<Tween> TweenSelect;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("SpIllustrated", SpIllustrated)("SpIcon", SpIcon, Optional)("SpIconBg", SpIconBg, Optional);
    f("SpBox", SpBox, Optional)("SpNameBg", SpNameBg, Optional)("SpUsingFlag", SpUsingFlag, Optional);
    f("GoUsingEff", GoUsingEff, Optional)("SpRedPoint", SpRedPoint, Optional);
    f("SpRedPointSelected", SpRedPointSelected, Optional)("LbToActive", LbToActive, Optional);
    f("LbName", LbName, Optional)("LbLevel", LbLevel, Optional)("DragItem", DragItem, Optional);
    f("TweenSelect", TweenSelect, Optional);
  }
};

class GhostGodBookControl final : public UIControlBase {
 public:
  // Shown only while the chosen ghost is owned and not in use.
  Handle<SceneObject> BtnUse;
  // Filled by fillAmount from 0 to 1, as a share of the fully grown value.
  Handle<Sprite> SliderAttrHurt, SliderAttrResis;
  Handle<Label> LbAttrHurt, LbAttrResis, LbAttrHurtTitle, LbAttrResisTitle;
  // Totals over all owned ghosts, unlike the labels above, which speak of the chosen one.
  Handle<Label> LbMainAttrAttack, LbMainAttrDefense, LbMainAttrHp;
  // The order here becomes that of the cards, and so the number that picks a card in the scroll
  // view.
  std::vector<Handle<GhostGodCardControl>> GAGItemControls;  // a place for each ghost god of a job
  Handle<CustomScrollView> CardsCScrollView;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("BtnUse", BtnUse)("SliderAttrHurt", SliderAttrHurt)("SliderAttrResis", SliderAttrResis)("LbAttrHurt", LbAttrHurt);
    f("LbAttrResis", LbAttrResis)("LbAttrHurtTitle", LbAttrHurtTitle)("LbAttrResisTitle", LbAttrResisTitle);
    f("LbMainAttrAttack", LbMainAttrAttack)("LbMainAttrDefense", LbMainAttrDefense)("LbMainAttrHp", LbMainAttrHp);
    f("GAGItemControls", GAGItemControls, 5)("CardsCScrollView", CardsCScrollView);
  }
};

// A place on the disk.
class GhostGodItemControl final : public UIControlBase {
 public:
  Handle<Sprite> SpIcon, SpIconBg, SpBgLight;
  // Optional, so code that uses it must allow for a place without it.
  Handle<Animator> AnimSelectEff;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("SpIcon", SpIcon)("SpIconBg", SpIconBg)("SpBgLight", SpBgLight)("AnimSelectEff", AnimSelectEff, Optional);
  }
};

// The skill of the ghost on the information page; it keeps its former content when the tables have
// no skill for the ghost.
class GhostGodSkillItemControl final : public UIControlBase {
 public:
  Handle<Sprite> spIcon;
  Handle<Label> lbName, lbDescription, lbLevel;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spIcon", spIcon)("lbName", lbName)("lbDescription", lbDescription)("lbLevel", lbLevel);
  }
};

class GhostGodInformationControl final : public UIControlBase {
 public:
  Handle<SceneObject> BtnClose, BtnLeftArrow, BtnRightArrow;
  // Each row shows the present value, the gain of the next level and the share of the fully grown
  // value.
  Handle<OneAttribute> MainAttrAttackControl, MainAttrDefenseControl, MainAttrHpControl;
  Handle<OneAttribute> AttrHurtControl, AttrResisControl, SkillHurtControl;
  Handle<GhostGodSkillItemControl> SkillControl;
  // Switched on together with SkillHurtControl, for job 1001 alone.
  Handle<SceneObject> SkillcdControl;
  Handle<Label> CdTime, lbStoneNum, LbLevelUp, LbLevelUpNotEnough;
  // Three states of one spot: at most one is visible, and none for a ghost that the role lacks.
  Handle<SceneObject> GoLevelUpMax, BtnLevelUp, GoLevelNotEnough;
  std::vector<Handle<SceneObject>> goLecelUpEffs;  // by property
  // A GhostGodCard is added to its object when the page first shows a ghost.
  Handle<GhostGodCardControl> SelectCardControl;
  // The disk
  std::vector<Handle<GhostGodItemControl>> GAGItemControls;
  // Turned about z to move the disk; its place on the display is the middle that a drag goes
  // round.
  Handle<SceneObject> RotationCenter;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("BtnClose", BtnClose)("BtnLeftArrow", BtnLeftArrow)("BtnRightArrow", BtnRightArrow);
    f("MainAttrAttackControl", MainAttrAttackControl)("MainAttrDefenseControl", MainAttrDefenseControl);
    f("MainAttrHpControl", MainAttrHpControl)("AttrHurtControl", AttrHurtControl);
    f("AttrResisControl", AttrResisControl)("SkillHurtControl", SkillHurtControl)("SkillControl", SkillControl);
    f("SkillcdControl", SkillcdControl)("CdTime", CdTime)("lbStoneNum", lbStoneNum)("LbLevelUp", LbLevelUp);
    f("LbLevelUpNotEnough", LbLevelUpNotEnough)("GoLevelUpMax", GoLevelUpMax)("BtnLevelUp", BtnLevelUp);
    f("GoLevelNotEnough", GoLevelNotEnough)("goLecelUpEffs", goLecelUpEffs, 5)("SelectCardControl", SelectCardControl);
    f("GAGItemControls", GAGItemControls, 5)("RotationCenter", RotationCenter);
  }
};

// The root of the names: both pages with their own controls, and the labels bound at the level of
// the screen.
class GhostGodScreenControl final : public UIControlBase {
 public:
  Handle<GhostGodBookControl> BookPage;
  Handle<GhostGodInformationControl> InfoPage;
  Handle<SceneObject> btnClose;
  Handle<Label> lbBtnUse, lbBookAddition, lbBookAttack, lbBookDefense, lbBookHp;
  Handle<Label> lbInfoGhostTitle, lbInfoAddition, lbInfoUsedAddition, lbInfoSkill, lbInfoSkillHurt, lbInfoSkillCD;
  Handle<Label> lbInfoBtnStrengthen, lbInfoContStrengthen, lbInfoLevelMax;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("BookPage", BookPage)("InfoPage", InfoPage)("btnClose", btnClose)("lbBtnUse", lbBtnUse);
    f("lbBookAddition", lbBookAddition)("lbBookAttack", lbBookAttack)("lbBookDefense", lbBookDefense);
    f("lbBookHp", lbBookHp)("lbInfoGhostTitle", lbInfoGhostTitle)("lbInfoAddition", lbInfoAddition);
    f("lbInfoUsedAddition", lbInfoUsedAddition)("lbInfoSkill", lbInfoSkill)("lbInfoSkillHurt", lbInfoSkillHurt);
    f("lbInfoSkillCD", lbInfoSkillCD)("lbInfoBtnStrengthen", lbInfoBtnStrengthen);
    f("lbInfoContStrengthen", lbInfoContStrengthen)("lbInfoLevelMax", lbInfoLevelMax);
  }
};
