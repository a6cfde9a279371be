/*
 * Lets a hero wear, protect, strengthen and break down pieces of equipment. A request names pieces
 * by id; the piece holds its own state, such as strength and position, and its row in the equip
 * table holds what goes for its kind. Being worn is just a position other than EWP_TakeOff, which
 * Wear sets and Break looks at. Strengthen takes payment for one level at a time, and Break gives
 * part of it back.
 */
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_streng_consum.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Quests.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"

using namespace Proto::CS;
using Proto::Com::EquipInfo;

namespace local {

namespace {

const ServerTable<Data::Equip> kEquips("equip");
const ServerTable<Data::FunctionEntry> kAffixes("function_entry");
const ServerTable<Data::FunctionOpen> kFunctions("function_open");

// ---- Wearing

// Affixes can let a hero wear pieces for higher levels. Only the client adds them up: it is asked if there are any.
bool CanBeLess() {
  constexpr auto kKind = static_cast<int32>(ENTRY_FUCTION_TYPE::EETLessWeaponLevel);
  return std::ranges::count(kAffixes.Rows(), kKind, &Data::FunctionEntry::function_type) > 0;
}

// Without a row, either the piece or its kind is unknown. Taking off is allowed before levels are
// compared, so a piece can come off whatever the hero's level.
int32 CheckWear(Role& role, const Proto::Com::WearEquipInfo& wish, int32 lessLevel) {
  auto* piece = FindPiece(role, wish.id());
  auto* row = piece ? kEquips.Find(piece->item_info().data_id()) : nullptr;
  if (!row) return EC_EquipNoExisted;
  if (wish.wear_pos() == Proto::Com::EWP_TakeOff) return 0;
  if (static_cast<int32>(wish.wear_pos()) != row->wear_pos()) return EC_EquipWearPosLllegal;
  // If affixes allow it, a piece for level 60 with lessLevel 5 can be worn from 55. A negative
  // number counts as 0, or it would raise the level needed.
  if (role.info->level() < row->require_level() - (CanBeLess() ? std::max(lessLevel, 0) : 0))
    return EC_RoleLevelNoEnough;
  return role.info->top_level() < piece->top_level() ? EC_RoleTopLevelNoEnough : 0;
}

// Puts on or takes off several pieces: all of them, or none if one is refused.
int32 Wear(Session& session, const WearEquipReq& request) {
  Role& role = *session.Role();
  for (auto& wish : request.wear_equip_infos())
    if (const int32 code = CheckWear(role, wish, request.equiplesslevel())) return code;
  // All wishes have passed the checks by now, so none is refused halfway and each piece can be
  // found again. Whatever holds the position comes off first; of two wishes for one position, the
  // later stays on.
  for (auto& wish : request.wear_equip_infos()) {
    if (wish.wear_pos() != Proto::Com::EWP_TakeOff)
      for (auto& piece : *role.worn->mutable_equip_infos())
        if (piece.equip_spec_info().wear_pos() == wish.wear_pos())
          piece.mutable_equip_spec_info()->set_wear_pos(Proto::Com::EWP_TakeOff);
    FindPiece(role, wish.id())->mutable_equip_spec_info()->set_wear_pos(wish.wear_pos());
  }
  return 0;
}

// An unknown id is passed over silently. Break refuses pieces that are marked here.
void Protect(Session& session, const EquipProtectReq& request) {
  if (auto* piece = FindPiece(*session.Role(), request.id())) piece->set_is_protected(request.protect());
}

// ---- Strengthening

// How far a hero can strengthen his pieces grows with his level.
int32 MostStrength(const Role& role) {
  // The first step whose level is reached decides, so the higher one must stand first: if they
  // opened at 50 and 70, a hero of 75 would otherwise stop at the lower limit.
  constexpr std::pair<FunctionType, GlobalType> kSteps[] = {
      {FunctionType::EquipStrength3, GlobalType::EquipStrength3Limit},
      {FunctionType::EquipStrength2, GlobalType::EquipStrength2Limit}};
  for (auto& [function, limit] : kSteps) {
    auto& rows = kFunctions.Rows();
    auto row = std::ranges::find(rows, static_cast<int32>(function), &Data::FunctionOpen::function_id);
    if (row != rows.end() && role.info->level() >= row->role_level()) return Ex::ParseInt(GlobalValue(limit));
  }
  return Ex::ParseInt(GlobalValue(GlobalType::EquipStrength1Limit));
}

int32 Strengthen(Session& session, const StrengEquipReq& request, StrengEquipRes& reply) {
  auto* piece = FindPiece(*session.Role(), request.item_id());
  auto* row = piece ? kEquips.Find(piece->item_info().data_id()) : nullptr;
  if (!row) return EC_EquipNoExisted;
  auto& growth = *piece->mutable_equip_grow_info();
  const int32 level = growth.streng_level() + 1;
  auto* step = StrengthOf(*row, level);
  if (!step || level > MostStrength(*session.Role())) return EC_StrengLevelLllegal;
  if (!Pay(session, {{step->consum_id(), step->consum_count()},
                     {step->consum2_id(), step->consum2_count()},
                     {step->consum3_id(), step->consum3_count()}}))
    return EC_ItemOverlapCountNoEnough;
  // The price is gone whether or not this works: a failed try keeps the level and still returns 0.
  // With probability 25 and 5 extra, rolls from 1 to 30 succeed.
  reply.set_probability_success(Roll(1, 100) <= step->probability() + growth.extra_streng_probability());
  if (!reply.probability_success()) return 0;
  growth.set_streng_level(level);
  if (step->entry_id()) {
    auto& entry = *piece->mutable_equip_spec_info()->mutable_strength_entry_info()->add_entry_stats();
    // This replaces the whole entry, so the strength level has to be set after it.
    entry = RollAffix(step->entry_id());
    entry.set_strength_level(level);
  }
  TellPiece(session, *piece);
  CountDeed(session, QuestCompleteType::EquipStrengthen, 1);
  return 0;
}

// ---- Breaking down

// What the piece is made of, and part of what has been put into it.
void AddPayback(const EquipInfo& piece, std::map<int32, int32>& sums) {
  // The row is used without a check, so the caller must have made sure of it, as Break does.
  auto& row = *kEquips.Find(piece.item_info().data_id());
  for (auto& goods : ReadGoods(row.equip_broke())) sums[goods.id] += goods.count;
  // Adds the payback of each level gained: a piece at 3 gets that of steps 3, 2 and 1.
  for (int32 level = piece.equip_grow_info().streng_level(); level > 0; level--)
    if (auto* step = StrengthOf(row, level)) {
      sums[step->consum_id()] += step->payback_count();
      sums[step->consum2_id()] += step->payback2_count();
      sums[step->consum3_id()] += step->payback3_count();
    }
}

int32 Break(Session& session, const BrokeEquipReq& request, BrokeEquipRes& reply) {
  // A set, so that an id sent twice isn't paid back twice. One refused piece ends the request
  // before any is removed.
  const std::set<uint64> ids(request.id().begin(), request.id().end());
  std::map<int32, int32> sums;
  for (uint64 id : ids) {
    auto* piece = FindPiece(*session.Role(), id);
    if (!piece || !kEquips.Find(piece->item_info().data_id())) return EC_EquipNoExisted;
    if (piece->is_protected() || piece->equip_spec_info().wear_pos() != Proto::Com::EWP_TakeOff)
      return EC_EquipCannotBroke;
    AddPayback(*piece, sums);
  }
  std::vector<Goods> gains;
  for (auto [id, count] : sums) {
    // A step may name no second or third material; what AddPayback then sums under id 0 is dropped
    // here.
    if (id <= 0 || count <= 0) continue;
    gains.push_back({id, count});
    auto& gain = *reply.add_payback_list();
    gain.set_item_id(id);
    gain.set_item_num(count);
  }
  // The pieces can go now, as their payback has already been read from them.
  RemovePieces(session, {ids.begin(), ids.end()});
  Grant(session, gains);
  return 0;
}

}  // namespace

std::vector<Replies> EquipReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Equip, CC_EquipWearReq, Wear},
               {CT_Equip, CC_EquipProtectReq, Protect},
               {CT_Equip, CC_EquipStrengReq, Strengthen},
               {CT_Equip, CC_EquipBrokeReq, Break},
           }}};
}

}  // namespace local
