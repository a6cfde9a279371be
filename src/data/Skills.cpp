/*
 * Keeps the rows of skills and damage for level 1, and lays the changes of the skill tree over
 * them without touching the tables. The Update methods copy a row into a run map on its first
 * change and alter the copy; the check methods then prefer the copy to the table's row. Lookups by
 * id read the level 1 maps directly, so loadSkillHurtData and loadSkillUpgradeData have to run
 * before them. Changes are added and taken back as differences, so a leaf must be switched off
 * with the same level it was switched on with, or the run maps cleared and filled anew.
 */
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_skill_open.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_tree_upgrade.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "net/NetDataMgr.h"

// ---- Rows of level 1, by id

void DataManager::loadSkillHurtData() {
  if (!_skillHurtDatas.empty()) return;
  for (auto row : skillHurtLoad())
    if (row->skill_level() == 1 && !_skillHurtDatas.Add(row->id(), row))
      Logger::Error(LoggerChannel::LOADING_CHANNEL, "Two skill hurts share id and level: " + std::to_string(row->id()) +
                                                        ", " + std::to_string(row->skill_level()));
}

// Fills two maps in one pass: the level 1 rows by id, and the damage ids that belong to each
// skill.
void DataManager::loadSkillUpgradeData() {
  if (!_skillUpgradeDatas.empty()) return;
  SkillHurtIDSet.clear();
  for (auto row : skillUpgradeLoad()) {
    if (row->level() != 1) continue;
    _skillUpgradeDatas.Add(row->id(), row);
    // The entry is made before the check for an empty text, so a skill without damage is still in
    // the set, with an empty list.
    std::vector<int32>& hurts = SkillHurtIDSet[row->id()];
    if (row->skillhurt_id().empty()) continue;
    // Each part is judged on its own, and a bad one is reported and left out while the rest are
    // kept. "11,12,11" gives 11 and 12, and "11,x,12" gives the same with one error.
    for (auto& part : Split(row->skillhurt_id(), ',')) {
      auto hurt = ParseNumber<int32>(part);
      if (part.empty())
        Console::Error("Skill " + std::to_string(row->id()) + " has bad hurt ids");
      else if (!hurt)
        Console::Error("Not a whole number: " + part);
      else if (!Has(hurts, *hurt))
        hurts.push_back(*hurt);
    }
  }
}

const Map<int32, Ptr<Data::SkillHurt>>& DataManager::skillHurtDatas() {
  loadSkillHurtData();
  return _skillHurtDatas;
}
const Map<int32, Ptr<Data::SkillUpgrade>>& DataManager::SkillUpgradeDatas() {
  loadSkillUpgradeData();
  return _skillUpgradeDatas;
}
// Loads on first use, from a table of its own. Changes of the skill tree aren't laid over these
// rows.
const Map<int32, Ptr<Data::SkillUpgrade>>& DataManager::SkillUpgradeDatas_hammer() {
  if (_skillUpgradeDatas_hammer.empty())
    for (auto row : skillUpgradeHammerLoad())
      if (row->level() == 1) _skillUpgradeDatas_hammer.Add(row->id(), row);
  return _skillUpgradeDatas_hammer;
}

// ---- Damage

Ptr<Data::SkillHurt> DataManager::getSkillHurtOrigin(int32 hurtId) { return _skillHurtDatas.Or(hurtId); }
// Gives the changed copy if the run map has one, and the row itself if not.
Ptr<Data::SkillHurt> DataManager::checkHurtDatasRun(Ptr<Data::SkillHurt> row) {
  return row ? _skillHurtDatasRun.Or(row->id(), row) : nullptr;
}
// The row is the same for every skillLevel, because the map holds level 1 rows and growth comes
// from the changes in the run map.
Ptr<Data::SkillHurt> DataManager::GetSkillHurt(int32 hurtId, int32 skillLevel) {
  return checkHurtDatasRun(getSkillHurtOrigin(hurtId));
}

// ---- Skills

Ptr<Data::SkillUpgrade> DataManager::GetSkillUpgradeOrigin(int32 skillId) {
  return skillId ? _skillUpgradeDatas.Or(skillId) : nullptr;
}

namespace {

// The percentage goes first, then the fixed amount. percentAdd is a fraction: a value of 10000
// with percentAdd 0.25 and fixAdd 500 gives 7500 - 500 = 7000.
int32 Reduced(int32 value, const EntryAdd& less) {
  return ToInt((1 - less.percentAdd) * static_cast<float>(value) - static_cast<float>(less.fixAdd));
}

}  // namespace

// Builds the skill that callers see: table row, then the skill tree's changes, then the soul
// cores' reductions.
Shared<Data::SkillUpgrade> DataManager::checkUpgradeDatasRun(Ptr<Data::SkillUpgrade> row) {
  if (!row) return nullptr;
  // A new object is made on each call. If the reductions were written to the shared copy, every
  // further read would reduce the values again.
  auto skill = MakeShared<Data::SkillUpgrade>(*_skillUpgradeDatasRun.Or(row->id(), row));
  auto store = Store();
  // The cooldown never ends below 200 here: 300 with percentAdd 0.5 comes to 150 and is raised to
  // 200. Without an entry for the skill the floor isn't applied. The sp cost below has its floor
  // at 0.
  if (auto* less = store->SoulSkillCdLess().Find(row->id())) skill->set_cd(std::max(Reduced(skill->cd(), *less), 200));
  if (auto* less = store->SoulSkillSpLess().Find(row->id()))
    skill->set_sp_expend(std::max(Reduced(skill->sp_expend(), *less), 0));
  return skill;
}

Shared<Data::SkillUpgrade> DataManager::GetSkillUpgrade(int32 skillId, int32 level) {
  return checkUpgradeDatasRun(GetSkillUpgradeOrigin(skillId));
}
// Finds a skill by job and type instead of by id. The table holds rows of several levels, so a hit
// must also be a row of the level 1 map.
Shared<Data::SkillUpgrade> DataManager::GetSkillUpgrade(int32 roleId, int32 jobSign, int32 skillType, int32 level) {
  Ptr<Data::SkillUpgrade> found;
  auto take = [&](Ptr<Data::SkillUpgrade> row) {
    // Compares the row itself and not just its id, since rows of higher levels share the id. While
    // the map isn't loaded, nothing matches.
    if (_skillUpgradeDatas.Or(row->id()) == row) found = row;
    // Ends the search at the first hit.
    return !found;
  };
  skillUpgradeLoad.Find<&Data::SkillUpgrade::job, &Data::SkillUpgrade::skill_type>(take, MappedJob(roleId, jobSign),
                                                                                   skillType);
  return checkUpgradeDatasRun(found);
}
// Like the search by type, but roleId is compared with the job column directly, without MappedJob,
// and skill_index must match as well.
Shared<Data::SkillUpgrade> DataManager::GetSkillUpgradeBySkillIndex(int32 roleId, int32 skillType, int32 skillIndex) {
  Ptr<Data::SkillUpgrade> found;
  auto take = [&](Ptr<Data::SkillUpgrade> row) {
    if (row->skill_index() == skillIndex && _skillUpgradeDatas.Or(row->id()) == row) found = row;
    return !found;
  };
  skillUpgradeLoad.Find<&Data::SkillUpgrade::job, &Data::SkillUpgrade::skill_type>(take, roleId, skillType);
  return checkUpgradeDatasRun(found);
}
// The list has one skill or none, since the map holds a single row per id.
std::vector<Shared<Data::SkillUpgrade>> DataManager::GetSkillUpgradesById(int32 skillId) {
  std::vector<Shared<Data::SkillUpgrade>> skills;
  if (auto skill = checkUpgradeDatasRun(_skillUpgradeDatas.Or(skillId))) skills.push_back(skill);
  return skills;
}

// Ids from 2000 on stay as they are and lower ones move up by 3000, so 1500 becomes 4500. The
// result comes from the ordinary skills with their changes, not from the hammer table.
Shared<Data::SkillUpgrade> DataManager::GetSkillUpgradeOrigin_hammer(Ptr<Data::SkillUpgrade> skill) {
  if (!skill) return nullptr;
  return GetSkillUpgrade(skill->id() >= 2000 ? skill->id() : skill->id() + 3000, -1);
}
Ptr<Data::SkillUpgrade> DataManager::GetSkillUpgradeOrigin_hammerById(int32 id) {
  return SkillUpgradeDatas_hammer().Or(id);
}

// An unknown skill is logged and gives an empty name. A changed copy goes before the table's row.
std::string DataManager::GetSkillIconByID(int32 skillId) {
  auto row = _skillUpgradeDatas.Or(skillId);
  if (!row) Logger::Log(LoggerChannel::UI_CHANNEL, "There is no icon for skill " + std::to_string(skillId));
  return row ? _skillUpgradeDatasRun.Or(skillId, row)->skill_icon() : "";
}

std::vector<int32> DataManager::GetSkillHurtIdsBySKillId(int32 skillId) { return SkillHurtIDSet.Or(skillId); }
// Searches the damage lists of the skills one by one, so the cost grows with their number. If
// several skills share the damage id, the first in the map's order is given; 0 means none.
int32 DataManager::GetGetSkillUpgradeBySkillHurtId(int32 hurtId) {
  for (auto& skill : SkillHurtIDSet)
    if (Has(skill.value, hurtId)) return skill.key;
  return 0;
}

// ---- Stages of the skill tree

Ptr<Data::SkillTreeHurt> DataManager::GetSkillTreeHurt(int32 id, int32 level) {
  Ptr<Data::SkillTreeHurt> stage;
  auto take = [&](Ptr<Data::SkillTreeHurt> row) {
    if (row->skill_stagemin() <= level || row->skill_stagemax() < level) stage = row;
    return true;
  };
  _skillLeafHurts.Find<&Data::SkillTreeHurt::id>(take, id);
  return stage;
}
Ptr<Data::SkillTreeUpgrade> DataManager::GetSkillTreeUpgrade(int32 id, int32 level) {
  Ptr<Data::SkillTreeUpgrade> stage;
  auto take = [&](Ptr<Data::SkillTreeUpgrade> row) {
    if (row->skill_stagemin() <= level || row->skill_stagemax() < level) stage = row;
    return !stage;
  };
  _skillLeafUpgrades.Find<&Data::SkillTreeUpgrade::id>(take, id);
  return stage;
}

// ---- What the skill tree changes

namespace {

// Give must not return, because the next line reads the number without a check.
// UpdateSkillHurtData and UpdateSkillUpgateData do this work inside Guard.
int32 Number(const std::string& text) {
  auto number = ParseNumber<int32>(text);
  if (!number) Give("not a number: " + text);
  return *number;
}

// "101,5|102,7" and the change "102,3" give "101,5|102,10". Buffs that aren't in the list stay out.
std::string MergeBuffs(const std::string& buffs, const std::string& changes, int32 sign) {
  auto entries = Split(buffs, '|');
  // A change that isn't a pair ends the merging, and what was merged before it stays.
  for (auto& text : Split(changes, '|')) {
    auto change = Split(text, ',');
    if (change.size() != 2) break;
    for (auto& entry : entries) {
      auto buff = Split(entry, ',');
      // A malformed entry ends the search for this change, so a matching buff behind it isn't
      // reached.
      if (buff.size() != 2) break;
      if (Number(buff[0]) != Number(change[0])) continue;
      // Sign -1 takes back what 1 added: "102,10" with the change "102,3" becomes "102,7". Only
      // the first entry with this id is altered.
      entry = buff[0] + "," + std::to_string(Number(buff[1]) + Number(change[1]) * sign);
      break;
    }
  }
  return Join(entries, "|");
}

// "a1,a2,a3" and the change "#,b2" give "a1,b2".
std::string MergeActions(const std::string& actions, const std::string& changes) {
  const auto origin = Split(actions, ',');
  const auto entries = Split(changes, ',');
  std::string merged;
  // The change decides the length, so original actions beyond its last entry are dropped.
  for (size_t i = 0; i < entries.size(); i++) {
    // A "#" with no original action in its place adds nothing: "a1" with "#,#,b3" gives "a1,b3".
    if (entries[i] == "#" && i >= origin.size()) continue;
    if (!merged.empty()) merged += ",";
    merged += entries[i] == "#" ? origin[i] : entries[i];
  }
  return merged;
}

// The map given here owns the copy. After a run map is cleared, the next change reuses the same
// object and overwrites it with the table's values, so pointers handed out earlier stay valid but
// see the new contents.
template <class Row>
Ptr<Row> Copy(Map<int32, Shared<Row>>& copies, Ptr<Row> origin) {
  Shared<Row>& copy = copies[origin->id()];
  if (!copy) copy = MakeShared<Row>();
  *copy = *origin;
  return copy.Get();
}

}  // namespace

// Level 1 is the base and adds nothing: "5" gives 0 at level 1 and 15 at level 4.
int32 DataManager::GetRealHurtNum(const std::string& value, int32 skillLevel) {
  return Ex::ParseInt(value) * (skillLevel - 1);
}

// Drops the changes but keeps the copies in hurtCopies for reuse. Leaves that are still active
// have to be applied again afterwards.
void DataManager::ClearUpdatedSkillHurtData() { _skillHurtDatasRun.clear(); }
void DataManager::ClearUpdatedSkillUpgateData() { _skillUpgradeDatasRun.clear(); }

// One leaf can change several damage rows. The values come from the first row with this id, and
// leafLevel scales them.
void DataManager::UpdateSkillHurtData(int32 id, bool active, int32 leafLevel) {
  auto change = _skillLeafHurts.First<&Data::SkillTreeHurt::id>(id);
  if (!change) return;
  Guard("skill tree", [&] {
    for (auto& hurt : Split(change->hurt_id(), ',')) updateOneSkillHurtData(Number(hurt), change, active, leafLevel);
  });
}

void DataManager::updateOneSkillHurtData(int32 hurtId, Ptr<Data::SkillTreeHurt> change, bool active, int32 leafLevel) {
  // The row is copied once, so changes of several leaves add up in the same copy. A damage id
  // without a level 1 row is ignored.
  if (!_skillHurtDatasRun.contains(hurtId)) {
    auto origin = getSkillHurtOrigin(hurtId);
    if (!origin) return;
    _skillHurtDatasRun[hurtId] = Copy(hurtCopies, origin);
  }
  auto hurt = _skillHurtDatasRun.at(hurtId);
  const int32 sign = active ? 1 : -1;
  // Switching a leaf on at level 4 with "5" adds 15, and switching it off at level 4 takes 15
  // away. At another level a remainder would stay, and switching it on twice adds it twice.
  const int32 value = sign * GetRealHurtNum(change->para_value(), leafLevel);
  switch (change->para_type()) {
    case 1: hurt->set_skill_ratio(hurt->skill_ratio() + value); break;
    case 6: hurt->set_extra_damage(hurt->extra_damage() + value); break;
    case 11: hurt->set_extra_pecent_damage(hurt->extra_pecent_damage() + value); break;
    // Buffs take their amounts straight from the text, so the leaf's level doesn't scale them.
    case 12: hurt->set_buff_add(MergeBuffs(hurt->buff_add(), change->para_value(), sign)); break;
    case 13: hurt->set_anger_add(hurt->anger_add() + value); break;
  }
}

void DataManager::UpdateSkillUpgateData(int32 id, bool active, int32 leafLevel) {
  auto change = _skillLeafUpgrades.First<&Data::SkillTreeUpgrade::id>(id);
  auto origin = change ? GetSkillUpgradeOrigin(change->skill_id()) : nullptr;
  if (!origin) return;
  if (!_skillUpgradeDatasRun.contains(origin->id())) _skillUpgradeDatasRun[origin->id()] = Copy(upgradeCopies, origin);
  auto skill = _skillUpgradeDatasRun.at(origin->id());

  const std::string& text = change->para_value();
  const int32 sign = active ? 1 : -1;
  // Used for the numeric changes; those of actions and buffs work on the text itself.
  const int32 value = sign * GetRealHurtNum(text, leafLevel);
  switch (change->para_type()) {
    case 1: skill->set_cd(skill->cd() + value); break;
    case 2: skill->set_sp_expend(skill->sp_expend() + value); break;
    // Actions are rebuilt from the table's row, not from the copy. The latest active change
    // therefore replaces earlier ones, and switching one off brings back the table's actions.
    case 3:
    case 6: skill->set_actions(active ? MergeActions(origin->actions(), text) : origin->actions()); break;
    // The whole text is replaced here, so a "#" has no special meaning, unlike in the cases that
    // use MergeActions.
    case 4: skill->set_actions_ice(active ? text : origin->actions_ice()); break;
    case 5:
      skill->set_actions_fire(active ? MergeActions(origin->actions_fire(), text) : origin->actions_fire());
      break;
    case 7: skill->set_actions_eletric(active ? text : origin->actions_eletric()); break;
    case 8: Guard("skill tree", [&] { skill->set_buff_add(MergeBuffs(skill->buff_add(), text, sign)); }); break;
  }
}

// ---- Unlocking

void DataManager::UpdateSkillOpenData(int32 id, bool active) {
  if (!_skillOpenDataRun.contains(id)) {
    auto row = getSkillOpenOrigin(id);
    if (!row) return;
    Copy(_skillOpenDataRun, row);
  }
  _skillOpenDataRun.at(id)->set_level(active ? 0 : -1);
}

Ptr<Data::SkillOpen> DataManager::getSkillOpenOrigin(int32 id) {
  return _skillOpenList.First<&Data::SkillOpen::id>(id);
}
Ptr<Data::SkillOpen> DataManager::checkSkillOpenDatasRun(Ptr<Data::SkillOpen> row) {
  if (!row) return nullptr;
  auto* copy = _skillOpenDataRun.Find(row->id());
  return copy ? copy->Get() : row.Get();
}
// Sees the level set by UpdateSkillOpenData. The methods below read the table's row instead.
Ptr<Data::SkillOpen> DataManager::GetSkillOpen(int32 id) { return checkSkillOpenDatasRun(getSkillOpenOrigin(id)); }

// 0 means that no level is asked for, which is also the answer without a row and in debug mode.
int32 DataManager::GetSkillOpenLvByID(int32 id) {
  auto row = getSkillOpenOrigin(id);
  return row && !CheckDebugModel() ? row->level() : 0;
}
// Gives the second number of story_level, so "2,305" gives 305. A text with fewer than two parts
// gives 0.
int32 DataManager::GetSkillOpenStoryLvByID(int32 id) {
  auto row = getSkillOpenOrigin(id);
  if (!row || CheckDebugModel()) return 0;
  auto parts = Split(row->story_level(), ',');
  return parts.size() < 2 ? 0 : Ex::ParseInt(parts[1]);
}

// A skill without a row is open, and a negative level keeps it closed before the story condition
// is read.
bool DataManager::IsSkillOpen(int32 id) {
  auto row = getSkillOpenOrigin(id);
  if (!row) return true;
  if (row->level() < 0) return false;
  auto parts = Split(row->story_level(), ',');
  if (parts.size() != 2) return true;
  auto difficulty = ParseNumber<int32>(parts[0]);
  auto instance = ParseNumber<int32>(parts[1]);
  // Wrong numbers are reported and leave the skill open, so a mistake in the table doesn't lock
  // players out.
  if (!difficulty || !instance) {
    Console::Error("A skill's unlocking is misconfigured: " + std::to_string(id));
    return true;
  }
  auto store = Store();
  auto& guides = store->InitGuideInfo;
  // An instance listed in InitGuideInfo opens the skill at once, without regard to the role's
  // level or to whether the instance was passed.
  if (Has(guides, *instance)) return true;
  return store->RoleBaseInfo->level() >= row->level() && store->IsInstancePass(*instance, *difficulty);
}
