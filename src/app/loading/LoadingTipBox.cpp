#include "app/loading/LoadingTipBox.h"

#include "core/ExUIEvent.h"
#include "engine/ui/controls/Button.h"

void LoadingTipBox::Fields(FieldList& f) { f("btnSure", btnSure)("btnCancel", btnCancel); }

void LoadingTipBox::Awake() {
  BindClick(btnSure, On<&LoadingTipBox::OnClickSure>(this));
  BindClick(btnCancel, On<&LoadingTipBox::OnClickCancel>(this));
}

void LoadingTipBox::Init() {
  bContinue = bTryAgagin = false;
  object->SetActive(true);
}

void LoadingTipBox::Answer(bool again) {
  bContinue = true;
  bTryAgagin = again;
  object->SetActive(false);
}
