/*
 * Handles the chests that chapters give for stars, the rewards that chapters gather while nobody
 * plays, and the switch of difficulty. TellIdle and TakeIdle both pass over chapters that
 * IsIdleOpen finds closed, and share the start times in role.idleSince, which IdleSince creates
 * when first asked. TellIdle shows these times, while TakeIdle turns them into goods and sets them
 * to now.
 */
#include "com/com_instance.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_role.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance_chapter.pb.h"
#include "data/data_onhook_level.pb.h"
#include "data/data_output_level.pb.h"
#include "data/data_quest_onhook.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Levels.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::InstanceChapter> kChapters("instance_chapter");
const ServerTable<Data::OnhookLevel> kIdle("onhook_level");
const ServerTable<Data::OutputLevel> kOutput("output_level");
const ServerTable<Data::QuestOnhook> kIdleQuests("quest_onhook");
const ServerTable<Data::HardmodeExlevel> kHardModes("hardmode_exlevel");

// ---- Chests for stars

int32 OpenChest(Session& session, const InstanceOpenChestReq& request, InstanceOpenChestRes& reply) {
  auto* row = kChapters.Find(request.chapter_id());
  auto& chapters = *session.Role()->chapters[0]->mutable_info();
  auto chapter = std::ranges::find(chapters, request.chapter_id(), &InstanceChapterInfo::chapter_id);
  // The table gives the conditions and contents, the role's own entry the stars and the opened
  // chests, so both must exist.
  if (!row || chapter == chapters.end()) return EC_CantFindData;
  auto& chests = *chapter->mutable_chest_info();
  int32 stars = 0;
  for (auto& level : chapter->instance_list()) stars += level.pass_star();
  // Decides and grants, but leaves the mark to the caller, since each chest has a flag of its own.
  // With levels of 3, 2 and 3 stars the sum is 8: a chest that needs 8 opens, one that needs 9 is
  // refused.
  auto open = [&](bool isOpen, int32 needed, const std::string& content) -> int32 {
    if (isOpen) return EC_RoleAlreadyReceivedReward;
    if (stars < needed) return EC_InvalidOperation;
    Grant(session, ReadGoods(content, ';', '$'));
    return 0;
  };
  // Stays the answer for a chest type other than 1, 2 or 3.
  int32 code = EC_InvalidParameter;
  if (request.chest_type() == 1) {
    code = open(chests.low_chest_open(), row->low_star(), row->low_star_chest());
    if (code == 0) chests.set_low_chest_open(true);
  } else if (request.chest_type() == 2) {
    code = open(chests.mid_chest_open(), row->mid_star(), row->mid_star_chest());
    if (code == 0) chests.set_mid_chest_open(true);
  } else if (request.chest_type() == 3) {
    code = open(chests.high_chest_open(), row->high_star(), row->high_star_chest());
    if (code == 0) chests.set_high_chest_open(true);
  }
  reply.set_chapter_id(request.chapter_id());
  reply.set_chest_type(request.chest_type());
  return code;
}

// ---- Rewards that chapters gather by themselves

struct Needed {
  int32 difficulty = 1, level = 0;
};
Needed LevelOf(const Data::QuestOnhook& quest) {
  // ReadGoods serves as a reader of number pairs here: "2,305" gives difficulty 2 as the id and
  // level 305 as the count. An empty text falls back to the defaults of Needed.
  const auto level = ReadGoods(quest.quest_open());  // "difficulty,level"
  return level.empty() ? Needed() : Needed{level[0].id, level[0].count};
}

bool IsIdleOpen(const Role& role, const Data::OnhookLevel& chapter) {
  // If unlock_condition names a quest, the quest's level decides. Otherwise the chapter's own
  // difficulty and level do.
  auto* quest = kIdleQuests.Find(chapter.unlock_condition());
  const Needed needed = quest ? LevelOf(*quest) : Needed{chapter.difficulty(), chapter.umlock_level()};
  return HasPassed(role, needed.level, needed.difficulty);
}

// Since when a chapter has gathered rewards. One that has just opened begins with those of an hour.
int64& IdleSince(Role& role, const Data::OnhookLevel& chapter) {
  constexpr int64 kWelcome = 3600;
  // The key is difficulty and chapter, such as "1,3". A new entry is 0 and gets its start here, so
  // even a look through TellIdle starts the clock. The result is a reference because TakeIdle
  // writes the new time through it.
  auto& since = role.idleSince[std::to_string(chapter.difficulty()) + "," + std::to_string(chapter.chapter())];
  if (since == 0) since = UnixTime() - kWelcome;
  return since;
}

int32 TellIdle(Session& session, ChapterHookRewardsInfoGetRes& reply) {
  Role& role = *session.Role();
  for (auto& chapter : kIdle.Rows()) {
    if (!IsIdleOpen(role, chapter)) continue;
    auto& info = *reply.add_chapter_info();
    info.set_diff(chapter.difficulty());
    info.set_chapter_id(chapter.chapter());
    info.set_hook_time(static_cast<int32>(IdleSince(role, chapter)));
  }
  for (auto& quest : kIdleQuests.Rows()) {
    const Needed needed = LevelOf(quest);
    auto& state = *reply.add_hook_quest_info();
    state.set_quest_id(quest.id());
    // There is no progress in between: the count is either full or 0.
    state.set_complete_count(HasPassed(role, needed.level, needed.difficulty) ? quest.quest_param1() : 0);
  }
  return 0;
}

// Rewards fall due by the clock, not so long after the last visit: a player who comes often gets the rare ones, too.
int32 TakeIdle(Session& session, ChapterHookRewardsGetRes& reply) {
  constexpr int64 kMinute = 60, kMost = 24 * 60 * kMinute;  // as the client's table says
  Role& role = *session.Role();
  const int64 now = UnixTime();
  std::map<int32, int32> sums;
  for (auto& chapter : kIdle.Rows()) {
    if (!IsIdleOpen(role, chapter)) continue;
    // At most the last 24 hours count. A start that lies in the future, as after the clock was set
    // back, becomes now and yields nothing.
    const int64 since = std::clamp(IdleSince(role, chapter), now - kMost, now);
    for (auto& output : kOutput.Rows())
      if (output.chapter_id() == chapter.chapter() && output.difficulty() == chapter.difficulty() &&
          output.number() > 0 && HasPassed(role, output.levelid(), output.difficulty())) {
        // Counts the multiples of the interval passed since the last visit. With a number of 30,
        // each is 1800 seconds: from 5300 to 5500 that is 3 - 2 = 1, though only 200 seconds went
        // by. Visits in between don't change the total, as the differences add up to the same.
        const int64 each = output.number() * kMinute;
        sums[output.out_put()] += static_cast<int32>(now / each - since / each);
      }
    // Moved even if nothing fell due. That loses nothing, because the intervals are counted from
    // the clock and not from this time.
    IdleSince(role, chapter) = now;
  }
  std::vector<Goods> goods;
  // The sums also hold items for which nothing fell due, and these zeros must not reach Grant.
  for (auto [item, count] : sums)
    if (count > 0) goods.push_back({item, count});
  for (auto& [item, count] : Grant(session, goods)) {
    auto& given = *reply.add_items();
    given.set_item_id(item);
    given.set_item_num(count);
  }
  return 0;
}

// ---- How hard the world is

int32 SwitchDifficulty(Session& session, const SwitchDifficultyReq& request, SwitchDifficultyRes& reply) {
  auto& rows = kHardModes.Rows();
  // Searched by hardmode_id, the number that the client sends and the role keeps. A top level
  // equal to exlevel_min is enough.
  auto mode = std::ranges::find(rows, request.difficulty_id(), &Data::HardmodeExlevel::hardmode_id);
  if (mode == rows.end()) return EC_InvalidParameter;
  if (session.Role()->info->top_level() < mode->exlevel_min()) return EC_RoleTopLevelNoEnough;
  session.Role()->info->set_difficulty_mode(request.difficulty_id());
  reply.set_difficulty_id(request.difficulty_id());
  return 0;
}

}  // namespace

std::vector<Replies> ChapterReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Instance, CC_InstanceOpenChestReq, OpenChest},
               {CT_Instance, CC_InstanceSweepReq, Sweep},
               {CT_Instance, CC_InstanceResetCountReq, ResetEntries},
               {CT_Instance, CC_ChapterHookRewardsInfoGetReq, TellIdle},
               {CT_Instance, CC_ChapterHookRewardsGetReq, TakeIdle},
               {CT_Role, CC_RoleSwitchDifficultyReq, SwitchDifficulty},
           }}};
}

}  // namespace local
