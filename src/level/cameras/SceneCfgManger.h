#pragma once
#include "core/Singletons.h"

namespace Data {
class HeroAnimData;
}

// The files of cameras that all battles share. Each is read once.
class SceneCfgManger {
 public:
  static Ptr<SceneCfgManger> Instance() { return Singleton<SceneCfgManger>::Instance(); }
  static constexpr const char* HeroBasePath = "/data/xml/SceneDatas/SharedHeroAnimCamera/";
  static constexpr const char* StoryBasePath = "/data/xml/SceneDatas/StoryDatas/";

  const std::vector<std::string>& HeroAnimCameraLst();  // names
  Shared<Data::HeroAnimData> LoadHeroAnimData(const std::string& path);

 private:
  std::optional<std::vector<std::string>> heroAnimCameraLst_;
  Map<std::string, Shared<Data::HeroAnimData>> heroAnimDatas_;
};

// Gives a scene those that its level doesn't have itself.
class SeperateSceneCfgManger final : public BehaviorSingleton<SeperateSceneCfgManger> {
 public:
  void InitHeroCameras();
  void InitStoryCameras(int32 levelId);

 private:
  // A part called so, with its file from a folder, unless the level or this object has one of that name.
  template <class T>
  void AddMissing(const std::string& name, const std::string& folder);
};
