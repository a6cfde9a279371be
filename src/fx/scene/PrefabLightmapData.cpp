/*
 * Writes saved lightmap indices and offsets back to the renderers on waking; SetData collects them
 * beforehand.
 */
#include "fx/scene/PrefabLightmapData.h"

#include "engine/scene/SceneObject.h"

void PrefabLightmapData::Awake() {
  for (auto& [renderer, index, offsetScale] : m_RendererInfo) {
    if (!renderer) continue;
    renderer->lightmapIndex = index;
    renderer->lightmapScaleOffset = offsetScale;
  }
}
void PrefabLightmapData::SetData() {
  m_RendererInfo.clear();
  // A negative index means no lightmap, so there's nothing to save.
  for (auto& renderer : object->GetAllBelow<Renderer>())
    if (renderer->lightmapIndex >= 0)
      m_RendererInfo.push_back({renderer, renderer->lightmapIndex, renderer->lightmapScaleOffset});
}
