#include "features/session/NetPlayerManager.h"

#include "lang/Statics.h"
#include "net/send/Spaces.h"

void NetPlayerManager::C2SEnterWorld(Proto::CS::SpaceType st, bool _netSimulator) {
  CurrentSpaceType = st;
  AtReset([] { IsSync = false; });
  IsSync = true;
  CClientSendMessage::SendWorldEnterReq(st, _netSimulator);
}

void NetPlayerManager::C2SLeaveWorld(bool _netSimulator) {
  IsSync = false;
  CClientSendMessage::SendWorldExitReq(_netSimulator);
}
