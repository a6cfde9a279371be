#include "net/records/CustomerService.h"
#include "core/ex/Encode.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "localserver/Reply.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Purchases.h"
#include "localserver/rules/Social.h"

using namespace Proto::CS;

namespace local {

namespace {

int32 Questions(Session&, FAQuestionCSRes& reply) {
  auto add = [&](const char* title, const char* content) {
    auto question = MakeShared<FAQInfomation>();
    question->TITLE = title;
    question->ID = static_cast<int32>(reply.questionInfo.size()) + 1;
    question->CONTENT = content;
    reply.questionInfo.push_back(question);
  };
  add("How do I get stronger?",
      "<p>Wear what levels bring, strengthen it with gold, and place soul cores on your skills.</p>"
      "<p>The <b>red marks</b> show where something new waits for you.</p>");
  add("Where does my progress stand?",
      "<p>On the server of this machine, in the folder <b>build/home/server</b>. A new login goes on from there.</p>");
  add("Are there gift codes?", "<p>Yes: write <b>HARBOUR</b> under Gift code in the settings.</p>");
  add("A level is too hard", "<p>Hold back until a foe has struck, then dodge: he stands open for a moment.</p>");
  return 0;
}

int32 Chat(Session& session, GetFeedbackChatRes& reply) {
  for (auto& entry : session.Role()->feedback) reply.FeedBack.push_back(MakeShared<FeedbackChatMessage>(entry));
  return 0;
}

// What is written on the harbour's welcome. Each role may take it once.
int32 Redeem(Session& session, const RedeemCodeCSReq& request, RedeemCodeCSRes& reply) {
  constexpr int32 kNoCode = 162002, kUnknown = 162003, kUsed = 162007;  // as the client knows them
  constexpr const char *kCode = "HARBOUR", *kGift = "1001:1000;1000:50";
  if (request.cdkey.empty()) return kNoCode;
  if (Ex::Upper(request.cdkey) != kCode) return kUnknown;
  const std::string key = std::string("gift code ") + kCode;
  if (Bought(*session.Role(), key)) return kUsed;
  Note(*session.Role(), key, 1);
  reply.content = kGift;
  return 0;
}

// Nobody sits at the other end.
int32 Send(Session& session, const SendFeedbackReq& request) {
  constexpr size_t kMost = 100, kLongest = 500;  // letters
  auto& all = session.Role()->feedback;
  const int32 id = all.empty() ? 1 : all.front().AskId + 1;
  all.insert(all.begin(), {DateHere(), FirstUnits(request.content, kLongest), id,
                           "Thank you. On this machine nobody reads along, but your words are kept."});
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
