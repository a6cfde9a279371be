// Runes in the bag, and the words that they form on equipment.
#include "com/com_item.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_rune.pb.h"
#include "data/DataManager.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "features/forge/RuneBagInfo.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

using Runes = Shared<RoleBagItemVo>;

namespace {

constexpr int32 kHighestLevel = 9;  // that can still rise

int32 Count(const Runes& runes) { return runes->rInfo->item_info().overlap_count(); }
// A stack of 5 with 2 of them in pieces has 3 free. The lists by type and the questions about
// merging go by this number, not by the whole count.
int32 Free(const Runes& runes) { return Count(runes) - runes->rInfo->equipnum(); }  // in no piece

void RefreshRuneLinks() {
  // Either place may be closed; each is refreshed only if it is there. The handlers of confirmed
  // changes call this before they touch the rune screen itself.
  if (RuneBagInfo::equipBagInfo) RuneBagInfo::equipBagInfo->RuneUpdata();
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->FollowRunes();
}

}  // namespace

// ---- The bag by type of rune: only what is free

void NetDataMgr::HandleRoleBagRuneGet(Shared<Proto::CS::GetRuneRes> reply) {
  // A full answer replaces everything. The lists must be emptied too, because RuneTypeClassify
  // appends without looking for duplicates.
  RoleRuneItems.clear();
  // The lists are emptied but their keys stay, as GetRuneBagItemVoSByType looks them up with at().
  for (auto& [type, list] : lstBagRuneOrderAssistByType) list.clear();
  // The pointer handed over points into the reply and shares its ownership, so the reply lives as
  // long as a stack still uses its part.
  for (auto& info : *reply->mutable_rune_infos()) TakeRunes({reply, &info});
  RedPointManager::Instance()->CheckRuneCanUpgrade();
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->UpdateBagRows(false);
}

void NetDataMgr::TakeRunes(const Shared<Proto::Com::RuneInfo>& info) {
  auto runes = MakeShared<RoleBagItemVo>();
  runes->rInfo = info;
  runes->rData = DataManager::Instance()->GetRuneInfo(info->item_info().data_id());
  // A stack without a table row is reported and dropped. That keeps rows present in RoleRuneItems,
  // and classifying, which reads the type from the row, depends on it.
  if (!runes->rData) return Console::Error("There is no rune " + std::to_string(info->item_info().data_id()));
  RoleRuneItems[info->item_info().id()] = runes;
  RuneTypeClassify(runes);
}

void NetDataMgr::HandleRoleChangeRuneGet(Shared<Proto::CS::GetRuneRes> reply) {
  // Only stacks already in the bag are updated; others in the reply are passed over. The
  // RoleBagItemVo object stays the same and only its rInfo is exchanged, so the lists that share
  // it see the new counts at once.
  for (auto& info : *reply->mutable_rune_infos())
    if (auto* runes = RoleRuneItems.Find(info.item_info().id())) {
      (*runes)->rInfo = {reply, &info};
      UpdateRuneTypeClassify(*runes);
    }
  RedPointManager::Instance()->CheckRuneCanUpgrade();
}

void NetDataMgr::RuneTypeClassify(Runes stack) {
  // Stacks that sit wholly in pieces are left out. A listed one goes into two lists, that of all
  // and that of its type, and the two must stay in step.
  if (Free(stack) <= 0) return;
  lstBagRuneOrderAssistByType[RuneBagType::all].push_back(stack);
  lstBagRuneOrderAssistByType[RuneBagType(stack->rData->type())].push_back(stack);
}
void NetDataMgr::RuneTypeClassifyDelet(Runes stack) {
  std::erase(lstBagRuneOrderAssistByType[RuneBagType::all], stack);
  std::erase(lstBagRuneOrderAssistByType[RuneBagType(stack->rData->type())], stack);
}
void NetDataMgr::UpdateRuneTypeClassify(Runes stack) {
  // Three cases: nothing free takes the stack out, newly free puts it at the end, and one that is
  // listed and still free keeps its place. For a stack of 3, going from 3 in pieces to 2 makes one
  // free and lists it again.
  auto& all = lstBagRuneOrderAssistByType[RuneBagType::all];
  if (Free(stack) <= 0)
    RuneTypeClassifyDelet(stack);
  else if (!Has(all, stack))
    RuneTypeClassify(stack);
}

std::vector<Runes>& NetDataMgr::GetRuneBagItemVoSByType(RuneBagType type) {
  // This is the live list, not a copy: a later bag message changes it under whoever holds the
  // reference.
  return lstBagRuneOrderAssistByType.at(type);
}
// Counts stacks, not single runes: two stacks of 5 make 2.
int32 NetDataMgr::RuneBagCount() { return static_cast<int32>(GetRuneBagItemVoSByType(RuneBagType::all).size()); }

std::vector<Runes> NetDataMgr::GetRuneBagItemVoById(int32 kind) {
  std::vector<Runes> found;
  // Goes through the list of free stacks, so a rune that is only in pieces isn't found. Stacks of
  // different ranks of the kind are all returned.
  for (auto& runes : GetRuneBagItemVoSByType(RuneBagType::all))
    if (runes->rData->id() == kind) found.push_back(runes);
  return found;
}

// ---- Questions about runes. An item id is the kind times 100 plus the rank within it.

bool NetDataMgr::EquipHaveRuneByid(const Proto::Com::EquipInfo& piece, int32 kind) {
  // Dividing drops the rank: 1205 and 1201 are both kind 12. Only the places of runelink1 are
  // looked at.
  return std::ranges::any_of(piece.equip_grow_info().runelink1(),
                             [kind](auto& place) { return place.runeid() / 100 == kind; });
}

bool NetDataMgr::GetRuneWordFinishByRuneword(const Data::RuneWords& word, Shared<Proto::Com::EquipInfo> piece) {
  auto group = DataManager::Instance()->GetRuneGroupByid(word.id());
  // Each kind of the group has to be free in the bag or already in the given piece. This asks for
  // presence, not number, so one rune answers for a kind however often the group names it. An
  // unknown group is never finished.
  return group && std::ranges::all_of(*group, [&](int32 kind) {
           return !GetRuneBagItemVoById(kind).empty() || (piece && EquipHaveRuneByid(*piece, kind));
         });
}

Runes NetDataMgr::GetRuneBagItemVoMaxLevelById(int32 kind, Shared<Proto::Com::EquipInfo> piece) {
  auto candidates = GetRuneBagItemVoById(kind);
  if (piece)
    for (auto& place : piece->equip_grow_info().runelink1()) {
      // Runes of the piece join the free ones. An empty place has id 0 and so doesn't match a real
      // kind.
      auto rune = place.runeid() / 100 == kind ? DataManager::Instance()->GetRuneInfo(place.runeid()) : nullptr;
      if (!rune) continue;
      candidates.push_back(MakeShared<RoleBagItemVo>());
      // Only the table row is set on these stand-alone items. A caller that gets one back must not
      // read rInfo from it.
      candidates.back()->rData = rune;
    }
  Runes best;
  for (auto& runes : candidates)
    if (runes->rData->level() > (best ? best->rData->level() : 0)) best = runes;
  return best;
}

bool NetDataMgr::GetRuneState(const RoleBagItemVo& piece) {
  auto isOpen = [](auto& place) { return place.isunlock(); };
  auto& growth = piece.eInfo->equip_grow_info();
  return std::ranges::any_of(growth.runelink1(), isOpen) || std::ranges::any_of(growth.runelink2(), isOpen);
}

// Three of them make one of the next level; one of the three may be in a piece.
RuneUplevelState NetDataMgr::GetRuneUplevelState(int32 itemId, bool isEquipped) {
  auto runes = GetRoleBagItemVoByDataId(itemId);
  if (!runes) return RuneUplevelState::nono;
  if (!runes->rData) {
    Console::Error("Not a rune: " + std::to_string(itemId));
    return RuneUplevelState::nono;
  }
  if (runes->rData->level() > kHighestLevel) return RuneUplevelState::maxLevel;
  // With 3 in the stack and 1 of them in a piece, 2 are free: enough when asked for the rune in
  // the piece, too few when asked for the bag.
  return Free(runes) >= (isEquipped ? 2 : 3) ? RuneUplevelState::yes : RuneUplevelState::noEnoughNum;
}
bool NetDataMgr::GetRuneUplevelState() {
  // Asks for the bag alone, so three free ones are needed here; a rune in a piece isn't counted as
  // the third.
  return std::ranges::any_of(RoleRuneItems, [](auto& entry) {
    return Free(entry.value) >= 3 && entry.value->rData->level() <= kHighestLevel;
  });
}

bool NetDataMgr::GetBagHaveMoreLevel(int32 runeItemId) {
  // The kind must match and the rank be higher: for 1203 a free 1205 counts, another 1203 doesn't.
  return std::ranges::any_of(GetRuneBagItemVoById(runeItemId / 100),
                             [runeItemId](auto& runes) { return runes->rData->item_id() % 100 > runeItemId % 100; });
}

bool NetDataMgr::GetRuneWordsMore(const RuneLink& runes, Ptr<Data::RuneWords> word) {
  auto group = word ? DataManager::Instance()->GetRuneGroupByid(word->id()) : nullptr;
  return std::ranges::any_of(runes, [&](auto& place) {
    // Only an open and filled place can be improved. Without a word any such place will do; with
    // one, the rune there must belong to its group, and a word without a group gives false.
    if (!place.isunlock() || place.runeid() == 0 || !GetBagHaveMoreLevel(place.runeid())) return false;
    return !word || (group && Has(*group, place.runeid() / 100));
  });
}

// ---- Rune words

bool NetDataMgr::GetRuneWordsState(int32 word, const RuneLink& runes, int32 wearPos) {
  return IsActiveRuneWord(word, runes, wearPos);
}

// ---- What the server has confirmed

void NetDataMgr::HandleRuneReplaceRes() {
  NeedRefreshRepeat = true;
  RefreshRuneLinks();
  RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRune;
  // Captures nothing and looks the screen up when it runs, so it serves both at once for an open
  // screen and later as the step after opening.
  auto refresh = [] {
    if (auto screen = GameUIRoots::Get<RuneBagInfo>()) screen->RuneLinkAreaRefesh();
  };
  if (GameUIRoots::Get<RuneBagInfo>())
    refresh();
  else if (RuneBagInfo::equipInfoVo && !EquipBagInfo::isRunePosRandomPanel)  // without a piece the player has left
    GameUIRoots::Open<RuneBagInfo>({.post = refresh});
}

void NetDataMgr::HandlePosUnlockRes() {
  RefreshRuneLinks();
  // Unlike HandleRuneReplaceRes this doesn't open the rune screen; it only refreshes one that is
  // there.
  if (auto screen = GameUIRoots::Get<RuneBagInfo>()) screen->RuneLinkAreaRefesh();
}

void NetDataMgr::HandlePosRandomRes() {
  RefreshRuneLinks();
  auto panel = RuneBagInfo::equipBagInfo;
  // The panel may be there while its part for random places is hidden; then there is nothing to
  // refresh.
  if (panel && panel->mControl->RunePosRandom->ActiveSelf()) panel->RefreshRunePosRandom(false, true);
}

void NetDataMgr::HandleCompoundRes(Shared<Proto::CS::RuneCompoundRes> reply) {
  auto screen = GameUIRoots::Get<RuneBagInfo>();
  if (!screen) return;
  // The first id stands for the merged rune; a reply without ids gives 0, and the loop below then
  // shows no effect. Only the first effect is marked as such.
  screen->ShowMerged(reply->rune_data_id_size() ? static_cast<uint64>(reply->rune_data_id(0)) : 0);
  for (int32 i = 0; i < reply->rune_data_id_size(); i++)
    screen->ShowRuneComEffect(static_cast<int32>(reply->rune_data_id(i)), i == 0);
}

void NetDataMgr::HandleEquippedUpgradeRes(Shared<Proto::CS::EquippedUpgradeRes>) {
  RefreshRuneLinks();
  // The content of the reply isn't used: listeners only learn that the upgrade has happened.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::EquippedUpgradeRes, 0);
}
