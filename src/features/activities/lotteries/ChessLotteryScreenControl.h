/*
 * Gathers the widgets of the board game's screen and registers them by name, so that the screen
 * finds them ready when it loads.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/activities/lotteries/ChessPieces.h"
#include "features/chapters/DiceRotate.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class ChessLotteryScreenControl final : public UIControlBase {
 public:
  std::vector<Handle<ChessCell>> chessCellList;  // the start comes first
  Handle<SceneObject> btnThrowDice, btnSaveReward, btnResetReward, btnClose, btnDownloadPrecent;
  // This is the piece itself, which the screen moves; it isn't copied, unlike templateReward
  // below.
  Handle<ChessPlayer> templatePlayer;
  Handle<Label> lbTitle, lbDownloadPercent;
  Handle<Sprite> spDownloadPrecent;
  Handle<DiceRotate> diceRotate;
  // ShowRow makes the icons of both rows from it.
  Handle<ItemShowCompent> templateReward;
  Handle<Grid> gridLockReward, gridPoolReward;
  // The block is up from a throw until the piece has arrived or the throw has failed.
  Handle<SceneObject> block, goPopTip, btnConfirm, btnCancel, btnCancel2, goSelectEff;
  // Their number decides how many rewards the closing tip lists.
  std::vector<Handle<ItemShowCompent>> popItemList;
  // A new widget needs an entry here too; none of these is marked Optional.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("chessCellList", chessCellList)("btnThrowDice", btnThrowDice)("btnSaveReward", btnSaveReward);
    f("btnResetReward", btnResetReward)("btnClose", btnClose)("btnDownloadPrecent", btnDownloadPrecent);
    f("templatePlayer", templatePlayer)("lbTitle", lbTitle)("lbDownloadPercent", lbDownloadPercent);
    f("spDownloadPrecent", spDownloadPrecent)("diceRotate", diceRotate)("templateReward", templateReward);
    f("gridLockReward", gridLockReward)("gridPoolReward", gridPoolReward)("block", block)("goPopTip", goPopTip);
    f("btnConfirm", btnConfirm)("btnCancel", btnCancel)("btnCancel2", btnCancel2)("goSelectEff", goSelectEff);
    f("popItemList", popItemList);
  }
};
