#include "engine/ui/Label.h"

#include "lang/Text.h"

void Label::Fields(FieldList& f) {
  isStale_ = true;  // whoever asks for the list may write into it
  Widget::Fields(f);
  f("text", text_, Optional)("fontSize", fontSize_, Optional);
  f("spacingX", spacingX_, Optional)("spacingY", spacingY_, Optional)("overflow", overflow_, Optional);
  f("alignment", alignment, Optional)("font", font, Optional)("fontStyle", fontStyle, Optional);
  f("applyGradient", applyGradient, Optional)("gradientTop", gradientTop, Optional);
  f("gradientBottom", gradientBottom, Optional)("effect", effect, Optional)("effectColor", effectColor, Optional);
}

template <class T>
void Label::Change(T& field, T value) {
  if (field == value) return;
  field = std::move(value);
  isStale_ = true;
}
void Label::SetText(std::string text) { Change(text_, std::move(text)); }
void Label::SetFontSize(int32 size) { Change(fontSize_, size); }
void Label::SetSpacingX(int32 spacing) { Change(spacingX_, spacing); }
void Label::SetSpacingY(int32 spacing) { Change(spacingY_, spacing); }
void Label::SetOverflow(Overflow overflow) { Change(overflow_, overflow); }

// Letters with marks, Greek and Cyrillic ones: each is as wide as the one that stands for it here.
static char32_t AsWideAs(char32_t letter) {
  static constexpr struct {
    char32_t first;
    std::u32string_view alike;
  } kAlphabets[] = {
      {U'À',
       U"AAAAAAmCEEEEIIIIGNOOOOO+OUUUUTPEaaaaaaWceeeeiiiiohooooo+ohhhhvSvAaAaAaCcCcCcCcDSGSEeEeEeEeEeGSGS"
       U"GSGSHh%RIiIiIiIiIivLIiKkkLiLiLtLfLINhNhNhwNhOoOoOo中@RrRrRrSsSsSsSsTtTtTtUhUhUhUhUhUhWwTvTXzXzXzf"},
      {U'Ά', U"RfNMr w w~fABLAEXHOIKAMNEOHP ETTOXODITKchfkKSvocchofvvSLLoPSvhPkKkK~fkok~"},
      {U'Ѐ', U"EEOTCSIII中中OUNTHABBT&E中SNNUHMHOHPCTTMXGB中中~MBC中RaevzRe%zKKPSHKoKSckvMvAv%%COvc~PeeEzcsiii%%KPKvK"},
  };
  for (auto& [first, alike] : kAlphabets)
    if (letter >= first && letter - first < alike.size() && alike[letter - first] != ' ') return alike[letter - first];
  return letter;
}

// Accents of their own, and what only says how its neighbours are drawn.
static bool TakesNoRoom(char32_t character) {
  return (character >= 0x300 && character < 0x370) || (character >= 0x200B && character <= 0x200F) ||
         (character >= 0xFE00 && character <= 0xFE0F);
}

float Label::Advance(char32_t character, int32 fontSize) {
  // Thousandths of the size, from the blank to the tilde, of the font that labels are drawn with.
  static constexpr int16_t kWidths[] = {285, 360, 413, 753, 572, 854, 701, 247, 351, 351, 449, 753, 285, 324, 285, 303,
                                        572, 572, 572, 572, 572, 572, 572, 572, 572, 572, 303, 303, 753, 753, 753, 477,
                                        899, 615, 617, 628, 692, 568, 517, 697, 676, 265, 265, 589, 500, 776, 672, 708,
                                        542, 708, 625, 571, 549, 658, 615, 889, 616, 549, 616, 351, 303, 351, 753, 449,
                                        449, 551, 571, 494, 571, 553, 316, 571, 570, 250, 250, 520, 250, 876, 570, 550,
                                        571, 571, 369, 468, 352, 570, 532, 735, 532, 532, 472, 572, 303, 572, 753};
  if (character == U'【' || character == U'】') character = '[';  // that is how they are drawn
  if (character == U'·') character = ' ';                         // as narrow
  if (character > '~') character = AsWideAs(character);
  if (character >= ' ' && character <= '~') return static_cast<float>(fontSize * kWidths[character - ' ']) / 1000;
  if (TakesNoRoom(character)) return 0;
  return static_cast<float>(fontSize) * (character >= 0x1100 ? 1.0f : 0.6f);
}

namespace {

// Length of the tag that begins here; 0 for a mere bracket.
size_t TagLength(std::string_view text, size_t at) {
  if (text[at] != '[') return 0;
  size_t close = text.find(']', at);
  if (close == std::string_view::npos) return 0;
  std::string_view tag = text.substr(at + 1, close - at - 1);
  static constexpr std::string_view kTags[] = {"-", "b", "/b", "i", "/i", "u", "/u", "s", "/s", "/url"};
  bool isColor =
      (tag.size() == 6 || tag.size() == 8) && tag.find_first_not_of("0123456789abcdefABCDEF") == std::string_view::npos;
  bool isTag = isColor || tag.starts_with("url=") || Has(kTags, tag);
  return isTag ? close - at + 1 : 0;
}

}  // namespace

std::string Label::StripMarkup(std::string_view text) {
  std::string plain;
  for (size_t at = 0; at < text.size();) {
    if (size_t tag = TagLength(text, at))
      at += tag;
    else
      plain += text[at++];
  }
  return plain;
}

// No line begins with what ends a sentence, and none ends with what opens a bracket.
static bool Closes(char32_t sign) {
  return std::u32string_view(U"，。、；：！？）》】」』”’…%,.;:!?)").find(sign) != std::u32string_view::npos;
}
static bool Opens(char32_t sign) {
  return std::u32string_view(U"（《【「『“‘(").find(sign) != std::u32string_view::npos;
}

// A single wide character, and the signs behind it.
static bool IsAlone(std::string_view line) {
  const std::string plain = Label::StripMarkup(line);
  size_t at = 0;
  if (plain.empty() || NextCharacter(plain, at) < 0x1100) return false;
  while (at < plain.size())
    if (const char32_t sign = NextCharacter(plain, at); sign != '\n' && !Closes(sign)) return false;
  return true;
}

// Lines end at line feeds and, where the width is fixed, behind the last blank or wide character that has room. A
// longer word is broken, unless the text can shrink a little; a number never is where it can shrink. What would stand
// alone in the last line takes the character before it along.
static std::vector<Label::Line> Break(const Label& label, std::string_view text, float room) {
  using Line = Label::Line;
  constexpr float kShrinks = 1.3f;
  std::vector<Line> lines;
  float width = 0;
  Line stop{0, 0};  // where this line can be broken; nowhere yet while it stands at the line's start
  Line sooner = stop, spare = stop;  // where else it can be; and where the line above could have been
  size_t start = 0;
  char32_t before = 0;
  auto finish = [&](Line line) {
    if (spare.end && IsAlone(text.substr(start, line.end - start))) {
      const float taken = lines.back().width - spare.width;
      lines.back() = spare;
      line.width += taken;
      width += taken;
    }
    lines.push_back(line);
    width -= line.width;
    start = line.end;
    stop = sooner = {start, 0};
    spare = {0, 0};
  };
  for (size_t at = 0; at < text.size();) {
    if (size_t tag = TagLength(text, at)) {
      at += tag;
      continue;
    }
    size_t next = at;
    char32_t character = NextCharacter(text, next);
    if (character == '\n') {
      finish({next, width});
      at = next;
      continue;
    }
    float advance = Label::Advance(character, label.FontSize()) + static_cast<float>(label.SpacingX());
    auto isWide = [](char32_t one) { return one >= 0x1100; };
    const bool isBetween = before == ' ' || isWide(before) || isWide(character);
    if (isBetween && at > start && !Closes(character) && !Opens(before)) sooner = std::exchange(stop, {at, width});
    auto isFigure = [](char32_t one) { return one > ' ' && one < '@'; };  // and signs, as in 12/500
    const bool isNumber = isFigure(before) && isFigure(character);
    const bool isWhole = label.GetOverflow() == Overflow::ShrinkContent && !isWide(character) && stop.end == start &&
                         (isNumber || width + advance <= kShrinks * room);
    if (width + advance > room && at > start && character != ' ' && !isWhole) {
      if (stop.end == start) stop = {at, width};
      const Line other = sooner.end > start ? sooner : Line{0, 0};
      finish(stop);
      spare = other;
    }
    width += advance;
    at = next;
    before = character;
  }
  finish({text.size(), width});
  return lines;
}

std::vector<Label::Line> Label::Wrap(std::string_view text) const {
  const bool isFree = overflow_ == Overflow::ResizeFreely;
  float room = isFree ? std::numeric_limits<float>::max() : static_cast<float>(width_);
  auto lines = Break(*this, text, room);
  // Smaller letters have room for more in a line.
  constexpr float kStep = 1.1f;
  const float height = static_cast<float>(height_ + 4);
  for (float shrinks = 1; overflow_ == Overflow::ShrinkContent && lines.size() > 1 &&
                          LineHeight() * static_cast<float>(lines.size()) > height * shrinks;) {
    shrinks *= kStep;
    lines = Break(*this, text, room *= kStep);
  }
  return lines;
}

Vector2 Label::PrintedSize() const {
  if (text_.empty()) return {};
  auto lines = Wrap(text_);
  float width = 0;
  for (auto& line : lines) width = std::max(width, line.width);
  return {width, static_cast<float>(lines.size()) * LineHeight() - static_cast<float>(spacingY_)};
}

float Label::WidthOf(std::string_view part) const {
  float width = 0;
  for (size_t at = 0; at < part.size();)
    if (const size_t tag = TagLength(part, at))
      at += tag;
    else
      width += Advance(NextCharacter(part, at), fontSize_) + static_cast<float>(spacingX_);
  return width;
}

float Label::EndOf(std::string_view begin) const {
  const Rect rect = LocalRect();
  const float whole = std::max(WidthOf(text_), 1.0f);
  const float shrink = overflow_ == Overflow::ResizeFreely ? 1 : std::min(rect.width / whole, 1.0f);
  return rect.x + (rect.width - whole * shrink) * Share() + WidthOf(begin) * shrink;
}

float Label::Share() const {
  const int32 column = static_cast<int32>(pivot) % 3;
  return static_cast<float>(alignment == Alignment::Automatic ? column : static_cast<int32>(alignment) - 1) / 2;
}

std::string Label::FittingText(const std::string& text) const {
  size_t rows = static_cast<size_t>(std::max(1.0f, static_cast<float>(Height() + spacingY_) / LineHeight()));
  auto lines = Break(*this, text, static_cast<float>(width_));
  return lines.size() <= rows ? text : text.substr(0, lines[rows - 1].end);
}

void Label::Measure() {
  if (overflow_ != Overflow::ResizeFreely && overflow_ != Overflow::ResizeHeight) return;
  Vector2 size = PrintedSize();
  if (overflow_ == Overflow::ResizeFreely) width_ = ToInt(std::ceil(size.x));
  height_ = ToInt(std::ceil(size.y));
}

void Label::SetWidth(int32 width) {
  Widget::SetWidth(width);
  isStale_ = true;
}
void Label::SetHeight(int32 height) {
  Widget::SetHeight(height);
  isStale_ = true;
}

void TextMesh::Fields(FieldList& f) {
  f("text", text, Optional)("color", color, Optional)("fontSize", fontSize, Optional);
}
