/*
 * Puts another player's hero into the body of a monster. Make picks the body by job and camp,
 * starts loading its model, fills the unit with the role's attributes, entries and skill links,
 * and returns the robot already entered in the battle. Its mind starts only when the model
 * arrives, and then the caller's callback runs. SkillLinkCds works out the cooldowns from the
 * role's skill tree and the unit's affixes.
 */
#include "features/session/RobotHeroes.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "app/OtherRoles.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_rolecombatinfo.pb.h"
#include "features/skills/talents/SkillLeaves.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"

// Milliseconds until each skill link can be used again.
static Map<int32, float> SkillLinkCds(const Proto::CS::OtherRoleInfoRes& role, const EntryControl& affixes) {
  const int32 job = role.roleinfo().role_job();
  const auto tree = GetDicSkillTree(role);
  // Without a skill tree every leaf counts as level 1.
  auto level = [&](int32 leaf) { return tree.empty() ? 1 : NetDataMgr::GetSkillLevel(leaf, job, tree); };
  const auto links = GetSkillLinkInfo(role);
  Map<int32, float> cds;
  // The sum over a link's leaves never gets below the least that the affixes allow: with a sum of
  // 8000 and a minimum of 10000 the link takes 10000.
  for (auto& [link, leaves] : links->data)
    cds[link] =
        std::max(affixes.GetSkillCdMin(link), SumOfSkillCds(leaves, job, links->job, level, affixes.OneSkillCdLess));
  return cds;
}

Handle<EntityMonsterNormal> RobotHeroes::Make(Shared<Proto::CS::OtherRoleInfoRes> role, Data::Camp camp,
                                              const std::string& ai, bool isFair,
                                              Action<Handle<EntityMonsterNormal>> loaded) {
  const auto& info = role->roleinfo();
  const auto links = GetSkillLinkInfo(*role);
  // Only the body, monster_id, is taken from this row; the strength comes from the role.
  auto row = DataManager::Instance()->GetRoleCombatinfo(info.role_job(), links->job, camp);
  auto robot = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  UnitMonsterInfo& unit = *robot->monsterInfo;
  unit.OtherRoleInfo = robot->otherRoleInfoRes = role;
  robot->isRoleMonster = true;
  robot->isUseAI = false;  // it gets another mind than the monster in whose body it is
  // Set before CreateActualModel starts the load. The name of the mind and the callback are
  // captured by copy, because the model may come after Make has returned. If it fails to load, the
  // robot gets no mind and `loaded` isn't called.
  robot->mInitCB = [robot, ai, loaded](Handle<SceneObject> model, Handle<Object>) {
    if (!model) return;
    robot->UseAI(ai);
    loaded(robot);
  };
  robot->CreateActualModel(row->monster_id());

  UnitMonsterInfo::EntryList entries;
  AppGlobal::DependEntries cores;
  // Fills entries and cores as well, so it has to come before InitPlayerEntry, which hands them to
  // the unit.
  auto attributes = isFair ? AppGlobal::GetFairRoleAttrInfo(*role, entries, cores)
                           : AppGlobal::GetOtherRoleAttrInfo(*role, entries, cores);
  unit.property_id = info.role_job();
  unit.Kyv2NewCamp = camp;
  unit.SetName(info.name());
  unit.SetLevel(isFair ? AppGlobal::kFairLevel : info.level());
  unit.SetExLevel(isFair ? 0 : info.top_level());
  unit.InitPlayMonsterMonsterProperty(*attributes);
  unit.PvpReduction =
      isFair ? Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(GlobalType::roleBattleReduceDamage, "")) : 0;
  unit.InitPlayerEntry(entries, cores, links->data);
  // Comes after InitPlayerEntry, because the cooldowns are worked out from the unit's
  // EntryControl.
  unit.SkillLinkLogic()->Init(info.role_job(), links->data, links->job, robot,
                              SkillLinkCds(*role, *unit.EntryControl()));
  BattleLogicManager::Instance()->AddEntity(robot);
  return robot;
}
