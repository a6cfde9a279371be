/*
 * Shows one row of a story at a time, as a box with a speaker and a line or as a prefab in its
 * place, and leads on to what follows. TriggerDialog stops the routines of the row before, fills
 * the labels, starts the row's clock and lets the box appear. When the clock runs out, EndPlot
 * takes the box away and hands over to PlotManager, with the next row or the end of the plot.
 * These steps read curPlotDialog, so it is set before them. The fighting hint lives beside the
 * box, and Update decides whether it can be seen.
 */
#include "ui/dialogs/CommonDialog.h"

#include "audio/SoundManager.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_PlotDialog.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/guide/GoDialogHintPublic.h"
#include "lang/Text.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "story/PlotManager.h"
#include "story/PlotRow.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/widgets/FitScreen.h"

void CommonDialog::TriggerDialog(Ptr<Data::PlotDialog> row) {
  Stop();
  curPlotDialog = row;
  object->SetActive(true);
  Prepare();
  // Below 1 the line doesn't type: Prepare has already written it whole, and the sound alone
  // follows. From 1 on the label starts empty and Play types it, if bg_enable is 1. With another
  // bg_enable nothing appears here, but the clock started in Prepare runs on and the story still
  // moves.
  if (row->dialog_speed() < 1)
    Appear(On<&CommonDialog::PlaySound>(this));
  else if (row->bg_enable() == 1)
    Appear(On<&CommonDialog::Play>(this));
}

void CommonDialog::Prepare() {
  auto& row = *curPlotDialog;
  lbDialog->color = PlotRow::ColorOf(row.dialog_color());
  lbName->color = PlotRow::ColorOf(row.name_color());
  lbDialog->SetFontSize(row.dialog_size());
  lbDialog->SetText(row.dialog_speed() < 1 ? PlotRow::LineOf(row) : "");
  lbName->SetText(row.head_name().empty() ? "" : GetUIText(PlotRow::OfHero(row.head_name())));
  lbDialog->object->localPosition.y = row.head_name().empty() ? 0 : -11;  // below the name, or in the middle
  // The clock starts before the box moves in, so the seconds in param1 also cover the entrance and
  // the typing.
  ending_ = StartRoutine(EndLater(Ex::ParseFloat(row.param1())));
  // Exactly two parts make a picture: "a;b" loads one, while "a" hides bgSprite.
  auto picture = Split(row.bg_sprite(), ';');
  Show(bgSprite, picture.size() == 2);
  if (picture.size() == 2) CommonUtil::LoadSprite(picture[0], picture[1], bgSprite);
}

// For a prefab row the line is the name of the prefab, and `then` is dropped: such a row neither
// types nor plays its sound.
void CommonDialog::Appear(Action<> then) {
  auto& row = *curPlotDialog;
  if (row.dialog_type() == static_cast<int32>(PlotType::PlotPrefab)) {
    AttachAsset("Prefab/UI/$GuideFightingScreen/$Guide/" + PlotRow::LineOf(row) + ".prefab", object,
                [self = Handle(this), shown = curPlotDialog](Handle<SceneObject> picture) {
                  // Loading takes time. If the dialog has gone or shows another row by then, the
                  // late picture is destroyed instead of covering the new row.
                  if (!self || self->curPlotDialog != shown) return Destroy(picture);
                  if (self->DialogPrefab) Destroy(self->DialogPrefab);
                  self->DialogPrefab = picture;
                });
    return;
  }
  // The same box serves row after row, so its place and opacity are set back before each entrance.
  GoAppear->SetActive(true);
  GoAppear->localPosition = {};
  SetAlpha(GoAppear, 1);
  PlotRow::Move(GoAppear, row.appear_type(), true, std::move(then));
}

void CommonDialog::Play() {
  PlaySound();
  // dialog_speed counts in thousandths: 50 is handed on as 0.05.
  typing_ = StartRoutine(PlotRow::Type(lbDialog, PlotRow::LineOf(*curPlotDialog),
                                       static_cast<float>(curPlotDialog->dialog_speed()) / 1000));
}

void CommonDialog::PlaySound() {
  // A row without a sound also silences what the row before may still be playing.
  if (curPlotDialog->dialog_sound().empty())
    SoundManager::StopPlotSound();
  else
    SoundManager::PlayPlotSound(Ex::ParseInt(curPlotDialog->dialog_sound()));
}

Routine CommonDialog::EndLater(float seconds) {
  AWAIT(Seconds(seconds));
  // Still the row this wait was started for: TriggerDialog and ClearPlot stop the routine before
  // they change curPlotDialog.
  EndPlot(static_cast<PlotType>(curPlotDialog->dialog_type()), false);
}

void CommonDialog::EndPlot(PlotType type, bool forceEnd) {
  if (!curPlotDialog) return;
  // Read now and captured by value, since the callback may run after the box has moved away, when
  // curPlotDialog may be another row. A forced end counts as 0, so the plot ends even if a next
  // row is named.
  const int32 next = forceEnd ? 0 : curPlotDialog->next_dialog();
  Disappear([type, next] { next == 0 ? PlotManager::EndPlot(type) : PlotManager::TriggerNextPlot(next); });
}

void CommonDialog::Disappear(Action<> then) {
  const int32 kind = curPlotDialog->disappear_type();
  // A box that never showed doesn't move either: the story would stand still.
  if (kind != 0 && GoAppear->ActiveInHierarchy()) return PlotRow::Move(GoAppear, kind, false, std::move(then));
  if (curPlotDialog->dialog_type() != static_cast<int32>(PlotType::PlotPrefab))
    Show(GoAppear, false);
  else if (DialogPrefab)
    Destroy(DialogPrefab);
  then();
}

void CommonDialog::Stop() {
  StopRoutine(typing_);
  StopRoutine(ending_);
}

// Unlike EndPlot it tells PlotManager nothing, so no row follows. The null at the end makes a
// later EndPlot return at once and a prefab still loading discard itself.
void CommonDialog::ClearPlot() {
  Stop();
  PlotRow::Stop(GoAppear);
  lbDialog->SetText("");
  lbName->SetText("");
  if (DialogPrefab) Destroy(DialogPrefab);
  Show(GoAppear, false);
  curPlotDialog = nullptr;
}

void CommonDialog::ShowDialogHintPublic(Ptr<Data::FightGuide> row, Action<> ended, Action<> started) {
  // The hint is loaded on first use and kept; later calls show another row in the same one.
  if (goDialogHintPublic) return goDialogHintPublic->Show(row, ended, started);
  AttachAsset("Prefab/UI/$GuideFightingScreen/$Guide2/GoDialog_demohint_public.prefab", GoAppear->Parent(),
              [=, self = Handle(this)](Handle<SceneObject> box) {
                self->goDialogHintPublic = box->Get<GoDialogHintPublic>();
                if (self->goDialogHintPublic) self->goDialogHintPublic->Show(row, ended, started);
              });
}
void CommonDialog::CloseDialogHintPublic() {
  if (goDialogHintPublic) goDialogHintPublic->Close();
}

// One speaks at a time: a lesson waits until the story has said its line. Where time stands, that would never end.
// Advice also makes way for a page that the player opens.
void CommonDialog::Update() {
  constexpr float kBesideButtons = -90;  // those that fingers press are large
  GoAppear->Parent()->localPosition.x = CustomInputManager::Instance()->IsTouchInput() ? kBesideButtons : 0;
  if (!goDialogHintPublic) return;
  const bool waits = GoAppear->ActiveSelf() && Time::timeScale > 0;
  const bool isCovered = goDialogHintPublic->isAdvice && !InputManager::JoyStickEnable;
  // Changing the alpha alone leaves the hint active, so it comes back in the first frame in which
  // neither reason holds.
  goDialogHintPublic->Get<Panel>()->alpha = waits || isCovered ? 0 : 1;
}

void CommonDialog::Start() {
  if (fitScreenWidget) FitSafeArea(*fitScreenWidget);
}

void CommonDialog::Fields(FieldList& f) {
  f("lbDialog", lbDialog)("lbName", lbName)("GoAppear", GoAppear)("bgSprite", bgSprite);
  f("fitScreenWidget", fitScreenWidget, Optional);
}
