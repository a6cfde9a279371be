/*
 * Sends the requests for gifts, chests and the world tree to the logic server under CT_AreaUnlock.
 */
#include "net/send/City.h"

#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendGetAreaGiftReq(int32 area) {
  GetActiveAreaGiftReq request;
  request.set_id(area);
  Ask(CT_AreaUnlock, C_GetActiveAreaGiftReq, request);
}
void CClientSendMessage::SendGetAreaChestReq() { Ask(CT_AreaUnlock, C_GetAreaChestReq, GetAreaChestReq()); }
// Neither covers the page nor reports a missing answer, whereas unlocking below does both through
// the default wait.
void CClientSendMessage::GetWorldTreeProgressInfo() {
  Ask(CT_AreaUnlock, C_WorldTreeProgressInfoReq, GetTreeProgressInfoReq(), Quietly());
}
void CClientSendMessage::UnlockWorldTreeProgress(int32 progress) {
  UnlockTreeProgressReq request;
  request.set_progress_id(progress);
  Ask(CT_AreaUnlock, C_UnlockWorldTreeProgressReq, request);
}
