/*
 * Changes renderers and particle systems throughout a tree of scene objects. Walk does the
 * descending for most of it and the functions pass in what to do at each object. Colours are set
 * on each renderer's own materials, as given by OwnMaterials.
 */
#include "core/common/Renderers.h"

#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace CommonUtil {

// Visits the node itself first, then its children in depth. Inactive objects are not left out; a
// visitor that minds must check.
template <class F>
static void Walk(Handle<SceneObject> node, const F& visit) {
  visit(node);
  for (SceneObject* child : node->Children()) Walk(child, visit);
}

void GetAllRenderer(Handle<SceneObject> node, std::vector<Handle<Renderer>>& renderers) {
  Walk(node, [&](auto& object) {
    // The type of object depends on the template, so the word template is needed for the compiler
    // to read Get<Renderer> as a call.
    if (auto renderer = object->template Get<Renderer>()) renderers.push_back(renderer);
  });
}

std::pair<Handle<SkinnedMeshRenderer>, int32> FindChildrenRender(Handle<SceneObject> node,
                                                                 const std::string& material) {
  for (auto renderer : node->GetAllBelow<SkinnedMeshRenderer>()) {
    auto& materials = renderer->OwnMaterials();
    // The name must match in full, with the instance suffix; empty slots are passed over. The
    // index is 0 for no match too, so callers must test the renderer.
    for (size_t i = 0; i < materials.size(); i++)
      if (materials[i] && materials[i]->name == material + " (Instance)") return {renderer, static_cast<int32>(i)};
  }
  return {nullptr, 0};
}

void ChangeColor(const std::vector<Handle<Renderer>>& renderers, Color color, float power) {
  for (auto renderer : renderers) {
    for (auto material : renderer->OwnMaterials()) {
      // Materials with this in their names keep their look.
      if (material->name.find("PBR-Mask-Glow") != std::string::npos) continue;
      material->SetColor("_SideLightColor", color);
      material->SetFloat("_SideLightPower", power);
      material->SetFloat("_SideLightScale", 1);
    }
  }
}

void ChangeColor(Handle<SceneObject> node, Color color, float power) {
  std::vector<Handle<Renderer>> renderers;
  GetAllRenderer(node, renderers);
  ChangeColor(renderers, color, power);
}

void ShowMeshRender(Handle<SceneObject> node, bool show) {
  Walk(node, [&](auto& object) {
    auto renderer = object->template Get<Renderer>();
    // An object that is itself switched off keeps its renderer's state, yet its children are still
    // visited and changed.
    if (renderer && object->ActiveSelf()) renderer->SetEnabled(show);
  });
}

void SetParticlesSpeed(Handle<SceneObject> node, float speed) {
  Walk(node, [&](auto& object) {
    if (auto particles = object->template Get<ParticleSystem>()) particles->main.simulationSpeed = speed;
  });
}

}  // namespace CommonUtil
