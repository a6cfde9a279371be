#pragma once
#include <string>

#include "lang/FieldList.h"

// One game server of the list that the gateway sends.
struct ServerInfo {
  int32 id = 0;
  std::string name;
  std::string status;  // "0" maintenance, "1" smooth, "2" busy, "3" crowded, "4" closed, "5" hidden
  int32 isMerge = 0;
  int32 serialNumber = 0;
  int32 openTime = 0;         // seconds since 1970
  int32 genRoleOpenTime = 0;  // from then until the next a crowded server takes new roles
  int32 genRoleCloseTime = 0;
  std::string tips;      // language key: why it cannot be entered
  std::string loaction;  // "host:port"; spelled so in the reply
  int32 queue = 0;       // players who wait
  int32 readyTime = 0;   // expected seconds of waiting
  std::string relayId, relayRegion, relayServer, relayHall;

  const std::string& ServerName() const { return name; }

  void Fields(FieldList& f) {
    f("id", id)("name", name)("status", status)("isMerge", isMerge)("serialNumber", serialNumber)("openTime", openTime);
    f("genRoleOpenTime", genRoleOpenTime)("genRoleCloseTime", genRoleCloseTime)("tips", tips)("loaction", loaction);
    f("queue", queue)("readyTime", readyTime)("relayId", relayId)("relayRegion", relayRegion);
    f("relayServer", relayServer)("relayHall", relayHall);
  }
};
