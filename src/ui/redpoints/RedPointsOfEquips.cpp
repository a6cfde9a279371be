/*
 * Marks equipment that can be put on or strengthened, gems that fit a place, runes that can be
 * upgraded and newly gained head shots, frames and titles. The two checks over wear positions 1 to
 * 10 clear their own kind of mark in EquipRedPointState, set it afresh and then tell the main
 * city. CheckBagRedPoints and CheckGemRedPoints write to a RedFlag instead, and only while their
 * switch is on. ItemAddToRedPoint and ItemRemoveToRedPoint turn a change in the bag into the check
 * it calls for.
 */
#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_gem_stone.pb.h"
#include "data/data_inlaid_pos.pb.h"
#include "data/data_item.pb.h"
#include "data/data_streng_consum.pb.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "ui/redpoints/RedPointManager.h"

// Marks of equipment, gems, runes and new items.

static int32 KeyOf(const RoleBagItemVo& piece) { return static_cast<int32>(piece.eInfo->item_info().id()); }
static constexpr int32 Gem = 15;  // kind of item

// --- Equipment

void RedPointManager::CheckEmptyEquipPos() {
  auto store = Store();
  auto& marks = EquipRedPointState();
  // Cleared first, so a position filled since the last run loses its mark. One is marked again
  // when it is unlocked, nothing is worn there and the role has a piece for it.
  marks.RemoveOneTypePoint(EquipRedPoint::EquipPosEmpty);
  for (int32 position = 1; position <= 10; position++)
    if (DataManager::Instance()->EquipPosWear_posUnlock(static_cast<RoleEquipType>(position)) &&
        !store->GetRoleEquipByWearPos(position, false) &&
        store->HaveEquipByWearPos(static_cast<Proto::Com::EquipWearPos>(position)))
      marks.AddPoint(-position, EquipRedPoint::EquipPosEmpty);
  UpdateMainCity();
}

// Looks up the cost row one level above the piece's own. It reads eInfo and eData unchecked, so
// both must be set. The answer can be null, which callers test before CanPay.
static Ptr<Data::StrengConsum> NextStrength(const RoleBagItemVo& piece) {
  return DataManager::Instance()->GetEquipStrengConsumeInfo(piece.eInfo->equip_grow_info().streng_level() + 1,
                                                            piece.eData->equip_level(), piece.eData->wear_pos(),
                                                            piece.eData->quality());
}
// The three costs are tested one by one, and having exactly the count is enough. A count of 0 is
// met by a quantity of 0.
static bool CanPay(const Data::StrengConsum& row) {
  auto has = [](int32 item, int32 count) { return Store()->GetRoleBagItemVoQtyByDataId(item) >= count; };
  return has(row.consum_id(), row.consum_count()) && has(row.consum2_id(), row.consum2_count()) &&
         has(row.consum3_id(), row.consum3_count());
}

void RedPointManager::CheckEquipEquipStrengthen() {
  auto store = Store();
  auto& marks = EquipRedPointState();
  marks.RemoveOneTypePoint(EquipRedPoint::EquipStrengthen);
  const int32 limit = store->GetStrengLvLimit();
  for (int32 position = 1; position <= 10; position++) {
    if (!DataManager::Instance()->EquipPosWear_posUnlock(RoleEquipType{position})) continue;
    auto piece = store->GetRoleEquipByWearPos(position, false);
    auto next = piece ? NextStrength(*piece) : nullptr;
    // The limit applies to the level to be reached: with a limit of 20, a piece at 19 can be
    // marked and one at 20 can't.
    if (next && next->streng_level() <= limit && CanPay(*next))
      marks.AddPoint(KeyOf(*piece), EquipRedPoint::EquipStrengthen);
  }
  UpdateMainCity();
}

void RedPointManager::CheckOneEquipStrengthen(const RoleBagItemVo* piece) {
  if (!piece || !piece->eInfo || !piece->eData) return;
  auto next = NextStrength(*piece);
  // Just this piece was looked at, so its own mark is set from the outcome and the other pieces
  // keep theirs.
  EquipRedPointState().SetPoint(KeyOf(*piece), EquipRedPoint::EquipStrengthen, next && CanPay(*next));
}

bool RedPointManager::EquipRedPointCheck(int32 key, EquipRedPoint marks) {
  return EquipRedPointState().CheckPoint(key, marks);
}
void RedPointManager::EquipDisplayPoint(int32 key, EquipRedPoint marks) {
  EquipRedPointState().AddPoint(key, marks);
  UpdateMainCity();
}
void RedPointManager::EquipHidePoint(int32 key, EquipRedPoint marks) {
  EquipRedPointState().RemovePoint(key, marks);
  UpdateMainCity();
}
void RedPointManager::EquipRemoveOneTypePoint(EquipRedPoint marks) {
  EquipRedPointState().RemoveOneTypePoint(marks);
  UpdateMainCity();
}
bool RedPointManager::EquipCheckNeedShow() { return EquipRedPointState().CheckNeedShow(EquipRedPoint::All); }

bool RedPointManager::CheckEquipRedPointByType(EquipBagShowType page, EquipRedPoint marks) {
  // Pieces without eInfo are passed over, because KeyOf reads the id from it.
  return std::ranges::any_of(Store()->GetBagEquipOrdeByType(page),
                             [&](auto& piece) { return piece->eInfo && EquipRedPointCheck(KeyOf(*piece), marks); });
}

bool RedPointManager::EnableBagEquipResolveRedPoint() {
  auto store = Store();
  return static_cast<int32>(store->RoleBagEquips.size()) > store->CurrentBagNum;
}

// --- Bag

void RedPointManager::CheckBagRedPoints() {
  if (enableBagRedPoint_) NeedShowBagPoint = !Store()->BagRedPointIds.empty();
}
bool RedPointManager::CheckBagRedPoint(uint64 id) {
  auto& ids = Store()->BagRedPointIds;
  return Has(ids, id);
}
void RedPointManager::RemoveBagRedPoint(uint64 id) { Store()->RomveBagRedPoint(id); }

// --- Gems and runes

const std::vector<RedPointManager::GemPlace>& RedPointManager::GemPlaces() {
  // An empty vector means not made yet, so tables without a row of type 2 would be walked again on
  // each call.
  if (!gemPlaces_.empty()) return gemPlaces_;
  auto tables = DataManager::Instance();
  for (auto& row : tables->InlaidPosList()) {
    if (row->type() != 2) continue;
    auto& place = gemPlaces_.emplace_back(row->pos());
    // The place collects the gems whose stat_type1 equals this number. Doing it here spares
    // CheckGemRedPoint the gem table.
    const int32 kind = Ex::ParseInt(row->pos_type(), -1);
    for (auto& gem : tables->GemStoneList())
      if (gem->stat_type1() == kind) place.levels.Add(gem->id(), gem->level());
  }
  return gemPlaces_;
}

bool RedPointManager::CheckGemRedPoint(int32 position) {
  const GemPlace* place = nullptr;
  for (auto& one : GemPlaces())
    if (one.pos == position) place = &one;
  // A position that isn't in GemPlaces gives false. One fitting gem in the bag is enough; an item
  // missing from levels reads as 0 and doesn't count.
  return place && std::ranges::any_of(Store()->RoleBagitems, [&](auto& entry) {
           auto& item = entry.value->iData;
           return item && item->typedesc() == Gem && place->levels.Or(item->id()) > 0;
         });
}

void RedPointManager::CheckGemRedPoints() {
  if (enablePlateRedPoint_)
    NeedShowPlatePoint = std::ranges::any_of(GemPlaces(), [&](auto& place) { return CheckGemRedPoint(place.pos); });
}

void RedPointManager::CheckRuneCanUpgrade() {
  RuneCanUpgrade = Store()->GetRuneUplevelState();
  UpdateMainCity();
}

// --- New items

void RedPointManager::AddNewItemRedPoint(const RoleBagItemVo* item) {
  if (item) AddNewItemRedPoint(item->iData);
}
void RedPointManager::AddNewItemRedPoint(Ptr<Data::Item> item) {
  static const Map<int32, ItemRedPoint> marks{
      {30, ItemRedPoint::NewHeadshot}, {31, ItemRedPoint::NewHeadframe}, {32, ItemRedPoint::NewTitle}};
  auto* mark = item ? marks.Find(item->effect_type()) : nullptr;
  // An item whose key is already in the store is left alone, so gaining it twice doesn't mark it
  // again.
  if (mark && !ItemRedPointState().ContainsKey(item->id())) ItemRedPointState().AddPoint(item->id(), *mark);
}
bool RedPointManager::EnableHeadIconRedPoint() {
  return EnableHeadshotRedPoint() || EnableHeadframesRedPoint() || EnableTitleRedPoint();
}
bool RedPointManager::EnableHeadshotRedPoint() { return ItemRedPointState().CheckNeedShow(ItemRedPoint::NewHeadshot); }
bool RedPointManager::EnableHeadframesRedPoint() {
  return ItemRedPointState().CheckNeedShow(ItemRedPoint::NewHeadframe);
}
bool RedPointManager::EnableTitleRedPoint() { return ItemRedPointState().CheckNeedShow(ItemRedPoint::NewTitle); }

void RedPointManager::ItemAddToRedPoint(Ptr<Data::Item> item) {
  constexpr int32 GhostSoul = 9;
  if (!item) return;
  // Stands apart from the chain below, so a token is noted whether or not one of those checks runs
  // as well.
  auto lottery = Store()->EventInfoManager()->TurntableLotteryManager();
  if (lottery->IsActive() && (item->id() == lottery->StepOneTokenId() || item->id() == lottery->StepTwoTokenId()))
    SetIsNewTurntableLotteryToken(true);
  // At most one check runs for an item: the first that matches with its switch on.
  if (enablePlateRedPoint_ && item->typedesc() == Gem)
    CheckGemRedPoints();
  else if (enableSkillRedPoint_ && item->id() == kSkillPoint)
    CheckSkillRedPoints();
  else if (enableGhostRedPoint_ && (item->id() == kSpiritSugar || item->effect_type() == GhostSoul))
    CheckGhostRedPoints();
}
void RedPointManager::ItemRemoveToRedPoint(Ptr<Data::Item> item) {
  if (item && enablePlateRedPoint_ && item->typedesc() == Gem) CheckGemRedPoints();
}
