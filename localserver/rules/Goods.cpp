/*
 * Changes what a role owns: currencies in its role info, stacks in the bag, runes, pieces of
 * equipment and soul cores. Read tells whether an id is a currency; the tables decide about the
 * others. Grant turns clothes and repeated head icons into what they are worth, lets Take change
 * the role, and sends the news that Take has gathered, while Endow uses Take without telling the
 * client. Pay checks the whole price before it takes anything. GrantExperience raises levels,
 * mails letters for them and hands talent points to Grant.
 */
#include "localserver/rules/Goods.h"

#include <set>

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_rune.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_item.pb.h"
#include "data/data_role_upgrade.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_top_level.pb.h"
#include "lang/Text.h"
#include "localserver/Tables.h"
#include "localserver/replies/Fashions.h"
#include "localserver/replies/Friends.h"
#include "localserver/replies/Quests.h"
#include "localserver/replies/SoulCores.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Pieces.h"

using namespace Proto::CS;
using Proto::Com::EquipInfo;
using Proto::Com::ItemInfo;

namespace local {

namespace {

const ServerTable<Data::Equip> kEquips("equip");
const ServerTable<Data::Item> kItems("item");
const ServerTable<Data::Soulcore> kSoulCores("soulcore");
const ServerTable<Data::RoleUpgrade> kLevels("role_upgrade");
const ServerTable<Data::TopLevel> kTopLevels("top_level");
const ServerTable<Data::HardmodeExlevel> kWorlds("hardmode_exlevel");

// Reads how much of a currency a role has; null for items that aren't one.
int32 (*Read(int32 id))(const Proto::Com::RoleInfo&) {
  if (id == kDiamonds) return [](auto& role) { return role.diamond(); };
  if (id == kGold) return [](auto& role) { return role.gold(); };
  if (id == kHunYu) return [](auto& role) { return role.hunyu(); };
  return nullptr;
}
// Callers add and subtract in 64 bits, so a sum too large stops at INT32_MAX here instead of
// wrapping. An id that is no currency changes nothing.
void Write(Proto::Com::RoleInfo& role, int32 id, int64 count) {
  const auto sound = static_cast<int32>(std::clamp<int64>(count, 0, INT32_MAX));
  if (id == kDiamonds) role.set_diamond(sound);
  if (id == kGold) role.set_gold(sound);
  if (id == kHunYu) role.set_hunyu(sound);
}

// Mails take their ids from the same counter, so within a role an item and a mail never share one.
// The id is of this one stack or piece; data_id is the row in the tables.
ItemInfo NewItem(Role& role, int32 id, int32 count) {
  ItemInfo info;
  info.set_id(static_cast<uint64>(++role.lastId));
  info.set_data_id(id);
  info.set_overlap_count(count);
  info.set_creat_time(static_cast<uint64>(UnixTime()));
  return info;
}

// How many more of these the role can own: the client is told of all in one frame.
int32 RoomFor(int32 count, auto& owned) {
  constexpr size_t kMost = 2000;
  // With 1995 owned and 10 more to come, 5 are free and 5 is the answer. More than 2000 owned
  // counts as full, not as a negative number.
  const auto free = static_cast<int32>(kMost - std::min<size_t>(kMost, static_cast<size_t>(owned.size())));
  if (count > free) Console::Warning("local server: the bag is full");
  return std::min(count, free);
}

// Pieces don't stack: each gets its own id and its own rolls. The copy for the news is made last,
// so that the client sees the finished piece.
void AddPiece(Role& role, const Data::Equip& row, AddItemTrap& news) {
  EquipInfo& piece = *role.worn->add_equip_infos();
  *piece.mutable_item_info() = NewItem(role, row.id(), 1);
  // Asking for the mutable part creates it, so it is present even while nothing in it is set.
  piece.mutable_equip_grow_info();
  RollAffixes(piece, row);
  RollRunePlaces(piece, row);
  SetBaseStat(piece, row);
  // A role whose mode is still 0 counts as being in the first world.
  const int32 world = std::max(static_cast<int32>(role.info->difficulty_mode()), 1);
  // The piece follows the hero's top level within the bounds of the world: with bounds of 10 and
  // 20, a hero of 35 gets a piece of 20. A world without a row leaves out this step.
  auto levels = std::ranges::find(kWorlds.Rows(), world, &Data::HardmodeExlevel::hardmode_id);
  if (levels != kWorlds.Rows().end())
    SetLevel(piece, row, world, std::clamp(role.info->top_level(), levels->equiplevel_min(), levels->equiplevel_max()));
  CheckPerfection(piece);
  *news.add_equip_infos() = piece;
}

// Adds to the stack of an item, or begins one.
template <class Stacks, class InfoOf>
void AddTo(Role& role, Stacks& stacks, InfoOf infoOf, int32 id, int32 count) {
  // Only the first stack with this id grows, up to INT32_MAX; what goes beyond that is dropped.
  for (auto& stack : stacks)
    if (infoOf(stack).data_id() == id)
      return infoOf(stack).set_overlap_count(
          static_cast<int32>(std::min<int64>(int64{infoOf(stack).overlap_count()} + count, INT32_MAX)));
  infoOf(*stacks.Add()) = NewItem(role, id, count);
}

}  // namespace

// With ';' between and ':' within, "1001:5;1002" gives five of 1001 and one of 1002, as a missing
// count means one. Parts whose id isn't positive are left out.
std::vector<Goods> ReadGoods(std::string_view text, char between, char within) {
  std::vector<Goods> goods;
  for (auto& part : Split(text, between)) {
    const auto numbers = Split(part, within);
    if (const int32 id = Ex::ParseInt(numbers[0]); id > 0)
      goods.push_back({id, numbers.size() > 1 ? Ex::ParseInt(numbers[1]) : 1});
  }
  return goods;
}

// Id and count are always joined by ':', so ReadGoods needs that as its inner sign to read the
// text back.
std::string TextOf(const std::vector<Goods>& goods, char between) {
  std::string text;
  for (auto& [id, count] : goods) {
    if (!text.empty()) text += between;
    text += std::to_string(id) + ":" + std::to_string(count);
  }
  return text;
}

bool IsEquipment(int32 id) { return kEquips.Find(id); }

// Counts what is free to be spent, over bag, runes and pieces. Soul cores aren't looked at.
int64 CountOf(const Role& role, int32 id) {
  if (auto count = Read(id)) return count(*role.info);
  int64 sum = 0;
  for (auto& item : role.bag->item_infos())
    if (item.data_id() == id) sum += item.overlap_count();
  // Runes set into pieces stay in their stack and are only noted in equipnum: five with two of
  // them set count as three.
  for (auto& rune : role.runes->rune_infos())
    if (rune.item_info().data_id() == id) sum += rune.item_info().overlap_count() - rune.equipnum();
  for (auto& piece : role.worn->equip_infos()) sum += piece.item_info().data_id() == id;
  return sum;
}

// Only pieces and cores take up places; currencies and stacks always fit. RoomFor cuts a number
// that doesn't fit, so an unchanged one means there is room for all.
bool HasRoomFor(const Role& role, const std::vector<Goods>& goods) {
  int32 pieces = 0, cores = 0;
  for (auto& [id, count] : goods) {
    pieces += IsEquipment(id) ? count : 0;
    cores += kSoulCores.Find(id) ? count : 0;
  }
  return RoomFor(pieces, role.worn->equip_infos()) == pieces && HasRoomForCores(role, cores);
}
bool HasRoomForCores(const Role& role, int32 count) { return RoomFor(count, role.soulCores.bagInfos) == count; }

bool Pay(Session& session, const std::vector<Goods>& price) {
  Role& role = *session.Role();
  // The same item can stand in a price twice: two entries of 3 must find 6, not 3 two times over.
  std::map<int32, int64> sums;
  for (auto& goods : price) {
    if (goods.count < 0) return false;
    sums[goods.id] += goods.count;
  }
  // All sums are checked before the first is taken, so a refused price leaves the role as it was.
  for (auto& [id, count] : sums)
    if (CountOf(role, id) < count) return false;

  DelItemTrap gone;
  bool paysMoney = false;
  for (auto [id, count] : sums) {
    if (auto owned = Read(id)) {
      Write(*role.info, id, owned(*role.info) - count);
      paysMoney = true;
      continue;
    }
    // left refers to this round's own count and is shared by both calls below: what the bag has
    // covered is no longer taken from the runes.
    auto take = [&, id = id, &left = count](auto& stacks, auto infoOf) {
      for (auto& stack : stacks) {
        ItemInfo& info = infoOf(stack);
        const auto part = static_cast<int32>(std::min<int64>(left, info.data_id() == id ? info.overlap_count() : 0));
        if (part == 0) continue;
        info.set_overlap_count(info.overlap_count() - part);
        left -= part;
        auto& item = *gone.add_del_items();
        // The client is told the id of the stack, not that of the item in the tables.
        item.set_item_id(info.id());
        item.set_item_num(part);
      }
      // Empty stacks go only after the loop, since erasing within it would upset the iteration.
      stacks.erase(
          std::remove_if(stacks.begin(), stacks.end(), [&](auto& stack) { return infoOf(stack).overlap_count() == 0; }),
          stacks.end());
    };
    take(*role.bag->mutable_item_infos(), [](auto& item) -> auto& { return item; });
    take(*role.runes->mutable_rune_infos(), [](auto& rune) -> auto& { return *rune.mutable_item_info(); });
  }
  if (gone.del_items_size() > 0) session.Send(CT_Item, CC_ItemDelTrap, gone);
  if (paysMoney) TellRole(session);
  return true;
}

// What the client has to be told of new goods.
struct News {
  AddItemTrap items;
  SoulcoreGachaRes soulCores;
  bool getsMoney = false;
};

// Changes the role and sends nothing; the caller decides whether the client hears of it. Counts of
// zero or less are passed over, which KeepPromises relies on.
static News Take(Role& role, std::span<const Goods> goods) {
  News all;
  auto& [news, soulCores, getsMoney] = all;
  // Bag items are reported once at the end, with the whole stack, however often they occur in the
  // goods.
  std::set<int32> changed;
  for (auto& [id, count] : goods) {
    if (count <= 0) continue;
    if (auto owned = Read(id)) {
      Write(*role.info, id, int64{owned(*role.info)} + count);
      getsMoney = true;
    } else if (auto* piece = kEquips.Find(id)) {
      // The room is asked for once, before the first piece is added; what exceeds it is lost.
      for (int32 left = RoomFor(count, role.worn->equip_infos()); left > 0; left--) AddPiece(role, *piece, news);
    } else if (auto* item = kItems.Find(id); item && item->type() == Proto::Com::IT_Rune) {
      AddTo(
          role, *role.runes->mutable_rune_infos(), [](auto& rune) -> auto& { return *rune.mutable_item_info(); }, id,
          count);
      auto& info = *news.add_rune_infos()->mutable_item_info();
      for (auto& rune : role.runes->rune_infos())
        if (rune.item_info().data_id() == id) info = rune.item_info();
      // Runes are told as a gain, unlike bag items: four owned and three new ones are sent as 3,
      // under the id of the stack they joined.
      info.set_overlap_count(count);
    } else if (auto* core = item && item->type() == Proto::Com::IT_SoulCore ? kSoulCores.Find(id) : nullptr) {
      for (int32 left = RoomFor(count, role.soulCores.bagInfos); left > 0; left--)
        soulCores.results.push_back(AddSoulCore(role, *core));
    } else if (item) {
      // A soul core item without a row in the soulcore table ends here too, as an ordinary stack.
      AddTo(
          role, *role.bag->mutable_item_infos(), [](auto& stack) -> auto& { return stack; }, id, count);
      changed.insert(id);
    } else {
      Console::Warning("local server: there is nothing called " + std::to_string(id));
    }
  }
  for (auto& stack : role.bag->item_infos())
    if (changed.contains(stack.data_id())) *news.add_item_infos() = stack;
  return all;
}

// Skips what Grant does beforehand: clothes and head icons are stored as they come, without being
// exchanged.
void Endow(Role& role, std::span<const Goods> goods) { Take(role, goods); }

// The first piece in the list for each place is put on; later ones for the same place are left as
// they are.
void Dress(Role& role) {
  std::set<int32> taken;
  for (auto& piece : *role.worn->mutable_equip_infos())
    if (const int32 place = kEquips.Find(piece.item_info().data_id())->wear_pos(); taken.insert(place).second)
      piece.mutable_equip_spec_info()->set_wear_pos(static_cast<Proto::Com::EquipWearPos>(place));
}

void SettlePieces(Role& role) {
  for (auto& piece : *role.worn->mutable_equip_infos()) {
    auto* row = kEquips.Find(piece.item_info().data_id());
    if (!row) continue;
    // A difficulty of 0 means that no world has been set: the piece is levelled for the first one
    // and keeps its top level.
    if (piece.difficulty() == 0) SetLevel(piece, *row, 1, piece.top_level());
    SettleAffixes(piece, *row);
    // Comes last, as in AddPiece, because it judges the affixes as they are after settling.
    CheckPerfection(piece);
  }
}

// Returns the goods with the exchanges made in them, so that the caller can show what was really
// given. New clothes stay in that list, though they never reach the bag.
std::vector<Goods> Grant(Session& session, std::vector<Goods> goods) {
  constexpr int32 kSilk = 3201;  // what clothes are sewn from, and what is left of those that he has already
  std::vector<Goods> forBag;
  for (auto& good : goods) {
    auto* item = good.count > 0 ? kItems.Find(good.id) : nullptr;
    if (item && item->type() == Proto::Com::IT_Fashion) {
      if (GrantFashion(session, item->effect_value())) continue;
      // Clothes he can't be given again become silk by their quality: quality 3 gives 4.
      good = {kSilk, item->quality() + 1};
    } else if (item && item->type() == Proto::Com::IT_HeadIcon &&
               (CountOf(*session.Role(), good.id) > 0 || std::ranges::count(forBag, good.id, &Goods::id))) {
      // forBag is searched as well, because two equal icons in one grant are both not owned yet.
      good = {kSilk, 1};  // it is worn once
    }
    forBag.push_back(good);
  }
  const auto [news, soulCores, getsMoney] = Take(*session.Role(), forBag);
  // A message without any field set has the size 0: there is nothing to tell.
  if (news.ByteSizeLong() > 0) session.Send(CT_Item, CC_ItemAddTrap, news);
  if (!soulCores.results.empty()) session.Send(CT_SoulcoreSystem, ResSoulcoreGacha, soulCores);
  if (getsMoney) TellRole(session);
  return goods;
}

// Nothing is owned or taken until KeepPromises. A negative count is a debt.
void Promise(Role& role, const std::vector<Goods>& goods) {
  role.promised.insert(role.promised.end(), goods.begin(), goods.end());
}
void KeepPromises(Session& session) {
  // The list is emptied first, so each promise is handled once, and one made meanwhile waits for
  // the next call.
  auto promised = std::exchange(session.Role()->promised, {});
  // Debts come before gains, so that promised goods can't pay for them. An entry of -2 is a price
  // of 2, and Grant then ignores it.
  for (auto& [id, count] : promised)
    if (count < 0) Pay(session, {{id, -count}});
  Grant(session, promised);
}

// Only puts the mail into the role's list: sending it is up to the caller, and the attached goods
// aren't granted here. Equal items are added up, and "mail_style" becomes the keys
// "mail_style_title" and "mail_style_text".
void Mail(Role& role, const char* from, const std::string& letter, std::span<const Goods> goods) {
  std::map<int32, int32> sums;
  for (auto& [id, count] : goods) sums[id] += count;
  std::vector<Goods> attached;
  MailBean mail;
  mail.Send_ID = from;
  mail.Title = letter + "_title";
  mail.Content = letter + "_text";
  for (auto& [id, count] : sums) attached.push_back({id, count});
  mail.Attachment = TextOf(attached);
  mail.Send_Time = DateHere();
  mail.Id = ++role.lastId;
  role.mails.push_back(mail);
}

// Beyond the last level a hero gains extra levels: this is the row of one.
static const Data::TopLevel* TopLevelOf(int32 level) {
  auto& rows = kTopLevels.Rows();
  auto row = std::ranges::find(rows, level, &Data::TopLevel::top_level);
  return row == rows.end() ? nullptr : &*row;
}
// 0 means that the hero can't rise any further, which ends the loop in GrantExperience. Once there
// are extra levels, the need comes from the row of the present one, and before that from the
// ordinary level, even at kMostLevel.
int32 ExperienceToNext(const Proto::Com::RoleInfo& role) {
  if (role.level() >= kMostLevel && !TopLevelOf(role.top_level() + 1)) return 0;
  if (role.top_level() > 0) {
    auto* top = TopLevelOf(role.top_level());
    return top ? top->exp() : 0;
  }
  auto* row = kLevels.Find(role.level());
  return row ? row->exp_upgrade() : 0;
}

void GrantExperience(Session& session, int32 amount) {
  auto& role = *session.Role()->info;
  const int32 before = role.level();
  std::vector<Goods> talentPoints;
  int64 experience = int64{role.top_level() > 0 ? role.top_exp() : role.exp()} + std::max(amount, 0);
  // Without a gain there is still work if the stored experience already suffices for a level.
  if (const int32 need = ExperienceToNext(role); amount <= 0 && (need == 0 || experience < need)) return;
  // The need is asked for anew after each level. With 80 stored, 250 gained and needs of 100, 150
  // and 200, 330 becomes 230 and then 80: two levels, and 80 remain.
  for (int32 need = ExperienceToNext(role); need > 0 && experience >= need; need = ExperienceToNext(role)) {
    experience -= need;
    if (role.level() < kMostLevel) {
      role.set_level(role.level() + 1);
      continue;
    }
    role.set_top_level(role.top_level() + 1);
    // The row exists: at kMostLevel the need is above 0 only if the next extra level has one.
    for (auto& points : ReadGoods(TopLevelOf(role.top_level())->top_available_points())) talentPoints.push_back(points);
  }
  // At the very last extra level the experience fills up to that row's amount and stays there.
  if (auto* last = TopLevelOf(role.top_level()); last && ExperienceToNext(role) == 0)
    experience = std::min<int64>(experience, last->exp());
  const auto left = static_cast<int32>(std::min<int64>(experience, INT32_MAX));
  // Only one of the two counters is in use, chosen by the same test as when they were read above;
  // the other is 0.
  role.set_exp(role.top_level() > 0 ? 0 : left);
  role.set_top_exp(role.top_level() > 0 ? left : 0);
  constexpr std::pair<int32, const char*> kLetters[] = {// of what opens with a level
                                                        {5, "mail_style"},
                                                        {12, "mail_places"},
                                                        {28, "mail_runes"},
                                                        {30, "mail_strength_2"},
                                                        {45, "mail_strength_3"}};
  auto& mails = session.Role()->mails;
  // A jump from level 4 to 12 writes two letters. The whole list is sent once afterwards, and only
  // if it has grown.
  const size_t letters = mails.size();
  for (auto& [level, letter] : kLetters)
    if (before < level && role.level() >= level) Mail(*session.Role(), "guide_harbourmaster", letter, {});
  if (mails.size() > letters) session.Send(CT_Mail, CC_MailGetRes, RecMailList{mails});
  TellRole(session);
  Grant(session, talentPoints);
  // Counts ordinary levels only: a gain of nothing but extra levels reports 0.
  CountDeed(session, QuestCompleteType::LevelUp, role.level() - before);
}

// Takes the id of the piece itself, not that of its kind. The pointer leads into the role's own
// list, so changes through it last; null if he has no such piece.
EquipInfo* FindPiece(Role& role, uint64 id) {
  for (auto& piece : *role.worn->mutable_equip_infos())
    if (piece.item_info().id() == id) return &piece;
  return nullptr;
}

// Runes that were in the pieces go back into the bag.
void RemovePieces(Session& session, const std::vector<uint64>& ids) {
  auto& pieces = *session.Role()->worn->mutable_equip_infos();
  DelItemTrap gone;
  // Counted over all pieces that go, so that each stack is changed and told once, even if several
  // pieces held the same rune.
  std::map<int32, int32> runes;  // by item
  auto isGone = [&](const EquipInfo& piece) { return Has(ids, piece.item_info().id()); };
  for (auto& piece : pieces) {
    if (!isGone(piece)) continue;
    auto& item = *gone.add_del_items();
    item.set_item_id(piece.item_info().id());
    item.set_item_num(1);
    for (auto* link : {&piece.equip_grow_info().runelink1(), &piece.equip_grow_info().runelink2()})
      for (auto& place : *link) runes[place.runeid()]++;
  }
  GetRuneRes stacks;
  for (auto& stack : *session.Role()->runes->mutable_rune_infos()) {
    const auto freed = runes.find(stack.item_info().data_id());
    if (freed == runes.end()) continue;
    // Only equipnum falls: the stack never lost these runes, and CountOf sees them as free again.
    stack.set_equipnum(std::max(0, stack.equipnum() - freed->second));
    *stacks.add_rune_infos() = stack;
  }
  if (stacks.rune_infos_size() > 0) session.Send(CT_Rune, CR_RuneChangeTrap, stacks);
  // The pieces had to stay until their runes were counted. Ids he doesn't own match nothing and
  // aren't reported either.
  pieces.erase(std::remove_if(pieces.begin(), pieces.end(), isGone), pieces.end());
  if (gone.del_items_size() > 0) session.Send(CT_Item, CC_ItemDelTrap, gone);
}

void TellPiece(Session& session, const EquipInfo& piece) {
  EquipInfoTrap changed;
  *changed.mutable_info() = piece;
  session.Send(CT_Item, CC_EquipInfoTrap, changed);
}

// Sends the whole role info, so one call after several changes is enough.
void TellRole(Session& session) {
  RoleBaseInfoTrap changed;
  *changed.mutable_role_info() = *session.Role()->info;
  session.Send(CT_Role, CC_RoleBaseInfoTrap, changed);
}

}  // namespace local
