/*
 * Answers a role's requests to list, pick and delete its mails, which are kept in the role itself.
 * Pick and Delete share one walk over the requested ids, where a visitor says whether a found
 * letter is erased. Pick also grants the attached goods and sends the letters anew when Grant gave
 * something else.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_transaction.pb.h"
#include "localserver/Reply.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;

namespace local {

namespace {

struct MailIds {
  std::string mail_id;
  void Fields(FieldList& f) { f("mail_id", mail_id); }
  template <class F>
  void Each(Role& role, F visit) const {
    // An id that fits no letter is skipped. One listed twice finds its letter again unless it was
    // erased, so a visitor must bear a second call, as Pick does through IsPicked.
    for (auto& id : Split(mail_id, ';'))
      std::erase_if(role.mails, [&](auto& mail) { return std::to_string(mail.Id) == id && visit(mail); });
  }
};

int32 List(Session& session, RecMailList& reply) {
  reply.mail = session.Role()->mails;
  return 0;
}
int32 Pick(Session& session, const MailIds& ids, RecPickMailAttachment& reply) {
  auto& mails = session.Role()->mails;
  std::vector<Goods> goods;
  Map<int32, size_t> counts;  // of them, by letter
  ids.Each(*session.Role(), [&](MailBean& mail) {
    if (mail.IsPicked || mail.Attachment.empty()) return false;
    mail.IsPicked = true;
    const auto attached = ReadGoods(mail.Attachment, ';', ':');
    goods.insert(goods.end(), attached.begin(), attached.end());
    counts[mail.Id] = attached.size();
    reply.PickedMail += (reply.PickedMail.empty() ? "" : ";") + std::to_string(mail.Id);
    return false;
  });
  if (counts.empty()) return EC_RoleAlreadyReceivedReward;
  const auto got = Grant(session, goods);
  if (got == goods) return 0;
  // Grant has to return one entry for each it was given, since the counts cut its answer: 2 and 1
  // take entries 0 and 1, then entry 2.
  for (auto next = got.begin(); auto& [id, count] : counts) {
    const auto first = std::exchange(next, next + static_cast<ptrdiff_t>(count));
    std::ranges::find(mails, id, &MailBean::Id)->Attachment = TextOf({first, next});
  }
  session.Send(CT_Mail, CC_MailGetRes, RecMailList{mails});
  return 0;
}
int32 Delete(Session& session, const MailIds& ids, RecDelMail& reply) {
  ids.Each(*session.Role(), [](MailBean&) { return true; });
  reply.DeleteMail = ids.mail_id;
  return 0;
}

}  // namespace

std::vector<Replies> MailReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Mail, CC_MailGetReq, List},
               {CT_Mail, CC_MailGetAttachmentReq, Pick},
               {CT_Mail, CC_MailDelReq, Delete},
               {CT_Transaction, CC_SupplementTransactionInfoReq, kDone},
           }}};
}

}  // namespace local
