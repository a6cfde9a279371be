/*
 * Both ways of asking go through Open, which claims the dialog and sets its text and buttons; only
 * then are the callbacks stored and the pause arranged. A button leads to Answer, which closes the
 * dialog before its callback runs. The flag isShowing refuses a second question and cancels a
 * pause that comes too late.
 */
#include "ui/dialogs/QuitAppDialog.h"

#include "app/AppGlobal.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "engine/ui/Widgets.h"
#include "ui/KeyPanels.h"
#include "ui/SmallWords.h"

void QuitAppDialog::Awake() {
  Instance = this;
  Show(dialogRoot, false);
  dialogRoot->GetOrAdd<PopDialogScreenFunc>();
}

void QuitAppDialog::Start() {
  BindClick(btnRightYes, On<&QuitAppDialog::OnYes>(this));
  BindClick(btnMiddleYes, On<&QuitAppDialog::OnYes>(this));
  BindClick(btnLeftNo, On<&QuitAppDialog::OnNo>(this));
}

bool QuitAppDialog::Open(const std::string& text, bool isQuestion) {
  if (std::exchange(isShowing, true)) return false;
  lbContent->SetText(text);
  Show(btnRightYes, isQuestion);
  Show(btnLeftNo, isQuestion);
  Show(btnMiddleYes, !isQuestion);
  Show(dialogRoot, true);
  return true;
}

void QuitAppDialog::showDialogWithTwoBtn(const std::string& text, Action<> yes, Action<> no) {
  if (!Open(text, true)) return;
  yes_ = std::move(yes);
  no_ = std::move(no);
  PauseSoon(false);
}

void QuitAppDialog::ShowDilaogWithSingleBtn(const std::string& text, Action<> yes) {
  if (!Open(text, false)) return;
  yes_ = std::move(yes);
  no_ = nullptr;
  PauseSoon(true);
}

void QuitAppDialog::PauseSoon(bool withBattle) {
  auto pause = [this, withBattle] {
    // An answer within the 0.1 s has already released both pauses; taking them now would hold the
    // game with no dialog left.
    if (!isShowing) return;
    battle_ = withBattle;
    time_ = true;
  };
  TimerBehaviour::After(0.1f, Action<>(this, pause));
}

void QuitAppDialog::CloseDialog() {
  isShowing = battle_ = time_ = false;
  Show(dialogRoot, false);
}

void QuitAppDialog::Answer(const Action<>& callback) {
  // Closed first, or Open would refuse a question that the callback itself asks. Such a question
  // overwrites yes_ and no_, so a copy is run.
  CloseDialog();
  Guard("answer to leaving", Action<>(callback));
}

void QuitAppDialog::Fields(FieldList& f) {
  f("dialogRoot", dialogRoot)("btnRightYes", btnRightYes)("btnLeftNo", btnLeftNo)("btnMiddleYes", btnMiddleYes);
  f("lbContent", lbContent);
}
