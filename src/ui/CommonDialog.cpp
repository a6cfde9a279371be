/*
 * Plays one row of a story dialog: TriggerDialog fills the box and starts its timer, Appear brings
 * it in, and then the sound plays and the text may be typed. When the timer ends, EndPlot sends
 * the box away and tells PlotManager to end or to go on with the next row. curPlotDialog is the
 * row that all steps read, and null means that none is shown. The box for public hints is separate
 * and loaded when first needed.
 */
#include "ui/CommonDialog.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "core/common/Parsing.h"
#include "core/common/Pictures.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_PlotDialog.pb.h"
#include "engine/scene/Device.h"
#include "engine/ui/Tweening.h"
#include "engine/ui/Widgets.h"
#include "features/guide/GoDialogHintPublic.h"
#include "lang/Text.h"
#include "story/PlotManager.h"
#include "ui/SmallWords.h"

namespace {

const std::string& LineOf(const Data::PlotDialog& row) {
  switch (AppGlobal::WordsLanguage) {
    case LanguageType::ja: return row.dialog_text_jpn();
    case LanguageType::zh_TW: return row.dialog_text_tc();
    case LanguageType::en: return row.dialog_text_en();
    default: return row.dialog_text();
  }
}

// Turns 0 to 255 into 0 to 1: "255;0;0;255" becomes {1, 0, 0, 1}. With fewer than four parts a
// light grey is used instead, and parts after the fourth are ignored.
Color ColorOf(const std::string& bytes) {  // "255;0;0;255"
  auto parts = CommonUtil::ParseToArray<float>(bytes, ';');
  if (parts.size() < 4) parts = {192, 193, 185, 255};
  return {parts[0] / 255, parts[1] / 255, parts[2] / 255, parts[3] / 255};
}

// A box comes from one side and leaves to it; by the kind of its animation.
struct Way {
  Vector3 outside;
  float seconds;
};
// The index is the kind of animation. The first two entries only fill the places of no animation
// and of the fade, which Move handles before it looks here.
constexpr Way kWays[] = {{}, {}, {{-1200, 0, 0}, 0.6f}, {{1200, 0, 0}, 0.6f}, {{0, -280, 0}, 0.3f}};
constexpr int32 kFade = 1;
constexpr float kFadeSeconds = 0.9f;

// `then` runs when the animation is complete. Kind 2 with `in` goes from x -1200 to 0 in 0.6 s;
// without `in` it goes the other way.
void Move(Handle<SceneObject> box, int32 kind, bool in, Action<> then) {
  if (kind == kFade) {
    SetAlpha(box, in ? 0 : 1);
    auto fade = [box](float alpha) {
      // The box may be destroyed while the fade still runs.
      if (box) SetAlpha(box, alpha);
    };
    Tweening::Value(in ? 0 : 1, in ? 1 : 0, kFadeSeconds, fade)->Linear()->OnComplete(std::move(then));
    return;
  }
  // Kind 0 and kinds beyond the table have no animation, but `then` still has to run, or the
  // dialog wouldn't go on.
  if (kind < kFade || kind >= static_cast<int32>(std::size(kWays))) return then();
  const Way& way = kWays[kind];
  box->localPosition = in ? way.outside : Vector3();
  Tweening::MoveLocal(box, in ? Vector3() : way.outside, way.seconds)->Linear()->OnComplete(std::move(then));
}

}  // namespace

void CommonDialog::TriggerDialog(Ptr<Data::PlotDialog> row) {
  // Ends the typing and the timer of the row before, which would otherwise write into this one or
  // end it early.
  Stop();
  curPlotDialog = row;
  object->SetActive(true);
  Prepare();
  // Below a speed of 1 Prepare has already set the whole line, so only the sound is left. From 1
  // on the line is typed, but only if bg_enable is 1; otherwise Appear isn't called, and the timer
  // alone leads on.
  if (row->dialog_speed() < 1)
    Appear(On<&CommonDialog::PlaySound>(this));
  else if (row->bg_enable() == 1)
    Appear(On<&CommonDialog::Play>(this));
}

void CommonDialog::Prepare() {
  auto& row = *curPlotDialog;
  lbDialog->color = ColorOf(row.dialog_color());
  lbName->color = ColorOf(row.name_color());
  lbDialog->SetFontSize(row.dialog_size());
  lbDialog->SetText(row.dialog_speed() < 1 ? LineOf(row) : "");
  lbName->SetText(row.head_name().empty() ? "" : DataManager::GetLanguageText(row.head_name()));
  // The time counts from here, so it includes the animation and the typing: of 3 s, a fade of 0.9
  // s leaves 2.1 s.
  ending_ = StartRoutine(EndLater(Ex::ParseFloat(row.param1())));
  auto picture = Split(row.bg_sprite(), ';');
  Show(bgSprite, picture.size() == 2);
  if (picture.size() == 2) CommonUtil::LoadSprite(picture[0], picture[1], bgSprite);
}

void CommonDialog::Appear(Action<> then) {
  auto& row = *curPlotDialog;
  if (row.dialog_type() == static_cast<int32>(PlotType::PlotPrefab)) {
    // For this type the line is the name of a prefab, not words to read. `then` isn't used, so
    // there is neither typing nor sound.
    AttachAsset("Prefab/UI/$GuideFightingScreen/$Guide/" + LineOf(row) + ".prefab", object,
                [self = Handle(this), shown = curPlotDialog](Handle<SceneObject> picture) {
                  // Loading may end after another row has begun or ClearPlot has set the row to
                  // null; the picture then belongs to nothing.
                  if (!self || self->curPlotDialog != shown) return Destroy(picture);
                  if (self->DialogPrefab) Destroy(self->DialogPrefab);
                  self->DialogPrefab = picture;
                });
    return;
  }
  GoAppear->SetActive(true);
  // The last disappearance may have left the box outside or transparent, so it is put back before
  // it appears.
  GoAppear->localPosition = {};
  SetAlpha(GoAppear, 1);
  Move(GoAppear, row.appear_type(), true, std::move(then));
}

void CommonDialog::Play() {
  PlaySound();
  // The speed is in milliseconds for each step: 50 gives 0.05 s.
  typing_ = StartRoutine(Type(LineOf(*curPlotDialog), static_cast<float>(curPlotDialog->dialog_speed()) / 1000));
}

void CommonDialog::PlaySound() {
  if (curPlotDialog->dialog_sound().empty())
    SoundManager::StopPlotSound();
  else
    SoundManager::PlayPlotSound(Ex::ParseInt(curPlotDialog->dialog_sound()));
}

// Colours and the like, in brackets, never show half typed. It goes on while the game stands.
Routine CommonDialog::Type(std::string line, float seconds) {
  for (size_t end = 0; end < line.size();) {
    AWAIT(RealSeconds(seconds));
    // "[ff0000]Hi" shows the whole bracket in the first step and the H in the next. If no bracket
    // closes, the rest of the line comes at once. Otherwise a step takes one UTF-8 character with
    // all its bytes, as half of one can't be shown.
    if (line[end] == '[')
      end = std::min(line.find(']', end), line.size() - 1) + 1;
    else
      do end++;
      while (end < line.size() && (line[end] & 0xC0) == 0x80);  // the rest of the character
    lbDialog->SetText(line.substr(0, end));
  }
}

Routine CommonDialog::EndLater(float seconds) {
  // In game time, unlike the typing: while the game stands, the dialog doesn't end.
  AWAIT(Seconds(seconds));
  EndPlot(static_cast<PlotType>(curPlotDialog->dialog_type()), false);
}

void CommonDialog::EndPlot(PlotType type, bool forceEnd) {
  if (!curPlotDialog) return;
  // Read now and copied, since the row may have changed by the time the animation is over. 0 means
  // that no row follows, and a forced end counts as that.
  const int32 next = forceEnd ? 0 : curPlotDialog->next_dialog();
  Disappear([type, next] {
    next == 0 ? PlotManager::EndPlot(type) : PlotManager::TriggerNextPlot(next);
  });
}

void CommonDialog::Disappear(Action<> then) {
  const int32 kind = curPlotDialog->disappear_type();
  // Kind 0 has no animation: what is shown, box or prefab, goes at once and `then` runs right
  // away.
  if (kind != 0) return Move(GoAppear, kind, false, std::move(then));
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

void CommonDialog::ClearPlot() {
  Stop();
  lbDialog->SetText("");
  lbName->SetText("");
  if (DialogPrefab) Destroy(DialogPrefab);
  Show(GoAppear, false);
  // From now on EndPlot does nothing, and a prefab that still loads is destroyed on arrival.
  curPlotDialog = nullptr;
}

void CommonDialog::ShowDialogHintPublic(Ptr<Data::FightGuide> row, Action<> ended, Action<> started) {
  // Once loaded, the box is kept and shown again with the new row.
  if (goDialogHintPublic) return goDialogHintPublic->Show(row, ended, started);
  AttachAsset("Prefab/UI/$GuideFightingScreen/$Guide2/GoDialog_demohint_public.prefab", object,
              [=, self = Handle(this)](Handle<SceneObject> box) {
                self->goDialogHintPublic = box->Get<GoDialogHintPublic>();
                if (self->goDialogHintPublic) self->goDialogHintPublic->Show(row, ended, started);
              });
}
void CommonDialog::CloseDialogHintPublic() {
  if (goDialogHintPublic) goDialogHintPublic->Close();
}

// As large as the safe part of the display lets it be.
void CommonDialog::Start() {
  auto root = object->GetAbove<UIRoot>();
  if (!root || !fitScreenWidget) return;
  const Rect safe = Display::SafeArea();
  auto& widget = *fitScreenWidget;
  if (root->fitHeight) {
    // The side that the root fits comes first, as the other is worked out from its new value. With
    // a display 1200 high, a safe area of 1800 by 900 and a widget 800 high, the height becomes
    // 600 and the width 1200.
    widget.SetHeight(ToInt(safe.height / static_cast<float>(Display::height) * static_cast<float>(widget.Height())));
    widget.SetWidth(ToInt(safe.width / safe.height * static_cast<float>(widget.Height())));
  } else if (root->fitWidth) {
    widget.SetWidth(ToInt(safe.width / static_cast<float>(Display::width) * static_cast<float>(widget.Width())));
    widget.SetHeight(ToInt(safe.height / safe.width * static_cast<float>(widget.Width())));
  }
}

void CommonDialog::Fields(FieldList& f) {
  f("lbDialog", lbDialog)("lbName", lbName)("GoAppear", GoAppear)("bgSprite", bgSprite);
  f("fitScreenWidget", fitScreenWidget, Optional);
}
