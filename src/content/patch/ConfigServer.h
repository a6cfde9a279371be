#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "lang/FieldList.h"

NAMED_ENUM(PlatformType, None = -1, android, ios, tencent, mongotv, dbg, longtail, iosbreak, google, pc, osx);

// What a release channel is set to.
struct ChannelHotfixUrlCfg {
  PlatformType PFT = PlatformType::android;
  std::string HashKey;  // signs the questions to the hot-fix service
  bool EnablePatchHotfix = false, EnableABHotfix = false;
  int32 ReleaseChannelIndex = 0;
  std::vector<std::string> ChannelLst, HotfixUrlLst;

  std::string HotfixUrl() const {
    auto index = static_cast<size_t>(ReleaseChannelIndex);
    return index < HotfixUrlLst.size() ? HotfixUrlLst[index] : "";
  }
  void AddNewCfg();  // a copy of the last channel
  void RemoveAt(int32 index);
  void RemoveDup();                   // the first of each name stays
  static ChannelHotfixUrlCfg Load();  // as the program came with it
  void Fields(FieldList& f);
};

namespace ConfigServer {
bool EnablePatch();  // fixed after the first answer

// 1 when the first is higher, -1 when it is lower. Three parts count, or four; a missing one is given up.
int32 CommpareVersion(std::string_view v1, std::string_view v2, bool isComparepatch);
}  // namespace ConfigServer
