#pragma once
#include "net/NetProcessLayer.h"

// The connections of this client, each made when it is first asked for.
namespace NetManager {
Ptr<NetProcessLayer> GetNetProcessLayer(eNetLayerType type);
void UpdateProcess();  // once a frame
}  // namespace NetManager
