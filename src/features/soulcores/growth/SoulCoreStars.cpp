/*
 * Draws a star level as a row of star effects. Of turns the level into kinds, Show matches the
 * grid's stars to them, and SetKind loads the fitting effect, which LayEffect then sorts and clips
 * to the panel. ShowNeeded builds a simpler row from ready-made objects. Effects arrive later than
 * the call that asks for them, so a star checks on arrival whether the effect is still wanted.
 */
#include "features/soulcores/growth/SoulCoreStars.h"

#include "engine/render/ParticleSystem.h"
#include "ui/SmallWords.h"
#include "ui/UiPanelClip.h"

void SoulCoreStar::SetKind(Kind kind, Handle<Panel> panel, bool isLarge) {
  static constexpr const char* kSmall[] = {"", "arts/effect/$2d_prefeb/$UI_Starclass/UI_Starclass_Y_S_eff.prefab",
                                           "arts/effect/$2d_prefeb/$UI_Starclass/UI_Starclass_W_S_eff.prefab",
                                           "arts/effect/$2d_prefeb/$UI_Starclass/UI_Starclass_G_S_eff.prefab"};
  static constexpr const char* kLarge[] = {"", "arts/effect/$2d_prefeb/$UI_Starclass/UI_Starclass_Y_eff.prefab",
                                           "arts/effect/$2d_prefeb/$UI_Starclass/UI_Starclass_W_eff.prefab",
                                           "arts/effect/$2d_prefeb/$UI_Starclass/UI_Starclass_G_eff.prefab"};
  object->SetActive(kind != None);
  // None hides the star but leaves kind_ and its glyph alone, so yellow, hidden, yellow again
  // needs no new load. The same kind returns early too, even if panel or size differ.
  if (kind == None || std::exchange(kind_, kind) == kind) return;
  Destroy(std::exchange(glyph_, nullptr));
  auto lay = [this, kind, panel, isLarge](Handle<SceneObject> glyph) {
    // After yellow, purple, yellow in quick succession, the purple glyph fails the kind check and
    // the second yellow one finds the place taken.
    if (kind != kind_ || glyph_) return Destroy(glyph);  // it has changed since
    glyph_ = glyph;
    if (!isLarge) glyph->localPosition = {0, kind == Yellow ? -7.4f : 10, 0};
    ::Show(goStarNone, false);
    SoulCoreStars::LayEffect(glyph, panel);
  };
  AttachAsset((isLarge ? kLarge : kSmall)[kind], object, {this, lay});
}

// Reaches a glyph that is already there; one that arrives later takes its order from LayEffect.
void SoulCoreStar::SetOrder(int32 sortingOrder) {
  if (!glyph_) return;
  for (auto& renderer : glyph_->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = sortingOrder;
}

namespace SoulCoreStars {

// Four yellow stars make one purple: level 7 gives one purple and three yellow, level 15 three of
// both. From 16 on there are six suns, and a level of 0 or less gives none.
std::vector<SoulCoreStar::Kind> Of(int32 starLevel) {
  constexpr int32 kHighest = 16;
  if (starLevel >= kHighest) return std::vector(6, SoulCoreStar::Sun);
  const auto level = static_cast<size_t>(std::max(starLevel, 0));
  std::vector kinds(level / 4, SoulCoreStar::Purple);
  kinds.insert(kinds.end(), level % 4, SoulCoreStar::Yellow);
  return kinds;
}

static std::vector<Handle<SoulCoreStar>> StarsIn(const Grid& grid, const SoulCoreStar* copyFrom) {
  std::vector<Handle<SoulCoreStar>> stars;
  // The template may lie in the grid itself and must not be used as a star of the row.
  for (SceneObject* child : grid.object->Children())
    if (auto star = child->Get<SoulCoreStar>(); star && star.Get() != copyFrom) stars.push_back(star);
  return stars;
}

void Show(Handle<Grid> grid, Handle<SoulCoreStar> copyFrom, int32 starLevel, Handle<Panel> panel, bool isLarge) {
  const auto kinds = Of(starLevel);
  auto stars = StarsIn(*grid, copyFrom.Get());
  while (stars.size() < kinds.size()) stars.push_back(AddChild(grid->object, copyFrom));
  copyFrom->object->SetActive(false);
  // Stars are reused and surplus ones hidden: going from level 7 to 8 turns four stars into two
  // purple ones and hides two.
  for (size_t i = 0; i < stars.size(); i++)
    stars[i]->SetKind(i < kinds.size() ? kinds[i] : SoulCoreStar::None, panel, isLarge);
  grid->Reposition();
}

void SetOrder(Handle<Grid> grid, int32 sortingOrder) {
  for (auto& star : StarsIn(*grid, nullptr)) star->SetOrder(sortingOrder);
}

void ShowNeeded(Handle<Grid> grid, Handle<SceneObject> yellow, Handle<SceneObject> purple, Handle<SceneObject> sun,
                int32 starLevel) {
  // Removes old copies from the front until one child is left. DestroyNow matters here, as the
  // loop waits for the count to fall.
  auto& place = *grid->object;
  while (place.ChildCount() > 1) DestroyNow(place.Child(0));
  auto add = [&](int32 count, Handle<SceneObject> copyFrom) {
    for (int32 i = 0; i < count && copyFrom; i++) AddChild(grid->object, copyFrom)->SetAsFirstSibling();
  };
  // Copies go to the front, so the order of the calls puts suns before purple and purple before
  // yellow. Level 21 gives one of each kind.
  add(starLevel % 4, yellow);
  add(starLevel % 16 / 4, purple);
  add(starLevel / 16, sun);
  grid->Reposition();
}

void LayEffect(Handle<SceneObject> effect, Handle<Panel> panel) {
  // Without a panel the effect keeps its own order and is not clipped.
  if (!panel) return;
  for (auto& particles : effect->GetAllBelow<ParticleSystem>(true)) {
    if (auto renderer = particles->Get<ParticleSystemRenderer>()) renderer->sortingOrder = panel->sortingOrder + 1;
    auto clip = particles->Add<UiPanelClip>();
    clip->parentUIPanel = panel;
    clip->Psystem = particles;
    clip->yOffset = particles->object->name.find("smoke") != std::string::npos ? 0.15f : 0.05f;
    // Called once the clip's fields are set, so that it starts with them.
    clip->OnStart();
  }
}

}  // namespace SoulCoreStars
