#pragma once
#include <string>
#include <string_view>

#include "engine/ui/Widget.h"

NAMED_ENUM(Overflow, ShrinkContent, ClampContent, ResizeFreely, ResizeHeight);
NAMED_ENUM(Alignment, Automatic, Left, Center, Right);
NAMED_ENUM(FontStyle, Normal, Bold, Italic, BoldAndItalic);
NAMED_ENUM(LabelEffect, None, Shadow, Outline);

// Text. Its size is right as soon as the text is set. Markup takes no room: [rrggbb] opens a colour, [-] closes it;
// [b] [i] [u] [s] with [/b] and so on; [url=data]...[/url].
class Label final : public Widget {
 public:
  const std::string& Text() const { return text_; }  // as it was set, with its markup
  void SetText(std::string text);
  int32 FontSize() const { return fontSize_; }
  void SetFontSize(int32 size);
  int32 SpacingX() const { return spacingX_; }  // between characters
  void SetSpacingX(int32 spacing);
  int32 SpacingY() const { return spacingY_; }  // between lines
  void SetSpacingY(int32 spacing);
  Overflow GetOverflow() const { return overflow_; }
  void SetOverflow(Overflow overflow);
  void SetWidth(int32 width) override;
  void SetHeight(int32 height) override;

  Alignment alignment = Alignment::Automatic;  // as the pivot says
  std::string font;
  FontStyle fontStyle = FontStyle::Normal;
  bool applyGradient = false;
  Color gradientTop, gradientBottom;
  LabelEffect effect = LabelEffect::None;
  Color effectColor = Color::black;

  Vector2 PrintedSize() const;                      // of the text alone
  std::string FittingText(std::string text) const;  // as much of it as this label's height has room for

  // Widths at a font size: a wide character is as wide as high, any other half of that.
  static float Advance(char32_t character, int32 fontSize);
  static std::string StripMarkup(std::string_view text);

  void Fields(FieldList& f) override;

 private:
  void Measure() override;
  void MarkStale() { isStale_ = true; }

  std::string text_;
  int32 fontSize_ = 20, spacingX_ = 0, spacingY_ = 0;
  Overflow overflow_ = Overflow::ResizeFreely;
};

// Text that stands in the 3D scene.
class TextMesh final : public Component {
 public:
  std::string text;
  Color color;
  int32 fontSize = 20;
  void Fields(FieldList& f) override { f("text", text)("color", color)("fontSize", fontSize); }
};
