#pragma once
#include <vector>

#include "lang/Action.h"
#include "lang/Types.h"

class CNetRecvMsg;
class NetProcessLayer;

// What is called with the reply to somebody's own request: ReplyWait::Then in net/send/Common.h.
using Answered = Action<const CNetRecvMsg&>;

// Who has asked on which connection and has no reply yet. Replies don't say which request they belong to, but come in
// the order of the requests.
namespace Answers {

// Before the request is sent. It is forgotten when no reply comes in that time.
void Await(Ptr<NetProcessLayer> server, int32 replyType, int32 replyCode, Answered call, int32 seconds,
           Action<> isLost);
// Of the oldest request, whatever the reply says. Nobody waits for it any longer; what was asked by the way ends no
// other's wait for the same.
Answered Take(int32 replyType, int32 replyCode);
void Forget(int32 replyType, int32 replyCode);  // no reply will come
void EndWaits();                                // nobody waits any longer, whoever has asked
// What those wanted to hear whose connection to this server has gone since.
std::vector<Action<>> TakeLost(Ptr<NetProcessLayer> server);

}  // namespace Answers
