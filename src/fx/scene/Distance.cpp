/*
 * Fits objects to where the camera or the hero is. Facing the camera and choosing a crowd model
 * happen every frame, while an effect gets its size only when enabled. The obstacle part casts a
 * ray from above the hero to its own object whenever that has moved, and swaps the materials of
 * tagged things in between. It remembers their own materials, so that it can give them back.
 */
#include "fx/scene/Distance.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

// Can still be empty when neither source has a camera, so callers test it.
static Handle<SceneObject> CameraObject() {
  auto camera = Camera::Main();
  return camera ? camera->object : AppGlobal::MainCamera();
}
static Handle<SceneObject> Hero() { return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGo : nullptr; }

void FaceToCamera::LateUpdate() {
  // Against its view, not at its place: what is written stays level at the display's edges, too.
  if (auto camera = CameraObject()) object->SetRotation(camera->Rotation() * Quaternion::Euler(0, 180, 0));
}

void ScaleEffectByDistance::OnEnable() {
  auto camera = CameraObject();
  // Also keeps the division below from a range of zero.
  if (!camera || maxDist <= minDist) return;
  const float distance = Vector3::Distance(object->Position(), camera->Position());
  object->localScale = Vector3::Lerp(minScale, maxScale, (distance - minDist) / (maxDist - minDist));
}

// --- crowds ---

void LODForPeople::Start() {
  // Only the last model ever fades, so only its materials are prepared for transparency, and of
  // these only the ones with a matching shader name.
  if (!canFade || lodModels.empty() || !lodModels.back()) return;
  for (auto* part : lodModels.back()->Children()) {
    auto renderer = part->Get<Renderer>();
    if (!renderer) continue;
    for (auto& material : renderer->OwnMaterials()) {
      if (!material || !material->shader || material->shader->name.find("XH") == std::string::npos) continue;
      material->SetFloat("_Mode", 3);
      material->tags["RenderType"] = "Transparent";
      material->SetInt("_SrcBlend", 1);
      material->SetInt("_DstBlend", 10);
      material->SetInt("_ZWrite", 1);
      material->EnableKeyword("_ALPHATEST_ON", false);
      material->EnableKeyword("_ALPHABLEND_ON", false);
      material->EnableKeyword("_ALPHAPREMULTIPLY_ON");
      material->renderQueue = 3000;
    }
  }
}

void LODForPeople::Update() {
  // Without a hero the last distance stays in force.
  if (auto hero = Hero()) dist = Vector3::Distance(hero->Position(), object->Position());
  // Counts the limits that have been reached: with 5, 15, 25, 35 a distance of 18 gives 2, the
  // third model. A distance of exactly 15 counts as past that limit.
  size_t band = 0;
  while (band < lodDist.size() && dist >= lodDist[band]) band++;
  const bool isBeyond = band == lodDist.size();
  // Beyond the last limit the last model stays if it cannot fade. If it can, band matches none of
  // four models for four limits, and all are hidden.
  if (isBeyond && !canFade && !lodModels.empty()) band = lodModels.size() - 1;
  for (size_t i = 0; i < lodModels.size(); i++)
    if (lodModels[i]) lodModels[i]->SetActive(i == band);
  // Fades within the last band only: between 25 and 35 a distance of 32 gives (35 - 32) / 10 =
  // 0.3. The band must not be the first, as the limit before it is read.
  if (canFade && !isBeyond && band > 0 && band == lodDist.size() - 1)
    Fade(Maths::Clamp01((lodDist[band] - dist) / (lodDist[band] - lodDist[band - 1])));
}

void LODForPeople::Fade(float alpha) {
  if (lodModels.empty() || !lodModels.back()) return;
  for (auto* part : lodModels.back()->Children())
    if (auto renderer = part->Get<Renderer>()) {
      renderer->PropertyBlock().SetColor("_Color", {1, 1, 1, alpha});
      renderer->PropertyBlock().SetFloat("_LodDitherClip", 1 - alpha);
    }
}

// --- what stands in the way ---

void ObstacleTransparentCtrl::LateUpdate() {
  const Vector3 place = object->Position();
  // The place is stored only while there is a main camera, so a move made without one is still
  // noticed later.
  if (!AppGlobal::MainCamera() || std::exchange(checkedFrom_, place) == place) return;
  Check();
}

Handle<Material> ObstacleTransparentCtrl::ThinOf(Handle<Material> material) {
  // Asked for once. Until the delegate brings the pattern there is no thin material, and obstacles
  // stay as they are until a later check.
  if (!pattern_ && !std::exchange(isAsked_, true))
    ResourceManager::Instance()->LoadResourceFromPreload(
        "arts/Prefab_Preload/$material/$shader/UI_Overlay.shader",
        ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> asset) { pattern_ = asset.As<Material>(); }),
        nullptr, AssetKind::Material);
  if (!pattern_ || !material) return nullptr;
  // One copy for each original material, shared by all obstacles that wear it.
  auto& copy = copies_[material];
  if (!copy) {
    copy = pattern_->Copy();
    copy->SetTexture("_MainTex", material->GetTexture("_MainTex"));
  }
  return copy;
}

void ObstacleTransparentCtrl::Check() {
  auto hero = Hero();
  if (!hero) return;
  const Vector3 from = hero->Position() + Vector3::up * 2, way = object->Position() - from;
  // The old set is put aside: what is still hit moves back into thin_, and what remains is
  // restored at the end.
  auto before = std::exchange(thin_, {});
  for (auto& hit : Physics::RaycastAll({from, way.Normalized()}, way.Length())) {
    auto obstacle = hit.collider->object;
    // One object can be hit through several colliders, but must be handled once.
    if (obstacle->tag != "ScreenObstacle" || thin_.contains(obstacle)) continue;
    // It already wears the thin copy. Reading its material again would store that copy as its own,
    // and the original would be lost.
    if (const auto found = before.find(obstacle); found != before.end()) {
      thin_.insert(*found);
      before.erase(found);
      continue;
    }
    auto renderer = obstacle->Get<MeshRenderer>();
    auto own = renderer ? renderer->SharedMaterial() : nullptr;
    auto copy = ThinOf(own);
    if (!copy) continue;
    thin_[obstacle] = own;
    renderer->SetMaterial(copy);
  }
  // These no longer stand in the way; objects that are gone by now are passed over.
  for (auto& [obstacle, own] : before)
    if (obstacle) obstacle->Get<MeshRenderer>()->SetMaterial(own);
}
