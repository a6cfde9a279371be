/*
 * Changes pieces of equipment for a price: Wash offers new affixes and Keep puts one in place,
 * while Cast leads to the furnace, where a piece evolves, a legend is made from a drawing or other
 * pieces are swallowed to raise values. AddLevel raises a piece's level. Between Wash and Keep the
 * offers wait on the role, for one piece at a time. Handlers finish their checks before they call
 * Pay, and change pieces after it. Where values or their ranges change, CheckPerfection then
 * decides anew whether the piece is perfect, and TellPiece sends it to the client.
 */
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_evo_froge.pb.h"
#include "data/data_evolution_froge.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_legend_froge.pb.h"
#include "data/data_refresh.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"

using namespace Proto::CS;
using Proto::Com::EntryAttr;
using Proto::Com::EquipInfo;

namespace local {

namespace {

const ServerTable<Data::Equip> kEquips("equip");
const ServerTable<Data::EvoFroge> kNextPieces("evo_froge");
const ServerTable<Data::EvolutionFroge> kExtraLevels("evolution_froge");
const ServerTable<Data::HardmodeExlevel> kWorlds("hardmode_exlevel");
const ServerTable<Data::LegendFroge> kDrawings("legend_froge");
const ServerTable<Data::Refresh> kWashPrices("refresh");

int32 GlobalOf(GlobalType type) { return Ex::ParseInt(GlobalValue(type)); }
uint64 IdOf(int32 id) { return static_cast<uint64>(id); }

// For the price tables that share these column names; times multiplies each count, as for several
// levels at once.
template <class Row>
std::vector<Goods> PriceOf(const Row& row, int32 times = 1) {
  return {{row.consum_id(), row.consum_count() * times},
          {row.consum2_id(), row.consum2_count() * times},
          {row.consum3_id(), row.consum3_count() * times}};
}

// ---- Perfect pieces

// Raises the first value that isn't at its greatest by a step. False when all are at their greatest.
bool Grow(EquipInfo& piece, const Data::Equip& row, CastingRes& reply) {
  // At least 1, as the step is divided by it.
  const int32 steps = std::max(GlobalOf(GlobalType::MasterForgeTimesToFill), 1);
  auto grow = [&](auto& value, Range range, int32 id, bool isBase) {
    if (value.val() >= range.most) return false;
    const float step = static_cast<float>(range.most - range.least) / static_cast<float>(steps);
    const int32 before = value.val();
    // Rounded up and held at the greatest value. A range of 10 to 30 in 8 steps gives 2.5: 12
    // becomes 15, and 29 becomes 30. The reply gets the real gain, in the second case 1.
    value.set_val(std::min(static_cast<int32>(std::ceil(static_cast<float>(before) + step)), range.most));
    auto& added = *reply.add_entry_add_nums();
    added.set_entry_id(id);
    added.set_entry_addnum(value.val() - before);
    added.set_is_base_entry(isBase);
    return true;
  };
  auto& spec = *piece.mutable_equip_spec_info();
  // One call raises one value: first the base value, then the affixes in the order of their lists.
  // A later value gets its turn when those before it are full.
  if (!spec.base_stats().empty() && grow(*spec.mutable_base_stats(0), RangeOf(row, piece), 1, true)) return true;
  for (auto* list : {spec.mutable_pre_entry_info(), spec.mutable_post_entry_info()})
    for (auto& entry : *list->mutable_entry_stats())
      if (grow(entry, RangeOf(entry.entry_id()), entry.entry_id(), false)) return true;
  return false;
}

// ---- Washing

auto FindEntry(EquipInfo& piece, int32 id) {
  // Returns the list along with the affix, because Wash needs the pool of that list. Both are null
  // when the piece doesn't have the affix.
  struct Found {
    Proto::Com::EntryAttrInfo* list = nullptr;
    EntryAttr* entry = nullptr;
  } found;
  auto& spec = *piece.mutable_equip_spec_info();
  for (auto* list : {spec.mutable_pre_entry_info(), spec.mutable_post_entry_info()})
    for (auto& entry : *list->mutable_entry_stats())
      if (!found.entry && entry.entry_id() == id) found = {list, &entry};
  return found;
}

// Takes the price and makes offers, but leaves the affix itself alone until Keep is called. With
// EWM_None it repeats the stored offers for this piece, free of charge.
int32 Wash(Session& session, const WashAttrEquipReq& request, WashAttrEquipRes& reply) {
  constexpr int32 kOffers = 3, kDone = 1;
  Role& role = *session.Role();
  if (request.wash_mode() == EWM_None) {  // his line broke before he saw the last offers
    if (role.washed && role.washedPiece == request.id()) reply = *role.washed;
    return 0;
  }
  auto* piece = FindPiece(role, request.id());
  auto* row = piece ? kEquips.Find(piece->item_info().data_id()) : nullptr;
  if (!row) return EC_EquipNoExisted;
  auto [list, entry] = FindEntry(*piece, request.entry_id());
  auto& growth = *piece->mutable_equip_grow_info();
  // Once a piece has been washed, that one affix is the only one that can be washed again.
  if (!entry || (growth.is_have_wash() && growth.wash_entry() != request.entry_id())) return EC_EquipWashAttrNoExist;
  auto& prices = kWashPrices.Rows();
  auto price = std::ranges::find_if(
      prices, [&](auto& one) { return one.equip_level() == row->equip_level() && one.quality() == row->quality(); });
  if (price == prices.end()) return EC_EquipWashDataErr;
  auto pool = EntriesOf(list->entry_pool());
  // Affixes that the piece has already can't be offered, or it could end up with one twice. The
  // washed one stays in the pool and may come back with another value.
  std::erase_if(pool, [&](int32 id) { return id != request.entry_id() && FindEntry(*piece, id).entry; });
  if (pool.empty()) return EC_EquipWashDataErr;
  if (!Pay(session, PriceOf(*price))) return EC_EquipWashItemNotEnough;

  for (int32 i = 0; i < kOffers && !pool.empty(); i++) {
    const auto chosen = pool.begin() + Roll(0, static_cast<int32>(pool.size()) - 1);
    *reply.add_entry_attrs() = RollAffix(*chosen);
    // Each chosen affix leaves the pool, so the offers differ; a pool of two makes two offers
    // instead of three.
    pool.erase(chosen);
  }
  reply.set_code(kDone);
  growth.set_is_have_wash(true);
  growth.set_wash_entry(request.entry_id());
  // A new wash replaces offers that were not taken, also those for another piece.
  role.washed = MakeShared<WashAttrEquipRes>(reply);
  role.washedPiece = request.id();
  TellPiece(session, *piece);
  return 0;
}

// The client names an affix and its value, and both must match a stored offer. What goes into the
// piece is the stored offer, not the client's copy. Without a match nothing changes and the offers
// remain.
int32 Keep(Session& session, const ConfirmWashAttrReq& request, ConfirmWashAttrRes& reply) {
  Role& role = *session.Role();
  auto* piece = FindPiece(role, request.id());
  if (!piece || !role.washed || role.washedPiece != request.id()) return EC_EquipWashAttrNoExist;
  auto& growth = *piece->mutable_equip_grow_info();
  auto* washed = FindEntry(*piece, growth.wash_entry()).entry;
  if (!washed) return EC_EquipWashAttrNoExist;
  for (auto& offer : role.washed->entry_attrs()) {
    if (offer.entry_id() != request.entry_attr().entry_id() || offer.val() != request.entry_attr().val()) continue;
    *washed = offer;
    // The mark follows the new affix, so the next wash finds the same place on the piece. It must
    // be set before role.washed is cleared, because offer lives in there.
    growth.set_wash_entry(offer.entry_id());
    role.washed = nullptr;
    CheckPerfection(*piece);
    TellPiece(session, *piece);
    reply.set_success(true);
    return 0;
  }
  return EC_EquipWashAttrNoExist;
}

// ---- The furnace

int32 Evolve(Session& session, EquipInfo& piece, CastingRes& reply) {
  // The piece becomes its next one in place: it keeps its id in the bag while data_id and the base
  // value change.
  const Data::EvoFroge* next = nullptr;
  for (auto& row : kNextPieces.Rows())
    if (row.id() == piece.item_info().data_id()) next = &row;
  auto* row = next ? kEquips.Find(next->evo_id()) : nullptr;
  if (!row) return EC_CantFindData;
  if (!Pay(session, PriceOf(*next))) return EC_ItemOverlapCountNoEnough;
  piece.mutable_item_info()->set_data_id(row->id());
  SetBaseStat(piece, *row);
  // Looks the piece up by data_id, so the new one must be set by now.
  CheckPerfection(piece);
  TellPiece(session, piece);
  reply.set_jhdzsuccessbagitem_id(piece.item_info().id());
  return 0;
}

// The drawing is part of the price and is used up with the four materials. The bag is checked
// before anything is paid.
int32 ForgeLegend(Session& session, int32 drawing, CastingRes& reply) {
  auto& rows = kDrawings.Rows();
  auto recipe = std::ranges::find(rows, drawing, &Data::LegendFroge::blueprint_id);
  if (recipe == rows.end() || !kEquips.Find(recipe->equip_id())) return EC_CantFindData;
  auto price = PriceOf(*recipe);
  price.push_back({recipe->consum4_id(), recipe->consum4_count()});
  price.push_back({drawing, 1});
  const std::vector<Goods> legend = {{recipe->equip_id(), 1}};
  if (!HasRoomFor(*session.Role(), legend)) return EC_ItemBagFull;
  if (!Pay(session, price)) return EC_ItemOverlapCountNoEnough;
  Grant(session, legend);
  // Takes the last piece in the list as the new one, which relies on Grant adding at the end.
  auto& pieces = session.Role()->worn->equip_infos();
  reply.set_bagitem_id(static_cast<int32>(pieces[pieces.size() - 1].item_info().id()));
  return 0;
}

// Cast has already made sure that the piece has a row, so row isn't tested here.
int32 Swallow(Session& session, EquipInfo& piece, const CastingReq& request, CastingRes& reply) {
  Role& role = *session.Role();
  auto* row = kEquips.Find(piece.item_info().data_id());
  std::vector<uint64> materials;
  for (int32 id : request.costbagitem_ids()) {
    auto* material = FindPiece(role, IdOf(id));
    auto* its = material ? kEquips.Find(material->item_info().data_id()) : nullptr;
    // Material must have the quality of the piece, be unprotected and not worn, and can't be the
    // piece itself.
    const bool isFree = its && its->quality() == row->quality() && !material->is_protected() &&
                        material->equip_spec_info().wear_pos() == 0 && material != &piece;
    // A piece named twice would otherwise count as two.
    if (!isFree || Has(materials, IdOf(id))) return EC_EquipIdLllegal;
    materials.push_back(IdOf(id));
  }
  if (materials.empty()) return EC_InvalidParameter;
  // Small values rise by more than a step at once. What no value needs any more stays in the bag.
  CastingRes none;
  // Tries the growth on a copy to learn how many materials are of use. If three of five fill every
  // value, three are paid for and removed. If none is needed, one is still taken.
  EquipInfo copy = piece;
  size_t needed = 0;
  while (needed < materials.size() && Grow(copy, *row, none)) needed++;
  materials.resize(std::max<size_t>(needed, 1));
  const int32 price = GlobalOf(GlobalType::MasterForgeCostGold) * static_cast<int32>(materials.size());
  if (!Pay(session, {{kGold, price}})) return EC_RoleGoldNoEnough;
  for (size_t i = 0; i < materials.size(); i++) Grow(piece, *row, reply);
  CheckPerfection(piece);
  TellPiece(session, piece);
  // Comes after the last use of piece, since it changes the role's pieces.
  RemovePieces(session, materials);
  return 0;
}

// Repeats the request in the reply, which the chosen way then completes. A legend is handled first
// because there is no piece yet; casting_id is its drawing, and bagitem_id is replaced by the new
// piece's id.
int32 Cast(Session& session, const CastingReq& request, CastingRes& reply) {
  reply.set_mode(request.mode());
  reply.set_casting_id(request.casting_id());
  reply.set_casting_count(request.casting_count());
  reply.set_bagitem_id(request.bagitem_id());
  if (request.mode() == CM_Legend) return ForgeLegend(session, request.casting_id(), reply);
  auto* piece = FindPiece(*session.Role(), IdOf(request.bagitem_id()));
  if (!piece || !kEquips.Find(piece->item_info().data_id())) return EC_EquipNoExisted;
  if (request.mode() == CM_Evolution) return Evolve(session, *piece, reply);
  if (request.mode() == CM_Master) return Swallow(session, *piece, request, reply);
  return EC_InvalidParameter;
}

int32 AddLevel(Session& session, const CastingEvolutionReq& request, CastingEvolutionRes& reply) {
  Role& role = *session.Role();
  auto* piece = FindPiece(role, IdOf(request.bagitem_id()));
  auto* row = piece ? kEquips.Find(piece->item_info().data_id()) : nullptr;
  if (!row) return EC_EquipNoExisted;
  const int32 level = piece->top_level() + request.evolution_lv();
  auto& worlds = kWorlds.Rows();
  auto world = std::ranges::find(worlds, piece->difficulty(), &Data::HardmodeExlevel::hardmode_id);
  // The role's own top level and that of the piece's world both limit the result. With 30 and 20,
  // a piece at 18 can take 2 more levels but not 3. A world without a row gives 0, which refuses
  // any rise.
  const int32 most = std::min(role.info->top_level(), world == worlds.end() ? 0 : world->equiplevel_max());
  if (request.evolution_lv() < 1 || level > most) return EC_RoleTopLevelNoEnough;
  auto& prices = kExtraLevels.Rows();
  auto price = std::ranges::find_if(prices, [&](auto& one) {
    return one.equip_quality() == row->quality() && one.equip_hardmode() == piece->difficulty();
  });
  if (price == prices.end()) return EC_CantFindData;
  // The price of one level, times the levels asked for.
  if (!Pay(session, PriceOf(*price, request.evolution_lv()))) return EC_ItemOverlapCountNoEnough;
  SetLevel(*piece, *row, piece->difficulty(), level);
  TellPiece(session, *piece);
  reply.set_bagitem_id(request.bagitem_id());
  reply.set_new_lv(level);
  return 0;
}

}  // namespace

// A piece is perfect when its quality is high enough and Grow finds nothing left to raise. Grow
// changes what it is given, so it works on a copy. The mark can also be taken away, as when
// evolving or a newly kept affix leaves a value below its greatest.
void CheckPerfection(EquipInfo& piece) {
  auto* row = kEquips.Find(piece.item_info().data_id());
  if (!row) return;
  CastingRes none;
  EquipInfo copy = piece;
  const bool isFine = row->quality() >= GlobalOf(GlobalType::MasterForgeReqQuality);
  piece.mutable_equip_spec_info()->set_is_master(isFine && !Grow(copy, *row, none));
}

std::vector<Replies> ForgeReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Equip, CC_EquipWashAttrReq, Wash},
               {CT_Equip, CC_EquipConfirmWashAttrReq, Keep},
               {CT_Compound, CC_CastingReq, Cast},
               {CT_Compound, CC_CastingEvolutionReq, AddLevel},
           }}};
}

}  // namespace local
