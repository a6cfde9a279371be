/*
 * Keeps a unit's affixes and decides when they begin and end. They wait in dicTrggierEntry_ under
 * their trigger; an event comes in through triggerSkill or ProcessTrigger, which puts its details
 * into context_, and checkProcessEntrys then compares the conditions of the affixes with whether
 * they are at work. ProcessOneEntry pays the costs, keeps the lists of what is at work and calls
 * Apply for the effect itself. EntryUpdate checks again what has begun, EntryDurationUpdate ends
 * what has run out, and both rely on EndEntry to undo the effect.
 */
#include "battle/entries/EntryControl.h"

#include <algorithm>
#include <cmath>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryItem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/TotalHurt.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/session/NetworkRoleServer.h"
#include "features/skills/SkillLinkScreen.h"
#include "lang/Console.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

void Remove(std::vector<Shared<EntryItem>>& items, const Shared<EntryItem>& item) {
  if (auto place = std::find(items.begin(), items.end(), item); place != items.end()) items.erase(place);
}

}  // namespace

// ---- Coming and going

void EntryControl::Attach(Shared<EntryItem> item) {
  auto& items = dicTrggierEntry_[item->TrigerType];
  // The list is held by a shared pointer, so that ProcessTrigger can keep it alive while affixes
  // change the dictionary.
  if (!items) items = std::make_shared<Items>();
  items->push_back(item);
}

// Adds to the affixes already attached without removing them. An affix whose row is not found is
// dropped.
void EntryControl::InitEntryControl(const std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                    const SoulcoreEntries& soulcoreEntry, const SkillLinks& skillLinkDic) {
  soulcoreEntry_ = soulcoreEntry;
  skillLinkDic_ = skillLinkDic;
  ClearSoulcoreEntries();
  for (auto& entry : entries)
    if (auto item = MakeShared<EntryItem>(entry); item->EntryData) Attach(item);
  // These wait for no event, so they begin at once where their conditions hold.
  if (auto* items = dicTrggierEntry_.Find(ENTRY_TRIGGER_TYPE::ETT_NONE)) checkProcessEntrys(**items);
}

void EntryControl::ClearSoulcoreEntries() {
  for (auto& [link, positions] : soulcoreEntry_)
    for (auto& [position, items] : positions)
      for (auto& item : items) item->Clear();
}

// What has been at work since he came goes on: nothing would set it off again.
void EntryControl::BeginFight() {
  // Both the dictionary and each list are copied, because ending an affix may change them.
  for (auto& [kind, items] : Map(dicTrggierEntry_)) {
    if (kind == ENTRY_TRIGGER_TYPE::ETT_NONE || kind == ENTRY_TRIGGER_TYPE::ETT_Enter_StatePVE) continue;
    for (auto& item : Items(*items)) {
      if (item->buff) continue;  // it ends with that
      if (item->IsEnable) EndEntry(item, false);
      item->Clear();
    }
  }
}

// Puts the control back to its beginning by moving a fresh one over it. Only what is copied into
// the fresh one survives, so a new field that must outlast this needs its own line. takenTTOB_ is
// left out, so the uses remembered there start again from nothing.
void EntryControl::RefreshControl() {
  ClearSummon();
  ClearEmission();
  for (auto& [id, buff] : BuffDic) buff->FinishBuff();
  for (auto& [kind, items] : dicTrggierEntry_)
    for (auto& item : *items) item->Clear();
  EntryControl fresh;
  fresh.entity_ = entity_;
  fresh.soulcoreEntry_ = soulcoreEntry_;
  fresh.skillLinkDic_ = skillLinkDic_;
  fresh.entryItemsTTOBBuff_ = entryItemsTTOBBuff_;
  for (auto& item : entryItemsTTOBBuff_) {  // they begin anew like all others
    // The layer that held these raises is cleared below. If the record stayed, ending the affix
    // later would take off what is no longer there.
    item->raised = nullptr;
    fresh.Attach(item);
  }
  *this = std::move(fresh);
  ClearSoulcoreEntries();
  if (entity_) entity_->GetUnitInfo()->RoleNetInfo().mutable_equip_append_layer()->Clear();
}

// Gives null for an unknown id, which AddEntry and AddEntryToTest pass over.
Shared<EntryItem> EntryControl::MakeItem(int32 id) {
  auto row = DataManager::Instance()->GetEntryById(id);
  if (!row) return nullptr;
  auto item = MakeShared<EntryItem>(row, 0, false);
  item->entryAttr->set_val(item->FullVal());
  return item;
}

void EntryControl::AddEntry(int32 id, bool needShowUi) {
  if (auto item = MakeItem(id)) AddEntry(item, needShowUi);
}

// Only attaches the affix, without the entry into the scene that AddEntry runs.
void EntryControl::AddEntryToTest(int32 id) {
  if (auto item = MakeItem(id)) Attach(item);
}

void EntryControl::AddEntry(Shared<EntryItem> item, bool needShowUi) {
  item->needShowUi = needShowUi;
  Attach(item);
  if (entity_) OnEnterPVEScene();
}

void EntryControl::AddEntryTTOB(Shared<EntryItem> item, bool needShowUi) {
  // After each break of the line, too, they are taken and given anew: what helps once in a fight stays used.
  auto isSame = [&](auto& one) { return one->EntryData == item->EntryData; };
  if (auto last = std::ranges::find_if(takenTTOB_, isSame); last != takenTTOB_.end()) {
    // The count must be there before the conditions are checked below: with a limit of 1 and a
    // count of 1 the affix does not begin again.
    item->TriggerCount = (*last)->TriggerCount;
    item->TriggerTime = (*last)->TriggerTime;
  }
  AddEntry(item, needShowUi);
  entryItemsTTOBBuff_.push_back(item);
  ProcessTrigger(ENTRY_TRIGGER_TYPE::ETT_NONE, {});  // at once: life that goes and comes back would heal
}

void EntryControl::RemoveEntryByEntryItem() {
  // The old affixes are kept aside for AddEntryTTOB, which reads their counts when they are given
  // anew.
  takenTTOB_ = std::exchange(entryItemsTTOBBuff_, {});
  for (auto& item : takenTTOB_) RemoveEntry(item);
}

void EntryControl::RemoveEntry(Shared<EntryItem> item) {
  // Ended while it is still attached, so that its effect is undone; merely taking it off the list
  // would leave the effect in place.
  if (item->IsEnable) EndEntry(item, false);
  auto* items = dicTrggierEntry_.Find(item->TrigerType);
  if (!items) return;
  Remove(**items, item);
}

// Looks only under the trigger that the table names for this id, and removes the first match if
// there are several.
void EntryControl::RemoveEntry(int32 entryID) {
  auto row = DataManager::Instance()->GetEntryById(entryID);
  auto* items = row ? dicTrggierEntry_.Find(static_cast<ENTRY_TRIGGER_TYPE>(row->trigger_event())) : nullptr;
  if (!items) return;
  auto place = std::find_if((*items)->begin(), (*items)->end(),
                            [&](auto& item) { return item->entryAttr->entry_id() == entryID; });
  if (place == (*items)->end()) return Console::Error("There is no affix to remove: " + std::to_string(entryID));
  // Held by a pointer of its own, because ending it may change the list and make the place found
  // invalid. Remove therefore searches again.
  const Shared<EntryItem> item = *place;
  if (item->IsEnable) EndEntry(item, false);
  Remove(**items, item);
}

std::vector<std::string> EntryControl::EntryNames(int32 count) const {
  std::vector<std::string> names;
  for (auto& [kind, items] : dicTrggierEntry_)
    for (auto& item : *items)
      if (item->needShowUi && count-- > 0) names.push_back(GetUIText(item->EntryData->entry_name()));
  return names;
}

std::string EntryControl::GetEntryName(int32 count) const {
  std::string all;
  for (auto& name : EntryNames(count)) all += name + " ";
  return all;
}

// ---- What sets them off

void EntryControl::triggerSkill(ENTRY_TRIGGER_TYPE kind) { triggerSkill(kind, Context()); }

// Affixes come first, so that a buff which ends on this trigger still has its effect on it.
void EntryControl::triggerSkill(ENTRY_TRIGGER_TYPE kind, const Context& context) {
  ProcessTrigger(kind, context);
  AttenuateBuffs(kind);
}

void EntryControl::ProcessTrigger(ENTRY_TRIGGER_TYPE kind, const Context& context) {
  auto* found = dicTrggierEntry_.Find(kind);
  if (!found) return;
  const auto items = *found;
  // Triggers can nest, as when an affix set off by a hit causes another hit. The outer context is
  // put back so that the affixes still to come see their own opponent and damage. It also holds
  // the address of the caller's damage, which must not be kept beyond the call.
  const Context outer = std::exchange(context_, context);
  checkProcessEntrys(*items);
  context_ = outer;
}

// The attacker's affixes go first, then those of the target, and last those for a normal attack.
void EntryControl::OnHitSomeone(Handle<EntityBase> target, int32 skillHurtId) {
  triggerSkill(ENTRY_TRIGGER_TYPE::ETT_HIT_SOMEONE, {.AttackTarget = target});
  target->GetUnitInfo()->EntryControl()->OnEnityBeHit(entity_);
  // Spares the search in the tables when no affix waits for a normal attack and there is no buff
  // that could end on one.
  if (!dicTrggierEntry_.contains(ENTRY_TRIGGER_TYPE::ETT_Normal_Attack) && BuffDic.empty()) return;
  auto tables = DataManager::Instance();
  auto skill = tables->GetSkillUpgradeOrigin(tables->GetGetSkillUpgradeBySkillHurtId(skillHurtId));
  if (skill && skill->skill_type() == 0) triggerSkill(ENTRY_TRIGGER_TYPE::ETT_Normal_Attack);
}

void EntryControl::OnEnityBeHit(Handle<EntityBase> attacker) {
  triggerSkill(ENTRY_TRIGGER_TYPE::ETT_BE_HIT, {.attack = attacker});
}

void EntryControl::OnTriggerCrit(Handle<EntityBase> target, const TotalHurt& damage) {
  triggerSkill(ENTRY_TRIGGER_TYPE::ETT_TRIGGER_CRIT, {.AttackTarget = target, .damage = &damage});
}

void EntryControl::OnEnityBeDamage(Handle<EntityBase> attacker, const TotalHurt& damage) {
  attacker->GetUnitInfo()->EntryControl()->triggerSkill(ENTRY_TRIGGER_TYPE::ETT_AttackDamage,
                                                        {.AttackTarget = entity_, .damage = &damage});
  triggerSkill(ENTRY_TRIGGER_TYPE::ETT_BE_HIT_DAMAGE, {.attack = attacker, .damage = &damage});
}

// Does the two steps of triggerSkill separately, so that the soulcore skill comes after the
// affixes but before buffs wane.
void EntryControl::OnSwitchWeapon() {
  ProcessTrigger(ENTRY_TRIGGER_TYPE::ETT_SWITCH_WEAPON, {});
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    // Group 1 gives position 1, group 0 gives position 2, and any other group 0. In PvP the use
    // goes to the server instead of being carried out here.
    const int32 position = panel->ThisGroupId == 1 ? 1 : panel->ThisGroupId == 0 ? 2 : 0;
    if (AppGlobal::isInPvp)
      entity_.As<EntityPlayerMain>()->m_NetworkRoleServer->JXSendOnUseSoulcoreInlaySkillServerRpc(0, position);
    else
      OnUseSoulcoreInlaySkill(0, position);
  }
  AttenuateBuffs(ENTRY_TRIGGER_TYPE::ETT_SWITCH_WEAPON);
}

void EntryControl::OnHurtEnd() {
  // A negative duration marks an affix that must not outlast the current hurt.
  EndEntries([](auto& item) { return item.EntryData->entry_duration() < 0; });
}

// Affixes at work are checked again, since their conditions may have ceased to hold. Those without
// a trigger are checked in the main city too.
void EntryControl::EntryUpdate() {
  if (!GameAppStateManager::IsIn(GameAppState::MainCity)) {
    checkProcessEntrys(processEntry_);
    checkProcessEntrys(processAttrEntry_);
    // The copied pointer keeps the affix alive if its own effect removes it from the list.
    for (size_t i = 0; i < processPerEntry_.size(); i++) ProcessEntryPerSecond(*Shared(processPerEntry_[i]));
  }
  ProcessTrigger(ENTRY_TRIGGER_TYPE::ETT_NONE, {});
}

void EntryControl::EntryDurationUpdate() {
  if (!GameAppStateManager::IsIn(GameAppState::MainCity))
    EndEntries([](auto& item) {
      // 0 sets no limit of time; such an affix ends through its conditions or its removal. 1500
      // lets it last 1.5 s.
      const int32 duration = item.EntryData->entry_duration();  // ms
      return duration != 0 && !item.GetDurationTime(static_cast<float>(duration) / 1000);
    });
  UpdateBuffState();
}

// ---- Beginning and ending

// By position: what begins or ends may change the list. A broken affix harms neither the others nor the hit.
void EntryControl::checkProcessEntrys(Items& items) {
  for (size_t i = 0; i < items.size(); i++) {
    Guard("affix", [&, item = items[i]] {
      // The wrong kind of damage neither begins nor ends an affix.
      if (!checkEntryTrigger(*item)) return;
      const bool isOk = checkEntryCondition(*item);
      // Only a change counts: an affix at work that still passes, or an idle one that still fails,
      // is left alone.
      if (isOk && !item->IsEnable) {
        ProcessOneEntry(item, true, false);
      } else if (!isOk && item->IsEnable) {
        EndEntry(item, true);
      }
    });
  }
}

// Goes backwards, since ending an affix takes it off the list. The position is tested again
// because one that ends may take others with it.
void EntryControl::EndEntries(bool (*isOver)(const EntryItem&)) {
  for (auto* items : {&processEntry_, &processAttrEntry_})
    for (size_t i = items->size(); i-- > 0;)
      if (i < items->size() && isOver(*(*items)[i])) Guard("affix", [&] { EndEntry((*items)[i], false); });
}

// isCheckFail tells the effect whether failed conditions have ended it, rather than time or
// removal.
void EntryControl::EndEntry(Shared<EntryItem> item, bool isCheckFail) {
  item->OnEntryEnd();
  ProcessOneEntry(item, false, isCheckFail);
}

// Some affixes do their work in one stroke and have ended when it is done.
void EntryControl::ProcessOneEntry(Shared<EntryItem> item, bool isEnable, bool isCheckFail) {
  // Noted before the costs are paid, as paying may delete the buff and leave item->buff empty.
  const bool isOfBuff = static_cast<bool>(item->buff);
  if (isEnable) {
    PayConditions(*item);
    item->OnEntryProcess();
  }
  const bool isAttribute = item->Type() == ENTRY_TYPE::ATTR_ENTRY;
  if (!isAttribute && item->Type() != ENTRY_TYPE::FUNC_ENTRY) return;
  Items& atWork = isAttribute ? processAttrEntry_ : processEntry_;
  // Listed before Apply, so that what the effect sets off already finds it at work. If it has
  // ended within Apply, it is taken off again below.
  if (isEnable)
    atWork.push_back(item);
  else
    Remove(atWork, item);
  Apply(item, isEnable, isCheckFail);
  if (isEnable && !item->IsEnable) Remove(atWork, item);
  // When the buff was deleted during payment, this affix was not yet at work and RemoveEntry had
  // nothing to end. Without this line it would stay on with no buff to end it.
  if (item->IsEnable && isOfBuff && !item->buff) EndEntry(item, false);  // it has cost the last of its buff
}

void EntryControl::Apply(const Shared<EntryItem>& item, bool isEnable, bool isCheckFail) {
  if (item->Type() == ENTRY_TYPE::ATTR_ENTRY) ProcessAttrEntry(*item, isEnable);
  if (item->Type() == ENTRY_TYPE::FUNC_ENTRY) ProcessFunctionEntry(item, isEnable, isCheckFail);
}

void EntryControl::ProcessAttrEntry(EntryItem& item, bool isEnable) {
  if (!entity_) return;
  const Data::AttributeEntry& row = *item.attributeEntryData;
  const bool isShare = row.pram_type() == 2;
  // Type 1 gives a fixed amount and type 2 a share; others raise the attribute by 0.
  RaiseAttribute(item, isEnable, row.attribute_type(), row.pram_type() == 1 || isShare ? item.EntryVal() : 0, isShare);
}

// Records in item.raised what it gives and takes back just that, instead of reckoning it anew. A
// share that gave 100 when the layers stood at 1000 takes back 100, even if they now stand at 1200
// and would yield 120.
void EntryControl::RaiseAttribute(EntryItem& item, bool isStart, int32 type, int32 value, bool isShare) {
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  auto& layers = unit.RoleNetInfo();
  auto& layer = *layers.mutable_equip_append_layer();
  if (isStart) {
    Proto::Com::RoleAttrLayer more;
    if (isShare)
      AddAttrPercentByEquipWashType(more, layers.base_layer(), layers.equip_layer(), type, value);
    else
      AddAttrByEquipWashType(more, type, value);
    AddAttrOfLayer(layer, type, more, 1);
    if (!item.raised) item.raised = MakeShared<Proto::Com::RoleAttrLayer>();
    AddAttrOfLayer(*item.raised, type, more, 1);
  } else if (const auto given = std::exchange(item.raised, nullptr)) {
    AddAttrOfLayer(layer, type, *given, -1);
  }

  // The energy and toughness systems keep their own maximum, so it is set again after a raise and
  // after its end.
  if (type == Proto::CS::EWT_Energy) {
    if (auto energy = unit.EnergyLogic()) energy->MaxEnergy = static_cast<float>(BaseSumLayer(layers).energy());
  } else if (type == Proto::CS::EWT_Toughness) {
    const int32 toughness = BaseSumLayer(layers).toughness();
    if (unit.unitType != UnitType::Player) unit.basetoughness = toughness;
    unit.ToughLogic()->SetToughnessMax(static_cast<float>(toughness));
  }
}

// Searches from the back, so that of several the one begun last is found; null if there is none.
Shared<EntryItem> EntryControl::LastAtWork(ENTRY_FUCTION_TYPE function) const {
  const auto found = std::find_if(processEntry_.rbegin(), processEntry_.rend(),
                                  [&](auto& item) { return item->Function() == function; });
  return found == processEntry_.rend() ? nullptr : *found;
}

void EntryControl::ProcessEntryPerSecond(EntryItem& item) {
  const Data::FunctionEntry& row = *item.functionEntryData;
  // The first part of the parameter is the number of seconds from one stroke to the next.
  if (!item.GetTimeSpane(static_cast<float>(Ex::ParseInt(Split(row.function_pram(), ';')[0])))) return;
  item.UpdateTriggerTime();
  if (item.Function() == ENTRY_FUCTION_TYPE::EFTHealingPerSecond) return Heal(item);
  if (item.Function() != ENTRY_FUCTION_TYPE::EFTLifeToDamage) return;
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  int64 cost = item.EntryVal();
  // Per mille of the maximum: 50 at 2000 life costs 100. The 64 bits keep the product from
  // overflowing before the division.
  if (row.variable_type() == 2) cost = cost * unit.HpMax() / 1000;
  // The cost never kills: with 80 life and a cost of 100, 1 remains.
  unit.SetHp(std::max(unit.Hp() - static_cast<int32>(cost), 1));
}

void EntryControl::Heal(EntryItem& item) {
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  if (item.functionEntryData->variable_type() == 2)  // per mille of the maximum
    unit.RecoverHP(std::min(static_cast<float>(item.EntryVal()) / 1000, 1.0f), item.EntryFrom());
  else
    unit.RecoverHP(item.EntryVal(), item.EntryFrom());
}

// ---- Sums

EntryAdd EntryControl::GetSkillCDLess(int32 link) const {
  // Link 0 holds what counts for all links and is added to the link's own: 1 fixed and 2 for all
  // make 3.
  if (link == 0) return {};
  const EntryAdd own = SkillCdLess.Or(link), all = SkillCdLess.Or(0);
  return {own.fixAdd + all.fixAdd, own.percentAdd + all.percentAdd};
}

float EntryControl::GetSkillCdMin(int32 link) const {
  // A minimum set for the link replaces the global one, whether it is lower or higher.
  if (auto* least = SkillCdMin.Find(link)) return *least;
  return static_cast<float>(Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::skilLinkMinCD, "")));
}

void EntryControl::setSkillCdMin(int32 link, int32 cdMin) {
  const auto least = static_cast<float>(cdMin);
  // The smallest value given stays: 5, then 3, then 4 leaves 3.
  if (!SkillCdMin.Add(link, least)) SkillCdMin[link] = std::min(SkillCdMin[link], least);
}

void EntryControl::RefreshCD() {
  // Only the main player's cooldowns are shown in the skill screen, so other units need no
  // refresh.
  if (!entity_ || entity_ != AppGlobal::m_MainPlayer) return;
  Store()->RefashSkillLinkCD();
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) {
    screen->OnClickCloseSkillDetail();
    screen->UpdateSkillLinkPanel();
  }
}

int32 EntryControl::GetExSkillLevel(int32 id) const {
  auto* own = ExSkillLevelDic.Find(id);
  return own ? *own + ExSkillLevelDic.Or(0) : 0;
}

// Gives the greatest bonus that applies, not their sum. The first four belong to the resist types
// 1 to 4 and the fifth to a staggered target. With 10 and 30 applying and 20 for stagger, the
// result is 30.
int32 EntryControl::CheckExDamage(Handle<UnitBaseInfo> target) const {
  int32 most = 0;
  for (size_t element = 0; element < 4; element++)
    if (exDamageAbnormalState[element] > most &&
        target->IsInElementResistStatus(static_cast<ELEMENT_RESIST_TYPE>(element + 1), ELEMENT_RESIST_STATUS::NORMAL))
      most = exDamageAbnormalState[element];
  const bool isStaggered = exDamageAbnormalState[4] > most && target->EnduranceLogic()->BInStagger();
  return isStaggered ? exDamageAbnormalState[4] : most;
}

// Only the fixed parts; GetPerERAdd gives the percentages in the same order.
std::array<int32, 4> EntryControl::GetERAdd() const {
  return {elementERAdd[0].fixAdd, elementERAdd[1].fixAdd, elementERAdd[2].fixAdd, elementERAdd[3].fixAdd};
}

std::array<float, 4> EntryControl::GetPerERAdd() const {
  return {elementERAdd[0].percentAdd, elementERAdd[1].percentAdd, elementERAdd[2].percentAdd,
          elementERAdd[3].percentAdd};
}
