#pragma once
#include <string>

#include "engine/scene/Component.h"

// What a member of a relay room says to the host.
class NetworkUserServer final : public Component {
 public:
  static Handle<NetworkUserServer> Local() { NOT_BUILT; }                         // this member's
  void SendLoadSceneDoneServerRpc(const std::string& managerName) { NOT_BUILT; }  // for this manager of the host
};
