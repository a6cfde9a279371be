/*
 * Turns what a level has brought into cells of a grid on the result panel. ShowDropItem picks a
 * list of drops by the type of the level, merges and sorts it, counts the cells it needs, chooses
 * a grid by that count and then builds the cells. EachCell holds the rules by which a reward
 * splits into cells and serves both the counting and the building, so the two can't disagree. New
 * pieces and soul cores are found by comparing the bags with records from before the level.
 * ShowSoulCores fills another grid, apart from the drops.
 */
#include "features/chapters/results/RewardList.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreResultItem.h"
#include "features/soulcores/growth/SoulCoreStars.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Versus.h"
#include "ui/DropItemInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;
using Proto::Com::InstanceDropItem;
using Drops = google::protobuf::RepeatedPtrField<InstanceDropItem>;

namespace {

constexpr int32 kFew = 9;  // cells of the first grid

// The first in order come first: material, coins, pieces, everything else.
bool SortItem(const InstanceRewardPanel::Reward& a, const InstanceRewardPanel::Reward& b) {
  // Within a group the higher id leads, as ids are negated: pieces 300 and 500 give (2, -300) and
  // (2, -500), so 500 comes first. Both coins share the key (1, 0) and keep their order, which
  // relies on a stable sort.
  auto key = [](const InstanceRewardPanel::Reward& reward) {
    const bool isCoin = reward.id == InstanceRewardPanel::SacrificeCoin || reward.id == InstanceRewardPanel::SaviorCoin;
    const int32 group = reward.id == kHandbookPage ? 0 : isCoin ? 1 : reward.isEquip ? 2 : 3;
    return std::pair(group, isCoin ? 0 : -reward.id);
  };
  return key(a) < key(b);
}

int32 GetFirstDropNum(int32 id) {
  for (auto& item : SceneDropingManager::Instance()->firstDrop)
    if (item->data_id() == id) return item->item_count();
  return 0;
}

// Reads one entry only, so the list must be merged by GetItemCombit first.
int32 CountOf(const InstanceRewardPanel::Rewards& rewards, int32 id) {
  auto reward = std::ranges::find(rewards, id, &InstanceRewardPanel::Reward::id);
  return reward == rewards.end() ? 0 : reward->count;
}

// Nine cells still go to the first grid, ten to the second.
Handle<Grid> GridFor(const std::vector<Handle<Grid>>& grids, int32 cells) { return grids.at(cells > kFew ? 1 : 0); }

}  // namespace

InstanceRewardPanel::Rewards InstanceRewardPanel::GetItemCombit(const Drops& drops) {  // the same together
  Rewards rewards;
  for (auto& drop : drops) {
    // A drop without a data id goes by its item id. Drops of 2 and 3 with one id become a single
    // reward of 5, at the place where the id first appeared.
    const int32 id = drop.data_id() != 0 ? drop.data_id() : drop.item_id();
    auto known = std::ranges::find(rewards, id, &Reward::id);
    if (known == rewards.end())
      rewards.push_back({id, drop.item_count(), drop.is_equip()});
    else
      known->count += drop.item_count();
  }
  return rewards;
}

void InstanceRewardPanel::ShowDropItem(bool win) {
  auto store = Store();
  const int32 type = instance_->chapter_type();
  auto reply = resultScreen_ ? resultScreen_->mLeaveRes : nullptr;
  Drops drops;
  if (type == IT_COG_Offline || type == IT_COG_Quick) {
    // The results may hold several roles; the first entry of the player's own role is taken.
    if (auto result = store->COGOfflineResultReward)
      for (auto& one : result->cog_results())
        if (one.role_id() == store->RoleBaseInfo->id()) {
          drops = one.drop_list();
          break;
        }
  } else if (type == IT_GuildPlunder) {
    ::Show(treasureObj, false);
    for (auto& item : SceneDropingManager::Instance()->guildPlunderDropList) *drops.Add() = *item;
  } else {
    if (reply) drops = reply->drop_list().drop_list();
    const int32 treasures = BattleSceneManager::Instance()->TreasureNum();
    ::Show(treasureObj, win && type == IT_General && treasures > 0);  // nobody throws dice elsewhere
    SetTxt(treasureObjNum, treasures);
    if (slider) slider->fillAmount = static_cast<float>(treasures) / 10;
  }
  if (!drops.empty()) SoundManager::PlayUISound(UISoundID::GetRewards);

  // Shared, because the treasure routine may still need it after this method has returned.
  auto news = MakeShared<News>();
  // A key that the record from the start of the level lacks is new. Keys are grouped by the id of
  // their data row, which EachCell looks up by the reward's id.
  for (auto& [id, piece] : store->RoleBagEquips)
    if (!store->RoleBagEquipsTolevel.contains(id)) news->equips[piece->eData->id()].push_back(id);
  for (auto& [id, core] : store->SoulCoreBagitems())
    if (!store->SoulCoreItemsTolevel.contains(id)) news->soulCores[core->sData->id()].push_back(id);

  // The grid must be known before a cell is built, so EachCell first runs with a callback that
  // only counts. Treasures share the grid and count too: 8 cells of drops and 2 of treasures make
  // 10, which takes the second grid.
  int32 cells = 0;
  auto count = [&](const Rewards& shown) {
    for (auto& reward : shown) EachCell(reward, *news, [&](auto) { cells++; });
  };
  Rewards rewards = GetItemCombit(drops);
  std::ranges::stable_sort(rewards, SortItem);
  count(rewards);
  Handle<Grid> grid;
  if (type == IT_General) {
    ReportCoins(rewards);
    Rewards treasures = reply ? GetItemCombit(reply->drop_list_treasure().drop_list()) : Rewards();
    // Set before counting, because an extra reward isn't split for the first pass and may need
    // fewer cells.
    for (auto& treasure : treasures) treasure.isExtra = true;
    count(treasures);
    grid = GridFor(dropItemGrids, cells);
    StartRoutine(ShowRewardItemTrea(treasures, news, grid, GameUIRoots::Get<FightUICommonPanel>()));
  } else {
    grid = GridFor(dropItemGrids, cells);
    SetFlowStepSkip(FlowSetpType::ExReward, true);
  }
  ShowRewardItem(rewards, *news, grid);
  // Must follow ShowRewardItem, which sets these handles and moves first-pass cells to the front.
  // Each coin goes to index 0 in turn, so SaviorCoin's cell ends up before SacrificeCoin's.
  for (auto& coin : {dropItemInfoSa_, dropItemInfoHelp_})
    if (coin) coin->object->SetSiblingIndex(0);
  ArrangeDrops(grid, dropScrollView);
  ::Show(dropPanel, true);
}

void InstanceRewardPanel::ReportCoins(const Rewards& rewards) {
  // Without either coin nothing is sent; 3 and 2 are sent as a sum of 5 with both parts.
  const int32 sacrificed = CountOf(rewards, SacrificeCoin), saved = CountOf(rewards, SaviorCoin);
  if (sacrificed + saved <= 0) return;
  if (auto season = Store()->invadeSeasonInfoRes)
    CClientSendMessage::SendInvadeUpdateReq(season->seasonid(), sacrificed + saved, sacrificed, saved);
  else
    Console::Error("The season of invasions isn't known: what was won isn't reported");
}

// ---- Cells

void InstanceRewardPanel::ShowRewardItem(const Rewards& rewards, const News& news, Handle<Grid> grid) {
  for (auto& reward : rewards) EachCell(reward, news, [&](auto add) { add(grid); });
}

// Calls for each cell that a reward needs, with what makes it.
void InstanceRewardPanel::EachCell(const Reward& reward, const News& news,
                                   const std::function<void(std::function<void(Handle<Grid>)>)>& add) {
  // The makers are handed out, not run here: the count ignores them, and ShowRewardItem runs each
  // at once. They capture by copy, so they may also be run after this call.
  auto data = DataManager::Instance();
  auto store = Store();
  const int32 firstPass = reward.isExtra ? 0 : GetFirstDropNum(reward.id);
  // One cell for each new id of this row, but no more than the reward's count: a count of 3 with 2
  // new ids gives 2 cells. The first firstPass of them carry the mark.
  auto each = [&](const auto& ids, auto make) {
    for (int32 i = 0; i < std::min(reward.count, static_cast<int32>(ids.size())); i++)
      add([make, id = ids[static_cast<size_t>(i)], isFirst = i < firstPass](Handle<Grid> grid) {
        make(grid, id, isFirst);
      });
  };
  if (reward.isEquip) {
    if (!data->GetEquipInfo(reward.id, store->RoleJobId(), store->DifficultyMode())) return;
    if (auto* pieces = news.equips.Find(reward.id))
      each(*pieces, [this, reward](Handle<Grid> grid, uint64 id, bool isFirst) {
        ShowEquipPic(reward.id, id, grid, reward.isExtra, isFirst);
      });
    return;
  }
  auto item = data->GetItemInfo(reward.id);
  if (!item) return;
  // Such cores have ids of their own and get a cell apiece; plain ones go on below and stack by
  // count.
  if (item->type() == Proto::Com::IT_SoulCore && !IsPlainSoulCore(reward.id)) {
    if (auto* cores = news.soulCores.Find(reward.id))
      each(*cores, [this, reward, item](Handle<Grid> grid, int32 id, bool isFirst) {
        ShowItemPic(*item, 1, grid, reward.isExtra, isFirst)
            ->SetItemType(ItemShowType::ItemShowType_Soulcore, static_cast<uint64>(id));
      });
    return;
  }
  // A stack may split: 5 with 2 for the first pass gives a marked cell of 2 and a plain one of 3.
  // If only 1 of those 2 came, nothing is marked and one cell shows it. If the mark covers the
  // whole count, the plain cell is left out.
  const int32 marked = reward.count >= firstPass ? firstPass : 0;
  if (marked > 0) add([this, item, marked](Handle<Grid> grid) { ShowItemPic(*item, marked, grid, false, true); });
  if (reward.count <= marked) return;
  add([this, reward, item, marked](Handle<Grid> grid) {
    auto cell = ShowItemPic(*item, reward.count - marked, grid, reward.isExtra, false);
    // Coins among the treasures leave the handles alone, so they can't replace the cells of the
    // ordinary drops.
    if (reward.isExtra) return;
    if (reward.id == SaviorCoin) dropItemInfoHelp_ = cell;
    if (reward.id == SacrificeCoin) dropItemInfoSa_ = cell;
  });
}

Handle<DropItemInfo> InstanceRewardPanel::AddCell(Handle<Grid> grid, bool isExtra, bool isFirst) {
  auto cell = AddChild(grid->object, dropItemPrefab);
  // Each such cell goes to the very front, so a later one stands before an earlier one.
  if (isExtra || isFirst) {
    SoundManager::PlayUISound(UISoundID::LevelRewardExItem);
    cell->object->SetSiblingIndex(0);
  }
  cell->object->localScale = Vector3::one * 0.77f;
  ::Show(cell->tipLb, isExtra);
  if (isExtra && cell->tipLb) SoulCoreStars::LayEffect(cell->tipLb, dropScrollView->GetPanel());
  ::Show(cell->firstRewardSp, isFirst);
  return cell;
}

Handle<DropItemInfo> InstanceRewardPanel::ShowItemPic(const Data::Item& item, int32 num, Handle<Grid> grid,
                                                      bool isExtra, bool isFirst) {
  auto cell = AddCell(grid, isExtra, isFirst);
  cell->InitItem(item.id(), num, nullptr);
  cell->ShowNameAndNum(true);
  ::Show(cell->typeLabel, false);
  return cell;
}

Handle<DropItemInfo> InstanceRewardPanel::ShowEquipPic(int32 item, uint64 id, Handle<Grid> grid, bool isExtra,
                                                       bool isFirst) {
  auto cell = AddCell(grid, isExtra, isFirst);
  cell->SetItemType(ItemShowType::ItemShowType_Equip, id);
  cell->InitItem(item, 1, nullptr);
  cell->ShowNameAndNum(true);
  ::Show(cell->typeLabel, false);
  return cell;
}

// ---- Soul cores on skills

void InstanceRewardPanel::ShowSoulCores() {
  std::vector<Shared<SoulCoreItemVo>> cores;
  for (auto& [id, core] : Store()->SoulCoresOnSkillsTolevel)
    if (core) cores.push_back(core);
  std::ranges::stable_sort(cores, std::less(), [](auto& core) {
    const SoulCoreInfo& info = *core->sInfo;
    // False sorts before true, so cores at the top level for their stars go last: with 3 stars,
    // level 30 comes after level 29. Then higher quality and higher level lead, and the lower id
    // breaks a tie before stars and progress do.
    return std::tuple(info.Lv == info.StarLv * 10, -core->sData->quality(), -info.Lv, core->sData->id(), -info.StarLv,
                      -info.ProgLv);
  });
  auto grid = GridFor(soulcoreGrids, static_cast<int32>(cores.size()));
  for (auto& core : cores) {
    auto item = AddChild(grid->object, soulcorePrefab);
    item->object->localScale = Vector3::one * 0.85f;
    item->UpdateSoulCoreItem(core);
  }
  soulcorePrefab->object->SetActive(false);
  grid->Reposition();
}
