/*
 * Makes a layer on first request, keeps it for later calls, and updates those that exist with
 * unscaled time, so game speed doesn't alter network timeouts.
 */
#include "net/NetManager.h"

#include <array>

#include "engine/scene/Time.h"
#include "lang/Statics.h"

namespace {
using Layers = std::array<std::unique_ptr<NetProcessLayer>, eNetLayerType_MAX>;
}

Ptr<NetProcessLayer> NetManager::GetNetProcessLayer(eNetLayerType type) {
  auto& layer = Global<Layers>()[type];
  if (!layer) layer = std::make_unique<NetProcessLayer>(type);
  return layer.get();
}

void NetManager::UpdateProcess() {
  for (auto& layer : Global<Layers>())
    if (layer) layer->Update(Time::unscaledDeltaTime);
}
