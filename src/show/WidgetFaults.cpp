/*
 * Looks through the laid picture for what a player would take for a mistake, and returns one line
 * of text for each. SeenParts turns the painter's items into rectangles in painting order,
 * dropping what is hidden or scrolled away, and Faults tests each of them alone and against the
 * others. That order decides what lies above what, so Lay must have filled items and corners
 * before. Pages are also compared by their place in the scene, to tell a page that opened later
 * from one below it.
 */
#include <cmath>

#include "app/AppGlobal.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/TextureWidget.h"
#include "lang/Text.h"
#include "show/WidgetPainter.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/MainButton.h"

// Letters of the language that isn't spoken.
static bool IsForeign(std::string_view text) {
  constexpr int32 kWord = 4;  // shorter ones are units and keys
  int32 letters = 0;
  for (size_t at = 0; at < text.size();) {
    const char32_t character = NextCharacter(text, at);
    if (AppGlobal::WordsLanguage != LanguageType::zh_CN) {
      // One such character is enough, whereas Latin letters have to come in a row.
      if (character >= 0x3400 && character < 0xF000) return true;
    } else if (character < 128 && std::isalpha(static_cast<int>(character))) {
      // Anything else starts the count anew: "HP+MP" never gets past 2, "Boss" reaches 4.
      if (++letters == kWord) return true;
    } else {
      letters = 0;
    }
  }
  return false;
}

// The layer of the page that it stands on, and the page's place there: those that opened later lie above.
static std::pair<size_t, size_t> PlaceOfPage(const SceneObject& object) {
  const auto root = GameUIRoots::Instance ? GameUIRoots::Instance->object : Handle<SceneObject>();
  // Climbs until the parent is a layer right below the root. The 1 added to the layer's index
  // keeps the first layer apart from {0, 0}, which means no page at all.
  for (const SceneObject *page = &object, *layer; (layer = page->Parent().Get()); page = layer)
    if (layer->Parent() == root && layer->name.starts_with("fixedLayout"))
      return {layer->SiblingIndex() + 1, page->SiblingIndex()};
  return {};
}
// Layers are compared first and pages within them second, so {1, 5} comes before {2, 0}. What
// stands on no page was never there before.
static bool WasThereBefore(const SceneObject& object, const SceneObject& other) {
  const auto place = PlaceOfPage(object);
  return place.first && place < PlaceOfPage(other);
}

// What can't be seen, and takes the clicks of a button that can. The ground of a window does so on purpose.
static Handle<SceneObject> WhatTakesClicks(Handle<SceneObject> button) {
  const auto listener = button->Get<EventListener>();
  const auto body = button->Get<BoxCollider>();
  const auto camera = EventCamera::Main();
  if (!listener || listener->onClick.IsEmpty() || !body || !body->Enabled() || !camera) return nullptr;
  const auto onDisplay = [&](Vector3 place) { return Vector2(camera->WorldToScreenPoint(place)); };
  // Asks as a click on the middle of the button's box would. An answer from the button itself, its
  // children or those above it in the tree is in order.
  const auto taker = EventCamera::Pick(onDisplay(body->WorldBounds().center));
  if (!taker || taker->IsChildOf(button) || button->IsChildOf(taker)) return nullptr;
  // A page that opened earlier lies below the button's, so what takes the click there is told even
  // if it can be seen.
  if (WasThereBefore(*taker, *button)) return taker;
  const auto sprite = taker->Get<Sprite>();
  const Bounds area = taker->Get<Collider>()->WorldBounds();
  const bool isSeen = sprite && !sprite->spriteName.empty() && sprite->FinalAlpha() > 0.1f;
  // On a display 1000 pixels wide, anything broader than 900 counts as the ground.
  const bool isGround = onDisplay(area.Max()).x - onDisplay(area.Min()).x > static_cast<float>(Display::width) * 0.9f;
  return isSeen || isGround ? nullptr : taker;
}

// Sides that don't meet give 0 and not a negative length, so the size of what two distant areas
// share is 0.
static Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(std::min(a.x + a.width, b.x + b.width) - x, 0.0f),
          std::max(std::min(a.y + a.height, b.y + b.height) - y, 0.0f)};
}
static float Size(const Rect& a) { return a.width * a.height; }
static Rect WholeDisplay() { return {0, 0, static_cast<float>(Display::width), static_cast<float>(Display::height)}; }

// By their places in the picture. Menus that have slid out, and what is on them, are told apart.
std::vector<WidgetPainter::Part> WidgetPainter::SeenParts(std::vector<Rect>& aside) const {
  constexpr float kVeil = 0.5f, kOpaque = 0.8f;
  const Rect display = WholeDisplay();
  std::vector<Part> parts;
  for (size_t i = 0; i < items_.size(); i++) {
    const Item& item = items_[i];
    if (!item.widget) continue;
    const auto label = dynamic_cast<const Label*>(item.widget.Get());
    // An item's corners end where the next one's begin; those of the last run to the end.
    const size_t end = i + 1 < items_.size() ? items_[i + 1].first : corners_.size();
    // Turned inside out, so that an item of which no corner counts is known by low lying above
    // high, and is left out.
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    float letters = 0, cover = 0;
    for (size_t at = item.first; at < end; at++) {
      const Corner& corner = corners_[at];
      // A text is measured by its letters alone, everything else without letters, shadows and
      // whatever covers less than half.
      if (label ? corner.kind != Text : corner.kind == Text || corner.kind == Shadow || corner.color[3] < kVeil)
        continue;
      low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
      high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
      letters = corner.edge;
      cover = std::max(cover, corner.color[3]);
    }
    if (low.x > high.x) continue;
    const Rect area{low.x, low.y, high.x - low.x, high.y - low.y}, seen = Common(area, item.clip);
    const bool isScrolled = !(item.clip == display);
    // A clip that is still the whole display means no scrolling: a plate with nothing in view
    // there has slid out.
    if (!label && !isScrolled && Size(seen) <= 0) aside.push_back(area);
    // Labels outside of the display stay in the list, for Faults to tell of them; what a scrolled
    // panel cuts by more than half goes.
    if (Size(seen) < Size(area) * 0.5f && (!label || isScrolled)) continue;
    const bool isOpaque = !label && cover >= kOpaque;
    // An opaque plate removes what was painted before it and lies under it by more than nine
    // tenths.
    std::erase_if(
        parts, [&](const Part& below) { return isOpaque && Size(Common(below.area, seen)) > Size(below.area) * 0.9f; });
    // Points into items_, so a part is good only until the next Lay.
    parts.push_back({&item, label, area, letters, isOpaque});
  }
  return parts;
}

// Something above hides enough of a text that it can't be read.
bool WidgetPainter::Covers(const Part& other, const Part& text) {
  const Rect seen = Common(other.area, other.item->clip);
  const bool isTurned = std::abs(other.item->plane.x.y) > 0.01f;  // its corners lie around it
  // Two texts are compared in Faults, and what fills over three tenths of the display is taken for
  // a window.
  if (other.label || isTurned || Size(seen) > 0.3f * Size(WholeDisplay())) return false;
  const float hidden = Size(Common(seen, text.area)) / Size(text.area);
  if (hidden < 0.06f || (!other.isOpaque && hidden > 0.5f)) return false;  // a veil says that it is done
  // Between two panels it counts only if the cover's page is older than the text's; a newer page
  // may hide what is below.
  const bool isSameSheet = other.item->order.panelPlace == text.item->order.panelPlace;
  return isSameSheet || WasThereBefore(*other.item->widget->object, *text.label->object);
}

bool WidgetPainter::IsWiderThanItsPlate(const Part& text, const std::vector<Part>& parts) {
  constexpr float kSlack = 3;
  const Rect& area = text.area;
  // The nearest ancestor with a plate in the list decides alone. A text whose middle lies outside
  // of it is a caption beside it and passes.
  for (auto above = text.label->object->Parent(); above; above = above->Parent()) {
    auto plate = std::ranges::find_if(
        parts, [&](const Part& other) { return !other.label && other.item->widget->object.Get() == above.Get(); });
    if (plate == parts.end()) continue;
    const Rect& ground = plate->area;
    return ground.Contains(area.Center()) &&
           (area.x < ground.x - kSlack || area.x + area.width > ground.x + ground.width + kSlack);
  }
  return false;
}

// What a camera has drawn looks too thin or too broad where its picture has another shape.
static bool IsOutOfShape(const Widget& widget, const Rect& area) {
  auto* shown = dynamic_cast<const TextureWidget*>(&widget);
  auto drawn = shown ? shown->mainTexture.As<RenderTexture>() : nullptr;
  if (!drawn) return false;
  // A square picture shown 200 by 100 gives 2, far from the 1 of an undistorted one; up to 0.05 is
  // let pass.
  const float broader = area.width / area.height * static_cast<float>(drawn->height) / static_cast<float>(drawn->width);
  return std::abs(broader - 1) > 0.05f;
}

std::vector<std::string> WidgetPainter::Faults() const {
  constexpr float kLeast = 12;
  const Rect display = WholeDisplay();
  std::vector<Rect> aside;
  const std::vector<Part> parts = SeenParts(aside);
  std::vector<std::string> faults;
  int32 golden = 0;
  for (auto& part : parts) {
    const Rect& area = part.area;
    if (IsOutOfShape(*part.item->widget, area)) faults.push_back("out of shape: " + part.item->widget->object->Path());
    if (auto sprite = dynamic_cast<const Sprite*>(part.item->widget.Get())) {
      golden += IsMain(*sprite->object);
      // Buttons in a scroll view are cut while it moves, so they are let off.
      const bool isButton = sprite->object->Get<BoxCollider>() && !sprite->object->GetAbove<ScrollView>();
      if (isButton && area.width < display.width * 0.6f && part.item->alpha > 0.3f &&
          Size(Common(area, display)) < Size(area) * 0.97f)
        faults.push_back("cut by the edge: " + sprite->object->Path());
      if (auto taker = part.item->alpha > 0.3f ? WhatTakesClicks(sprite->object) : nullptr)
        faults.push_back("its clicks go to " + taker->Path() + ": " + sprite->object->Path());
    }
    if (!part.label || part.item->alpha < 0.3f) continue;
    const std::string text = Label::StripMarkup(part.label->Text());
    auto tell = [&](const std::string& what) {
      faults.push_back(what + ": \"" + Replace(text.substr(0, 60), "\n", " ") + "\" " + part.label->object->Path());
    };
    // Comes before the tests below, as a text on a menu that has slid out would fail the first of
    // them.
    if (std::ranges::any_of(aside, [&](const Rect& menu) { return Size(Common(menu, area)) > Size(area) * 0.9f; }))
      continue;
    if (Size(Common(area, display)) < Size(area) * 0.98f) tell("outside");
    if (part.letters < kLeast) tell("only " + std::to_string(ToInt(part.letters)) + " pixels high");
    if (IsForeign(text)) tell("in the other language");
    for (auto& other : parts) {
      // Only parts painted earlier are compared, so a pair is told once, by its upper text.
      if (&other == &part) break;
      const Rect both = Common(other.area, area);
      if (!other.label || Size(both) <= 0.15f * std::min(Size(other.area), Size(area))) continue;
      // The list doesn't change in this loop, so addresses give the order, and the range holds
      // what was painted from the lower text up to this one.
      const bool isHidden = std::any_of(&other, &part, [&](const Part& between) {
        return between.isOpaque && Size(Common(between.area, both)) > Size(both) * 0.9f;
      });
      if (!isHidden) tell("lies on \"" + Label::StripMarkup(other.label->Text()).substr(0, 30) + "\"");
    }
    const Part* const end = parts.data() + parts.size();
    // Starts behind the text itself: only what is painted later can cover it.
    auto* cover = std::find_if(&part + 1, end, [&](const Part& other) { return Covers(other, part); });
    if (cover != end) tell("covered by " + cover->item->widget->object->Path());
    if (IsWiderThanItsPlate(part, parts)) tell("wider than its plate");
  }
  if (golden > 1) faults.push_back(std::to_string(golden) + " golden things");
  return faults;
}
