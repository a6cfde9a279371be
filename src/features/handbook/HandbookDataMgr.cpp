/*
 * Holds what the role has collected and unlocked in the handbook, and answers the questions its
 * screens ask about it. HandleHandbookInfoRes stores the server's reply and builds the row lists
 * from the tables; later replies change that stored reply in place, so it stays the one source for
 * what is owned, activated and rewarded. The Contains methods read it through Info(), and sorting,
 * collection states and progress are built on them. The handlers for activation and rewards need
 * the info reply to have come first, while the readers work without it on an empty one.
 */
#include "features/handbook/HandbookDataMgr.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "cs/cs_handbook.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_handbook_equip.pb.h"
#include "data/data_handbook_music.pb.h"
#include "data/data_handbook_qa.pb.h"
#include "data/data_handbook_rune.pb.h"
#include "data/data_handbook_soulcore.pb.h"
#include "data/data_handbook_world.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_yoke.pb.h"
#include "features/handbook/HandbookScreen.h"
#include "features/quests/QuestGuideInfo.h"
#include "lang/Lists.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Handbook.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;

namespace {

constexpr int32 kReminder = 151;  // of what can be activated
constexpr int32 kSet = 1;         // the members of such a row are those of a suit, a yoke or a rune word

uint64 IdOf(int32 id) { return static_cast<uint64>(id); }

// Only these three kinds have rewards for collections. For the others the null makes
// ContainsHandbookReward false and ContainsRewardCount 0.
const google::protobuf::RepeatedField<int32>* Taken(const HandbookInfoRes& info, HandbookRewardType kind) {
  if (kind == equip) return &info.equiprewardlist();
  if (kind == soul) return &info.soulrewardlist();
  if (kind == rune) return &info.runerewardlist();
  return nullptr;
}
// Points into the stored reply, so adding to the list changes what the ContainsActive methods
// answer.
google::protobuf::RepeatedField<uint64>* Activated(HandbookInfoRes& info, HandbookRewardType kind) {
  switch (kind) {
    case equip: return info.mutable_activeequiplist();
    case soul: return info.mutable_activesoullist();
    case rune: return info.mutable_activerunelist();
    case world: return info.mutable_activeworldlist();
    case music: return info.mutable_activemusiclist();
    default: return nullptr;
  }
}

template <class RowsOf>
std::vector<uint64> IdsOf(const RowsOf& rows) {
  std::vector<uint64> ids;
  for (auto& row : rows) ids.push_back(IdOf(row->id()));
  return ids;
}

template <class List, class Key>
void SortBy(List& list, Key key) {
  Sort(list, [&](const auto& a, const auto& b) { return key(*a) < key(*b); });
}

}  // namespace

void HandbookDataMgr::Clear() { *this = HandbookDataMgr(); }
const HandbookInfoRes& HandbookDataMgr::Info() const {
  // Before the first reply this is an empty message, so the role appears to own nothing and
  // callers needn't check for null.
  return handbookInfoRes ? *handbookInfoRes : HandbookInfoRes::default_instance();
}

// ---- Server

void HandbookDataMgr::SendHandbookInfoReq() { CClientSendMessage::SendHandbookInfoReq(); }

void HandbookDataMgr::HandleHandbookInfoRes(Shared<HandbookInfoRes> reply) {
  handbookInfoRes = reply;
  isActive = reply->is_active();
  const std::string cost = DataManager::Instance()->GetGlobalValue(GlobalType::HandbookMaterialCost, "");
  // The value is an item id and a count: "501,20" means 20 pieces of item 501. Any other number of
  // parts leaves the former costs in place.
  const auto parts = Split(cost, ',');
  if (parts.size() == 2) {
    handbookCostId = Ex::ParseInt(parts[0]);
    handbookCostCount = Ex::ParseInt(parts[1]);
  } else {
    Console::Error("Global value 40043, the costs of the handbook, can't be read: " + cost);
  }
  // Needs handbookInfoRes to be set, because it sorts out the active worlds and music by it. The
  // marks, the quest guide and the screen come after it, so they meet the new lists.
  InitData();
  auto marks = RedPointManager::Instance();
  marks->CheckHandbookEquipReward();
  marks->CheckHandbookRuneReward();
  marks->CheckHandbookSoulReward();
  Store()->QuestGuideInfo()->Init();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::QuestGuideTips_UpdateTips, 0);
  if (auto screen = GameUIRoots::Get<HandbookScreen>()) screen->HandleInfo();
}

void HandbookDataMgr::InitData() {
  auto data = DataManager::Instance();
  auto store = Store();
  // Chosen for the job and difficulty mode the role has now; a change of either shows only after
  // InitData has run again.
  HandbookEquips = data->GetHandbookEquips(store->RoleJobId(), store->DifficultyMode());
  HandbookSouls = data->GetSoulcoreDataByHandbook();
  HandbookRunes = data->GetRuneByHandbook();
  HandboobWorldAll = data->GetHandbookWorldAll();
  HandboobWorldActive.clear();
  // Keeps the grouping by tree, but a tree without any unlocked row gets no entry, which is why
  // IsHandboobWorldActive looks it up with Find.
  for (auto& tree : HandboobWorldAll)
    for (auto row : tree.value)
      if (ContainsActiveWorld(IdOf(row->id()))) HandboobWorldActive[tree.key].push_back(row);
  // Both lists start full, then the active one loses the questions whose instance hasn't been
  // passed at the required difficulty. The groups are taken from what remains.
  tHandbookQaALL = HandbookQaActive = data->GetHandbookQaAll();
  std::erase_if(HandbookQaActive,
                [&](auto row) { return !store->IsInstancePass(row->unlock_level(), row->unlock_difficult()); });
  handbookQaGroupsActive = data->GetQaGroupActive(HandbookQaActive);
  HandbookMusics = HandbookMusicsActive = data->GetHandbookMusicAll();
  std::erase_if(HandbookMusicsActive, [&](auto row) { return !ContainsActiveMusic(IdOf(row->id())); });
}

void HandbookDataMgr::HandleHandbookActiveRes(Shared<HandbookActiveRes> reply) {
  isActive = true;
  const uint64 id = IdOf(reply->active_id());
  // An id that is already listed is skipped, so a repeated reply adds neither a second entry nor a
  // second world row. The success message goes out in any case.
  if (auto* list = Activated(*handbookInfoRes, reply->active_type()); list && !Has(*list, id)) {
    // Must come before the id is added: AddNewActiveWorldTree looks for the first locked row, and
    // the new one has to count as locked still. Otherwise unlocking the last row would find no
    // locked one to swap with.
    if (reply->active_type() == world) AddNewActiveWorldTree(reply->active_id());
    list->Add(id);
  }
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Handbook_ActiveSuccess, 0, reply);
  // Paying for an entry or completing the book can end the chance to add another, and then the
  // reminder goes.
  if (!CanAddEntry()) Store()->QuestGuideInfo()->RemoveGuideTipsByType(kReminder);
}

// It takes the first place after those that were unlocked before.
void HandbookDataMgr::AddNewActiveWorldTree(int32 id) {
  auto row = DataManager::Instance()->GetHandbookWorldByid(id);
  if (!row) return;
  const auto type = static_cast<Tree>(row->type());
  HandboobWorldActive[type].push_back(row);
  auto& all = HandboobWorldAll[type];
  auto own = std::ranges::find(all, row);
  auto firstLocked = std::ranges::find_if(all, [&](auto one) { return !ContainsActiveWorld(IdOf(one->id())); });
  // Swaps two rows instead of moving the whole tail. With A unlocked and B, C locked, unlocking C
  // finds B as the first locked row and gives A, C, B. The new row is itself still locked here, so
  // firstLocked is valid whenever own is.
  if (own != all.end()) std::iter_swap(firstLocked, own);
}

void HandbookDataMgr::HandleHandbookRewardRes(Shared<HandbookRewardRes> reply) {
  if (!reply->success()) return Tip("uiHandbook_TipRewardFail");
  auto marks = RedPointManager::Instance();
  // The row is put into the list of taken rewards before the red points are checked and listeners
  // told, so GetCollectState already answers finish for it.
  switch (reply->type()) {
    case rune:
      handbookInfoRes->add_runerewardlist(reply->id());
      marks->CheckHandbookRuneReward();
      break;
    case soul:
      handbookInfoRes->add_soulrewardlist(reply->id());
      marks->CheckHandbookSoulReward();
      break;
    case equip:
      handbookInfoRes->add_equiprewardlist(reply->id());
      marks->CheckHandbookEquipReward();
      break;
    default:
      Tip("uiHandbook_TipRewardFail");
      Console::Error("A reward of the handbook was refused: " + HandbookRewardType_Name(reply->type()));
      return;
  }
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_HandBookCollectRewardSuccess, 0, reply);
}

void HandbookDataMgr::HandleHandbookChestRewardRes(Shared<HandbookChestRewardRes> reply) {
  isActive = false;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Handbook_GetChestReward, 0, reply);
}

int32 HandbookDataMgr::HandbookBagCount() const { return Store()->GetRoleBagItemNumByDataId(handbookCostId); }

// ---- What the role has

bool HandbookDataMgr::ContainsEquip(uint64 id) const { return Has(Info().equiplist(), id); }
bool HandbookDataMgr::ContainsSoul(uint64 id) const {
  // Ids come in pairs, the plain core ending in 0 and the cherished one in 1. Asked for 1230, this
  // is also true if the role has just 1231; asked for 1231, it needs that one itself.
  return Has(Info().soullist(), id) || (id % 10 == 0 && Has(Info().soullist(), id + 1));
}
bool HandbookDataMgr::ContainsRune(uint64 id) const { return Has(Info().runelist(), id); }
bool HandbookDataMgr::Contains(Kind kind, uint64 id) const {
  // Worlds, music and questions aren't things to collect, so for them this is false.
  return kind == equip ? ContainsEquip(id) : kind == soul ? ContainsSoul(id) : kind == rune && ContainsRune(id);
}
bool HandbookDataMgr::ContainsActiveEquip(uint64 id) const { return Has(Info().activeequiplist(), id); }
// A cherished core has no entry of its own: it keeps what the plain one has unlocked.
bool HandbookDataMgr::ContainsActiveSoul(uint64 id) const {
  // The reverse of ContainsSoul: asked for 1231, it also accepts an unlocked 1230, but asked for
  // 1230 it doesn't accept 1231.
  return Has(Info().activesoullist(), id) || (id % 10 == 1 && Has(Info().activesoullist(), id - 1));
}
bool HandbookDataMgr::ContainsActiveRune(uint64 id) const { return Has(Info().activerunelist(), id); }
bool HandbookDataMgr::ContainsActiveWorld(uint64 id) const { return Has(Info().activeworldlist(), id); }
bool HandbookDataMgr::ContainsActiveMusic(uint64 id) const { return Has(Info().activemusiclist(), id); }
bool HandbookDataMgr::ContainsHandbookReward(Kind kind, int32 row) const {
  auto* taken = Taken(Info(), kind);
  return taken && Has(*taken, row);
}
int32 HandbookDataMgr::ContainsRewardCount(Kind kind) const {
  auto* taken = Taken(Info(), kind);
  return taken ? taken->size() : 0;
}
bool HandbookDataMgr::IsHandboobWorldActive(Tree tree, Ptr<Data::HandbookWorld> row) const {
  auto* rows = HandboobWorldActive.Find(tree);
  return rows && Has(*rows, row);
}
bool HandbookDataMgr::IsHandbookMusicActive(Ptr<Data::HandbookMusic> row) const {
  return Has(HandbookMusicsActive, row);
}

int32 HandbookDataMgr::EquipCount() const { return Info().equiplist_size(); }
int32 HandbookDataMgr::SoulCount() const {  // a cherished core and its plain one are one entry
  return static_cast<int32>(
      std::ranges::count_if(HandbookSouls, [&](auto row) { return ContainsSoul(IdOf(row->id())); }));
}
int32 HandbookDataMgr::RuneCount() const { return Info().runelist_size(); }
int32 HandbookDataMgr::SoulActiveCount() const { return Info().activesoullist_size(); }
int32 HandbookDataMgr::WorldActiveCount() const { return Info().activeworldlist_size(); }
int32 HandbookDataMgr::MusicActiveCount() const { return Info().activemusiclist_size(); }
int32 HandbookDataMgr::HandboobWorldAllCount() const {
  int32 count = 0;
  for (auto& tree : HandboobWorldAll) count += Count(tree.value);
  return count;
}

// ---- What the book shows

Rows<Data::Equip> HandbookDataMgr::InitHandbookEquips() {
  // Tuples compare from left to right and false sorts before true, so owned pieces lead; the minus
  // signs put high values first. An owned piece of quality 3 comes before an owned one of quality
  // 2, and both before a missing one of quality 5. The id at the end settles ties.
  SortBy(HandbookEquips, [this](const Data::Equip& row) {
    return std::tuple(!ContainsEquip(IdOf(row.id())), -row.quality(), -row.require_level(), row.wear_pos(), -row.id());
  });
  return HandbookEquips;
}
const Rows<Data::Soulcore>& HandbookDataMgr::SortHandbookSoulcores() {
  // Reorders the stored list itself, and GetHandbookSouls counts its index in that order, so an
  // index taken before a sort may mean another core afterwards.
  SortBy(HandbookSouls, [this](const Data::Soulcore& row) {
    return std::tuple(!ContainsSoul(IdOf(row.id())), -row.quality(), row.type(), -row.id());
  });
  return HandbookSouls;
}
const Rows<Data::Rune>& HandbookDataMgr::SortHandbookRunes() {
  SortBy(HandbookRunes,
         [this](const Data::Rune& row) { return std::tuple(!ContainsRune(IdOf(row.id())), row.type(), -row.id()); });
  return HandbookRunes;
}

void HandbookDataMgr::FiltHandbookEquips(Rows<Data::Equip>& show, int32 wearPos, int32 quality) const {
  // Starts from the full list each time, so a new filter doesn't build on the one before. A 0 for
  // the position or the quality lets all of them through; otherwise both must match.
  show = HandbookEquips;
  std::erase_if(show, [=](auto row) {
    return (wearPos && row->wear_pos() != wearPos) || (quality && row->quality() != quality);
  });
}
Ptr<Data::Soulcore> HandbookDataMgr::GetHandbookSouls(int32 index) const {
  auto row = HandbookSouls.at(static_cast<size_t>(index));
  // The list has the plain row, but a role that owns the cherished core is shown that one: for row
  // 1230 with 1231 owned, the row of 1231 is returned.
  return Has(Info().soullist(), IdOf(row->id() + 1)) ? DataManager::Instance()->GetSoulcoreInfo(row->id() + 1) : row;
}
Rows<Data::HandbookQa> HandbookDataMgr::GetActiveMenuSon(int32 group) const {
  // Filters a copy, so the active questions stay whole for the next group.
  auto questions = HandbookQaActive;
  std::erase_if(questions, [=](auto row) { return row->index() != group; });
  return questions;
}
Rows<Data::HandbookQa> HandbookDataMgr::GetSearchResult(const std::string& search) const {
  return DataManager::Instance()->GetSearchResult(HandbookQaActive, search);
}

// ---- Collections

std::vector<uint64> HandbookDataMgr::GetMembers(Kind kind, int32 id) const {
  auto data = DataManager::Instance();
  std::string list;
  if (kind == equip) {
    auto row = data->GetHandbookEquipByid(id);
    if (!row) return {};
    if (row->type() == kSet) return IdsOf(data->GetAllEquipListBySuitID(row->suit_id(), Store()->RoleJobId()));
    list = row->equip_id();
  } else if (kind == soul) {
    auto row = data->GetHandbookSoulcoreByid(id);
    if (!row) return {};
    if (row->type() == kSet) return IdsOf(data->GetSoulcoreListByYoke(row->yoke_id()));
    list = row->soulcore_id();
  } else if (kind == rune) {
    auto row = data->GetHandbookRuneByid(id);
    if (!row) return {};
    if (row->type() == kSet) {
      auto group = data->GetRuneGroupByid(row->rune_words_id());
      return group ? std::vector<uint64>(group->begin(), group->end()) : std::vector<uint64>();
    }
    list = row->rune_id();
  }
  std::vector<uint64> ids;
  for (auto& part : Split(list, ';')) ids.push_back(Ex::ParseUlong(part));
  return ids;
}

CollectState HandbookDataMgr::GetCollectState(Kind kind, int32 row) const {
  // Asked first, so a reward that was taken stays finished whatever the role owns now.
  if (ContainsHandbookReward(kind, row)) return CollectState::finish;
  const auto members = GetMembers(kind, row);
  const bool isWhole = std::ranges::all_of(members, [&](uint64 id) { return Contains(kind, id); });
  // all_of is true for an empty list, so without the second test a row with no members would offer
  // its reward.
  return isWhole && !members.empty() ? CollectState::receive : CollectState::noCollect;
}
CollectState HandbookDataMgr::GetEquipCollectState(int32 row) const { return GetCollectState(equip, row); }
CollectState HandbookDataMgr::GetSoulCollectState(int32 row) const { return GetCollectState(soul, row); }
CollectState HandbookDataMgr::GetRuneCollectState(int32 row) const { return GetCollectState(rune, row); }

void HandbookDataMgr::CollectRewardSort(Kind kind, std::vector<int32>& rows) const {
  if (kind != equip && kind != soul && kind != rune) return;
  // The state is worked out once for each row rather than at each comparison, as it means looking
  // up members. Pairs sort by state in the order of the enum, then by row id, and the result is
  // written back over the caller's list; other kinds leave it untouched.
  std::vector<std::pair<CollectState, int32>> keys;
  for (int32 row : rows) keys.emplace_back(GetCollectState(kind, row), row);
  std::ranges::sort(keys);
  for (size_t i = 0; i < rows.size(); i++) rows[i] = keys[i].second;
}

Map<int32, int32> HandbookDataMgr::GetCollectRewards(Kind kind, int32 id) const {
  auto data = DataManager::Instance();
  // The id must have a row in the table of its kind, because the row is read straight away.
  const std::string rewards = kind == equip  ? data->GetHandbookEquipByid(id)->equip_reward()
                              : kind == soul ? data->GetHandbookSoulcoreByid(id)->soulcore_reward()
                              : kind == rune ? data->GetHandbookRuneByid(id)->rune_reward()
                                             : "";
  Map<int32, int32> items;
  // Entries are parted by ';' and an item from its count by '$': "5$10;7$2" gives 10 of item 5 and
  // 2 of item 7. If an item is named twice, the later count replaces the earlier one.
  for (auto& [item, count] : Ex::PairsOf(rewards, ';', '$')) items[item] = count;
  return items;
}

// ---- Progress

bool HandbookDataMgr::CompleteHandbookCollect() const {
  // Counts only what is activated or unlocked in the book: cores, worlds, music and questions.
  // Equipment and runes are left out here, though GetCollectAllProgress includes them. The sums
  // are compared as a whole, not kind by kind.
  return SoulActiveCount() + WorldActiveCount() + MusicActiveCount() + QaActiveCount() >=
         HandbookSoulsCount() + HandboobWorldAllCount() + tHandbookQaALLCount() + MusicAllCount();
}
bool HandbookDataMgr::CanAddEntry() const {  // the costs come with the book
  // The cost is tested first because it is 0 until the book's info has come, and a bag with
  // nothing in it would otherwise seem enough. With a cost of 20, a bag of 19 isn't enough and one
  // of 20 is.
  return HandbookCostCount() > 0 && HandbookBagCount() >= HandbookCostCount() && !CompleteHandbookCollect();
}
float HandbookDataMgr::GetActiveHandbookCollectProgress() const {
  // The share of the next entry's cost that is in the bag: 5 of 20 gives 0.25. It isn't capped, so
  // 30 of 20 gives 1.5.
  return static_cast<float>(HandbookBagCount()) / static_cast<float>(HandbookCostCount());
}
float HandbookDataMgr::GetCollectAllProgress() const {
  // Equipment, cores and runes count once they are owned, worlds and questions once they are
  // unlocked; music isn't part of this. A change here has to be made in both sums, or the share no
  // longer ends at 1.
  const int32 has = EquipCount() + SoulCount() + RuneCount() + Count(HandboobWorldActive) + QaActiveCount();
  const int32 all = HandbookEquipsCount() + HandbookSoulsCount() + HandbookRunesCount() + Count(HandboobWorldAll) +
                    tHandbookQaALLCount();
  return static_cast<float>(has) / static_cast<float>(all);
}
Map<int32, float> HandbookDataMgr::GetYokeCollectPregress() const {
  Map<int32, float> progress;
  for (auto yoke : DataManager::Instance()->GetSoulcoreYokeByHandbook()) {
    const auto cores = IdsOf(DataManager::Instance()->GetSoulcoreListByYoke(yoke->id()));
    if (cores.empty()) Console::Error("No soul core belongs to bond " + std::to_string(yoke->id()));
    // Counts through ContainsSoul, so a plain core in the yoke also counts when only its cherished
    // form is owned. The result is in percent, not a share of 1: 2 cores of 4 give 50.
    const auto has = std::ranges::count_if(cores, [this](uint64 id) { return ContainsSoul(id); });
    progress[yoke->id()] = 100 * static_cast<float>(has) / static_cast<float>(cores.size());
  }
  return progress;
}
