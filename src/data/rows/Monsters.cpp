/*
 * Tells the rank of a monster from its type number and reads what its actions cost in endurance,
 * parsing each cost text once.
 */
#include "data/rows/Monsters.h"

#include "data/TableEnums.h"
#include "data/data_monster_endurance.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/rows/Texts.h"
#include "lang/Numbers.h"
#include "lang/Text.h"

namespace {
bool Is(const Data::MonsterProperty& row, MonsterType type) { return row.monster_type() == static_cast<int32>(type); }
}  // namespace

bool IsBoss(const Data::MonsterProperty& row) { return Is(row, MonsterType::BOSS); }
bool IsElite(const Data::MonsterProperty& row) { return Is(row, MonsterType::STRONG); }

const Map<std::string, int32>& StateSpCostMap(const Data::MonsterEndurance& row) {
  static Memo<Map<std::string, int32>> memo;
  return memo(row.statename_spexpend(), [](const std::string& text) {  // "action:cost,action:cost"
    Map<std::string, int32> costs;
    for (auto& entry : Split(text, ',')) {
      auto pair = Split(entry, ':');
      // Entries that don't split into two parts are skipped and an unreadable cost counts as 0:
      // "hit:20,roll:x" gives 20 and 0. A repeated action keeps its last cost.
      if (pair.size() == 2) costs[pair[0]] = ParseNumber<int32>(pair[1]).value_or(0);
    }
    return costs;
  });
}
