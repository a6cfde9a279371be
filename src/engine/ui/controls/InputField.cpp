#include "engine/ui/controls/InputField.h"

#include "engine/input/Input.h"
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

// Ctrl+A marks the whole text, for the next key to replace.
static void Mark(InputField& field, bool all) {
  Marked() = all ? &field : nullptr;
  field.UpdateLabel();
}

void InputField::Update() {
  constexpr int32 kRightControl = 305, kLeftControl = 306;
  const bool isMarked = Marked().Get() == this;
  if (isMarked && !IsSelected()) Mark(*this, false);
  if (!IsSelected()) return;
  if (Input::GetKeyDown('a') && (Input::GetKey(kLeftControl) || Input::GetKey(kRightControl))) return Mark(*this, true);
  auto& typed = Input::TypedText();
  if (typed.empty()) return;
  if (isMarked) Mark(*this, false);
  std::string text = isMarked ? "" : value_;
  for (char c : typed) {
    if (c != '\b') {
      text += c;
      continue;
    }
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();  // the rest of a long character
    if (!text.empty()) text.pop_back();
  }
  SetValue(text);
}

void InputField::UpdateLabel() {
  if (!label) return;
  if (value_.empty()) return label->SetText(defaultText);
  const std::string text = isPassword ? std::string(Units(value_), '*') : value_;
  label->SetText(Marked().Get() == this ? "[u]" + text + "[/u]" : text);
}

bool InputField::IsSelected() const { return EventCamera::SelectedObject() == object; }
void InputField::SetSelected(bool selected) {
  if (selected != IsSelected()) EventCamera::SetSelectedObject(selected ? object : nullptr);
}
