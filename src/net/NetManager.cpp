#include "net/NetManager.h"

#include <array>

#include "engine/scene/Time.h"
#include "lang/Map.h"
#include "lang/Statics.h"
#include "net/Asked.h"
#include "net/Frame.h"

namespace {
using Layers = std::array<std::unique_ptr<NetProcessLayer>, eNetLayerType_MAX>;
}

Ptr<NetProcessLayer> NetManager::GetNetProcessLayer(eNetLayerType type) {
  auto& layer = Global<Layers>()[type];
  if (!layer) layer = std::make_unique<NetProcessLayer>(type);
  return layer.get();
}

Handle<Object> LogicLink() { return NetManager::GetNetProcessLayer(eNetLayerType_GameLogic)->Link(); }

Asked<Action<const CNetRecvMsg&>>& AskedFor(int32 type, int32 code) {
  struct Askers {
    Map<int32, Asked<Action<const CNetRecvMsg&>>> byCommand;
  };
  return Global<Askers>().byCommand[frame::CommandWord(type, code)];
}

void NetManager::UpdateProcess() {
  for (auto& layer : Global<Layers>())
    if (layer) layer->Update(Time::unscaledDeltaTime);
}
