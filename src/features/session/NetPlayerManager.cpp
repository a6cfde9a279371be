#include "features/session/NetPlayerManager.h"

#include "net/send/Spaces.h"

void NetPlayerManager::C2SEnterWorld(Proto::CS::SpaceType st, bool _netSimulator) {
  CurrentSpaceType = st;
  IsSync = true;
  CClientSendMessage::SendWorldEnterReq(st, _netSimulator);
}

void NetPlayerManager::C2SLeaveWorld(bool _netSimulator) {
  IsSync = false;
  CClientSendMessage::SendWorldExitReq(_netSimulator);
}
