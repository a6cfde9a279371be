/*
 * Lists one shader property per suitable material in Awake, then saves, fades and restores these
 * values. InitPaticleAlphaList must run once before the first FadeOut, or it records values that
 * have already faded.
 */
#include "fx/effects/EffectPrefabFade.h"

#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

// FadeOut compares these pointers, not their text, so the entries must hold these very constants.
static constexpr const char *kAlpha = "_Alpha_Intensity", *kScale = "_Scale";

void EffectPrefabFade::Awake() {
  auto add = [this](Renderer& renderer, auto... properties) {
    for (auto& material : renderer.OwnMaterials())
      for (const char* property : {properties...})
        if (material->HasProperty(property)) {
          // The first property found wins: particles with both are listed by their alpha only.
          values_.push_back({material, property, 0});
          break;
        }
  };
  for (auto& particles : object->GetAllBelow<ParticleSystemRenderer>(true)) add(*particles, kAlpha, kScale);
  for (auto& mesh : object->GetAllBelow<SkinnedMeshRenderer>(true)) add(*mesh, kScale);
  for (auto& mesh : object->GetAllBelow<MeshRenderer>(true)) add(*mesh, kScale);
}

void EffectPrefabFade::InitPaticleAlphaList() {
  for (auto& [material, property, value] : values_) {
    if (!material) continue;
    if (isRecorded_)
      material->SetFloat(property, value);
    else
      value = material->GetFloat(property);
  }
  isRecorded_ = true;
}

// Works on the present value, so two calls with 0.5 leave a quarter. Entries for kScale aren't
// touched.
void EffectPrefabFade::FadeOut(float rate) {
  for (auto& [material, property, value] : values_)
    if (material && property == kAlpha) material->SetFloat(kAlpha, material->GetFloat(kAlpha) * rate);
}
