/*
 * Prepares what a floor of a ranked level shows: its rewards, the price of entering and the
 * fastest player. RewardsOf chooses the items and ShowFloorRewards draws them, so the choice can
 * be made apart from any grid. ShowFloorPrice reads the price from the game's tables, compares it
 * with the bag and also tells the caller the outcome. Progress, bag and role are read from the
 * store on each call.
 */
#include "features/rooms/FloorRecords.h"

#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TransformExtension.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_instance_rank.pb.h"
#include "engine/ui/Widgets.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "features/rooms/ranked/InstanceRankItem.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"

// First-time rewards come before the usual ones, and both share the limit of three: two first ones
// and two usual ones leave room for just one of the latter.
std::vector<FloorReward> RewardsOf(const Data::InstanceRank& floor, bool isHelp) {
  constexpr size_t kMost = 3;
  std::vector<FloorReward> rewards;
  auto store = Store();
  const int32 won = store->GetInstanceRankPassProcess(floor.level_id(), floor.diffcult());
  const bool isReached = won + 1 == floor.rank_id() && store->IsInstancePass(floor.level_id(), floor.diffcult());
  // With 4 floors won, a player still has the first rewards of floor 5 and of those above. A
  // helper sees them for floor 5 alone, and only once the instance itself is passed.
  const bool hasFirst = isHelp ? isReached : won < floor.rank_id();
  for (bool isFirst : {true, false}) {
    if (isFirst && !hasFirst) continue;  // they come once
    for (auto& item : CommonUtil::GetItemShowVoListByRewardDataAndJob(
             isFirst ? floor.firstitem_list() : floor.item_list(), Store()->RoleJobId()))
      if (rewards.size() < kMost) rewards.push_back({item, isFirst});
  }
  return rewards;
}

void ShowFloorRewards(Handle<Grid> grid, Handle<InstanceRankItem> copyFrom, const std::vector<FloorReward>& rewards,
                      bool isClickable, float scale) {
  // The grid is emptied first, so calling this again replaces the icons.
  TransformExtension::DestroyAllChild(grid->object);
  for (auto& [item, isFirst] : rewards) {
    auto icon = copyFrom->CopyInstanceRankItem(item.itemId, item.itemNum, grid->object, isClickable, false, true);
    icon->SetIsFirstDrop(isFirst);
    icon->object->localScale = Vector3::one * scale;
  }
  grid->RepositionLater();
}

// Three outcomes: true if the player has enough, false if he lacks some, nothing if the price
// can't be read. Callers must look at the value inside, since an optional that holds false still
// tests as true.
std::optional<bool> ShowFloorPrice(const std::vector<Handle<Sprite>>& icons, const std::vector<Handle<Label>>& labels) {
  constexpr Color kEnough{171 / 255.0f, 195 / 255.0f, 195 / 255.0f, 1};
  const auto price = Split(DataManager::Instance()->GetInstanceGlobalValue(InstanceRankGlobalType::CostItem, ""), ',');
  // The price is an item id and a count: "1001,3" asks for three of item 1001. Whatever doesn't
  // split in two leaves icons and labels as they were.
  if (price.size() != 2) return std::nullopt;
  const auto item = ParseNumber<int32>(price[0]), needed = ParseNumber<int32>(price[1]);
  // The icons are set as soon as the id is readable, even if the count then turns out not to be.
  if (item)
    for (auto& icon : icons) ItemShowCompent::SetItemIconByItemId(icon, *item);
  if (!needed) return std::nullopt;
  const int32 owned = Store()->GetRoleBagItemVoQtyByDataId(item.value_or(0));
  for (auto& label : labels) {
    ShowLack(label, owned < *needed, kEnough);
    // Owned before needed: two in the bag of three needed reads "2/3" and returns false, while
    // exactly three is enough.
    label->SetText(std::to_string(owned) + "/" + std::to_string(*needed));
  }
  return owned >= *needed;
}

std::string PassTime(const std::string& key, int64 milliseconds) {
  // Narrowed to 32 bits, so the time must stay below 2^31 milliseconds, a little over 24 days.
  return GetUIText(key, {Ex::FormatMs(static_cast<int32>(milliseconds), 2)});
}

void FastestPlayer::Show(const Proto::Com::EverRankRecord& record) const {
  name->SetText(CommonUtil::Typed(record.name()));
  SetTxt(level, record.rolelv());
  time->SetText(PassTime("UILevelTower_LbPassTime", record.totaltime()));
  // The player's own record takes his picture and frame from the present, while those of others
  // come from the record. The id is cast so that both sides of the comparison are unsigned.
  if (static_cast<uint64>(record.roleid()) == Store()->RoleBaseInfo->id()) {
    HeadIconInfo::SetSelfHeadshotIcon(icon);
    HeadIconInfo::SetSelfHeadframesIconWithLv(frame, levelFrame);
  } else {
    auto& look = record.head_icon_info();
    HeadIconInfo::SetHeadshotIcon(icon, look.headshot_id(), record.jobid(), record.skilltype());
    HeadIconInfo::SetHeadframesIconWithLv(frame, look.headframes_id(), levelFrame);
  }
  PlayerInfoItem::LoadCampIcon(record.camp(), camp, 1);
}
