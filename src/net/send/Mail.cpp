/*
 * Sends the requests for mail and for supplement transactions. Mails are named by a list of ids,
 * which MailIds joins into one string field.
 */
#include "net/send/Mail.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_transaction.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

struct MailIds {
  std::string mail_id;
  explicit MailIds(const std::vector<uint64>& ids) {
    // The separator goes before an id once the string has content, so 7 and 9 give "7;9" with none
    // at the end.
    for (uint64 id : ids) mail_id += (mail_id.empty() ? "" : ";") + std::to_string(id);
  }
  void Fields(FieldList& f) { f("mail_id", mail_id); }
};

}  // namespace

void CClientSendMessage::SendMailGetReq(bool checkTimeout) {
  // checkTimeout changes only the wait; the request itself is the same.
  Ask(CT_Mail, CC_MailGetReq, "", checkTimeout ? Reading() : Quietly());
}
void CClientSendMessage::SendGetMailRewardsReq(const std::vector<uint64>& mailIds) {
  // An empty list is sent as well, unlike in SendDelMailReq.
  Ask(CT_Mail, CC_MailGetAttachmentReq, MailIds(mailIds));
}
void CClientSendMessage::SendDelMailReq(const std::vector<uint64>& mailIds) {
  if (!mailIds.empty()) Ask(CT_Mail, CC_MailDelReq, MailIds(mailIds));
}
void CClientSendMessage::SendSupplementTransactionInfoReq() {
  Ask(CT_Transaction, CC_SupplementTransactionInfoReq, SupplementTransactionInfoReq(), Quietly());
}
void CClientSendMessage::SendSupplementTransactionReq(const std::string& supplementId) {
  SupplementTransactionReq request;
  request.set_supplementid(supplementId);
  Ask(CT_Transaction, CC_SupplementTransactionReq, request);
}
