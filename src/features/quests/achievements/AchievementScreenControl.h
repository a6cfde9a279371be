/*
 * Holds the handles to the widgets of the achievement screen and names them in Fields; what they
 * show is decided by the screen. The main control has two rings made of the same kind of card, one
 * for badges and one for achievements, and a list that filters the latter. Vectors kept by badge
 * go by position, with badge 1 at entry 0.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/lists/CustomScrollView.h"

// A badge, or an achievement.
class AchievementCardControl final : public UIControlBase {
 public:
  Handle<Sprite> AchievementBG, AchieveIcon, HookIcon, LevelIcon, Desbg, UImask;
  Handle<Label> AchName, AchLevel, Des, arcTitle, tips;
  // Optional for a card as such, but the screen sets handlers on it for each card of both rings
  // while loading, so those cards need one.
  Handle<DragObject> DragItem;
  Handle<ParticleSystem> ui_gag_up, ui_gag_up2;
  std::vector<Handle<Atlas>> uiatlas;  // of the kinds of badges

  // A handle declared above also needs its entry here, or the FieldList never learns of it.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("AchievementBG", AchievementBG)("AchieveIcon", AchieveIcon)("HookIcon", HookIcon)("LevelIcon", LevelIcon,
                                                                                        Optional);
    f("Desbg", Desbg, Optional)("UImask", UImask, Optional)("AchName", AchName)("AchLevel", AchLevel);
    f("Des", Des, Optional)("arcTitle", arcTitle, Optional)("tips", tips, Optional)("DragItem", DragItem, Optional);
    f("ui_gag_up", ui_gag_up, Optional)("ui_gag_up2", ui_gag_up2, Optional)("uiatlas", uiatlas, Optional);
  }
};

// All of a badge's achievements, those that are done, or those that aren't.
class AchievementTypeControl final : public UIControlBase {
 public:
  // Number not done, number done, number in all, and the choice now in force with its number.
  Handle<Label> lbCopperName, lbSilverame, lbGoldName, lbAllName;
  Handle<SceneObject> SpSelct;  // upside down while the list is open
  Handle<SceneObject> btnALLList, btnSilveList, btnGoldList, btnCopperList;
  // The entries for undone and done are hidden when their number is 0. A click on besideList
  // closes the list.
  Handle<SceneObject> copperObject, SliverObject, totalGrid, besideList;
  // Without it the screen simply shows or hides totalGrid.
  Handle<Tween> playTween;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbCopperName", lbCopperName)("lbSilverame", lbSilverame)("lbGoldName", lbGoldName)("lbAllName", lbAllName);
    f("SpSelct", SpSelct)("btnALLList", btnALLList)("btnSilveList", btnSilveList)("btnGoldList", btnGoldList);
    f("btnCopperList", btnCopperList)("copperObject", copperObject)("SliverObject", SliverObject);
    f("totalGrid", totalGrid)("besideList", besideList)("playTween", playTween, Optional);
  }
};

class AchievementScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> TypeScreen, ItemScreen;  // badges, and the achievements of one
  // Just one of them is active at a time, and the screen reads btnClose to know which view is up.
  Handle<SceneObject> btnClose, btnSwitch;     // the latter leads back to the badges

  // The last one is the hidden badge, which the screen shows or hides through back().
  std::vector<Handle<AchievementCardControl>> GAGTypeControls;
  Handle<CustomScrollView_ac> TypesCScrollView;
  Handle<Label> TypesDes;  // of the badge in front
  Handle<Sprite> TypesDesIcon1;

  // The screen turns by a ninth of the ring per card, which fits nine cards.
  std::vector<Handle<AchievementCardControl>> GAGItemControls;
  Handle<CustomScrollView_ac> CardsCScrollView;
  Handle<AchievementTypeControl> mtControls;
  Handle<Slider> SliderProgress;
  Handle<Sprite> PicProgress, PicProgressBlack, PicProgressLevel, PicProgressbg;
  Handle<Label> lbCurrProgress, lbCurrSingleProgess;  // of the badge, of the achievement in front

  // By badge, as far as there are any
  std::vector<Handle<SceneObject>> effect, bgeffect;
  // A badge beyond the end leaves the atlas of PicProgressbg as it was.
  std::vector<Handle<Atlas>> uiatlas;
  // The first two belong to the ring of badges, the last two to the page of the opened badge.
  // Icons get half the offset of the materials.
  std::vector<Handle<SpriteRenderer>> EffectMaterial, EffectIcon, EffectMaterial1, EffectIcon1;  // filled by progress

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("TypeScreen", TypeScreen)("ItemScreen", ItemScreen)("btnClose", btnClose)("btnSwitch", btnSwitch);
    f("GAGTypeControls", GAGTypeControls, 5)("TypesCScrollView", TypesCScrollView)("TypesDes", TypesDes);
    f("TypesDesIcon1", TypesDesIcon1)("GAGItemControls", GAGItemControls, 9)("CardsCScrollView", CardsCScrollView);
    f("mtControls", mtControls)("SliderProgress", SliderProgress)("PicProgress", PicProgress);
    f("PicProgressBlack", PicProgressBlack)("PicProgressLevel", PicProgressLevel)("PicProgressbg", PicProgressbg);
    f("lbCurrProgress", lbCurrProgress)("lbCurrSingleProgess", lbCurrSingleProgess)("effect", effect, Optional);
    f("bgeffect", bgeffect, Optional)("uiatlas", uiatlas, Optional)("EffectMaterial", EffectMaterial, Optional);
    f("EffectIcon", EffectIcon, Optional)("EffectMaterial1", EffectMaterial1, Optional);
    f("EffectIcon1", EffectIcon1, Optional);
  }
};
