#include "net/records/CustomerService.h"
#include "core/ex/Encode.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "localserver/Reply.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

// Titles and answers are keys of the language table.
int32 Questions(Session&, FAQuestionCSRes& reply) {
  constexpr int32 kQuestions = 4;
  for (int32 id = 1; id <= kQuestions; id++) {
    auto question = MakeShared<FAQInfomation>();
    question->ID = id;
    question->TITLE = "support_" + std::to_string(id);
    question->CONTENT = question->TITLE + "_answer";
    reply.questionInfo.push_back(question);
  }
  return 0;
}

int32 Chat(Session& session, GetFeedbackChatRes& reply) {
  for (auto& entry : session.Role()->feedback) reply.FeedBack.push_back(MakeShared<FeedbackChatMessage>(entry));
  return 0;
}

// There is one gift code, HARBOUR: the answers above tell it. Each role may use it once.
int32 Redeem(Session& session, const RedeemCodeCSReq& request, RedeemCodeCSRes& reply) {
  constexpr int32 kNoCode = 162002, kUnknown = 162003, kUsed = 162007;  // as the client knows them
  constexpr const char *kCode = "HARBOUR", *kGift = "1001:1000;1000:50";
  if (request.cdkey.empty()) return kNoCode;
  if (Ex::Upper(request.cdkey) != kCode) return kUnknown;
  const std::string key = std::string("gift code ") + kCode;
  Role& role = *session.Role();
  const auto gift = ReadGoods(kGift, ';', ':');
  if (!Bought(role, key)) {
    Note(role, key, 1);
    Promise(role, gift);
  } else if (std::ranges::find(role.promised, gift[0]) == role.promised.end()) {
    return kUsed;
  }  // else the answer was lost, and he hasn't fetched it yet
  reply.content = kGift;
  return 0;
}

// Keeps the message, with thanks as the answer: nobody reads it.
int32 Send(Session& session, const SendFeedbackReq& request) {
  constexpr size_t kMost = 100, kLongest = 500;  // letters
  auto& all = session.Role()->feedback;
  const int32 id = all.empty() ? 1 : all.front().AskId + 1;
  all.insert(all.begin(), {DateHere(), FirstUnits(request.content, kLongest), id, "support_thanks"});
  if (all.size() > kMost) all.pop_back();
  return 0;
}

}  // namespace

std::vector<Replies> CustomerServiceReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_CustomerServer, CC_FAQuestionReq, Questions},
               {CT_CustomerServer, CC_RedeemCode, Redeem},
               {CT_Chat, CC_ChatGetFeedbackReq, Chat},
               {CT_Chat, CC_ChatSendFeedbackReq, Send},
           }}};
}

}  // namespace local
