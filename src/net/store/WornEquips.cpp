// What the role wears: changed here first, and told to the server when the bag closes. And the forge's results.
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_equip.pb.h"
#include "features/forge/RoleBagWashInfo.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/StrengthenScreen.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/store/WornChanges.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::Com;

using Piece = Shared<RoleBagItemVo>;
using Pieces = Map<uint64, Piece>;

namespace {

// A require_role of 0 fits any job. The map is a new one, so erasing from the result takes nothing
// off.
Pieces OfJob(const Pieces& worn, int32 job) {
  Pieces pieces;
  for (auto& [id, piece] : worn)
    if (piece->eData->require_role() == 0 || piece->eData->require_role() == job) pieces[id] = piece;
  return pieces;
}

void CheckRedPoints() {
  RedPointManager::Instance()->CheckEmptyEquipPos();
  RedPointManager::Instance()->CheckEquipEquipStrengthen();
}

void SetWearPos(const Piece& piece, int32 wearPos) {
  piece->eInfo->mutable_equip_spec_info()->set_wear_pos(EquipWearPos(wearPos));
}

// Equipment as it was before the changes that still await the server's word. Fashion isn't
// recorded here.
struct FormerlyWorn {
  Map<int32, uint64> pieces;  // by place; 0: nothing
};
void Remember(int32 wearPos, uint64 worn) {
  auto& former = Global<FormerlyWorn>().pieces;
  // The first record of a place stays. If A is worn and the player tries B and then C, A is kept,
  // as B was never agreed to. The test is contains and not a comparison with 0, because 0 is a
  // valid record.
  if (!former.contains(wearPos)) former[wearPos] = worn;
}

}  // namespace

// ---- Questions

Pieces NetDataMgr::EquipsOnBodyByJob() { return OfJob(EquipsOnBody(), RoleJobId()); }
Pieces NetDataMgr::FashionsOnBodyByJob() { return OfJob(FashionsOnBody, RoleJobId()); }
void NetDataMgr::UpdateRoleBagEquipsTolevel() { RoleBagEquipsTolevel = RoleBagEquips; }

// Goes by the place in the table row, not by the one that SetWearPos writes. An empty place gives
// null.
Piece NetDataMgr::GetRoleEquipByWearPos(int32 wearPos, bool fashion) {
  for (auto& [id, piece] : fashion ? FashionsOnBody : EquipsOnBody())
    if (piece->eData->wear_pos() == wearPos) return piece;
  return nullptr;
}

bool NetDataMgr::IsEquipWearInbody(uint64 itemId) { return EquipsOnBody().contains(itemId); }
bool NetDataMgr::IsEquipWearInbody(int32 itemDataId) {
  auto row = DataManager::Instance()->GetEquipInfo(itemDataId, RoleJobId(), DifficultyMode());
  auto worn = row ? GetRoleEquipByWearPos(row->wear_pos(), false) : nullptr;
  // Another piece can occupy the same place, so finding one there isn't enough: its data id must
  // match too.
  return worn && worn->eData->id() == itemDataId;
}

bool NetDataMgr::HaveEquipByWearPos(EquipWearPos wearPos) {
  return std::ranges::any_of(RoleBagEquips, [&](auto& entry) {
    auto& row = *entry.value->eData;
    // EquipLessLevel() lowers the demand: with 5, a piece for level 50 suits a role of level 45.
    // PutOnEquip leaves equipment in RoleBagEquips, so a worn piece can count as well.
    return row.wear_pos() == wearPos && row.require_level() - EquipLessLevel() <= RoleBaseInfo->level();
  });
}

// A negative row asks for a worn piece, with column as its place. Otherwise both count from 1: at
// 5 per row, row 2 and column 3 give index 7. A gridNumPreRow below 1 means the bag screen's own
// width.
Piece NetDataMgr::GetEquipInfoByPos(int32 row, int32 column, EquipBagShowType bagShowType, int32 gridNumPreRow) {
  if (row < 0) return GetRoleEquipByWearPos(column, false);
  const int32 perRow = gridNumPreRow < 1 ? EquipBagScreen::s_GridNumPreRow : gridNumPreRow;
  const int32 index = (row - 1) * perRow + column - 1;
  if (index < 0 || index >= GetRoleEquipCountByBagType(bagShowType)) return nullptr;
  const Piece& listed = GetBagEquipOrdeByType(bagShowType)[static_cast<size_t>(index)];
  // The ordered list supplies just the id. The piece is taken from RoleBagEquips, so one that is
  // listed but no longer in the bag gives null.
  return RoleBagEquips.Or(listed->eInfo->item_info().id());
}

// Overwrites missing with the suit's places for this job and difficulty, then strikes out the worn
// ones. For places 1, 2 and 3 with pieces on 1 and 3 it returns 2 and leaves place 2.
int32 NetDataMgr::CheckSuitAttr(int32 suitId, std::vector<int32>& missing) {
  missing = DataManager::Instance()->GetAllEquipPosListBySuitID(suitId, RoleJobId(), DifficultyMode());
  int32 count = 0;
  for (auto& [id, piece] : EquipsOnBody()) {
    if (piece->eData->suit_id() != suitId) continue;
    std::erase(missing, piece->eData->wear_pos());
    count++;
  }
  return count;
}

bool NetDataMgr::RuneWordsRepeat(int32 word) { return GetActiveRuneWordsCount(word) > 1; }
int32 NetDataMgr::GetActiveRuneWordsCount(int32 word) { return RepeatRuneWordsOnBody().Or(word); }

// ---- Putting on and taking off

void NetDataMgr::Wear(Map<EquipWearPos, Shared<WearEquipInfo>>& changes, const RoleBagItemVo& piece, bool isOn) {
  const EquipWearPos wearPos = EquipWearPos(piece.eData->wear_pos());
  auto change = MakeShared<WearEquipInfo>();
  change->set_id(piece.eInfo->item_info().id());
  change->set_wear_pos(isOn ? wearPos : EWP_TakeOff);
  // The key is the piece's own place even when it comes off; EWP_TakeOff stands only in the
  // message. So there is one change per place and the latest wins: taking off A and then putting
  // on B leaves just B.
  changes[wearPos] = change;
}

// Returns whether the piece is fashion. Equipment gives false, and so does an id that isn't found,
// so false alone doesn't mean that nothing was put on.
bool NetDataMgr::PutOnEquip(uint64 itemId) {
  const Piece piece = GetRoleBagItemVoById(itemId, BagShowType::BagShowType_Item);
  if (!piece || !piece->eInfo) return false;
  const int32 wearPos = piece->eData->wear_pos();
  const bool isFashion = piece->eInfo->equip_spec_info().is_fashion();
  auto worn = GetRoleEquipByWearPos(wearPos, isFashion);
  const uint64 wornId = worn ? worn->eInfo->item_info().id() : 0;
  if (isFashion) {
    // Fashion moves between two maps, whereas equipment stays in RoleBagEquips and changes its
    // wear_pos. The old piece goes to the bag before the new one leaves it, so putting on what is
    // already worn still ends with it on the body.
    if (worn) {
      RoleBagFashions[wornId] = worn;
      FashionsOnBody.erase(wornId);
    }
    FashionsOnBody[itemId] = piece;
    RoleBagFashions.erase(itemId);
    Wear(WearFathions, *piece, true);
  } else {
    Remember(wearPos, wornId);
    if (worn) {
      EquipsOnBody().erase(wornId);
      if (auto* inBag = RoleBagEquips.Find(wornId)) SetWearPos(*inBag, EWP_TakeOff);
    }
    EquipsOnBody()[itemId] = piece;
    // Must follow the EWP_TakeOff above: if the piece was already worn, both calls concern the
    // same piece, and the last one has to leave it with its place.
    SetWearPos(piece, wearPos);
    LstBagEquipOrderAssistSort();
    Wear(WearEquips, *piece, true);
    // The bag screen may be closed; the piece is worn all the same and just the effect is left
    // out.
    if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->ShowWearEffect(wearPos);
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Equip_Puton, 0, piece);
  }
  RedPointManager::Instance()->RemoveBagRedPoint(itemId);
  CheckRedPoints();
  return isFashion;
}

// Looks among worn equipment first, then among worn fashion. An id found in neither changes
// nothing.
void NetDataMgr::TakeOfEquip(uint64 itemId) {
  if (EquipsOnBody().contains(itemId)) {
    // Fetched before anything is changed, so a piece that the bag lacks leaves the body, the
    // record and the pending changes as they were.
    const Piece piece = RoleBagEquips.Or(itemId);
    if (!piece) return;
    Remember(piece->eData->wear_pos(), itemId);
    EquipsOnBody().erase(itemId);
    SetWearPos(piece, EWP_TakeOff);
    LstBagEquipOrderAssistSort();
    Wear(WearEquips, *piece, false);
  } else {
    const Piece fashion = FashionsOnBody.Or(itemId);
    if (!fashion) return;
    FashionsOnBody.erase(itemId);
    RoleBagFashions[itemId] = fashion;
    Wear(WearFathions, *fashion, false);
  }
  CheckRedPoints();
}

// The new pieces are on already, so forgetting the old ones is enough. The next change of a place
// then records the agreed piece as the former one.
void ConfirmWorn() { Global<FormerlyWorn>().pieces.clear(); }

void RestoreWorn() {
  auto store = Store();
  // The record is taken out whole and left empty before the loop, so the next change starts a new
  // one. For A, then B, then C on one place, C comes off here and A goes back on.
  for (auto& [wearPos, former] : std::exchange(Global<FormerlyWorn>().pieces, {})) {
    // The present piece must go first: GetRoleEquipByWearPos returns the first match, so two
    // pieces on one place would hide each other.
    if (auto worn = store->GetRoleEquipByWearPos(wearPos, false)) {
      store->EquipsOnBody().erase(worn->eInfo->item_info().id());
      SetWearPos(worn, EWP_TakeOff);
    }
    const Piece piece = store->RoleBagEquips.Or(former);
    // A place that was empty has 0 as its former piece, finds none and stays empty. The same
    // happens when the former piece has left the bag.
    if (!piece) continue;
    store->EquipsOnBody()[former] = piece;
    SetWearPos(piece, wearPos);
  }
  store->LstBagEquipOrderAssistSort();
  CheckRedPoints();
}

// ---- The forge

void NetDataMgr::HandleCastingEvolutionRes(Shared<Proto::CS::CastingEvolutionRes> reply) {
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Casting_ExLvEvolutionRes, 0, reply);
}

// The steps run from the highest down and the first open function decides, so their order matters:
// with EquipStrength2 and EquipStrength both open, the limit is that of EquipStrength2, with 15 as
// the fallback for its text. With none open it is 0.
int32 NetDataMgr::GetStrengLvLimit() {
  struct Step {
    FunctionType function;
    GlobalType limit;
    int32 usual;
  };
  static constexpr Step kSteps[] = {{FunctionType::EquipStrength3, GlobalType::EquipStrength3Limit, 20},
                                    {FunctionType::EquipStrength2, GlobalType::EquipStrength2Limit, 15},
                                    {FunctionType::EquipStrength, GlobalType::EquipStrength1Limit, 10}};
  auto tables = DataManager::Instance();
  for (auto& step : kSteps)
    if (tables->IsFunctionOpen(step.function)) return Ex::ParseInt(tables->GetGlobalValue(step.limit, ""), step.usual);
  return 0;
}

void NetDataMgr::HandleEquipPosInfosRes(Shared<Proto::CS::EquipPosInfosRes> reply) {
  // The pointer to the place shares ownership of the whole reply, so what mEquipPosInfo stores
  // keeps the message alive without a copy. Places that the reply doesn't mention keep their
  // former info.
  for (auto& place : *reply->mutable_equip_pos_infos()) HandleEquipPosInfoUpdated({reply, &place});
}
void NetDataMgr::HandleEquipPosInfoUpdated(Shared<EquipPosInfo> place) {
  mEquipPosInfo[place->equip_wear_pos()] = place;
}

void NetDataMgr::HandleEquipRefineRes(bool success) {
  // With the screen closed the result is dropped; nothing is stored here. The three handlers below
  // work the same way.
  if (auto screen = GameUIRoots::Get<StrengthenScreen>()) screen->OnRefineResult(success);
}
void NetDataMgr::HandleEquipStRes(Shared<Proto::CS::StrengEquipRes> reply) {
  if (auto screen = GameUIRoots::Get<StrengthenScreen>()) screen->OnStResult(reply);
}
void NetDataMgr::HandleEquipWashAttrRes(Shared<Proto::CS::WashAttrEquipRes> reply) {
  if (auto screen = GameUIRoots::Get<RoleBagWashInfo>()) screen->OnWsResult(reply);
}
void NetDataMgr::HandleEquipConfirmWashRes(Shared<Proto::CS::ConfirmWashAttrRes> reply) {
  if (auto screen = GameUIRoots::Get<RoleBagWashInfo>()) screen->OnConfirmWsResult(reply);
}

// Computes the range of the first attribute. The row and the test for base stats come from item,
// but the level and difficulty behind the ratio come from piece. Both bounds stay 0 when there are
// no base stats or no usable rating.
void NetDataMgr::GetAttValMaxMin(const RoleBagItemVo& item, int32& most, int32& least, const EquipInfo& piece) {
  most = least = 0;
  if (item.eInfo->equip_spec_info().base_stats().empty()) return;
  auto tables = DataManager::Instance();
  const Data::Equip& row = *item.eData;
  auto rating = tables->GetAttributeScoreInfo(Ex::ParseInt(row.attribute1_type()));
  // The score is the divisor below, so 0 has to end here.
  if (!rating || rating->score() == 0) return;
  const float perPoint = rating->score();
  const float ratio = tables->GetEquipPeakRatio(piece.top_level(), piece.difficulty());
  const auto score = static_cast<float>(row.attribute1_score());
  // With a ratio of 2, a score of 100, an extra of 20 and 10 per point, most is 2 * 120 / 10 = 24
  // and least is 2 * 100 / 10 = 20.
  most = ToInt(ratio * ((score + static_cast<float>(row.attribute1_extra_random())) / perPoint));
  least = ToInt(ratio * (score / perPoint));
}
