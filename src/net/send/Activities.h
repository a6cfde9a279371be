/*
 * Declares what the client can ask the servers about activities, surveys, the first seven days and
 * the contest of the camps. The functions return nothing, so a caller learns the outcome later,
 * through the Action it passed where there is one.
 */
#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

namespace CClientSendMessage {

void SendActivityPageWeightReq();
void SendActivityOpenInfoGetReq();
void SendActivityLoginNewPlayerInfoReq();
// The days travel as a list, so one call can claim several, as with {1, 2, 3}.
void SendActivityLoginNewPlayerRewardReq(const std::vector<int32>& days);
void SendActivityLoginTimeLimitInfoReq();
void SendActivityLoginTimeLimitRewardReq(int32 activityId, const std::vector<int32>& days);
void SendActivityAccountBindInfoReq();
void SendActivityAccountCheckCodeReq(int32 bindType, const std::string& account, const std::string& code);
void SendActivityCalendarInfoReq(Action<> granted = nullptr);
void SendActivityScrollListReq();  // pictures for the city
void SendSurveyGetReq();
void SendActivitySurveyQuestionaireRewardReq(int32 survey);
void SendOfficialAccountCommunityGetReq();
void SendOfficialAccountRewardsGetReq(int32 id);
void SendCommunityRewardsReqGetReq(int32 id);
void SendGetSevenDayInfoReq(Action<> granted = nullptr);  // of the party of the first seven days
void SendGetSevenDayReceiveRewardReq(int32 day);
void SendGetSevenDayBuyRushPurcheReq(int32 day);
void SendSevenDaysStateReq();
void SendSevenDayRewardGetReq(int32 questID);
void SendSevenDayChestRewardGetReq(int32 chest);
void SendActivityCalendarRewardReq();
// A caller that sets isAwaited has to write the first argument too, with nullptr when it has
// nothing to call.
void SendVersionActivityReq(Action<> granted = nullptr, bool isAwaited = false);  // by a player who has pressed
void SendInvadeTotalReq();                                                        // the scores of the camps
void SendVersionActivityQuestInfoReq();
void SendVersionActivityQuestClaimReq(int32 quest);
void SendGuildGraceInfoReq();
// Unlike the other callbacks here, this one has no default and must be given.
void SendGetPopEventWindowInfoReq(Action<bool> told);
void SendGetPvpPopWindowsRewardReq();
void SendCampConfrontGetRewardReq();
void SendCampConfrontInfoReq(Action<> granted = nullptr);
// All three are int32: swapped arguments compile without a word, so keep camp, item, count in this
// order.
void SendCampConfrontAttackCampReq(int32 camp, int32 costItem, int32 costCount);

// Not every server answers these.
void SendAcitvityInfoGetReq();
void SendGreedBorderRefreshReq();
void SendGreedBorderGetReq();
void SendGreedBorderAddTimes();
void SendTOSAGetInfoReq();
void SendTOSAKnockOutReq();
void SendTOSABuyEnterTimeReq();

}  // namespace CClientSendMessage
