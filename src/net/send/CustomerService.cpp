/*
 * Sends questions and feedback, and fetches what has been answered. The reading requests are
 * repeated after a lost line; the feedback itself isn't, so it can't arrive twice that way.
 */
#include "net/send/CustomerService.h"

#include "com/com_role.pb.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/CustomerService.h"
#include "net/send/Common.h"

using namespace Proto::CS;

// The role must be loaded before feedback is sent or fetched.
static int32 Job() { return Store()->RoleBaseInfo->role_job(); }

void CClientSendMessage::SendFAQuestionReq() { Ask(CT_CustomerServer, CC_FAQuestionReq, FAQuestionCSReq(), Reading()); }
void CClientSendMessage::SendFeedbackReq(const std::string& text) {
  // The leading :: picks the record; the bare name would find this function.
  Ask(CT_Chat, CC_ChatSendFeedbackReq, ::SendFeedbackReq{Job(), text});
}
void CClientSendMessage::GetFeedbackReq(int32 kind) {
  Ask(CT_Chat, CC_ChatGetFeedbackReq, GetFeedbackChatReq{Job(), kind}, Reading());
}
