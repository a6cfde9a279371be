/*
 * Sends the requests that place, level and raise ghost gods. Each call fills a protobuf message
 * from its arguments and passes it to Ask under the same command type, with the default wait.
 * Nothing is checked here, so ids and counts leave just as the caller gave them.
 */
#include "net/send/GhostGods.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_ghost_god.pb.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"

using namespace Proto::CS;

void CClientSendMessage::SendGhostGodChangePosReq(int32 ghost, int32 position) {
  GhostGodChangePosReq request;
  request.set_id(ghost);
  request.set_pos(position);
  Ask(CT_GhostGod, CC_GhostGodChangePosReq, request);
}
void CClientSendMessage::SendGhostGodLevelUpReq(int32 ghost, int32 material, int32 count) {
  GhostGodLevelUpReq request;
  request.set_id(ghost);
  request.set_material(material);
  request.set_count(count);
  Ask(CT_GhostGod, CC_GhostGodLevelUpReq, request);
}
void CClientSendMessage::SendGhostGodStarUpReq(int32 ghost) {
  GhostGodStarUpReq request;
  request.set_id(ghost);
  Ask(CT_GhostGod, CC_GhostGodStarUpReq, request);
}
// Concerns all ghost gods together, so there is no id to send and the body is an empty message.
void CClientSendMessage::SendGhostGodBuffLevelUpReq() {
  Ask(CT_GhostGod, CC_GhostGodBuffLevelUpReq, Quenra::NullReq());
}
void CClientSendMessage::SendGhostGodChipToGhotsReq(int32 ghost) {
  GhostGodChipToGhotsReq request;
  request.set_id(ghost);
  Ask(CT_GhostGod, CC_GhostGodChipToGhotsReq, request);
}
