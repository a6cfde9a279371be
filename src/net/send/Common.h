#pragma once
#include "lang/Action.h"
#include "net/Answers.h"
#include "net/NetManager.h"

enum class MsgConst : int32;

// Requests to the game servers stand by theme in this folder. The handlers in net/receive/ take the replies; who wants
// to hear the answer to his own request says so with ReplyWait::Then and its sisters.
namespace CClientSendMessage {

Ptr<NetProcessLayer> GatewayProcessLayer();
Ptr<NetProcessLayer> GameLogicProcessLayer();
Ptr<NetProcessLayer> GetNetProcessLayer();  // the battle server in fights across servers, otherwise the logic server

// To be called for what is really sent, before it is sent. If no reply comes in time, a tip says so and whoever listens
// for the event hears "timeout" ...
inline constexpr int32 commonTimeOut = 15;  // s
void CheckTimeout(int32 cmdType, int32 cmdCode, MsgConst msgId, int32 seconds = commonTimeOut, bool showAnimal = true);
// ... or the callback runs.
void CheckTimeout(int32 cmdType, int32 cmdCode, Action<int32> callback, int32 seconds = commonTimeOut,
                  bool showAnim = true);

// What happens when no reply comes in time. Without a callback nobody waits.
struct ReplyWait {
  Action<int32> timeOut{};
  int32 seconds = commonTimeOut;
  bool showAnim = true;
  int32 type = 0, code = 0;  // of the reply, when it isn't the request's next one
  Answered answered{};

  ReplyWait Hidden() const {  // the player sees no sign of waiting
    ReplyWait wait = *this;
    wait.showAnim = false;
    return wait;
  }
  // Called with the reply to this very request, after its handler. Not at all when it is lost.
  ReplyWait Then(Answered call) const {
    ReplyWait wait = *this;
    wait.answered = std::move(call);
    return wait;
  }
  ReplyWait IfGranted(Action<> call) const;       // the same unless the server refuses
  ReplyWait Outcome(Action<bool> granted) const;  // the same, and false too when no reply comes in time
  ReplyWait OrElse(Action<> call) const;          // no reply comes in time, which the player has been told
  ReplyWait Under(int32 replyCode) const {
    ReplyWait wait = *this;
    wait.code = replyCode;
    return wait;
  }
};
ReplyWait OnlyWait(int32 seconds = commonTimeOut);               // nothing of its own
ReplyWait OkDialog(int32 seconds = commonTimeOut);               // tells that the network has failed
ReplyWait Retry(Action<> again, int32 seconds = commonTimeOut);  // or the player goes back to login
ReplyWait TipOnTimeout(const char* pushKey);
inline ReplyWait RankTip() { return TipOnTimeout("UITips_GetRankFailed"); }
ReplyWait TellTimeout(MsgConst event, int32 seconds = commonTimeOut);  // a tip, and the event with "timeout"

// Sends a message, a record with a list of fields, or a plain text:
//
//   Ask(CT_Shop, CC_BuyMonthCardReq, request, OkDialog());
template <class Body>
void Ask(Ptr<NetProcessLayer> server, int32 type, int32 code, const Body& body, const ReplyWait& wait = {}) {
  const int32 replyType = wait.type ? wait.type : type, replyCode = wait.code ? wait.code : code + 1;
  Answers::Await(server->Link(), replyType, replyCode, wait.answered, std::max(wait.seconds, commonTimeOut));
  if (wait.timeOut) {
    auto giveUp = [replyType, replyCode, tell = wait.timeOut](int32 rc) {
      Answers::Forget(replyType, replyCode);
      tell(rc);
    };
    CheckTimeout(replyType, replyCode, giveUp, wait.seconds, wait.showAnim);
  }
  server->SendNetMessage(type, code, body);
}
template <class Body>
void Ask(int32 type, int32 code, const Body& body, const ReplyWait& wait = {}) {  // the logic server
  Ask(GameLogicProcessLayer(), type, code, body, wait);
}

// For such callbacks: the player can try again or go back to login, or only read that the network has failed.
void ShowNetFailedDialog(Action<> action);
void ShowCommonNetFailedDialog(int32 rc);
bool IsFailureTold();  // he has one of these before him

}  // namespace CClientSendMessage
