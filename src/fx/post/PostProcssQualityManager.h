#pragma once
#include <tuple>
#include <vector>

#include "engine/render/PostProcessing.h"
#include "engine/render/SceneEffects.h"

// Switches what works on the picture, for all who have registered: a scene's things may do so while they are there.
class PostProcssQualityManager {
 public:
  static PostProcssQualityManager& Instance();

  template <class T>
  void Register(Handle<T> part) {
    std::get<std::vector<Handle<T>>>(parts_).push_back(part);
  }
  template <class T>
  void Unregister(Handle<T> part) {
    std::erase(std::get<std::vector<Handle<T>>>(parts_), part);
  }

  void SetPostProcessAntialiasingMode(PostProcessLayer::Antialiasing mode);
  void SetPostProcessBloomOpen(bool isOpen);
  void SetWaterReflection(int32 size);  // pixels
  void SetVolumetricFog(bool enable);

 private:
  template <class T, class F>
  void Each(F&& change);
  std::tuple<std::vector<Handle<PostProcessLayer>>, std::vector<Handle<PostProcessVolume>>,
             std::vector<Handle<WaterReflection>>, std::vector<Handle<VolumetricFog>>>
      parts_;
};
