// What soul cores in the sockets of skills give to the role, and the yokes that bind some of them together.
#include <algorithm>
#include <cmath>

#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/entries/EntryMgr.h"
#include "battle/unit/FightForce.h"
#include "com/com_item.pb.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/data_yoke.pb.h"
#include "data/rows/Affixes.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "lang/Console.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"

namespace {

// Each soul core that sits in a skill, with its place.
template <class F>
void ForEachPlaced(F&& run) {
  // Places whose core isn't in the bag, or lacks its table row or its info, are skipped. The
  // callbacks therefore use sData and sInfo without checking them.
  auto store = Store();
  for (auto& [id, place] : store->SoulCoresOnSkills())
    if (auto core = store->SoulCoreBagitems().Or(id); core && core->sData && core->sInfo) run(*place, *core);
}

// What an entry is worth before upgrades: the top of the range for an attribute, the first
// parameter for a function. Other types and missing rows give 0, so only the added value counts
// for them.
int32 BaseValue(const Data::Entry& entry) {
  const auto type = static_cast<ENTRY_TYPE>(entry.entry_type());
  if (type == ENTRY_TYPE::ATTR_ENTRY) {
    auto row = DataManager::Instance()->GetAttributeEntryById(entry.entry_pram(), 1);
    return row ? row->pram_max() : 0;
  }
  auto row =
      type == ENTRY_TYPE::FUNC_ENTRY ? DataManager::Instance()->GetFunctionEntryById(entry.entry_pram()) : nullptr;
  return row ? row->variable_pram() : 0;
}

// A null owned means that the core doesn't have this skill.
struct Skill {
  int32 id, star;  // the star that unlocks it
  Shared<SoulCoreSkill> owned;
};
// The order matters: AddOneSoulcoreTest takes the first three as one group and the last three as
// another.
std::array<Skill, 6> SkillsOf(const SoulCoreItemVo& core) {
  const Data::Soulcore& row = *core.sData;
  const SoulCoreInfo& info = *core.sInfo;
  return {{{row.skill1_id(), row.skill1_star(), info.sk1},
           {row.skill2_id(), row.skill2_star(), info.sk2},
           {row.skill3_id(), row.skill3_star(), info.sk3},
           {row.skill4_id(), row.skill4_star(), info.sk4},
           {row.skill5_id(), row.skill5_star(), info.sk5},
           {row.skill6_id(), row.skill6_star(), info.sk6}}};
}

}  // namespace

// All affixes of cores and yokes come through here. It works out the value, then files the affix
// by how it takes effect: with its socket when it hangs on a skill, in the trigger list when it
// waits for an event, in the attribute sums, or in the list of effects that are always on.
// Whatever reaches the end also raises the battle level.
void EntryMgr::addOneEntryItem(int32 id, int32 valueAdd, double percent, int32 link, int32 position,
                               bool isFirstBaseEntry) {
  auto row = DataManager::Instance()->GetEntryById(id);
  if (!row) return;
  // Base attributes are scored further down by their value, not by the entry's fixed score.
  if (!isFirstBaseEntry) fightValue += static_cast<float>(row->entry_score());
  auto entry = MakeShared<EntryAttr>();
  entry->set_entry_id(id);
  entry->set_quailty(row->entry_quality());
  constexpr double kBlur = 0.001;  // of fractions, so that a whole value stays what it is
  // An addition of 20 to a base of 105 at 110 percent gives 137.5 and becomes 138, while 137.0005
  // stays 137.
  entry->set_val(static_cast<int32>(std::ceil((valueAdd + BaseValue(*row)) * percent / 100 - kBlur)));

  const auto trigger = static_cast<ENTRY_TRIGGER_TYPE>(row->trigger_event());
  if (trigger == ENTRY_TRIGGER_TYPE::ETT_USE_DEPEND_SKILL || trigger == ENTRY_TRIGGER_TYPE::ETT_DEPEND_SKILL_NONE ||
      trigger == ENTRY_TRIGGER_TYPE::ETT_USE_YOKE_SKILL) {
    // These affixes are found again by their place, so without one they can't be kept. The plain
    // yoke effects, which come with -1 for both, stop here if they depend on a skill.
    if (link < 0 || position < 0) return;
    Store()->DependSoulcoreEntry[link][position].push_back(MakeShared<EntryItem>(row, entry->val()));
  } else if (!IsAlwaysOn(*row)) {
    // Not always on, so it has to wait for its event and stays out of the attribute sums.
    TrggierEntryList_.push_back(entry);
  } else if (static_cast<ENTRY_TYPE>(row->entry_type()) == ENTRY_TYPE::ATTR_ENTRY) {
    auto attribute = DataManager::Instance()->GetAttributeEntryById(row->entry_pram(), 1);
    // Type 1 adds a plain amount and type 2 a percentage. They are summed apart, and other types
    // have no sum to go to.
    if (!attribute || (attribute->pram_type() != 1 && attribute->pram_type() != 2)) return;
    const int32 type = attribute->attribute_type();
    auto& sums = attribute->pram_type() == 1 ? DicBaseAttrEntry_ : DicPercentAttrEntry_;
    if (auto score = DataManager::Instance()->GetAttributeScoreInfo(type);
        score && isFirstBaseEntry && attribute->pram_type() == 1)
      fightValue += score->score() * static_cast<float>(entry->val());
    // Sums are kept by attribute. A first 30 and a later 20 make 50, but the later one returns
    // early, so the battle level rises only with the first affix of an attribute in each sum.
    const bool isNew = sums.Add(type, entry->val());
    if (!isNew) {
      sums[type] += entry->val();
      return;
    }
  } else {
    EnableTrggierEntry_.push_back(entry);
  }
  fightLevel += static_cast<float>(Ex::GetEntryBattleLevel(*entry));
}

// The value at 100 percent, worked out without touching the manager's sums or lists. The quality
// stays unset, and an unknown id gives null.
Shared<Proto::Com::EntryAttr> EntryMgr::GetSoulCoreEntryAttr(int32 entryId, int32 valueAdd) {
  auto row = DataManager::Instance()->GetEntryById(entryId);
  if (!row) return nullptr;
  auto entry = MakeShared<EntryAttr>();
  entry->set_entry_id(entryId);
  entry->set_val(valueAdd + BaseValue(*row));
  return entry;
}

int32 EntryMgr::CountSoulCoreType(int32 type) {
  int32 count = 0;
  // Type 0 counts the placed cores of all types.
  ForEachPlaced([&](auto&, auto& core) { count += type == 0 || core.sData->type() == type; });
  return count;
}

// ---- Attributes and skills

void EntryMgr::GetBaseSoulEntry() {
  // Percentage applied on top for cherished cores; 100 leaves their attributes as they are.
  const int32 cherished =
      Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::cherichSoulCoreAdd, ""), 100);
  ForEachPlaced([&](auto& place, auto& core) {
    auto tables = DataManager::Instance();
    const auto row = core.sData;
    const int32 steps = core.sInfo->ProgLv;
    // Without progress there is no row to ask for, and the attributes count at 100 percent.
    auto progress = steps > 0 ? tables->GetSoulcoreProgressConsum(core.sInfo->DataId, steps) : nullptr;
    auto star = tables->GetSoulcoreStarAdd(row->id(), core.sInfo->StarLv);
    // soulLevelUp raises the level of each placed core, so it must have its final value before
    // this runs.
    const int32 level = core.sInfo->Lv + soulLevelUp;
    const struct {
      int32 entry, add, percent;
    } attributes[] = {{row->attribute1_type(), SoulCoreUtils::GetSoulCoreAttrAdd_l(row, star, level),
                       progress ? progress->attribute1_ratio() : 100},
                      {row->attribute2_type(), SoulCoreUtils::GetSoulCoreAttrAdd_2(row, star, level),
                       progress ? progress->attribute2_ratio() : 100},
                      {row->attribute3_type(), SoulCoreUtils::GetSoulCoreAttrAdd_3(row, star, level),
                       progress ? progress->attribute3_ratio() : 100}};
    // The two percentages multiply: a progress ratio of 120 and a cherished 115 make 138. The last
    // argument marks these as base attributes, which are scored by value.
    for (auto& [entry, add, percent] : attributes)
      addOneEntryItem(entry, add, row->is_cherish() ? percent * cherished / 100.0 : percent, place.link_id,
                      place.pos_id, true);
  });
}

// Only those in the main sockets.
void EntryMgr::GetEntryInSoulcore() {
  ForEachPlaced([&](auto& place, auto& core) {
    // Cores at other indexes still give their base attributes and still count towards yokes.
    if (place.index != 0) return;
    // A skill must be owned and its star reached: with 3 stars, one that unlocks at 4 gives
    // nothing yet.
    for (auto& [id, star, owned] : SkillsOf(core))
      if (owned && core.sInfo->StarLv >= star) addOneSoulcoreSkill(id, owned->lv, place.link_id, place.pos_id);
  });
  // Outside the loop, because a yoke spans several cores and must be added only once.
  getSoulcoreYoke();
}

// Drops all affixes kept by socket, those of the real sockets included, but leaves sums, trigger
// lists and scores as they are. Without it, a further AddOneSoulcoreTest adds to what the last one
// left.
void EntryMgr::ResetTestSkill() { Store()->DependSoulcoreEntry.clear(); }

// Unlike GetEntryInSoulcore this asks neither for the core's stars nor for the main socket.
void EntryMgr::AddOneSoulcoreTest(const SoulCoreLinkInfo& place, const SoulCoreItemVo& core) {
  const auto skills = SkillsOf(core);
  // The fourth skill stands for the second group: once it has a level, all six are taken,
  // otherwise the first three.
  const size_t count = core.sInfo->sk4 && core.sInfo->sk4->lv > 0 ? skills.size() : 3;
  for (size_t i = 0; i < count; i++)
    if (auto& owned = skills[i].owned) addOneSoulcoreSkill(skills[i].id, owned->lv, place.link_id, place.pos_id);
}

// Upgrades count from level 2 on: with an upgrade of 5, level 4 adds 15 to the affix's base value
// and level 1 adds nothing. An unknown skill or an id of 0 gives nothing.
void EntryMgr::addOneSoulcoreSkill(int32 skillId, int32 skillLevel, int32 link, int32 position) {
  auto skill = skillId == 0 ? nullptr : DataManager::Instance()->GetSoulcoreSkillInfo(skillId, skillLevel);
  if (!skill) return;
  const auto entries = Split(skill->entry_id(), ';'), upgrades = Split(skill->skill_upgrade(), ';');
  for (size_t i = 0; i < entries.size(); i++) {
    // Upgrades pair with entries by position, and an entry beyond the end of the list has an
    // upgrade of 0. The test below asks whether there is a number at all, so a 0 isn't reported.
    const auto upgrade = i < upgrades.size() ? ParseNumber<int32>(upgrades[i]) : 0;
    if (!upgrade)
      Console::Error("Soul core skill " + std::to_string(skill->id()) +
                     " names an affix that doesn't exist: " + entries[i]);
    // An affix whose upgrade couldn't be read is still added, with its base value alone.
    addOneEntryItem(Ex::ParseInt(entries[i]), upgrade.value_or(0) * (skillLevel - 1), 100, link, position, false);
  }
}

// A socket's affixes that make its skill cheaper or quicker.
void EntryMgr::ProcessSoulcoreEntry(EntryItem& item, int32 link, int32 position) {
  // The way leads from the place to the skill leaf, from there to the skill for the role's job,
  // and from the affix to its function. A gap anywhere is logged and changes nothing.
  auto store = Store();
  const auto text = [](int32 number) { return std::to_string(number); };
  auto* positions = store->SkillLinkDic().Find(link);
  if (!positions) return Console::Error("There is no soul core link " + text(link));
  auto* leaf = positions->Find(position);
  if (!leaf) return Console::Error("There is no soul core position " + text(position));
  auto skill = DataManager::Instance()->GetSkillLeafById(*leaf, store->RoleJobId(), -1);
  if (!skill)
    return Console::Error("There is no skill for link " + text(link) + ", position " + text(position) + ", job " +
                          text(store->RoleJobId()));
  auto function = DataManager::Instance()->GetFunctionEntryById(item.EntryData->entry_pram());
  if (!function)
    return Console::Error("Affix " + text(item.EntryData->id()) +
                          " names a function that doesn't exist: " + text(item.EntryData->entry_pram()));
  const EntryAdd less = AmountOf(*function, item.entryAttr->val());
  const auto kind = static_cast<ENTRY_FUCTION_TYPE>(function->function_type());
  // Reductions add up by skill id, not by socket, so several affixes for one skill work together.
  // Other functions have no effect here.
  if (kind == ENTRY_FUCTION_TYPE::EFTSkillSpLess) soulSkillSpLess[skill->skill_id()] += less;
  if (kind == ENTRY_FUCTION_TYPE::EFTSkillCdLess) soulSkillCdLess[skill->skill_id()] += less;
}

// ---- Yokes

// Active when each member, or its cherished form, is in place. The weakest of them decides the level.
EntryMgr::YokeState EntryMgr::checkYokeActivedState(int32 yokeId) {
  // A copy, since the loop below strikes out the levels that the members can't reach.
  auto levels = DataManager::Instance()->GetSoulcoreYokeInfo(yokeId);  // by stars
  const auto members = DataManager::Instance()->GetSoulcoreListByYoke(yokeId);
  if (members.empty() || levels.empty()) return {};
  size_t placed = 0;
  for (auto& member : members) {
    Shared<SoulCoreInfo> found;
    ForEachPlaced([&](auto&, auto& core) {
      const int32 id = core.sInfo->DataId;
      // The first match in placement order counts, even if another copy has more stars.
      if (!found && (id == member->id() || id == member->cherish_id())) found = core.sInfo;
    });
    if (!found) continue;
    // With levels for 1, 3 and 5 stars and members at 5 and 3, those for 1 and 3 remain and the
    // last one applies. This relies on the levels being in ascending order.
    std::erase_if(levels, [&](auto& level) { return level->effect_star() > found->StarLv; });
    if (levels.empty()) return {};
    placed++;
  }
  // With members missing, the row still tells the level that those in place would allow, but the
  // yoke isn't active.
  return {placed >= members.size(), levels.back()};
}

void EntryMgr::getSoulcoreYoke() {
  std::vector<int32> seen;
  ForEachPlaced([&](auto&, auto& core) {
    const int32 id = core.sData->yoke_id();
    // Cores of one yoke all lead here, and its effects may be added only once. An id below 1 means
    // no yoke.
    if (id < 1 || Has(seen, id)) return;
    seen.push_back(id);
    const auto [isActive, row] = checkYokeActivedState(id);
    if (!isActive) return;
    // These effects belong to no socket, hence the -1 for link and position.
    for (int32 entry : CommonUtil::ParseToArray<int32>(row->effect(), ','))
      addOneEntryItem(entry, 0, 100, -1, -1, false);
    if (row->active_effect().empty()) return;
    // Active effects can depend on a skill, so they get a place: YokePos as the link and the
    // yoke's id as the position, which keeps yokes apart from one another.
    for (int32 entry : CommonUtil::ParseToArray<int32>(row->active_effect(), ','))
      addOneEntryItem(entry, 0, 100, EntryControl::YokePos, id, false);
  });
}
