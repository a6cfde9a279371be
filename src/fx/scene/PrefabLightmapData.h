#pragma once
#include <vector>

#include "engine/render/Renderer.h"

// Gives copies of a template the light that was worked out for it.
class PrefabLightmapData final : public Component {
 public:
  struct RendererInfo {
    Handle<Renderer> renderer;
    int32 lightmapIndex = 0;
    Vector4 lightmapOffsetScale;
    void Fields(FieldList& f) {
      f("renderer", renderer)("lightmapIndex", lightmapIndex)("lightmapOffsetScale", lightmapOffsetScale);
    }
  };
  std::vector<RendererInfo> m_RendererInfo;

  void SetData();  // remembers the light that they have now
  void Awake() override;
  void Fields(FieldList& f) override { f("m_RendererInfo", m_RendererInfo); }
};
