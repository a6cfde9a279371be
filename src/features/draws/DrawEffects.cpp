/*
 * Colours an effect by the quality of a soul core, and fades a figure in while its colour runs
 * from white to black. ChangeColor picks a list of colours and deals them out by position, to
 * particle systems or else to widgets. The fade needs Init first, which gathers the renderers and
 * starts the countdown that Update then writes into their materials frame by frame.
 */
#include "features/draws/DrawEffects.h"

#include "data/TableEnums.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widget.h"

// ---- Colours

void DrawEffectColorChange::startColor::Fields(FieldList& f) { f("type", type)("colors", colors); }

// Orange looks like gold where it has no colours of its own.
const std::vector<Color>* DrawEffectColorChange::ColorsOf(SoulCore_QUALITY quality) const {
  auto find = [&](SoulCore_QUALITY wanted) { return std::ranges::find(startColors, wanted, &startColor::type); };
  auto found = find(quality);
  if (found == startColors.end() && quality == SoulCore_QUALITY::Orange) found = find(SoulCore_QUALITY::Gold);
  return found == startColors.end() ? nullptr : &found->colors;
}

void DrawEffectColorChange::ChangeColor(SoulCore_QUALITY quality) {
  auto* colors = ColorsOf(quality);
  if (!colors) return Console::Error("The effect has no colours for " + std::string(NameOf(quality)));
  const auto systems = object->GetAllBelow<ParticleSystem>();
  const auto widgets = object->GetAllBelow<Widget>();
  // Widgets take the colours only where there are no particle systems and the counts agree. Three
  // colours with two widgets and no systems end in the error below.
  if (systems.empty() && widgets.size() == colors->size()) {
    for (size_t i = 0; i < widgets.size(); i++) widgets[i]->color = (*colors)[i];
    return;
  }
  if (systems.size() != colors->size())
    return Console::Error("The effect has another number of colours for " + std::string(NameOf(quality)));
  for (size_t i = 0; i < systems.size(); i++) {
    systems[i]->main.startColor = (*colors)[i];
    // A start colour is given to particles at birth, so those already flying are stopped and the
    // system starts afresh.
    systems[i]->Stop(true, true);
    systems[i]->Play();
  }
}

// ---- The figure

static bool IsBlended(const Material& material) {
  // Materials are told apart by their names alone, so renaming one can bring it into the fade or
  // take it out.
  for (auto* kind : {"Additive", "Multiply", "Screen"})
    if (material.name.find(kind) != std::string::npos) return true;
  return false;
}

void DrawSpineAniShow::Init(float duration) {
  renders = object->GetAllBelow<MeshRenderer>();
  dura = nowTime = duration;
  // Hides the figure at once, so that it can't flash up fully drawn before the first Update.
  for (auto& renderer : renders)
    for (auto& material : renderer->OwnMaterials())
      if (!IsBlended(*material)) material->SetFloat("_FadeInOutAlpha", 0);
}

void DrawSpineAniShow::Update() {
  if (nowTime < 0) return;
  constexpr float kOpaque = 0.3f;  // s before the end
  // With a duration of 1.3 and 0.8 left, clear is 0.5 and the figure half visible; from 0.3 left
  // it is opaque. Exactly 0 is handled apart, which also avoids dividing by a zero dura.
  const float clear = nowTime == 0 ? 0 : std::max((nowTime - kOpaque) / (dura - kOpaque), 0.0f);
  const float white = nowTime == 0 ? 0 : nowTime / dura;
  Write(1 - clear, {white, white, white, 1});
  // The countdown stops at exactly 0 for one frame, so the end state is written once, and then
  // goes to -1, where Update rests.
  nowTime = nowTime == 0 ? -1 : std::max(nowTime - Time::deltaTime, 0.0f);
}

void DrawSpineAniShow::Write(float alpha, Color flash) const {
  for (auto& renderer : renders) {
    if (!renderer) continue;
    for (auto& material : renderer->OwnMaterials()) {
      if (IsBlended(*material)) continue;
      material->SetFloat("_FadeInOutAlpha", alpha);
      material->SetColor("_Color", flash);
    }
  }
}
