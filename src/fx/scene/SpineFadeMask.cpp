/*
 * Hands the position and scale of this object, as a mask, to the materials of the skeleton figures
 * at the target. SetSpineMask subscribes Mask to the update event of each figure it finds, so the
 * values are written again whenever that event fires. Update repeats the search at intervals, when
 * asked to.
 */
#include "fx/scene/SpineFadeMask.h"

#include "engine/animation/SkeletonAnimation.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void SpineFadeMask::Fields(FieldList& f) {
  f("target", target)("maskType", maskType, Optional)("scaleRate", scaleRate, Optional);
  f("rectEdgeFade", rectEdgeFade, Optional)("refreshOnUpdate", refreshOnUpdate, Optional);
  f("refreshInterval", refreshInterval, Optional);
}

void SpineFadeMask::Update() {
  untilRefresh_ -= Time::deltaTime;
  if (untilRefresh_ > 0) return;
  // The exchange stands first so that a single request is used up even while refreshOnUpdate is
  // set. A request made between two checks waits for the next one, up to refreshInterval.
  if (std::exchange(refresh, false) || refreshOnUpdate) SetSpineMask();
  untilRefresh_ = refreshInterval;
}

void SpineFadeMask::SetSpineMask() {
  if (!target) return;
  auto follow = [this](SceneObject& holder) {
    auto figure = holder.Get<SkeletonAnimation>();
    if (!figure) return false;
    // Removing first keeps one listener for a figure that is found again; otherwise Mask would run
    // twice for each event.
    figure->OnMeshAndMaterialsUpdated.Remove(On<&SpineFadeMask::Mask>(this));
    figure->OnMeshAndMaterialsUpdated.Add(On<&SpineFadeMask::Mask>(this));
    return true;
  };
  // A figure on the target itself ends the search; otherwise only direct children are tried.
  if (follow(*target)) return;
  for (auto* child : target->Children()) follow(*child);
}

void SpineFadeMask::Mask(Handle<SkeletonAnimation> figure) {
  using enum SpineMaskType;
  // A scale of 5 at the default rate of 2.5 gives a size of 2.
  const Vector3 place = object->Position(), size = object->Scale() / scaleRate;
  for (auto& renderer : figure->object->GetAllBelow<MeshRenderer>()) {
    if (renderer->object->name.find("binjing") != std::string::npos) continue;
    for (auto& material : renderer->OwnMaterials()) {
      if (!material) continue;
      // Each keyword is also switched off, so that a changed maskType doesn't leave the former
      // shape on.
      material->EnableKeyword("_Fade", maskType == Circle);
      material->EnableKeyword("IS_MASK_FADE", maskType == Circle2);
      material->EnableKeyword("_COVERAGEFADE_ON", maskType == Rect);
      if (maskType == None) continue;
      material->EnableKeyword("USE_WORLD_SPACE_UV");
      const float depth = maskType == Circle ? target->Position().z : place.z;
      material->SetVector("_WorldSpaceMaskPos", {place.x, place.y, depth, 0});
      rectEdgeFade = std::max(rectEdgeFade, maskType == Rect ? 0.001f : 0);
      if (maskType == Rect) {
        material->SetVector("_LeftRightUpDown", {size.x, size.x, size.y, size.y});
        material->SetFloat("_RectFadeWidth", rectEdgeFade);
      } else {
        // A circle takes the larger side: a size of 2 by 3 gives radius 3.
        material->SetFloat("_Radius", std::max(size.x, size.y));
        material->SetFloat(maskType == Circle ? "_FadeWidth" : "_PowScale", rectEdgeFade);
      }
    }
  }
}
