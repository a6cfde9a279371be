/*
 * Turns a quest's row into what the player reads, does and gets. Conditions become texts by
 * joining the row with the player's stored progress, two fields of the row decide where a quest
 * leads or how it is handed in, and prizes are worked out from the player's current level. Nothing
 * is cached, so each call reflects the store as it is then. The parser for item lists at the top
 * serves TaskInfo and stands apart from the rest.
 */
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "cs/cs_event.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_npc_property.pb.h"
#include "data/data_quest.pb.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/AdventureNavigationManager.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/city/MainCityScreen.h"
#include "features/city/NpcCtrl.h"
#include "features/quests/tasks/TaskInfo.h"
#include "features/quests/tasks/TaskScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"

using Proto::Com::TaskType;

// The text 1001:5;1002:3 gives 5 of item 1001 and 3 of item 1002. An item named twice keeps its
// last count; the counts aren't summed.
Map<int32, int32> TaskInfo::Rewards(const std::string& text) {
  Map<int32, int32> rewards;
  for (auto& [item, count] : Ex::PairsOf(text, ';', ':')) rewards[item] = count;
  return rewards;
}

// ---- What is to be done

std::string TaskScreen::GetTaskConditionComboText(int32 conIndex, const Data::Quest& task) {
  using namespace Proto::CS;
  constexpr int32 kFindsSomebody = 100164;
  const struct {
    int32 type, param, target;
  } conditions[] = {{task.complete_cond_type0(), task.complete_cond_param0(), task.complete_cond_val0()},
                    {task.complete_cond_type1(), task.complete_cond_param1(), task.complete_cond_val1()},
                    {task.complete_cond_type2(), task.complete_cond_param2(), task.complete_cond_val2()}};
  // The row has its three conditions in separate fields; the array lets an index choose among
  // them. The index isn't checked, so callers must keep it from 0 to 2.
  auto& [type, param, target] = conditions[conIndex];
  // Type 0 is an unused condition, which gets no text.
  if (type == 0) return "";
  auto store = Store();
  auto data = DataManager::Instance();
  auto text = [](const std::string& key) { return GetUIText(key); };
  auto pending = store->GetTaskPendingById(task.id(), TaskType{task.type()});
  // A completed quest counts as full whatever is stored for it. With a target of 10 that reads
  // 10/10, a pending one with 4 done reads 4/10, and one that is neither, or has no entry for this
  // condition, reads 0/10.
  const int32 done = store->IsTaskCompleted(task.id(), TaskType{task.type()}) ? target
                     : pending && conIndex < pending->conds_size()
                         ? static_cast<int32>(pending->conds(conIndex).run_val())
                         : 0;
  const std::string progress = std::to_string(done) + "/" + std::to_string(target);
  // The param is a level only for these two types; for others it may be a monster or an NPC, so it
  // mustn't be looked up here.
  auto instance = type == ET_InstancePassCount || type == ET_InstancePassScore ? data->GetInstById(param, -1) : nullptr;
  // Holds two entries even without a level, so that level[0] and level[1] below can be read.
  const std::vector<std::string> level = {
      instance ? text(Replace(InstanceType_Name(InstanceType{instance->chapter_type()}), "IT_", "It")) : "",
      instance ? text(instance->lv_name()) : ""};
  switch (type) {
    case ET_KillMonster: {
      auto monster = data->GetMonsterProperty(param);
      return GetUIText("UITaskKillMonsterDesc", {monster ? text(monster->name()) : "", progress});
    }
    case ET_InstancePassCount:
      // This one quest is worded as finding somebody, though its condition is passing a level.
      if (task.id() == kFindsSomebody) return GetUIText("uiTaskFind", {text("npcname202")});
      return GetUIText("UITaskPassLevelDesc", level);
    case ET_InstancePassScore: return GetUIText("UITaskPassLevelStarDesc", {level[0], level[1], progress});
    case ET_TalkNpc: {
      auto npc = data->GetNpcProperty(param);
      return GetUIText("uiTaskFind", {npc ? text(npc->name()) : ""});
    }
    default:
      // The key comes from the type's own name: ET_InstanceHeroPass asks for
      // UITaskEtInstanceHeroPass. A new type without a case above needs a text under such a key,
      // which gets the done count, the target and the quest's own target text in that order.
      return GetUIText("UITask" + Replace(EventType_Name(EventType{type}), "ET_", "Et"),
                       {std::to_string(done), std::to_string(target), text(task.quest_target())});
  }
}

// Two numbers in the row: a way, and where it leads.
void TaskScreen::OnTaskGo(const Data::Quest& task) {
  // For example, 4,2 takes way 4, a screen of the city, and calls OnClickGhostGod. A row with
  // fewer than two parts, or with a way not listed below, does nothing.
  const auto parts = Split(task.quest_extend1(), ',');
  if (parts.size() < 2) return;
  const int32 where = Ex::ParseInt(parts[1]);
  auto navigation = AdventureNavigationManager::Instance();
  switch (Ex::ParseInt(parts[0])) {
    case 1: {
      const bool isHard = task.complete_cond_type0() == Proto::CS::ET_InstanceHeroPass;  // others count in each world
      // The chapter is handed over before the navigation starts, as is the tower in case 3.
      StoryLevelScreen2::ShowChapterFromTask(where, isHard ? 2 : 1);
      return navigation->DoNaviAction(AdventureRaidType::Chapter);
    }
    case 2: return NpcCtrl::MoveToNPC(where, nullptr, true);
    case 3:
      // The tower is taken from the first condition, because the second number already names the
      // kind of raid.
      EndlessCloisterScreen::ChooseTower(task.complete_cond_param0());
      return navigation->DoNaviAction(AdventureRaidType{where});
    case 4: {
      auto city = GameUIRoots::Get<MainCityScreen>();
      if (!city)
        return Logger::Error(LoggerChannel::UI_CHANNEL, "A task leads to a screen of the city, which isn't open");
      if (where == 1) city->OnClickSkill();
      if (where == 2) city->OnClickGhostGod();
      if (where == 3) city->OnClickCompound();
    }
  }
}

void TaskScreen::OnTaskCommit(const Data::Quest& task) {
  constexpr int32 kToNpc = 2;
  // In this mode the quest isn't sent from here; the player is only led to the NPC. Every other
  // mode sends it at once.
  if (task.commit_mode_type() == kToNpc)
    NpcCtrl::MoveToNPC(task.commit_mode_val(), nullptr, true);
  else
    CClientSendMessage::SendQuestCommint(task.id());
}

// ---- What it brings: more for higher levels

static int32 Prize(int32 base, const std::string& formula) {
  // The formula is an amount for each level and a fixed extra. With a base of 100, level 20 and
  // 5;30 the prize is 100 + 20 * 5 + 30 = 230. With fewer than two parts the base stands alone.
  // RoleBaseInfo must be there once a formula is used.
  const auto parts = Split(formula, ';');
  if (parts.size() < 2) return base;
  return base + Store()->RoleBaseInfo->level() * Ex::ParseInt(parts[0]) + Ex::ParseInt(parts[1]);
}
int32 TaskScreen::GetQuestExpPrize(const Data::Quest& task) { return Prize(task.exp(), task.exp_formula()); }
int32 TaskScreen::GetQuestGoldPrize(const Data::Quest& task) { return Prize(task.gold(), task.gold_formula()); }
std::vector<std::pair<int32, int32>> TaskScreen::Prizes(const Data::Quest& task) {
  // Experience and gold are listed like items, under ids of their own, so one list can show them
  // all. The order is kept, and two slots with the same item stay two entries.
  std::vector<std::pair<int32, int32>> prizes{{task.item1_id(), task.item1_count()},
                                              {task.item2_id(), task.item2_count()},
                                              {kExperience, GetQuestExpPrize(task)},
                                              {kGold, GetQuestGoldPrize(task)}};
  // Drops empty item slots, whose id is 0, and anything that comes to nothing or less, such as
  // gold for a quest that gives none.
  std::erase_if(prizes, [](auto& prize) { return prize.first == 0 || prize.second <= 0; });
  return prizes;
}
