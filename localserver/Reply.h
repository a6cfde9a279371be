#pragma once
#include <functional>

#include "cs/cs_def.pb.h"
#include "localserver/Session.h"
#include "net/Decode.h"

// Each module answers its requests by a table:
//
//   {CT_AreaUnlock, C_AreaUnlockReq, ChangeArea, C_AreaRes},    // a function, and the code of its reply
//   {CT_SoulcoreSystem, ReqGetSoulcore, R"({"BagCount":50})"},  // always this text
//   {CT_Activity, CC_SurveyQuestionReq, kDone},                 // success, with an empty message
//
// A function gives the return code: int32 ChangeArea(Session&, const AreaReq&, AreaRes&). It may leave out the request
// or the reply. One without a return code is for what the client tells without expecting an answer.

namespace local {

inline constexpr struct Done {
} kDone;

class Answer {
 public:
  Answer(Done);
  Answer(const char* json);
  Answer(int32 (*handle)(Session&));
  template <class Request, class Result>
  Answer(int32 (*handle)(Session&, const Request&, Result&)) {
    run_ = [=](Session& session, std::string_view body, int32 type, int32 code) {
      Result result;
      Finish(session, type, code, handle(session, *Read<Request>(body), result), result);
    };
  }
  template <class Result>
  requires(!std::is_const_v<Result>) Answer(int32 (*handle)(Session&, Result&)) {
    run_ = [=](Session& session, std::string_view, int32 type, int32 code) {
      Result result;
      Finish(session, type, code, handle(session, result), result);
    };
  }
  template <class Request>
  Answer(int32 (*handle)(Session&, const Request&)) {
    run_ = [=](Session& session, std::string_view body, int32 type, int32 code) {
      SendCode(session, type, code, handle(session, *Read<Request>(body)));
    };
  }
  template <class Request>
  Answer(void (*handle)(Session&, const Request&)) {
    run_ = [=](Session& session, std::string_view body, int32, int32) { handle(session, *Read<Request>(body)); };
  }

  // Type and code are those of the reply.
  void operator()(Session& session, std::string_view body, int32 type, int32 code) const {
    run_(session, body, type, code);
  }

 private:
  template <class Request>
  static Shared<Request> Read(std::string_view body) {
    std::string why = "damaged message";
    Shared<Request> request;
    if constexpr (IsMessage<Request>)
      request = Decode<Request>(body);
    else
      request = FromJson<Request>(frame::Text(body), &why);
    if (!request) Give(why);
    return request;
  }
  template <class Result>
  static void Finish(Session& session, int32 type, int32 code, int32 returnCode, const Result& result) {
    bool fits = true;
    if constexpr (IsMessage<Result>) fits = result.ByteSizeLong() < frame::kLargest - 100;
    if (!fits) Console::Warning("local server: a reply fits into no frame: " + std::to_string(type));
    if (returnCode || !fits)
      SendCode(session, type, code, returnCode ? returnCode : Proto::CS::EC_Unknown);
    else
      session.Send(type, code, result);
  }
  static void SendCode(Session& session, int32 type, int32 code, int32 returnCode);

  std::function<void(Session&, std::string_view body, int32 type, int32 code)> run_;
};

struct Reply {
  int32 type, code;  // of the request
  Answer answer;
  int32 replyCode = code + 1;
};

// A table, and whom it serves.
struct Replies {
  Door door;
  Stage stage;  // how far a client must have come
  std::vector<Reply> list;
};

// The tables of all themes: each source in replies/ defines one.
std::vector<Replies> AccountReplies();
std::vector<Replies> ActivityReplies();
std::vector<Replies> BagReplies();
std::vector<Replies> ChapterReplies();
std::vector<Replies> ChatReplies();
std::vector<Replies> CityReplies();
std::vector<Replies> CustomerServiceReplies();
std::vector<Replies> DrawReplies();
std::vector<Replies> EndlessReplies();
std::vector<Replies> EquipReplies();
std::vector<Replies> EventReplies();
std::vector<Replies> ExchangeReplies();
std::vector<Replies> FashionReplies();
std::vector<Replies> ForgeReplies();
std::vector<Replies> FriendReplies();
std::vector<Replies> GhostGodReplies();
std::vector<Replies> GodChallengeReplies();
std::vector<Replies> GuildReplies();
std::vector<Replies> HandbookReplies();
std::vector<Replies> HeadIconReplies();
std::vector<Replies> InstanceRankReplies();
std::vector<Replies> LevelEventReplies();
std::vector<Replies> LevelReplies();
std::vector<Replies> LotteryReplies();
std::vector<Replies> MailReplies();
std::vector<Replies> PassportReplies();
std::vector<Replies> QuestReplies();
std::vector<Replies> RoleReplies();
std::vector<Replies> RoomReplies();
std::vector<Replies> RuneReplies();
std::vector<Replies> SevenDayPartyReplies();
std::vector<Replies> ShopReplies();
std::vector<Replies> SkillReplies();
std::vector<Replies> SoulCoreReplies();
std::vector<Replies> TaskBookReplies();
std::vector<Replies> TaskReplies();
std::vector<Replies> TeamBattleReplies();
std::vector<Replies> TopTreeReplies();
std::vector<Replies> TreasureReplies();
std::vector<Replies> TrialReplies();
std::vector<Replies> VersusReplies();
std::vector<Replies> VisitorReplies();

struct Known {
  const Reply* reply;
  Stage stage;
};
Known FindReply(Door door, int32 word);  // of a request; without a reply when none is written

}  // namespace local
