/*
 * Finds what is on the screen by words, by name or by text, and lets English words match a
 * translated label. IsTextSeen looks for a label with the words. FindWidget gathers the colliders
 * that bear them and those hit by a click on such a label, then picks one that can be reached.
 * Both judge labels through SaysThat.
 */
#include "show/NamedWidgets.h"

#include <fstream>
#include <set>

#include "app/AppGlobal.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Widgets.h"
#include "ui/widgets/LanguageSwitches.h"

namespace {

bool IsChineseFor(const std::string& words, const std::string& text) {
  static std::set<std::pair<std::string, std::string>> pairs;
  std::ifstream table(pairs.empty() ? "starter/tables/language.txt" : "");
  // Cells stand in quotes, so a row "a","b","c" splits into b at 3 and c at 5. Pairs are kept, not
  // a map, as one English text may have several translations.
  for (std::string row; std::getline(table, row);)
    if (const auto parts = Split(row, '"'); parts.size() > 5) pairs.emplace(parts[5], parts[3]);
  return pairs.contains({words, text});
}

bool SaysThat(const SceneObject& object, const std::string& words) {
  auto label = object.Get<Label>();
  if (!label) return false;
  const std::string text = Label::StripMarkup(label->Text());
  // In English nothing but the text itself counts. In another language the label's own English
  // caption decides if it has one, and the table is asked only without it.
  if (text == words || AppGlobal::WordsLanguage == LanguageType::en) return text == words;
  auto caption = object.Get<SwitchLabelText>();
  return caption ? caption->EngishString == words : IsChineseFor(words, text);
}

}  // namespace

bool IsTextSeen(const std::string& words) {
  bool isSeen = false;
  Scenes::WalkRoots([&](SceneObject& root) {
    auto labels = root.GetAllBelow<Label>();
    isSeen = std::ranges::any_of(labels, [&](auto& label) { return SaysThat(*label->object, words); });
    // Handed back to end the walk at a hit; a further root would overwrite the result.
    return isSeen;
  });
  return isSeen;
}

// What a click on that text hits.
static Handle<SceneObject> Under(const Label& text) {
  auto camera = EventCamera::Main();
  if (!camera) return nullptr;
  // The middle of the text is taken to the screen, and whatever is picked there is the answer.
  const Vector2 middle = text.LocalRect().Center();
  const Vector3 place = camera->WorldToScreenPoint(text.object->TransformPoint({middle.x, middle.y, 0}));
  return EventCamera::Pick({place.x, place.y});
}

Handle<SceneObject> FindWidget(const std::string& words) {
  std::vector<Handle<SceneObject>> found, beside;
  Scenes::WalkRoots([&](SceneObject& root) {
    for (auto& widget : root.GetAllBelow<Collider>()) {
      Handle<SceneObject> object = widget->object;
      if (object->layer != Layers::kUI || !widget->Enabled()) continue;
      auto labels = object->GetAllBelow<Label>();
      if (object->name == words || object->Path().ends_with("/" + words) ||
          std::ranges::any_of(labels, [&](auto& label) { return SaysThat(*label->object, words); }))
        found.push_back(object);
    }
    for (auto& label : root.GetAllBelow<Label>())
      if (auto hit = SaysThat(*label->object, words) ? Under(*label) : nullptr)
        if (label->object->IsChildOf(hit->Parent())) beside.push_back(hit);
    return false;
  });
  // A window has the texts of its buttons.
  auto holdsAnother = [&](auto& one) {
    auto isBelow = [&](auto& other) { return !(other == one) && other->IsChildOf(one); };
    return std::ranges::any_of(found, isBelow) || std::ranges::any_of(beside, isBelow);
  };
  // Those that bear the words come first and win over those merely beside them.
  found.insert(found.end(), beside.begin(), beside.end());
  for (auto& widget : found)
    if (!holdsAnother(widget) && Hands::Obstacle(widget).empty()) return widget;
  return found.empty() ? nullptr : found.front();
}
