/*
 * Plain records for settings, screens and servers, which check nothing themselves; AuthServerCfg
 * also looks up its servers.
 */
#pragma once
#include <string>
#include <vector>

#include "lang/Types.h"

// What the XML configurations hold.

struct SystemSettingData {  // addresses that the settings screen opens
  std::string feedback;
  std::string contactUs;
  std::string website;
  std::string forum;
};

struct ScreenDepthData {
  std::string mScreenName;
  std::string mScreenPath;
  std::string mScreenPathJpn;
  int32 mDepth = 0;
};

struct ServerUnit {
  std::string id;
  std::string name;
  std::string ip;
  int32 port = 0;
  bool visible = false;
};

struct AuthServerCfg {
  std::string defaultServerId;
  bool mannualChooseServer = false;
  std::vector<ServerUnit> serverList;

  // Null if no server fits. The result points into serverList, so changing the list can leave it
  // dangling.
  const ServerUnit* getServerById(const std::string& id) const;
  const ServerUnit* getServerByName(const std::string& name) const;
};
