/*
 * Once on each new day that a role comes back, collects what it had not fetched, grants the
 * experience at once and mails the goods.
 */
#include "localserver/rules/Leftovers.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_mail.pb.h"
#include "localserver/rules/Days.h"

using namespace Proto::CS;

namespace local {

void SendLeftovers(Session& session) {
  Role& role = *session.Role();
  Leftovers left;
  // Today is stored before anything is handed out, so a second call on the same day stops at the
  // next check.
  left.lastDay = std::exchange(role.day, Today());
  if (left.lastDay == 0 || left.lastDay >= Today()) return;
  for (auto* leave : {LeavePassport, LeaveQuests, LeaveEvents, LeaveVersion, LeaveParty, LeaveCards, LeaveLotteries})
    leave(role, left);
  GrantExperience(session, left.experience);
  std::erase_if(left.goods, [](auto& one) { return one.count <= 0; });
  if (left.goods.empty()) return;
  Mail(role, "mail_council", "mail_left", left.goods);
  session.Send(CT_Mail, CC_MailGetRes, RecMailList{role.mails});
}

}  // namespace local
