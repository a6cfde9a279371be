/*
 * Collects pieces of equipment worth offering to the hero and hands them out one at a time.
 * AddEquipToRecommendList filters a new piece and keeps the best for each place and job; HasBetter
 * and GetOneEquipFromEquipList test it again when asked, because the hero and his bag may have
 * changed. Refusals are kept apart from these lists, as ids in the player preferences.
 */
#include "features/guide/RecommendManager.h"

#include "account/RoleKey.h"
#include "battle/unit/FightForce.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"

// From this quality on, a worn piece is no longer offered a replacement.
constexpr int32 kGoodQuality = 4;

// Fight value as a whole number; a piece without eInfo scores 0.
static int32 ScoreOf(const RoleBagItemVo& piece) {
  float score = 0;
  if (piece.eInfo) Ex::CalculateEquipFightLevel(piece.eInfo.Get(), piece.eData, score, true);
  return ToInt(score);
}
// Strictly better: with equal scores the piece already there stays.
bool RecommendManager::IsBetter(const RoleBagItemVo& piece, const RoleBagItemVo& than) {
  return ScoreOf(piece) > ScoreOf(than);
}

void RecommendManager::AddEquipToRecommendList(Shared<RoleBagItemVo> piece) {
  if (!piece || std::ranges::count(EquipList, piece)) return;
  auto store = Store();
  auto& row = *piece->eData;
  // Hero of level 30, EquipLessLevel of 5: a piece for level 35 passes, one for 36 doesn't.
  if ((row.require_role() > 0 && row.require_role() != store->RoleJob()) ||
      store->RoleBaseInfo->level() < row.require_level() - store->EquipLessLevel() ||
      !DataManager::Instance()->EquipPosWear_posUnlock(RoleEquipType{row.wear_pos()}))
    return;
  if (auto worn = store->GetRoleEquipByWearPos(row.wear_pos(), false)) {
    if (!IsBetter(*piece, *worn)) return;
    if (worn->eData->quality() >= kGoodQuality) return EquipListMore.push_back(piece);
  }
  // A rival has the same place and the same job; the newcomer must beat it to take its entry.
  auto rival = std::ranges::find_if(EquipList, [&](auto& other) {
    return other->eData->wear_pos() == row.wear_pos() && other->eData->require_role() == row.require_role();
  });
  if (rival != EquipList.end()) {
    if (!IsBetter(*piece, **rival)) return;
    EquipList.erase(rival);
  }
  EquipList.push_back(piece);
}

static std::string IdOf(const RoleBagItemVo& piece) { return std::to_string(piece.eInfo->item_info().id()); }
// Compares whole ids between commas, so 12 isn't found in 123.
static bool WasRefused(const RoleBagItemVo& piece) {
  const auto ids = Split(QevPlayerPrefs::Instance()->GetString(RoleKey("RefusedEquipment"), ""), ',');
  return std::ranges::count(ids, IdOf(piece)) > 0;
}

void RecommendManager::Refuse(const RoleBagItemVo& piece) {
  // The list is written anew: from "5,8,9" with 8 gone from the bag, refusing 12 keeps 12, 5 and
  // 9.
  std::string ids = IdOf(piece);
  for (auto& [id, other] : Store()->RoleBagEquips)  // those that have gone are forgotten
    if (other.Get() != &piece && WasRefused(*other)) ids += "," + IdOf(*other);
  QevPlayerPrefs::Instance()->SetString(RoleKey("RefusedEquipment"), ids);
}
bool RecommendManager::IsRefused(const RoleBagItemVo& piece) const {
  // A refusal at 500 also covers a piece of 480 for that place, but not one of 520.
  for (auto& [id, other] : Store()->RoleBagEquips)
    if (other->eData->wear_pos() == piece.eData->wear_pos() && !IsBetter(piece, *other) && WasRefused(*other))
      return true;
  return false;
}

// Whether the hero would gain by it as he is now.
static bool IsWanted(const RoleBagItemVo& piece) {
  auto store = Store();
  const auto& row = *piece.eData;
  if (row.require_role() != store->RoleJobId() ||
      !store->GetRoleBagItemVoById(piece.eInfo->item_info().id(), BagShowType::BagShowType_Item))
    return false;
  auto worn = store->GetRoleEquipByWearPos(row.wear_pos(), false);
  return !worn || (RecommendManager::IsBetter(piece, *worn) && worn->eData->quality() < kGoodQuality);
}
bool RecommendManager::HasBetter() const {
  return std::ranges::any_of(EquipList, [](auto& piece) { return IsWanted(*piece); });
}

// The last one first. What another job wears stays.
Shared<RoleBagItemVo> RecommendManager::GetOneEquipFromEquipList() {
  // Counting down keeps i right after an erase. Pieces no longer wanted are dropped on the way.
  for (size_t i = EquipList.size(); i-- > 0;) {
    if (EquipList[i]->eData->require_role() != Store()->RoleJobId()) continue;
    auto piece = EquipList[i];
    EquipList.erase(EquipList.begin() + static_cast<std::ptrdiff_t>(i));
    if (IsWanted(*piece)) return piece;
  }
  return nullptr;
}
