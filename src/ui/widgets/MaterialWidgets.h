/*
 * Components that write numbers into the materials of the interface, either a place in the render
 * queue or a value for a texture. Their fields are filled through Fields. The setters use uiTex
 * unchecked, so it has to be there before a value changes.
 */
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Material;
class Renderer;
class TextureWidget;
class Widget;

// Draws what stands below it just after a widget.
class UIRenderQueueSorter final : public Component {
 public:
  Handle<Widget> m_source;
  // Added to the queue of the source: 3000 with an offset of 2 gives 3002.
  int32 m_offset = 0;
  void Init();
  void OnRefresh();
  void Start() override;
  void Fields(FieldList& f) override { f("m_source", m_source, Optional)("m_offset", m_offset, Optional); }

 private:
  // Gathered by Init; OnRefresh skips those that are gone.
  std::vector<Handle<Renderer>> m_renderers;
};

// Feeds a value into the material of a texture.
class UITextureMaterialChange final : public Component {
 public:
  Handle<TextureWidget> uiTex;
  float rateValue() const { return rate_; }
  void SetRateValue(float value);
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  float rate_ = 0;
};

class ChangeUIMaterial final : public Component {
 public:
  Handle<TextureWidget> uiTex;
  void SetGrayValue(float value);
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void ShowGray(Handle<Material> material);
  Vector4 offset_;
  float gray_ = 0;
};
