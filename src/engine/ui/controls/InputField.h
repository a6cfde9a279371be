#pragma once
#include <string>

#include "engine/ui/EventListener.h"

class Label;

// A line of text that the player writes: while it is selected, what he types goes here.
class InputField final : public Component, public PointerEvents {
 public:
  Handle<Label> label;       // shows the text, or the hint while there is none
  std::string defaultText;   // the hint
  int32 characterLimit = 0;  // in 16-bit units; 0: none
  bool isPassword = false;   // shown as stars
  Event<> onChange;

  const std::string& Value() const { return value_; }
  void SetValue(const std::string& text);  // cut to the limit
  bool IsSelected() const;                 // it takes the keys
  void SetSelected(bool selected);
  void UpdateLabel();

  size_t CursorInLabel() const;  // before that byte of its text the next letter will stand

  void Start() override { UpdateLabel(); }
  void Update() override;
  void OnPress(bool pressed) override;
  void OnSelect(bool selected) override;
  void Fields(FieldList& f) override;

 private:
  void Write(std::string_view typed);
  std::string Shown(const std::string& part) const;  // of the text

  std::string value_;
};
