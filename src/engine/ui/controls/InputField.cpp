#include "engine/ui/controls/InputField.h"

#include "engine/input/Input.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Label.h"
#include "lang/Text.h"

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

void InputField::Update() {
  auto& typed = Input::TypedText();
  if (typed.empty() || !IsSelected()) return;
  std::string text = value_;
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
  if (value_.empty())
    label->SetText(defaultText);
  else
    label->SetText(isPassword ? std::string(Units(value_), '*') : value_);
}

bool InputField::IsSelected() const { return EventCamera::SelectedObject() == object; }
void InputField::SetSelected(bool selected) {
  if (selected != IsSelected()) EventCamera::SetSelectedObject(selected ? object : nullptr);
}
