/*
 * Times two ways to an asset: reading one text out of a large bundle on disk, and asking the
 * resource manager for assets it has already loaded. Each benchmark writes its own bundle to the
 * temporary folder first and removes it at the end.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "content/ResourceManager.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/scene/Device.h"

namespace {

// A bundle of 100 MB whose assets can't be packed.
std::string LargeBundle() {
  std::string path = std::filesystem::temp_directory_path() / "greyhall-bench.bundle";
  std::vector<BundleAsset> assets;
  uint64 noise = 1;
  for (int32 i = 0; i < 100; i++) {
    std::string content(1 << 20, '\0');
    // Takes the top byte of a 64-bit generator whose product wraps round, as unsigned numbers may.
    // The start value is fixed, so every run gets the same noise.
    for (char& letter : content) letter = static_cast<char>((noise = noise * 6364136223846793005 + 1) >> 56);
    assets.push_back({"assets/" + std::to_string(i) + ".bytes", AssetKind::Text, content});
  }
  // The unnamed stream is closed at the end of this statement, so the bundle is complete before
  // anyone opens it.
  std::ofstream(path, std::ios::binary) << MakeBundle(assets);
  return path;
}

// 1 MB, its checksum included.
void OneAssetOutOfALargeBundle(benchmark::State& state) {
  std::string path = LargeBundle();
  auto bundle = AssetBundle::Open(path);
  int32 i = 0;
  // Walks through all 100 assets before it returns to the first.
  for (auto _ : state) benchmark::DoNotOptimize(bundle->LoadText("assets/" + std::to_string(i++ % 100) + ".bytes"));
  bundle->Unload(true);
  std::filesystem::remove(path);
}
BENCHMARK(OneAssetOutOfALargeBundle)->Unit(benchmark::kMicrosecond);

void LoadsOfAssetsAlreadyThere(benchmark::State& state) {
  Device::streamingPath = std::filesystem::temp_directory_path() / "greyhall-bench";
  std::filesystem::create_directories(Device::streamingPath);
  std::vector<BundleAsset> assets;
  std::vector<std::string> paths;
  for (int32 i = 0; i < 1000; i++) {
    paths.push_back("arts/effect/$some/$Effects/effect_number_" + std::to_string(i) + ".prefab");
    assets.push_back({paths.back(), AssetKind::Template, "Effect/\n"});
  }
  std::ofstream(Device::streamingPath + BuiltIn::kFile, std::ios::binary) << MakeBundle(assets);
  auto resources = ResourceManager::Instance();
  // Loads everything once, untimed, so that the loop below meets only assets that are already
  // there.
  for (auto& path : paths) resources->Load(path);
  size_t found = 0;
  ResLoadDelegate count = [&](Shared<ResLoadParams>, Handle<Object> asset) { found += static_cast<bool>(asset); };
  for (auto _ : state)
    for (auto& path : paths) resources->LoadResource(path, count);
  // Three iterations must find 3000. No frame passes in between, so this also requires each
  // callback to run before LoadResource returns.
  if (found != 1000 * static_cast<size_t>(state.iterations())) state.SkipWithError("an asset is missing");
  std::filesystem::remove_all(Device::streamingPath);
}
BENCHMARK(LoadsOfAssetsAlreadyThere)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
