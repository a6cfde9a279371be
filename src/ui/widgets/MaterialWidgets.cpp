/*
 * Passes values from the scene on to materials: the corners of a clipping panel, the render queue
 * of a widget's draw call, a rate and a grey value. The clip area is worked out again only after
 * the panel or the effect has moved. The two setters store a value first and do nothing more when
 * it equals the old one.
 */
#include "ui/widgets/MaterialWidgets.h"

#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Widgets.h"
#include "ui/UiPanelClip.h"

// --- UiPanelClip ---

void UiPanelClip::OnStart() {
  if (!Psystem) Psystem = Get<ParticleSystem>();
  const Vector4 region = parentUIPanel->FinalClipRegion();
  const auto& panel = *parentUIPanel->object;
  // The region holds a centre and a size: {10, 0, 200, 100} gives the corners (-90, -50) and (110,
  // 50), which are then taken out of the panel's own space.
  const Vector3 low = panel.TransformPoint({region.x - region.z / 2, region.y - region.w / 2, 0});
  const Vector3 high = panel.TransformPoint({region.x + region.z / 2, region.y + region.w / 2, 0});
  // Noted before the return below, so that Update doesn't come back in every frame for an effect
  // without a renderer.
  panelPlace_ = panel.Position();
  auto renderer = Psystem->Get<ParticleSystemRenderer>();
  if (!renderer) return;
  for (auto& material : renderer->OwnMaterials()) {  // that of its trails, too
    material->SetFloat("_UipanelClip_SW", 1);
    material->SetVector("_Area", {low.x, low.y, high.x, high.y});
  }
}

void UiPanelClip::Update() {
  if (!parentUIPanel) return;
  const Vector3 place = object->Position();
  if (parentUIPanel->object->Position() == panelPlace_ && place == effectPlace_) return;
  effectPlace_ = place;
  OnStart();
}

// --- UIRenderQueueSorter ---

void UIRenderQueueSorter::Start() {
  Init();
  Invoke(On<&UIRenderQueueSorter::OnRefresh>(this), 1);
}
void UIRenderQueueSorter::Init() { m_renderers = object->GetAllBelow<Renderer>(true); }

// Has no effect until the source has a draw call. Renderers added below after Init are left out
// until Init runs again.
void UIRenderQueueSorter::OnRefresh() {
  if (!m_source || !m_source->drawCall) return;
  for (auto& renderer : m_renderers)
    if (auto material = renderer ? renderer->SharedMaterial() : nullptr)
      material->renderQueue = m_source->drawCall->renderQueue + m_offset;
}

// --- materials of textures ---

void UITextureMaterialChange::SetRateValue(float value) {
  if (std::exchange(rate_, value) == value) return;
  uiTex->material->SetFloat("_Rate", value);
  uiTex->MarkChanged();
}
void UITextureMaterialChange::OnDisable() {
  if (uiTex) uiTex->mainTexture = nullptr;
}
void UITextureMaterialChange::Fields(FieldList& f) { f("uiTex", uiTex)("RateValue", rate_, Optional); }

void ChangeUIMaterial::SetGrayValue(float value) {
  if (std::exchange(gray_, value) == value) return;
  // Removed before it is added, so that several changes leave one subscription. ShowGray reads
  // gray_ when it is called and so gets the latest value.
  uiTex->onRender.Remove(On<&ChangeUIMaterial::ShowGray>(this));
  uiTex->onRender.Add(On<&ChangeUIMaterial::ShowGray>(this));
}
void ChangeUIMaterial::ShowGray(Handle<Material> material) { material->SetFloat("_GrayScale", gray_); }

void ChangeUIMaterial::OnDisable() {
  if (uiTex) uiTex->mainTexture = nullptr;
}
void ChangeUIMaterial::Fields(FieldList& f) {
  f("uiTex", uiTex)("UpDownLeftRightOffset", offset_, Optional)("GrayValue", gray_, Optional);
}
