/*
 * Answers questions about the skill tree: which leaf a job and style has, which leaf a soul core
 * puts in its place, how skills link, and what a raise of a leaf costs. Lookups of a single row
 * give null when nothing matches, and the caller has to check for that. Costs and limits go
 * through StageAt, which reads the kind of a leaf and fetches its row from the skill stages or the
 * damage stages. CheckSkillTreeCanUp joins these rows with the player's job, level and bag from
 * Store, so the player's data must be there before it is called.
 */
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/TableEnums.h"
#include "data/data_god_Skill_default.pb.h"
#include "data/data_god_equip_default.pb.h"
#include "data/data_imprint_exp.pb.h"
#include "data/data_imprint_odds.pb.h"
#include "data/data_imprint_upgrade.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_chain.pb.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_link.pb.h"
#include "data/data_skill_link_group.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_change.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_tree_hurt_des.pb.h"
#include "data/data_skill_tree_upgrade.pb.h"
#include "net/NetDataMgr.h"

// ---- Leaves

const Rows<Data::SkillTree>& DataManager::GetSkillTree() { return _skillLeafs(); }
Ptr<Data::SkillTree> DataManager::GetSkillTreeID(int32 id) { return _skillLeafs.First<&Data::SkillTree::id>(id); }
Rows<Data::SkillTree> DataManager::GetSkillTreeByJob(int32 jobId) {
  return _skillLeafs.All<&Data::SkillTree::job>(jobId);
}
// The arguments go to the columns by position: roleId is compared with job, and jobId with
// job_sign.
Ptr<Data::SkillTree> DataManager::GetSkillLeafByType(int32 roleId, int32 jobId, int32 skillTab) {
  return _skillLeafs.First<&Data::SkillTree::job, &Data::SkillTree::job_sign, &Data::SkillTree::skill_tab>(
      roleId, jobId, skillTab);
}

// Several rows can share a leaf id and a job and differ in style. A row fits if its job_sign is
// the wanted one or kEveryStyle. Leaf id 0 stands for no leaf and gives null without a search.
Ptr<Data::SkillTree> DataManager::GetSkillLeafById(int32 leafId, int32 job, int32 jobSign) {
  if (leafId == 0) return nullptr;
  // -1 asks for the style that the player has now, so the result for the same leaf can change when
  // the style does.
  if (jobSign == -1) jobSign = Store()->JobSkillType();
  Ptr<Data::SkillTree> leaf;
  // The search goes on after a match, so the last fitting row in table order wins, be it of the
  // wanted style or of every style.
  auto take = [&](Ptr<Data::SkillTree> row) {
    if (row->job_sign() == jobSign || row->job_sign() == kEveryStyle) leaf = row;
    return true;
  };
  _skillLeafs.Find<&Data::SkillTree::leaf_id, &Data::SkillTree::job>(take, leafId, job);
  return leaf;
}

// Collects the leaves that depend on the style. A leaf with one row for each of two styles is
// listed once, and rows for every style are left out, as they stay the same when the style
// changes.
std::vector<int32> DataManager::GetSkillLeafidCanChange(int32 jobId) {
  std::vector<int32> leaves;
  for (auto row : GetSkillTreeByJob(jobId))
    if (row->job_sign() != kEveryStyle && !Has(leaves, row->leaf_id())) leaves.push_back(row->leaf_id());
  return leaves;
}
Ptr<Data::SkillTreeHurtDes> DataManager::GetSkillTreeHurtDes(const std::string& name) {
  return _skillLeafHurtDess.First<&Data::SkillTreeHurtDes::name>(name);
}

// ---- Leaves that a soul core puts in place of others

Ptr<Data::SkillTreeChange> DataManager::GetSkillTreeChangeByOnlyId(int32 id, int32 job, int32 jobSign) {
  using Row = Data::SkillTreeChange;
  return _skillLeafsChange.First<&Row::id, &Row::job, &Row::job_sign>(id, job, jobSign);
}
// Gives a new object that the caller owns, so changing it leaves the table alone. The change must
// not be null; GetSkillTreeByOnlyId checks that first.
Shared<Data::SkillTree> DataManager::SetSkillTreeChangeToSkilltree(Ptr<Data::SkillTreeChange> change) {
  auto leaf = MakeShared<Data::SkillTree>();
  // The bytes of one message are read as the other, which works as long as field numbers and types
  // agree. A field added to one message must be added to the other under the same number.
  leaf->ParseFromString(change->SerializeAsString());  // both have the same fields
  return leaf;
}
Shared<Data::SkillTree> DataManager::GetSkillTreeByOnlyId(int32 id, int32 job, int32 jobSign) {
  auto change = GetSkillTreeChangeByOnlyId(id, job, jobSign);
  return change ? SetSkillTreeChangeToSkilltree(change) : nullptr;
}
// Goes in two steps: the soul core's row for the old leaf names the new one, then that id is
// looked up among the changed leaves. The first step needs the mapped job, the second takes roleId
// and jobSign as they are.
Shared<Data::SkillTree> DataManager::GetSwitchLeafIDByOldLeafID(int32 soulCoreId, int32 roleId, int32 jobSign,
                                                                int32 leafId, int32 starLevel) {
  auto row = GetSkillHunByOldId(soulCoreId, MappedJob(roleId, jobSign), leafId);
  // The star level must reach the row's unlock value: with unlock 3, star level 2 gives null and 3
  // gives the new leaf.
  if (!row || starLevel < row->unlock()) return nullptr;
  return GetSkillTreeByOnlyId(row->switch_only_id(), roleId, jobSign);
}

// Compares jobId with the table as it stands, so a caller with a role and a style must put them
// through MappedJob first. GetSkillHunBySwitchId does that itself.
Ptr<Data::SkillHun> DataManager::GetSkillHunByOldId(int32 soulCoreId, int32 jobId, int32 onlyId) {
  using Row = Data::SkillHun;
  return _skillhun.First<&Row::soulcore_id, &Row::job, &Row::only_id>(soulCoreId, jobId, onlyId);
}
Ptr<Data::SkillHun> DataManager::GetSkillHunByOldSkillId(int32 soulCoreId, int32 jobId, int32 skillId) {
  using Row = Data::SkillHun;
  return _skillhun.First<&Row::soulcore_id, &Row::job, &Row::skill_id>(soulCoreId, jobId, skillId);
}
Ptr<Data::SkillHun> DataManager::GetSkillHunByJob(int32 soulCoreId, int32 jobId) {
  return _skillhun.First<&Data::SkillHun::soulcore_id, &Data::SkillHun::job>(soulCoreId, jobId);
}
Rows<Data::SkillHun> DataManager::GetSkillHunsByJob(int32 soulCoreId, int32 jobId) {
  return _skillhun.All<&Data::SkillHun::soulcore_id, &Data::SkillHun::job>(soulCoreId, jobId);
}
Ptr<Data::SkillHun> DataManager::GetSkillHunBySwitchId(int32 soulCoreId, int32 roleId, int32 jobSign,
                                                       int32 switchOnlyId) {
  using Row = Data::SkillHun;
  return _skillhun.First<&Row::soulcore_id, &Row::job, &Row::switch_only_id>(soulCoreId, MappedJob(roleId, jobSign),
                                                                             switchOnlyId);
}

// Gathers one row per leaf for a soul core, from the rows of jobId and from those of the other
// jobs that the role can change to.
Rows<Data::SkillHun> DataManager::GetSkillHunsByRole(int32 soulCoreId, int32 roleId, int32 jobId) {
  std::vector<int32> otherJobs;
  for (auto row : _jobChangeDatas.All<&Data::JobChange::id>(roleId))
    if (row->other_job_id() != jobId) otherJobs.push_back(row->other_job_id());

  // Keyed by leaf id, so that a leaf known to several jobs appears once in the result.
  Map<int32, Ptr<Data::SkillHun>> byLeaf;
  const auto rows = _skillhun.All<&Data::SkillHun::soulcore_id>(soulCoreId);
  // Rows of the given job are entered before those of the other jobs. Keep the two passes apart
  // and in this order: when both have a row for a leaf, the order of adding decides which one
  // stays.
  for (auto row : rows)
    if (row->job() == jobId) byLeaf.Add(row->leaf_id(), row);
  for (auto row : rows)
    if (Has(otherJobs, row->job())) byLeaf.Add(row->leaf_id(), row);

  Rows<Data::SkillHun> skills;
  for (auto& leaf : byLeaf) skills.push_back(leaf.value);
  return skills;
}

// ---- Links, chains, combos

Ptr<Data::SkillLink> DataManager::GetSkillLink(int32 roleId, int32 jobSign, int32 statusId) {
  return _skillLinks.First<&Data::SkillLink::roleid, &Data::SkillLink::statusid>(MappedJob(roleId, jobSign), statusId);
}
// Gives the skills of a link group in the order of their positions. The filter and the sort work
// on the list fetched here.
Rows<Data::SkillLinkGroup> DataManager::GetSkillLinkGroup(int32 roleId, int32 jobSign, int32 linkGroup) {
  auto members = _skillLinkGroups.All<&Data::SkillLinkGroup::linkgroup, &Data::SkillLinkGroup::jobid>(
      linkGroup, MappedJob(roleId, jobSign));
  // A row with skill id 0 is a position without a skill, and callers would otherwise get an entry
  // that leads to no skill.
  std::erase_if(members, [](auto row) { return row->skillid() == 0; });
  Sort(members, [](auto a, auto b) { return a->skillposindex() < b->skillposindex(); });
  return members;
}

Ptr<Data::SkillChain> DataManager::GetSkillChain(int32 skillPos, int32 skillLink) {
  return _skillChainList.First<&Data::SkillChain::id, &Data::SkillChain::skillchain_type>(skillPos, skillLink);
}
const Rows<Data::SkillChain>& DataManager::GetSkillChain() { return _skillChainList(); }
// A position without a row counts as closed. Otherwise the role's level has to reach unlock_level,
// and an equal level is enough.
bool DataManager::GetSkillPosState(int32 skillPos, int32 skillLink) {
  auto row = GetSkillChain(skillPos, skillLink);
  return row && Store()->RoleBaseInfo->level() >= row->unlock_level();
}

Ptr<Data::SkillCombo> DataManager::GetSkillComboById(int32 id) {
  return _skillComboDatas.First<&Data::SkillCombo::id>(id);
}
Rows<Data::SkillCombo> DataManager::GetSkillCombosByTriggerType(int32 jobId, int32 triggerType, int32 jobSkillType) {
  return _skillComboDatas.All<&Data::SkillCombo::job, &Data::SkillCombo::trigger_type>(MappedJob(jobId, jobSkillType),
                                                                                       triggerType);
}

// ---- Imprints and presets

Ptr<Data::ImprintUpgrade> DataManager::GetImprintUpgrade(int32 id, int32 level) {
  return _imprintUpgradeDatas.First<&Data::ImprintUpgrade::id, &Data::ImprintUpgrade::level>(id, level);
}
Ptr<Data::ImprintExp> DataManager::GetImprintExp(int32 id, int32 level) {
  return _imprintExpList.First<&Data::ImprintExp::id, &Data::ImprintExp::imprint_level>(id, level);
}
// Takes the last row whose id doesn't exceed the progress. With rows 0, 10 and 20, a progress of
// 15 gives the text of row 10. This relies on rows that rise by id.
std::string DataManager::GetImprintUpgradeText(int32 progress) {
  Ptr<Data::ImprintOdds> reached;
  // The first row is taken whatever its id, so a progress below every id still gets a text. An
  // empty table gives an empty string.
  for (auto row : _imprintOddList())
    if (!reached || row->id() <= progress) reached = row;
  return reached ? GetLanguageText(reached->des()) : "";
}

Ptr<Data::GodEquipDefault> DataManager::GetGodEquipDefault(int32 id, int32 roleId) {
  return godEquipDefaultList.First<&Data::GodEquipDefault::id, &Data::GodEquipDefault::role_id>(id, roleId);
}
Ptr<Data::GodEquipDefault> DataManager::GetGodEquipDefaultByJob(int32 roleId, int32 jobId) {
  return godEquipDefaultList.First<&Data::GodEquipDefault::role_id, &Data::GodEquipDefault::job_id>(roleId, jobId);
}
Ptr<Data::GodSkillDefault> DataManager::GetGodSkillDefault(int32 id, int32 roleId) {
  return godSkillDefaultList.First<&Data::GodSkillDefault::id, &Data::GodSkillDefault::role_id>(id, roleId);
}
Ptr<Data::GodSkillDefault> DataManager::GetGodSkillDefaultByJob(int32 roleId, int32 jobId) {
  return godSkillDefaultList.First<&Data::GodSkillDefault::role_id, &Data::GodSkillDefault::job_id>(roleId, jobId);
}
Ptr<Data::GodSkillDefault> DataManager::GetGodSkillDefaultByJob(int32 jobId) {
  return godSkillDefaultList.First<&Data::GodSkillDefault::job_id>(jobId);
}

// ---- Raising a leaf

namespace {

// The stage of the change that a leaf makes: of a skill's row, of damage rows, or of neither.
struct Stage {
  // Tells a missing row from a row whose numbers are all zero. CheckSkillTreeCanUp refuses the
  // former, while cost lookups read both as free.
  bool isThere = false;
  int32 unlockItem = 0, unlockCount = 0;
  int32 everyLevel = 0, everyLevelLimitUp = 0;
};

// Works for both stage tables, because their rows have the same names for cost and limit fields.
template <class Row>
Stage StageOf(Ptr<Row> row) {
  if (!row) return {};
  return {true, row->unlock_item(), row->unlock_count(), row->every_level(), row->every_levellimitup()};
}

bool ChangesSkill(const Data::SkillTree& leaf) { return leaf.func_type() == "1"; }
bool ChangesDamage(const Data::SkillTree& leaf) { return leaf.func_type() == "2"; }

// The first number of func_para is the id of the stage rows: "301,2" leads to id 301. A leaf of
// neither kind gets an empty stage, which costs nothing.
Stage StageAt(const Data::SkillTree& leaf, int32 level) {
  auto data = DataManager::Instance();
  const int32 id = Ex::ParseInt(Split(leaf.func_para(), ',')[0]);
  if (ChangesSkill(leaf)) return StageOf(data->GetSkillTreeUpgrade(id, level));
  if (ChangesDamage(leaf)) return StageOf(data->GetSkillTreeHurt(id, level));
  return {};
}

}  // namespace

DataMgr::DropItem DataManager::GetSkillUpgreadCostDropItemData(Ptr<Data::SkillTree> leaf, int32 level) {
  const Stage stage = StageAt(*leaf, level);
  return {stage.unlockItem, stage.unlockCount};
}
// Adds up the costs of several raises in a row. The raise from level 4 to 5 is priced by the stage
// at 4, so level 4 with 3 levels reads the stages at 4, 5 and 6.
DataMgr::DropItem DataManager::GetSkillUpgreadCostDropItemData(Ptr<Data::SkillTree> leaf, int32 level, int32 levels) {
  // The error is only reported. The loop then doesn't run, and the result is item 0 with count 0.
  if (levels < 1) Console::Error("A skill can't rise by less than one level");
  int32 item = 0;
  int32 count = 0;
  for (int32 i = 0; i < levels; i++) {
    const Stage stage = StageAt(*leaf, level + i);
    // The result has room for one item, that of the last raise, while the counts of all raises are
    // summed. The sum is therefore meaningful if the stages ask for the same item.
    item = stage.unlockItem;
    count += stage.unlockCount;
  }
  return {item, count};
}

// Pays for one raise after another until the items run out. With 8 items and costs of 3, 4 and 5,
// the rest is 5, then 1, then below zero, so the answer is 2.
int32 DataManager::GetUpMAXLevelByDrop(Ptr<Data::SkillTree> leaf, int32 level, int32 itemCount) {
  int32 raises = 0;
  for (; level + raises <= leaf->level_limit(); raises++) {
    itemCount -= StageAt(*leaf, level + raises).unlockCount;
    if (itemCount < 0) break;
  }
  return raises;
}

// False can mean an unknown leaf, a missing stage, a limit, a level that is too low or too few
// items; the caller isn't told which.
bool DataManager::CheckSkillTreeCanUp(int32 leafId, int32 levels) {
  auto store = Store();
  auto leaf = GetSkillLeafById(leafId, store->RoleJobId(), -1);
  if (!leaf) return false;
  const int32 present = store->GetSkillLevel(leafId, false);
  const int32 target = present + levels;
  if (target > leaf->level_limit()) return false;

  const int32 aboveUnlock = store->RoleBaseInfo->level() - leaf->unlock_level();
  // A leaf that changes neither a skill nor damage has no stage rows. It skips the stage checks
  // below but still has to meet its level limit and unlock level.
  const bool hasStages = ChangesSkill(*leaf) || ChangesDamage(*leaf);
  const Stage stage = StageAt(*leaf, target);
  if (hasStages && !stage.isThere) return false;
  // Must come before the division below, which counts steps from the unlock level upwards.
  if (aboveUnlock < 0) {
    // This check can be heard: calling it for a damage leaf that is still locked plays a sound, so
    // take care when calling it in a loop.
    if (ChangesDamage(*leaf)) SoundManager::PlayUISound(UISoundID::NoClick);
    return false;
  }
  // The limit grows with the role. With unlock level 20, role level 35, everyLevel 5,
  // unlock_levellimit 3 and everyLevelLimitUp 2, there are 15 / 5 = 3 steps and the limit is 3 + 3
  // * 2 = 9. An everyLevel of 0 means no growth and avoids a division by zero.
  const int32 steps = stage.everyLevel ? Div(aboveUnlock, stage.everyLevel) : 0;
  if (hasStages && target > leaf->unlock_levellimit() + steps * stage.everyLevelLimitUp) return false;

  const Stage cost = StageAt(*leaf, present);
  return store->GetRoleBagItemNumByDataId(cost.unlockItem) >= cost.unlockCount;
}
