/*
 * Deals a battle's recovery souls out among its monsters and sends them to the heroes when a
 * monster dies. InitWithBattle has to come first: it fills the shared pool and counts the monsters
 * to come. CreateMonsterSoul then moves a part of the pool into each monster, and MonsterDieSoul
 * reads that part without touching the pool.
 */
#include "battle/skill/SoulManager.h"

#include "app/AppGlobal.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/Heroes.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_battle.pb.h"
#include "data/data_foe.pb.h"

// The row says "type,percent,count" for each kind, with colons between them.
void SoulManager::InitWithBattle(int32 battleID, int32 level) {
  soulDataList.clear();
  auto battle = DataManager::Instance()->GetBattleInfo(battleID, level);
  if (!battle) return;
  for (auto foe : DataManager::Instance()->GetBattleFoeInfoList(battleID, level)) battleMonsterMount += foe->maxmount();
  if (battle->soul().empty() || battle->soul() == "0") return;
  for (auto& entry : Split(battle->soul(), ':')) {
    const auto fields = Split(entry, ',');
    // An entry "1,20,3" adds three HP_SOUL of 20 percent; a count below zero adds none.
    if (fields.size() == 3)
      soulDataList.insert(soulDataList.end(), static_cast<size_t>(std::max(Ex::ParseInt(fields[2]), 0)),
                          {static_cast<SoulType>(Ex::ParseInt(fields[0])), Ex::ParseInt(fields[1])});
    else
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "The souls of a battle can't be read: " + battle->soul());
  }
}

// The first ones get what is left over.
void SoulManager::CreateMonsterSoul(Handle<EntityMonsterNormal> monster) {
  if (battleMonsterMount == 0) {
    if (!soulDataList.empty())
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "Souls are left over, but no monster to drop them");
    return;
  }
  const size_t monsters = static_cast<size_t>(battleMonsterMount--);
  // Rounds up, so the pool is empty once the last counted monster has its part: 7 souls for 3
  // monsters go out as 3, 2 and 2.
  const auto end = soulDataList.begin() + static_cast<int64>((soulDataList.size() + monsters - 1) / monsters);
  monster->monsterInfo->soulDataList.assign(soulDataList.begin(), end);
  soulDataList.erase(soulDataList.begin(), end);
}

void SoulManager::MonsterDieSoul(Handle<EntityMonsterNormal> monster) {
  int32 health = 0, mana = 0;
  for (auto& soul : monster->monsterInfo->soulDataList) {
    if (soul.type != SoulType::HP_SOUL && soul.type != SoulType::MP_SOUL) continue;
    const bool heals = soul.type == SoulType::HP_SOUL;
    // Health and mana count apart, and the number picks the emission: the third health soul plays
    // "g_soul_r3", the fifth and later ones "g_soul_r1".
    const int32 count = heals ? ++health : ++mana;
    for (auto& hero : Heroes::OfOurSide())
      EmissionManager::Instance()->PlayEmissionGroup(
          monster, hero, (heals ? "g_soul_r" : "g_soul_b") + std::to_string(count > 4 ? 1 : count),
          std::to_string(soul.recoverPercent));
  }
}
