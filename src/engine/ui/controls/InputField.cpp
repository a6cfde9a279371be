#include "engine/ui/controls/InputField.h"

#include "engine/input/Input.h"
#include "engine/input/KeyCaps.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Label.h"
#include "lang/Statics.h"
#include "lang/Text.h"

static Handle<InputField>& Marked() { return Global<Handle<InputField>>(); }

void InputField::Fields(FieldList& f) {
  f("label", label, Optional)("defaultText", defaultText, Optional)("value", value_, Optional);
  f("characterLimit", characterLimit, Optional)("isPassword", isPassword, Optional);
}

void InputField::SetValue(const std::string& text) {
  std::string fitting = characterLimit > 0 ? FirstUnits(text, static_cast<size_t>(characterLimit)) : text;
  if (fitting == value_) return;
  value_ = std::move(fitting);
  UpdateLabel();
  onChange();
}

// The whole text, for the next key to replace.
static void Mark(InputField& field, bool all) {
  Marked() = all ? &field : nullptr;
  field.UpdateLabel();
}

static void TakeLast(std::string& text) {
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();  // the rest of a long character
  if (!text.empty()) text.pop_back();
}

// What nobody sees: breaks, what turns the letters after it round, and what names of nothing are made of. Emojis and
// Persian need U+200C and U+200D.
static bool IsUnseen(char32_t c) {
  return c < ' ' || c == 0x7F || c == 0xAD || c == 0x200B || c == 0x200E || c == 0x200F ||
         (c >= 0x2028 && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || c == 0xFEFF;
}

static std::string Pasted() {
  const std::string& all = Device::clipboard;
  std::string text;
  for (size_t begin = 0, end = 0; begin < all.size(); begin = end)
    if (!IsUnseen(NextCharacter(all, end))) text += all.substr(begin, end - begin);
  return text;
}

static void Write(InputField& field, std::string_view typed) {
  if (typed.empty()) return;
  std::string text = field.Value();
  bool isMarked = Marked().Get() == &field;
  for (char c : typed) {
    if (c == Typed::Copy || c == Typed::Cut)
      if (!field.isPassword) Device::clipboard = text;
    if (c == Typed::Copy) continue;
    if (c != Typed::MarkAll && std::exchange(isMarked, false)) {
      text.clear();
      if (c == Typed::Back) continue;
    }
    switch (c) {
      case Typed::MarkAll: isMarked = true; break;
      case Typed::Back: TakeLast(text); break;
      case Typed::Cut: text.clear(); break;
      case Typed::Paste: text += Pasted(); break;
      default: text += c;
    }
  }
  field.SetValue(text);
  Mark(field, isMarked);
}

void InputField::Update() {
  if (IsSelected())
    Write(*this, Input::TypedText());
  else if (Marked().Get() == this)
    Mark(*this, false);
}

void InputField::UpdateLabel() {
  if (!label) return;
  if (value_.empty()) return label->SetText(defaultText);
  std::string text = isPassword ? std::string(Units(value_), '*') : value_;
  if (Label::StripMarkup(text) != text) text = Replace(text, "[", "［");  // looks alike and means nothing
  label->SetText(Marked().Get() == this ? "[u]" + text + "[/u]" : text);
}

bool InputField::IsSelected() const { return EventCamera::SelectedObject() == object; }
void InputField::SetSelected(bool selected) {
  if (selected != IsSelected()) EventCamera::SetSelectedObject(selected ? object : nullptr);
}
