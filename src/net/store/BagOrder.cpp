// The order in which the bag shows equipment: all of it, and by place on the body; then the same of what may be broken
// down.
#include "com/com_item.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/store/WornChanges.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

using Piece = Shared<RoleBagItemVo>;
using enum EquipBagShowType;

namespace {

// Distance of a piece's own list from the one with all; 0: it has none.
int32 GroupOf(const Piece& piece) {
  // Places 1 and 2 give 1, places 3 to 6 give 2, places 7 to 10 give 3. The result is added to the
  // number of a list with all, so in EquipBagShowType the three group lists must directly follow
  // both EquipBagShowType_All and EquipBagShowType_Resolve_All, in this order.
  const int32 wearPos = piece->eData->wear_pos();
  return wearPos < 1 || wearPos > 10 ? 0 : wearPos <= 2 ? 1 : wearPos <= 6 ? 2 : 3;
}

int32 WearPos(const Piece& piece) { return piece->eInfo->equip_spec_info().wear_pos(); }

// The least comes first: a piece that the tutorial asks for, then what is worn by its place on the body, then the rest.
using Rank = std::array<int64, 8>;

// Ranks are compared from the first number on, and numbers not given are 0. Values of which the
// highest should lead are negated: level 50 becomes -50 and so comes before -40. The first number
// parts the tutorial's pieces from the others, the second the worn from the unworn. Sorting by
// level compares level, quality, place; otherwise it is quality, place, level. Target 0 means that
// no piece is asked for.
Rank RankOf(RoleBagItemVo& piece, BagSortType sortType, int32 target) {
  const auto& row = *piece.eData;
  if (target != 0 && row.id() == target) return {0, -static_cast<int64>(piece.eInfo->item_info().id())};
  const int32 place = row.wear_pos();
  if (piece.eInfo->equip_spec_info().wear_pos() >= 1) return {1, 0, place};
  const int32 level = -row.equip_level(), quality = -row.quality(), battle = -piece.GetBattleScore();
  if (sortType == BagSortType::BagSortType_Level) return {1, 1, level, quality, place, -row.score(), -row.id(), battle};
  return {1, 1, quality, place, level, -row.score(), -row.id(), battle};
}

// Gives -1, 0 or 1 and follows the same ranks as SortPieces, but with a sort type set by the
// caller instead of the one chosen on the screen.
int32 Compare(const Piece& a, const Piece& b, BagSortType sortType) {
  const int32 target = Store()->targetId;
  const Rank first = RankOf(*a, sortType, target), second = RankOf(*b, sortType, target);
  return first < second ? -1 : first > second;
}

void SortPieces(std::vector<Piece>& pieces) {
  // Each rank is worked out once, battle score included, and not anew in every comparison. The old
  // position is the second half of the pair: it finds the piece again and lets pieces of equal
  // rank keep their order.
  std::vector<std::pair<Rank, size_t>> ranks;
  ranks.reserve(pieces.size());
  for (auto& piece : pieces)
    ranks.emplace_back(RankOf(*piece, EquipBagScreen::sBagSortType, Store()->targetId), ranks.size());
  std::sort(ranks.begin(), ranks.end());
  std::vector<Piece> sorted;
  sorted.reserve(pieces.size());
  for (auto& [rank, place] : ranks) sorted.push_back(std::move(pieces[place]));
  pieces = std::move(sorted);
}

}  // namespace

int32 NetDataMgr::SortEquipByLevel(const Piece& a, const Piece& b) {
  return Compare(a, b, BagSortType::BagSortType_Level);
}
int32 NetDataMgr::SortEquipByQuality(const Piece& a, const Piece& b) {
  return Compare(a, b, BagSortType::BagSortType_Quality);
}

// ---- Adding and removing

void NetDataMgr::AddTo(EquipBagShowType all, const Piece& piece) {
  // Appends at the end; the caller has to sort once it is done adding.
  const int32 first = static_cast<int32>(all);
  lstBagEquipOrderAssistByType[first].push_back(piece);
  if (int32 group = GroupOf(piece)) lstBagEquipOrderAssistByType[first + group].push_back(piece);
}

// Walks the full list in its order, so the group lists come out sorted without a sort of their
// own. The full list must therefore be sorted first.
void NetDataMgr::Regroup(EquipBagShowType all) {
  const int32 first = static_cast<int32>(all);
  for (int32 group : {1, 2, 3}) lstBagEquipOrderAssistByType[first + group].clear();
  for (auto& piece : lstBagEquipOrderAssistByType[first])
    if (int32 group = GroupOf(piece)) lstBagEquipOrderAssistByType[first + group].push_back(piece);
}

// The id must be new to the bag. For a known id the map would exchange the piece, but the lists
// would keep the old one beside the new.
void NetDataMgr::LstBagEquipOrderAssistAdd(Piece piece) {
  RoleBagEquips[piece->eInfo->item_info().id()] = piece;
  AddTo(EquipBagShowType_All, piece);
}

void NetDataMgr::LstBagEquipOrderAssistDelete(uint64 id) {
  // Held here because the lists are searched for this very piece after the map has let go of it.
  // The id must be in the bag; callers see to that.
  const Piece piece = RoleBagEquips.at(id);
  RoleBagEquips.erase(id);
  if (EquipsOnBody_.erase(id)) NeedRefreshRepeat = true;
  // The full list and the piece's own. For a piece without a group both are the full list, and the
  // second pass finds nothing.
  for (int32 group : {0, GroupOf(piece)})
    std::erase(lstBagEquipOrderAssistByType[static_cast<int32>(EquipBagShowType_All) + group], piece);
  RedPointManager::Instance()->EquipRedPointState().RemoveData(static_cast<int32>(id));
}

// Also what all who change the worn pieces come to.
void NetDataMgr::LstBagEquipOrderAssistSort() {
  NeedRefreshRepeat = true;
  SortPieces(lstBagEquipOrderAssistByType[static_cast<int32>(EquipBagShowType_All)]);
  EquipBagSortByAll();
}
void NetDataMgr::EquipBagSortByAll() { Regroup(EquipBagShowType_All); }
void NetDataMgr::EquipResolveSortByAll() { Regroup(EquipBagShowType_Resolve_All); }

void NetDataMgr::LstBagEquipOrderAssistSortById(int32 dataId) {
  // Set for this one sort, in which RankOf puts pieces of that row first. The order stays until
  // the next sort, which no longer knows the target.
  targetId = dataId;
  LstBagEquipOrderAssistSort();
  targetId = 0;
}

// Builds the lists of what may be broken down anew from the bag: quality 4 or higher, neither
// protected nor worn. False means that nothing qualifies.
bool NetDataMgr::LstBagEquipOrderAssistMultiResolvesRefresh() {
  constexpr int32 kLowestQuality = 4;
  auto& all = lstBagEquipOrderAssistByType[static_cast<int32>(EquipBagShowType_Resolve_All)];
  all.clear();
  for (auto& [id, piece] : RoleBagEquips)
    if (piece->eData->quality() >= kLowestQuality && !piece->eInfo->is_protected() && !IsEquipWearInbody(id))
      all.push_back(piece);
  SortPieces(all);
  EquipResolveSortByAll();
  return !all.empty();
}

// ---- Questions

std::vector<Piece>& NetDataMgr::GetBagEquipOrdeByType(EquipBagShowType showType) {
  return lstBagEquipOrderAssistByType.at(static_cast<int32>(showType));
}
// A list that does not exist yet counts as 0, whereas GetBagEquipOrdeByType needs it to be there.
int32 NetDataMgr::GetRoleEquipCountByBagType(EquipBagShowType bagShowType) {
  auto* list = lstBagEquipOrderAssistByType.Find(static_cast<int32>(bagShowType));
  return list ? static_cast<int32>(list->size()) : 0;
}

Shared<Proto::Com::EquipInfo> NetDataMgr::GetEquipInfoById(int32 dataId) {
  for (auto& piece : GetNewEquipList)
    if (piece->item_info().data_id() == dataId) return piece;
  return nullptr;
}
void NetDataMgr::ClearNewEquipList() { GetNewEquipList.clear(); }

// ---- All equipment, as the server sends it after a login

struct ToldOn {
  // The connection on which the full list was last compared; another one means that answers may
  // have been lost in between.
  Handle<Object> line;
};

// What has changed by an answer that was lost with the former line leaves the bag: the list brings it anew. Lent pieces
// wait for their level's end.
static Map<uint64, Piece> TakeChanged(NetDataMgr& store, const Proto::CS::GetEquipRes& list) {
  const auto line = CClientSendMessage::GameLogicProcessLayer()->Link();
  // The order matters: in the limit state the new line is not recorded, so the comparison is still
  // due at the next list after it. A second list on the same line changes nothing.
  if (store.isLimitState || std::exchange(Global<ToldOn>().line, line) == line) return {};
  Map<uint64, const Proto::Com::EquipInfo*> told;
  for (auto& info : list.equip_infos()) told[info.item_info().id()] = &info;
  Map<uint64, Piece> changed;
  for (auto& [id, piece] : store.RoleBagEquips) {
    auto* info = told.Or(id);
    // Changed means absent from the list or different in any byte of its serialized data.
    if (!info || info->SerializeAsString() != piece->eInfo->SerializeAsString()) changed[id] = piece;
  }
  // Deleted in a loop of its own, since deletion alters the map that the loop above walks through.
  for (auto& [id, piece] : changed) store.LstBagEquipOrderAssistDelete(id);
  return changed;
}

void NetDataMgr::HandleRoleBagEquipGet(Shared<Proto::CS::GetEquipRes> reply) {
  ConfirmWorn();
  auto changed = TakeChanged(*this, *reply);
  // A worn piece that was taken out affects the attributes even if the list does not bring it
  // back.
  bool isWorn = std::ranges::any_of(changed, [](auto& entry) { return WearPos(entry.value) > 0; });
  for (auto& info : *reply->mutable_equip_infos()) {
    const uint64 id = info.item_info().id();
    // What is still in the bag after TakeChanged is left as it is, so a repeated list adds nothing
    // twice.
    if (RoleBagEquips.contains(id)) continue;
    // The same object is filled anew, so whoever still holds it sees the new data.
    auto piece = changed.Or(id);  // a page may show it
    if (!piece) piece = MakeShared<RoleBagItemVo>();
    piece->equipBattleScoreChange = true;
    piece->eInfo = {reply, &info};
    piece->eData = DataManager::Instance()->GetEquipInfo(info.item_info().data_id(), RoleJobId(), info.difficulty());
    if (!piece->eData) {
      Console::Error("There is no equipment " + std::to_string(info.item_info().data_id()));
      continue;
    }
    // Equipment made for another job does not enter the bag.
    if (piece->eData->require_role() != RoleJobId()) continue;
    if (WearPos(piece) > 0) {
      isWorn = true;
      (info.equip_spec_info().is_fashion() ? FashionsOnBody : EquipsOnBody_).Add(id, piece);
    }
    LstBagEquipOrderAssistAdd(piece);
    AchievementMangaer::CheckTreasureWeapon(piece->eData->id());
  }
  // The loop only appended, so the order is made here, before the screen redraws its rows.
  LstBagEquipOrderAssistSort();
  auto redPoints = RedPointManager::Instance();
  redPoints->CheckEmptyEquipPos();
  redPoints->CheckEquipEquipStrengthen();
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->UpdateBagRows(false);
  if (isWorn) UpdateRoleAttrs();
  redPoints->CheckFunctionDailyRedPoint(FunctionType::AdvForging);
}
