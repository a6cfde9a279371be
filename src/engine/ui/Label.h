#pragma once
#include <string>
#include <string_view>

#include "engine/ui/Widget.h"

NAMED_ENUM(Overflow, ShrinkContent, ClampContent, ResizeFreely, ResizeHeight);
NAMED_ENUM(Alignment, Automatic, Left, Center, Right);
NAMED_ENUM(FontStyle, Normal, Bold, Italic, BoldAndItalic);
NAMED_ENUM(LabelEffect, None, Shadow, Outline);

// Text. Its size is right as soon as the text is set. Markup takes no room: [rrggbb] opens a colour, [-] closes it;
// [b], [i], [u], [s] and [url=data] are closed by [/b] and so on.
class Label final : public Widget {
 public:
  Label() { isStale_ = true; }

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

  Vector2 PrintedSize() const;                             // of the text alone
  std::string FittingText(const std::string& text) const;  // as much from its start as this label has room for

  // As the font draws it.
  static float Advance(char32_t character, int32 fontSize);
  static std::string StripMarkup(std::string_view text);

  float WidthOf(std::string_view part) const;  // in one line
  float EndOf(std::string_view begin) const;   // where that ends, in a text of one line; units of the object
  float Share() const;                         // of the free room, that lies left of a line

  struct Line {
    size_t end;  // in the text
    float width;
  };
  std::vector<Line> Lines() const { return Wrap(text_); }

  void Fields(FieldList& f) override;

 private:
  template <class T>
  void Change(T& field, T value);
  void Measure() override;
  std::vector<Line> Wrap(std::string_view text) const;
  float LineHeight() const { return static_cast<float>(fontSize_ + spacingY_); }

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
  void Fields(FieldList& f) override;
};
