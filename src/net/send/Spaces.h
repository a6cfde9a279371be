#pragma once
#include "lang/Lang.h"

namespace Proto::CS {
enum SpaceType : int;
}

namespace CClientSendMessage {

// Simulated ones stay here.
inline void SendWorldEnterReq(Proto::CS::SpaceType type, bool netSimulator) {
  if (!netSimulator) NOT_BUILT;
}
inline void SendWorldExitReq(bool netSimulator) {
  if (!netSimulator) NOT_BUILT;
}

}  // namespace CClientSendMessage
