/*
 * Edits and reads the settings of the release channels and compares version numbers. ChannelLst
 * and HotfixUrlLst are matched by position, so adding and removing work on both. EnablePatch reads
 * the settings once and keeps the answer.
 */
#include "content/patch/ConfigServer.h"

#include "engine/bundles/AssetBundle.h"
#include "lang/Numbers.h"
#include "lang/Statics.h"
#include "lang/Text.h"

void ChannelHotfixUrlCfg::Fields(FieldList& f) {
  f("PFT", PFT)("HashKey", HashKey)("EnablePatchHotfix", EnablePatchHotfix)("EnableABHotfix", EnableABHotfix);
  f("ReleaseChannelIndex", ReleaseChannelIndex)("ChannelLst", ChannelLst)("HotfixUrlLst", HotfixUrlLst);
}

void ChannelHotfixUrlCfg::AddNewCfg() {
  ChannelLst.push_back(ChannelLst.empty() ? "" : ChannelLst.back());
  HotfixUrlLst.push_back(HotfixUrlLst.empty() ? "" : HotfixUrlLst.back());
}
void ChannelHotfixUrlCfg::RemoveAt(int32 index) {
  if (index < 0 || index >= std::ssize(ChannelLst)) return;
  ChannelLst.erase(ChannelLst.begin() + index);
  // The list of addresses may be shorter than the list of channels.
  if (index < std::ssize(HotfixUrlLst)) HotfixUrlLst.erase(HotfixUrlLst.begin() + index);
}
void ChannelHotfixUrlCfg::RemoveDup() {
  // After a removal i stays, because the next channel has moved into its place: A, A, B loses the
  // second A, and i = 1 then looks at B.
  for (int32 i = 0; i < std::ssize(ChannelLst);) {
    const auto place = ChannelLst.begin() + i;
    if (std::find(ChannelLst.begin(), place, *place) == place)
      i++;
    else
      RemoveAt(i);
  }
}

ChannelHotfixUrlCfg ChannelHotfixUrlCfg::Load() {
  ChannelHotfixUrlCfg config;
  BuiltIn::Read("ChannelHotfixUrlCfg", config);
  return config;
}

bool ConfigServer::EnablePatch() {
  struct Answer {
    bool enablePatch;
    Answer() {
      auto config = ChannelHotfixUrlCfg::Load();
      enablePatch = config.EnableABHotfix && config.EnablePatchHotfix;
    }
  };
  return Global<Answer>().enablePatch;
}

int32 ConfigServer::CommpareVersion(std::string_view v1, std::string_view v2, bool isComparepatch) {
  auto parts1 = Split(v1, '.'), parts2 = Split(v2, '.');
  auto number = [](const std::vector<std::string>& parts, size_t i) {
    auto value = ParseNumber<int32>(parts.at(i));
    if (!value) Give("\"" + parts[i] + "\" is no part of a version");
    return *value;
  };
  for (size_t i = 0; i < (isComparepatch ? 4u : 3u); i++) {
    int32 a = number(parts1, i), b = number(parts2, i);
    if (a != b) return a > b ? 1 : -1;
  }
  return 0;
}
