/*
 * Holds the handles through which the soul core screen reaches its widgets: the bag with its
 * lists, the growth panel, the selected core with its figure, the boxes above them and the parts
 * for the handbook page. Neither class has logic of its own. Each overrides Fields, the place
 * where handles are listed under the names they have in the layout, so a new handle needs an entry
 * there as well as a declaration here.
 */
#pragma once
#include "features/soulcores/bag/SoulCoreBagCultivateControl.h"
#include "features/soulcores/growth/SoulCoreStage.h"
#include "ui/widgets/DragObject.h"

// Handles are all that is kept of these two, so their names are enough here. Code that calls into
// them has to include their own headers.
class ButtonAndTxt;
class SoulCoreBreachShortcut;

// A question or a message above the screen, with cores or items.
class SoulCoreBoxControl final : public UIControlBase {
 public:
  Handle<Label> lbTitle, lbContent, lbSure, lbCancel;
  Handle<Grid> grid;
  Handle<Panel> panel;
  Handle<SceneObject> btnSure, btnCancel;
  Handle<Toggle> tgDontShow;  // never ask again
  Handle<Label> lbDontShow;
  void Fields(FieldList& f) override;
};

// Growth panels read this control too: SoulCoreBagAdvanced takes tipsParent from it for its
// material cells. A handle renamed or dropped here can therefore break code outside the screen
// itself.
class SoulCoreBagScreenControl final : public UIControlBase {
 public:
  // The bag, and what slides away with it
  Handle<PositionTween> goBagMove, goBagItemAreaMove, goBagBtnAreaMove;
  Handle<AlphaTween> goBagAlpha, gobtnInfoAreaAlpha;
  Handle<DragObject> bagDargArea;
  Handle<SoulCoreRows> rows;
  std::vector<Handle<Toggle>> tgTypes;  // all, attack, defence, recovery, skill, materials
  std::vector<Handle<Label>> lbTypes;
  Handle<SceneObject> btnSort, btnSortOrder, btnMultiResolve, btnDraw, btnViewBack, btnCard, btnHandbook,
      btnBreachShortcut;
  Handle<Label> lbSort, lbSortOrder, lbBagStatistic, lbMultiResolve, lbDraw, lbCard, lbRule;
  Handle<Sprite> iconSortOrder;
  Handle<SceneObject> goBagSoulCoreResolveRedPoint;
  Handle<SoulCoreBreachShortcut> goSoulCoreBreachShortcut;

  // Growth, and what can be done with the selected core
  Handle<PositionTween> goCultivateMove;
  Handle<SoulCoreBagCultivateControl> goCultivatePanel;
  Handle<SceneObject> btnToCultivate, goToCultivateEffect;
  Handle<Label> lbToCultivate;
  Handle<Grid> soulCoreCultivateBtnGrid;
  Handle<Toggle> btnSoulCoreProtect;
  Handle<Label> lbSoulCoreProtect;
  Handle<ButtonAndTxt> btnSoulCoreResolve, btnSoulCoreAdvanced, btnSoulCoreAdvancedFull, btnSoulCoreUpgrade,
      btnSoulCoreUpgradeFull, btnSoulCoreBreach, btnSoulCoreSublimation, btnSoulCoreFuse, btnSoulCoreAllFull;
  Handle<SceneObject> spSoulCoreAdvancedRedpoint, goBagSoulCoreBreachRedPoint, goBagSoulCoreLevelUpRedPoint;

  // The selected core
  Handle<SoulCoreInfoControl> soulCoreInfoControl;
  Handle<SceneObject> btnInfoToLast, btnInfoToNext, goName;
  Handle<Label> lbSoulcorePrefix, lbSoulcoreName;
  Handle<Sprite> spSoulcoreType;
  Handle<SoulCoreStage> stage;
  Handle<PositionTween> goSoulCore3DMove;

  // Above all
  Handle<SceneObject> tipsParent, btnTipsCloseMask;
  // The four boxes share one type, so SoulCoreBagScreen::ShowBox can take any of them, together
  // with the action for its sure button.
  Handle<SoulCoreBoxControl> resolveWarning, gainPreview, gainBox, fuseWarning;

  // Templates for cells
  Handle<SoulCoreItemRowControl> soulCoreItemRow;
  Handle<SceneObject> spSoulCoreSelect, spInnerSoulCoreSelect, spIsEquip, spSoulCoreRedpoint, spProtected,
      goCultivateSelectEff, goSkillUnlockEff;

  // As a page of the handbook
  Handle<SceneObject> btnDialog, activeDialog, lockDialog, btnStoryMovie, storyMoviePanel, closeStoryMovieMask,
      btnStoryVoice, activeStoryVoice, lockStoryVoice;
  Handle<VideoPlayer> soulCoreStoryMovieCtrl;
  void Fields(FieldList& f) override;
};
