/*
 * Tracks which pages of the event screen have been answered, in one set of bits for stable pages
 * and one for those asked for again, and runs a callback once both sets are full. Loading clears
 * bits, sends requests and drops the old callback, so LoadEventSetAllFinishCallback must be called
 * after LoadEventPage_All or LoadEventPage_Roll. The reply handlers then add their bits and keep
 * the replies and reward lists.
 */
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_announcement.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "features/activities/version/VersionActivityManager.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/UINetWaitting.h"
#include "ui/redpoints/RedPointManager.h"

void NetDataMgr::HandleAnnouncementGet(std::vector<Shared<Proto::CS::AnnouncementInfo>> announcements) {
  AnnountcementList = std::move(announcements);
}

// ---- Pages of the event screen: some stay, some are asked for at each opening. It opens once all are there.

static constexpr uint8 kOfficialAccounts = 1;                               // of the stable ones
static constexpr uint8 kSurvey = 1, kSevenDays = 2, kOthers = 4, kAll = 7;  // of the others

// Every bit of all must be set: 5 holds 4, but not 7, since 5 & 7 is 5.
static bool Holds(uint8 bits, uint8 all) { return (bits & all) == all; }

bool NetDataMgr::EventCheckStableFinish() const { return Holds(_eventsStableChecked, kOfficialAccounts); }
bool NetDataMgr::EventCheckRollFinish() const { return Holds(_eventsRollChecked, kAll); }

void NetDataMgr::LoadEventSet_Stable_Finish(uint8 bits) {
  _eventsStableChecked |= bits;
  // The callback is taken out first, so it runs once and may start another load.
  if (EventCheckStableFinish() && EventCheckRollFinish()) std::exchange(loadEventFinishCallBack, nullptr)();
}
void NetDataMgr::LoadEventSet_Roll_Finish(uint8 bits) {
  _eventsRollChecked |= bits;
  // Adds no stable bit; the call is there for the shared check of both sets.
  LoadEventSet_Stable_Finish(0);
}
void NetDataMgr::LoadEventSetAllFinishCallback(Action<> callback) { loadEventFinishCallBack = std::move(callback); }

void NetDataMgr::LoadEventPage_All() {
  loadEventFinishCallBack = nullptr;
  // Cleared only here, so LoadEventPage_Roll by itself keeps the stable pages as answered.
  _eventsStableChecked = 0;
  CClientSendMessage::SendOfficialAccountCommunityGetReq();
  LoadEventPage_Roll();
}

// Nobody waits long for the seven days of new roles. They may still go on: only an answer says that they are over.
static void GiveUpSevenDays() {
  auto store = Store();
  // Steps in only if the seven days are all that is missing. Bits 5 (survey and others) go on and
  // become 7; with 4 the survey is still out and nothing is given up.
  if (!Holds(store->_eventsRollChecked, kSurvey) || Holds(store->_eventsRollChecked, kSevenDays)) return;
  UINetWaitting::RemoveWaitResponse(Proto::CS::CT_SevenDays, Proto::CS::CC_QuestSevenStateRes);
  store->LoadEventSet_Roll_Finish(kSevenDays);
}

void NetDataMgr::LoadEventPage_Roll() {
  loadEventFinishCallBack = nullptr;
  _eventsRollChecked = 0;
  CClientSendMessage::SendSurveyGetReq();
  if (RedPointManager::Instance()->OtherRedPointState().CheckPointOneTrue(0, OtherRedPoint::B02)) {
    LoadEventSet_Roll_Finish(kSevenDays);  // they are over
  } else {
    CClientSendMessage::SendSevenDaysStateReq();
    TimerBehaviour::After(1, On<&GiveUpSevenDays>(), false, "SevenDaysState");
  }
  // No request belongs to this bit, so it is set at once.
  LoadEventSet_Roll_Finish(kOthers);
}

// "1001,5;2001,1": items and their counts.
static void ReadRewards(const std::string& text, std::vector<int32>& list) {
  // With one separator left, the example becomes {1001, 5, 2001, 1}: items at even places, each
  // followed by its count.
  list = Ex::SplitToListInt(Replace(text, ";", ","), ',');
  // Drops an item without a count: 5 numbers are cut to 4, so readers can step by two.
  list.resize(list.size() / 2 * 2);
}

void NetDataMgr::HandleOfficialAccountsGet(Shared<Proto::CS::OfficialAccountCommunityRes> reply) {
  LoadEventSet_Stable_Finish(kOfficialAccounts);
  OfficialAccounts = reply;
  // A part missing from the reply leaves its earlier reward list as it was; the same goes for an
  // empty survey reward below.
  if (reply->has_official_account()) ReadRewards(reply->official_account().items(), RewardOfficialList);
  if (reply->has_community()) ReadRewards(reply->community().items(), RewardCommunityList);
}
void NetDataMgr::HandleSurveyGet(Shared<Proto::CS::SurveyQuestionRes> reply) {
  LoadEventSet_Roll_Finish(kSurvey);
  SurveyQuestion = reply;
  if (!reply->items().empty()) ReadRewards(reply->items(), RewardSurveyList);
}

void NetDataMgr::HandleVersionAcitvityInfoRes(Shared<Proto::CS::VersionActivityRes> reply) {
  VersionActivityInfoNew()->Init(reply);
}
void NetDataMgr::HandleVersionAcitvityInvadeActivityRes(Shared<Proto::CS::InvadeScoreRes> reply) {
  VersionActivityInfoNew()->UpdateInvadeScore(reply->zhixu_score(), reply->hunluan_score(), reply->tianming_score());
}
