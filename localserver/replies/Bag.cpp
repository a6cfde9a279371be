/*
 * Answers the client's requests about the bag: using items, picking from a choice gift,
 * compounding, fetching goods and taking gifts from talks. Each handler finds its table row or
 * checks the count first, and returns an error code to refuse or 0 when done. Use, Choose and
 * Compound go on in a fixed order: room in the bag, then Pay, then Grant, so that nobody pays for
 * goods that don't fit. BagReplies ties the handlers to their requests.
 */
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_item.pb.h"
#include "data/TableEnums.h"
#include "data/data_PlotDialogItem.pb.h"
#include "data/data_compound_soulcore.pb.h"
#include "data/data_item.pb.h"
#include "data/data_optional.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Tasks.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Pieces.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::CompoundSoulcore> kRecipes("compound_soulcore");
const ServerTable<Data::Item> kItems("item");
const ServerTable<Data::Optional> kContents("optional");
const ServerTable<Data::PlotDialogItem> kGifts("PlotDialogItem");

constexpr int32 kMostAtOnce = 10000;  // of more than that the rest stays in the bag

constexpr int32 kCorePackages[] = {kCoreParcel, kGoldenCoreParcel};  // each holds one of its soul cores

// ---- Using: a package gives all that is in it, energy goes to the role

int32 Use(Session& session, const ItemUseGeneralReq& request, ItemUseGeneralRes& reply) {
  auto* item = kItems.Find(request.id());
  if (!item) return EC_ItemNoExisted;
  const int32 count = std::min(request.count(), kMostAtOnce);
  // The cap above bounds the count only from above, so zero and negative counts are turned away
  // here.
  if (count < 1) return EC_ItemUseCountLllegal;
  auto& role = *session.Role()->info;
  int32 used = count;
  std::vector<Goods> gains;
  // The rows whose giftid is this item are its content. A row with itemnum 5 gives 15 when 3
  // packages are used at once.
  if (item->effect_type() == IET_ItemToGift) {
    for (auto& content : kContents.Rows())
      if (content.giftid() == item->id()) gains.push_back({content.itemid(), content.itemnum() * count});
    if (gains.empty()) return EC_CantFindData;
    // For these packages the rows are a pool to draw from, not a sum. The pool moves out of gains,
    // and each opened package draws anew and adds one core, whatever itemnum says. Three packages
    // give three entries, and the same core may come twice. The test for an empty list above keeps
    // the roll's range valid.
    if (Has(kCorePackages, item->id())) {
      const auto cores = std::exchange(gains, {});
      for (int32 i = 0; i < count; i++) {
        auto& core = cores[static_cast<size_t>(Roll(0, static_cast<int32>(cores.size()) - 1))];
        gains.push_back({core.id, 1});
      }
    }
  } else if (item->effect_type() == IET_ItemToEnergy) {  // what the role can't take stays in the bag
    const int32 missing = Ex::ParseInt(GlobalValue(GlobalType::PowerLimit)) - role.power();
    if (missing <= 0) return EC_InvalidOperation;
    // Rounded up, so the last item may lift the role over the limit: with 50 missing and 20 per
    // item, (50 + 19) / 20 = 3 are used and 60 is added.
    used = std::min(used, (missing + item->effect_value() - 1) / item->effect_value());
  } else {
    return EC_ItemEffectTypeInvalid;
  }
  if (!HasRoomFor(*session.Role(), gains)) return EC_ItemBagFull;
  if (!Pay(session, {{item->id(), used}})) return EC_ItemOverlapCountNoEnough;
  // The reply lists only goods, so new energy reaches the client through TellRole, and only once
  // the items are paid.
  if (item->effect_type() == IET_ItemToEnergy) {
    role.set_power(role.power() + item->effect_value() * used);
    TellRole(session);
  }
  for (auto& got : Grant(session, gains)) {
    auto& gain = *reply.add_reward();
    gain.set_data_id(got.id);
    gain.set_count(got.count);
  }
  return 0;
}

int32 Choose(Session& session, const ItemChoiceGiftReq& request, ItemChoiceGiftRes& reply) {
  // The id is that of a row in the table of contents, not of the gift. The row names both the gift
  // to pay with and the thing chosen: with itemnum 2 and amount 3, three gifts turn into six.
  auto* choice = kContents.Find(request.id());
  if (!choice) return EC_CantFindData;
  const int32 amount = std::min(request.amount(), kMostAtOnce);
  if (amount < 1) return EC_ItemUseCountLllegal;
  const std::vector<Goods> chosen = {{choice->itemid(), choice->itemnum() * amount}};
  if (!HasRoomFor(*session.Role(), chosen)) return EC_ItemBagFull;
  if (!Pay(session, {{choice->giftid(), amount}})) return EC_ItemOverlapCountNoEnough;
  const Goods got = Grant(session, chosen)[0];
  reply.set_reward(std::to_string(got.id) + "," + std::to_string(got.count));
  return 0;
}

// A present for whoever has joined a guild: each part of it once in a role's life.
bool IsWelcome(Role& role, Goods part) {
  const std::string key = "first guild/" + std::to_string(part.id);
  const auto present = DrawDrops(Ex::ParseInt(GlobalValue(GlobalType::GuildGraceRewards)), role.info->role_job());
  // Noted only when both tests have passed, so a refused request doesn't use up the role's one
  // chance.
  if (Bought(role, key) || !Has(present, part)) return false;
  Note(role, key, 1);
  return true;
}

// Some features of the client hand out goods themselves, and ask for them here: they were promised, or are theirs by
// another right. A count below 0 is a price.
int32 Get(Session& session, const GetItemReq& request, GetItemRes& bag) {
  Role& role = *session.Role();
  const Goods wanted = {request.item_id(), request.item_num()};
  // Widened first, because the lowest int32 has no positive counterpart in 32 bits.
  if (std::abs(int64{wanted.count}) > kMostAtOnce) return EC_InvalidParameter;
  const auto fetched = std::ranges::find(role.promised, wanted);
  const bool isPromised = fetched != role.promised.end();
  // A promise is used up by the request that matches it in id and count. Two equal promises serve
  // two requests.
  if (isPromised) role.promised.erase(fetched);
  if (wanted.count <= 0) {
    if (!Pay(session, {{wanted.id, -wanted.count}})) return EC_ItemOverlapCountNoEnough;
  } else {
    // The order matters, as ClaimBadge and IsWelcome may change the role. ClaimBadge runs only for
    // a count of 1, and IsWelcome only if nothing before it applies, so promised goods don't use
    // up the welcome present.
    const bool isHis = IsBadge(wanted.id) ? wanted.count == 1 && ClaimBadge(session, wanted.id)
                                          : isPromised || isForTesters || IsWelcome(role, wanted);
    if (!isHis) return EC_RewardsCannotBeRepeated;
    Grant(session, {wanted});
  }
  bag = *role.bag;
  return 0;
}

// A gift that somebody of the city gives in a talk, to each role once.
int32 TakeFromTalk(Session& session, const ItemGetPlotDialogReq& request, ItemGetPlotDialogRes& reply) {
  constexpr int32 kGiven = 1, kHasIt = 2;
  auto* gift = kGifts.Find(request.id());
  if (!gift) return EC_CantFindData;
  auto& taken = session.Role()->talkGifts;
  // Asking again is no error: the reply names the same gift, but its state is kHasIt and nothing
  // is granted.
  const bool hasIt = Has(taken, gift->id());
  if (!hasIt) {
    taken.push_back(gift->id());
    Grant(session, {{gift->item_id(), gift->item_count()}});
  }
  reply.set_id(gift->id());
  reply.set_item_id(gift->item_id());
  reply.set_count(gift->item_count());
  reply.set_state(hasIt ? kHasIt : kGiven);
  return 0;
}

// ---- Making one thing of many

int32 Compound(Session& session, const ReqItemCompound& request, ResItemCompound& reply) {
  auto* recipe = kRecipes.Find(request.id());
  if (!recipe) return EC_CantFindData;
  const int32 count = std::min(request.count(), kMostAtOnce);
  if (count < 1) return EC_InvalidParameter;
  auto price = ReadGoods(recipe->item_id_num1());
  // The recipe's price is for one piece: if it needs 3 of a material, making 4 costs 12. The
  // recipe's id is also the id of what is made.
  for (auto& goods : price) goods.count *= count;
  if (!HasRoomFor(*session.Role(), {{recipe->id(), count}})) return EC_ItemBagFull;
  if (!Pay(session, price)) return EC_CompoundMaterialNoEnough;
  Grant(session, {{recipe->id(), count}});
  reply.set_id(recipe->id());
  reply.set_count(count);
  return 0;
}

}  // namespace

// The handlers use session.Role() without testing it, so they belong to a stage in which the
// session has a role.
std::vector<Replies> BagReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Item, CC_ItemUseGeneralReq, Use},
               {CT_Item, CC_ItemChoiceGiftReq, Choose},
               {CT_Item, CC_ItemCompoundReq, Compound},
               {CT_Item, CC_ItemGetReq, Get},
               {CT_Item, CC_ItemGetPlotDialogReq, TakeFromTalk},
           }}};
}

}  // namespace local
