/*
 * Finds the answer to a request by door and command word, in one index over the tables of all
 * themes. Answers that don't read the request's body are built here too. Tables and index are made
 * at the first lookup and kept, since what is found points into them.
 */
#include "localserver/Reply.h"

#include <map>

#include "net/records/WebRecBase.h"
#include "quenra/base/dispatch/msg.pb.h"

namespace local {

void Answer::SendCode(Session& session, int32 type, int32 code, int32 returnCode) {
  if (!frame::IsJson(type)) return session.Send(type, code, Quenra::NullReq(), returnCode);
  WebRecBase reply;
  reply.result = returnCode;
  session.Send(type, code, reply);
}

Answer::Answer(Done)
    : run_([](Session& session, std::string_view, int32 type, int32 code) { SendCode(session, type, code, 0); }) {}

// Only the pointer is kept, so the text must outlive the answer, as a literal does.
Answer::Answer(const char* json)
    : run_([=](Session& session, std::string_view, int32 type, int32 code) { session.SendText(type, code, json); }) {}

Answer::Answer(int32 (*handle)(Session&))
    : run_([=](Session& session, std::string_view, int32 type, int32 code) {
        // The function runs before anything is sent, so if it throws NotYet, no reply has gone out
        // yet.
        SendCode(session, type, code, handle(session));
      }) {}

static constexpr std::vector<Replies> (*kThemes[])() = {
    AccountReplies,
    ActivityReplies,
    BagReplies,
    ChapterReplies,
    ChatReplies,
    CityReplies,
    CustomerServiceReplies,
    DrawReplies,
    EndlessReplies,
    EquipReplies,
    EventReplies,
    ExchangeReplies,
    FashionReplies,
    ForgeReplies,
    FriendReplies,
    GhostGodReplies,
    GodChallengeReplies,
    GuildReplies,
    HandbookReplies,
    HeadIconReplies,
    InstanceRankReplies,
    LevelEventReplies,
    LevelReplies,
    LotteryReplies,
    MailReplies,
    PassportReplies,
    QuestReplies,
    RoleReplies,
    RoomReplies,
    RuneReplies,
    SevenDayPartyReplies,
    ShopReplies,
    SkillReplies,
    SoulCoreReplies,
    TaskBookReplies,
    TaskReplies,
    TeamBattleReplies,
    TopTreeReplies,
    TreasureReplies,
    TrialReplies,
    VersusReplies,
    VisitorReplies,
};

Known FindReply(Door door, int32 word) {
  static const auto tables = [] {
    std::vector<Replies> all;
    for (auto* theme : kThemes)
      for (Replies& table : theme()) all.push_back(std::move(table));
    return all;
  }();
  static const auto index = [] {
    std::map<std::pair<Door, int32>, Known> index;
    // A later entry replaces an earlier one with the same door and word, so between themes the
    // order of kThemes decides.
    for (const Replies& table : tables)
      for (const Reply& reply : table.list)
        index[{table.door, frame::CommandWord(reply.type, reply.code)}] = {&reply, table.stage};
    return index;
  }();
  auto found = index.find({door, word});
  // Known{} has a null reply: callers must check it.
  return found == index.end() ? Known{} : found->second;
}

}  // namespace local
