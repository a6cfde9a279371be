/*
 * Gathers the role's affixes from equipment, suits, fashions, talents and soul cores, and sorts
 * them into attribute sums, changed limits and costs, and a list for the fighter. refreshRoleEntry
 * clears the old results and runs the steps in a fixed order, since later ones read what earlier
 * ones have summed. An affix that makes suits easier to complete has them counted again, which can
 * feed new affixes into the same sums. The last steps take off what the new limits no longer
 * allow. AddEntryAttr and GetRoleTrggierEntry hand out the results, those of the last refresh
 * unless asked for a new one.
 */
#include "battle/entries/EntryMgr.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/entries/EquipEntries.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/rows/Affixes.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "lang/Console.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/SoulCores.h"
#include "ui/GameUIRoots.h"

// A source that fails costs the affixes of that source only.
void EntryMgr::refreshRoleEntry() {
  auto store = Store();
  fightValue = fightLevel = 0;
  DicEntry.clear();
  EnableTrggierEntry_.clear();
  DicRuneEntry.clear();
  RuneWorldToAttr.clear();
  DicSpeEntry.clear();
  for (auto type : {EntryType::PreEntry, EntryType::PostEntry, EntryType::SpeEntry, EntryType::SuitEntry,
                    EntryType::Strength, EntryType::Rune})
    DicSpeEntry[type] = {};
  Guard("affixes of equipment", [&] { store->GetEntryInEquip(DicEntry); });
  Guard("affixes of suits", [&] { store->GetEntryInSuit(DicEntry); });

  DicBaseAttrEntry_.clear();
  DicPercentAttrEntry_.clear();
  TrggierEntryList_.clear();
  store->DependSoulcoreEntry.clear();
  if (!store->isCogLimitTag) {  // a lent hero has neither
    Guard("affixes of fashions", [&] { store->GetEntryInFashion(DicEntry); });
    Guard("affixes of talents", [&] { TopTreeDataMgr::Instance()->GetTopTreeEntry(nullptr, &DicEntry); });
  }
  // Functions that are always on are only queued here, because TrggierEntry first sets the limits
  // back and would wipe out what they had added.
  CheckEntryType(DicEntry, nullptr);
  GetEntryInSoulcore();
  if (AppGlobal::m_MainPlayer && DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active)
    GetEntryTTOB(store->TTOBBuffInfos);
  TrggierEntry();
  GetBaseSoulEntry();  // at the level that the step before has found
  // Has to follow TrggierEntry, which finds equipLessLevel and emptySkillCore; with the old
  // limits, pieces that are allowed now could be taken off.
  CheckEquipLess();
  AddSuitFightVal();
}

void EntryMgr::AddEntryAttr(Proto::Com::RoleAttrInfo& attributes, bool refreshEntry) {
  if (refreshEntry) refreshRoleEntry();
  auto& layer = *attributes.mutable_equip_layer();
  // Shares come before points so that the points are not multiplied: 1000 with a share of 100 per
  // mille and 50 points makes 1150, not 1155.
  for (auto& [type, share] : DicPercentAttrEntry_)
    AddAttrPercentByEquipWashType(layer, attributes.base_layer(), layer, type, share);
  for (auto& [type, points] : DicBaseAttrEntry_) AddAttrByEquipWashType(layer, type, points);
}

const std::vector<Shared<Proto::Com::EntryAttr>>& EntryMgr::GetRoleTrggierEntry(bool refreshEntry) {
  if (refreshEntry) refreshRoleEntry();
  return TrggierEntryList_;
}

// ---- Which affix goes where

void EntryMgr::CheckEntryType(const EntryMap& entries, Shared<RoleBagItemVo> piece) {
  for (auto& [id, entry] : entries) {
    auto row = DataManager::Instance()->GetEntryById(id);
    if (!row) continue;
    // Only affixes of a piece's runes are added. A refresh passes DicEntry itself without a piece,
    // and adding it to itself would count its values twice.
    if (piece) Ex::AddEntryToDic(*entry, DicEntry);
    if (!IsAlwaysOn(*row)) {
      TrggierEntryList_.push_back(entry);
    } else if (static_cast<ENTRY_TYPE>(row->entry_type()) == ENTRY_TYPE::ATTR_ENTRY) {
      auto attribute = DataManager::Instance()->GetAttributeEntryById(row->entry_pram(), 1);
      if (!attribute) continue;
      // Affixes with different ids may raise the same attribute, so they add up: 30 and 20 points
      // make 50. A row that is neither type 1 nor type 2 enters neither sum.
      if (attribute->pram_type() == 1) DicBaseAttrEntry_[attribute->attribute_type()] += entry->val();
      if (attribute->pram_type() == 2) DicPercentAttrEntry_[attribute->attribute_type()] += entry->val();
    } else if (piece) {
      // Done at once, since the queue has already been worked off when the runes' turn comes, and
      // the piece would be lost in it.
      ProcessFunctionEntry(entry, piece);
    } else {
      EnableTrggierEntry_.push_back(entry);
    }
  }
}

void EntryMgr::HandOver(Shared<EntryAttr> entry) {
  if (!Has(TrggierEntryList_, entry)) TrggierEntryList_.push_back(entry);
}

// ---- Those that change what the role may do

void EntryMgr::TrggierEntry() {
  emptySkillCore = false;
  soulLevelUp = soulNeedLess = suitLessLevel = equipLessLevel = 0;
  suitNeedMin = 3;
  soulSkillCdLess.clear();
  soulSkillSpLess.clear();
  suitLessPos.clear();
  // Goes by index and reads the size anew each round: processing may append to this vector, which
  // would invalidate iterators, and the appended affixes need their turn too.
  for (size_t i = 0; i < EnableTrggierEntry_.size(); i++)  // suits may add some
    ProcessFunctionEntry(Shared(EnableTrggierEntry_[i]), nullptr);
  for (auto& [link, positions] : Store()->DependSoulcoreEntry) {
    if (link == EntryControl::YokePos) continue;  // a bond has no socket
    for (auto& [position, items] : positions)
      for (auto& item : items) ProcessSoulcoreEntry(*item, link, position);
  }
  // Runes come last, so that a suit recount they cause already uses the suitLessLevel and
  // suitNeedMin found above.
  for (auto& [piece, runes] : DicRuneEntry) CheckEntryType(runes, piece);
}

// Of a worn piece if it is a rune's. What a rune can't change here goes to the fighter.
void EntryMgr::ProcessFunctionEntry(Shared<EntryAttr> entry, Shared<RoleBagItemVo> piece) {
  auto row = DataManager::Instance()->GetEntryById(entry->entry_id());
  auto function = row ? DataManager::Instance()->GetFunctionEntryById(row->entry_pram()) : nullptr;
  if (!function) return;
  using enum ENTRY_FUCTION_TYPE;
  // A case that returns has dealt with the affix here; one that breaks leaves it to HandOver
  // below.
  switch (static_cast<ENTRY_FUCTION_TYPE>(function->function_type())) {
    case EETLessWeaponLevel: equipLessLevel += entry->val(); return;
    case EFTLessSoulCost: soulNeedLess += entry->val(); return;
    case EFTALLSoulLevelUp: soulLevelUp += entry->val(); return;
    case EFTEmptySkillCore: emptySkillCore = true; return;
    case EFTSoulCoreAttr: return AddForSoulCores(*entry, *function);
    case EETSuitNeedEquipLess:
      if (piece) break;
      suitLessLevel += entry->val();
      // The lowest need wins: from 3, affixes with 2 and then 4 leave 2. It must be set before the
      // recount, which reads it.
      suitNeedMin = std::min(suitNeedMin, Ex::ParseInt(function->function_pram(), suitNeedMin));
      return CheckEntryType(CountSuitsAgain(), nullptr);
    case EFTActivitySuitPos:
      if (!piece) break;
      return ActivateSuitPos(*piece);
    case EFTAllSkillSpLess:
      if (piece) break;
      return LowerSkillCosts(AmountOf(*function, entry->val()));
    default: break;
  }
  HandOver(entry);
}

// The affixes of suits that count more pieces now.
EntryMap EntryMgr::CountSuitsAgain() {
  EntryMap added;
  Store()->GetEntryInSuit(DicEntry, added, suitLessLevel, suitNeedMin);
  return added;
}

void EntryMgr::ActivateSuitPos(const RoleBagItemVo& piece) {
  const int32 place = piece.eData->wear_pos();
  // Each place counts once; a second rune for the same place is reported and causes no recount.
  if (Has(suitLessPos, place)) return Console::Error("An affix is entered twice");
  suitLessPos.push_back(place);
  // The loop in TrggierEntry is over by now, so what the recount appends is processed here.
  // Starting at the old size keeps earlier affixes from being added twice.
  const size_t before = EnableTrggierEntry_.size();
  CheckEntryType(CountSuitsAgain(), nullptr);
  for (size_t i = before; i < EnableTrggierEntry_.size(); i++)
    ProcessFunctionEntry(Shared(EnableTrggierEntry_[i]), nullptr);
}

// "type;attribute": once for every soul core of a type.
void EntryMgr::AddForSoulCores(const EntryAttr& entry, const Data::FunctionEntry& function) {
  // With "3;7", a value of 20 and four soul cores of type 3, attribute 7 gains 80. Fewer than two
  // parts add nothing.
  const auto parts = Split(function.function_pram(), ';');
  if (parts.size() < 2) return;
  const int32 count = CountSoulCoreType(Ex::ParseInt(parts[0]));
  auto& sums = function.variable_type() == 1 ? DicBaseAttrEntry_ : DicPercentAttrEntry_;
  if (count > 0) sums[Ex::ParseInt(parts[1])] += count * entry.val();
}

// Adds to what earlier affixes have taken off, with points and shares kept apart. Positions whose
// leaf has no row for the role's job are passed over.
void EntryMgr::LowerSkillCosts(const EntryAdd& less) {
  auto store = Store();
  for (auto& [link, positions] : store->SkillLinkDic())
    for (auto& [position, leaf] : positions)
      if (auto row = DataManager::Instance()->GetSkillLeafById(leaf, store->RoleJobId(), -1))
        soulSkillSpLess[row->skill_id()] += less;
}

// ---- What the role can't keep on any more

void EntryMgr::CheckEquipLevel() {
  auto store = Store();
  // Ids are gathered first, so that taking pieces off can't disturb the walk over the worn ones.
  // With a required level of 50 and equipLessLevel at 5, a role of level 45 keeps the piece and
  // one of 44 loses it.
  std::vector<uint64> tooHigh;
  for (auto& [id, piece] : store->EquipsOnBody())
    if (store->RoleBaseInfo->level() < piece->eData->require_level() - equipLessLevel) tooHigh.push_back(id);
  for (uint64 id : tooHigh) store->TakeOfEquip(id);
  auto screen = GameUIRoots::Get<EquipBagScreen>();
  if (!screen) return;
  screen->UpdateBag(0);
  if (Has(tooHigh, screen->ShownEquip())) screen->CloseEquipInfoPanel(true);
}

void EntryMgr::CheckEquipLess() {
  CheckEquipLevel();
  auto store = Store();
  store->SetSoulCoresCost(false);
  if (emptySkillCore) return;
  // The inner loop walks a copy, because erasing from the store's own map would break the
  // iteration.
  for (int32 slot : {2, 1, 0})  // the main one would take the others along
    for (auto& [id, place] : Map(store->SoulCoresOnSkills())) {
      auto* positions = store->SkillLinkDic().Find(place->link_id);
      // Only a known position that holds skill 0 loses its soul core; a position missing from the
      // link reads as -1 and is left alone.
      if (place->index != slot || !positions || positions->Or(place->pos_id, -1) != 0) continue;
      SkillLinkSoulCoreItem::s_SelectBagItem = nullptr;
      CClientSendMessage::SendSoulcoreUnequipReq(place->link_id, place->pos_id, place->index, id);
      // Dropped from the store right after the request, without waiting for an answer.
      store->SoulCoresOnSkills().erase(id);
    }
}

// Adds to totals that refreshRoleEntry sets to 0, so a second call within one refresh would count
// the scores twice. Suits raise both totals, runes only fightValue.
void EntryMgr::AddSuitFightVal() {
  for (auto type : {EntryType::SuitEntry, EntryType::Rune})
    for (auto& [id, entry] : DicSpeEntry[type]) {
      auto row = DataManager::Instance()->GetEntryById(id);
      if (!row) continue;
      fightValue += static_cast<float>(row->entry_score());
      if (type == EntryType::SuitEntry) fightLevel += static_cast<float>(row->battle_level());
    }
}
