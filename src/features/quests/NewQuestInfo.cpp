/*
 * Puts quests from six differently shaped tables, with their progress records, behind one
 * interface. Each constructor copies the table's columns into a common Row, takes or makes one
 * progress record and notes what unlocks the quest. Season dailies use passportInfo_, whose reward
 * can be taken repeatedly; the others use info_ with a plain claimed flag. Unclaimed, IsReceive
 * and RecevieInfo hide that difference, and the claim checks and CompareTo build on them. The
 * record must not be null, since later calls read it without a check.
 */
#include "features/quests/NewQuestInfo.h"

#include "battle/flow/SceneDropingManager.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_quest_activity.pb.h"
#include "data/data_quest_daily.pb.h"
#include "data/data_quest_onhook.pb.h"
#include "data/data_quest_part.pb.h"
#include "data/data_quest_passport.pb.h"
#include "data/data_quest_season.pb.h"
#include "db/db_Archive.pb.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"

using enum Proto::Com::QuestType;

// ---- Kinds

template <class T>
NewQuestInfo::Row NewQuestInfo::RowOf(const T& row) {
  Row common = {
      row.quest_type(), row.quest_param1(), row.quest_param2(), row.quest_param3(), 0, 0, row.quest_desc(), ""};
  // Columns differ between tables, so each is copied only if the row type has its getter, which is
  // decided at compile time; what a table lacks stays 0 or empty. Later lines win: a row with
  // passport_exp gets the fixed name key even if it also has a title.
  if constexpr (requires { row.quest_reward(); }) common.rewardGroup = row.quest_reward();
  if constexpr (requires { row.guid_id(); }) common.guide = row.guid_id();
  if constexpr (requires { row.guide_id(); }) common.guide = row.guide_id();
  if constexpr (requires { row.jump_to(); }) common.guide = row.jump_to();
  if constexpr (requires { row.quest_title(); }) common.name = row.quest_title();
  if constexpr (requires { row.quest_name(); }) common.name = row.quest_name();
  if constexpr (requires { row.passport_exp(); }) common.name = "uiPassportName";
  return common;
}

// Season and on-hook quests arrive as other message types, so their progress goes into a new
// record. Progress added later changes this copy, not the message it came from.
static Shared<Proto::Com::QuestInfo> Record(int32 id, int32 count, bool isReceive) {
  auto info = MakeShared<Proto::Com::QuestInfo>();
  info->set_quest_id(id);
  info->set_complete_count(count);
  info->set_is_receive(isReceive);
  return info;
}

NewQuestInfo::NewQuestInfo(Type type, Shared<Proto::Com::QuestInfo> info, const Data::QuestDaily& row, bool isInCamp)
    : type(type), row_(RowOf(row)), info_(info), isInCamp_(isInCamp || row.camp_quest_group() == 0) {
  SetLevelLimit(row.role_levelmin(), row.role_levelmax());
  for (auto [item, count] :
       {std::pair{kActivity, row.activity_reward()}, {kExperience, row.has_exp()}, {kCampExperience, row.camp_exp()}})
    if (count > 0) extraRewards_.emplace_back(item, count);
  // The limit reads "kind;value": with "1;2,1013" level 1013 must have been passed at difficulty
  // 2, with "2;30" function 30 must be open. Fewer than two parts, or another kind, sets no limit.
  const auto limit = Split(row.quest_limit(), ';');
  if (limit.size() < 2) return;
  const int32 kind = Ex::ParseInt(limit[0]);
  if (kind == 1) SetInstanceLimit(limit[1]);
  if (kind == 2) openFunction_ = Ex::ParseInt(limit[1]);
}

NewQuestInfo::NewQuestInfo(Type type, Shared<Proto::Com::QuestInfo> info, const Data::QuestPart& row)
    : type(type), row_(RowOf(row)), info_(info), partnum_(row.partnum()), order_(row.order()) {
  // Id 0 marks a placeholder: it keeps its row's texts but gets no guide finger and no limits
  // beyond the default levels 0 to 1000.
  if (info->quest_id() == 0) return;
  ShowGuideFinger = row.is_guide() == 1;
  SetLevelLimit(row.role_levelmin(), row.role_levelmax());
  SetInstanceLimit(row.quest_limit());
}

NewQuestInfo::NewQuestInfo(Type type, Shared<Proto::DB::ActivityQuest> info, const Data::QuestPassport& row,
                           bool isRecommend)
    : type(type),
      row_(RowOf(row)),
      passportInfo_(info),
      isRecommend_(isRecommend),
      isAllDay_(row.is_all_day() != 0),
      activityType_(row.activity_type()) {
  SetLevelLimit(row.role_levelmin(), row.role_levelmax());
  SetInstanceLimit(row.quest_limit());
  if (row.passport_exp() != 0) extraRewards_.emplace_back(kSeasonExperience, row.passport_exp());
}

NewQuestInfo::NewQuestInfo(Type type, const Proto::DB::SeasonQuest& info, const Data::QuestSeason& row)
    : type(type),
      row_(RowOf(row)),
      info_(Record(info.task_id(), info.complete_count(), info.is_receive())),
      group_(row.quest_group()) {
  if (row.passport_exp() != 0) extraRewards_.emplace_back(kSeasonExperience, row.passport_exp());
}

NewQuestInfo::NewQuestInfo(Type type, const Proto::CS::HookQuestInfo& info, const Data::QuestOnhook& row)
    : type(type),
      row_(RowOf(row)),
      info_(Record(info.quest_id(), info.complete_count(), false)),
      questOpen_(row.quest_open()) {}

NewQuestInfo::NewQuestInfo(Type type, Shared<Proto::Com::QuestInfo> info, const Data::QuestActivity& row)
    : type(type), row_(RowOf(row)), info_(info) {}

void NewQuestInfo::SetInstanceLimit(const std::string& text) {
  if (text.empty()) return;
  const auto parts = Split(text, ',');
  passedLevel_ = {Ex::ParseInt(parts[0]), parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0};
}

// ---- What it is

int32 NewQuestInfo::QuestId() const { return passportInfo_ ? passportInfo_->task_id() : info_->quest_id(); }
// On-hook quests report 0 here and in Param2, while QuestDes still reads the row's real values.
QuestCompleteType NewQuestInfo::CompleteType() const { return QuestCompleteType{type == QT_Hook ? 0 : row_.kind}; }
int32 NewQuestInfo::Param2() const { return type == QT_Hook ? 0 : row_.param2; }

// Levels are called by the last two digits of their ids: 1013 is "1-3".
std::string NewQuestInfo::QuestDes() const {
  using enum QuestCompleteType;
  auto isAboutLevel = [](QuestCompleteType kind) {
    return kind == InstanceLeaveById || kind == RingBell || kind == DigGrave || kind == ChestOpen ||
           kind == CampGrave || kind == DefBossGetReward || kind == MonsterKillByInstanceId;
  };
  std::string second = std::to_string(row_.param2), third = std::to_string(row_.param3);
  // For these kinds param2 is a level id and param3 picks a text key, so 2 becomes the text of
  // "LevelWorldPrefix2"; otherwise both go in as plain numbers.
  if (isAboutLevel(QuestCompleteType{row_.kind})) {
    second = std::to_string(row_.param2 / 10 % 10) + "-" + std::to_string(row_.param2 % 10);
    third = GetUIText("LevelWorldPrefix" + third);
  }
  return GetUIText(row_.desc, {std::to_string(row_.target), second, third});
}

const std::vector<DataMgr::DropItem>& NewQuestInfo::QuestRewardList() {
  // exchange sets the flag and returns its old value, so the drop group is looked up on the first
  // call only, even if it gave nothing.
  if (!std::exchange(hasRewards_, true)) {
    rewards_ = SceneDropingManager::DropItemByGroup(row_.rewardGroup);
    for (auto& [item, count] : extraRewards_) rewards_.emplace_back(item, count);
  }
  return rewards_;
}

bool NewQuestInfo::IsUnLock() const {
  auto store = Store();
  const int32 level = store->RoleBaseInfo->level();
  // Both level bounds are inclusive.
  if (level < leastLevel_ || level > mostLevel_ || !isInCamp_) return false;
  if (passedLevel_ && !store->IsInstancePass(passedLevel_->instance, passedLevel_->difficulty)) return false;
  return !openFunction_ || DataManager::Instance()->IsFunctionOpen(*openFunction_);
}

// ---- How far it has come. Daily quests of the season can be done several times.

int32 NewQuestInfo::Unclaimed() const {
  // complete_count runs on across claims, so what earlier rewards used up is taken off: 7 done
  // with 2 rewards taken at 3 each leaves 1.
  return passportInfo_ ? passportInfo_->complete_count() - passportInfo_->receive_count() * MaxCount()
                       : info_->complete_count();
}
int32 NewQuestInfo::CompleteCount() const {
  if (passportInfo_) {
    const auto [received, limit] = RecevieInfo();
    if (IsReceive()) return MaxCount();
    // Capped at what the remaining rewards can use: with 10 done, 3 per reward and 1 of 2 taken, 7
    // are unclaimed but 3 count. With none taken it would be 6, so the result may exceed MaxCount.
    return limit < 0 ? Unclaimed() : std::min(Unclaimed(), (limit - received) * MaxCount());
  }
  return std::min(info_->complete_count(), MaxCount());
}
void NewQuestInfo::SetCompleteCount(int32 progress) {
  if (passportInfo_)
    passportInfo_->set_complete_count(passportInfo_->complete_count() + progress);
  else
    info_->set_complete_count(info_->complete_count() + progress);
}
bool NewQuestInfo::IsReceive() const {
  constexpr int32 kEndless = -1;
  if (!passportInfo_) return info_->is_receive();
  const int32 limit = passportInfo_->receive_count_limit();
  return limit != kEndless && passportInfo_->receive_count() >= limit;
}
void NewQuestInfo::SetIsReceive(bool isReceive) {
  // Season dailies have no such flag; their IsReceive follows from receive_count, so this changes
  // nothing for them.
  if (info_) info_->set_is_receive(isReceive);
}
bool NewQuestInfo::IsAbleClaim() const { return Unclaimed() >= MaxCount() && !IsReceive(); }
RewardState NewQuestInfo::ClaimState() const {
  if (QuestId() == 0) return RewardState::UnableClaim;
  if (IsReceive()) return RewardState::Claimed;
  return CompleteCount() < MaxCount() ? RewardState::UnableClaim : RewardState::AbleClaim;
}
std::pair<int32, int32> NewQuestInfo::RecevieInfo() const {
  if (passportInfo_) return {passportInfo_->receive_count(), passportInfo_->receive_count_limit()};
  return {IsReceive(), 1};
}

// ---- Recommended ones first, then those with a reward, then the rest, claimed ones last

int32 NewQuestInfo::CompareTo(const NewQuestInfo& other) const {
  // Tested before the claimed state, so among season dailies a recommended one stays ahead even
  // after its reward has been taken.
  if (type == QT_PassportDaily && other.type == QT_PassportDaily && isRecommend_ != other.isRecommend_)
    return isRecommend_ ? -1 : 1;
  const int32 byId = QuestId() < other.QuestId() ? -1 : 1;
  if (IsReceive() != other.IsReceive()) return IsReceive() ? 1 : -1;
  if (IsReceive()) return byId;
  const bool isDone = CompleteCount() >= MaxCount(), isOtherDone = other.CompleteCount() >= other.MaxCount();
  if (isDone != isOtherDone) return isDone ? -1 : 1;
  // Both are unfinished here; chapter quests of the same part follow the table's order instead of
  // their ids.
  if (!isDone && type == QT_Chapter && other.type == QT_Chapter && partnum_ == other.partnum_)
    return (order_ > other.order_) - (order_ < other.order_);
  return byId;
}
