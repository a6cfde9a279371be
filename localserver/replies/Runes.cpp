#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_rune.pb.h"
#include "data/TableEnums.h"
#include "data/data_rune.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"

using namespace Proto::CS;
using Proto::Com::EquipInfo;
using Proto::Com::RunePosInfo;

namespace local {

namespace {

const ServerTable<Data::Rune> kRunes("rune");

constexpr int32 kHighestLevel = 10, kRuneTypes = 4;
constexpr int32 kToMerge = 3;  // make one of the next level

const Data::Rune* FindRune(int32 item) {
  auto& rows = kRunes.Rows();
  auto found = std::ranges::find(rows, item, &Data::Rune::item_id);
  return found == rows.end() ? nullptr : &*found;
}

Proto::Com::RuneInfo* StackOf(Role& role, int32 item) {
  for (auto& stack : *role.runes->mutable_rune_infos())
    if (stack.item_info().data_id() == item) return &stack;
  return nullptr;
}
int32 Free(const Proto::Com::RuneInfo& stack) { return stack.item_info().overlap_count() - stack.equipnum(); }

std::vector<RunePosInfo*> PlacesOf(EquipInfo* piece, int32 link) {
  std::vector<RunePosInfo*> places;
  if (!piece || link < 1 || link > 2) return places;
  auto& growth = *piece->mutable_equip_grow_info();
  for (auto& place : *(link == 2 ? growth.mutable_runelink2() : growth.mutable_runelink1())) places.push_back(&place);
  return places;
}
RunePosInfo* FindPlace(EquipInfo* piece, int32 link, int32 pos) {
  for (auto* place : PlacesOf(piece, link))
    if (place->runepos() == pos) return place;
  return nullptr;
}

// ---- Runes on a piece

// Changes the runes of a piece, and the stacks in the bag that they belong to: all at once, or nothing.
class Setting {
 public:
  Setting(Session& session, uint64 pieceId) : session_(session), piece_(FindPiece(*session.Role(), pieceId)) {
    if (piece_) changed_ = *piece_;
  }
  EquipInfo* Piece() { return piece_ ? &changed_ : nullptr; }

  void TakeOut(RunePosInfo& place) {
    if (place.runeid()) used_[place.runeid()]--;
    place.set_runeid(0);
  }
  bool Put(RunePosInfo& place, int32 item) {
    auto* rune = FindRune(item);
    if (!rune || !place.isunlock() || rune->type() != place.postype()) return false;
    TakeOut(place);
    place.set_runeid(item);
    used_[item]++;
    return true;
  }
  // Another place of the piece gives its rune when the bag has none left.
  void MakeRoomFor(int32 item, const RunePosInfo& except) {
    auto* stack = StackOf(*session_.Role(), item);
    if (!stack || Free(*stack) - used_[item] > 0) return;
    for (auto* link : {changed_.mutable_equip_grow_info()->mutable_runelink1(),
                       changed_.mutable_equip_grow_info()->mutable_runelink2()})
      for (auto& place : *link)
        if (&place != &except && place.runeid() == item) return TakeOut(place);
  }

  bool Commit() {
    GetRuneRes stacks;
    for (auto& [item, count] : used_) {
      if (count == 0) continue;
      auto* stack = StackOf(*session_.Role(), item);
      if (!stack || count > Free(*stack)) return false;
    }
    for (auto& [item, count] : used_) {
      if (count == 0) continue;
      auto* stack = StackOf(*session_.Role(), item);
      stack->set_equipnum(stack->equipnum() + count);
      *stacks.add_rune_infos() = *stack;
    }
    *piece_ = changed_;
    if (stacks.rune_infos_size() > 0) session_.Send(CT_Rune, CR_RuneChangeTrap, stacks);
    TellPiece(session_, *piece_);
    return true;
  }

 private:
  Session& session_;
  EquipInfo* piece_;
  EquipInfo changed_;
  std::map<int32, int32> used_;  // more or fewer of them in pieces than before, by item
};

// Answers by a code for each kind of change.
void Finish(Session& session, RuneReplaceType type, int32 result) {
  const int32 code = type == RRT_Replace ? CR_ReplaceRes : type == RRT_Equip ? CR_EquipRes : CR_UnEquipRes;
  session.Send(CT_Rune, code, RuneRes(), result);
}

void Replace(Session& session, const RuneReplaceReq& request) {
  Setting setting(session, request.equip_data_id());
  auto* place = FindPlace(setting.Piece(), request.equiprunelinkid(), request.equipruneposid());
  const auto type = request.runereplacetype();
  if (!place) return Finish(session, type, EC_EquipNoExisted);
  if (type == RRT_UnEquip)
    setting.TakeOut(*place);
  else if (!setting.Put(*place, request.rune_data_id()))
    return Finish(session, type, EC_RuneNoExisted);
  Finish(session, type, setting.Commit() ? 0 : EC_RuneNotEnough);
}

void ReplaceAll(Session& session, const RuneMultipleReplaceReq& request) {
  Setting setting(session, request.equip_data_id());
  const auto type = request.runereplacetype();
  for (auto& wish : request.replaceinfo()) {
    auto* place = FindPlace(setting.Piece(), wish.equiprunelinkid(), wish.equipruneposid());
    if (!place) return Finish(session, type, EC_EquipNoExisted);
    if (place->runeid() == wish.rune_data_id()) continue;
    setting.MakeRoomFor(wish.rune_data_id(), *place);
    if (!setting.Put(*place, wish.rune_data_id())) return Finish(session, type, EC_RuneNoExisted);
  }
  if (!setting.Piece()) return Finish(session, type, EC_EquipNoExisted);
  Finish(session, type, setting.Commit() ? 0 : EC_RuneNotEnough);
}

// ---- Places

int32 Unlock(Session& session, const RunePosUnlockReq& request) {
  auto* piece = FindPiece(*session.Role(), request.equip_data_id());
  auto* place = FindPlace(piece, request.equiprunelinkid(), request.equipruneposid());
  if (!place || place->isunlock()) return EC_RuneUnlockPosErr;
  if (!Pay(session, ReadGoods(GlobalValue(GlobalType::RuneUnlockCost)))) return EC_ItemOverlapCountNoEnough;
  place->set_isunlock(true);
  TellPiece(session, *piece);
  return 0;
}

// Gives the places of a piece new types, for a price. Runes that no longer fit go back into the bag.
int32 RollPlaces(Session& session, const RunePosRandomReq& request) {
  Setting setting(session, request.equip_data_id());
  if (!setting.Piece()) return EC_EquipNoExisted;
  auto places = PlacesOf(setting.Piece(), request.equiprunelinkid());
  std::erase_if(places, [&](auto* place) {
    return !place->isunlock() || std::ranges::count(request.lockpos(), place->runepos());
  });
  if (places.empty()) return EC_EquipNoExisted;
  auto price = ReadGoods(GlobalValue(GlobalType::RuneResharpen));
  for (auto& goods : price) goods.count *= request.lockpos_size() + 1;
  if (!Pay(session, price)) return EC_ItemOverlapCountNoEnough;
  std::vector<int32> types(places.size());
  do  // he doesn't pay for what he has
    for (auto& type : types) type = Roll(1, kRuneTypes);
  while (std::ranges::equal(types, places, {}, {}, [](auto* place) { return place->postype(); }));
  for (size_t i = 0; i < places.size(); i++) {
    auto* place = places[i];
    place->set_postype(types[i]);
    auto* rune = FindRune(place->runeid());
    if (rune && rune->type() != place->postype()) setting.TakeOut(*place);
  }
  setting.Commit();
  return 0;
}

// ---- Merging

int32 Merge(Session& session, int32 item, int32 times, RuneCompoundRes& reply) {
  auto* rune = FindRune(item);
  if (!rune) return EC_RuneNoExisted;
  if (rune->level() >= kHighestLevel) return EC_RuneAlreadyMaxLv;
  if (!Pay(session, {{item, kToMerge * times}})) return EC_RuneNotEnough;
  Grant(session, {{item + 1, times}});
  reply.add_rune_data_id(StackOf(*session.Role(), item + 1)->item_info().id());
  return 0;
}

int32 MergeOne(Session& session, const RuneOneCompoundReq& request, RuneCompoundRes& reply) {
  return Merge(session, request.rune_id(), 1, reply);
}

// Merges all runes that can be merged, from the lowest level up: what comes out of one step goes on into the next.
int32 MergeAll(Session& session, RuneCompoundRes& reply) {
  for (int32 level = 1; level < kHighestLevel; level++)
    for (auto& rune : kRunes.Rows()) {
      auto* stack = rune.level() == level ? StackOf(*session.Role(), rune.item_id()) : nullptr;
      if (stack && Free(*stack) >= kToMerge) Merge(session, rune.item_id(), Free(*stack) / kToMerge, reply);
    }
  std::ranges::reverse(*reply.mutable_rune_data_id());  // the player is shown the first
  return reply.rune_data_id_size() > 0 ? 0 : EC_RuneNotEnough;
}

// Merges a rune that is in a piece with two out of the bag.
int32 UpgradeSet(Session& session, const EquippedUpgradeReq& request, EquippedUpgradeRes&) {
  Role& role = *session.Role();
  auto* place =
      FindPlace(FindPiece(role, request.equip_data_id()), request.equiprunelinkid(), request.equipruneposid());
  const int32 item = place ? place->runeid() : 0;
  auto* stack = StackOf(role, item);
  auto* rune = FindRune(item);
  if (!stack || !rune) return EC_RuneNoExisted;
  if (rune->level() >= kHighestLevel) return EC_RuneAlreadyMaxLv;
  if (Free(*stack) < kToMerge - 1) return EC_RuneNotEnough;
  Setting takingOut(session, request.equip_data_id());
  takingOut.TakeOut(*FindPlace(takingOut.Piece(), request.equiprunelinkid(), request.equipruneposid()));
  takingOut.Commit();
  RuneCompoundRes merged;
  Merge(session, item, 1, merged);
  Setting setting(session, request.equip_data_id());
  setting.Put(*FindPlace(setting.Piece(), request.equiprunelinkid(), request.equipruneposid()), item + 1);
  setting.Commit();
  return 0;
}

}  // namespace

std::vector<Replies> RuneReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Rune, CR_OneCompound, MergeOne, CR_OneCompoundRes},
               {CT_Rune, CR_AllCompound, MergeAll, CR_AllCompoundRes},
               {CT_Rune, CR_Replace, Replace},
               {CT_Rune, CR_MultipleReplaceReq, ReplaceAll},
               {CT_Rune, CR_PosUnlock, Unlock, CR_PosUnlockRes},
               {CT_Rune, CR_PosRandom, RollPlaces, CR_PosRandomRes},
               {CT_Rune, CR_EquippedUpgradeReq, UpgradeSet},
           }}};
}

}  // namespace local
