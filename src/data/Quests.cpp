/*
 * Looks up quests of several kinds, achievements, tutorials, fight guides and sign-in or activity
 * rewards, and works out how story quests follow one another. Story quests are read from mTaskDic,
 * which is keyed by quest id, while the other kinds are searched in their tables. The state of a
 * quest joins two sources: its row tells the type, and the player's data in Store() tells whether
 * it is finished or pending. Two lists derived from tables, the guides by ring and the sign-in
 * days with a chest, are built when first asked for and then kept.
 */
#include "com/com_quest.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_achievement.pb.h"
#include "data/data_activity_daily.pb.h"
#include "data/data_addup_task.pb.h"
#include "data/data_battlepass_level.pb.h"
#include "data/data_daily_task.pb.h"
#include "data/data_equip_recommend.pb.h"
#include "data/data_fight_guide.pb.h"
#include "data/data_guide.pb.h"
#include "data/data_item_part.pb.h"
#include "data/data_quest.pb.h"
#include "data/data_quest_1003.pb.h"
#include "data/data_quest_activity.pb.h"
#include "data/data_quest_daily.pb.h"
#include "data/data_quest_guide.pb.h"
#include "data/data_quest_part.pb.h"
#include "data/data_quest_passlaw.pb.h"
#include "data/data_quest_passport.pb.h"
#include "data/data_quest_season.pb.h"
#include "data/data_seven_day.pb.h"
#include "data/data_seven_daylist.pb.h"
#include "data/data_sign_in.pb.h"
#include "net/NetDataMgr.h"

// ---- Story

int32 DataManager::GetStoryProTaskIdByQuest(Ptr<Data::Quest> quest) {
  constexpr int32 kQuestCommitted = 10801;
  if (quest->type() != Proto::Com::TaskType_Story) return 0;
  if (quest->accept_cond_type0() == kQuestCommitted) return quest->accept_cond_val0();
  if (quest->accept_cond_type1() == kQuestCommitted) return quest->accept_cond_val1();
  return quest->accept_cond_type2() == kQuestCommitted ? quest->accept_cond_val2() : 0;
}
Ptr<Data::Quest> DataManager::GetTaskById(int32 id) { return Instance()->mTaskDic.Or(id); }
// Searches backwards: it looks for the story quest that names this id as its predecessor, so the
// cost grows with the number of quests. With id 0 it finds a story quest that has no predecessor.
Ptr<Data::Quest> DataManager::GetNextStoryTaskById(int32 id) {
  for (auto& [key, quest] : Instance()->mTaskDic)
    if (quest->type() == Proto::Com::TaskType_Story && GetStoryProTaskIdByQuest(quest) == id) return quest;
  return nullptr;
}
Ptr<Data::Quest> DataManager::GetPreStoryTaskById(int32 id) {
  auto quest = GetTaskById(id);
  // An unknown id and a quest without a predecessor both end up as 0, and so as null.
  const int32 before = quest ? GetStoryProTaskIdByQuest(quest) : 0;
  return before ? GetTaskById(before) : nullptr;
}
Ptr<Data::Quest> DataManager::GetFristStoryTaskByChapterIndex(int32 chapterIndex) {
  Ptr<Data::Quest> first;
  // Compares ids instead of taking the first match, so the result does not depend on the order in
  // which quests are stored.
  for (auto quest : GetTaskByType(Proto::Com::TaskType_Story))
    if (quest->chapter_index() == chapterIndex && (!first || quest->id() < first->id())) first = quest;
  return first;
}
Rows<Data::Quest> DataManager::GetTaskByType(Proto::Com::TaskType type) {
  Rows<Data::Quest> quests;
  for (auto& [id, quest] : Instance()->mTaskDic)
    if (quest->type() == type) quests.push_back(quest);
  return quests;
}
int32 DataManager::GetTotalStoryTaskByChapterIndex(int32 index) {
  int32 count = 0;
  for (auto quest : GetTaskByType(Proto::Com::TaskType_Story))
    count += quest->chapter_index() == index && quest->complete_cond_type0() != 0;
  return count;
}

namespace {

// Job 1003 has quests of its own.
std::optional<Proto::Com::TaskType> TypeOfQuest(int32 id, int32 job) {
  // The two tables have rows of different types, so the lambda is generic. A missing row gives no
  // value, which keeps it apart from a type whose number is 0.
  auto typeOf = [](auto row) {
    return row ? std::optional(static_cast<Proto::Com::TaskType>(row->type())) : std::nullopt;
  };
  return job == 1003 ? typeOf(DataManager::Instance()->GetTask1003ById(id)) : typeOf(DataManager::GetTaskById(id));
}

}  // namespace

// Finished quests are tested before pending ones, so a quest that is in both lists counts as
// HaveCompleted. Unknown has two meanings: there is no such quest, which is also logged, or the
// player has neither finished nor received it. A pending quest is CanCompleted once its conditions
// are met, otherwise Go.
QuestStatus DataManager::GetQuestStatus(int32 questId, int32 job) {
  const auto type = TypeOfQuest(questId, job);
  if (!type) {
    Console::Error("There is no quest " + std::to_string(questId));
    return QuestStatus::Unknown;
  }
  auto store = Store();
  auto& done = store->TaskCompleteIds;
  if (Has(done, questId)) return QuestStatus::HaveCompleted;
  // Pending quests are asked for by id and type together, which is why the row had to be found
  // first.
  auto pending = store->GetTaskPendingById(questId, *type);
  if (!pending) return QuestStatus::Unknown;
  return pending->is_completed() ? QuestStatus::CanCompleted : QuestStatus::Go;
}

// ---- Other quests

const Rows<Data::Quest>& DataManager::QustList() { return _taskList(); }
Ptr<Data::Quest1003> DataManager::GetTask1003ById(int32 id) { return _task1003List.First<&Data::Quest1003::id>(id); }
const Rows<Data::QuestDaily>& DataManager::GetDailyQuestList() { return _questDailyList(); }
// Takes Last where most lookups here take First, which matters if an id occurs more than once.
Ptr<Data::QuestDaily> DataManager::GetDailyQuestById(int32 id) {
  return _questDailyList.Last<&Data::QuestDaily::id>(id);
}
const Rows<Data::QuestPart>& DataManager::ChapterQuestList() { return _questPartList(); }
Ptr<Data::QuestPart> DataManager::GetChapterQuestById(int32 id) {
  return _questPartList.Last<&Data::QuestPart::id>(id);
}
Rows<Data::QuestPart> DataManager::GetChapterQuestListByChapterId(int32 chapterId) {
  return _questPartList.All<&Data::QuestPart::partnum>(chapterId);
}
int32 DataManager::GetChaspterQuestPartnum(int32 chapterId, int32 difficulty) {
  auto row =
      _itemPartList.First<&Data::ItemPart::chapter>(std::to_string(chapterId) + "," + std::to_string(difficulty));
  return row ? row->partnum() : 0;
}
const Rows<Data::QuestPassport>& DataManager::GetQuestPassportList() { return _questPassportList(); }
Ptr<Data::QuestPassport> DataManager::GetQuestPassportById(int32 id) {
  return _questPassportList.First<&Data::QuestPassport::id>(id);
}
Ptr<Data::QuestSeason> DataManager::GetQuestSeasonById(int32 id) {
  return _questSeasonList.First<&Data::QuestSeason::id>(id);
}
// Gives the quest groups without repeats, in the order in which they first appear: rows with
// groups 2, 2, 5, 2 give 2, 5.
std::vector<int32> DataManager::GetQuestSeasonListId() {
  std::vector<int32> groups;
  for (auto row : _questSeasonList())
    if (!Has(groups, row->quest_group())) groups.push_back(row->quest_group());
  return groups;
}
// The argument is compared with the type column, not with an id.
Ptr<Data::QuestPasslaw> DataManager::GetPassportTaskByIdByParm(int32 id) {
  return _passportQuestList.First<&Data::QuestPasslaw::type>(id);
}
Ptr<Data::BattlepassLevel> DataManager::GetPassportInfoByLevel(int32 level) {
  return _passportLevelList.First<&Data::BattlepassLevel::battlepass_level>(level);
}
Rows<Data::QuestActivity> DataManager::GetQuestActivityListByGroup(int32 groupId) {
  return _questActivityList.All<&Data::QuestActivity::quest_group>(groupId);
}
Ptr<Data::QuestGuide> DataManager::GetQuestGuideById(int32 id) {
  return _questGuideList.First<&Data::QuestGuide::id>(id);
}
Ptr<Data::DailyTask> DataManager::GetDailyTask(int32 type) {
  return _dailyTask.First<&Data::DailyTask::tasktype>(type);
}
Ptr<Data::AddupTask> DataManager::GetAddupTask(int32 type) {
  return _addupTask.First<&Data::AddupTask::tasktype>(type);
}
const Rows<Data::Remind>& DataManager::GetRemindList() { return _remindList(); }
const Rows<Data::HelpTips>& DataManager::AllTipsList() { return _helpTipsData(); }
const Rows<Data::SystemGuide>& DataManager::GetSystemGuideList() { return _systemGuideData(); }
const Rows<Data::LoadingTips>& DataManager::GetLoadingToturialList() { return _loadingTipsList(); }
const Rows<Data::DrawActivity>& DataManager::DrawActivityList() { return _drawActivityList(); }
const Rows<Proto::CS::Daily_rewards_shop>& DataManager::GetDailyRewardsList() { return _shopGiftsList(); }

// ---- Achievements

const Rows<Data::Achievement>& DataManager::GetAllAchievements() { return _achievementList(); }
Ptr<Data::Achievement> DataManager::GetAchievementsById(int32 id) {
  return _achievementList.First<&Data::Achievement::id>(id);
}
Rows<Data::Achievement> DataManager::GetAchievementsByType(int32 type) {
  return _achievementList.All<&Data::Achievement::achtype>(type);
}
Rows<Data::Achievement> DataManager::GetAchievementsBySubType(int32 id) {
  return _achievementList.All<&Data::Achievement::subtype>(id);
}

// ---- Tutorials

const Map<int32, Rows<Data::Guide>>& DataManager::GetGuideInfoDictionary() {
  if (!guidesRingID) {
    Map<int32, Rows<Data::Guide>> rings;
    for (auto row : _guides()) rings[row->ring()].push_back(row);
    guidesRingID = std::move(rings);
  }
  return *guidesRingID;
}
Rows<Data::Guide> DataManager::GetGuideInfoByRingId(int32 ringId) { return GetGuideInfoDictionary().Or(ringId); }
// A step number is unique at most within its ring, so the ring is picked first and then searched
// for the step.
Ptr<Data::Guide> DataManager::GetGuideInfoById(int32 ringId, int32 stepId) {
  for (auto row : GetGuideInfoByRingId(ringId))
    if (row->step() == stepId) return row;
  return nullptr;
}

namespace {
// The form in which the level column of the fight guides names a level: level 12 at difficulty 3
// is "12,3". The comma keeps it apart from level 1 at difficulty 23.
std::string LevelText(int32 levelId, int32 difficulty) {
  return std::to_string(levelId) + "," + std::to_string(difficulty);
}
}  // namespace

const Rows<Data::FightGuide>& DataManager::GetFightGuideList() { return _fightGuideList(); }
Ptr<Data::FightGuide> DataManager::GetFightGuideById(int32 guideId) {
  return _fightGuideList.First<&Data::FightGuide::id>(guideId);
}
Ptr<Data::FightGuide> DataManager::GetFightGuideByGuideMsg(const std::string& guideMsg, int32 roleId) {
  return _fightGuideList.First<&Data::FightGuide::role_id, &Data::FightGuide::guide_msg>(roleId, guideMsg);
}
// The name of the enum value is what the guide_msg column holds, so renaming a value of MsgGuide
// breaks its link to the table.
Ptr<Data::FightGuide> DataManager::GetFightGuideByGuideType(MsgGuide guideType, int32 roleId) {
  return GetFightGuideByGuideMsg(NameOf(guideType), roleId);
}
Ptr<Data::FightGuide> DataManager::GetFightGuideByGuideParam(const std::string& actionName, int32 levelId,
                                                             int32 difficulty, int32 roleId) {
  using Row = Data::FightGuide;
  const bool isWeakPoint = actionName.find("weakdown") != std::string::npos;  // all of them share one guide
  // An action such as "x_weakdown03" is looked up as "weakdown01", while other actions are looked
  // up under their own name. Role, action and level must all match.
  return _fightGuideList.First<&Row::role_id, &Row::guide_param, &Row::level>(
      roleId, isWeakPoint ? "weakdown01" : actionName, LevelText(levelId, difficulty));
}
Ptr<Data::FightGuide> DataManager::GetFightGuideByRoleGuideParam(const std::string& actionRole, int32 levelId,
                                                                 int32 difficulty, int32 roleId) {
  using Row = Data::FightGuide;
  return _fightGuideList.First<&Row::role_id, &Row::guide_param_role, &Row::level>(roleId, actionRole,
                                                                                   LevelText(levelId, difficulty));
}
// Asks for role and level alone, so one guide of whatever kind is enough.
bool DataManager::CheckHaveFightGuide(int32 levelId, int32 difficulty, int32 roleId) {
  using Row = Data::FightGuide;
  return static_cast<bool>(_fightGuideList.First<&Row::role_id, &Row::level>(roleId, LevelText(levelId, difficulty)));
}

// ---- Sign-in, seven days, daily activities

const Rows<Data::SignIn>& DataManager::SignInList() { return _signInList(); }
Ptr<Data::SignIn> DataManager::GetSignInDataByDay(int32 day) {
  const Rows<Data::SignIn>& days = _signInList();
  // Days count from 1 and are found by position, so day 1 is the first row. The table has to list
  // the days in order without gaps, because no day column is compared.
  if (day >= 1 && day <= static_cast<int32>(days.size())) return days[static_cast<size_t>(day - 1)];
  Logger::Log(LoggerChannel::UI_CHANNEL, "There is no sign-in day " + std::to_string(day));
  return nullptr;
}
// Collects the sign-in days that have a chest, in table order. The list is filled while it is
// empty and reused afterwards.
const Rows<Data::SignIn>& DataManager::GetAllSignInChestData() {
  if (_signInChestDataList.empty())
    for (auto row : _signInList())
      if (!row->chest_item().empty()) _signInChestDataList.push_back(row);
  return _signInChestDataList;
}
// The index counts from 0 among the days with a chest, so it is not the number of a day.
Ptr<Data::SignIn> DataManager::GetSignInChestDataByIndex(int32 chestIndex) {
  return GetAllSignInChestData().at(static_cast<size_t>(chestIndex));
}
Ptr<Data::SevenDay> DataManager::GetSevenDayItem(int32 dayIndex) {
  return _SevenData.First<&Data::SevenDay::id>(dayIndex);
}
Ptr<Data::SevenDaylist> DataManager::GetSevenDaylistQuest(int32 questId) {
  return _sevenDaysQuest.First<&Data::SevenDaylist::id>(questId);
}
Rows<Data::SevenDaylist> DataManager::GetSevenDaylistQuestList(int32 dayIndex) {
  // Day 0 stands for all days and gives the whole table.
  return dayIndex == 0 ? _sevenDaysQuest() : _sevenDaysQuest.All<&Data::SevenDaylist::day_num>(dayIndex);
}
const Rows<Data::ActivityDaily>& DataManager::GetActivityDailyInfos() { return _activityDaily(); }
Ptr<Data::ActivityDaily> DataManager::GetActivityDailyInfo(int32 activityId) {
  return _activityDaily.First<&Data::ActivityDaily::id>(activityId);
}
Ptr<Data::ActivityDaily> DataManager::GetActivityDailyInfoByIndex(int32 index) {
  // The index is a position in the table, counted from 0. One at or past the number of rows gives
  // null.
  return index < GetTotalActivityDailyNum() ? _activityDaily().at(static_cast<size_t>(index)) : nullptr;
}
int32 DataManager::GetTotalActivityDailyNum() { return static_cast<int32>(_activityDaily().size()); }

// ---- Rewards for following a recommended outfit: "1,1001$5;2,1002$1", each for so much progress

Map<int32, int32> DataManager::GetRCRewards(Ptr<Data::EquipRecommend> recommendation, int32 progress) {
  Map<int32, int32> rewards;
  for (auto& entry : Split(recommendation->reward(), ';')) {
    const auto parts = Split(entry, ',');
    if (Ex::ParseInt(parts[0]) != progress || parts.size() < 2) continue;
    const auto item = Split(parts[1], '$');
    // Amounts add up when an item is named in several entries of the same progress:
    // "1,1001$5;1,1001$3" gives 8. An item without "$" and an amount is passed over.
    if (item.size() > 1) rewards[Ex::ParseInt(item[0])] += Ex::ParseInt(item[1]);
  }
  return rewards;
}
