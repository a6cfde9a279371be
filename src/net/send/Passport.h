/*
 * Declares the requests that read the passport, buy its high edition or experience, and claim its
 * rewards.
 */
#pragma once
#include "Forward.h"
#include "net/Answers.h"

namespace CClientSendMessage {
void SendPassportInfoGetReq(Answered known = nullptr);
void SendPassportHighBuyReq(Proto::CS::PassportBuyType edition);
void SendPassportBuyExpReq(int32 count);
void SendPassportOneRewardGetReq(int32 level, bool isHigh);
void SendPassportAllRewardsGetReq();  // of all levels
// group is sent as the request's list_id.
void SendPassportOneQuestRewardGetReq(Proto::Com::QuestType type, int32 quest, int32 group);
void SendPassportAllQuestRewardGetReq();
void SendPassportDailyChestRewardGetReq(int32 chest);
}  // namespace CClientSendMessage
