/*
 * Lists what a level may give, from its scene's bosses, its own items, gold and a rescue coin,
 * with each item once.
 */
#include "features/chapters/UsualDrops.h"

#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_dead_alive.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "features/chapters/story/StoryLevelLevelInfo.h"
#include "lang/Text.h"

std::vector<ItemShowVo> UsualDrops(const Data::Instance& level) {
  auto tables = DataManager::Instance();
  std::vector<ItemShowVo> drops;
  auto scene = tables->GetLevelCfg(Ex::ParseInt(level.level_cfg_id()));
  for (auto& soul : Split(scene ? scene->doa_idid() : "", ','))
    if (auto boss = tables->GetDeadAliveData(Ex::ParseInt(soul)))
      for (auto& drop : tables->GetDropListByGroupID(boss->dead_reward())) drops.push_back(drop);
  for (auto& drop : CommonUtil::GetDorpItem(level.item_list())) drops.push_back({drop.itemId, Brought(drop.itemNum)});
  // The amount of gold only decides whether the entry appears; its count is 1.
  if (level.drop_gold() > 0) drops.push_back({kGold, 1});
  drops.push_back({kRescueCoin, 1});
  std::vector<ItemShowVo> once;
  // The first entry of an item wins: if a boss and the level's list both give item 7, the boss's
  // entry stays.
  for (auto& drop : drops)
    if (std::ranges::find(once, drop.itemId, &ItemShowVo::itemId) == once.end()) once.push_back(drop);
  return once;
}
