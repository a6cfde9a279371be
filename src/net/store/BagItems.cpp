// What lies in the bag, as the server sends it and as screens ask for it.
#include "app/GameAppStateManager.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "cs/cs_item.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "data/data_Item_Exchange.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_gem_stone.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "features/city/CityAreas.h"
#include "features/forge/compound/ComposeScreen.h"
#include "features/guide/RecommendManager.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/items/RoleBagItemVo.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "net/store/Owned.h"
#include "ui/GameUIRoots.h"
#include "ui/UINetWaitting.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::Com;

using Item = Shared<RoleBagItemVo>;
using Items = Map<uint64, Item>;

namespace {

constexpr int32 kGhostGod = 9;  // effect of an item

// Ids of the table row, of which the bag knows three kinds.
int32 RowId(const RoleBagItemVo& item) {
  // An item row wins over an equipment row, and that over a rune row; an entry with none of the
  // three gives 0.
  return item.iData ? item.iData->id() : item.eData ? item.eData->id() : item.rData ? item.rData->item_id() : 0;
}
Item FirstOf(const Items& items, int32 rowId) {
  for (auto& [id, item] : items)
    if (RowId(*item) == rowId) return item;
  return nullptr;
}
// The bags are searched in the order given, so an earlier one wins if two of them hold the id.
// Null if none does.
Item FirstOf(std::initializer_list<const Items*> bags, uint64 id) {
  for (auto* bag : bags)
    if (auto* item = bag->Find(id)) return *item;
  return nullptr;
}

// The entry points at info inside the message and names the message as its owner, so the data is
// not copied and must not outlive its message. Null comes back when the item table has no row for
// the id. Both callers drop such an entry, which is why other methods read iData of RoleBagitems
// without a check.
template <class Whole>
Item NewItem(const Shared<Whole>& whole, ItemInfo& info) {
  auto item = MakeShared<RoleBagItemVo>();
  item->bItem = true;
  item->iInfo = {whole, &info};
  item->iData = DataManager::Instance()->GetItemInfo(info.data_id());
  return item->iData ? item : nullptr;
}

// One mark for each drawing id: a further copy of a drawing that is already marked changes nothing
// and sends no second message to the main city.
void MarkDrawing(int32 itemId) {
  auto& marks = RedPointManager::Instance()->CastingRedPointState();
  if (marks.ContainsKey(itemId)) return;
  marks.AddPoint(itemId, CastingRedPoint::GetNewDrawing);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

// Called for pieces that are new to the bag, not for those whose data is merely renewed. The
// recommendation waits on the Role function being open; the compose screen hears of the piece
// whenever it exists.
void OfferPiece(const Item& piece) {
  if (DataManager::Instance()->IsFunctionOpen(FunctionType::Role))
    RecommendManager::Instance()->AddEquipToRecommendList(piece);
  if (auto screen = GameUIRoots::Get<ComposeScreen>()) screen->OnClickCompose(piece);
}

void RefreshHandBook() {
  UINetWaitting::RemoveByTag(NetDataMgr::tagRefreshHandBook);
  HandbookDataMgr::Instance()->SendHandbookInfoReq();
  RedPointManager::Instance()->CheckRcConfig_RedPoint();
}

}  // namespace

// Gathers calls: the first starts a timer under the tag, and calls made while it runs do nothing,
// so three messages in that span lead to one handbook request. Outside the main city no timer is
// started.
void TellHandbook() {
  constexpr auto kTimer = NetDataMgr::tagRefreshHandBook;
  if (!TimerBehaviour::Instance()->IsExecuting(kTimer) && GameAppStateManager::IsIn(GameAppState::MainCity))
    TimerBehaviour::After(1, On<&RefreshHandBook>(), true, kTimer);
}

// ---- Questions

bool NetDataMgr::IsBagFull() const { return static_cast<int32>(RoleBagEquips.size()) >= CurrentBagNum; }

// The type of list decides which maps are searched. Drawings are in none of them, so their ids are
// not found here. An unknown id or a type without a case gives null.
Item NetDataMgr::GetRoleBagItemVoById(uint64 id, BagShowType showType) {
  switch (showType) {
    case BagShowType::BagShowType_Item: return FirstOf({&RoleBagitems, &RoleRuneItems, &RoleBagEquips}, id);
    case BagShowType::BagShowType_Equip: return FirstOf({&RoleBagEquips, &RoleBagFashions}, id);
    case BagShowType::BagShowType_EquipOnBody: return EquipsOnBody().Or(id);
    case BagShowType::BagShowType_FashionOnBody: return FashionsOnBody.Or(id);
  }
  return nullptr;
}

// Equipment is asked first and plain items last. Of several copies with the same table id the
// first one met is returned, so this suits questions about the kind of thing, not about one
// certain piece.
Item NetDataMgr::GetRoleBagItemVoByDataId(int32 dataId) {
  for (auto* bag : {&RoleBagEquips, &RoleBagFashions, &RoleRuneItems, &RoleBagitems})
    if (auto item = FirstOf(*bag, dataId)) return item;
  return nullptr;
}

// Runes and drawings do not count as had here, although the role may own them.
bool NetDataMgr::IsHaveItemOrEquip(int32 dataId) {
  return FirstOf(RoleBagitems, dataId) || FirstOf(RoleBagEquips, dataId) || isAcquiredFashionByDataId(dataId);
}
bool NetDataMgr::isAcquiredFashionByDataId(int32 dataId) { return static_cast<bool>(FirstOf(RoleBagFashions, dataId)); }

// An affix names an element if its entry row is of type kFunction and the function row behind it
// of type kElement; the affix value is then the element. A piece without such an affix counts as
// physical. So a piece whose one element affix has value 4 gives true for 4 and false for 1, while
// a piece with none gives true for 1. A null piece has no attribute at all.
bool NetDataMgr::IsHaveAttribute(Shared<EquipInfo> piece, int32 attribute) {
  constexpr int32 kFunction = 3, kElement = 7, kPhysical = 1;
  if (!piece) return false;
  bool hasElement = false;
  auto tables = DataManager::Instance();
  auto& spec = piece->equip_spec_info();
  for (auto* info : {&spec.post_entry_info(), &spec.pre_entry_info()})
    for (auto& affix : info->entry_stats()) {
      auto row = tables->GetEntryById(affix.entry_id());
      if (!row || row->entry_type() != kFunction) continue;
      auto function = tables->GetFunctionEntryById(row->entry_pram());
      if (!function || function->function_type() != kElement) continue;
      if (affix.val() == attribute) return true;
      // Noted although the value did not match: an element of another kind still keeps the piece
      // from counting as physical.
      hasElement = true;
    }
  return !hasElement && attribute == kPhysical;
}
bool NetDataMgr::IsHaveAttribute(const std::vector<Item>& pieces, int32 attribute) {
  return std::ranges::any_of(pieces, [&](auto& piece) { return IsHaveAttribute(piece->eInfo, attribute); });
}

// Several stacks may share a table id, so their counts are added: stacks of 30 and 12 give 42. Ids
// of which the bag has none are absent from the result.
Map<int32, int32> NetDataMgr::GetRoleBagItemCount(int32 type) {
  Map<int32, int32> counts;
  for (auto& [id, item] : RoleBagitems)
    if (item->iData->type() == type) counts[item->iData->id()] += item->iInfo->overlap_count();
  return counts;
}

bool NetDataMgr::CheckCanChange(int32 targetId, int32 needNum) {
  auto row = DataManager::Instance()->GetExchangeItemById(targetId);
  if (!row) return false;
  // The price is for num pieces, so the cost of a part is rounded up. With price 5 for 2 pieces
  // and needNum 3, the cost is 7.5, and 8 of the item to be paid with must be there.
  const float cost = static_cast<float>(row->price()) / static_cast<float>(row->num()) * static_cast<float>(needNum);
  return GetRoleBagItemVoQtyByDataId(row->cast_id()) >= ToInt(std::ceil(cost));
}

bool NetDataMgr::GetBagHasGhost(int32 ghostId) {
  return std::ranges::any_of(GetGhostMaterials(), [=](auto& item) { return item->iData->effect_value() == ghostId; });
}

// Lists stacks, not single copies: a stack of several materials appears once.
std::vector<Item> NetDataMgr::GetGhostMaterials() {
  std::vector<Item> found;
  for (auto& [id, item] : RoleBagitems)
    if (item->iData->effect_type() == kGhostGod) found.push_back(item);
  return found;
}

Item NetDataMgr::IsEquipOnBodyByDataid(int32 dataId) { return FirstOf(EquipsOnBodyByJob(), dataId); }

// Worn pieces are found too, since RoleBagEquips holds them along with the unworn.
std::vector<Item> NetDataMgr::GetItemVoByDataId(int32 dataId) {
  std::vector<Item> found;
  for (auto& [id, piece] : RoleBagEquips)
    if (piece->eData->id() == dataId) found.push_back(piece);
  return found;
}

// ---- What the server sends

void NetDataMgr::HandleRoleBagItemGet(Shared<Proto::CS::GetItemRes> reply) {
  MaxBagNum = reply->max();
  CurrentBagNum = 200;
  mMinBagNum = reply->free();
  BagRedPointIds.assign(reply->red_point_ids().begin(), reply->red_point_ids().end());
  // The reply is the whole list, so both maps start empty. Drawings go into a map of their own,
  // which keeps them out of the searches and counts made over RoleBagitems.
  RoleBagitems.clear();
  RoleDrawItems.clear();
  for (ItemInfo& info : *reply->mutable_item_infos()) {
    auto item = NewItem(reply, info);
    if (!item) continue;
    if (item->iData->type() == IT_Drawing) {
      RoleDrawItems[info.id()] = item;
      MarkDrawing(info.data_id());
    } else {
      RoleBagitems[info.id()] = item;
      RedPointManager::Instance()->AddNewItemRedPoint(item.Get());
    }
  }
  RedPointManager::Instance()->CheckFunctionDailyRedPoint(FunctionType::LegForging);
}

void NetDataMgr::HandleRoleBagItemAdd(Shared<Proto::CS::AddItemTrap> trap) {
  for (ItemInfo& info : *trap->mutable_item_infos()) AddItem(trap, info);
  if (std::ranges::any_of(trap->item_infos(), [](auto& info) {
        auto row = DataManager::Instance()->GetItemInfo(info.data_id());
        return row && row->type() == IT_FashionFragment;
      }))
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::FASHIONSCREEN);

  auto redPoints = RedPointManager::Instance();
  // Holds the pieces of the latest message alone, new or renewed, for GetEquipInfoById to search.
  GetNewEquipList.clear();
  bool isWorn = false;
  for (EquipInfo& info : *trap->mutable_equip_infos()) {
    GetNewEquipList.push_back({trap, &info});
    isWorn |= info.equip_spec_info().wear_pos() != EWP_TakeOff;
    redPoints->EquipDisplayPoint(static_cast<int32>(info.item_info().id()), EquipRedPoint::GetNewEquip);
    AddPiece(GetNewEquipList.back());
  }
  // AddPiece appends new pieces without sorting. One sort after the loop puts them in their
  // places, however many came.
  LstBagEquipOrderAssistSort();
  if (isWorn) UpdateRoleAttrs();
  if (trap->equip_infos_size() > 0) redPoints->CheckFunctionDailyRedPoint(FunctionType::AdvForging);
  TellHandbook();

  for (RuneInfo& info : *trap->mutable_rune_infos()) AddRunes({trap, &info});
  if (trap->rune_infos_size() > 0) redPoints->CheckRuneCanUpgrade();
  // Sent once items, equipment and runes are all stored, so that a listener who reads the bag now
  // finds it complete.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BagAddItem, 0);
  TellOwned();
}

void NetDataMgr::AddItem(const Shared<Proto::CS::AddItemTrap>& trap, ItemInfo& info) {
  constexpr int32 kGem = 15, kWealth = 10;
  auto redPoints = RedPointManager::Instance();
  auto item = NewItem(trap, info);
  if (!item) return;
  const Data::Item& row = *item->iData;
  // For a stack already held the count sent is the new total, not an increase as in AddRunes, so
  // the info is simply replaced and the entry stays the same object. Drawings are not in this map:
  // they take the other branch, where a known one is replaced by a new entry.
  if (auto* held = RoleBagitems.Find(info.id())) {
    (*held)->iInfo = item->iInfo;
  } else {
    if (row.type() == IT_Drawing) {
      RoleDrawItems[info.id()] = item;
      MarkDrawing(row.id());
      redPoints->CheckFunctionDailyRedPoint(FunctionType::LegForging);
    } else {
      RoleBagitems[info.id()] = item;
    }
    redPoints->AddNewItemRedPoint(item.Get());
  }
  redPoints->ItemAddToRedPoint(item->iData);
  // Reached for held stacks as well as for new ones. The gem task gains 1 for each entry of the
  // message, whatever the size of the stack.
  if (row.typedesc() == kGem) {
    auto gem = DataManager::Instance()->GetGemStoneInfo(row.id());
    if (gem && (gem->stat_type1() == 7 || gem->stat_type1() == 12))
      DailyTaskManager::Instance()->Record(DailyTaskType::GET_FIRE_GEM, 1, false);
  }
  if (row.type() == kWealth)
    if (auto treasure = DataManager::Instance()->GetWealthTreasureById(row.id())) CityAreas::ShowTreasure(*treasure);
}

void NetDataMgr::AddPiece(const Shared<EquipInfo>& info) {
  const uint64 id = info->item_info().id();
  const int32 dataId = info->item_info().data_id();
  const bool isFashion = info->equip_spec_info().is_fashion();
  if (!isFashion) AchievementMangaer::CheckTreasureWeapon(dataId);
  // Looked up for held pieces too, because the weapon tasks at the end need the row.
  auto row = DataManager::Instance()->GetEquipInfo(dataId, RoleJobId(), info->difficulty());
  // The held object is kept and only its info exchanged, so the order lists and the map of worn
  // pieces, which share it, need no change. Its battle score is marked as out of date.
  if (auto* held = (isFashion ? RoleBagFashions : RoleBagEquips).Find(id)) {
    (*held)->eInfo = info;
    (*held)->equipBattleScoreChange = true;
  } else {
    // A new piece without a table row is dropped before it enters a map, since sorting reads eData
    // without a check.
    if (!row) return Console::Error("There is no equipment " + std::to_string(dataId));
    auto piece = MakeShared<RoleBagItemVo>();
    piece->eInfo = info;
    piece->eData = row;
    if (isFashion)
      RoleBagFashions[id] = piece;
    else
      LstBagEquipOrderAssistAdd(piece);
    OfferPiece(piece);
  }
  // A held piece can arrive here without a row, hence the test for null.
  if (isFashion || !row || row->wear_pos() != EWP_Weapon) return;
  DailyTaskManager::Instance()->Record(DailyTaskType::GET_WEAPON, 1, false);
  AddupTaskManager::Instance()->Record(AddupTaskType::COLLECT, 1);
}

void NetDataMgr::AddRunes(const Shared<RuneInfo>& info) {
  auto* held = RoleRuneItems.Find(info->item_info().id());
  if (!held) return TakeRunes(info);
  ItemInfo& stack = *(*held)->rInfo->mutable_item_info();
  // A stack is free while it has more runes than are equipped. One that was fully equipped becomes
  // free by this addition and must be classified; one already free has been. With 2 held and 2
  // equipped, adding 1 makes 3 and calls RuneTypeClassify; with 3 held and 2 equipped it is not
  // called.
  const bool wasFree = stack.overlap_count() > (*held)->rInfo->equipnum();
  stack.set_overlap_count(stack.overlap_count() + info->item_info().overlap_count());
  if (!wasFree) RuneTypeClassify(*held);
}

void NetDataMgr::HandleRoleBagItemDelete(Shared<Proto::CS::DelItemTrap> trap) {
  bool isWorn = false;
  // Each id is looked for in items, drawings, equipment, fashions and runes, and the first map
  // that has it settles the matter. An id in none of them is passed over.
  for (auto& gone : trap->del_items()) {
    const uint64 id = gone.item_id();
    if (auto* item = RoleBagitems.Find(id)) {
      // Copied before the entry may be erased, because the red points ask for the row afterwards.
      const auto row = (*item)->iData;
      ItemInfo& info = *(*item)->iInfo;
      // The message tells how many are lost: a stack of 5 that loses 2 stays with 3, and one that
      // loses all 5 leaves the map.
      info.set_overlap_count(info.overlap_count() - gone.item_num());
      if (info.overlap_count() < 1) RoleBagitems.erase(id);
      RedPointManager::Instance()->ItemRemoveToRedPoint(row);
    } else if (auto* drawing = RoleDrawItems.Find(id)) {
      ItemInfo& info = *(*drawing)->iInfo;
      info.set_overlap_count(info.overlap_count() - gone.item_num());
      if (info.overlap_count() < 1) RoleDrawItems.erase(id);
    } else if (RoleBagEquips.contains(id)) {
      // Must be asked before the deletion, which also takes the piece off the body.
      isWorn |= IsEquipWearInbody(id);
      LstBagEquipOrderAssistDelete(id);
    } else if (RoleBagFashions.erase(id)) {
      isWorn |= FashionsOnBody.erase(id);
    } else if (auto* runes = RoleRuneItems.Find(id)) {
      RemoveRunes(*runes, gone.item_num());
    }
  }
  if (isWorn) UpdateRoleAttrs();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BagDelItem, 0);
  TellOwned();
}

// The stack is taken by value so that it, and the info read for the erase below, outlive their
// entry in the map.
void NetDataMgr::RemoveRunes(Item stack, int32 count) {
  ItemInfo& info = *stack->rInfo->mutable_item_info();
  const int32 left = info.overlap_count() - count;
  if (left >= 1) info.set_overlap_count(left);
  // The counterpart of AddRunes: with 3 held, 2 equipped and 1 removed, 2 are left and none is
  // free, so the stack leaves the classification but stays in RoleRuneItems.
  if (left - stack->rInfo->equipnum() < 1) RuneTypeClassifyDelet(stack);
  if (left < 1) RoleRuneItems.erase(info.id());
}

void NetDataMgr::HandleEquipInfoChangeTrap(Shared<Proto::CS::EquipInfoTrap> trap) {
  Shared<EquipInfo> info(trap, trap->mutable_info());
  const uint64 id = info->item_info().id();
  // Replaces the data in one map and tells whether the id was there. A worn piece stands in a
  // second map as well, so that one is updated too; fashions are tried when the id is not
  // equipment.
  auto update = [&](Items& pieces) {
    auto* piece = pieces.Find(id);
    if (!piece) return false;
    (*piece)->eInfo = info;
    (*piece)->equipBattleScoreChange = true;
    // If the table has no row for the new id, the piece keeps its former row, so eData does not
    // become null.
    const int32 row = info->item_info().data_id();
    if ((*piece)->eData->id() != row)  // the forge has made something else of it
      if (auto other = DataManager::Instance()->GetEquipInfo(row, RoleJobId(), info->difficulty()))
        (*piece)->eData = other;
    return true;
  };
  if (update(RoleBagEquips))
    update(EquipsOnBody());
  else if (update(RoleBagFashions))
    update(FashionsOnBody);
  // What follows concerns the body and the role's attributes, which an unworn piece does not
  // touch.
  if (info->equip_spec_info().wear_pos() == EWP_TakeOff) return;
  NeedRefreshRepeat = true;
  RedPointManager::Instance()->CheckEquipEquipStrengthen();
  UpdateRoleAttrs();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EquipChange, 0);
}

void NetDataMgr::HandleRoleBagExtendBagRes(Shared<Proto::CS::ExtendBagRes> reply) { CurrentBagNum = reply->current(); }

void NetDataMgr::HandlePlotDialogGetItemRes(Shared<Proto::CS::ItemGetPlotDialogRes> reply) {
  Console::Info("Dialogue " + std::to_string(reply->id()) + " gives item " + std::to_string(reply->item_id()) +
                (reply->state() == 2 ? ", which the role has already" : ""));
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::PlotDialog_GetItemRes, 0, reply->id());
}

// ---- Marks of new items

void NetDataMgr::HandleAddBagRedPointTrap(Shared<Proto::CS::AddBagRedPointTrap> trap) {
  // Keeps each id in the list once, even if the server repeats it.
  if (Has(BagRedPointIds, trap->id())) return;
  BagRedPointIds.push_back(trap->id());
  RedPointManager::Instance()->CheckBagRedPoints();
}

void NetDataMgr::RomveBagRedPoint(uint64 id) {
  // An id without a mark ends here, so the server hears of a removal once and not at each further
  // call.
  if (std::erase(BagRedPointIds, id) == 0) return;
  CClientSendMessage::SendRemoveBagRedPoint(id);
  RedPointManager::Instance()->CheckBagRedPoints();
}
