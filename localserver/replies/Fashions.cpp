/*
 * Keeps one wardrobe for each account, stored with the account's first role, so what one role buys
 * the others have too. Clothes get in through HangUp, called by Buy for a price and by
 * GrantFashion for nothing; both ask HasFashion first, since HangUp itself doesn't look for
 * duplicates. Wear changes who wears what is already there. Each change is saved under the
 * keeper's id, not that of the role being played.
 */
#include "localserver/replies/Fashions.h"

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_role_init.pb.h"
#include "db/db_Archive.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Lotteries.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;
using Proto::Com::FashionNetInfo;

namespace local {

namespace {

const ServerTable<Data::FashionInfo> kFashions("fashion_info");

// Needs an account with at least one role, as front() of an empty list is undefined.
Role& Keeper(Session& session) { return *session.house.roles.Of(session.account).front(); }

// The getter chooses what is compared: id for one entry of the wardrobe, data_id for the kind of
// clothes. Null when nothing matches.
FashionNetInfo* Find(Role& keeper, int32 (FashionNetInfo::*field)() const, int32 value) {
  for (auto& entry : *keeper.fashions->mutable_fashion())
    if ((entry.value().*field)() == value) return entry.mutable_value();
  return nullptr;
}

// The new id comes from the keeper's own counter and serves as the key of the entry as well.
// Callers must have made sure that the fashion isn't there yet.
const FashionNetInfo& HangUp(Session& session, int32 fashion) {
  Role& keeper = Keeper(session);
  auto& entry = *keeper.fashions->add_fashion();
  auto& info = *entry.mutable_value();
  info.set_id(++keeper.lastId);
  info.set_data_id(fashion);
  info.set_level(1);
  info.set_get_date(UnixTime());
  entry.set_key(info.id());
  session.house.roles.Save(keeper.info->id());
  TellChests(session);  // it is to be won there no more
  return info;
}

int32 List(Session& session, FashionInfoGetRes& reply) {
  auto& own = *reply.add_fashion_infos();
  own.set_key(kServer);
  *own.mutable_value() = *Keeper(session).fashions;
  return 0;
}

// Pays before it hangs anything up. Clothes already owned get the same error as unknown ones.
int32 Buy(Session& session, const FashionBuyReq& request, FashionBuyRes& reply) {
  auto& rows = kFashions.Rows();
  auto row = std::ranges::find(rows, request.fashion_id(), &Data::FashionInfo::fashion_id);
  if (row == rows.end() || HasFashion(session, row->fashion_id())) return EC_ItemNoExisted;
  const auto price = ReadGoods(row->unlock_price());
  if (price.empty()) return EC_ItemNoExisted;  // it isn't for sale
  if (!Pay(session, price)) return EC_ItemOverlapCountNoEnough;
  *reply.mutable_fashioninfo() = HangUp(session, row->fashion_id());
  return 0;
}

// The heroes that wear something, each in its two shapes, as far as the client's list makes sense: others are told it.
using Wearers = google::protobuf::RepeatedPtrField<Proto::Com::FashionWearInfo>;
Wearers Sound(const Wearers& said) {
  static const ServerTable<Data::RoleInit> heroes("role_init");
  Wearers all;
  // Going through the known heroes instead of the client's list drops unknown ones, and of a hero
  // named twice the first entry counts.
  for (auto& hero : heroes.Rows()) {
    auto own = std::ranges::find(said, hero.role_job(), &Proto::Com::FashionWearInfo::job_id);
    if (own == said.end()) continue;
    auto& wearer = *all.Add();
    wearer.set_job_id(hero.role_job());
    // A list of 2, 2 and 7 becomes just 2: each shape at most once, and no others.
    for (int32 shape : {1, 2})
      if (Has(own->status_list(), shape)) wearer.add_status_list(shape);
  }
  return all;
}

// The client says which heroes wear these clothes. Nothing else of what it sends is taken over.
int32 Wear(Session& session, const FashionUpateReq& request, FashionUpateRes& reply) {
  Role& keeper = Keeper(session);
  // Checked in a round of its own, so that an unknown id fails the request before anything has
  // changed.
  for (auto& changed : request.update_fashion())
    if (!Find(keeper, &FashionNetInfo::id, changed.id())) return EC_ItemNoExisted;
  for (auto& changed : request.update_fashion()) {
    auto* fashion = Find(keeper, &FashionNetInfo::id, changed.id());
    *fashion->mutable_wearinfo() = Sound(changed.wearinfo());
    *reply.add_update_fashion() = *fashion;
  }
  session.house.roles.Save(keeper.info->id());
  return 0;
}

}  // namespace

bool HasFashion(Session& session, int32 fashion) { return Find(Keeper(session), &FashionNetInfo::data_id, fashion); }

// An unknown fashion also gives false. Unlike Buy, no reply carries the new entry, so the whole
// wardrobe is sent.
bool GrantFashion(Session& session, int32 fashion) {
  if (!std::ranges::count(kFashions.Rows(), fashion, &Data::FashionInfo::fashion_id) || HasFashion(session, fashion))
    return false;
  HangUp(session, fashion);
  FashionInfoGetRes all;
  List(session, all);
  session.Send(CT_Item, CC_FashionInfoGetRes, all);
  return true;
}

std::vector<Replies> FashionReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Item, CC_FashionInfoGetReq, List},
               {CT_Shop, CC_FashionBuyReq, Buy},
               {CT_Equip, CC_FashionUpateReq, Wear},
           }}};
}

}  // namespace local
