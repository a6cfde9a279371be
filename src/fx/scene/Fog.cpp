/*
 * Builds and changes fog. GenerateVolumetrixFog sets up its layers in Awake, from copies of fogPF
 * or from the children it finds, and takes them away one after another once the hero enters its
 * trigger. SceneFogChange blends the fog distances and colour of the current scene by how far the
 * hero is along one axis. The last two set the fog density over a clip, and switch two fog objects
 * by graphics quality.
 */
#include "fx/scene/Fog.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/TagManager.h"
#include "engine/physics/Collider.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "features/settings/GameSystemSetting.h"
#include "net/NetDataMgr.h"

// Takes 0, 1 or 2 and does not check it, so callers have to keep to that range.
Color FogColorOf(size_t number) {
  constexpr Color kColors[] = {{0.9905f, 0.827f, 0.8528f, 1}, {0.7311f, 1, 0.9894f, 1}, {0.6132f, 0.6132f, 0.6132f, 1}};
  return kColors[number];
}

// --- layers ---

void GenerateVolumetrixFog::Fields(FieldList& f) {
  f("useDefaultColor", useDefaultColor, Optional)("fogDefaultColor", fogDefaultColor, Optional)("color", color,
                                                                                                Optional);
  f("topTransOffset", topTransOffset, Optional)("bottomTransOffset", bottomTransOffset, Optional);
  f("noiseDensity", noiseDensity, Optional)("generate", generate, Optional)("fogPF", fogPF, Optional);
  f("layerDist", layerDist, Optional)("alphaEnhance", alphaEnhance, Optional)("layer", layer, Optional);
  f("startLayer", startLayer, Optional)("startLayerDist", startLayerDist, Optional);
  f("dissloveTime", dissloveTime, Optional)("expand", expand, Optional)("innerColl", innerColl, Optional);
}

void GenerateVolumetrixFog::Awake() {
  if (auto own = Get<MeshRenderer>()) own->SetEnabled(false);
  // Must be settled before the layers are set up, as SetLayer hands the colour on to each.
  if (useDefaultColor) color = FogColorOf(static_cast<size_t>(fogDefaultColor));
  if (generate && fogPF) {
    for (int32 i = startLayer; i < layer; i++) {
      auto one = fogPF->Copy(object);
      one->ResetLocalPose();
      if (i == layer - 1 && expand) one->localScale *= 1.1f;
      SetLayer(*one, i, startLayerDist, i == layer - 1);
    }
    return;
  }
  // With fewer children than layers the numbers start later, so that the last child still gets the
  // top one: 3 children for 5 layers become 2, 3 and 4.
  const int32 count = static_cast<int32>(object->ChildCount()), missing = std::max(0, layer - count);
  for (int32 i = 0; i < count; i++) SetLayer(*object->Child(static_cast<size_t>(i)), missing + i, 0, i == count - 1);
}

void GenerateVolumetrixFog::SetLayer(SceneObject& one, int32 number, float height, bool isLast) {
  one.layer = one.SiblingIndex() == 0 ? Layers::Find("Water") : TagManager::DefaultrLayer;  // seen in reflections
  auto renderer = one.Get<Renderer>();
  if (!renderer) return;
  auto& values = renderer->PropertyBlock();
  // With a height of 1 and a layerDist of 0.5, layer 3 lies at 1 + 0.5 * 3 = 2.5.
  values.SetFloat("_Height", height + layerDist * static_cast<float>(number));
  // The threshold grows with the number: an alphaEnhance of 0.1 gives layer 3 a value of 0.3. The
  // last layer of an expanded fog gets 1 instead.
  values.SetFloat("_AlphaClipThreshold", isLast && expand ? 1 : alphaEnhance * static_cast<float>(number));
  values.SetColor("_Color", color);
  values.SetFloat("_NoiseScale", noiseDensity);
  values.SetFloat("_AlphaOffsetUp", topTransOffset);
  values.SetFloat("_AlphaOffset", bottomTransOffset);
}

void GenerateVolumetrixFog::OnTriggerEnter(Handle<Collider> other) {
  if (other->object->tag == TagManager::hero) DissloveFog();
}

void GenerateVolumetrixFog::DissloveFog() {
  // The flag is never taken back, so further calls start no second routine.
  if (std::exchange(isGoing_, true)) return;
  // The colliders go at once, while the layers take longer: 5 children at 0.2 s each need a
  // second.
  for (auto& collider : object->GetAll<Collider>()) collider->SetEnabled(false);
  if (innerColl) innerColl->SetEnabled(false);
  StartRoutine(Vanish());
}
Routine GenerateVolumetrixFog::Vanish() {
  for (size_t i = 0; i < object->ChildCount(); i++) {
    object->Child(i)->SetActive(false);
    AWAIT(Seconds(dissloveTime));
  }
  // Comes last, since switching off the whole object earlier would hide the remaining layers with
  // it.
  object->SetActive(false);
}

// --- the scene's fog ---

void SceneFogChange::Fields(FieldList& f) {
  f("sceneFogDirection", sceneFogDirection, Optional)("changeDist", changeDist)("nextFogStart", nextFogStart);
  f("nextFogEnd", nextFogEnd)("beginFogStart", beginFogStart, Optional)("beginFogEnd", beginFogEnd, Optional);
  f("beginFogColor", beginFogColor, Optional)("qingyeNextFogColor", qingyeNextFogColor, Optional);
  f("chiyanNextFogColor", chiyanNextFogColor, Optional)("lanhaiNextFogColor", lanhaiNextFogColor, Optional);
  f("assignBeginFog", assignBeginFog, Optional)("changeFogColor", changeFogColor, Optional)("reverse", reverse,
                                                                                            Optional);
}

void SceneFogChange::Update() {
  if (!AppGlobal::m_MainPlayer || !AppGlobal::m_MainPlayer->m_EntityGo) return;
  auto along = [this](Vector3 v) {
    return sceneFogDirection == SceneFogDirection::X ? v.x : sceneFogDirection == SceneFogDirection::Y ? v.y : v.z;
  };
  // Signed: positive while the hero has the smaller coordinate, negative once he is past the
  // object. The rate then stays at 1.
  const float left = along(object->Position()) - along(AppGlobal::m_MainPlayer->m_EntityGo->Position());
  // Farther off nothing is written, so the scene's fog keeps the values it had.
  if (left > changeDist) return;
  // The starting fog is taken once, before DoChange first writes to the scene; taken later, it
  // would already be a blend.
  if (!std::exchange(assignBeginFog, true)) {
    auto& scene = RenderSettings::Current();
    beginFogStart = scene.fogStartDistance;
    beginFogEnd = scene.fogEndDistance;
    if (sceneFogDirection == SceneFogDirection::X) beginFogColor = scene.fogColor;
  }
  // With a changeDist of 20 and 5 left, the rate is 1 - 0.25 = 0.75.
  DoChange(1 - Maths::Clamp01(left / changeDist));
}

void SceneFogChange::DoChange(float rate) {
  if (reverse) rate = 1 - rate;
  auto& scene = RenderSettings::Current();
  scene.fogStartDistance = Maths::Lerp(beginFogStart, nextFogStart, rate);
  scene.fogEndDistance = Maths::Lerp(beginFogEnd, nextFogEnd, rate);
  const int32 difficulty = Store()->LevelDif();
  // The distances above change at any difficulty, but the colour only at 1 to 3, because the
  // difficulty less one is the index into the table.
  if (!changeFogColor || difficulty < 1 || difficulty > 3) return;
  const Color next[] = {qingyeNextFogColor, chiyanNextFogColor, lanhaiNextFogColor};
  scene.fogColor = Color::Lerp(beginFogColor, next[difficulty - 1], rate);
}

// Without a duration the end density holds at once; otherwise second 1 of 4 gives a quarter of the
// way.
void FogDensityClip::OnClipFrame(float time) {
  RenderSettings::Current().fogDensity =
      Maths::Lerp(FogDensityStart, FogDensityEnd, duration > 0 ? time / duration : 1);
}

void FogActiveByQuality::Check() {
  const int32 quality = AppGlobal::GameSetting()->GetSetting("setting.graphic_quality");
  // The setting is remembered even outside 6 to 9, where both fogs stay as they were. Within that
  // range 6 shows neither, 7 the first, and 8 and 9 both.
  if (std::exchange(lastQuality_, quality) == quality || quality < 6 || quality > 9) return;
  if (fog1) fog1->SetActive(quality > 6);
  if (fog2) fog2->SetActive(quality > 7);
}
