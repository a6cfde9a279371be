/*
 * Works out which rewards wait to be claimed in events, the passport and quests, and which letters
 * need a mark. Most outcomes go into RedFlags, which tell their screen when they change. The
 * Enable methods for the event, passport and quest screens combine those flags without refreshing
 * them, so the checks must have run first. Letters are marked by id in MailRedPointState instead,
 * while CheckSevenDayTask and EnableChatFriendRedPoint answer from the present data and store
 * nothing.
 */
#include "account/ProxyUser.h"
#include "com/com_social.pb.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_seven_daylist.pb.h"
#include "features/activities/events/AccountBindItem.h"
#include "features/activities/events/EventPageAccountBind.h"
#include "features/activities/events/EventPageLoginTimeLimit.h"
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/friends/FriendNetInfo.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestGuideInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "lang/Text.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerControl.h"
#include "ui/redpoints/RedPointManager.h"

// Marks of events, the passport, quests, mail and friends.

void RedPointManager::CheckNewPlayerLogin() {
  auto& info = EventPageNewPlayerLogin::info;
  if (!info) {
    HaveLoginNewPlayerReward = false;
    return;
  }
  const auto days = static_cast<int32>(
      Split(DataManager::Instance()->GetGlobalValue(GlobalType::NewPlayerLoginReward, ""), ';').size());
  // The days that count can't exceed the number of rewards. With 3 rewards and 5 logins, 2 claimed
  // gives 2 < 3 and the flag is on, while 3 claimed turns it off.
  HaveLoginNewPlayerReward = info->get_reward_id_list_size() < std::min(days, info->daily_login_count());
}

void RedPointManager::CheckLoginTimeLimit() {
  HaveLoginTimeLimitReward = !EventPageLoginTimeLimit::ClaimableDays().empty();
}

bool RedPointManager::CheckSevenDayTask(int32 day) {
  auto& state = Store()->SevenDaysState;
  // Outside days 1 to 10 nothing is claimable, whichever day is asked for.
  if (!state || state->days() < 1 || state->days() > 10) return false;
  return std::ranges::any_of(DataManager::Instance()->GetSevenDaylistQuestList(day), [&](auto& row) {
    // A quest without an entry in the role's state isn't claimable. With a quest_param1 of 3, a
    // count of 3 is enough as long as the reward hasn't been taken.
    auto quest = std::ranges::find(state->dailydata(), row->id(), [](auto& one) { return one.questid(); });
    return quest != state->dailydata().end() && !quest->isreceive() && quest->completecount() >= row->quest_param1();
  });
}

void RedPointManager::CheckAccountBind() {
  auto& info = EventPageAccountBind::info;
  auto control = ProxyUser::Instance()->ServerControl;
  if (!info || !control || control->SwitchControl.Bindaccount == 0) {
    HaveAccountBind = false;
    return;
  }
  auto dates = MapOf(info->bind_date());
  for (int32 kind : {1, 2})
    if (AccountBindItem::IsAbleBind(dates.Or(kind))) HaveAccountBind = true;
}

bool RedPointManager::EnableEventScreenRedPoint() {
  return Store()->haveSevenDaysRewardWaitRecive || HaveLoginNewPlayerReward || HaveLoginTimeLimitReward ||
         HaveAccountBind || CheckTurntableLottery();
}

// --- Passport

void RedPointManager::SetPassport(RedFlag& flag, bool on) {
  // An unchanged flag leaves the guide tips alone. A changed one must be stored before the screen
  // is asked, because EnablePassportScreenRedPoint reads it; the tips go when the last of the
  // three flags falls.
  if (flag == on) return;
  flag = on;
  constexpr int32 PassportReward = 155;
  if (!EnablePassportScreenRedPoint()) Store()->QuestGuideInfo()->RemoveGuideTipsByType(PassportReward);
}

void RedPointManager::CheckPassportLevelReward() {
  auto passport = Store()->PassportInfo();
  SetPassport(HavePassportLevelReward,
              passport->IsInActivity() && (passport->IsHaveRepeatReward() || passport->IsHaveReward()));
}

static bool HasPassportQuest(Proto::Com::QuestType type) {
  auto passport = Store()->PassportInfo();
  // Outside the activity the quests aren't looked at, even if one is still claimable.
  return passport->IsInActivity() && std::ranges::any_of(passport->GetPassportQuestListByType(type), [](auto& quest) {
           return quest->ClaimState() == RewardState::AbleClaim;
         });
}
void RedPointManager::CheckPassportDailyQuestReward() {
  SetPassport(HavePassportDailyQuestReward, HasPassportQuest(Proto::Com::QT_PassportDaily));
}
void RedPointManager::CheckPassportSeasonQuestReward() {
  SetPassport(HavePassportSeasonQuestReward, HasPassportQuest(Proto::Com::QT_PassportChallenge));
}
bool RedPointManager::EnablePassportScreenRedPoint() const {
  return HavePassportLevelReward || HavePassportDailyQuestReward || HavePassportSeasonQuestReward;
}

// --- Quests

static bool HasReward(const std::vector<Shared<NewQuestInfo>>& quests) {
  return std::ranges::any_of(quests, [](auto& quest) {
    // Reaching the maximum is enough, so 3 of 3 counts; a locked quest doesn't, whatever its
    // count.
    return !quest->IsReceive() && quest->IsUnLock() && quest->CompleteCount() >= quest->MaxCount();
  });
}
void RedPointManager::CheckDailyQuestReward() {
  haveDailyQuestReward_ = HasReward(Store()->QuestInfo()->dailyQuestList);
}
void RedPointManager::CheckChapterQuestReward() {
  haveChapterQuestReward_ = HasReward(Store()->QuestInfo()->chapterQuestList);
}
void RedPointManager::CheckDailyChestReward() {
  auto quests = Store()->QuestInfo();
  haveDailyChestReward_ = std::ranges::any_of(quests->dailyChestList, [&](auto& chest) {
    // With an ActivityValue of 60, chests of 60 and below count unless they are complete.
    return !chest->IsComplete && quests->ActivityValue >= chest->ActivityValue;
  });
}
bool RedPointManager::HaveDailyQuestReward() {
  // The function is tested on reading and not in the check, so the stored flag needs no new check
  // when the function opens.
  return haveDailyQuestReward_ && DataManager::Instance()->IsFunctionOpen(FunctionType::DailyQuest);
}
bool RedPointManager::HaveDailyChestReward() {
  return haveDailyChestReward_ && DataManager::Instance()->IsFunctionOpen(FunctionType::DailyQuest);
}
bool RedPointManager::HaveChapterQuestReward() {
  return haveChapterQuestReward_ && DataManager::Instance()->IsFunctionOpen(FunctionType::ChapterQuest);
}
bool RedPointManager::EnableQuestScreenRedPoint() {
  return HaveDailyQuestReward() || HaveDailyChestReward() || HaveChapterQuestReward();
}

// --- Mail and friends

void RedPointManager::CheckMailListRedPoint() {
  using enum MailRedPointType;
  ClearMailData();  // the hero may have been played elsewhere
  auto& marks = MailRedPointState();
  for (auto& mail : Store()->LstMails) {
    if (mail->is_picked()) marks.RemovePoint(mail->id(), All);  // elsewhere, or the answer was lost
    // Letters already in the store keep the marks they have; without this they would be set again
    // on each run.
    if (marks.ContainsKey(mail->id())) continue;
    // A new system letter gets the unread mark alone, picked or not. Others get both marks, 1 + 2
    // = 3, but none once picked.
    if (mail->mail_type() == Proto::Com::MT_System)
      marks.AddPoint(mail->id(), UnReadMail);
    else if (!mail->is_picked())
      marks.AddPoint(mail->id(), All);
  }
  UpdateMainCity();
}

bool RedPointManager::EnableChatFriendRedPoint() {
  auto friends = Store()->FriendInfo();
  return friends->IfHaveUnreadMsg() || !friends->FriendApplyList.empty();
}
