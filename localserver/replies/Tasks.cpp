/*
 * Keeps a role's tasks and achievements, from the deeds that count for them to their rewards.
 * Accept puts each task whose conditions hold on the pending list, CountTaskDeed passes deeds on
 * to tasks and achievements, and Commit moves a completed task to the completed list, gives its
 * reward and accepts what that has opened. Achievements that are got add up to points, on which
 * badges depend. All state lies in role.tasks and role.achievements, which are also what the
 * client is sent. Ask must have gone over a pending task before deeds are counted, as it makes
 * sure of the condition that counting uses.
 */
#include "localserver/replies/Tasks.h"

#include "com/com_achievement.pb.h"
#include "com/com_item.pb.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_achievement.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_event.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_quest.pb.h"
#include "data/data_achievement.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_item.pb.h"
#include "data/data_quest.pb.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Events.h"
#include "localserver/replies/Levels.h"
#include "localserver/replies/TaskBook.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;
using namespace Proto::Com;

namespace local {

namespace {

const ServerTable<Data::Quest> kTasks("quest");
const ServerTable<Data::Achievement> kAchievements("achievement");
const ServerTable<Data::Item> kItems("item");
const ServerTable<Data::Instance> kLevels("instance");

// ---- Tasks: accepted by themselves, as soon as they can be

bool CanAccept(const Role& role, const Data::Quest& task) {
  constexpr int32 kTaskIsDone = 10801, kLevel = 10301;
  // Only these two kinds of condition can hold a task back, and a condition of any other type
  // passes. With type 10301 and value 20, the task opens at level 20.
  auto holds = [&](int32 type, int32 value) {
    if (type == kTaskIsDone) return Has(role.tasks->completed_quest_ids(), value);
    return type != kLevel || role.info->level() >= value;
  };
  // Accept runs again and again over the whole table, so a task that is pending or completed must
  // not be taken twice.
  return !Has(role.tasks->completed_quest_ids(), task.id()) &&
         std::ranges::none_of(role.tasks->pending_quest_infos(),
                              [&](auto& pending) { return pending.data_id() == task.id(); }) &&
         holds(task.accept_cond_type0(), task.accept_cond_val0()) &&
         holds(task.accept_cond_type1(), task.accept_cond_val1());
}

// Towers, hoards and floors are as hard in all of Hask's worlds.
bool IsHarderInHisWorld(const Run& run) {
  // A level that isn't in the table doesn't count as harder.
  auto* level = kLevels.Find(run.level);
  return run.rank == 0 && level && level->chapter_type() == IT_General;
}

// Whether a victory is one that the task asks for.
bool Counts(const Role& role, const QuestCond& condition, int32 level, int32 difficulty) {
  // The param is a level in the first two cases, but the lowest difficulty mode in the third. That
  // one looks at role.run instead of the level passed in, so the run must still be the one just
  // won.
  switch (condition.type()) {
    case ET_InstancePassCount: return level == condition.param();
    case ET_InstanceHeroPass: return level == condition.param() && difficulty == 2;  // in the second world
    case ET_InstanceGeneralPass:                                                     // in one of Hask's
      return role.info->difficulty_mode() >= condition.param() && IsHarderInHisWorld(role.run);
    default: return false;
  }
}

// Whether he has won before where the task leads. The towers keep their floors for themselves.
bool HasWon(const Role& role, const QuestCond& condition) {
  const int32 level = condition.param();
  if (condition.type() == ET_InstanceHeroPass) return HasPassed(role, level, 2);
  if (condition.type() != ET_InstancePassCount) return false;
  // For the towers, having reached any floor is enough.
  if (level == kTowerOfSkills) return role.info->endless_cloister_level() > 0;
  if (level == kTowerOfTalents) return role.info->endless_talent_level() > 0;
  return HasPassed(role, level, 1);
}

// A task asks for what its row says. What has been done for the same aim before counts on.
void Ask(const Role& role, const Data::Quest& row, PendingQuestInfo& task) {
  // Only the first condition is used. It is added when missing, which CountForTasks relies on.
  auto& condition = task.conds_size() ? *task.mutable_conds(0) : *task.add_conds();
  // Must be compared before the setters below overwrite the old type and param. If a row now asks
  // for 5 instead of 3, a task at 2 goes on with 2 of 5; if it asks for another param, it starts
  // at 0.
  const bool isSame = condition.type() == row.complete_cond_type0() && condition.param() == row.complete_cond_param0();
  const int64 done = isSame ? condition.run_val() : 0, needed = row.complete_cond_val0();
  condition.set_type(row.complete_cond_type0());
  condition.set_param(row.complete_cond_param0());
  condition.set_val(needed);
  // An earlier victory proves one success and no more, so it fulfils only tasks that need just
  // one. HasWon reads the condition as it has been set above.
  const bool hasWon = needed == 1 && HasWon(role, condition);  // nobody is sent twice
  // A completed task stays completed even if its row now asks for more, and is then shown with the
  // full count. A row that needs 0 is complete at once.
  task.set_is_completed(task.is_completed() || hasWon || done >= needed);
  condition.set_run_val(task.is_completed() ? needed : done);
}

// One pass is enough: accepting adds to the pending list alone, while tasks open by level and by
// the completed list. The news is left out when the whole list is about to be sent.
void Accept(Session& session, bool tells) {
  Role& role = *session.Role();
  for (auto& row : kTasks.Rows()) {
    if (!CanAccept(role, row)) continue;
    auto& task = *role.tasks->add_pending_quest_infos();
    task.set_data_id(row.id());
    Ask(role, row, task);
    if (!tells) continue;
    AcceptQuestTrap news;
    news.set_task_type(TaskType{row.type()});
    *news.add_pending_quest_info() = task;
    session.Send(CT_Quest, CC_QuestAcceptTrap, news);
  }
}

int32 Commit(Session& session, const CommitQuestReq& request, CommitQuestRes& reply) {
  Role& role = *session.Role();
  auto& pending = *role.tasks->mutable_pending_quest_infos();
  auto task = std::ranges::find(pending, request.data_id(), &PendingQuestInfo::data_id);
  auto* row = kTasks.Find(request.data_id());
  if (task == pending.end() || !row || !task->is_completed()) return EC_QuestNoCompleted;
  // The iterator is no longer valid after this, so the row serves from here on.
  pending.erase(task);
  role.tasks->add_completed_quest_ids(row->id());
  Grant(session, {{row->item1_id(), row->item1_count()}, {row->item2_id(), row->item2_count()}, {kGold, row->gold()}});
  GrantExperience(session, row->exp());
  reply.mutable_trap()->set_data_id(row->id());
  reply.mutable_trap()->set_type(TaskType{row->type()});
  // Comes last, since both the completed id and a higher level can open further tasks.
  Accept(session, true);
  return 0;
}

void CountForTasks(Session& session, int32 count, int32 level, int32 difficulty) {
  for (auto& task : *session.Role()->tasks->mutable_pending_quest_infos()) {
    auto& condition = *task.mutable_conds(0);
    if (task.is_completed() || !Counts(*session.Role(), condition, level, difficulty)) continue;
    // Never goes past what is needed: 4 done and 3 more, where 5 are needed, make 5.
    condition.set_run_val(std::min<int64>(condition.run_val() + count, condition.val()));
    auto* row = kTasks.Find(task.data_id());
    QuestInfoTrap progress;
    progress.set_data_id(task.data_id());
    // A pending task whose row has gone from the table still counts, and is told without a type.
    progress.set_type(row ? row->type() : 0);
    *progress.add_conds() = condition;
    session.Send(CT_Quest, CmdCodeQuest_CC_QuestInfoTrap, progress);
    if (condition.run_val() < condition.val()) continue;
    // Completing gives nothing yet: the reward waits until the client commits the task.
    task.set_is_completed(true);
    CompleteQuestTrap done;
    auto& entry = *done.add_trap();
    entry.set_data_id(task.data_id());
    entry.set_type(row ? TaskType{row->type()} : TaskType_None);
    session.Send(CT_Quest, CC_QuestCompleteTrap, done);
  }
}

// ---- Achievements, and badges for the points that they bring

constexpr int32 kBadge = 0;
// Which deed moves which kind of achievement. Deeds that aren't listed here move none.
constexpr std::pair<QuestCompleteType, ACHIEVEMENTKEY> kCounted[] = {
    {QuestCompleteType::InstanceLeaveById, ACHIEVEMENTKEY::PassLevel},
    {QuestCompleteType::MonsterKillByInstanceType, ACHIEVEMENTKEY::KillMonster},
    {QuestCompleteType::LevelUp, ACHIEVEMENTKEY::PlayerLevel},
    {QuestCompleteType::EquipStrengthen, ACHIEVEMENTKEY::StrengthEquip}};

// Makes an empty record when there is none, so asking for one can change the role.
AchievementInfo& RecordOf(Role& role, int32 id) {
  for (auto& record : *role.achievements->mutable_achievement_infos())
    if (record.id() == static_cast<uint64>(id)) return record;
  auto& record = *role.achievements->add_achievement_infos();
  record.set_id(static_cast<uint64>(id));
  return record;
}
void SetGot(AchievementInfo& record) {
  record.set_is_got(true);
  // In milliseconds, and widened before it is multiplied.
  record.set_get_time(static_cast<uint64>(UnixTime()) * 1000);
}

bool IsComplete(const Role& role, const Data::Achievement& badge) {
  int32 points = 0;
  // Only achievements that are got bring their grade. Badges are passed over, because their grade
  // is the sum asked for and not points earned.
  for (auto& record : role.achievements->achievement_infos()) {
    auto* row = record.is_got() ? kAchievements.Find(static_cast<int64>(record.id())) : nullptr;
    if (row && row->achtype() != kBadge && row->subtype() == badge.subtype()) points += row->achievementgrade();
  }
  return points == badge.achievementgrade();
}

// All achievements of a kind count the same deeds: one that an update brings begins where the others are. Says whether
// any has changed.
bool CountForAchievements(Role& role, ACHIEVEMENTKEY key, int32 count) {
  // The level is measured by the role itself, which must have risen already: at level 10 after a
  // rise by 1, this begins at 8 and ends at 9, the levels gained since the first.
  int32 done = key == ACHIEVEMENTKEY::PlayerLevel ? role.info->level() - 1 - count : 0;
  // Progress is capped by each row, so the furthest record of the kind tells how much has been
  // done. With 10 of 10 and 32 of 50, one more deed makes 33, and a new row for 100 starts at 33
  // too.
  for (auto& record : role.achievements->achievement_infos())
    if (auto* row = kAchievements.Find(static_cast<int64>(record.id()));
        row && row->achtype() == static_cast<int32>(key))
      done = std::max(done, record.progress());
  done += count;
  bool isChanged = false;
  for (auto& row : kAchievements.Rows()) {
    // Without any deeds, no empty records are made.
    if (row.achtype() != static_cast<int32>(key) || done <= 0) continue;
    auto& record = RecordOf(role, row.id());
    // One that is got keeps the time at which it was.
    if (record.is_got()) continue;
    record.set_progress(std::min(done, row.achnumber()));
    if (record.progress() >= row.achnumber()) SetGot(record);
    isChanged = true;
  }
  return isChanged;
}

}  // namespace

void BringKeepsakes(Role& role) {
  // Gives an item only to a role that has none of it, so this can run any number of times.
  auto bring = [&](int32 item) {
    if (item > 0 && CountOf(role, item) == 0) Endow(role, std::vector<Goods>{{item, 1}});
  };
  for (int32 step : role.events.treeSteps) bring(GemOf(step));
  for (int32 id : role.tasks->completed_quest_ids()) {
    auto* task = kTasks.Find(id);
    // Of a task's rewards only the second item is looked at, and only a head icon is kept for
    // ever.
    auto* item = task ? kItems.Find(task->item2_id()) : nullptr;
    if (item && item->type() == IT_HeadIcon) bring(item->id());
  }
}

void SettleTasks(Role& role) {
  for (auto& task : *role.tasks->mutable_pending_quest_infos())
    if (auto* row = kTasks.Find(task.data_id())) Ask(role, *row, task);
  // A count of 0 adds no deed, but gives new rows the progress that others of their kind have.
  for (auto& [deed, key] : kCounted) CountForAchievements(role, key, 0);
}

void TellTasks(Session& session) {
  // First, so that the new tasks are in the list sent next.
  Accept(session, false);
  session.Send(CT_Quest, CC_QuestGetRes, *session.Role()->tasks);
  session.Send(CT_Achievement, CC_AchievementInfoTrap, *session.Role()->achievements);
  TellDailyTasks(session);
}

void CountTaskDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third) {
  using enum QuestCompleteType;
  // For this deed, second is the level and third its difficulty.
  if (type == InstanceLeaveById) CountForTasks(session, count, second, third);
  for (auto& [deed, key] : kCounted)
    if (deed == type && CountForAchievements(*session.Role(), key, count))
      session.Send(CT_Achievement, CC_AchievementInfoTrap, *session.Role()->achievements);
  if (type == LevelUp) Accept(session, true);
}

// The client claims a badge by asking for the item that is its reward.
static const Data::Achievement* BadgeOf(int32 reward) {
  for (auto& row : kAchievements.Rows())
    if (row.achtype() == kBadge && row.rewardid() == reward) return &row;
  return nullptr;
}
bool IsBadge(int32 reward) { return BadgeOf(reward); }
// Call it only when IsBadge is true, as the badge is used without a check. It marks the badge as
// got and tells the client; the item itself isn't given here.
bool ClaimBadge(Session& session, int32 reward) {
  Role& role = *session.Role();
  const auto& badge = *BadgeOf(reward);
  auto& record = RecordOf(role, badge.id());
  if (record.is_got() || !IsComplete(role, badge)) return false;
  SetGot(record);
  session.Send(CT_Achievement, CC_AchievementInfoTrap, *role.achievements);
  return true;
}

std::vector<Replies> TaskReplies() { return {{Door::Logic, Stage::Role, {{CT_Quest, CC_QuestCommitReq, Commit}}}}; }

}  // namespace local
