/*
 * Edits one line of text from typed characters and keeps a label in step with it. Update passes
 * the typed text to Write while the field is selected; Write splits the value at the cursor,
 * applies each key, trims to the limit and stores through SetValue, which redraws the label and
 * raises onChange. Cursor and mark are one global record for all fields, so they belong to the
 * chosen field and have to be reset when the choice changes. Lengths are bytes of UTF-8, except
 * for the character limit and the password stars, which go by Units.
 */
#include "engine/ui/controls/InputField.h"

#include "engine/input/Input.h"
#include "engine/input/KeyCaps.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/MarkedWhenChosen.h"
#include "lang/Statics.h"
#include "lang/Text.h"

namespace {
// Counted from the end, the cursor keeps its place while text grows in front of it: in "abcd" with
// 1 behind, typing x gives "abcxd", still with 1 behind.
struct Cursor {
  size_t behind = 0;          // bytes of the chosen field's text that stand behind it
  Handle<InputField> marked;  // the next key replaces all of its text
};
Cursor& Now() { return Global<Cursor>(); }
}  // namespace

void InputField::Fields(FieldList& f) {
  f("label", label, Optional)("defaultText", defaultText, Optional)("value", value_, Optional);
  f("characterLimit", characterLimit, Optional)("isPassword", isPassword, Optional);
}

void InputField::SetValue(const std::string& text) {
  // A limit of zero or less means none. Cutting comes before the comparison, so text that differs
  // only beyond the limit counts as no change and raises no event.
  std::string fitting = characterLimit > 0 ? FirstUnits(text, static_cast<size_t>(characterLimit)) : text;
  if (fitting == value_) return;
  value_ = std::move(fitting);
  // The old count may be larger than the new text, so the cursor goes to the end. Write sets its
  // own place afterwards.
  if (IsSelected()) Now().behind = 0;
  UpdateLabel();
  onChange();
}

static void Mark(InputField& field, bool all) {
  // There is one mark for all fields; clearing it takes it from whichever field has it. The label
  // is redrawn because the underline depends on it.
  Now().marked = all ? &field : nullptr;
  field.UpdateLabel();
}

// Moves a character over the cursor, or returns it to be dropped.
static std::string TakeLast(std::string& text) {
  size_t begin = text.size();
  while (begin > 0 && (text[--begin] & 0xC0) == 0x80) continue;  // the rest of a long character
  // Bytes of the form 10xxxxxx only continue a character. In "aé", bytes 61 C3 A9, the loop passes
  // A9 and stops at C3, so both bytes go together. Empty text gives an empty string.
  std::string last = text.substr(begin);
  text.resize(begin);
  return last;
}
static std::string TakeFirst(std::string& text) {
  size_t end = 0;
  if (!text.empty()) NextCharacter(text, end);
  std::string first = text.substr(0, end);
  text.erase(0, end);
  return first;
}

// What nobody sees: breaks, what turns the letters after it round, and what names of nothing are made of. Emojis and
// Persian need U+200C and U+200D.
static bool IsUnseen(char32_t c) {
  return c < ' ' || c == 0x7F || c == 0xAD || c == 0x200B || c == 0x200E || c == 0x200F ||
         (c >= 0x2028 && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || c == 0xFEFF;
}

// Its lines become one.
static std::string Pasted() {
  const std::string& all = Device::clipboard;
  std::string text;
  bool isBroken = false;
  for (size_t begin = 0, end = 0; begin < all.size(); begin = end) {
    const char32_t c = NextCharacter(all, end);
    // Noted before the next line drops the break as unseen. A run of breaks becomes one space, and
    // none is put at either end: "\na\n\nb\n" gives "a b".
    isBroken |= c == '\n' || c == '\t';
    if (IsUnseen(c)) continue;
    if (std::exchange(isBroken, false) && !text.empty()) text += ' ';
    text += all.substr(begin, end - begin);
  }
  return text;
}

void InputField::Write(std::string_view typed) {
  if (typed.empty()) return;
  // The count behind the cursor must not exceed the size of the value, or this unsigned
  // subtraction wraps round.
  std::string text = value_.substr(0, value_.size() - Now().behind), rest = value_.substr(text.size());
  bool isMarked = Now().marked.Get() == this;
  for (char c : typed) {
    // Copy and Cut take the whole text, marked or not. For a password the clipboard stays as it
    // was, though Cut still empties the field.
    if ((c == Typed::Copy || c == Typed::Cut) && !isPassword) Device::clipboard = text + rest;
    if (c == Typed::Copy) continue;
    const bool moves = c == Typed::Left || c == Typed::Right || c == Typed::Home || c == Typed::End;
    // The first key after a mark uses it up. Moves only lift it, other keys clear the text first:
    // x typed over a marked "abc" leaves "x". Back and Delete are then done, as clearing was their
    // whole work.
    if (c != Typed::MarkAll && std::exchange(isMarked, false) && !moves) {
      text.clear(), rest.clear();
      if (c == Typed::Back || c == Typed::Delete) continue;
    }
    switch (c) {
      // Marking also takes the cursor to the end, by way of the next case.
      case Typed::MarkAll: isMarked = true; [[fallthrough]];
      case Typed::End: text += std::exchange(rest, ""); break;
      case Typed::Left: rest = TakeLast(text) + rest; break;
      case Typed::Right: text += TakeFirst(rest); break;
      case Typed::Home: rest = std::exchange(text, "") + rest; break;
      case Typed::Back: TakeLast(text); break;
      case Typed::Delete: TakeFirst(rest); break;
      case Typed::Cut: text.clear(), rest.clear(); break;
      case Typed::Paste: text += Pasted(); break;
      // A character of several bytes arrives here byte by byte and is whole again once the last
      // one is added.
      default: text += c;
    }
  }
  // Where there is no more room, what stands there already stays.
  while (characterLimit > 0 && !text.empty() && Units(text + rest) > static_cast<size_t>(characterLimit))
    TakeLast(text);
  // The loop above takes from the text in front of the cursor. With a limit of 5, x typed in
  // "abc|de" is dropped again and "abc|de" stays.
  SetValue(text + rest);
  // Only now, because SetValue moves the cursor to the end when the text changes.
  Now().behind = std::min(rest.size(), value_.size());  // whoever hears of it may have changed it
  // SetValue drew the label while the old mark still held, so it is drawn again here.
  Mark(*this, isMarked);
}

void InputField::Update() {
  // A field that is no longer selected takes no keys and gives up a mark it still holds.
  if (IsSelected())
    Write(Input::TypedText());
  else if (Now().marked.Get() == this)
    Mark(*this, false);
}

std::string InputField::Shown(const std::string& part) const {
  if (isPassword) return std::string(Units(part), '*');
  // The test looks at the whole value and not at the part, so that a part is changed just as it is
  // within the full text. CursorInLabel and OnPress rely on that.
  return Label::StripMarkup(value_) == value_ ? part : Replace(part, "[", "［");  // looks alike and means nothing
}

void InputField::UpdateLabel() {
  if (!label) return;
  const std::string text = Shown(value_);
  label->SetText(value_.empty() ? defaultText : Now().marked.Get() == this ? "[u]" + text + "[/u]" : text);
}

size_t InputField::CursorInLabel() const {
  if (value_.empty()) return 0;
  // Measured as shown, because a replaced bracket takes more bytes than the original. For a
  // password of 6 characters with 2 behind the cursor, 6 - 2 = 4.
  return label->Text().size() - Shown(value_.substr(value_.size() - Now().behind)).size();
}

void InputField::OnSelect(bool selected) {
  // The count is shared, so leaving it would put the next field's cursor at a place that belongs
  // to this one.
  if (!selected) Now().behind = 0;
  if (selected && object->Get<MarkedWhenChosen>()) Mark(*this, true);
}

// He goes on between the letters that he has clicked.
void InputField::OnPress(bool pressed) {
  const auto& touch = EventCamera::CurrentTouch();
  // Only a press that began on this very object moves the cursor; letting go does not.
  if (!pressed || !label || touch.pressed != object) return;
  if (Now().marked.Get() == this) Mark(*this, false);
  const Vector3 place = EventCamera::Main()->ScreenToWorldPoint({touch.position.x, touch.position.y, 0});
  // The label's own space, so that the distance can be compared with what EndOf returns.
  const float x = label->object->InverseTransformPoint(place).x;
  float least = std::numeric_limits<float>::max();
  // Tries each gap between characters, the start and the end included; the break comes before a
  // step past the end. With gaps at 0, 10 and 22 and a click at 14, the distances 14, 4 and 8
  // choose the second. On a tie the earlier one stays.
  for (size_t at = 0;; NextCharacter(value_, at)) {
    const float away = std::abs(label->EndOf(Shown(value_.substr(0, at))) - x);
    if (away < least) least = away, Now().behind = value_.size() - at;
    if (at >= value_.size()) break;
  }
}

bool InputField::IsSelected() const { return EventCamera::SelectedObject() == object; }
void InputField::SetSelected(bool selected) {
  // Without the check, deselecting a field that is not selected would take the selection away from
  // another one.
  if (selected != IsSelected()) EventCamera::SetSelectedObject(selected ? object : nullptr);
}
