/*
 * Lets numbers and icons rise, grow and fade above a target. Add and AddIcon take a spent entry or
 * make one, and Begin gives it its start time and a random place among the active ones. Update
 * moves the active entries along the curves, has MakeRoom find each a free place once, and puts it
 * back for reuse when its time is over. Since neighbours matter, Rise also looks at the entries of
 * the other HUDTexts under the same parent.
 */
#include "ui/bars/HUDText.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/Sprite.h"
#include "ui/bars/HudTextManager.h"

// New entries start at this scale and Run never goes below it, so none is scaled to zero.
static constexpr float kSmallest = 0.001f;

HUDText::HUDText() {
  // With these defaults a text has grown to full size after 0.25 s, fades between 1 s and 3 s, and
  // is then done.
  offsetCurve.keys = {{0, 0}, {3, 40}};
  offsetCurvex.keys = {{0, 0}, {0, 0}};
  alphaCurve.keys = {{1, 1}, {3, 0}};
  scaleCurve.keys = {{0, 0}, {0.25f, 1}};
}

void HUDText::Fields(FieldList& f) {
  f("font", font, Optional)("fontSize", fontSize, Optional)("fontSpacingX", fontSpacingX, Optional);
  f("fontStyle", fontStyle, Optional)("applyGradient", applyGradient, Optional)("gradientTop", gradientTop, Optional);
  f("gradienBottom", gradienBottom, Optional)("effect", effect, Optional)("effectColor", effectColor, Optional);
  f("goEffect", goEffect, Optional)("hudTextSize", hudTextSize, Optional)("spriteSize", spriteSize, Optional);
  f("spriteOffset", spriteOffset, Optional)("offsetCurve", offsetCurve, Optional);
  f("offsetCurvex", offsetCurvex, Optional)("alphaCurve", alphaCurve, Optional)("scaleCurve", scaleCurve, Optional);
}

void HUDText::Add(const std::string& text, Color c, const std::string& spriteName) {
  // Nothing is queued: what comes while this is off is lost.
  if (!Enabled()) return;
  Entry entry = texts_.unused.empty() ? MakeText() : Take(texts_);
  entry.widget->color = c;
  auto label = entry.widget.As<Label>();
  label->SetText(text);
  label->applyGradient = applyGradient && spriteName.empty();  // an element has its own colour
  Begin(texts_, entry, spriteName);
}

void HUDText::AddIcon(int32 skillType, const std::string& spriteName) {
  if (!Enabled()) return;
  Begin(icons_, icons_.unused.empty() ? MakeIcon(skillType) : Take(icons_), spriteName);
}

HUDText::Entry HUDText::Take(Entries& entries) const {
  Entry entry = entries.unused.back();
  entries.unused.pop_back();
  // A reused entry is lifted above all that stand here now, as a new one would be.
  entry.widget->depth = NextDepth();
  entry.widget->object->SetActive(true);
  return entry;
}

void HUDText::Begin(Entries& entries, Entry entry, const std::string& spriteName) {
  entry.time = Time::RealtimeSinceStartup();
  entry.offset = Random::Range(150.0f, 220.0f);
  entry.offsetx = Random::Range(40.0f, 60.0f);
  // A reused entry still has this set from its last run and must look for room again.
  entry.hasRoom = false;
  if (entry.sprite) entry.sprite->spriteName = spriteName;
  entries.active.push_back(entry);
}

int32 HUDText::NextDepth() const {
  int32 depth = -1;
  for (auto& widget : object->GetAllBelow<Widget>()) depth = std::max(depth, widget->depth);
  return depth + 1;
}

template <class T>
static Handle<T> AddWidget(Handle<SceneObject> parent, const std::string& name) {
  auto object = SceneObject::Create(name, parent);
  object->ResetLocalPose();
  object->layer = parent->layer;
  return object->Add<T>();
}

HUDText::Entry HUDText::MakeText() {
  Entry entry;
  // Asked before the widget is added, so that its own depth doesn't count.
  const int32 depth = NextDepth();
  auto label = AddWidget<Label>(object, std::to_string(texts_.counter++));
  label->depth = depth;
  label->font = font;
  label->SetFontSize(fontSize);
  label->SetSpacingX(fontSpacingX);
  label->fontStyle = fontStyle;
  label->gradientTop = gradientTop;
  label->gradientBottom = gradienBottom;
  label->effect = effect;
  label->effectColor = effectColor;
  label->SetOverflow(Overflow::ResizeFreely);
  label->pivot = Pivot::Left;
  entry.widget = label;
  AddElement(entry);
  Decorate(entry);
  return entry;
}

HUDText::Entry HUDText::MakeIcon(int32 skillType) {
  Entry entry;
  const int32 depth = NextDepth();
  auto picture = AddWidget<Sprite>(object, std::to_string(icons_.counter++));
  auto manager = HudTextManager::Instance();
  picture->depth = depth;
  picture->atlas = manager->immuneAtlas;
  picture->spriteName = manager->immuneSpriteName;
  picture->SetSize(ToInt(hudTextSize.x), ToInt(hudTextSize.y));
  picture->pivot = Pivot::Left;
  entry.widget = picture;
  if (skillType != 1) AddElement(entry);
  Decorate(entry);
  return entry;
}

void HUDText::AddElement(Entry& entry) const {
  // A child of the text, so it moves and scales with it.
  entry.sprite = AddWidget<Sprite>(entry.widget->object, "element");
  entry.sprite->object->localPosition = {spriteOffset.x, spriteOffset.y, 0};
  entry.sprite->atlas = HudTextManager::Instance()->buffals;
  entry.sprite->SetSize(ToInt(spriteSize.x), ToInt(spriteSize.y));
}

void HUDText::Decorate(Entry& entry) const {
  if (goEffect) {
    auto decoration = goEffect->Copy(entry.widget->object);
    if (auto widget = decoration->Get<Widget>()) widget->depth = entry.widget->depth;
  }
  entry.widget->object->localScale = Vector3::one * kSmallest;
}

void HUDText::Update() {
  const double now = Time::RealtimeSinceStartup();
  // offsetCurvex doesn't count: if it is longer than the other three, its rest is never reached.
  const float end = std::max({offsetCurve.Length(), alphaCurve.Length(), scaleCurve.Length()});
  Run(texts_, now, end);
  Run(icons_, now, end);
}

// A blow often strikes several who stand together, or one several times: each number is read above the other, or beside
// the column when that is full. All rise alike from then on.
void HUDText::MakeRoom(Entry& entry) const {
  constexpr int32 kColumns = 3;  // of a whole throng some have to share
  // Four lines make a column: at font size 16 a text that starts at 150 can be pushed up to 214.
  const float lowest = entry.offset, highest = lowest + 4 * static_cast<float>(fontSize);
  entry.hasRoom = true;
  // Rise runs before each test. A result of exactly highest, which std::min hands back unchanged,
  // means the column is full: the text returns to its first height and moves right by its width
  // and 1.6 font sizes. In the third column it stays at the top, even over another.
  for (int32 column = 1; Rise(entry, highest), entry.offset == highest && column < kColumns; column++) {
    entry.offset = lowest;
    entry.offsetx += static_cast<float>(entry.widget->Width()) + 1.6f * static_cast<float>(fontSize);  // the sign
  }
}

void HUDText::Rise(Entry& entry, float highest) const {
  const float width = static_cast<float>(entry.widget->Width());
  std::vector<std::pair<float, float>> taken;  // heights, and how far to keep off them
  for (auto& other : object->Parent()->GetAllBelow<HUDText>())
    for (auto entries : {&other->texts_, &other->icons_})
      for (auto& text : entries->active) {
        if (!text.hasRoom || !text.widget || text.widget == entry.widget) continue;
        // Others may hang above another target, so their place is brought into this object's
        // coordinates, the ones offset and offsetx are in.
        const Vector3 there = object->InverseTransformPoint(text.widget->object->Position());
        // With the pivot at the left, x is the left edge: the two stand apart if one begins after
        // the other ends.
        const bool isBeside =
            there.x > entry.offsetx + width || there.x + static_cast<float>(text.widget->Width()) < entry.offsetx;
        if (!isBeside) taken.emplace_back(there.y, static_cast<float>(fontSize + other->fontSize) / 2);
      }
  // From the lowest up, since each push can lead into the next. With lines of 16, a start at 150
  // is pushed by 145 to 161, and only there meets 170, which pushes it to 186. The other way round
  // 170 would be passed too early.
  std::ranges::sort(taken);
  for (auto [height, line] : taken)
    if (std::abs(height - entry.offset) < line) entry.offset = std::min(height + line, highest);
}

void HUDText::Run(Entries& entries, double now, float end) const {
  const bool canMove = static_cast<bool>(Camera::Main());
  // Backwards, so that erasing an entry doesn't shift those still to come.
  for (size_t i = entries.active.size(); i-- > 0;) {
    Entry& entry = entries.active[i];
    if (!entry.widget) {
      entries.active.erase(entries.active.begin() + static_cast<std::ptrdiff_t>(i));
      continue;
    }
    const auto moved = static_cast<float>(now - entry.time);
    entry.offset += offsetCurve.Evaluate(moved);
    entry.offsetx += offsetCurvex.Evaluate(moved);
    constexpr float kSmall = 0.05f;  // s: it hardly shows, and follows its target by then
    if (!entry.hasRoom && moved > kSmall) MakeRoom(entry);
    entry.widget->color.a = alphaCurve.Evaluate(moved);
    const float scale = std::max(scaleCurve.Evaluate(moved), kSmallest);
    entry.widget->object->localScale = Vector3::one * scale;
    if (canMove) entry.widget->object->localPosition = {entry.offsetx, entry.offset, 0};
    // Undoes what OnDisable did, once updates run again.
    entry.widget->SetEnabled(true);
    if (moved <= end) continue;
    entry.widget->object->SetActive(false);
    // Copied before the erase, after which the reference no longer means this entry.
    entries.unused.push_back(entry);
    entries.active.erase(entries.active.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

void HUDText::OnDisable() {
  // The entries stay active and their real time runs on; those that have expired meanwhile are put
  // away by the next Run.
  for (auto entries : {&texts_, &icons_})
    for (auto& entry : entries->active)
      if (entry.widget) entry.widget->SetEnabled(false);
}
