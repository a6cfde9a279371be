/*
 * Builds the passport's requests and sends them under CT_PassportActivity, told apart by their
 * message codes. Only the request for information takes a callback; the others name no wait and
 * leave it to the default of Ask. Where there is nothing to say, the message type of another
 * request is sent unfilled.
 */
#include "net/send/Passport.h"

#include "com/com_quest.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendPassportInfoGetReq(Answered known) {
  // The purchase message serves as an unfilled body; nothing is bought, as the code asks for
  // information.
  Ask(CT_PassportActivity, CC_PassportInfoGetReq, ReqPassportHighBuy(), Reading().Then(std::move(known)));
}
void CClientSendMessage::SendPassportHighBuyReq(PassportBuyType edition) {
  ReqPassportHighBuy request;
  request.set_buy_type(edition);
  Ask(CT_PassportActivity, CC_PassportHighBuyReq, request);
}
void CClientSendMessage::SendPassportBuyExpReq(int32 count) {
  ReqPassportBuyExp request;
  request.set_buy_count(count);
  Ask(CT_PassportActivity, CC_PassportBuyExpReq, request);
}
void CClientSendMessage::SendPassportOneRewardGetReq(int32 level, bool isHigh) {
  ReqPassportOneRewardGet request;
  request.set_level(level);
  request.set_ishigh(isHigh);
  Ask(CT_PassportActivity, CC_PassportOneRewardGetReq, request);
}
void CClientSendMessage::SendPassportAllRewardsGetReq() {
  Ask(CT_PassportActivity, CC_PassportAllRewardsGetReq, ReqPassportHighBuy());
}
// The quest is named by its type, its id and its group, which travels as list_id.
void CClientSendMessage::SendPassportOneQuestRewardGetReq(Proto::Com::QuestType type, int32 quest, int32 group) {
  ReqPassportOneTaskRewardGet request;
  request.set_quest_type(type);
  request.set_quest_id(quest);
  request.set_list_id(group);
  Ask(CT_PassportActivity, CC_PassportOneTaskRewardGetReq, request);
}
void CClientSendMessage::SendPassportAllQuestRewardGetReq() {
  // No quest is named in the body: the code stands for the whole claim.
  Ask(CT_PassportActivity, CC_PassportAllTaskRewardsGetReq, ReqPassportOneTaskRewardGet());
}
void CClientSendMessage::SendPassportDailyChestRewardGetReq(int32 chest) {
  ReqPassportDailyChestRewardGet request;
  request.set_chest_id(chest);
  Ask(CT_PassportActivity, CC_PassportGetDailyChestReq, request);
}
