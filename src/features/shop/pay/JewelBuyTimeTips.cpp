/*
 * Shows one shared dialog with a cost and the purchases left, and runs the answer that belongs to
 * the clicked button. The static methods look the dialog up below the UI root, so callers need no
 * instance, and each new question replaces the texts and both answers of the one before.
 */
#include "features/shop/pay/JewelBuyTimeTips.h"

#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

static Handle<JewelBuyTimeTips> Dialog() { return GameUIRoots::Instance->object->GetBelow<JewelBuyTimeTips>(true); }

void JewelBuyTimeTips::Awake() {
  // The handler keeps a pointer to the member, not a copy of the answer. It reads the field at the
  // click, so binding once here serves whatever answers UpdateBuyTimeTips stored last.
  auto bind = [this](Handle<SceneObject> button, Answer JewelBuyTimeTips::*answer) {
    BindClick(button, Answer(this, [this, answer](Handle<SceneObject> clicked) {
                Guard("answer about a purchase", [&] { (this->*answer)(clicked); });
                HideBuyTimeTips();
              }));
  };
  bind(btnSure, &JewelBuyTimeTips::mCallBackYes);
  bind(btnCancel, &JewelBuyTimeTips::mCallBackNo);
}

void JewelBuyTimeTips::ShowBuyTimeTips(int32 cost, int32 leftTimes, Answer yes, Answer no) {
  auto dialog = Dialog();
  Show(dialog, true);
  dialog->UpdateBuyTimeTips(cost, leftTimes, std::move(yes), std::move(no));
}
void JewelBuyTimeTips::HideBuyTimeTips() { Show(Dialog(), false); }

void JewelBuyTimeTips::UpdateBuyTimeTips(int32 cost, int32 leftTimes, Answer yes, Answer no) {
  lbCost->SetText(GetUIText("UIJewelBuyTimes_Cost", {std::to_string(cost)}));
  SetTxt(lbLeftBuyTimes, leftTimes);
  mCallBackYes = std::move(yes);
  mCallBackNo = std::move(no);
}

void JewelBuyTimeTips::Fields(FieldList& f) {
  f("lbCost", lbCost)("lbLeftBuyTimes", lbLeftBuyTimes)("btnSure", btnSure)("btnCancel", btnCancel);
}
