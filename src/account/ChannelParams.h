#pragma once
#include <string>

#include "lang/FieldList.h"

// How and for whom this installation was built. As it stands here when no channel file comes with it.
struct ChannelParams {
  // The file is its JSON, scrambled with Ex::Encrypt and this pair.
  static constexpr uint8 kKey = 97;
  static constexpr int32 kOffset = 11;

  std::string platformType = "Android";
  int32 versionCode = 1;
  std::string versionCodeInUI = "0.6.5.1";
  std::string versionCodeInControl = "0.6.5.1";
  int32 androidBackend = 1;
  std::string gameChannelName = "gw";
  int32 gameChannelId = 9;
  bool isPrd = false;
  int32 hotUpdateMode = 0;
  std::string gameName = "kyv2";
  int32 serverArea = 0;

  void Fields(FieldList& f) {
    f("platformType", platformType)("versionCode", versionCode)("versionCodeInUI", versionCodeInUI);
    f("versionCodeInControl", versionCodeInControl)("androidBackend", androidBackend);
    f("gameChannelName", gameChannelName)("gameChannelId", gameChannelId)("isPrd", isPrd);
    f("hotUpdateMode", hotUpdateMode)("gameName", gameName)("serverArea", serverArea);
  }
};
