/*
 * Sends the talent tree requests on CT_TopTree; fetching the tree uses Retry(), the others Ask's
 * default wait. Nothing is changed locally.
 */
#include "net/send/TopTree.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_toptree.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendTopTreeInfoReq() { Ask(CT_TopTree, TT_GetTopTreeInfoReq, GetTopTreeInfoReq(), Retry()); }
void CClientSendMessage::SendUpgradeTopTreeReq(int32 talent, int32 levels) {
  UpgradeTopTreeReq request;
  request.set_treeid(talent);
  // Sent as addlevel: pass the levels to add, not the level to reach.
  request.set_addlevel(levels);
  Ask(CT_TopTree, TT_UpgradeTopTreeReq, request);
}
void CClientSendMessage::SendResetTopTreeReq() { Ask(CT_TopTree, TT_ResetTopTreeReq, ResetTopTreeReq()); }
void CClientSendMessage::SendSetCheckTopTreeReq(int32 tree) {
  SetCheckTopTreeReq request;
  request.set_id(tree);
  Ask(CT_TopTree, TT_SetCheckTopTreeReq, request);
}
