/*
 * Holds a hero's skills, what they cost, and the combo rows of the weapon in hand. InitNetSkill
 * turns the server's list into a skill and an active imprint for each slot, and collects the
 * bonuses of the skill tree in private copies of the hurt rows, so the shared tables stay
 * unchanged. StartSkill takes the cost and passes the skill to the controller that suits the
 * hero's state. Combo rows are chosen by the weapon number within their ids, and a change of
 * weapon replaces them all. Ghost gods and skill links are kept apart from the slots.
 */
#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_skill.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_imprint_upgrade.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSSkillUseCtrl.h"
#include "player/FemaleSkillUseCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

static Ptr<DataManager> Tables() { return DataManager::Instance(); }

// --- skills and imprints ---

static UnitSkillSlotType SlotOf(int32 skillType) {
  switch (static_cast<UnitSkillType>(skillType)) {
    case UnitSkillType::Hurt: return UnitSkillSlotType::Hurt_slot;
    case UnitSkillType::Grab: return UnitSkillSlotType::Grab_slot;
    case UnitSkillType::Counteraatack: return UnitSkillSlotType::Counteraatack_slot;
    // Skills of other types have no slot here; InitNetSkill still takes their bonuses but doesn't
    // store them.
    default: return UnitSkillSlotType::NONE;
  }
}

void UnitRoleInfo::InitNetSkill(const std::vector<Shared<Proto::Com::SkillInfo>>& skillInfos) {
  playerCurSkill_.clear();
  skillActiveImprint_.clear();
  // The copies are reset in place, not dropped, so pointers from GetNetSkillHurt stay valid.
  // Without the reset a second call would add the bonuses twice: a ratio of 100 with 20 more would
  // go to 120 and then 140.
  for (auto& [id, hurt] : netskillHurts_) *hurt = *Tables()->getSkillHurtOrigin(id);  // a revived hero gets no more

  for (auto& info : skillInfos) {
    auto skill = Tables()->GetSkillUpgrade(info->data_id(), info->level());
    if (!skill) continue;
    // Stands before the test of the slot, because a skill without a slot can still improve hurt
    // rows.
    CheckNetSkillLevelInfo(*info);
    const UnitSkillSlotType slot = SlotOf(skill->skill_type());
    if (slot == UnitSkillSlotType::NONE) continue;
    auto& imprints = info->imprint_infos();
    auto active = std::find_if(imprints.begin(), imprints.end(), [](auto& imprint) { return imprint.is_active(); });
    playerCurSkill_[slot] = skill;
    // The first active imprint counts. Null is stored when there is none, which replaces the
    // imprint of an earlier skill in the same slot.
    skillActiveImprint_[slot] =
        active == imprints.end() ? nullptr : Tables()->GetImprintUpgrade(active->data_id(), active->level());
  }
  // The clearing above has also removed the hammer's two skills, which don't come from the
  // server's list.
  InitHammerSkills();
}

void UnitRoleInfo::InitHammerSkills() {
  auto skillOf = [](int32 id) -> Shared<Data::SkillUpgrade> {
    auto row = Tables()->GetSkillUpgradeOrigin_hammerById(id);
    // A copy of the row, or null when the table lacks it; the slot is then present but empty.
    return row ? MakeShared<Data::SkillUpgrade>(*row) : nullptr;
  };
  playerCurSkill_[UnitSkillSlotType::Force_slot] = skillOf(1101);
  playerCurSkill_[UnitSkillSlotType::Hammer_switch] = skillOf(1201);
}

void UnitRoleInfo::InitTestSkills() {
  // Takes the skills from the tables without any server data, and sets no imprints.
  for (int32 type : {2, 3, 1})
    playerCurSkill_.Add(SlotOf(type), Tables()->GetSkillUpgrade(property_id, JobSign, type, 1));
  InitHammerSkills();
}

// Raises the amounts of buffs that are there: "id,amount" in both texts, separated by "|".
static void RaiseBuffs(Data::SkillHurt& hurt, const std::string& raises) {
  // With buffs "7,10|9,5" and raises "9,3" the result is "7,10|9,8". A raise whose id isn't there
  // adds nothing, and only the first buff with a matching id is raised.
  auto buffs = Split(hurt.buff_add(), '|');
  for (auto& raise : Split(raises, '|')) {
    auto more = Split(raise, ',');
    // A malformed raise ends the work, but the raises before it still count.
    if (more.size() != 2) break;
    for (auto& buff : buffs) {
      auto parts = Split(buff, ',');
      if (parts.size() != 2) break;
      if (Ex::ParseInt(parts[0]) != Ex::ParseInt(more[0])) continue;
      buff = parts[0] + "," + std::to_string(Ex::ParseInt(parts[1]) + Ex::ParseInt(more[1]));
      break;
    }
  }
  std::string joined;
  for (auto& buff : buffs) joined += (&buff == &buffs.front() ? "" : "|") + buff;
  hurt.set_buff_add(joined);
}

void UnitRoleInfo::CheckNetSkillLevelInfo(const Proto::Com::SkillInfo& item) {
  auto bonus = Tables()->GetSkillTreeHurt(item.data_id(), item.level());
  if (!bonus) return;
  for (auto& part : Split(bonus->hurt_id(), ',')) {
    const int32 id = Ex::ParseInt(part);
    // The row is copied from the table on first use. Later bonuses for the same id, from this
    // skill or another, add to that copy.
    auto& hurt = netskillHurts_[id];
    if (!hurt) {
      auto origin = Tables()->getSkillHurtOrigin(id);
      if (!origin) {
        // The lookup above has inserted an empty entry. It has to go, because InitNetSkill
        // dereferences each stored row. The remaining ids of this bonus are skipped.
        netskillHurts_.erase(id);
        return;
      }
      hurt = std::make_unique<Data::SkillHurt>(*origin);
    }
    // Worked out only in the cases that need a number, since for type 12 para_value is a list of
    // buffs.
    auto points = [&] { return Tables()->GetRealHurtNum(bonus->para_value(), item.level()); };
    switch (bonus->para_type()) {
      case 1: hurt->set_skill_ratio(hurt->skill_ratio() + points()); break;
      case 6: hurt->set_extra_damage(hurt->extra_damage() + points()); break;
      case 11: hurt->set_extra_pecent_damage(hurt->extra_pecent_damage() + points()); break;
      case 12: RaiseBuffs(*hurt, bonus->para_value()); break;
      case 13: hurt->set_anger_add(hurt->anger_add() + points()); break;
    }
  }
}

Ptr<Data::SkillHurt> UnitRoleInfo::GetNetSkillHurt(int32 id) {
  // Null means that no bonus has touched this row. The map keeps ownership of the result.
  auto found = netskillHurts_.find(id);
  return found == netskillHurts_.end() ? nullptr : found->second.get();
}
Shared<Data::SkillUpgrade> UnitRoleInfo::GetCurSkill(UnitSkillSlotType slot) const { return playerCurSkill_.Or(slot); }
Ptr<Data::ImprintUpgrade> UnitRoleInfo::GetSkillActiveImprint(UnitSkillSlotType slot) const {
  return skillActiveImprint_.Or(slot);
}

std::string UnitRoleInfo::GetImprintActions(UnitSkillSlotType slot) {
  auto skill = GetCurSkill(slot);
  return skill ? ActionsOf(*skill) : "";
}

Shared<Data::SkillUpgrade> UnitRoleInfo::WithWeapon(Shared<Data::SkillUpgrade> skill) {
  // Without a skill, a player or a hammer the argument comes back unchanged, null included.
  const bool hasHammer = skill && player() && player()->HoldsHammer();
  return hasHammer ? Tables()->GetSkillUpgradeOrigin_hammer(skill.Get()) : skill;
}

// What is imprinted on others' weapons isn't known.
std::string UnitRoleInfo::ActionsOf(const Data::SkillUpgrade& skill) {
  // For the local player, or without a player, the store answers; for others the actions come from
  // the skill's own row or its hammer counterpart.
  if (!player() || player()->IsSelfEntity()) return Store()->GetImprintActions(skill, true);
  return WithWeapon(MakeShared<Data::SkillUpgrade>(skill))->actions();
}

// The skill names for each position "imprint$skill" that the imprint turns it into.
std::string UnitRoleInfo::GetImprintSkillActions(UnitSkillSlotType slot) {
  auto imprint = GetSkillActiveImprint(slot);
  if (!imprint) return "";
  // InitNetSkill stores an imprint together with its skill, so the slot has a skill whenever it
  // has an imprint. With slots "11$501;12$502", an imprint of id 12 at position 2 picks "12$502"
  // and so the actions of skill 502.
  const auto changes = Split(GetCurSkill(slot)->slots(), ';');
  // Positions count from 1. A position of 0 becomes a huge unsigned number, which the test below
  // rejects.
  const auto position = static_cast<size_t>(imprint->pos() - 1);
  if (position >= changes.size()) return "";
  const auto change = Split(changes[position], '$');
  if (change.size() < 2 || Ex::ParseInt(change[0]) != imprint->id()) return "";
  auto skill = Tables()->GetSkillUpgrade(Ex::ParseInt(change[1]), 1);
  return skill ? skill->actions() : "";
}

void UnitRoleInfo::AddImprintBuff(UnitSkillSlotType slot, int32 startType, const PerKind& attackerBonus,
                                  const PerKind& reduction) {
  auto imprint = GetSkillActiveImprint(slot);
  // An imprint answers to one occasion only: its buff_use has to equal the startType of the call.
  if (!imprint || imprint->buff_use() != startType) return;
  for (auto& buff : Split(imprint->buff_add(), '|')) ParseBuffString(buff, attackerBonus, reduction);
}

// --- using them ---

SkillStart UnitRoleInfo::StartSkill(int32 skillId) {
  auto skill = UnitBaseInfo::StartSkill(skillId).skill;
  auto hero = player();
  // The cost is tried last, so nothing is paid when there is no skill or no actor to play it. The
  // caller gets the skill even when the start fails.
  if (!skill || !hero || !hero->m_ActorCtrl || !PayFor(*skill, skillId)) return {skill, false};
  // Magic never prevents a start: with 30 left and a cost of 50 the skill begins and magic drops
  // to 0.
  mp = std::max(mp - skill->mp_use(), 0);

  auto actor = hero->m_ActorCtrl;
  const bool hasTwoWeapons = property_id == 1002 || WeaponId != 0 || hero->HoldsSickle();
  // Transformation goes first, so a transformed hero uses its own controller whatever weapons it
  // has.
  if (hero->BSController && hero->BSController->IsInBS())
    actor->bsSkillUseCtrl->StartSkill();
  else if (hasTwoWeapons)
    actor->femaleSkillUseCtrl->StartSkill(skillId);
  else
    actor->skillUseCtrl->StartSkill();
  return {skill, true};
}

// The five skills numbered after the job cost endurance, or energy while transformed; all others cost both.
bool UnitRoleInfo::PayFor(const Data::SkillUpgrade& skill, int32 skillId) {
  // For job 1002, skill 100203 gives 203 - 200 = 3, one of the five. It costs endurance only, or
  // energy only while transformed; 100207 gives 7 and costs both.
  const int32 number = skillId - 100 * property_id;  // the row may be another one's, of the hammer
  const bool isOfJob = number >= 1 && number <= 5;
  const bool costsEnergy = !isOfJob || BInBSStatus();
  const bool costsEndurance = !isOfJob || !costsEnergy;
  const auto energy = static_cast<float>(skill.energy_expend()), endurance = static_cast<float>(skill.sp_expend());

  // Energy is tested first but taken last, so a hero short of endurance loses no energy.
  if (costsEnergy && !EnergyLogic()->IsEnergyEnough(energy)) return false;
  if (costsEndurance && !PayEndurance(player()->RoleEnduranceView, endurance)) return false;
  if (costsEnergy) EnergyLogic()->UseEnergy(energy);
  return true;
}

void UnitRoleInfo::EndSkill(int32 skillId) {
  UnitBaseInfo::EndSkill(skillId);
  // Takes the grab type from the hero's row again, so that a change made during the skill doesn't
  // outlast it.
  InitGrabType();
}
void UnitRoleInfo::ResetSkill() {
  UnitBaseInfo::ResetSkill();
  InitGrabType();
}

void UnitRoleInfo::LoadNewSkillLevelActionData(const Data::SkillUpgrade& su) {
  const auto actions = Split(su.actions(), ','), files = Split(su.actions_data(), ',');
  // Names and files belong together by position. Names beyond the shorter list are ignored, and an
  // empty file entry skips its action without shifting the others.
  for (size_t i = 0; i < std::min(actions.size(), files.size()); i++)
    if (!files[i].empty()) actionData()->LoadActionItem(actions[i], files[i], XoqActionEventManager::PathOf(files[i]));
}

// --- ghost gods ---

void UnitRoleInfo::InitGhostSkill(const std::vector<Shared<Proto::Com::GhoestGodBaseInfo>>& netInfo) {
  for (auto& god : netInfo) {
    // A god without a skill or a valid position is passed over, and whatever was stored at other
    // positions stays.
    if (god->skill_id() == 0 || god->pos() < 1) continue;
    auto skill = Tables()->GetSkillUpgrade(god->skill_id(), 1);
    if (!skill)
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL,
                    "There is no skill of a spirit " + std::to_string(god->skill_id()));
    // A missing skill is stored as null, which lets GetGhostGodSkill tell a failed lookup from an
    // empty position.
    playerGhostSkill_[god->pos()] = skill;
  }
}

Shared<Data::SkillUpgrade> UnitRoleInfo::GetGhostGodSkill(Proto::Com::GhostGodPos slot) {
  const auto* skill = playerGhostSkill_.Find(slot);
  // An empty position is normal and gives null quietly; a null stored there is reported.
  if (!skill) return nullptr;
  if (!*skill) Console::Error("There is no skill of the spirit at " + Proto::Com::GhostGodPos_Name(slot));
  return *skill;
}

std::vector<std::string> UnitRoleInfo::GetGhostGodEmissionGroups() {
  std::vector<std::string> groups;
  for (int32 position = 1; position <= 5; position++)
    if (auto skill = playerGhostSkill_.Or(position)) groups.push_back(Split(skill->actions_data(), ',').front());
  return groups;
}

// --- skill links ---

void UnitRoleInfo::InitSkillLink(const SkillLinks& skillLinkDic, const Map<int32, float>& linkCd) {
  const bool isOthers = AppGlobal::isInPvp && owner != AppGlobal::m_MainPlayer;
  Action<int32, float, float> show;
  // In PvP the opponents' links get no callback, so their cooldowns don't appear on the local
  // player's panel.
  if (!isOthers) show = On<&UnitRoleInfo::ShowSkillLinkCD>(this);
  SkillLinkLogic()->Init(property_id, skillLinkDic, JobSign, owner, linkCd, show);
}

void UnitRoleInfo::UpdateSkillLink() {
  auto store = Store();
  SkillLinkLogic()->Init(property_id, store->SkillLinkDic(), JobSign, owner, store->SkillLinkCD,
                         On<&UnitRoleInfo::ShowSkillLinkCD>(this));
}

void UnitRoleInfo::ShowSkillLinkCD(int32 group, float cd, float percent) {
  // The panel may not be open, in which case the cooldown goes on without being shown.
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->HandleSkillLinkCD(group, cd, percent);
}

// --- combos ---

// A combo row's id tells the weapon by its hundreds.
static int32 WeaponOf(int32 comboId) { return comboId / 100 % 10; }
static int32 WeaponGroupOf(int32 comboId) { return comboId / 1000; }

void UnitRoleInfo::InitRole3ComboSkill(int32 state) { FillCombos(WeaponOf, state); }
void UnitRoleInfo::InitComboSkill() { FillCombos(WeaponGroupOf, 1); }
void UnitRoleInfo::InitSickleComboSkill() { FillCombos(WeaponGroupOf, 3); }
void UnitRoleInfo::InitHammerComboSkill() { FillCombos(WeaponGroupOf, 4); }

void UnitRoleInfo::ChangeRoleResources() {
  InitRoleResource(roleProperty_->role_res_id());
  InitRole3ComboSkill(0);
}

void UnitRoleInfo::FillCombos(int32 (*weaponOf)(int32 comboId), int32 weapon) {
  // Rows of the former weapon go first, since their combo values may be the same as the new ones.
  skillCombos_.clear();
  for (auto trigger : {ComboTriggerType::LAttack, ComboTriggerType::HAttack, ComboTriggerType::LongAttack,
                       ComboTriggerType::HLongAttack}) {
    auto& byValue = skillCombos_[trigger];
    for (auto& row : Tables()->GetSkillCombosByTriggerType(property_id, static_cast<int32>(trigger), JobSign)) {
      if (weaponOf(row->id()) != weapon) continue;
      // One row can serve several combo values: "2,4" stores it under both. A part that isn't a
      // number, or that Add refuses, is logged and the others are still read.
      for (auto& part : Split(row->combo_value(), ',')) {
        auto value = ParseNumber<int32>(part);
        if (!value || !byValue.Add(*value, row)) Console::Error("A skill upgrade has bad parameters");
      }
    }
  }
}

Ptr<Data::SkillCombo> UnitRoleInfo::GetCurComboSkill(ComboTriggerType comboTriggerType, int32 comboValue) const {
  const auto* byValue = skillCombos_.Find(comboTriggerType);
  // Null when the combos haven't been filled or the weapon has no row for this value.
  return byValue ? byValue->Or(comboValue) : nullptr;
}
