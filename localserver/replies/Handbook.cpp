/*
 * Answers the four requests about a role's handbook: telling what is in it, unlocking its next
 * entry, opening the chest that follows, and rewarding complete collections. Collect first copies
 * what the role has now into the handbook, and both Info and Reward run it before they read the
 * lists. Activate and OpenChest take turns through the flag is_active, which the one sets and the
 * other clears. Find turns a row of a collection table into a list of members, and Reward compares
 * that list with the collected ones.
 */
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_handbook.pb.h"
#include "cs/cs_rune.pb.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_handbook_equip.pb.h"
#include "data/data_handbook_music.pb.h"
#include "data/data_handbook_rune.pb.h"
#include "data/data_handbook_soulcore.pb.h"
#include "data/data_handbook_world.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::Equip> kEquips("equip");
const ServerTable<Data::HandbookEquip> kEquipSets("handbook_equip");
const ServerTable<Data::HandbookMusic> kMusic("handbook_music");
const ServerTable<Data::HandbookRune> kRuneSets("handbook_rune");
const ServerTable<Data::HandbookSoulcore> kSoulSets("handbook_soulcore");
const ServerTable<Data::HandbookWorld> kWorld("handbook_world");
const ServerTable<Data::Rune> kRunes("rune");
const ServerTable<Data::RuneWords> kRuneWords("rune_words");
const ServerTable<Data::Soulcore> kSoulCores("soulcore");

using Ids = google::protobuf::RepeatedField<uint64>;

// Keeps the list free of duplicates, so Collect can run on each request without making the book
// grow.
void Add(Ids& ids, int32 id) {
  if (!Has(ids, static_cast<uint64>(id))) ids.Add(static_cast<uint64>(id));
}

// Whatever the role has ever had when it looked into the book stays collected.
void Collect(Role& role) {
  auto& book = *role.handbook;
  for (auto& piece : role.worn->equip_infos()) Add(*book.mutable_equiplist(), piece.item_info().data_id());
  // The bag knows a rune by its item, the book by its row in the rune table, so the one is looked
  // up from the other. If several rows share an item, all of them are added.
  for (auto& stack : role.runes->rune_infos())
    for (auto& rune : kRunes.Rows())
      if (rune.item_id() == stack.item_info().data_id()) Add(*book.mutable_runelist(), rune.id());
  // The order matters: the loop above the replacement adds a plain core again on each run while
  // the role still has it, and the next loop takes it out once its cherished form is listed.
  // Swapped, both forms would stand in the book.
  auto& cores = *book.mutable_soullist();
  for (auto& core : role.soulCores.bagInfos)
    if (auto* row = kSoulCores.Find(core.DataId); row && SoulCoreUtils::IsFighter(*row)) Add(cores, core.DataId);
  for (auto& row : kSoulCores.Rows())  // the cherished form takes the place of the plain one
    if (row.cherish_id() && Has(cores, static_cast<uint64>(row.cherish_id())))
      cores.erase(std::remove(cores.begin(), cores.end(), static_cast<uint64>(row.id())), cores.end());
  // Entries open by default go into the same lists as those paid for, so that Activate passes over
  // them once they are here.
  for (auto& row : kWorld.Rows())
    if (row.default_unlock()) Add(*book.mutable_activeworldlist(), row.id());
  for (auto& row : kMusic.Rows())
    if (row.default_unlock()) Add(*book.mutable_activemusiclist(), row.id());
}

int32 Info(Session& session, HandbookInfoRes& reply) {
  Collect(*session.Role());
  // The role keeps its book in the very form of the reply, so the rewards already taken and the
  // flag for the chest go along with the lists.
  reply = *session.Role()->handbook;
  return 0;
}

// ---- Entries, in the order of the tables: lore, then music, then soul cores

int32 Activate(Session& session, HandbookActiveRes& reply) {
  auto& book = *session.Role()->handbook;
  if (book.is_active()) return EC_InvalidOperation;  // first its chest
  // Sets the first row that isn't active yet as the entry to unlock. The calls below share the
  // reply: once one has set active_id, the later ones skip all their rows, which gives lore
  // precedence over music and music over soul cores. The requires clause lets one lambda serve
  // tables with and without the column is_collection; where it exists, only rows with 1 are
  // offered.
  auto offer = [&](const auto& rows, Ids& active, HandbookRewardType type) {
    for (auto& row : rows) {
      if constexpr (requires { row.is_collection(); })
        if (row.is_collection() != 1) continue;
      if (reply.active_id() || Has(active, static_cast<uint64>(row.id()))) continue;
      reply.set_active_id(row.id());
      reply.set_active_type(type);
      return;
    }
  };
  offer(kWorld.Rows(), *book.mutable_activeworldlist(), world);
  offer(kMusic.Rows(), *book.mutable_activemusiclist(), music);
  offer(kSoulCores.Rows(), *book.mutable_activesoullist(), soul);
  if (!reply.active_id()) return EC_CantFindData;
  // Payment comes after the search, so a role with nothing left to unlock isn't charged. The book
  // changes only after the payment has succeeded.
  if (!Pay(session, ReadGoods(GlobalValue(GlobalType::HandbookMaterialCost)))) return EC_ItemOverlapCountNoEnough;
  Add(reply.active_type() == world   ? *book.mutable_activeworldlist()
      : reply.active_type() == music ? *book.mutable_activemusiclist()
                                     : *book.mutable_activesoullist(),
      reply.active_id());
  book.set_is_active(true);
  return 0;
}

int32 OpenChest(Session& session, HandbookChestRewardRes& reply) {
  auto& book = *session.Role()->handbook;
  if (!book.is_active()) return EC_InvalidOperation;
  // The flag falls before the goods are granted, so a second request for the same chest is refused
  // until Activate has unlocked another entry.
  book.set_is_active(false);
  for (auto& [id, count] : Grant(session, ReadGoods(GlobalValue(GlobalType::HandbookActiveReward)))) {
    auto& reward = *reply.add_active_rewards();
    reward.set_key(id);
    reward.set_value(count);
  }
  return 0;
}

// ---- Rewards for whole collections

constexpr int32 kSet = 1;  // such a row stands for a suit, a yoke or a rune word

// What has to be collected and what it brings. Both pointers lead into the role's own handbook and
// are null when Find knows no such row; members is empty then, so it has to be checked before they
// are followed.
struct Collection {
  std::vector<int32> members;
  std::string reward;
  google::protobuf::RepeatedField<int32>* taken = nullptr;
  const Ids* collected = nullptr;
};

// Parts that read as 0 are dropped: "12;0;15" with ';' gives 12 and 15. An empty column thus adds
// no member that nobody could ever collect.
std::vector<int32> ReadIds(const std::string& text, char separator) {
  std::vector<int32> ids;
  for (auto& part : Split(text, separator))
    if (const int32 id = Ex::ParseInt(part)) ids.push_back(id);
  return ids;
}

// Gives an empty Collection for an unknown id or a type other than equip, soul and rune, which
// Reward treats as incomplete.
Collection Find(Role& role, HandbookRewardType type, int32 id) {
  auto& book = *role.handbook;
  if (type == equip) {
    auto* row = kEquipSets.Find(id);
    if (!row) return {};
    Collection all = {ReadIds(row->equip_id(), ';'), row->equip_reward(), book.mutable_equiprewardlist(),
                      &book.equiplist()};
    // A suit adds its pieces for the role's own job to those the row names, so the same row asks
    // different pieces of different jobs.
    if (row->type() == kSet)
      for (auto& piece : kEquips.Rows())
        if (piece.suit_id() == row->suit_id() && piece.require_role() == role.info->role_job() &&
            !std::ranges::count(all.members, piece.id()))
          all.members.push_back(piece.id());
    return all;
  }
  if (type == soul) {
    auto* row = kSoulSets.Find(id);
    if (!row) return {};
    Collection all = {ReadIds(row->soulcore_id(), ';'), row->soulcore_reward(), book.mutable_soulrewardlist(),
                      &book.soullist()};
    // Cherished cores aren't asked for. A core that the row also names may be listed twice here,
    // which only means that it is checked twice.
    if (row->type() == kSet)
      for (auto& core : kSoulCores.Rows())
        if (core.yoke_id() == row->yoke_id() && !core.is_cherish()) all.members.push_back(core.id());
    return all;
  }
  auto* row = type == rune ? kRuneSets.Find(id) : nullptr;
  if (!row) return {};
  Collection all = {ReadIds(row->rune_id(), ';'), row->rune_reward(), book.mutable_runerewardlist(), &book.runelist()};
  // A rune word replaces the list of the row instead of adding to it, and its runes are separated
  // by commas. If the word isn't in its table, the list from rune_id stays.
  if (auto* word = row->type() == kSet ? kRuneWords.Find(row->rune_words_id()) : nullptr)
    all.members = ReadIds(word->rune_group(), ',');
  return all;
}

int32 Reward(Session& session, const HandbookRewardReq& request, HandbookRewardRes& reply) {
  Collect(*session.Role());
  const auto all = Find(*session.Role(), request.type(), request.id());
  reply.set_type(request.type());
  reply.set_id(request.id());
  // The check for empty members comes first because all_of is true for an empty list, and because
  // the pointers are null when nothing was found. Collect removes a plain soul core once the
  // cherished one is there, so for a number ending in 0 the next one counts too: member 1010 is
  // met by 1011.
  const bool isWhole = !all.members.empty() && std::ranges::all_of(all.members, [&](int32 id) {
    const auto one = static_cast<uint64>(id);
    return Has(*all.collected, one) || (request.type() == soul && one % 10 == 0 && Has(*all.collected, one + 1));
  });
  if (!isWhole || std::ranges::count(*all.taken, request.id())) return 0;  // the reply says that there is none
  reply.set_success(true);
  // Noted in the book itself through the pointer, so the next request for this collection finds it
  // taken and ends without success.
  all.taken->Add(request.id());
  Grant(session, ReadGoods(all.reward, ';', '$'));
  return 0;
}

}  // namespace

std::vector<Replies> HandbookReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_HandbookSystem, CC_HandbookInfoReq, Info},
               {CT_HandbookSystem, CC_HandbookRewardReq, Reward},
               {CT_HandbookSystem, CC_HandbookActiveReq, Activate},
               {CT_HandbookSystem, CC_HandbookChestRewardReq, OpenChest},
           }}};
}

}  // namespace local
