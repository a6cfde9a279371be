/*
 * Registers the panel's labels and buttons by name, and wires the two buttons when it is shown.
 */
#include "app/patch/PatchPanel.h"

#include "core/ExUIEvent.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

void GoToShopTipPanel::Fields(FieldList& f) {
  f("lbTitle", lbTitle)("lbDesc", lbDesc)("lbSure", lbSure)("lbCancle", lbCancle);
  f("btnSure", btnSure)("btnCancel", btnCancel);
}

void GoToShopTipPanel::Init(Action<Handle<SceneObject>> sure, Action<Handle<SceneObject>> cancel) {
  BindClick(btnSure, std::move(sure));
  BindClick(btnCancel, std::move(cancel));
  // Shown last, once both buttons have their handlers.
  object->SetActive(true);
}
