/*
 * Works out the cooldown, MP and damage of a skill leaf at a level, and which row a leaf shows
 * once a soul core may have switched it. Nothing is kept between calls: the functions read the
 * tables, the store and the main player. A missing row is logged by the reckoning, which goes on
 * with what it has.
 */
#include "features/skills/talents/SkillLeaves.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_tree_upgrade.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"

SkillAtrs GetSkillAtrs(const Data::SkillTree& leaf, int32 leafLevel, const EntryAdd& skillCdEntryAdd, bool isuiShow) {
  auto tables = DataManager::Instance();
  SkillAtrs result;
  if (auto skill = tables->GetSkillUpgrade(leaf.skill_id(), leafLevel)) {
    result.cd = static_cast<float>(skill->cd());
    result.sp_expend = skill->sp_expend();
  } else {
    result.hurt = leaf.skill_base_dmg();
    Console::Error("There is no upgrade of skill " + std::to_string(leaf.skill_id()));
  }

  // What the level changes: the skill itself, or its damage.
  const int32 change = Ex::ParseInt(Split(leaf.func_para(), ',')[0]);
  auto missing = [&](const char* table) {
    Console::Error(table + leaf.func_para() + ", level " + std::to_string(leafLevel) + ", leaf " +
                   std::to_string(leaf.leaf_id()));
  };
  // Compared as a whole text; any type but "1" and "2" leaves the skill's own figures to the
  // cooldown reduction alone.
  if (leaf.func_type() == "1") {
    if (auto stage = tables->GetSkillTreeUpgrade(change, leafLevel)) {
      const int32 gain = tables->GetRealHurtNum(stage->para_value(), leafLevel);
      // The stage's para_type says what the gain goes to: 1 the cooldown, 2 the MP.
      if (stage->para_type() == 1) result.cd += static_cast<float>(gain);
      if (stage->para_type() == 2) result.sp_expend += gain;
    } else {
      missing("There is no skill tree upgrade ");
    }
  } else if (leaf.func_type() == "2") {
    // Adds the stage's gain and the leaf's base damage: 120 and 80 add 200. isuiShow takes the
    // gain from the column meant for display.
    if (auto stage = tables->GetSkillTreeHurt(change, leafLevel))
      result.hurt += tables->GetRealHurtNum(isuiShow ? stage->ui_para_value() : stage->para_value(), leafLevel) +
                     leaf.skill_base_dmg();
    else
      missing("There is no skill tree hurt ");
  }
  // Done last, so that it also covers what the level changed. The percentage goes first: 10000
  // with 0.2 and 500 off gives 8000, then 7500.
  result.cd = result.cd * (1 - skillCdEntryAdd.percentAdd) - static_cast<float>(skillCdEntryAdd.fixAdd);
  return result;
}

// Finds the leaf by its ids and takes the values not meant for display; an unknown leaf is logged
// and gives default figures.
SkillAtrs GetSkillAtrs(int32 leafId, int32 jobId, int32 style, int32 leafLevel, const EntryAdd& skillCdEntryAdd) {
  if (auto leaf = DataManager::Instance()->GetSkillLeafById(leafId, jobId, style))
    return GetSkillAtrs(*leaf, leafLevel, skillCdEntryAdd, false);
  Console::Error("There is no skill leaf " + std::to_string(leafId));
  return {};
}

EntryAdd OwnSkillCdLess() {
  // Before there is a main player, a default EntryAdd stands in.
  return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->roleInfo->EntryControl()->OneSkillCdLess : EntryAdd();
}

// Gives an empty result if the role has no such leaf. isSwitched is true only if the core, at its
// star level, has a row to put in place; otherwise the leaf's own row is returned.
ShownLeaf ShownLeafOf(int32 leafId, int32 soulCoreId, int32 soulCoreStar) {
  auto store = Store();
  auto tables = DataManager::Instance();
  const int32 job = store->RoleJobId(), style = store->JobSkillType();
  auto row = tables->GetSkillLeafById(leafId, job, style);
  if (!row) return {};
  if (soulCoreId)
    if (auto other = tables->GetSwitchLeafIDByOldLeafID(soulCoreId, job, style, row->id(), soulCoreStar))
      return {other, true};
  return {{Shared<Data::SkillTree>(), row.Get()}};  // it lives for the run
}
ShownLeaf ShownLeafOf(int32 leafId, const Shared<SoulCoreInfo>& core) {
  // No core is the same as core 0, which skips the switch.
  return core ? ShownLeafOf(leafId, core->DataId, core->StarLv) : ShownLeafOf(leafId, 0, 0);
}
