#pragma once
#include <string>

#include "core/Singletons.h"

class Atlas;
class SpriteAsset;

// Loads assets by their paths. Whoever asks is always answered: with nothing if there is no such asset.
class ResourceManager {
 public:
  static Ptr<ResourceManager> Instance() { return Singleton<ResourceManager>::Instance(); }

  Handle<Object> Load(const std::string& path) { NOT_BUILT; }  // at once, out of what the program came with
  void Load2dSprite(const std::string& path, Action<Handle<SpriteAsset>> loaded) { NOT_BUILT; }
  void LoadIcon(const std::string& path, Action<Handle<Atlas>> loaded) { NOT_BUILT; }
};
