/*
 * Places flat pictures by a table row, masks them with a window and turns them towards a target.
 * Start hides the picture until Init has its delayed turn, which collects the renderers, reads the
 * row and applies it through SetWindow. The two derived classes supply the row and its number, and
 * turn the object in their Update.
 */
#include "fx/LookAtTarget.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_XianJiJiuShuSoulcore.pb.h"
#include "data/data_ZhuChengXianJiJiuShu.pb.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/render/Renderer.h"
#include "lang/Text.h"

void SoulPicture::Start() {
  if (auto renderer = Get<Renderer>()) renderer->SetEnabled(false);
  Invoke(On<&SoulPicture::Init>(this), 0.6f);
}

void SoulPicture::Init() {
  if (auto renderer = Get<Renderer>()) renderer->SetEnabled(true);
  renderers_ = object->GetAllBelow<Renderer>(true);
  // Renderers with "EFF" in their name are left out of the window.
  std::erase_if(renderers_, [](auto& renderer) { return renderer->object->name.find("EFF") != std::string::npos; });
  // The skeleton may renew its materials, so the window is set again after each such update.
  if (auto skeleton = Get<SkeletonAnimation>())
    skeleton->OnMeshAndMaterialsUpdated.Add(On<&SoulPicture::SetWindow>(this));
  Invoke(On<&SoulPicture::ResetEffects>(this), 0.7f);
  // The name is cut at the first bracket, so "12(Clone)" is read as "12". Without a row the object
  // keeps its place and size.
  if (!Read(IdOf(object->name.substr(0, object->name.find('('))), window_)) return;
  object->localPosition = window_.position;
  object->localScale = window_.scale;
  SetWindow();
}

void SoulPicture::SetWindow() {
  // SetWindow reads four values, so missing ones become 0 and further ones are dropped: "1,2"
  // gives 1, 2, 0, 0.
  window_.tiling.resize(4);
  const auto& t = window_.tiling;
  for (auto& renderer : renderers_) {
    if (!renderer) continue;
    for (auto& material : renderer->OwnMaterials()) {
      if (!material) continue;
      material->EnableKeyword("_Fade");
      material->EnableKeyword("_DISSOLVE_HARDSOFT_ON", false);
    }
    auto& values = renderer->PropertyBlock();
    values.SetVector("_MaskTilling", {t[0], t[1], t[2], t[3]});
    values.SetFloat("_Radius", window_.radius);
    values.SetFloat("_FadeWidth", window_.fade);
  }
}

void SoulPicture::ResetEffects() {
  for (auto* child : object->Children()) child->localRotation = Quaternion::identity;
}

template <class Row>
static std::vector<float> Tiling(const Row& row) {
  std::vector<float> tiling;
  for (auto& part : Split(row.masktilling(), ',')) tiling.push_back(ParseNumber<float>(part).value_or(0));
  return tiling;
}

template <class Row, class Window>
static bool Take(Row row, Window& window) {
  // A missing row leaves the window untouched and gives false.
  if (row)
    window = {Ex::ParseVector3(row->position()), Ex::ParseVector3(row->scale()), Tiling(*row), row->radius(),
              row->powscale()};
  return static_cast<bool>(row);
}

void LookAtTarget::Update() {
  if (!Target) return;
  // LookAt sets the rotation afresh each frame, so the added angles do not pile up.
  object->LookAt(Target->Position());
  object->SetLocalEulerAngles(object->LocalEulerAngles() + EulerAnglesOff);
}
// "soul_12_idle" -> 12
int32 LookAtTarget::IdOf(const std::string& name) const {
  // A name without an underscore is read as a whole, and one that is no number gives 0.
  const auto parts = Split(name, '_');
  return ParseNumber<int32>(parts.size() > 1 ? parts[1] : parts[0]).value_or(0);
}
bool LookAtTarget::Read(int32 id, Window& window) const {
  return Take(DataManager::Instance()->GetZhuChengXianJiJiuShuData(id), window);
}

void LookAtTarget2D::Update() {
  if (!target && AppGlobal::m_MainPlayer) target = AppGlobal::m_MainPlayer->m_EntityGo;
  if (!target) return;
  object->LookAt(target->Position());
  // Only the turn about the y axis is kept from LookAt: 30 degrees become 210, with a fixed tilt
  // of -20.
  object->SetLocalEulerAngles({-20, object->LocalEulerAngles().y + 180, 0});
}
int32 LookAtTarget2D::IdOf(const std::string& name) const { return ParseNumber<int32>(name).value_or(0); }
bool LookAtTarget2D::Read(int32 id, Window& window) const {
  return Take(DataManager::Instance()->GetXianJiJiuShuData(id), window);
}
