/*
 * Reads notices and their texts from tables and gives a player those whose ids lie above the last
 * one that his heroes know.
 */
#include "localserver/rules/Notices.h"

#include "cs/cs_announcement.pb.h"
#include "data/data_language.pb.h"
#include "localserver/Session.h"
#include "localserver/Tables.h"

namespace local {

namespace {

const ServerTable<Proto::CS::AnnouncementInfo> kNotices("../sales/notices");
const ServerTable<Data::Language> kTexts("language");

}  // namespace

std::string Translated(const std::string& key, const Session& session) {
  for (auto& row : kTexts.Rows())
    if (row.stringid() == key) return session.isChinese ? row.value() : row.value_en();
  // A key without a line is returned as it is.
  return key;
}

int32 TellNotices(Session& session, Proto::CS::GetAnnouncementInfoRes& reply) {
  int32 known = 0;
  // Only the first request of a session is filtered, and only while its account is not here;
  // others get all notices. If the heroes know 4 and 7, those from 8 on are sent.
  if (!std::exchange(session.hasAskedForNews, true) && !session.house.IsHere(session.account)) {
    const auto heroes = session.house.roles.Of(session.account);
    if (heroes.empty()) return 0;  // to a newcomer nothing is news
    for (auto* hero : heroes) known = std::max(known, hero->lastNotice);
  }
  for (auto& row : kNotices.Rows()) {
    if (row.id() <= known) continue;
    auto& notice = *reply.add_announcement_info();
    notice = row;
    notice.set_title(Translated(row.title(), session));
    notice.set_content(Translated(row.content(), session));
  }
  return 0;
}

void KnowNotices(Role& role) {
  for (auto& row : kNotices.Rows()) role.lastNotice = std::max(role.lastNotice, row.id());
}

}  // namespace local
