#include "app/patch/Hotfix.h"

#include <cstring>

#include "account/Identity.h"
#include "account/PlatformInteraction.h"
#include "app/GameCommon.h"
#include "content/BinaryFile.h"
#include "core/LuaFileUtil.h"
#include "core/ex/Encode.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "engine/web/WebRequest.h"
#include "net/Json.h"

namespace {

std::string FileIn(const char* name) { return Device::persistentPath + "/" + name; }
std::string FixPatchData() { return FileIn("patch_version.data"); }
std::string FixPatchDataPrev() { return FileIn("patch_version_prev.data"); }
std::string AssemblyPatch() { return FileIn("assembly_patches.bytes"); }
std::string AssemblyPatchPrev() { return FileIn("assembly_patches_prev.bytes"); }
std::string AssemblyPatchHash() { return FileIn("assembly_patches.data"); }

PatchVersionAsset BuiltInVersion() {
  PatchVersionAsset version;
  BuiltIn::Read("PatchVersion", version);
  return version;
}

std::optional<PatchVersionAsset> InstalledVersion() {
  auto bytes = LuaFileUtil::GetFileBuffer(FixPatchData());
  PatchVersionAsset version;
  if (!bytes || bytes->size() != sizeof version) return std::nullopt;
  std::memcpy(&version, bytes->data(), sizeof version);
  return version;
}

void WriteVersion(const PatchVersionAsset& version) {
  ReplaceFile(FixPatchData(), {reinterpret_cast<const char*>(&version), sizeof version});
}

// So that the digest of one patch doesn't serve another.
std::string ScrambleHash(std::string hash, int32 salt) {
  constexpr int32 kLetters = 31;
  for (char& letter : hash) letter = static_cast<char>(letter ^ Mod(salt, kLetters));
  return hash;
}

struct RecMsg {
  int32 code = -1;
  std::string msg;
  void Fields(FieldList& f) { f("code", code)("msg", msg); }
};

}  // namespace

GameCfg GameCfg::Load() {
  GameCfg config;
  BuiltIn::Read("GameCfg", config);
  auto channel = ChannelHotfixUrlCfg::Load();
  config.pft = channel.PFT;
  config.hotfixUrl = channel.HotfixUrl();
  config.hashKey = channel.HashKey;
  return config;
}

std::function<bool(std::string_view)> Hotfix::loadImage = [](std::string_view image) {
  Console::Error("This build can't run patches: an image of " + std::to_string(image.size()) + " bytes is left out.");
  return false;
};

// A flag, then the images, each after its length; unless the flag is set a name stands before each.
bool Hotfix::LoadPatch(const std::string& bytes) {
  BinaryReader reader(bytes);
  bool isNameless = reader.Byte() != 0, isLoaded = true;
  while (!reader.IsAtEnd()) {
    if (!isNameless) reader.Text();
    isLoaded &= loadImage(reader.Take(reader.Count(1)));
  }
  return isLoaded;
}

bool Hotfix::LoadLocal() {
  auto installed = InstalledVersion();
  PatchVersionAsset own = BuiltInVersion();
  if (!installed || installed->injectVersion != own.injectVersion || installed->patchVersion <= own.patchVersion)
    return false;
  auto patch = LuaFileUtil::GetFileBuffer(AssemblyPatch());
  if (!patch) return true;
  std::string expected = LuaFileUtil::GetFileBuffer(AssemblyPatchHash()).value_or("");
  std::string found = ScrambleHash(LuaFileUtil::GetMD5FromBuffer(*patch), installed->patchVersion);
  if (found == expected) {
    bool isLoaded = false;
    Guard("an installed patch", [&] { isLoaded = LoadPatch(*patch); });
    return isLoaded;
  }
  Console::Error("Its digest is wrong: " + AssemblyPatch());
  LuaFileUtil::DeleteFile(AssemblyPatch());
  LuaFileUtil::DeleteFile(FixPatchData());
  return false;
}

std::map<std::string, std::string> Hotfix::BuildPostParam(const PatchVersionAsset& installed, const GameCfg& config,
                                                          int32 abVersion) {
  auto platform = PlatformInteraction::Instance();
  std::map<std::string, std::string> fields = {
      {"idg", GameCommon::IDG},
      {"plf", std::to_string(static_cast<int32>(config.pft))},
      {"ch", std::to_string(platform->GameChannelId())},
      {"env", platform->IsPrd() ? "1" : "0"},
      {"uiver", platform->FullUIVersionName()},
      {"ctrlver", platform->FullControlVersionName()},
      {"deviceid", CommonUtil::GetReallyDeviceId()},
      {"ab_version", std::to_string(abVersion)},
      {"inject_version", std::to_string(installed.injectVersion)},
      {"patch_version", std::to_string(installed.patchVersion)},
  };
  fields["hash"] = Ex::Hash(fields, config.hashKey);
  return fields;
}

Routine Hotfix::PostHotfixVersion(GameCfg config, int32 abVersion, Action<const HotfixInfo&> onAnswer,
                                  Action<const std::string&> onFailure) {
  auto installed = InstalledVersion();
  auto fields = BuildPostParam(installed ? *installed : BuiltInVersion(), config, abVersion);
  auto request = WebRequest::Post(config.hotfixUrl, Ex::Convert2WWWForm(fields));
  request->timeout = 10;
  request->Send();
  AWAIT(Done(request));

  ThisHotfixInfo = nullptr;
  std::string why = request->error;
  if (!request->HasFailed()) {
    auto reply = FromJson<RecMsg>(request->data);
    if (reply && reply->code == 0) ThisHotfixInfo = FromJson<HotfixInfo>(reply->msg);
    why = request->data;
  }
  if (ThisHotfixInfo) {
    onAnswer(*ThisHotfixInfo);
    co_return;
  }
  Console::Error("The patch fails: " + why);
  onFailure(why);
}

PatchFile Hotfix::FetchPatchInfoWhenNeed() {
  // A newer program begins with its own versions.
  auto installed = InstalledVersion();
  PatchVersionAsset own = BuiltInVersion();
  if (!installed || installed->injectVersion != own.injectVersion || installed->patchVersion < own.patchVersion)
    Guard("the version of the patches", [&] { WriteVersion(own); });  // a full disk stops nobody
  if (!ThisHotfixInfo || ThisHotfixInfo->patch.IsNewest()) return {};
  auto& patch = ThisHotfixInfo->patch;
  return {patch.cdn_url, patch.file_size > 0 ? patch.file_size : -1, patch.md5_file};
}

void Hotfix::OnPatchDownload(const std::string& url, const std::string& localPath) {
  if (!ThisHotfixInfo || ThisHotfixInfo->patch.IsNewest() || ThisHotfixInfo->patch.cdn_url != url) return;
  if (!UpgradePatch(localPath, ThisHotfixInfo->patch)) return;
  auto patch = LuaFileUtil::GetFileBuffer(AssemblyPatch());
  if (!patch || !LoadPatch(*patch)) Console::Error("The patch is installed, but it isn't running.");
}

// The version file comes last: until then the next start sees a digest that doesn't fit, and goes without a patch.
bool Hotfix::UpgradePatch(const std::string& localPath, const HotfixVersion& patch) {
  PatchVersionAsset version = InstalledVersion().value_or(BuiltInVersion());
  if (version.patchVersion >= patch.version) {
    Console::Error("The patch has a wrong version");
    return false;
  }
  auto bytes = LuaFileUtil::GetFileBuffer(localPath);
  std::string hash = Lower(patch.md5_file);
  if (!bytes || LuaFileUtil::GetMD5FromBuffer(*bytes) != hash) {
    Console::Error("Its digest is wrong: " + localPath);
    return false;
  }
  if (LuaFileUtil::FileExist(FixPatchData())) LuaFileUtil::CopyFile(FixPatchData(), FixPatchDataPrev(), true);
  if (LuaFileUtil::FileExist(AssemblyPatch())) LuaFileUtil::CopyFile(AssemblyPatch(), AssemblyPatchPrev(), true);
  if (localPath != AssemblyPatch()) LuaFileUtil::MoveFile(localPath, AssemblyPatch(), true);
  version.patchVersion = patch.version;
  ReplaceFile(AssemblyPatchHash(), ScrambleHash(hash, version.patchVersion));
  WriteVersion(version);
  return true;
}
