#pragma once
#include "features/forge/ForgeBag.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/Prices.h"

class CastingFurnaceControl final : public UIControlBase {
 public:
  // What can be forged: extra levels, drawings, masters.
  std::vector<Handle<SceneObject>> btnTypes, btnLocks, redPoints;
  Handle<Label> lbTip;
  Handle<ForgeBag> bag;
  Handle<CastingFurnaceItemRow> itemRow;  // template
  Handle<DropItemInfo> costItem;          // template

  // A piece before and after
  Handle<SceneObject> jhdzPanel, btnBack, btnEvolution, cailiaoObj, Before_eff, After_eff;
  Handle<PieceDetails> oldPiece, newPiece;
  Handle<Grid> gridCosts;

  // Out of a drawing
  Handle<SceneObject> legendPanel, legendBack, btnLegend, legendTip, btnLegendTip;
  Handle<PieceDetails> legendPiece;
  Handle<Grid> gridLegendCosts;
  Handle<SceneObject> newEquipParent;
  Handle<Label> lbNewEquip;

  // A master swallows others
  Handle<SceneObject> masterPanel, masterBack, btnFill, btnOrder, btnSort;
  Handle<Label> lbOrder, lbSort;
  Handle<PieceDetails> equipInfoP;
  std::vector<Handle<CastingFurnaceItem>> fillItems;
  Handle<ButtonAndTxt> btnSwallow;
  Handle<ForgeBag> masterBag;
  Handle<SceneObject> effectAbsorb;  // template
  Handle<SceneObject> perfectMask;
  Handle<PieceDetails> perfectPiece;

  Handle<SceneObject> checkPanel;  // after a long press
  Handle<PieceDetails> checkPiece;
  void Fields(FieldList& f) override;
};
