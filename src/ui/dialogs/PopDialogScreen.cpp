/*
 * Shows dialogs, tips, running texts and cards on one screen. A dialog comes from the queue or a
 * direct call into shown_, UpdatePop fills it and binds its buttons, and a press normally goes
 * through Answer, which empties shown_, runs the action and calls up the next. Running texts go
 * one by one through a single routine, while cards pile up with the newest in view. Cards stay
 * hidden while shown_ is filled, so a change to it or to popTipStack has to be followed by
 * ShowCards. OnLoadSuccess must come first, as it records the places and depths used later.
 */
#include "ui/dialogs/PopDialogScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_function_open.pb.h"
#include "engine/scene/Time.h"
#include "lang/Statics.h"
#include "ui/KeyPanels.h"
#include "ui/PageTurn.h"
#include "ui/dialogs/PopDialogScreenControl.h"

// Belongs to no particular screen object, so dialogs can be queued before one has loaded.
std::deque<sPopDialog>& sPopDialog::Queue() { return Global<std::deque<sPopDialog>>(); }

// --- life ---

void PopDialogScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto panel = mPanelRoot->Get<Panel>();
  // From here on the panel's own values replace the defaults in the header, and RetrunDiaglogDepth
  // goes back to them.
  mDefaultDepth = panel->depth;
  mDefaultSortOrder = panel->sortingOrder;
  Console::Info("Depth of the dialog: " + std::to_string(mDefaultDepth) +
                ", SortOrder:" + std::to_string(mDefaultSortOrder));
  // Taken once, before UpdatePop first moves the buttons. Read later, they would include an
  // earlier shift.
  mBtnYesLocalPos = control->btnYes->object->localPosition;
  btnNoPlace_ = control->btnNo->object->localPosition;
  control->goPopFunc->GetOrAdd<PopDialogScreenFunc>();
  Show(control->goPopFunc, false);
  Show(control->tipInfoControl, false);
  Show(control->tipInfoExControl, false);
  Show(control->goFlowText, false);
  Show(control->goFuncTip, false);
  Show(control->funcUnlockTipTemplate, false);
  Listen(UIMsg::PopTip_Close, On<&PopDialogScreen::HandlePopTipClose>(this));
  ShowNext();  // what has been asked while no dialogs were there
}

void PopDialogScreen::OnClose() {
  // Before Finish, which empties shown_ and would leave nothing to put back.
  PutBack();
  Finish();
  popTipStack.clear();
  tells_ = false;
  ScreenBase::OnClose();
}

void PopDialogScreen::InitLanguage() {
  control->lbTipsTitle->SetText(GetUIText("uiPopDialogTips"));
  SetCaptions({});
}

// Unlike OnClose it doesn't put the shown dialog back: even a patient one goes, and none of its
// actions runs. The next in the queue isn't called up here either.
void PopDialogScreen::Reset() {
  control->StopAllRoutines();
  flowTextList.clear();
  Finish();
  RetrunDiaglogDepth();
  Show(control->tipInfoControl, false);
  Show(control->tipInfoExControl, false);
  Show(control->goFlowText, false);
}

void PopDialogScreen::SetDiaglogDepth(int32 depth, int32 sortingOrder) {
  auto panel = mPanelRoot->Get<Panel>();
  panel->depth = depth;
  panel->sortingOrder = sortingOrder;
  // The scrolling text has a panel of its own, which must stay one step above the dialog's: 2300
  // and 32 give it 2301 and 33.
  if (!control->scroll) return;
  control->scroll->GetPanel()->depth = depth + 1;
  control->scroll->GetPanel()->sortingOrder = sortingOrder + 1;
}

// --- dialogs ---

void PopDialogScreen::ShowDialogExImpl(sPopDialog dialog) {
  // The new dialog takes the place at once. The old one returns to the head of the queue if it is
  // patient; otherwise it is gone without an answer.
  if (shown_) PutBack();
  shown_ = std::move(dialog);
  shownAt_ = Time::unscaledTime;
  asks_ = true;
  SetCaptions(shown_->args);
  Show(control, true);
  UpdatePop();
}

// Shown at 10.0, a dialog is new until just before 11.0. Unscaled time keeps this second the same
// length when the game is slowed or stands still.
bool PopDialogScreen::IsNew() const { return Time::unscaledTime < shownAt_ + 1; }

void PopDialogScreen::ShowNext() {
  auto& queue = sPopDialog::Queue();
  if (shown_ || queue.empty()) return;
  auto next = std::move(queue.front());
  queue.pop_front();
  ShowDialogExImpl(std::move(next));
}

// Puts in a copy and leaves shown_ filled; the caller then replaces it or calls Finish.
void PopDialogScreen::PutBack() {
  if (shown_ && shown_->isPatient) sPopDialog::Queue().push_front(*shown_);
}

// Names the buttons. Only a caption that is missing becomes the usual one.
void PopDialogScreen::SetCaptions(const std::vector<std::string>& captions) {
  const std::string yes = !captions.empty() ? captions[0] : GetUIText("UIPopDialogSure");
  // Both labels get the text, since UpdatePop shows either the pair of buttons or the single one.
  control->lbBtnSure->SetText(yes);
  control->lbBtnOnlySure->SetText(yes);
  control->lbBtnCancel->SetText(captions.size() > 1 ? captions[1] : GetUIText("UIPopDialogCancel"));
  control->lbBtnNeither->SetText(captions.size() > 2 ? captions[2] : "");
}

void PopDialogScreen::UpdatePop() {
  const bool isQuestion = shown_->createStyle == PopDlgStyle::PS_YESNO;
  Show(control->goPopFunc, true);
  control->lbTitle->SetText(shown_->strTitle);
  Show(control->lbTipsTitle, shown_->strTitle.empty());
  control->lbText->SetText(shown_->strInfo);
  control->scroll->ResetPosition();
  Show(control->goTwoButtons, isQuestion);
  Show(control->goSingleButtons, !isQuestion);
  Show(control->btnNo, isQuestion);
  const bool hasThird = isQuestion && shown_->args.size() > 2;
  const Vector3 aside{hasThird ? 76.0f : 0, 0, 0};  // makes room for it
  Show(control->btnNeither, hasThird);
  // Worked out from the saved places, so dialog after dialog doesn't push the buttons further.
  // With a third button, a yes at x 100 goes to 176 and no moves to x 0 at its own height; with
  // two, both stand where they were loaded.
  control->btnYes->object->localPosition = isQuestion ? mBtnYesLocalPos + aside : Vector3();
  control->btnNo->object->localPosition = hasThird ? Vector3{0, btnNoPlace_.y, 0} : btnNoPlace_;
  BindClick(control->btnYes, On<&PopDialogScreen::OnYesClick>(this));
  BindClick(control->btnNo, On<&PopDialogScreen::OnNoClick>(this));
  BindClick(control->btnNeither, On<&PopDialogScreen::OnNeitherClick>(this));
  // The forced kind gets a handler that runs the action without finishing, so the dialog stays
  // after the press.
  if (shown_->createStyle == PopDlgStyle::PS_YESFORCED)
    BindClick(control->btnSignleYes, On<&PopDialogScreen::OnForcedSingleYesClick>(this));
  else
    BindClick(control->btnSignleYes, On<&PopDialogScreen::OnYesClick>(this));
  // The old watcher reads shown_, which is already the new dialog; left running, it would judge
  // the wrong one.
  control->StopRoutine(asker_);
  if (isQuestion) asker_ = StartRoutine(WaitForAsker());
  ShowCards();
}

// Once the page that asks has gone, nobody wants to know.
Routine PopDialogScreen::WaitForAsker() {
  // A question with a no action isn't dropped this way, even when its yes action is gone.
  AWAIT(Until([this] { return shown_->callBackYes.IsGone() && !shown_->callBackNo; }));
  // Emptied first, because Finish stops whatever asker_ holds, and that would be this very
  // routine.
  asker_ = nullptr;
  Finish();
  ShowNext();
}

void PopDialogScreen::OnYesClick() {
  Click();
  Answer(&sPopDialog::callBackYes);
}

// CloseCurrentDialog passes null: no sound, but the same answer as a press on no.
void PopDialogScreen::OnNoClick(Handle<SceneObject> button) {
  if (button) SoundManager::PlayUISound(UISoundID::BtnBack);
  Answer(&sPopDialog::callBackNo);
}

void PopDialogScreen::OnNeitherClick() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Answer(&sPopDialog::callBackNeither);
}

void PopDialogScreen::OnForcedSingleYesClick() {
  Click();
  // Runs a copy, since the action may replace or finish the dialog that holds the original.
  if (shown_) Action<>(shown_->callBackYes)();
}

// It is over before its action runs: what that asks comes behind those that wait.
void PopDialogScreen::Answer(Action<> sPopDialog::*callBack) {
  if (!shown_) return;
  // Copied out because Finish destroys the dialog it belongs to.
  const Action<> answer = (*shown_).*callBack;
  Finish();
  const auto self = Handle<PopDialogScreen>(this);
  Guard("answer to a dialog", answer);
  // The action may have destroyed or closed this screen. If it has put up a dialog itself,
  // ShowNext leaves the queue alone.
  if (self && !IsClosed()) ShowNext();
}

void PopDialogScreen::Finish() {
  // Empties shown_ and returns if nothing was there, so calling it twice does no more than once.
  if (!std::exchange(shown_, {})) return;
  KeepPicture();  // the answer may lead on: what lies behind would flash up
  control->StopRoutine(std::exchange(asker_, nullptr));
  control->scroll->ResetPosition();
  Show(control->goPopFunc, false);
  asks_ = false;
  ShowCards();
}

// --- tips ---

namespace {

// Cuts the tip to the size of its background, so that text sliding or growing shows just over it.
void Clip(const PopDialogTipInfoControl& tip) {
  auto panel = tip.object->GetOrAdd<Panel>();
  panel->isClipping = true;
  panel->clipRegion = {0, 0, static_cast<float>(tip.sp_TipBg->Width()), static_cast<float>(tip.sp_TipBg->Height())};
}

void FadeOut(Handle<SceneObject> label, float delay, float duration) {
  auto tween = label->GetOrAdd<AlphaTween>();
  tween->delay = delay;
  tween->PlayFrom(1, 0, duration);
}

}  // namespace

void PopDialogScreen::ShowTip(const std::string& text, Handle<SceneObject> widget, bool toLeft) {
  Show(control, true);
  StartRoutine(UpdateTip(text, widget, toLeft));
}

// Slides out from behind the widget and fades.
Routine PopDialogScreen::UpdateTip(std::string text, Handle<SceneObject> widget, bool toLeft) {
  // One panel serves these tips: a new one pulls it away from the widget where the last stood.
  if (!goInstTipPanel)
    goInstTipPanel = AddChild(widget, control->tipInfoControl->object);
  else
    TransformExtension::AttachChild(widget, goInstTipPanel, true);
  goInstTipPanel->ResetLocalPose();
  goInstTipPanel->SetActive(true);
  auto tip = goInstTipPanel->Get<PopDialogTipInfoControl>();
  tip->lb_TipInfo->SetText("[FFFFFF]" + text);
  // Gives the background a frame to follow the new text before its width is read.
  AWAIT(NextFrame());
  Clip(*tip);
  auto own = widget->Get<Widget>();
  const float side = toLeft ? -1 : 1;
  // Half of both widths sets the tip beside the widget, middle to middle: 200 and 100 give 150, or
  // -150 to the left. The label starts at the opposite offset, over the widget, and slides to its
  // own place.
  const float offset = static_cast<float>(tip->sp_TipBg->Width() + (own ? own->Width() : 0)) * 0.5f * side;
  auto label = tip->lb_TipInfo->object;
  goInstTipPanel->localPosition = {offset, 0, 0};
  label->localPosition = {-offset, 0, 0};
  PositionTween::Begin(label, 0.3f, {})->method = TweenMethod::EaseIn;
  FadeOut(label, 0.8f, 0.4f);
}

void PopDialogScreen::ShowTipEx(const std::string& text) {
  Show(control, true);
  StartRoutine(UpdateTipEx(text));
}

Routine PopDialogScreen::UpdateTipEx(std::string text) {
  auto tip = control->tipInfoExControl;
  auto label = tip->lb_TipInfo->object;
  Show(tip, true);
  tip->lb_TipInfo->SetText("[FFFFFF]" + text);
  // Grows from nothing to full size in 0.4, well before the fade that starts after 1.3.
  label->localScale = {};
  ScaleTween::Begin(label, 0.4f, Vector3::one)->method = TweenMethod::EaseInOut;
  AWAIT(NextFrame());
  Clip(*tip);
  FadeOut(label, 1.3f, 0.5f);
}

// --- running texts ---

void PopDialogScreen::ShowFlowText(FlowText text) {
  Show(control, true);
  flowTextList.push_back(std::move(text));
  // A text that comes while another runs just joins the list; a second routine would write into
  // the same label.
  if (!flowTextCoro) flowTextCoro = StartRoutine(ShowFlowTextByInterval(1));
}

Routine PopDialogScreen::ShowFlowTextByInterval(float interval) {
  while (!flowTextList.empty()) {
    const float duration = flowTextList.front().duration;
    control->lbFlowText->SetText(flowTextList.front().content);
    // Half the strip plus half the text: a view of 600 and a text of 200 give 400, so the text
    // starts and ends wholly outside.
    const float half =
        (control->scPanel->GetPanel()->ViewSize().x + static_cast<float>(control->lbFlowText->Width())) * 0.5f;
    Show(control->goFlowText, true);
    control->posTween->PlayFrom({half, 0, 0}, {-half, 0, 0}, duration);
    AWAIT(RealSeconds(duration));  // as tweens go, also while a fight stands
    Show(control->goFlowText, false);
    // The running text stays at the front until it is through. Reset may have emptied the list
    // during the wait, hence the check.
    if (!flowTextList.empty()) flowTextList.pop_front();
    AWAIT(RealSeconds(interval));
  }
  flowTextCoro = nullptr;
}

// --- cards ---

// A dialog goes first: in the same place neither could be read.
void PopDialogScreen::ShowCards() { Show(control->goFuncTip, !popTipStack.empty() && !shown_); }

void PopDialogScreen::ShowFuncUnlockTip(Ptr<Data::FunctionOpen> row, Action<> closeCallback) {
  SoundManager::PlayUISound(UISoundID::ScreenTips);
  Show(control, true);
  auto card = AddChild(control->goFuncTip, control->funcUnlockTipTemplate);
  card->Init(row, std::move(closeCallback));
  // The card below is hidden but stays in the stack, and HandlePopTipClose shows it again when the
  // one above goes.
  if (!popTipStack.empty()) Show(popTipStack.back(), false);
  popTipStack.push_back(card);
  tells_ = true;
  ShowCards();
}

void PopDialogScreen::HandlePopTipClose(const Message<UIMsg>& message) {
  auto card = message.data.As<PopFuncUnlockTip>();
  // A card that isn't in the stack, such as one from before OnClose cleared it, is ignored.
  if (std::erase(popTipStack, card) == 0) return;
  Destroy(card->object);
  tells_ = !popTipStack.empty();
  if (!popTipStack.empty()) Show(popTipStack.back(), true);
  ShowCards();
}

// A row without an icon name leaves the sprite that the copied card came with. The callback is
// kept for the press on the close button.
void PopFuncUnlockTip::Init(Ptr<Data::FunctionOpen> row, Action<> callback) {
  lbFuncDes->SetText(GetUIText(row->unlock_tips()));
  lbFuncTitle->SetText(GetUIText(row->function_des()));
  lbFuncTip->SetText(row->type_param());
  if (!row->unlock_icon().empty()) spFuncIcon->spriteName = row->unlock_icon();
  closeCallback = std::move(callback);
  BindClick(btnClose, On<&PopFuncUnlockTip::OnClickBtnClose>(this));
  AttachAsset("arts/effect/$2d_prefeb/$Common/Func_Unlock_eff.prefab", goEffPos);
}

void PopFuncUnlockTip::OnClickBtnClose() {
  SoundManager::PlayUISound(UISoundID::ScreenTips);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::PopTip_Close, 0, this);
  closeCallback();
  object->SetActive(false);
}

SCREEN(PopDialogScreen);
