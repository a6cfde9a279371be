/*
 * Answers the friend screen's requests by writing their names to the log; the arguments are not
 * used. Only the request for recommendations keeps state, the time of its last accepted call.
 * SecondsToNextRecommendation works out the remaining pause from it.
 */
#include "net/send/OldFriends.h"

#include "engine/scene/Time.h"
#include "lang/Statics.h"
#include "ui/SmallWords.h"

namespace CClientSendMessage {

static constexpr double kPause = 10;  // s
struct LastRecommendation {
  double time = 0;
};

// With the last call at 100 and the time now 104 this gives 6; from 110 on it gives 0.
double SecondsToNextRecommendation() { return std::max(Global<LastRecommendation>().time + kPause - Time::time, 0.0); }
void SendFriendGetRecommendListReq() {
  if (SecondsToNextRecommendation() > 0) return Tip("UIFriendGetRecommendTooMush");
  // Only an accepted call restarts the pause, so trying too soon does not prolong it.
  Global<LastRecommendation>().time = Time::time;
  Console::Info("SendFriendGetRecommendListReq");
}

void SendFriendAddReq(const std::vector<std::string>&) { Console::Info("SendFriendAddReq"); }
void SendFriendReplyReq(int32, const std::vector<uint64>&) { Console::Info("SendFriendReplyReq"); }
void SendFriendRemoveReq(const std::vector<uint64>&) { Console::Info("SendFriendRemoveReq"); }
void SendFriendAddToBlackReq(const std::vector<uint64>&) { Console::Info("SendFriendAddToBlackReq"); }
void SendFriendSendPowerReq(const std::vector<uint64>&) { Console::Info("SendFriendSendPowerReq"); }
void SendFriendReceivePowerReq(const std::vector<uint64>&) { Console::Info("SendFriendReceivePowerReq"); }
void SendFriendInviteToGuildReq(uint64) { Console::Info("SendFriendInviteToGuildReq"); }
void SendFriendApplyToGuildReq(uint64) { Console::Info("SendFriendApplyToGuildReq"); }

}  // namespace CClientSendMessage
