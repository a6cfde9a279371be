/*
 * Turns story rows into text and colours, and animates the boxes they stand in. Move and Stop work
 * on the same two tweens of a box, one for alpha and one for position. Type is a routine that
 * fills a label step by step on unscaled time.
 */
#include "story/PlotRow.h"

#include "app/AppGlobal.h"
#include "core/common/Parsing.h"
#include "data/KeyTexts.h"
#include "data/data_PlotDialog.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Tween.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"

std::string PlotRow::OfHero(const std::string& text) {
  return Replace(text, "{hero}", std::to_string(Store()->RoleJobId()));
}

static const std::string& TextOf(const Data::PlotDialog& row) {
  switch (AppGlobal::WordsLanguage) {
    case LanguageType::ja: return row.dialog_text_jpn();
    case LanguageType::zh_TW: return row.dialog_text_tc();
    case LanguageType::en: return row.dialog_text_en();
    default: return row.dialog_text();
  }
}
std::string PlotRow::LineOf(const Data::PlotDialog& row) {
  const auto parts = Split(TextOf(row), '|');
  // Only exactly three parts count: "a|b|c" gives "abc", or "ac" when isJustCliect() holds, while
  // "a|b" stays whole with its bar.
  if (parts.size() != 3) return FillKeys(TextOf(row));
  return FillKeys(parts[0] + (AppGlobal::isJustCliect() ? "" : parts[1]) + parts[2]);
}

Color PlotRow::ColorOf(const std::string& bytes, Color otherwise) {
  const auto parts = CommonUtil::ParseToArray<float>(bytes, ';');
  return parts.size() < 4 ? otherwise : Color{parts[0] / 255, parts[1] / 255, parts[2] / 255, parts[3] / 255};
}

void PlotRow::Move(Handle<SceneObject> box, int32 kind, bool in, Action<> then) {
  struct Way {
    Vector3 outside;
    float seconds;
  };
  // Indexed by kind, so the first two entries only keep places: 0 doesn't move and 1 fades. Kind 2
  // comes from x = -1200 in 0.6 s.
  constexpr Way kWays[] = {{}, {}, {{-1200, 0, 0}, 0.6f}, {{1200, 0, 0}, 0.6f}, {{0, -280, 0}, 0.3f}};
  constexpr int32 kFade = 1;
  auto play = [&](auto tween, auto outside, auto inside, float seconds) {
    tween->onFinished.Set(std::move(then));
    tween->PlayFrom(in ? outside : inside, in ? inside : outside, seconds);
  };
  if (kind == kFade) return play(box->GetOrAdd<AlphaTween>(), 0.0f, 1.0f, 0.9f);
  if (kind < kFade || kind >= static_cast<int32>(std::size(kWays))) return then();
  play(box->GetOrAdd<PositionTween>(), kWays[kind].outside, Vector3(), kWays[kind].seconds);
}

void PlotRow::Stop(Handle<SceneObject> box) {
  if (auto tween = box->Get<AlphaTween>()) tween->SetEnabled(false);
  if (auto tween = box->Get<PositionTween>()) tween->SetEnabled(false);
}

Routine PlotRow::Type(Handle<Label> label, std::string line, float seconds) {
  double due = Time::unscaledTime;
  for (size_t end = 0; end < line.size();) {
    // Counts from the last due time, not from now: at 0.01 s a step, a frame of 0.03 s brings
    // about three.
    due += seconds;  // a frame may bring several
    if (due > Time::unscaledTime) AWAIT(RealSeconds(static_cast<float>(due - Time::unscaledTime)));
    // A whole tag is one step; without a closing bracket, find gives npos and the rest of the line
    // appears at once.
    if (line[end] == '[')
      end = std::min(line.find(']', end), line.size() - 1) + 1;
    else
      do end++;
      while (end < line.size() && (line[end] & 0xC0) == 0x80);        // the rest of the character
    // Stripped because a colour tag in the rest would end the transparency set before it.
    const std::string unseen = Label::StripMarkup(line.substr(end));  // it has its room already: no word moves
    label->SetText(unseen.empty() ? line : line.substr(0, end) + "[00000000]" + unseen);
  }
}
