// Labels: which size their letters have, where each stands, and its colour.
#include "engine/physics/Collider.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/TextStrip.h"
#include "engine/ui/UIRoot.h"
#include "lang/Text.h"
#include "show/WidgetPainter.h"
#include "ui/UIControlBase.h"

namespace {

std::vector<Color> colors;  // opened by markup; it can go on in the next line

// What markup has set for the letters that follow.
struct Style {
  bool isBold, isSlanted = false, isUnderlined = false, isStruck = false;

  // Takes the tag that begins there, or nothing. Returns its length.
  size_t Take(std::string_view text) {
    const size_t close = text.find(']');
    if (close == std::string_view::npos) return 0;
    const std::string_view tag = text.substr(1, close - 1);
    if ((tag.size() == 6 || tag.size() == 8) &&
        tag.find_first_not_of("0123456789abcdefABCDEF") == std::string_view::npos) {
      auto part = [&](size_t i) {
        return static_cast<float>(std::stoi(std::string(tag.substr(i, 2)), nullptr, 16)) / 255;
      };
      colors.push_back({part(0), part(2), part(4), tag.size() == 8 ? part(6) : 1});
    } else if (tag == "-") {
      if (!colors.empty()) colors.pop_back();
    } else if (tag == "b" || tag == "/b") {
      isBold = tag == "b";
    } else if (tag == "i" || tag == "/i") {
      isSlanted = tag == "i";
    } else if (tag == "u" || tag == "/u") {
      isUnderlined = tag == "u";
    } else if (tag == "s" || tag == "/s") {
      isStruck = tag == "s";
    } else if (tag != "/url" && !tag.starts_with("url=")) {
      return 0;
    }
    return close + 1;
  }
};

bool IsBold(const Label& label) {
  return label.fontStyle == FontStyle::Bold || label.fontStyle == FontStyle::BoldAndItalic;
}
bool IsSlanted(const Label& label) {
  return label.fontStyle == FontStyle::Italic || label.fontStyle == FontStyle::BoldAndItalic;
}

bool HasWords(const Label& label) {
  const std::string text = Replace(Label::StripMarkup(label.Text()), " min", "");  // "3 min 16 s" is a figure
  auto isSmall = [](char c) { return c >= 'a' && c <= 'z'; };
  auto isWord = [&](char c, char next) { return isSmall(c) && isSmall(next); };  // "x100" is none
  return std::ranges::adjacent_find(text, isWord) != text.end();
}

// Large words are set like the titles of a book; what is pressed stays plain, and so do figures that stand alone.
bool IsTitle(const Label& label) {
  constexpr float kLarge = 28, kLargeBold = 24;
  const auto above = label.object->Parent();
  // Which is as large as the display allows.
  const bool isOfPage = !above || above->Get<UIControlBase>() || above->Get<UIRoot>();
  const float size = static_cast<float>(label.FontSize()) * (isOfPage ? 1 : above->localScale.x);
  if (size < (IsBold(label) ? kLargeBold : kLarge)) return false;
  const auto listener = above ? above->Get<EventListener>() : nullptr;
  if (listener && !listener->onClick.IsEmpty()) return false;
  if (HasWords(label)) return true;
  auto leads = [&](const SceneObject* beside) {  // "Level" and its number are one title
    const auto words = beside->ActiveSelf() ? beside->Get<Label>() : nullptr;
    return words && words->FontSize() == label.FontSize() && HasWords(*words) &&
           beside->localPosition.y == label.object->localPosition.y;
  };
  return above && std::ranges::any_of(above->Children(), leads);
}

// Letters are whole pixels high. Half a one is common, and counts alike wherever a text stands.
float WholePixels(float high) { return std::round(high + 0.01f); }

// How much larger or smaller than it says a label is drawn, so that its lines fit and can be read.
float ScaleOf(const Label& label, const std::vector<Label::Line>& lines, float widest, float pixelsPerUnit) {
  const Rect room = label.LocalRect();
  const auto size = static_cast<float>(label.FontSize()), count = static_cast<float>(lines.size());
  const bool isFree = label.GetOverflow() == Overflow::ResizeFreely;
  float scale = 1;
  if (label.GetOverflow() == Overflow::ShrinkContent)
    scale = std::min(
        {1.0f, room.width / widest, (room.height + 4) / ((size + static_cast<float>(label.SpacingY())) * count)});
  if (lines.size() == 1) {  // nothing is too small to be read, as long as there is room
    constexpr float kLeast = 12, kMost = 2;
    const float wanted = std::min(kLeast / (size * pixelsPerUnit), kMost);
    scale = std::max(scale, isFree ? wanted : std::min(wanted, room.width / widest));
  }
  // Rounded up, a line may outgrow its place.
  constexpr float kSlack = 1.02f;
  const float letters = size * scale * pixelsPerUnit, grown = WholePixels(letters) / letters;
  if (!isFree && widest * scale * grown > room.width * kSlack) scale *= std::floor(letters) / letters;
  return scale;
}

}  // namespace

WidgetPainter::Corner WidgetPainter::Letter(const Glyphs::Glyph& glyph, float pixels) {
  Corner corner{};
  corner.kind = Text;
  corner.edge = pixels;  // for Faults
  // u and v of two opposite corners travel in the places that plates use.
  corner.u = glyph.u0;
  corner.v = glyph.v1;
  corner.placeX = glyph.u1;
  corner.placeY = glyph.v0;
  return corner;
}

// With its shadow or outline.
void WidgetPainter::DrawLetter(const Item& item, const Glyphs::Glyph& glyph, Vector2 pen, int pixels, Color color,
                               const Label* label) {
  auto put = [&](Vector2 off, Color top, Color bottom) {
    const float left = std::round(pen.x + glyph.left + off.x), high = pen.y + glyph.top + off.y;
    Quad(item, {left, high - glyph.height}, {left + glyph.width, high - glyph.height}, {left + glyph.width, high},
         {left, high}, Letter(glyph, static_cast<float>(pixels)), top, bottom);
  };
  if (label && label->effect != LabelEffect::None) {
    const float far = std::max(1.0f, static_cast<float>(pixels) / 16);
    const float slant = far > 2 ? 0.75f * far : far;  // around large letters the outline is round
    const std::initializer_list<Vector2> shadow = {{far, -far}},
                                         outline = {{-far, 0},        {far, 0},       {0, -far},       {0, far},
                                                    {-slant, -slant}, {slant, slant}, {slant, -slant}, {-slant, slant}};
    const bool isOutline = label->effect == LabelEffect::Outline;
    Color edge = label->effectColor;
    edge.a *= color.a * color.a * color.a * item.alpha * item.alpha;  // copies add up, also while a text fades
    if (isOutline && pixels < 18) edge.a *= 0.45f;                    // it would fill the holes of small letters
    for (auto off : isOutline ? outline : shadow) put(off, edge, edge);
  }
  const bool isGradient = label && label->applyGradient && colors.empty();
  put({}, isGradient ? label->gradientTop : color, isGradient ? label->gradientBottom : color);
}

// Text from a pen position on its base line, with markup if it is a label's. Returns how far it went, pixels.
float WidgetPainter::DrawText(const Item& item, std::string_view text, Vector2 pen, float size, Color color,
                              bool isBold, const Label* label) {
  const float scale = item.plane.x.Length();
  const int pixels = std::max(ToInt(WholePixels(size * scale)), 4);
  const Vector2 start = item.plane(pen);
  const float y = std::round(start.y), spacing = label ? static_cast<float>(label->SpacingX()) * scale : 0;
  float x = std::round(start.x);
  const bool isTitle = label && IsTitle(*label);
  const bool isCounted = label && !isTitle && !HasLettersFromRight(label->Text());  // with the label's own widths
  Style style{isBold, label && IsSlanted(*label)};
  // What lies outside of the picture isn't drawn, apart from its markup. A line may still be moved a little to the
  // side.
  const float wide = static_cast<float>(Display::width), aside = wide / 4, beyond = 2 * static_cast<float>(pixels);
  const bool isOutside = y < -beyond || y > static_cast<float>(Display::height) + beyond;
  for (size_t at = 0; at < text.size();) {
    if (isOutside || (x > wide + aside && !isCounted)) at = label ? text.find('[', at) : text.npos;
    if (at == text.npos) break;
    if (const size_t tag = label && text[at] == '[' ? style.Take(text.substr(at)) : 0) {
      at += tag;
      continue;
    }
    const char32_t character = NextCharacter(text, at);
    if (character == '\n') continue;
    if (x > wide + aside) {  // its line is placed by the whole length
      x += Label::Advance(character, pixels) + spacing;
      continue;
    }
    auto& glyph = glyphs_.Of(character, pixels, style.isBold, style.isSlanted, isTitle);
    const float advance = isCounted ? Label::Advance(character, pixels) : glyph.advance;
    const float next = x + advance + spacing;
    if (x < -aside - glyph.width) {
      x = next;
      continue;
    }
    // Arrows, stars and other signs stand amid the room that is counted for them.
    const float inCell = character >= U'←' && character < U'⺀' ? (advance - glyph.advance) / 2 : 0;
    const Color own = label && !colors.empty()
                          ? Color{colors.back().r, colors.back().g, colors.back().b, color.a * colors.back().a}
                          : color;
    DrawLetter(item, glyph, {x + inCell, y}, pixels, own, label);
    auto line = [&](float up) {
      Corner corner{};
      corner.halfX = advance / 2;
      corner.halfY = 1;
      Quad(item, {x, y + up}, {x + advance, y + up}, {x + advance, y + up + 2}, {x, y + up + 2}, corner, own, own);
    };
    if (style.isUnderlined) line(-3);
    if (style.isStruck) line(static_cast<float>(pixels / 4));
    x = next;
  }
  return x - std::round(start.x);
}

// Where the next letter will stand.
void WidgetPainter::DrawCursor(const Item& item, Vector2 foot, float size) {
  if (std::fmod(Time::unscaledTime, 1.0) > 0.55) return;
  const SkinPart part{0, Color::white, Color::white};
  DrawPlate(item, {foot.x + 1, foot.y - size * 0.18f, 2, size}, part, item.widget->color);
}

void WidgetPainter::DrawLabel(const Item& item, const Label& label) {
  const auto parent = label.object->Parent();
  const auto field = parent ? parent->Get<InputField>() : nullptr;
  const bool isWritten = field && field->IsSelected();
  if (label.Text().empty() && !isWritten) return;
  const float pixels = item.plane.x.Length();                     // for each unit
  if (static_cast<float>(label.FontSize()) * pixels < 1) return;  // turned aside, or still growing
  const auto lines = label.Lines();
  float widest = 1;
  for (auto& line : lines) widest = std::max(widest, line.width);
  const float scale = ScaleOf(label, lines, widest, pixels), size = static_cast<float>(label.FontSize()) * scale;

  // Where there is room, lines keep apart.
  constexpr float kApart = 1.25f;
  const Rect room = label.LocalRect();
  const auto count = static_cast<float>(lines.size());
  const float close = size + static_cast<float>(label.SpacingY()) * scale;
  const float height = count > 1 ? std::max(close, std::min(room.height / count, size * kApart)) : close;
  const float whole = height * (count - 1) + close;
  const float row = static_cast<float>(static_cast<int32>(label.pivot) / 3) / 2;
  float top = room.y + room.height - (room.height - whole) * row;
  const float share = label.Share();
  auto leftOf = [&](float width) { return room.x + (room.width - width) * share; };

  const auto touched = field ? field->object->Get<Collider>() : nullptr;  // where nobody may write it is a mere text
  const bool isHint = field && field->Value().empty() && touched && touched->Enabled();
  Color color = label.color;
  color.a = isHint ? 0.5f : 1;  // the label's own is in the item's already
  const bool hasStrip = !!label.object->Get<TextStrip>();
  const std::string_view all = label.Text();
  const size_t cursor = isWritten ? field->CursorInLabel() : 0;
  size_t start = 0;
  colors.clear();
  for (auto& line : lines) {
    if (label.GetOverflow() == Overflow::ClampContent && top - height < room.y - height / 2) break;
    const float width = line.width * scale, foot = top - size * 0.86f;
    std::string_view text = all.substr(start, line.end - start);
    const bool isBroken = !isWritten && &line != &lines.back();
    if (isBroken && text.ends_with(' ')) text.remove_suffix(1);  // the blank would push the line aside
    const std::string turned = HasLettersFromRight(text) ? AsDrawn(text) : "";
    if (!turned.empty()) text = turned;
    if (hasStrip) {
      constexpr float kBeside = 4;
      constexpr Color dark{0.04f, 0.07f, 0.09f, 0.6f};
      const float wide = width * WholePixels(size * pixels) / (size * pixels);
      DrawPlate(item, {leftOf(wide) - kBeside, top - size * 1.12f, wide + 2 * kBeside, size * 1.2f}, {4, dark, dark},
                Color::white);
    }
    const size_t first = corners_.size();
    const float drawn = DrawText(item, text, {leftOf(width), foot}, size, color, IsBold(label), &label);
    // Letters of another width than the label has counted with, if only by whole pixels, go where their end belongs.
    const float lacking = std::round((width * pixels - drawn) * share);
    for (size_t i = first; i < corners_.size(); i++) corners_[i].x += lacking;
    const bool isLast = line.end == all.size();
    if (isWritten && cursor >= start && (cursor < line.end || isLast)) {
      const float before = label.WidthOf(all.substr(start, cursor - start)) / std::max(line.width, 1.0f);
      DrawCursor(item, {leftOf(drawn / pixels) + drawn / pixels * before, foot}, size);
    }
    start = line.end;
    top -= height;
  }
}
