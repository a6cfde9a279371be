#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "content/patch/FileDownloader.h"
#include "content/patch/GameCfg.h"
#include "engine/scene/Component.h"

// What the hot-fix service offers. Without an address there is nothing newer.
struct ABVersion {
  int32 version = 0;
  std::string cdn_url;  // folder of the bundles
  bool IsNewest() const { return cdn_url.empty(); }
  void Fields(FieldList& f) { f("version", version)("cdn_url", cdn_url); }
};
struct HotfixVersion {
  int32 version = 0;
  std::string cdn_url;  // the patch
  std::string md5_file;
  int32 file_size = 0;
  bool IsNewest() const { return cdn_url.empty(); }
  std::string GetStr() const { return std::to_string(version) + ", " + cdn_url; }
  void Fields(FieldList& f) { f("version", version)("cdn_url", cdn_url)("md5_file", md5_file)("file_size", file_size); }
};
struct HotfixInfo {
  ABVersion ab;
  HotfixVersion patch;
  void Fields(FieldList& f) { f("ab", ab)("patch", patch); }
};

// Which patch is installed: for which build, and its number.
struct PatchVersionAsset {
  int32 injectVersion = 1, patchVersion = 1;
  void Fields(FieldList& f) { f("injectVersion", injectVersion)("patchVersion", patchVersion); }
};

// Corrections of the program after its release. This side of it finds, checks, installs and keeps them; running one
// takes a loader that this build doesn't have.
class Hotfix {
 public:
  static inline Shared<HotfixInfo> ThisHotfixInfo;  // the latest answer of the service

  // Runs one image of a patch, and says whether it could.
  static std::function<bool(std::string_view image)> loadImage;

  // At the start: loads the installed patch if it is newer than the program and undamaged.
  static bool LoadLocal();

  // Asks the service. The answer also stands in ThisHotfixInfo.
  static Routine PostHotfixVersion(GameCfg config, int32 abVersion, Action<const HotfixInfo&> onAnswer,
                                   Action<const std::string&> onFailure);
  static std::map<std::string, std::string> BuildPostParam(const PatchVersionAsset& installed, const GameCfg& config,
                                                           int32 abVersion);

  static PatchFile FetchPatchInfoWhenNeed();  // without an address when there is none to fetch
  // Installs and loads the file if it is the patch on offer. One that is damaged or not newer changes nothing.
  static void OnPatchDownload(const std::string& url, const std::string& localPath);
  static bool UpgradePatch(const std::string& localPath, const HotfixVersion& patch);

 private:
  static bool LoadPatch(const std::string& bytes);
};
