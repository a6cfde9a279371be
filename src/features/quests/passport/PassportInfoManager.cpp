/*
 * Keeps the season's state for the role and answers questions about levels, rewards, quests and
 * offers. The full reply becomes info_; rewards_ and the daily quests point into it, so a change
 * to info_ shows through them without a copy. Later replies patch info_ in place, rebuild the
 * quest lists where quests changed, and check the red points last, once the data is in order.
 * Claims are kept twice, in level_info and as flags on the rewards themselves, and the handlers
 * must keep the two in step.
 */
#include "features/quests/passport/PassportInfoManager.h"

#include "account/ProxyUser.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/RoleLevel.h"
#include "data/TableEnums.h"
#include "data/data_battlepass_level.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_level_ratio.pb.h"
#include "data/data_quest_passport.pb.h"
#include "data/data_quest_season.pb.h"
#include "data/rows/Fashions.h"
#include "engine/files/Preferences.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/RewardState.h"
#include "net/Json.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;
using enum Proto::Com::QuestType;
using Quests = PassportInfoManager::Quests;

namespace {

// Key of the reward and of the table row that stand for the levels past the last one.
constexpr int32 kRepeat = -1;

// Searches a map sent as a list of key and value entries. The result points into the message, or
// is null if the key is missing; it must not be kept across a Replace of the same list.
template <class Entries>
auto* Find(Entries* entries, int32 key) {
  for (auto& entry : *entries)
    if (entry.key() == key) return entry.mutable_value();
  return static_cast<decltype(entries->begin()->mutable_value())>(nullptr);
}

template <class Entries, class News>
void Replace(Entries* entries, const News& news) {
  // Clearing ends the life of the old entries' contents, so quests built on them have to be
  // rebuilt by UpdatePassportQuestList afterwards.
  entries->Clear();
  for (auto& entry : news) {
    auto& own = *entries->Add();
    own.set_key(entry.key());
    *own.mutable_value() = entry.value();
  }
}

template <class Rewards>
void Mark(Rewards* rewards, bool isReceive) {
  for (auto& reward : *rewards) reward.set_is_receive(isReceive);
}
bool HasOpen(const google::protobuf::RepeatedPtrField<PassportRewardInfo>& rewards) {
  return std::ranges::any_of(rewards, [](auto& reward) { return !reward.is_receive(); });
}

bool CanClaim(const Quests& quests) {
  return std::ranges::any_of(quests, [](auto& quest) { return quest->ClaimState() == RewardState::AbleClaim; });
}

}  // namespace

Ptr<Data::FashionInfo> FashionOf(int32 item) {
  auto row = DataManager::Instance()->GetItemInfo(item);
  return row ? DataManager::Instance()->GetFashionDataByItem(row) : nullptr;
}

// Starts with an empty message, so the getters work before the first reply: activity_id is 0 then,
// and IsInActivity says no.
PassportInfoManager::PassportInfoManager() : info_(MakeShared<ResPassportInfo>()) {}

// ---- What the server says

void PassportInfoManager::HandlePassportInfoGetRes(Shared<ResPassportInfo> reply) {
  info_ = reply;
  rewards_.clear();
  // The pointers share ownership of the whole reply while pointing at one entry in it, so a reward
  // in use outlives the next reply.
  for (auto& entry : *reply->mutable_level_reward()) rewards_[entry.key()] = {reply, entry.mutable_value()};
  FilterReward();
  UpdateRewardReceiveInfo();
  UpdatePassportQuestList();
  auto red = RedPointManager::Instance();
  red->CheckPassportLevelReward();
  red->CheckPassportDailyQuestReward();
  red->CheckPassportSeasonQuestReward();
}

// Fashions that the role's job can't wear are left out.
void PassportInfoManager::FilterReward() {
  // The reward past the last level brings nothing extra for a paid edition, and clearing it here
  // keeps it out of the sums over high rewards.
  if (auto repeat = rewards_.Or(kRepeat)) repeat->clear_high_reward();
  const int32 job = Store()->OnlyJobId();
  auto filter = [job](auto* rewards) {
    rewards->erase(std::remove_if(rewards->begin(), rewards->end(),
                                  [job](auto& reward) {
                                    auto fashion = FashionOf(reward.item_id());
                                    return fashion && !IsAbleWear(*fashion, job, 0);
                                  }),
                   rewards->end());
  };
  // Visits levels 1, 5, 10, 15 and so on; with 12 levels that is 1, 5 and 10. Fashions on other
  // levels would not be filtered. The lists are cut in the reply itself, so later code sees only
  // what is left.
  for (int32 level = 1; level <= MaxLevel(); level = level == 1 ? 5 : level + 5)
    if (auto reward = rewards_.Or(level)) {
      filter(reward->mutable_normal_reward());
      filter(reward->mutable_high_reward());
    }
}

// Copies the claims from level_info onto the rewards. A level without an entry there keeps the
// flags it has.
void PassportInfoManager::UpdateRewardReceiveInfo() {
  for (auto& [level, reward] : rewards_)
    if (auto* claimed = Find(info_->mutable_level_info(), level)) {
      Mark(reward->mutable_normal_reward(), claimed->normal_recive());
      Mark(reward->mutable_high_reward(), claimed->high_recive());
    }
}

// Builds both quest lists from info_ anew. It has to run after the quest entries there are changed
// or replaced, or the lists would show old quests.
void PassportInfoManager::UpdatePassportQuestList() {
  auto data = DataManager::Instance();
  dailyQuests_.clear();
  for (auto& entry : *info_->mutable_daily_quest()) {
    auto row = data->GetQuestPassportById(entry.key());
    if (!row) continue;
    const bool isRecommend = entry.key() == info_->recommend_daily_quest();
    auto quest = MakeShared<NewQuestInfo>(
        QT_PassportDaily, Shared<Proto::DB::ActivityQuest>(info_, entry.mutable_value()), *row, isRecommend);
    // The recommended quest goes to the front, the others keep the server's order.
    // GetCurrentPassportQuest therefore meets it first.
    dailyQuests_.insert(isRecommend ? dailyQuests_.begin() : dailyQuests_.end(), quest);
  }
  seasonQuests_.clear();
  for (auto& entry : info_->challenge_quest()) {
    // Creates the group even if its list is empty or no quest has a row, so users of seasonQuests_
    // must expect empty groups.
    auto& group = seasonQuests_[entry.key()];
    for (auto& state : entry.value().season_quest())
      if (auto row = data->GetQuestSeasonById(state.task_id()))
        group.push_back(MakeShared<NewQuestInfo>(QT_PassportChallenge, state, *row));
  }
}

void PassportInfoManager::HandlePassportBuyRes(Shared<ResPassportHighBuy> reply) {
  info_->set_buy_type(reply->buy_type());
  const int32 before = info_->level();
  info_->set_level(reply->level());
  // The new level is already set, so listeners of the level-up message can read it. Bought levels
  // bring no role experience, hence false.
  CheckLevelUp(before, reply->level(), false);
  info_->set_exp(reply->exp());
  Replace(info_->mutable_challenge_quest(), reply->challenge_quest());
  UpdatePassportQuestList();
  RedPointManager::Instance()->CheckPassportLevelReward();
}

void PassportInfoManager::HandlePassportBuyExpRes(Shared<ResPassportBuyExp> reply) {
  const int32 before = info_->level();
  info_->set_level(reply->level());
  CheckLevelUp(before, reply->level(), false);
  info_->set_exp(reply->exp());
  RedPointManager::Instance()->CheckPassportLevelReward();
}

void PassportInfoManager::HandlePassportOneRewardGetRes(Shared<ResPassportOneRewardGet> reply) {
  auto reward = rewards_.Or(reply->level());
  // A level without rewards of its own is ignored.
  if (!reward) return;
  auto* claimed = Find(info_->mutable_level_info(), reply->level());
  // The first claim on a level has no entry yet, so one is added; otherwise IsLevelReawrdGet would
  // go on saying that nothing was claimed.
  if (!claimed) {
    auto& entry = *info_->add_level_info();
    entry.set_key(reply->level());
    claimed = entry.mutable_value();
  }
  reply->ishigh() ? claimed->set_high_recive(true) : claimed->set_normal_recive(true);
  Mark(reply->ishigh() ? reward->mutable_high_reward() : reward->mutable_normal_reward(), true);
  RedPointManager::Instance()->CheckPassportLevelReward();
}

void PassportInfoManager::HandlePassportAllRewardGetRes(Shared<ResPassportAllRewardGet> reply) {
  Replace(info_->mutable_level_info(), reply->level_info());
  UpdateRewardReceiveInfo();
  // UpdateRewardReceiveInfo reaches the repeated reward only if level_info has an entry under its
  // key, so it is marked separately.
  MarkRepeatReward(true);
  RedPointManager::Instance()->CheckPassportLevelReward();
}

template <class Reply>
void PassportInfoManager::TakeLevel(const Reply& reply) {
  const int32 before = info_->level();
  info_->set_level(reply.level());
  // Levels earned by quests also raise upgrade_level, from which ExpNextLevel takes its row; the
  // purchase handlers change level alone. Going from 10 to 12 turns an upgrade_level of 7 into 9.
  if (reply.level() > before) info_->set_upgrade_level(info_->upgrade_level() + reply.level() - before);
  CheckLevelUp(before, reply.level(), true);
  info_->set_exp(reply.exp());
  info_->set_week_receive_exp(reply.week_receive_exp());
  info_->set_daily_exp(reply.daily_receive_exp());
}

void PassportInfoManager::HandlePassportOneQuestRewardGet(Shared<ResPassportOneTaskRewardGet> reply) {
  TakeLevel(*reply);
  auto red = RedPointManager::Instance();
  if (reply->quest_type() == QT_PassportDaily)
    if (auto* quest = Find(info_->mutable_daily_quest(), reply->quest_id())) *quest = reply->daily_quest_info();
  // Finished season quests leave from the front of their group and the next one moves up. The id
  // is compared first, so a reply about a quest that is no longer in front removes nothing.
  if (reply->quest_type() == QT_PassportChallenge)
    if (auto* group = Find(info_->mutable_challenge_quest(), reply->list_id());
        group && group->season_quest_size() > 0 && group->season_quest(0).task_id() == reply->quest_id())
      group->mutable_season_quest()->DeleteSubrange(0, 1);
  UpdatePassportQuestList();
  if (reply->quest_type() == QT_PassportDaily) red->CheckPassportDailyQuestReward();
  if (reply->quest_type() == QT_PassportChallenge) red->CheckPassportSeasonQuestReward();
  red->CheckPassportLevelReward();
}

void PassportInfoManager::HandlePassportAllQuestRewardGet(Shared<ResPassportAllTaskRewardGet> reply) {
  TakeLevel(*reply);
  Replace(info_->mutable_daily_quest(), reply->daily_quest());
  Replace(info_->mutable_challenge_quest(), reply->challenge_quest());
  UpdatePassportQuestList();
  auto red = RedPointManager::Instance();
  red->CheckPassportLevelReward();
  red->CheckPassportDailyQuestReward();
  red->CheckPassportSeasonQuestReward();
}

void PassportInfoManager::HandlePassportQuestInfoTrap(Shared<TrapPassportQuestInfo> trap) {
  bool isDaily = false, isChallenge = false;
  for (auto& news : trap->progress_info()) {
    // The trap carries increments, not totals: a count of 3 with news of 2 becomes 5. For a season
    // quest it gives only the quest's id, so all groups are searched.
    for (auto& [id, more] : MapOf(news.progress())) {
      if (news.quest_type() == QT_PassportDaily)
        if (auto* quest = Find(info_->mutable_daily_quest(), id))
          quest->set_complete_count(quest->complete_count() + more);
      if (news.quest_type() == QT_PassportChallenge)
        for (auto& group : *info_->mutable_challenge_quest())
          for (auto& quest : *group.mutable_value()->mutable_season_quest())
            if (quest.task_id() == id) quest.set_complete_count(quest.complete_count() + more);
    }
    isDaily = isDaily || news.quest_type() == QT_PassportDaily;
    isChallenge = isChallenge || news.quest_type() == QT_PassportChallenge;
  }
  UpdatePassportQuestList();
  if (isDaily) RedPointManager::Instance()->CheckPassportDailyQuestReward();
  if (isChallenge) RedPointManager::Instance()->CheckPassportSeasonQuestReward();
}

// ---- Levels

void PassportInfoManager::MarkRepeatReward(bool isReceive) {
  auto repeat = rewards_.Or(kRepeat);
  if (!repeat) return;
  Mark(repeat->mutable_normal_reward(), isReceive);
  Mark(repeat->mutable_high_reward(), isReceive);
}

void PassportInfoManager::CheckLevelUp(int32 before, int32 now, bool isRoleExp) {
  if (before >= now) return;
  // A new level makes the repeated reward claimable again.
  MarkRepeatReward(false);
  if (isRoleExp) {
    // Splits the gain where the repeated row begins. From 48 to 53 with 50 levels, last is 50:
    // levels 48 and 49 are added one by one, and 3 times the value of level 50 follows. From 55 to
    // 57 last is 55, and only the multiplied part remains. The early return above ensures before <
    // now, as clamp requires.
    const int32 last = std::clamp(MaxLevel(), before, now);  // from there on each gives the same
    float sum = static_cast<float>(now - last) * RoleExpOfLevel(last).value_or(0);
    for (int32 level = std::max(before, 0); level < last; level++) sum += RoleExpOfLevel(level).value_or(0);
    if (sum != 0) UISuspendTextMgr::PushItemGetTipText(kExperience, ToInt(sum));
  }
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Passport_LevelUp, 0);
}

// Multiplies the level's share, the experience the role needs and the ratio for the role's level:
// 0.5 of 1000 at a ratio of 0.2 gives 100. From the last level on the repeated row is used, and
// for a peak role the ratio row -1. A missing row gives no value, which CheckLevelUp counts as 0.
std::optional<float> PassportInfoManager::RoleExpOfLevel(int32 level) const {
  auto data = DataManager::Instance();
  const auto own = RoleLevel::Own();
  auto pass = data->GetPassportInfoByLevel(level < MaxLevel() ? level : kRepeat);
  auto ratio = data->GetLevelRatioByLevel(own.isPeak ? -1 : own.level);
  if (!pass || !ratio) return std::nullopt;
  return pass->exp_ratio() * static_cast<float>(own.need) * ratio->level_ratio();
}

// Sums unclaimed rewards from the current level on, whether or not an edition was bought. Ordinary
// levels add only high tickets and diamonds, but the high rewards of the last level count in full,
// even once it has been passed. At level 48 of 50, levels 48 and 49 add the two currencies, and 50
// adds them from its normal list and everything from its high one.
Map<int32, int32> PassportInfoManager::StillToCome() const {
  Map<int32, int32> items;
  auto add = [&](auto& rewards, bool isAll) {
    for (auto& reward : rewards)
      if (!reward.is_receive() && (isAll || reward.item_id() == kHighTicket || reward.item_id() == kDiamonds))
        items[reward.item_id()] += reward.item_count();
  };
  for (auto& [level, reward] : rewards_) {
    const bool isAhead = level >= CurrentLevel(), isLast = level == MaxLevel();
    if (isAhead) add(reward->normal_reward(), false);
    if (isAhead || isLast) add(reward->high_reward(), isLast);
  }
  return items;
}

// The repeated reward has an entry too, hence the minus one: 50 levels make 51 entries. Without
// any rewards the result is -1.
int32 PassportInfoManager::MaxLevel() const { return static_cast<int32>(rewards_.size()) - 1; }
int32 PassportInfoManager::CurrentLevel() const {
  constexpr int32 kEnough = 10000;  // nobody gets there, but the server may say anything
  // The cap also bounds the loop in IsHaveRepeatReward, which walks up to this level.
  return std::min(info_->level(), kEnough);
}
int32 PassportInfoManager::CurrentExp() const { return info_->exp(); }
int32 PassportInfoManager::ExpNextLevel() const {
  const int32 level = info_->upgrade_level();
  // Past the known levels the cost comes from the repeated row, and without any row it is 0.
  auto row = DataManager::Instance()->GetPassportInfoByLevel(rewards_.contains(level) ? level : kRepeat);
  return row ? row->memories_numb() : 0;
}
int32 PassportInfoManager::WeekReceiveExp() const { return info_->week_receive_exp(); }
int32 PassportInfoManager::MaxWeekReceiveExp() {
  // Keeps the first value other than 0 and doesn't read the reply again after that.
  if (maxWeekReceiveExp_ == 0) maxWeekReceiveExp_ = info_->week_max_exp();
  return maxWeekReceiveExp_;
}

bool PassportInfoManager::IsHaveReward() const {
  return std::ranges::any_of(rewards_, [this](auto& entry) {
    auto& [level, reward] = entry;
    // The lower bound leaves out the repeated reward under -1, which IsHaveRepeatReward answers
    // for. High rewards count only for a buyer.
    return level >= 1 && level <= CurrentLevel() &&
           (HasOpen(reward->normal_reward()) || (IsBuy() && HasOpen(reward->high_reward())));
  });
}
bool PassportInfoManager::IsHaveRepeatReward() const {
  if (rewards_.empty()) return false;
  // Starts at the last level itself: at level 52 of 50 it asks about 50, 51 and 52. A level
  // without an entry in level_info counts as unclaimed.
  for (int32 level = MaxLevel(); level <= CurrentLevel(); level++)
    if (auto [normal, high] = IsLevelReawrdGet(level); !normal || (IsBuy() && !high)) return true;
  return false;
}
std::pair<bool, bool> PassportInfoManager::IsLevelReawrdGet(int32 level) const {
  auto* claimed = Find(info_->mutable_level_info(), level);
  return claimed ? std::pair(claimed->normal_recive(), claimed->high_recive()) : std::pair(false, false);
}

int32 PassportInfoManager::GetLevelByItemId(int32 itemId) const {
  auto isIt = [itemId](auto& reward) { return reward.item_id() == itemId; };
  for (auto& [level, reward] : rewards_)
    if (std::ranges::any_of(reward->normal_reward(), isIt) || std::ranges::any_of(reward->high_reward(), isIt))
      return level;
  // The same number is the key of the repeated reward, so -1 can also mean that the item was found
  // there.
  return -1;
}
int32 PassportInfoManager::GetFashionClothLevel() const {
  // Looks for clothes among the high rewards of levels divisible by five, after FilterReward has
  // removed what the job can't wear. Level 1 stands in if none has any.
  for (auto& [level, reward] : rewards_)
    if (level % 5 == 0 && std::ranges::any_of(reward->high_reward(), [](auto& one) {
          auto fashion = FashionOf(one.item_id());
          return fashion && fashion->fashion_type() == Proto::Com::FT_Clothes;
        }))
      return level;
  return 1;
}

// ---- The season

int64 PassportInfoManager::LeftActivityTime() const {
  return std::max<int64>(info_->end_date() - ProxyUser::Instance()->ServerTime(), 0);
}
bool PassportInfoManager::IsInActivity() const { return info_->activity_id() != 0 && LeftActivityTime() > 0; }
std::string PassportInfoManager::ActivityDes() const { return info_->activity_des(); }
PassportBuyType PassportInfoManager::BuyType() const { return info_->buy_type(); }
bool PassportInfoManager::IsBuy() const { return info_->buy_type() != PBT_None; }
Shared<PassportBuyInfo> PassportInfoManager::Offer(int32 key) const {
  // The offer shares ownership of info_, so it stays valid for a caller even after a new reply has
  // taken the place of this one.
  auto* offer = Find(info_->mutable_buy_info(), key);
  return offer ? Shared<PassportBuyInfo>(info_, offer) : nullptr;
}
std::pair<int32, int32> PassportInfoManager::ExpBuyPrice() const {
  return {info_->exp_buy_item(), info_->exp_buy_price()};
}

// ---- Quests

Quests PassportInfoManager::GetPassportQuestListByType(Proto::Com::QuestType type) const {
  Quests quests;
  if (type == QT_PassportDaily)
    std::ranges::copy_if(dailyQuests_, std::back_inserter(quests), [](auto& quest) { return quest->IsUnLock(); });
  if (type != QT_PassportChallenge) return quests;
  auto add = [&](int32 group) {
    auto* list = seasonQuests_.Find(group);
    // Only the quest in front of a group is listed. A group that has none left gets a placeholder
    // with just its group number, so it keeps its place in the list.
    if (list && !list->empty()) return quests.push_back(list->front());
    Data::QuestSeason none;
    none.set_quest_group(group);
    quests.push_back(MakeShared<NewQuestInfo>(QT_PassportChallenge, Proto::DB::SeasonQuest(), none));
  };
  const auto groups = DataManager::Instance()->GetQuestSeasonListId();
  for (int32 group : groups)
    if (group != PayListId) add(group);
  // The paid group is held back in the loop and added at the end, whatever its place in the table.
  if (std::ranges::count(groups, PayListId)) add(PayListId);
  return quests;
}

// Prefers a claimable quest, daily ones before season ones, and otherwise gives the first open
// one, or null if there is none. A claimable season quest thus wins over a daily quest that is
// still in progress. The paid group is passed over until an edition is owned.
Shared<NewQuestInfo> PassportInfoManager::GetCurrentPassportQuest() const {
  Shared<NewQuestInfo> first;
  for (auto& quest : dailyQuests_) {
    if (quest->IsReceive() || !quest->IsUnLock()) continue;
    if (!first) first = quest;
    if (quest->ClaimState() == RewardState::AbleClaim) return quest;
  }
  for (auto& [group, quests] : seasonQuests_) {
    if ((group == PayListId && !IsBuy()) || quests.empty()) continue;
    if (!first) first = quests.front();
    if (quests.front()->ClaimState() == RewardState::AbleClaim) return quests.front();
  }
  return first;
}

bool PassportInfoManager::IsHavePassportQuestReward() const {
  return CanClaim(dailyQuests_) ||
         std::ranges::any_of(seasonQuests_, [](auto& group) { return CanClaim(group.value); });
}

int32 PassportInfoManager::QuestRefreshDayCount() const {
  return Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::PASSPORT_SEASONQUEST_REFRESH_INTERVAL, ""),
                      0);
}
int64 PassportInfoManager::QuestRefreshTime() const {
  // The interval is in days and the times are in seconds: 7 days are 604800, so a refresh at
  // 1000000 is due again at 1604800. The result turns negative once that has passed.
  return info_->last_refresh_time() + int64{QuestRefreshDayCount()} * 86400 - ProxyUser::Instance()->ServerTime();
}

// Returns the quests that differ from the last one seen in their group and records them in the
// same step, so the same list gives nothing the second time. With quest 10 stored for group 1, a
// list of 10 in group 1 and 20 in group 2 returns only 20. The record is kept per role in the
// preferences and written only if something is new.
std::vector<int32> PassportInfoManager::TakeNewSeasonQuests(const Quests& quests) {
  const std::string key = "PassportSeasonQuest" + std::to_string(Store()->roleId);
  if (!seenSeasonQuests_) {
    auto seen = FromJson<Map<int32, int32>>(Preferences::GetString(key, "{}"));
    seenSeasonQuests_ = seen ? *seen : Map<int32, int32>();
  }
  std::vector<int32> unseen;
  for (auto& quest : quests)
    if (quest->QuestId() != 0 &&
        std::exchange((*seenSeasonQuests_)[quest->GroupId()], quest->QuestId()) != quest->QuestId())
      unseen.push_back(quest->QuestId());
  if (!unseen.empty()) Preferences::SetString(key, ToJson(*seenSeasonQuests_));
  return unseen;
}

int32 PassportInfoManager::DailyReceiveExp() const { return info_->daily_exp(); }
std::vector<Shared<PassportChestReward>> PassportInfoManager::DailyReceiveChestRewards() const {
  std::vector<Shared<PassportChestReward>> chests;
  // The chests point into info_, so the claim that PassportChestItem sets on one is seen here as
  // well.
  for (auto& chest : *info_->mutable_daily_receive_chest_rewards()) chests.push_back({info_, &chest});
  return chests;
}
