// How a hit on a hero becomes damage.
#include <algorithm>

#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/FightRules.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/HitDamage.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "player/ActorCtrl.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/states/SkillStates.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Hits of heroes, of their images and of duel opponents are weaker.
bool IsPlayersBlow(Handle<EntityBase> attacker) {
  if (attacker.As<EntityPlayerMain>()) return true;
  auto monster = attacker.As<EntityMonsterNormal>();
  return monster && (monster->isRoleMonster || monster->monsterCreateType == MonsterCreateType::PVPMonster);
}

// The slot of the skill with which a hero attacks.
UnitSkillSlotType SlotOf(Handle<EntityBase> attacker) {
  auto hero = attacker.As<EntityPlayerBase>();
  // A hero outside its skill state attacks with NONE, for which AddImprintBuff finds no imprint.
  if (!hero || hero->CurrentMotionState != MotionState::SKILL) return UnitSkillSlotType::NONE;
  auto state = dynamic_cast<PlayerStateSkill*>(hero->fsmMotion->GetState(MotionState::SKILL).Get());
  return state && state->SlotType <= UnitSkillSlotType::Hurt_slot ? state->SlotType : UnitSkillSlotType::NONE;
}

}  // namespace

void UnitRoleInfo::handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt> sh, int32 reduceByEmission) {
  UnitBaseInfo& attacker = *entity->GetUnitInfo();
  const bool isMonster = attacker.unitType == UnitType::Monster;

  // Comes before the early returns below, so a hit that kills outright still loads its element.
  calculateERRecord(entity, sh);
  if (!sh->hit_emissiongroup().empty())
    EmissionManager::Instance()->PlayEmissionGroup(entity, owner, sh->hit_emissiongroup(), "");

  realHurt = 0;
  isCrit = isCritDef = false;
  if (IsFighter(attacker) && attacker.EntryControl()->KillTarget) {
    // Where life isn't taken here, the killing hit ends with realHurt at 0 and neither the death
    // callback nor IsDie.
    if (!IsLifeTakenHere()) return;
    SetHp(0);
    EntryControl()->OnEnityDie();
    IsDie = true;
    return;
  }

  ::TotalHurt damage;
  const HurtType kind = HurtTypeOf(*sh, attacker);
  const int32 rating = isMonster ? GetBattleRatingInfo().second : 100;  // percent
  // A friend's blow starts as 1 point of physical damage and is never critical, but the bonuses,
  // reductions and limits below still apply to it.
  if (IsFighter(attacker) && attacker.Kyv2NewCamp != Data::Camp::CampNONE && AreFriends(attacker, *this)) {
    damage.SetTotalVal(1, HurtType::PHYSICS_TYPE);
  } else {
    const HurtAttack attack = AttackOf(attacker, *this, *sh);
    const HurtDefence defence = DefenceOf(*this);
    HurtResult result = CalculationFormula::CalculationHurt(attack, defence);
    damage = result.damage;
    AddAffixDamage(damage, attacker, attack, defence, sh->id());
    isCrit = result.isCrit;
    isCritDef = result.isCritDef;
    if (isCrit) attacker.EntryControl()->OnTriggerCrit(owner, damage);
  }

  const EntryAdd &bonus = attacker.FinalHurtBonus(), &reduction = FinalHurtReduction();
  // The percentages are fractions, summed before they multiply: a bonus of 0.2 against a reduction
  // of 0.3 leaves 1 + 0.2 - 0.3 = 0.9 of the damage.
  damage.TotalValMul(1 + bonus.percentAdd - reduction.percentAdd);
  damage.TotalValMul(static_cast<float>(rating) / 100);
  // Fixed amounts come after both multiplications, so neither scales them; a harmless hit then
  // clears them with the rest.
  damage.ValAdd(static_cast<float>(bonus.fixAdd - reduction.fixAdd), HurtType::REALHURT_TYPE);
  if (attacker.isHarmLessHit) damage.ClearTotalVal();
  WeakenByEmission(damage, reduceByEmission);
  CapDamage(damage, GetOnceMaxHurt());
  // Follows the cap, so it takes its share of the capped amount: 1000 points with a PvpReduction
  // of 60 become 600.
  if (IsPlayersBlow(entity)) damage.TotalValMul(PvpReduction / 100);
  // The factor falls with the hero's own life: at 80% it is 0.8 - 0.3 = 0.5, and at 30% or less it
  // is 0, so such a monster can't finish off a weak hero.
  if (auto monster = entity.As<EntityMonsterNormal>(); monster && monster->isFixedAI)
    damage.TotalValMul(std::max(static_cast<float>(Hp()) / static_cast<float>(HpMax()), 0.3f) - 0.3f);

  realHurt = std::max(damage.TotalVal(), 0);  // much reduction heals nobody
  // Only realHurt changes here. OnEnityBeDamage below still gets the damage as it was before the
  // shield.
  if (ShieldHp >= 1 && realHurt >= 1) realHurt = Deductionshield(realHurt, kind);
  if (IsLifeTakenHere()) SetHp(Hp() - realHurt);

  EntryControl()->OnEnityBeDamage(entity, damage);
  if (isMonster) TotalBeHurt += realHurt;
  // A hero without life takes no buffs from the hit.
  if (Hp() < 1)
    EntryControl()->OnEnityDie();
  else
    TakeBuffs(entity, *sh);
  IsDie = Hp() < 1;

  // Each arming goes off once, and only on a hit after which the hero still has life.
  if (openSpecialBreakSkill && Hp() > 0) {
    openSpecialBreakSkill = false;
    ChangeBreakSkill = true;
  }
}

// Those of the hit, and of the imprint that answers to the attacker's kind of skill.
void UnitRoleInfo::TakeBuffs(Handle<EntityBase> entity, const Data::SkillHurt& sh) {
  UnitBaseInfo& attacker = *entity->GetUnitInfo();
  AddHitBuffs(*this, attacker, sh);
  constexpr int32 kWhenHit = 1;
  AddImprintBuff(SlotOf(entity), kWhenHit, BonusesOf(attacker), ReductionsOf(*this));
}

void UnitRoleInfo::calculateERRecord(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh) {
  UnitBaseInfo& unit = *attacker->GetUnitInfo();
  // The buff controller's enemy changes only when LoadElement returns true; otherwise the former
  // one stays.
  if (LoadElement(*this, unit, *sh, unit.unitType == UnitType::Player))
    player()->m_ActorCtrl->buffController->enemy = attacker;
}
