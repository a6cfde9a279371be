/*
 * Brings server answers about mails and missed purchases into the store, then tells the pages by
 * events. An answer with the mail list also starts a request for supplementary transactions, and
 * what that brings is stored as further mail and told with the same list event. The handlers in
 * the rows marked Anyway look at nRetCode themselves or pass it on, so a listener must read the
 * code before it trusts the list.
 */
#include "net/receive/Themes.h"

#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_transaction.pb.h"
#include "net/NetDataMgr.h"
#include "net/receive/Into.h"
#include "net/records/Mail.h"
#include "net/send/Mail.h"
#include "ui/redpoints/RedPointManager.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// The store changes only if the body can be read, but the event goes out in either case, so a
// waiting page also learns of a failure.
void HandleMailList(const CNetRecvMsg& msg) {
  if (auto reply = msg.GetMsgDataJson<RecMailList>()) Store()->HandlerMailList(reply);
  Tell<UIMsg::Mail_HandleMailList>(msg.nRetCode);
  // The answer arrives in HandleSupplementTransactionInfoRes, which sends no request of its own,
  // so the two can't call each other in a circle.
  CClientSendMessage::SendSupplementTransactionInfoReq();  // more mails, if anything was paid and not delivered
}

void HandleDelMail(const CNetRecvMsg& msg) {
  if (auto reply = msg.GetMsgDataJson<RecDelMail>())
    for (uint64 id : Store()->MailIdsOf(reply->DeleteMail)) {
      Store()->DelByMailId(id);
      // The red points hold their own entry under the same id, so it has to go together with the
      // mail.
      RedPointManager::Instance()->MailRedPointState().RemoveData(id);
    }
  // Sent after the loop, so that deleting twenty mails refreshes the city once and not twenty
  // times.
  Tell<MsgConst::Msg_UpdateMaincityRedPoint>({});
  Tell<UIMsg::Mail_HandleDeleteMail>(msg.nRetCode);
}

void HandleSupplementTransactionInfoRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0)
    CommonNetErrorTips(msg);
  else if (auto reply = msg.GetMsgData<SupplementTransactionInfoRes>())
    Store()->HandleSupplementMail(reply);
  Tell<UIMsg::Mail_HandleMailList>(msg.nRetCode);
}

}  // namespace

std::span<const Handler> MailHandlers() {
  // The returned span does not own the rows, so the table must be static to outlive the call.
  static constexpr Handler handlers[] = {
      {CT_Mail, CC_MailGetRes, By<HandleMailList>, Anyway},
      {CT_Mail, CC_MailGetAttachmentRes, Into<&NetDataMgr::HandlerAllRewardsRes, UIMsg::Mail_HandleGetMailRewards>,
       Silent},
      {CT_Mail, CC_MailDelRes, By<HandleDelMail>, Anyway},
      {CT_Transaction, CC_SupplementTransactionInfoRes, By<HandleSupplementTransactionInfoRes>, Anyway},
      {CT_Transaction, CC_SupplementTransactionRes,
       Into<&NetDataMgr::HandleSupplementRewardRes, UIMsg::Mail_HandleGetMailRewards>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
