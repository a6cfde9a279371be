/*
 * Compares what the role has in store with what the tables ask for one more star or one more
 * level, for a single ghost god or for any in the store's list.
 */
#include "features/skills/ghostgods/GhostGodManager.h"

#include "com/com_ghost_god.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_ghost_god_grade_exp.pb.h"
#include "data/data_ghost_god_star_up.pb.h"
#include "data/data_ghost_quailty.pb.h"
#include "data/data_item.pb.h"
#include "net/NetDataMgr.h"

bool GhostGodManager::IsCardCanStarUp(const Proto::Com::GhoestGodBaseInfo& ghost) {
  // Without a row for this quality and star it can't rise, however many chips there are.
  auto row = DataManager::Instance()->GetGhostStarUp(ghost.quailty(), ghost.star());
  return row && Store()->GetGhostChipInfo(ghost.id())->count() >= row->count();
}

bool GhostGodManager::IsCardCanLevelUp(const Proto::Com::GhoestGodBaseInfo& ghost) {
  auto tables = DataManager::Instance();
  const auto level = static_cast<int32>(ghost.level());
  auto quality = tables->GetGhostQualityInfo(ghost.id(), ghost.quailty());
  auto next = tables->GetGhostGodExp(level);
  auto food = tables->GetItemInfo(kSpiritSugar);
  if (!quality || level >= quality->max_level() || !next || !food) return false;
  // Food counts as the experience it gives: if the row asks 100 and 30 are gained, 70 are left, so
  // four items worth 20 are enough and three aren't.
  return Store()->GetRoleBagItemNumByDataId(kSpiritSugar) * food->effect_value() >=
         next->exp() - static_cast<int32>(ghost.cur_exp());
}

static bool Any(bool (*can)(const Proto::Com::GhoestGodBaseInfo&)) {
  // An empty list gives false.
  return std::ranges::any_of(Store()->GhostGodList(), [can](auto& ghost) { return can(*ghost); });
}
bool GhostGodManager::IsAnyCardCanStarUp() { return Any(&IsCardCanStarUp); }
bool GhostGodManager::IsAnyCardCanLevelUp() { return Any(&IsCardCanLevelUp); }
