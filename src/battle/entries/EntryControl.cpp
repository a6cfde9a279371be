#include "battle/entries/EntryControl.h"

#include <algorithm>
#include <cmath>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityBase.h"
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/TotalHurt.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/common/Draws.h"
#include "core/ex/Parse.h"
#include "core/ex/TargetFilter.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_selection_target.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/rows/Affixes.h"
#include "lang/Console.h"
#include "ui/FightUICommonPanel.h"
#include "ui/GameUIRoots.h"

namespace {

bool IsInMainCity() { return GameAppStateManager::GetCurrentWorldState() == GameAppState::MainCity; }

ENTRY_TYPE TypeOf(const EntryItem& item) { return static_cast<ENTRY_TYPE>(item.EntryData->entry_type()); }
ENTRY_FUCTION_TYPE FunctionOf(const EntryItem& item) {
  return static_cast<ENTRY_FUCTION_TYPE>(item.functionEntryData ? item.functionEntryData->function_type() : 0);
}

void Remove(std::vector<Shared<EntryItem>>& items, const Shared<EntryItem>& item) {
  if (auto place = std::find(items.begin(), items.end(), item); place != items.end()) items.erase(place);
}

bool IsMalformed(const EntryItem& item) {
  Console::Error("前置条件配置错误：" + std::to_string(item.EntryData->id()));
  return false;
}

}  // namespace

// ---- Coming and going

void EntryControl::Attach(Shared<EntryItem> item) {
  auto& items = dicTrggierEntry_[item->TrigerType];
  if (!items) items = std::make_shared<Items>();
  items->push_back(item);
}

void EntryControl::InitEntryControl(const std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                    const SoulcoreEntries& soulcoreEntry, const SkillLinks& skillLinkDic) {
  soulcoreEntry_ = soulcoreEntry;
  skillLinkDic_ = skillLinkDic;
  for (auto& [link, positions] : soulcoreEntry_)
    for (auto& [position, items] : positions)
      for (auto& item : items) item->Clear();
  for (auto& entry : entries)
    if (auto item = MakeShared<EntryItem>(entry); item->EntryData) Attach(item);
  if (auto* items = dicTrggierEntry_.Find(ENTRY_TRIGGER_TYPE::ETT_NONE)) checkProcessEntrys(**items);
}

void EntryControl::RefreshControl() {
  EntryControl fresh;
  fresh.entity_ = entity_;
  fresh.soulcoreEntry_ = soulcoreEntry_;
  fresh.skillLinkDic_ = skillLinkDic_;
  fresh.entryItemsTTOBBuff_ = entryItemsTTOBBuff_;
  fresh.MoveSpeed = MoveSpeed;
  fresh.GetHpRecAdd = GetHpRecAdd;
  fresh.SendHpRecAdd = SendHpRecAdd;
  fresh.DicBeHurtLessMaxHp = DicBeHurtLessMaxHp;
  fresh.ExchangeHurt = ExchangeHurt;
  fresh.ExchangeType = ExchangeType;
  *this = std::move(fresh);
  for (auto& [link, positions] : soulcoreEntry_)
    for (auto& [position, items] : positions)
      for (auto& item : items) item->Clear();
  if (entity_) entity_->GetUnitInfo()->RoleNetInfo().mutable_equip_append_layer()->Clear();
}

void EntryControl::AddEntry(int32 id, bool needShowUi) {
  auto row = DataManager::Instance()->GetEntryById(id);
  if (!row) return;
  auto item = MakeShared<EntryItem>(row, 0, needShowUi);
  if (item->functionEntryData)
    item->entryAttr->set_val(item->functionEntryData->variable_pramax());
  else if (item->attributeEntryData)
    item->entryAttr->set_val(item->attributeEntryData->pram_max());
  AddEntry(item, needShowUi);
}

void EntryControl::AddEntry(Shared<EntryItem> item, bool needShowUi) {
  item->needShowUi = needShowUi;
  Attach(item);
  if (entity_) OnEnterPVEScene();
}

void EntryControl::AddEntryTTOB(Shared<EntryItem> item, bool needShowUi) {
  AddEntry(item, needShowUi);
  entryItemsTTOBBuff_.push_back(item);
}

void EntryControl::RemoveEntryByEntryItem() {
  for (auto& item : std::exchange(entryItemsTTOBBuff_, {})) RemoveEntry(item);
}

void EntryControl::RemoveEntry(Shared<EntryItem> item) {
  const std::string id = std::to_string(item->entryAttr->entry_id());
  Console::Error("移除触发中的词条：" + id);
  if (item->IsEnable) EndEntry(item, false);
  auto* items = dicTrggierEntry_.Find(item->TrigerType);
  if (!items) return;
  const size_t count = (*items)->size();
  Remove(**items, item);
  Console::Error(((*items)->size() < count ? "移除触发中的词条成功：" : "移除触发中的词条不存在：") + id);
}

void EntryControl::RemoveEntry(int32 entryID) {
  auto row = DataManager::Instance()->GetEntryById(entryID);
  auto* items = row ? dicTrggierEntry_.Find(static_cast<ENTRY_TRIGGER_TYPE>(row->trigger_event())) : nullptr;
  if (!items) return;
  auto place = std::find_if((*items)->begin(), (*items)->end(),
                            [&](auto& item) { return item->entryAttr->entry_id() == entryID; });
  if (place == (*items)->end()) return Console::Error("移除指定ID词条不存在：" + std::to_string(entryID));
  const Shared<EntryItem> item = *place;
  if (item->IsEnable) EndEntry(item, false);
  Remove(**items, item);
  Console::Error("移除指定ID词条成功：" + std::to_string(entryID));
}

std::string EntryControl::GetEntryName(int32 count) const {
  std::string names;
  for (auto& [kind, items] : dicTrggierEntry_)
    for (auto& item : *items)
      if (item->needShowUi && count-- > 0)
        names += DataManager::Instance()->GetLanguageText(item->EntryData->entry_name()) + " ";
  return names;
}

// ---- What sets them off

void EntryControl::triggerSkill(ENTRY_TRIGGER_TYPE kind) { triggerSkill(kind, Context()); }

void EntryControl::triggerSkill(ENTRY_TRIGGER_TYPE kind, const Context& context) {
  if (auto* found = dicTrggierEntry_.Find(kind)) {
    const auto items = *found;
    const Context outer = std::exchange(context_, context);
    checkProcessEntrys(*items);
    context_ = outer;
  }
  AttenuateBuffs(kind);
}

void EntryControl::OnHitSomeone(Handle<EntityBase> target, int32 skillHurtId) {
  triggerSkill(ENTRY_TRIGGER_TYPE::ETT_HIT_SOMEONE, {.AttackTarget = target});
  target->GetUnitInfo()->EntryControl()->OnEnityBeHit(entity_);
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

void EntryControl::OnHurtEnd() {
  for (auto* items : {&processEntry_, &processAttrEntry_})
    for (size_t i = items->size(); i-- > 0;)
      if (i < items->size() && (*items)[i]->EntryData->entry_duration() < 0) EndEntry((*items)[i], false);
}

void EntryControl::EntryUpdate() {
  if (!processEntry_.empty()) {
    if (IsInMainCity()) return;
    checkProcessEntrys(processEntry_);
    checkProcessEntrys(processAttrEntry_);
    for (size_t i = 0; i < processPerEntry_.size(); i++) ProcessEntryPerSecond(*processPerEntry_[i]);
  }
  if (auto* items = dicTrggierEntry_.Find(ENTRY_TRIGGER_TYPE::ETT_NONE)) checkProcessEntrys(*std::shared_ptr(*items));
}

void EntryControl::EntryDurationUpdate() {
  if (!IsInMainCity())
    for (auto* items : {&processEntry_, &processAttrEntry_})
      for (size_t i = items->size(); i-- > 0;) {
        if (i >= items->size()) continue;
        const int32 duration = (*items)[i]->EntryData->entry_duration();  // ms
        if (duration != 0 && !(*items)[i]->GetDurationTime(static_cast<float>(duration) / 1000))
          EndEntry((*items)[i], false);
      }
  UpdateBuffState();
}

// ---- Beginning and ending

// By position: what begins or ends may change the list.
void EntryControl::checkProcessEntrys(Items& items) {
  for (size_t i = 0; i < items.size(); i++) {
    const Shared<EntryItem> item = items[i];
    if (!checkEntryTrigger(*item)) continue;
    const bool isOk = checkEntryCondition(*item);
    if (isOk && !item->IsEnable) {
      PayConditions(*item);
      ProcessOneEntry(item, true, false);
    } else if (!isOk && item->IsEnable) {
      EndEntry(item, true);
    }
  }
}

void EntryControl::EndEntry(Shared<EntryItem> item, bool isCheckFail) {
  item->OnEntryEnd();
  ProcessOneEntry(item, false, isCheckFail);
}

void EntryControl::ProcessOneEntry(Shared<EntryItem> item, bool isEnable, bool isCheckFail) {
  if (isEnable) item->OnEntryProcess();
  Items* atWork = nullptr;
  if (TypeOf(*item) == ENTRY_TYPE::ATTR_ENTRY) {
    ProcessAttrEntry(*item, isEnable);
    atWork = &processAttrEntry_;
  } else if (TypeOf(*item) == ENTRY_TYPE::FUNC_ENTRY) {
    ProcessFunctionEntry(*item, isEnable, isCheckFail);
    atWork = &processEntry_;
  } else {
    return;
  }
  if (item->IsEnable)
    atWork->push_back(item);
  else
    Remove(*atWork, item);
}

void EntryControl::ProcessAttrEntry(EntryItem& item, bool isEnable) {
  if (!entity_) return;
  const Data::AttributeEntry& row = *item.attributeEntryData;
  const int32 value = isEnable ? item.EntryVal() : -item.EntryVal();
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  auto& layers = unit.RoleNetInfo();
  auto& layer = *layers.mutable_equip_append_layer();
  if (row.pram_type() == 1) AddAttrByEquipWashType(layer, row.attribute_type(), value);
  if (row.pram_type() == 2)
    AddAttrPercentByEquipWashType(layer, layers.base_layer(), layers.equip_layer(), row.attribute_type(), value);

  if (row.attribute_type() == Proto::CS::EWT_Energy) {
    if (auto energy = unit.EnergyLogic()) energy->MaxEnergy = static_cast<float>(BaseSumLayer(layers).energy());
  } else if (row.attribute_type() == Proto::CS::EWT_Toughness) {
    const int32 toughness = BaseSumLayer(layers).toughness();
    if (unit.unitType != UnitType::Player) unit.basetoughness = toughness;
    unit.ToughLogic()->SetToughnessMax(static_cast<float>(toughness));
  }
}

void EntryControl::ProcessFunctionEntry(EntryItem& item, bool isEnable, bool isCheckFail) { NOT_BUILT; }

void EntryControl::ProcessEntryPerSecond(EntryItem& item) {
  const Data::FunctionEntry& row = *item.functionEntryData;
  if (!item.GetTimeSpane(static_cast<float>(Ex::ParseInt(Split(row.function_pram(), ';')[0])))) return;
  item.UpdateTriggerTime();
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  const int32 value = item.EntryVal();
  const bool isShare = row.variable_type() == 2;  // per mille of the maximum
  if (FunctionOf(item) == ENTRY_FUCTION_TYPE::EFTHealingPerSecond) {
    if (isShare)
      unit.RecoverHP(static_cast<float>(value) / 1000, item.EntryFrom());
    else
      unit.RecoverHP(value, item.EntryFrom());
  } else if (FunctionOf(item) == ENTRY_FUCTION_TYPE::EFTLifeToDamage) {
    unit.SetHp(std::max(unit.Hp() - (isShare ? value * unit.HpMax() / 1000 : value), 1));
  }
}

// ---- Conditions

bool EntryControl::checkEntryTrigger(const EntryItem& item) const {
  if (item.TrigerType != ENTRY_TRIGGER_TYPE::ETT_AttackDamage &&
      item.TrigerType != ENTRY_TRIGGER_TYPE::ETT_BE_HIT_DAMAGE)
    return true;
  const auto& kinds = GetTriggerPrams(*item.EntryData);
  if (kinds.empty()) return true;
  constexpr int32 kTrueDamage = 6;
  return context_.damage && std::any_of(kinds.begin(), kinds.end(), [&](int32 kind) {
           if (kind < 1 || kind > kTrueDamage) return true;
           return context_.damage->Val(static_cast<HurtType>(kind % kTrueDamage)) > 0;
         });
}

bool EntryControl::checkEntryCondition(EntryItem& item) {
  const Data::Entry& row = *item.EntryData;
  const std::pair<int32, const std::string&> conditions[] = {{row.condition1(), row.condition1_pram()},
                                                             {row.condition2(), row.condition2_pram()},
                                                             {row.condition3(), row.condition3_pram()}};
  const bool isAny = row.choice() != 0;
  bool isOk = !isAny;
  for (auto& [number, parameter] : conditions) {
    const auto kind = static_cast<ENTRY_CONDITION_TYPE>(number);
    if (kind == ENTRY_CONDITION_TYPE::ECT_Uncondition) continue;
    const bool passes = checkOneCondition(kind, parameter, item);
    // Limits hold even where any condition will do.
    const bool isLimit =
        kind == ENTRY_CONDITION_TYPE::ECT_PROBABILITY || kind == ENTRY_CONDITION_TYPE::ECT_TRIGGER_SPANE ||
        kind == ENTRY_CONDITION_TYPE::ECT_TRIGGERTIME_LIMIT || kind == ENTRY_CONDITION_TYPE::ECT_TRIGGER_CD;
    if (!passes && (!isAny || isLimit)) return false;
    isOk = isOk || passes;
  }
  if (!isOk) return false;
  return !item.buff || checkOneCondition(ENTRY_CONDITION_TYPE::ECT_TRIGGER_SPANE,
                                         std::to_string(item.buff->buffData->interval()), item);
}

bool EntryControl::checkOneCondition(ENTRY_CONDITION_TYPE kind, const std::string& parameter, EntryItem& item) {
  using enum ENTRY_CONDITION_TYPE;
  const int32 value = Ex::ParseInt(parameter);
  switch (kind) {
    case ECT_Uncondition: return true;
    case ECT_PROBABILITY: return item.IsEnable || CommonUtil::IsRadomTrue(value);
    case ECT_TRIGGER_SPANE: return item.IsEnable || item.GetTimeSpane(static_cast<float>(value) / 1000);
    case ECT_TRIGGERTIME_LIMIT: return item.IsEnable || item.TriggerCount < value;
    case ECT_TRIGGER_CD: return CheckDelay(parameter, item);
    case ECT_BUFF_Count:
    case ECT_COST_BUFF_Count: return CheckBuffCount(parameter, item);
    case ECT_Area_TargetCheck: return CheckArea(parameter, item);
    case ECT_ATTack_TargetCheck: return CheckOpponent(parameter, item);
    default: return CheckUnit(kind, value);
  }
}

// Of the unit itself; shares are percent.
bool EntryControl::CheckUnit(ENTRY_CONDITION_TYPE kind, int32 value) const {
  using enum ENTRY_CONDITION_TYPE;
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  const bool isHero = unit.unitType == UnitType::Player;
  const float wanted = static_cast<float>(value) / 100;
  auto hp = [&] { return static_cast<float>(unit.Hp()) / static_cast<float>(unit.HpMax()); };
  auto endurance = [&] { return unit.EnduranceLogic()->CurEndurance() / unit.EnduranceLogic()->MaxEndurance(); };
  switch (kind) {
    case ECT_DEBUFF_STATE: return value == 0 || Ex::CheckDeBuffState(entity_->GetUnitInfo(), value);
    case ECT_HP_LESS: return hp() < wanted;
    case ECT_HP_EQUAL: return hp() == wanted;
    case ECT_HP_BIG: return hp() > wanted;
    case ECT_SP_LESS: return endurance() < wanted;
    case ECT_SP_EQUAL: return endurance() == wanted;
    case ECT_SP_BIG: return endurance() > wanted;
    case ECT_ENERGY_EQUAL: return isHero && unit.EnergyLogic()->GetEnergyPer() == wanted;
    case ECT_ENERGY_GREATER: return isHero && unit.EnergyLogic()->GetEnergyPer() >= wanted;
    case ECT_HITS_COUNT: return isHero && static_cast<UnitRoleInfo&>(unit).ComboNumber() >= value;
    case ECT_JOB_FORM: return value == 0 || (isHero && static_cast<UnitRoleInfo&>(unit).BInBSStatus() == (value == 2));
    case ECT_USE_SKILL_LINK: {
      auto panel = GameUIRoots::GetUI<FightUICommonPanel>(FightUICommonPanel::kPath);
      return panel && (value == 0 || value - panel->ThisGroupId == 1);
    }
    case ECT_EMPTY_SKILL_COUNT:
    case ECT_EQUIP_SKILL_COUNT: NOT_BUILT;
    default: return false;
  }
}

// Whether enough of the fighters around pass: "comparison;count;selection;..."
bool EntryControl::CheckArea(const std::string& parameter, const EntryItem& item) const {
  auto parts = Split(parameter, ';');
  if (parts.size() < 3) return IsMalformed(item);
  auto around = BattleLogicManager::Instance()->battleEntities;
  for (size_t i = 2; i < parts.size(); i++) {
    auto row = DataManager::Instance()->GetSelectionTargetById(Ex::ParseInt(parts[i]));
    const bool hasCamp = entity_->GetUnitInfo()->Kyv2NewCamp != Data::Camp{};
    const auto camp = row && hasCamp ? static_cast<TargetSelection>(row->target_selection()) : TargetSelection::All;
    std::erase_if(around, [&](auto& other) { return !Ex::CheckTargetByCamp(entity_, other, camp); });
    Ex::TargetFilter(row, around, entity_, entity_->GetPos());
  }
  const auto wanted = static_cast<float>(Ex::ParseInt(parts[1]));
  return Ex::CheckVal(static_cast<ENTRY_Equal>(Ex::ParseInt(parts[0])), static_cast<float>(around.size()), wanted, 0);
}

// Whether who has hit this one, or whom it has hit, passes: "mode;selection;..."
bool EntryControl::CheckOpponent(const std::string& parameter, const EntryItem& item) const {
  auto parts = Split(parameter, ';');
  if (parts.size() < 2) return IsMalformed(item);
  const auto opponent = context_.attack ? context_.attack : context_.AttackTarget;
  const bool isOwn = Ex::ParseInt(parts[0]) == 1;
  return std::all_of(parts.begin() + 1, parts.end(), [&](const std::string& selection) {
    return Ex::CheckFilter(DataManager::Instance()->GetSelectionTargetById(Ex::ParseInt(selection)),
                           isOwn ? entity_ : opponent, isOwn ? opponent : entity_, entity_->GetPos());
  });
}

// The first time it waits so many seconds; after that it is always ready.
bool EntryControl::CheckDelay(const std::string& parameter, EntryItem& item) const {
  const int32 seconds = Ex::ParseInt(parameter, -1);
  if (seconds < 0) return false;
  if (item.TriggerTime == 0) {
    item.UpdateTriggerTime();
    return false;
  }
  if (item.TriggerCount > 0) return true;
  if (!item.GetTimeSpane(static_cast<float>(seconds))) return false;
  item.ResetTriggerTime();
  return true;
}

// "buff;count", or "count" of the buff that has brought the affix.
bool EntryControl::CheckBuffCount(const std::string& parameter, const EntryItem& item) const {
  auto parts = Split(parameter, ';');
  if (parts.size() < 2) return !item.buff || item.buff->buffTotalCount >= Ex::ParseInt(parameter);
  auto* buff = BuffDic.Find(Ex::ParseInt(parts[0]));
  return buff && (*buff)->buffTotalCount >= Ex::ParseInt(parts[1]);
}

void EntryControl::PayConditions(EntryItem& item) {
  const Data::Entry& row = *item.EntryData;
  const std::pair<int32, const std::string&> conditions[] = {{row.condition1(), row.condition1_pram()},
                                                             {row.condition2(), row.condition2_pram()},
                                                             {row.condition3(), row.condition3_pram()}};
  for (auto& [kind, parameter] : conditions) {
    if (static_cast<ENTRY_CONDITION_TYPE>(kind) != ENTRY_CONDITION_TYPE::ECT_COST_BUFF_Count) continue;
    auto parts = Split(parameter, ';');
    auto buff = parts.size() < 2 ? item.buff : BuffDic.Or(Ex::ParseInt(parts[0]));
    if (buff) ChangeBuffCount(buff, -Ex::ParseInt(parts.back()));
  }
}

// ---- Buffs

void EntryControl::ChangeBuffCount(Shared<BuffItem> buff, int32 change) { NOT_BUILT; }

// Some buffs fade with every trigger of a kind.
void EntryControl::AttenuateBuffs(ENTRY_TRIGGER_TYPE kind) {
  if (!BuffDic.empty()) NOT_BUILT;
}

void EntryControl::UpdateBuffState() {
  if (!BuffDic.empty()) NOT_BUILT;
}

// ---- Sums

EntryAdd EntryControl::GetSkillCDLess(int32 link) const {
  if (link == 0) return {};
  const EntryAdd own = SkillCdLess.Or(link), all = SkillCdLess.Or(0);
  return {own.fixAdd + all.fixAdd, own.percentAdd + all.percentAdd};
}

float EntryControl::GetSkillCdMin(int32 link) const {
  if (auto* least = SkillCdMin.Find(link)) return *least;
  return static_cast<float>(Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::skilLinkMinCD, "")));
}

void EntryControl::setSkillCdMin(int32 link, int32 cdMin) {
  const auto least = static_cast<float>(cdMin);
  if (!SkillCdMin.Add(link, least)) SkillCdMin[link] = std::min(SkillCdMin[link], least);
}

int32 EntryControl::GetExSkillLevel(int32 id) const {
  auto* own = ExSkillLevelDic.Find(id);
  return own ? *own + ExSkillLevelDic.Or(0) : 0;
}

int32 EntryControl::CheckExDamage(Handle<UnitBaseInfo> target) const {
  int32 most = 0;
  for (size_t element = 0; element < 4; element++)
    if (exDamageAbnormalState[element] > most &&
        target->IsInElementResistStatus(static_cast<ELEMENT_RESIST_TYPE>(element + 1), ELEMENT_RESIST_STATUS::NORMAL))
      most = exDamageAbnormalState[element];
  const bool isStaggered = exDamageAbnormalState[4] > most && target->EnduranceLogic()->BInStagger();
  return isStaggered ? exDamageAbnormalState[4] : most;
}

float EntryControl::GetHurtPercentAdd(int32 skillHurtId) {
  AddSoulcoreHurt();
  return skillHurtAdd_.Or(skillHurtId).percentAdd;
}

int32 EntryControl::GetHurtFixAdd(int32 skillHurtId) {
  AddSoulcoreHurt();
  return skillHurtAdd_.Or(skillHurtId).fixAdd;
}

void EntryControl::AddSoulcoreHurt() {
  if (std::exchange(hasSoulcoreHurt_, true)) return;
  for (auto& [link, positions] : soulcoreEntry_)
    for (auto& [position, items] : positions)
      for (auto& item : items)
        if (FunctionOf(*item) == ENTRY_FUCTION_TYPE::EFTDependSkillHurtAdd) NOT_BUILT;
}

std::array<int32, 4> EntryControl::GetERAdd() const {
  return {elementERAdd[0].fixAdd, elementERAdd[1].fixAdd, elementERAdd[2].fixAdd, elementERAdd[3].fixAdd};
}

std::array<float, 4> EntryControl::GetPerERAdd() const {
  return {elementERAdd[0].percentAdd, elementERAdd[1].percentAdd, elementERAdd[2].percentAdd,
          elementERAdd[3].percentAdd};
}
