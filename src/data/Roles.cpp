/*
 * Finds what belongs to a hero or role: its basic row, attributes, animations, model, growth,
 * talents and buffs. A hero may fight by the rows of another job, depending on the style, so many
 * lookups first pass the job through MappedJob. GetJobChangeByIDJOB is the root of this mapping
 * and gives a usable row even where the table has none. A style of -1 stands for the style the
 * player has now, which is read from Store(), so the player's data must be there before such a
 * call. The remaining lookups go straight to their tables, some by ranges or thresholds instead of
 * equal values.
 */
#include "data/rows/Roles.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_buffer_function.pb.h"
#include "data/data_character_create.pb.h"
#include "data/data_crit_level.pb.h"
#include "data/data_except_base.pb.h"
#include "data/data_except_resist.pb.h"
#include "data/data_flying_hurt.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_level_partpower.pb.h"
#include "data/data_level_ratio.pb.h"
#include "data/data_level_soulpower.pb.h"
#include "data/data_monster_mechanism_buff.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_recommend.pb.h"
#include "data/data_recommend_func.pb.h"
#include "data/data_role_BSstate.pb.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_SPstate.pb.h"
#include "data/data_role_exlv_property.pb.h"
#include "data/data_role_hurt_anim.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_role_killed_action.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_role_qte_action.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_role_resource_material.pb.h"
#include "data/data_role_riding.pb.h"
#include "data/data_role_rollstate.pb.h"
#include "data/data_role_status_toughness.pb.h"
#include "data/data_role_upgrade.pb.h"
#include "data/data_role_weapon_anim.pb.h"
#include "data/data_rolecombat_reward.pb.h"
#include "data/data_rolecombatinfo.pb.h"
#include "data/data_selection_target.pb.h"
#include "data/data_top_available.pb.h"
#include "data/data_top_available_tree.pb.h"
#include "data/data_top_available_upgrade.pb.h"
#include "data/data_top_level.pb.h"
#include "net/NetDataMgr.h"

// ---- Jobs and their styles

Ptr<Data::JobChange> DataManager::GetJobChangeByIDJOB(int32 job, int32 style) {
  if (style == -1) style = Store()->JobSkillType();
  if (auto row = _jobChangeDatas.First<&Data::JobChange::id, &Data::JobChange::job>(job, style)) return row;
  // Made rows are kept by job alone, because they are the same for every style. The map owns them,
  // so the pointer handed out stays valid after the return.
  Shared<Data::JobChange>& own = ownJobs[job];
  if (!own) {
    own = MakeShared<Data::JobChange>();
    own->set_other_job_id(job);
    own->set_role_resource(job);
  }
  return own.Get();
}
Ptr<Data::JobChange> DataManager::GetJobChangeById(int32 jobId) {
  return _jobChangeDatas.First<&Data::JobChange::role_resource>(jobId);
}

int32 DataManager::MappedJob(int32 job, int32 style) { return GetJobChangeByIDJOB(job, style)->other_job_id(); }
// Maps the player's own job by the current style and leaves other jobs as they are, since the
// player's style says nothing about them.
int32 DataManager::MappedIfOwn(int32 job) {
  return job == Store()->RoleBaseInfo->role_job() ? MappedJob(job, -1) : job;
}

// Heroes who fight by the rows of another one still look like themselves.
Ptr<Data::RoleInit> DataManager::GetRoleInitByRoleJob(int32 roleJob, int32 style) {
  auto row = GetJobChangeByIDJOB(roleJob, style);
  // Tries the look first and the job whose rows are used in fights second. If the table has
  // neither, the result is null.
  auto own = GetRoleInitDataByJobId(row->role_resource());
  return own ? own : GetRoleInitDataByJobId(row->other_job_id());
}
Ptr<Data::RoleInit> DataManager::GetRoleInitByRoleJob(int32 roleJob) {
  // The player's own job uses the current style and any other job style 0.
  return GetRoleInitByRoleJob(roleJob, roleJob == Store()->RoleBaseInfo->role_job() ? -1 : 0);
}
Ptr<Data::RoleInit> DataManager::GetRoleInitDataByJobId(int32 jobId) {
  return _roleInit.First<&Data::RoleInit::role_job>(jobId);
}
bool DataManager::IsIncludeJob(int32 job, int32 jobs) {
  auto row = GetRoleInitByRoleJob(job);
  // job_index is used as bits, and one bit in common is enough: a job_index of 4 fits a mask of 6
  // but not one of 3.
  return row && (row->job_index() & jobs);
}

// Maps the job in the given style, whoever the role is. The overload without a style maps the
// player's own job only.
Ptr<Data::RoleProperty> DataManager::GetRoleProperty(int32 jobId, int32 style, int32 level) {
  return _rolePropertyDatas.First<&Data::RoleProperty::id, &Data::RoleProperty::level>(MappedJob(jobId, style), level);
}
Ptr<Data::RoleProperty> DataManager::GetRoleProperty(int32 jobId, int32 level) {
  return _rolePropertyDatas.First<&Data::RoleProperty::id, &Data::RoleProperty::level>(MappedIfOwn(jobId), level);
}
Ptr<Data::RoleExlvProperty> DataManager::GetRoleExlvProperty(int32 jobId, int32 style) {
  return _roleExlvPropertyDatas.First<&Data::RoleExlvProperty::id>(MappedJob(jobId, style));
}

std::string DataManager::GetDefaultSlot(Proto::Com::EquipWearPos wearPos, int32 jobId, int32 style) {
  // A negative job is an expected case and gives no error, unlike an unknown job, which is logged.
  if (jobId < 0) return "";
  auto row = GetRoleInitByRoleJob(jobId, style);
  if (!row) {
    Logger::Error(LoggerChannel::LOADING_CHANNEL, "There is no default slot for job ", jobId);
    return "";
  }
  switch (wearPos) {
    case Proto::Com::EWP_Head: return row->slot_head();
    case Proto::Com::EWP_Foot: return row->slot_foot();
    // The necklace position takes its slot from slot_wing. Positions not listed here have no
    // default slot and give an empty text.
    case Proto::Com::EWP_Necklace: return row->slot_wing();
    case Proto::Com::EWP_Weapon: return row->slot_weapon();
    default: return "";
  }
}

// ---- States and animations of a role

Ptr<Data::RoleSPStateInfo> DataManager::GetRoleSPStateInfo(int32 roleId, int32 statusId, int32 style) {
  return _roleSPStateInfoDatas.First<&Data::RoleSPStateInfo::roleid, &Data::RoleSPStateInfo::statusid>(
      MappedJob(roleId, style), statusId);
}
// A row describes one transition, so the status and the one after it both have to match.
Ptr<Data::RoleSPstate> DataManager::GetRoleSPstate(int32 roleId, int32 statusId, int32 nextStatusId, int32 style) {
  return _roleSPStateDatas
      .First<&Data::RoleSPstate::roleid, &Data::RoleSPstate::statusid, &Data::RoleSPstate::nextstatusid>(
          MappedJob(roleId, style), statusId, nextStatusId);
}
Ptr<Data::RoleSPstate> DataManager::GetLastRoleSPstate(int32 roleId, int32 statusId, int32 lastStatusId, int32 style) {
  // The same table read from the other end: the earlier status goes first and the current one is
  // its successor.
  return GetRoleSPstate(roleId, lastStatusId, statusId, style);
}
Ptr<Data::RoleBSstate> DataManager::GetRoleBSstate(int32 roleId, int32 style) {
  return _roleBSStateDatas.First<&Data::RoleBSstate::roleid>(MappedJob(roleId, style));
}
// All four columns have to match, so there is no fallback from a hit in the air to one on the
// ground.
Ptr<Data::RoleHurtAnim> DataManager::GetRoleHurtAnim(int32 roleId, int32 roleStatus, int32 attackType, bool inAir,
                                                     int32 style) {
  using Row = Data::RoleHurtAnim;
  return _roleHurtAnimLoad.First<&Row::roleid, &Row::rolestatus, &Row::atk_type, &Row::is_in_air>(
      MappedJob(roleId, style), roleStatus, attackType, inAir);
}
Ptr<Data::RoleRollstate> DataManager::GetRoleRollState(int32 roleId, int32 roleStatus, int32 style) {
  return _roleRollStateDatas.First<&Data::RoleRollstate::roleid, &Data::RoleRollstate::statusid>(
      MappedJob(roleId, style), roleStatus);
}
Ptr<Data::RoleStatusToughness> DataManager::GetRoleStatusTough(int32 jobId, int32 status, int32 style) {
  return _roleStatusToughDatas.First<&Data::RoleStatusToughness::roleid, &Data::RoleStatusToughness::statusid>(
      MappedJob(jobId, style), status);
}
Ptr<Data::RoleWeaponAnim> DataManager::GetWeaponAnim(int32 roleId, const std::tuple<int32, int32, int32>& transition,
                                                     int32 style, const std::string& animName) {
  // The column holds both states as one text: a change from 3 to 7 is looked up as "3;7". Just the
  // first two numbers of the transition go into it.
  const std::string states = std::to_string(std::get<0>(transition)) + ";" + std::to_string(std::get<1>(transition));
  return _roleWeaponAnimDatas.First<&Data::RoleWeaponAnim::roleid, &Data::RoleWeaponAnim::statusid_transition>(
      MappedJob(roleId, style), states);
}

// ---- Models

Ptr<Data::RoleResource> DataManager::GetRoleResource(int32 id, int32 style) {
  // Ids of models and jobs share this table. An id equal to the player's own job is replaced by
  // the model of the given style, and others, such as those of monsters, are used unchanged.
  if (id == Store()->RoleBaseInfo->role_job()) id = GetJobChangeByIDJOB(id, style)->role_resource();
  auto row = _roleResourceDatas.First<&Data::RoleResource::id>(id);
  if (!row) Console::Error("There is no role resource " + std::to_string(id));
  return row;
}
const Rows<Data::RoleResource>& DataManager::GetRoleResourceList() { return _roleResourceDatas(); }
const std::vector<int32>& DataManager::GetRoleResourceEffects(int32 resourceId) {
  // The method returns a reference, so the empty list has to outlive the call.
  static const std::vector<int32> none;
  auto row = GetRoleResource(resourceId, -1);
  return row ? EffectIdArr(*row) : none;
}
Ptr<Data::RoleResourceMaterial> DataManager::GetRoleResourceMatl(int32 roleId) {
  return _roleResourceMatlDatas.First<&Data::RoleResourceMaterial::id>(roleId);
}
// Goes from the monster to its model and takes the camp from there. If either row is missing the
// result is -1, so callers can tell it from a camp numbered 0.
int32 DataManager::GetCampByProperty_id(int32 monsterId) {
  auto monster = GetMonsterProperty(monsterId);
  if (!monster) return -1;
  auto resource = GetRoleResource(monster->role_res_id(), -1);
  return resource ? resource->camp() : -1;
}

// ---- Creation, duels, recommendations

Ptr<Data::CharacterCreate> DataManager::GetCharacterCreateByid(int32 id) {
  return _characterCreateDatas.First<&Data::CharacterCreate::id>(id);
}
Ptr<Data::Rolecombatinfo> DataManager::GetRoleCombatinfoByid(int32 monsterId) {
  return _rolecombatinfoList.First<&Data::Rolecombatinfo::monster_id>(monsterId);
}
Ptr<Data::Rolecombatinfo> DataManager::GetRoleCombatinfo(int32 roleId, int32 job, int32 camp) {
  return _rolecombatinfoList.First<&Data::Rolecombatinfo::id, &Data::Rolecombatinfo::job, &Data::Rolecombatinfo::camp>(
      roleId, job, camp);
}
Ptr<Data::RolecombatReward> DataManager::GetRolecombatReward(int32 level) {
  // Both ends of a level range belong to it, and the first fitting row wins.
  for (auto row : _rolecombatRewardList())
    if (row->levelmin() <= level && level <= row->levelmax()) return row;
  return nullptr;
}
const Rows<Data::Recommend>& DataManager::GetRecommendList() { return _recommendList(); }
Ptr<Data::Recommend> DataManager::GetRecommendById(int32 id) { return _recommendList.First<&Data::Recommend::id>(id); }
Rows<Data::RecommendFunc> DataManager::GetRecommendFuncListByIndex(int32 index) {
  return _recommendFunList.All<&Data::RecommendFunc::index>(index);
}
Ptr<Data::RecommendFunc> DataManager::GetRecommendFuncById(int32 id) {
  return _recommendFunList.First<&Data::RecommendFunc::id>(id);
}
Ptr<Data::SelectionTarget> DataManager::GetSelectionTargetById(int32 id) {
  return _selectionTargetList.First<&Data::SelectionTarget::id>(id);
}

// ---- Growth and power

Ptr<Data::RoleUpgrade> DataManager::GetRoleUpgrade(int32 id) {
  return _roleUpgradeDatas.First<&Data::RoleUpgrade::id>(id);
}
// Counts rows instead of reading a level, so it is the highest level as long as the table has one
// row per level, starting at 1.
int32 DataManager::GetMaxLevel() { return static_cast<int32>(_roleUpgradeDatas().size()); }
Ptr<Data::LevelRatio> DataManager::GetLevelRatioByLevel(int32 level) {
  return _levelRatioList.First<&Data::LevelRatio::level>(level);
}
Ptr<Data::TopLevel> DataManager::GetTopLevel(int32 level) {
  return _top_levelDatas.First<&Data::TopLevel::top_level>(level);
}
// Reads the last row, so the table has to be sorted by rising level. An empty table gives 0, which
// RoleLevel then takes as the last peak level.
int32 DataManager::MaxTopLevel() { return _top_levelDatas().empty() ? 0 : _top_levelDatas().back()->top_level(); }

Ptr<Data::TopAvailableTree> DataManager::GetTopAvailableTree(int32 id) {
  return _top_available_tree.First<&Data::TopAvailableTree::id>(id);
}
const Rows<Data::TopAvailableTree>& DataManager::GetTopAvailableTreeAll() { return _top_available_tree(); }
Ptr<Data::TopAvailable> DataManager::GetTopAvailableByid(int32 id) {
  return _top_available.First<&Data::TopAvailable::id>(id);
}
Rows<Data::TopAvailable> DataManager::GetTopAvailableByTreeid(int32 treeId) {
  return _top_available.All<&Data::TopAvailable::top_available_tree_id>(treeId);
}
Rows<Data::TopAvailable> DataManager::GetTopAvailableByShowHome(int32 treeId) {
  using Row = Data::TopAvailable;
  return _top_available.All<&Row::top_available_tree_id, &Row::is_activation, &Row::is_display>(treeId, 1, true);
}
// Adds up the highest levels of the talents that are displayed. With 5, a hidden 10 and 3 the sum
// is 8.
int32 DataManager::GetTopAvailableTreeMaxLevel(int32 treeId) {
  int32 sum = 0;
  for (auto row : GetTopAvailableByTreeid(treeId))
    if (row->is_display()) sum += row->level_max();
  return sum;
}
// Lays the talents of a tree out on a grid of 4 by 4 for display. Cells without a talent stay
// null, and if two talents claim one cell the later row stays.
std::array<std::array<Ptr<Data::TopAvailable>, 4>, 4> DataManager::GetTopAvailablePosByTreeid(int32 treeId) {
  std::array<std::array<Ptr<Data::TopAvailable>, 4>, 4> grid;
  for (auto row : GetTopAvailableByTreeid(treeId))
    if (row->rows() >= 1 && row->rows() <= 4 && row->column() >= 1 && row->column() <= 4)
      grid[static_cast<size_t>(row->rows() - 1)][static_cast<size_t>(row->column() - 1)] = row;
  return grid;
}
Ptr<Data::TopAvailableUpgrade> DataManager::GetTopAvailableUpgrade(int32 treeId, int32 level) {
  return _top_available_upgrade.First<&Data::TopAvailableUpgrade::id, &Data::TopAvailableUpgrade::level>(treeId, level);
}
Ptr<Data::TopAvailableUpgrade> DataManager::GetTopAvailableUpgradeByEntryid(const std::string& entryId) {
  for (auto row : _top_available_upgrade())
    if (row->entry().find(entryId) != std::string::npos) return row;
  return nullptr;
}

Ptr<Data::RolePower> DataManager::GetRolePowerInfo() { return _rolePower().empty() ? nullptr : _rolePower().front(); }
Ptr<Data::LevelSoulpower> DataManager::GetLevelSoulPowerByCurrentSP(int32 fightForce) {
  // Gives the first row whose value is above the given power, or the last row if none is. With
  // values 100, 200 and 300, a power of 200 leads to the row of 300, and so does 500. The rows
  // have to be sorted by rising value. An empty table gives null.
  Ptr<Data::LevelSoulpower> last;
  for (auto row : _levelSoulPowerList()) {
    last = row;
    if (row->soulvalue_all() > fightForce) break;
  }
  return last;
}
Ptr<Data::LevelPartpower> DataManager::GetLevelPartPowerById(int32 id) {
  return _levelPartPowerList.First<&Data::LevelPartpower::partid>(id);
}
// Level and extra level both have to lie in the row's ranges, ends included.
Ptr<Data::CritLevel> DataManager::GetCritLevelByLv(int32 level, int32 extraLevel) {
  const Rows<Data::CritLevel>& rows = _CritLevelList();
  for (auto row : rows)
    if (row->level_min() <= level && level <= row->level_max() && row->exlevel_min() <= extraLevel &&
        extraLevel <= row->exlevel_max())
      return row;
  // A pair outside all ranges falls back to the first row, so null comes only from an empty table.
  return rows.empty() ? nullptr : rows.front();
}

// ---- Actions, buffs, elements

Rows<Data::RoleKilledAction> DataManager::GetRoleKilledAction(int32 roleId) {
  auto actions = _roleKilledActions.All<&Data::RoleKilledAction::role_id>(roleId);
  // The error is only logged. The caller still gets a list, which is then empty.
  if (actions.empty()) Logger::Error(LoggerChannel::LOADING_CHANNEL, "There are no death actions");
  return actions;
}
Rows<Data::RoleQteAction> DataManager::GetRoleQteAction(int32 roleId) {
  return _roleQteActions.All<&Data::RoleQteAction::role_id>(roleId);
}
Ptr<Data::RoleQteAction> DataManager::GetRoleQteAction(int32 roleId, int32 id) {
  return _roleQteActions.First<&Data::RoleQteAction::role_id, &Data::RoleQteAction::id>(roleId, id);
}
Ptr<Data::RoleRiding> DataManager::GetRoleRidingAction(int32 roleId, int32 monsterId) {
  auto row = _roleRidingActions.First<&Data::RoleRiding::role_id, &Data::RoleRiding::monster_id>(roleId, monsterId);
  // A missing row is logged here and still returned as null, so the caller has to test it.
  if (!row)
    Logger::Error(LoggerChannel::LOADING_CHANNEL, "There is no riding action for hero " + std::to_string(roleId) +
                                                      " on monster " + std::to_string(monsterId));
  return row;
}
Ptr<Data::FlyingHurt> DataManager::GetFlyingHurt(int32 id) { return _flyinghurts.First<&Data::FlyingHurt::id>(id); }

Ptr<Data::Buffer> DataManager::GetBuffer(int32 buffId, int32 level) {
  return _buffers.First<&Data::Buffer::id, &Data::Buffer::level>(buffId, level);
}
// Picks the level of a buff by a value instead of a level number. With needs of 0, 10 and 50, a
// value of 20 gives the row of 10. If no need is met the result is null.
Ptr<Data::Buffer> DataManager::GetBufferByValue(int32 buffId, int32 value) {
  Ptr<Data::Buffer> reached;
  auto take = [&](Ptr<Data::Buffer> row) {
    // A later row that is met replaces an earlier one, so the rows of a buff have to be sorted by
    // rising need.
    if (row->buff_value_need() <= value) reached = row;
    return true;
  };
  _buffers.Find<&Data::Buffer::id>(take, buffId);
  return reached;
}
Ptr<Data::BufferFunction> DataManager::GetBufferFunctionByID(int32 id) {
  return _bufferFunctionList.First<&Data::BufferFunction::id>(id);
}
Ptr<Data::MonsterMechanismBuff> DataManager::GetMechanismBufferByID(int32 buffId) {
  return _mechanismbuffs.Last<&Data::MonsterMechanismBuff::monster_buffid>(buffId);
}

Ptr<Data::ExceptResist> DataManager::GetExceptResist(ELEMENT_RESIST_TYPE element, ELEMENT_RESIST_STATUS status,
                                                     int32 value) {
  // Element and status have to be equal, and the value has to lie between both bounds, which
  // belong to the range. If two ranges share a bound, the earlier row gets it.
  for (auto row : _exceptResistDatas())
    if (row->element_type() == static_cast<int32>(element) && row->status() == static_cast<int32>(status) &&
        row->element_value_down() <= value && value <= row->element_value_up())
      return row;
  return nullptr;
}
Ptr<Data::ExceptBase> DataManager::GetExceptBase(int32 id) {
  // Ids start at 1, so 0 or less means that there is none, and the table is not searched.
  return id < 1 ? nullptr : _exceptBaseDatas.First<&Data::ExceptBase::id>(id);
}
