/*
 * Finds what the role can improve, activate, claim or buy among skills, talents, recommended
 * builds, soul cores, ghost gods, fashions and the handbook. The skill and soul core checks clear
 * their own kind of mark in a store, then walk the skill table or the placed cores and set it
 * again by id. The other checks leave their outcome in a plain bool or a RedFlag, or just return
 * it. A plain bool sends no message when it changes, so the talent and build checks call
 * UpdateMainCity themselves.
 */
#include "app/AppGlobal.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_draw.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "data/data_equip_recommend.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_fashion_type.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_exp.pb.h"
#include "data/data_ghost_quailty.pb.h"
#include "data/data_handbook_equip.pb.h"
#include "data/data_handbook_rune.pb.h"
#include "data/data_handbook_soulcore.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_top_available_tree.pb.h"
#include "data/data_transactions.pb.h"
#include "data/rows/Fashions.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/settings/GameSystemSetting.h"
#include "features/shop/SalesManager.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/redpoints/RedPointManager.h"

// Marks of skills, talents, builds, soul cores, ghost gods, fashions and the handbook.

void RedPointManager::CheckSkillRedPoints() {
  constexpr int32 WeaponLeaf = 10000;  // counts without being in a link
  auto& marks = SkillRedPointState();
  // Cleared before the switch is tested, so no leaf stays marked as able to rise while the switch
  // is off.
  marks.RemoveOneTypePoint(SkillRedPointType::SkillCanUp);
  if (!enableSkillRedPoint_) return;
  auto store = Store();
  auto tables = DataManager::Instance();
  // Gathered here and assigned once after the loop. Writing the RedFlag as false first and then
  // true would send two messages when it was on and stays on.
  bool any = false;
  for (auto& leaf : tables->GetSkillTree()) {
    if (leaf->job() != store->RoleJobId()) continue;
    // A job_sign of 0 or kEveryStyle suits any style; another value must be the role's own.
    if (leaf->job_sign() != 0 && leaf->job_sign() != kEveryStyle && leaf->job_sign() != store->JobSkillType()) continue;
    if (store->RoleBaseInfo->level() < leaf->unlock_level()) continue;
    if (!store->IsUnlockJob(leaf->job(), leaf->skill_type())) continue;
    if (leaf->leaf_id() != WeaponLeaf && !store->GetSkillisEquipByLeafid(leaf->leaf_id())) continue;
    if (!tables->CheckSkillTreeCanUp(leaf->leaf_id(), 1)) continue;
    marks.AddPoint(leaf->leaf_id(), SkillRedPointType::SkillCanUp);
    any = true;
  }
  NeedShowSkillPoint = any;
  UpdateMainCity();
}

void RedPointManager::CheckSkillCanEquipRedPoint() {
  // Here the switch comes before the clearing, so marks set earlier stay while it is off.
  if (!enableSkillRedPoint_) return;
  auto& marks = SkillRedPointState();
  marks.RemoveOneTypePoint(SkillRedPointType::SkillCanEquip);
  auto store = Store();
  auto tables = DataManager::Instance();
  // Room means leaf 0 in a link other than 0, at a position for which GetSkillPosState holds.
  // Without room the old marks are already gone and none are added, as there is nowhere to put a
  // skill.
  bool hasRoom = false;
  for (auto& [link, leaves] : store->SkillLinkDic())
    for (auto& [position, leaf] : leaves)
      if (link != 0 && leaf == 0 && tables->GetSkillPosState(position, link)) hasRoom = true;
  if (hasRoom)
    for (auto& leaf : tables->GetSkillTree()) {
      if (leaf->job() != store->RoleJobId()) continue;
      if (leaf->skill_type() != 0 && leaf->skill_type() != store->JobSkillType()) continue;
      if (store->RoleBaseInfo->level() < leaf->unlock_level()) continue;
      if (leaf->skill_equip() != 1 && leaf->skill_equip() != 2) continue;
      if (!store->IsUnlockJob(leaf->job(), leaf->skill_type())) continue;
      if (store->GetSkillisEquipByLeafid(leaf->leaf_id())) continue;
      marks.AddPoint(leaf->leaf_id(), SkillRedPointType::SkillCanEquip);
    }
  UpdateMainCity();
}

void RedPointManager::CheckTalentTree() {
  auto store = Store();
  auto canRise = [&](int32 tree) {
    auto row = DataManager::Instance()->GetTopAvailableTree(tree);
    // A tree without a row can't rise. The level is tested before the talents, so a tree above the
    // role's top_level gives false whatever CanRise would say.
    return row && store->RoleBaseInfo->top_level() >= row->unlock_level() &&
           std::ranges::any_of(DataManager::Instance()->GetTopAvailableByTreeid(tree),
                               [](auto talent) { return TopTreeDataMgr::Instance()->CanRise(*talent); });
  };
  TalentTree_1 = canRise(1);
  TalentTree_2 = canRise(2);
  TalentTree_3 = canRise(3);
  TalentTree_4 = canRise(4);
  UpdateMainCity();
}

void RedPointManager::CheckRcConfig_RedPoint() {
  auto store = Store();
  auto hasReward = [&](int32 order) {
    auto row = DataManager::Instance()->GetEquipRecommendByOrder(store->RoleJobId(), store->JobSkillType(), order);
    if (!row || row->reward().empty()) return false;
    const int32 progress = store->GetRecommendProgress(*row);
    // Parts are split by ';' and start with the progress they need. With "3,x;6,y" and a progress
    // of 4, the part of 3 is looked at and that of 6 is skipped. A skipped part doesn't end the
    // loop, so the parts needn't be in rising order.
    for (auto& reward : Split(row->reward(), ';')) {
      const int32 needed = Ex::ParseInt(Split(reward, ',').front());
      if (progress < needed) continue;
      // An empty value under this tag means the reward hasn't been claimed yet, and one such
      // reward is enough.
      if (store->GetSignStrValueWithOutClear(NetDataMgr::RewardTag(row->order(), needed)).empty()) return true;
    }
    return false;
  };
  RcConfig_1RedPoint = hasReward(1);
  RcConfig_2RedPoint = hasReward(2);
  RcConfig_3RedPoint = hasReward(3);
  UpdateMainCity();
}

// --- Soul cores on skills

void RedPointManager::CheckEquipSoulCoreCanAdvanced() {
  auto& marks = SoulCoreRedPointState();
  // Removes this check's kind alone. The three checks of placed cores share one store, with the
  // bits 4, 8 and 16, and must not wipe each other's results.
  marks.RemoveOneTypePoint(SoulCoreRedPointPos::EquipSoulCoreCanAdvanced);
  for (auto& [id, place] : Store()->SoulCoresOnSkills())
    if (DataManager::Instance()->CheckSoulCoreProgressConsum(place->id))
      marks.AddPoint(place->id, SoulCoreRedPointPos::EquipSoulCoreCanAdvanced);
  UpdateMainCity();
}

void RedPointManager::CheckEquipSoulCoreCanUpgrade() {
  auto& marks = SoulCoreRedPointState();
  marks.RemoveOneTypePoint(SoulCoreRedPointPos::EquipSoulCoreCanUpgrade);
  // Tested after the clearing, so earlier marks go even when the function isn't open.
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::SoulCoreSublime)) return;
  auto store = Store();
  // A core that the bag lookup doesn't find is passed over, because the assist check needs the
  // core itself.
  for (auto& [id, place] : store->SoulCoresOnSkills())
    if (auto core = store->GetSoulCoreBagItemVoById(place->id); core && store->CheckBreachSoulCoreAssist(*core))
      marks.AddPoint(place->id, SoulCoreRedPointPos::EquipSoulCoreCanUpgrade);
  UpdateMainCity();
}

void RedPointManager::CheckEquipSoulCoreCanLvUp() {
  auto& marks = SoulCoreRedPointState();
  marks.RemoveOneTypePoint(SoulCoreRedPointPos::EquipSoulCoreCanLvUp);
  auto store = Store();
  for (auto& [id, place] : store->SoulCoresOnSkills())
    if (auto core = store->GetSoulCoreBagItemVoById(place->id); core && store->CheckLevelUpSoulCoreAssist(*core))
      marks.AddPoint(place->id, SoulCoreRedPointPos::EquipSoulCoreCanLvUp);
  UpdateMainCity();
}

bool RedPointManager::EnableBagSoulCoreResolveRedPoint() {
  auto store = Store();
  return store->CurrentSoulCoreBagNum() > store->MaxSoulCoreBagNum;
}

bool RedPointManager::CheckSoulCoreDrawPoolCost(int32 id) {
  auto store = Store();
  if (!store->DrawPool) return false;
  // The first pool with this id decides. Holding one of its cost item is enough, and an unknown id
  // gives false.
  for (auto& pool : store->DrawPool->cardpoollist())
    if (pool.cardpoolid() == id) return store->GetRoleBagItemNumByDataId(pool.costitemid()) > 0;
  return false;
}

bool RedPointManager::CheckAllSoulCoreDrawPoolCost() {
  auto store = Store();
  return store->DrawPool && std::ranges::any_of(store->DrawPool->cardpoollist(), [&](auto& pool) {
           return CheckSoulCoreDrawPoolCost(pool.cardpoolid());
         });
}

// --- Ghost gods

void RedPointManager::CheckGhostRedPoints() {
  if (!enableGhostRedPoint_) return;
  auto& owned = Store()->ALLGhostGodList;
  // A ghost god the role doesn't own is tested for activation, an owned one for its next level.
  NeedShowGhostPoint = std::ranges::any_of(DataManager::Instance()->GhostGodList(), [&](auto& row) {
    auto ghost = std::ranges::find(owned, row->id(), [](auto& mine) { return mine->id(); });
    return ghost == owned.end() ? CheckGhostCanActive(row->id()) : CheckGhostCanLevelUp(ghost->Get());
  });
}

bool RedPointManager::CheckGhostCanLevelUp(const Proto::Com::GhoestGodBaseInfo* ghost) {
  constexpr int32 GateLevel = 5, GateInstance = 1065;
  if (!ghost) return false;
  auto store = Store();
  auto tables = DataManager::Instance();
  const auto level = static_cast<int32>(ghost->level());
  auto quality = tables->GetGhostQualityInfo(ghost->id(), ghost->quailty());
  if (!quality || level == quality->max_level()) return false;
  // The gate stands at level 5 alone; at other levels the instance isn't asked for.
  if (level == GateLevel && !store->IsInstancePass(GateInstance, 1)) return false;
  // The row is looked up by the present level, and what has been earned counts towards it. With
  // exp 100 and cur_exp 30, 70 of kSpiritSugar are enough.
  auto next = tables->GetGhostGodExp(level);
  return next && store->GetRoleBagItemNumByDataId(kSpiritSugar) >= next->exp() - static_cast<int32>(ghost->cur_exp());
}

bool RedPointManager::CheckGhostCanActive(int32 ghostId) { return Store()->GetBagHasGhost(ghostId); }

// --- Fashions

void RedPointManager::CheckFashionSalesRedPoints() {
  if (!enableFashionRedPoint_) return;
  using enum TransactionType;
  std::vector<int32> seen;
  for (auto& id : Split(AppGlobal::GameSetting()->GetStringSetting("setting.seen_fashion_sales"), ','))
    if (auto number = ParseNumber<int32>(id)) seen.push_back(*number);
  auto sales = SalesManager::Instance()->GetTransactionsSalesByTypes({Fashion, LotteryAxe, RoleJob, Passport});
  // The flag goes off only when sizes match and each sale has been seen. Seen 1,2 against sales
  // 1,3 raises it for the new 3; seen 1,2,3 against sales 1,2 raises it through the sizes, so a
  // sale that has ended also counts.
  NeedShowFashionPoint =
      seen.size() != sales.size() || !std::ranges::all_of(sales, [&](auto& sale) { return Has(seen, sale->id()); });
}

bool RedPointManager::CheckFashionByFashionType(Ptr<Data::FashionType> type) {
  auto store = Store();
  auto fashions = store->FashionInfo();
  auto& owned = fashions->FashionInfoList();
  const auto kind = static_cast<Proto::Com::FashionType>(type ? type->fashion_type() : 0);
  const int32 job = store->OnlyJobId(), state = type ? type->status() : 0;
  for (auto& row : DataManager::Instance()->GetFashionListByFashionType(kind)) {
    if (!IsAbleWear(*row, job, state)) continue;
    if (std::ranges::find(owned, row->fashion_id(), [](auto& mine) { return mine->DataId(); }) != owned.end()) {
      // An owned fashion counts when its entry in NewFashionDic is false, and a missing entry
      // doesn't. Its price is not looked at.
      if (auto* seen = fashions->NewFashionDic().Find(row->fashion_id()); seen && !*seen) return true;
      continue;
    }
    // The price is an item and a count: "501,20" is met by 20 of item 501. A text that doesn't
    // split into two parts is passed over.
    auto price = Split(row->unlock_price(), ',');
    if (price.size() == 2 && store->GetRoleBagItemNumByDataId(Ex::ParseInt(price[0])) >= Ex::ParseInt(price[1]))
      return true;
  }
  return false;
}

// --- Handbook

template <class Rows, class State>
bool RedPointManager::CheckHandbookReward(bool& flag, const Rows& rows, State state) {
  // The three handbook checks differ in their rows and in how state looks one up. The result also
  // stays in flag, where EnableHandbookScreenRedPoint reads it later without walking the rows
  // again.
  flag = std::ranges::any_of(rows, [&](auto& row) { return state(row->id()) == CollectState::receive; });
  if (!flag) UpdateMainCity();
  return flag;
}
bool RedPointManager::CheckHandbookEquipReward() {
  return CheckHandbookReward(HandbookRewardEquipRedPoint, DataManager::Instance()->GetHandbookEquipAll(),
                             [](int32 row) { return HandbookDataMgr::Instance()->GetEquipCollectState(row); });
}
bool RedPointManager::CheckHandbookRuneReward() {
  return CheckHandbookReward(HandbookRewardRuneRedPoint, DataManager::Instance()->GetHandbookRuneAll(),
                             [](int32 row) { return HandbookDataMgr::Instance()->GetRuneCollectState(row); });
}
bool RedPointManager::CheckHandbookSoulReward() {
  return CheckHandbookReward(HandbookRewardSoulRedPoint, DataManager::Instance()->GetHandbookSoulcoreAll(),
                             [](int32 row) { return HandbookDataMgr::Instance()->GetSoulCollectState(row); });
}
bool RedPointManager::EnableHandbookScreenRedPoint() {
  auto handbook = HandbookDataMgr::Instance();
  return handbook->IsActive() || handbook->CanAddEntry() || HandbookRewardEquipRedPoint || HandbookRewardRuneRedPoint ||
         HandbookRewardSoulRedPoint;
}
