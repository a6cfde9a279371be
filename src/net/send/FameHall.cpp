/*
 * Packs a season or a role id into a protobuf request and hands it to Ask under the fame hall's
 * command type.
 */
#include "net/send/FameHall.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_fame_hall.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendGetFameHallInfoReq(int32 season) {
  GetFameHallInfoReq request;
  request.set_seasonid(season);
  Ask(CT_FameHall, CC_GetFameHallInfoReq, request, Reading());
}
void CClientSendMessage::SendThumbsUpReq(uint64 role) {
  ThumbsUpReq request;
  request.set_uid(role);
  Ask(CT_FameHall, CC_ThumbsUpReq, request);
}
