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

inline constexpr int32 commonTimeOut = 15;  // s

// What the player sees until the reply is there: a covered page, so that no second press comes through. And what
// happens when none comes in time, or it was lost with the connection and the hero is back.
struct ReplyWait {
  Action<int32> timeOut{};
  int32 seconds = commonTimeOut;
  bool showAnim = true;
  bool isRepeated = false;   // when it was lost: once the hero is back, it is asked anew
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
ReplyWait OkDialog(int32 seconds = commonTimeOut);  // tells that the network has failed
ReplyWait OnlyWait(int32 seconds = commonTimeOut);  // nothing of its own
// Neither covers nor tells anything: for what is told by the way, and what a page, a fight or a clock asks by itself.
ReplyWait Quietly();
void AskQuietly(const Action<>& ask);  // all that it asks for, whatever waits for the same elsewhere
// For what a player wants to see, and what changes nothing: a broken line only makes him wait a little longer.
ReplyWait Reading();
ReplyWait ReadingQuietly();  // the same for a page that stands already, or doesn't wait for this alone
// The player can try again, or go back to login. Only for what the server can be asked twice without doing it twice.
ReplyWait Retry();
ReplyWait TipOnTimeout(const char* pushKey);
ReplyWait RankTip();
ReplyWait TellTimeout(MsgConst event, int32 seconds = commonTimeOut);  // a tip, and the event with "timeout"

void Await(Ptr<NetProcessLayer> server, int32 type, int32 code, const ReplyWait& wait, Action<> again);

// Sends a message, a record with a list of fields, or a plain text:
//
//   Ask(CT_Shop, CC_BuyMonthCardReq, request);
template <class Body>
void Ask(Ptr<NetProcessLayer> server, int32 type, int32 code, const Body& body, const ReplyWait& wait = OkDialog()) {
  Action<> again;
  if (wait.isRepeated) again = [=] { Ask(server, type, code, body, wait); };
  Await(server, type, code, wait, std::move(again));
  server->SendNetMessage(type, code, body);
}
template <class Body>
void Ask(int32 type, int32 code, const Body& body, const ReplyWait& wait = OkDialog()) {  // the logic server
  Ask(GameLogicProcessLayer(), type, code, body, wait);
}

// Ends the waits for replies that were lost with a server's connection: what may be repeated is asked anew. Of the
// logic server's once the hero is back, and what he has is known again.
void EndLostWaits(Ptr<NetProcessLayer> server);

// For such callbacks: the player can try again or go back to login, or only read that the network has failed.
void ShowNetFailedDialog(Action<> action);
void ShowCommonNetFailedDialog(int32 rc);
bool IsFailureTold();  // he has one of these before him, or has just been told that the line was gone

}  // namespace CClientSendMessage
