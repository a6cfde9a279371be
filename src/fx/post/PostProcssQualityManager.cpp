/*
 * Passes a quality setting on to the registered parts of the matching kind. Nothing is remembered
 * here, so a part that registers later does not get earlier settings.
 */
#include "fx/post/PostProcssQualityManager.h"

#include "lang/Statics.h"

PostProcssQualityManager& PostProcssQualityManager::Instance() { return Global<PostProcssQualityManager>(); }

// T picks the list and has to be named by the caller. Empty handles are skipped. The change must
// not register or unregister parts of the same kind, as that would alter the list during the loop.
template <class T, class F>
void PostProcssQualityManager::Each(F&& change) {
  for (auto& part : std::get<std::vector<Handle<T>>>(parts_))
    if (part) change(*part);
}

void PostProcssQualityManager::SetPostProcessAntialiasingMode(PostProcessLayer::Antialiasing mode) {
  Each<PostProcessLayer>([=](auto& layer) { layer.antialiasing = mode; });
}
void PostProcssQualityManager::SetPostProcessBloomOpen(bool isOpen) {
  Each<PostProcessVolume>([=](auto& volume) {
    if (volume.profile && volume.profile->settings.bloom) volume.profile->settings.bloom->enabled.Override(isOpen);
  });
}
void PostProcssQualityManager::SetWaterReflection(int32 size) {
  Each<WaterReflection>([=](auto& water) { water.textureSize = size; });
}
void PostProcssQualityManager::SetVolumetricFog(bool enable) {
  Each<VolumetricFog>([=](auto& fog) { fog.SetEnabled(enable); });
}
