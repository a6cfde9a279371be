/*
 * Casts a ray from the target to the camera and lets what it hits wear see-through copies of its
 * materials until the ray is clear again. The marks in transparentDic_ join the three steps of
 * Update: the first takes the marks of the last frame and fades, the raycast sets new ones, and
 * the last gives unmarked renderers their own materials back. So the order of these steps must
 * stay.
 */
#include "story/Camera_Transform.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Time.h"

void Camera_Transform::Fields(FieldList& f) {
  f("targetObject", targetObject, Optional)("height", height, Optional)("destTransparent", destTransparent, Optional);
  f("fadeInTime", fadeInTime, Optional);
}

void Camera_Transform::Update() {
  if (!targetObject) {
    if (AppGlobal::m_MainPlayer) targetObject = AppGlobal::m_MainPlayer->m_EntityGo;
    return;
  }
  UpdateTransparentObject();
  UpdateRayCastHit();
  RemoveUnuseTransparent();
}

void Camera_Transform::UpdateTransparentObject() {
  for (auto& [renderer, param] : transparentDic_) {
    // Taking the mark away here means that an entry stays only if this frame's ray hits it again.
    if (!std::exchange(param.isTransparent, false)) continue;
    param.currentFadeTime += Time::deltaTime;
    const float share = fadeInTime > 0 ? std::min(param.currentFadeTime / fadeInTime, 1.0f) : 1;
    for (auto& material : param.materials) {
      Color color = material->GetColor("_Color");
      // Goes from 1 to destTransparent: with 0.2 and half of the time gone, 1 + 0.5 * -0.8 = 0.6.
      color.a = 1 + share * (destTransparent - 1);
      material->SetColor("_Color", color);
    }
  }
}

void Camera_Transform::UpdateRayCastHit() {
  const Vector3 eye = targetObject->Position() + Vector3::up * height, way = object->Position() - eye;
  for (auto& hit : Physics::RaycastAll({eye, way}, way.Length(), transparentLayer))
    for (auto& renderer : hit.collider->object->GetAllBelow<Renderer>()) AddTransparent(renderer);
}

void Camera_Transform::RemoveUnuseTransparent() {
  // Runs backwards, so that erasing doesn't move the entries still to come.
  for (size_t i = transparentDic_.size(); i-- > 0;) {
    auto& [renderer, param] = transparentDic_.At(i);
    if (renderer && param.isTransparent) continue;
    if (renderer) renderer->sharedMaterials = param.sharedMats;
    // The copies were made for this entry and go with it, even if the renderer has gone before
    // them.
    for (auto& material : param.materials) Destroy(material);
    transparentDic_.erase(Handle<Renderer>(renderer));
  }
}

void Camera_Transform::AddTransparent(Handle<Renderer> renderer) {
  auto* known = transparentDic_.Find(renderer);
  // A renderer that is already known keeps its copies and its fade time.
  if (!known) {
    known = &transparentDic_[renderer];
    known->sharedMats = renderer->sharedMaterials;
    for (auto& worn : known->sharedMats) {
      Handle<Material> material = worn ? worn->Copy() : Handle<Material>(new Material);
      material->shader = Shader::Find("Scene/Diffuse");
      if (worn) {
        // Comes after the shader, because CopyProperty asks the copy which properties it has.
        CopyProperty(*worn, *material);
        material->SetTexture("_MainTex",
                             worn->GetTexture(worn->HasProperty("_AlbedoMap") ? "_AlbedoMap" : "_NormalMap"));
      }
      known->materials.push_back(material);
    }
    renderer->sharedMaterials = known->materials;
  }
  known->isTransparent = true;
}

void Camera_Transform::CopyProperty(const Material& from, Material& to) {
  if (from.renderQueue > 2450) to.renderQueue = 3000;
  auto copy = [&](const char* property, const char* source) {
    auto texture = from.HasProperty(source) ? from.GetTexture(source) : nullptr;
    if (texture && to.HasProperty(property)) to.SetTexture(property, texture);
  };
  for (auto* property : {"_NormalMap", "_SpecularMask", "_OcclusionMap"}) copy(property, property);
  copy("_AlbedoMap", from.HasProperty("_AlbedoMap") && from.GetTexture("_AlbedoMap") ? "_AlbedoMap" : "_MainTex");
}
