/*
 * Builds the handbook's requests and hands each to Ask under CT_HandbookSystem, with the kind of
 * wait that suits it. Nothing comes back through these functions: a caller isn't told how his
 * request ended.
 */
#include "net/send/Handbook.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_handbook.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendHandbookInfoReq() {
  Ask(CT_HandbookSystem, CC_HandbookInfoReq, HandbookInfoReq(), ReadingQuietly());
}
void CClientSendMessage::SendHandbookRewardReq(HandbookRewardType type, int32 row) {
  HandbookRewardReq request;
  request.set_type(type);
  request.set_id(row);
  Ask(CT_HandbookSystem, CC_HandbookRewardReq, request, TipOnTimeout("uiHandbook_TipRewardFail"));
}
void CClientSendMessage::HandbookActiveReq() {
  // The message needs its full name, as the bare one finds this function first.
  Ask(CT_HandbookSystem, CC_HandbookActiveReq, Proto::CS::HandbookActiveReq(),
      TipOnTimeout("uiHandbook_TipActiveFailed"));
}
void CClientSendMessage::HandbookChestRewardReq() {
  Ask(CT_HandbookSystem, CC_HandbookChestRewardReq, Proto::CS::HandbookChestRewardReq(),
      TipOnTimeout("uiHandbook_TipGetChestRewardFailed"));
}
