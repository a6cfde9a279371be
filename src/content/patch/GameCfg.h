#pragma once
#include <string>

#include "content/patch/ConfigServer.h"

// What the hot-fix service wants to know of this build.
struct GameCfg {
  PlatformType pft = PlatformType::android;
  std::string hotfixUrl = "http://127.0.0.1/hotfix/hotfix.php";
  std::string hashKey;  // shared with the service, never sent

  static GameCfg Load();  // as the program came with it, set to its release channel
  void Fields(FieldList& f) { f("pft", pft, Optional)("hotfixUrl", hotfixUrl, Optional)("hashKey", hashKey, Optional); }
};
