/*
 * Carries one hit on a monster from its table row to the HP left. DamageBy works out the raw
 * damage, and handleBeHurt then scales it, adds the fixed part, caps it, lets the shield take its
 * part and subtracts the rest from HP. Later steps read the results from realHurt, isCrit and
 * IsDie. A hit takes HP only where IsLifeTakenHere holds; elsewhere it is still shown and counted.
 * The floors of the tutorial and of the HP stage come before the test for death.
 */
#include "app/AppGlobal.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/FightRules.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/HitDamage.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "data/data_monster_property.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "features/guide/GuideFightingManager.h"
#include "features/guide/Lesson.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Fights between players, their images among them, do less damage.
bool IsPlayersBlow(const EnitiyMonsterBase& defender, Handle<EntityBase> attacker) {
  if (!defender.isRoleMonster) return false;
  if (attacker.As<EntityPlayerBase>()) return true;
  auto monster = attacker.As<EntityMonsterNormal>();
  return monster && (monster->isRoleMonster || monster->monsterCreateType == MonsterCreateType::PVPMonster);
}

// RealTotalHurt leaves out what went beyond the last HP: a hit of 100 that ends at -30 counts as
// 70. SetHp doesn't stop at zero, which is what makes this work.
template <class Unit>
void CountDamage(Unit& attacker, int32 hurt, int32 hpLeft) {
  attacker.TotalHurt += hurt;
  attacker.RealTotalHurt += hpLeft < 0 ? hpLeft + hurt : hurt;
}

// What the ice on a foe means for whoever strikes it next.
void TeachIce(UnitMonsterInfo& foe, const Data::SkillHurt& sh) {
  const auto ice = foe.erEntity()->IceResist();
  const bool isNearFrozen = ice->CurER() + static_cast<float>(sh.element_resist_record()) >= ice->MaxER();
  const bool standsAnother = foe.Hp() > foe.HpMax() / 2;
  if (ice->ERStatus == ELEMENT_RESIST_STATUS::EXCEPT) Teach(Lesson::Frozen);
  if (ice->ERStatus == ELEMENT_RESIST_STATUS::NORMAL && isNearFrozen && standsAnother) Teach(Lesson::Frost);
}

}  // namespace

// From the row of a hit to what is left of the monster.
void UnitMonsterInfo::handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt> sh, int32 reduceByEmission) {
  const Handle<UnitBaseInfo> attacker = entity->GetUnitInfo();
  const auto hero = attacker.As<UnitRoleInfo>();
  const auto otherMonster = attacker.As<UnitMonsterInfo>();

  if (!sh->hit_emissiongroup().empty())
    EmissionManager::Instance()->PlayEmissionGroup(entity, owner, sh->hit_emissiongroup(), "");
  if (LoadElement(*this, *attacker, *sh, true)) monster()->m_ActorCtrl->buffController->enemy = entity;
  // A killing blow skips the damage, but its emission and its element have already been dealt
  // with.
  if (hero ? hero->KillTarget() : otherMonster && otherMonster->KillTarget()) return DieAtOnce();

  const HurtType hurtType = IsSameCamp(*attacker) ? HurtType::PHYSICS_TYPE : HurtTypeOf(*sh, *attacker);
  ::TotalHurt damage = DamageBy(entity, *sh);
  // The percentages are added before they multiply: 0.3 from the attacker and 0.1 against it give
  // 1.2.
  damage.TotalValMul(1 + attacker->FinalHurtBonus().percentAdd - FinalHurtReduction().percentAdd);
  if (hero) damage.TotalValMul(static_cast<float>(hero->GetBattleRatingInfo().first) / 100);
  // The fixed part comes after the factors so that they don't scale it, and before the cap so that
  // it counts toward it.
  damage.ValAdd(static_cast<float>(attacker->FinalHurtBonus().fixAdd - FinalHurtReduction().fixAdd),
                HurtType::REALHURT_TYPE);
  WeakenByEmission(damage, reduceByEmission);
  CapDamage(damage, GetOnceMaxHurt());

  const int32 total = damage.TotalVal();
  if (IsPlayersBlow(*monster(), entity)) damage.TotalValMul(PvpReduction / 100);
  if (total < 1 || attacker->isHarmLessHit)
    damage.SetTotalVal(0, hurtType);
  else if (total == 1)
    damage.SetTotalVal(2, hurtType);
  realHurt = damage.TotalVal();
  if (const int32 shield = ShieldHp; shield > 0 && realHurt > 0) {
    realHurt = Deductionshield(realHurt, HurtTypeOf(*sh, *attacker));
    // A shield left as it was took nothing from this hit. The total is cleared, and the mark lets
    // ShowDamage still show the kind with no value.
    if (ShieldHp == shield) {  // it doesn't mind this element
      damage.ClearTotalVal();
      damage.MarkHurt(hurtType);
    }
    if (!IsLifeTakenHere()) ShieldHp = std::max(ShieldHp, 1);  // the host says when it breaks
  }

  if (IsLifeTakenHere()) SetHp(Hp() - realHurt);
  ShowDamage(damage, entity);
  EntryControl()->OnEnityBeDamage(entity, damage);

  if (hero) hero->DamageNum += realHurt;
  if (auto image = entity.As<EntityMonsterNormal>(); image && image->m_Launcher)
    image->m_Launcher->roleInfo->DamageNum += realHurt;
  // Must come before the damage is counted and death is tested, since both read Hp().
  KeepAliveForGuide();
  if (hero) CountDamage(*hero, realHurt, Hp());
  if (otherMonster) CountDamage(*otherMonster, realHurt, Hp());

  // The stage's floor may lift HP above zero again, so this goes before the test for death.
  CheckLimitHP();
  if (Hp() < 1) EntryControl()->OnEnityDie();
  // HP is read again after OnEnityDie, so whatever that call might give back keeps the monster
  // from being marked dead.
  IsDie = Hp() < 1;
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "Monster hurt", realHurt, isCrit, Hp());
  if (!IsDie && monsterProperty->can_buff()) AddHitBuffs(*this, *attacker, *sh);
  if (!IsDie) TeachIce(*this, *sh);
  CheckSoundChangeLogic();
}

bool UnitMonsterInfo::IsSameCamp(const UnitBaseInfo& attacker) const {
  return IsFighter(attacker) && attacker.Kyv2NewCamp != Data::Camp::CampNONE && AreFriends(attacker, *this);
}

// The stage's floor holds here too: with a floor of 300 the monster ends at 300 and lives on.
void UnitMonsterInfo::DieAtOnce() {
  if (!IsLifeTakenHere()) return;
  SetHp(0);
  CheckLimitHP();
  if (Hp() < 1) EntryControl()->OnEnityDie();
  IsDie = Hp() < 1;
  CheckSoundChangeLogic();
}

// What the formulas and the attacker's affixes make of the hit, with all that a staggered monster takes on top.
::TotalHurt UnitMonsterInfo::DamageBy(Handle<EntityBase> entity, const Data::SkillHurt& sh) {
  UnitBaseInfo& attacker = *entity->GetUnitInfo();
  const bool sameCamp = IsSameCamp(attacker);
  HurtResult hurt;
  if (sameCamp) {
    hurt.damage.SetTotalVal(1, HurtType::PHYSICS_TYPE);
  } else {
    HurtAttack attack = AttackOf(attacker, *this, sh);
    // Ratio 200 with factor 0.5 and 15 on top becomes 315: the flat part isn't multiplied.
    if (auto* up = attacker.EntryControl()->skillHurtUp.Find(sh.id()))
      attack.skillRadio = ToInt(static_cast<float>(attack.skillRadio) * (1 + up->ratioFactor)) + up->skillRatio;
    const HurtDefence defence = DefenceOf(*this);
    hurt = CalculationFormula::CalculationHurt(attack, defence);
    AddAffixDamage(hurt.damage, attacker, attack, defence, sh.id());
  }

  const auto camp = IsFighter(attacker) ? attacker.Kyv2NewCamp : Data::Camp::CampNONE;
  const bool isHelper = Kyv2NewCamp == Data::Camp::CampFRIENDLY;  // foes strike him as ever
  // Hurt9999 throws away what the formulas gave, affixes included, but leaves the crit flags. A
  // boss of 50000 HP in such an auto fight takes 1000.
  if (Hurt9999 && camp != Kyv2NewCamp && !isHelper) {
    const bool isBossInAutoFight = AppGlobal::iAutoFightStage == 2 && IsBoss();
    hurt.damage.SetTotalVal(isBossInAutoFight ? 0.02f * static_cast<float>(HpMax()) : HurtDamge,
                            HurtType::PHYSICS_TYPE);
  }

  // The affixes see the damage before the factor for staggered monsters is applied.
  if (hurt.isCrit) attacker.EntryControl()->OnTriggerCrit(owner, hurt.damage);
  isCrit = hurt.isCrit;
  isCritDef = hurt.isCritDef;
  if (!sameCamp && EnduranceLogic()->BInStagger())
    hurt.damage.TotalValMul(IsBoss() ? sh.extra_hurt_rate_boss() : sh.extra_hurt_rate());
  return hurt.damage;
}

void UnitMonsterInfo::ShowDamage(const ::TotalHurt& damage, Handle<EntityBase> attacker) {
  auto monster = owner.As<EntityMonsterNormal>();
  if (monster->IsNetMonster) return;
  for (int32 kind = 0; kind < 6; kind++) {
    const auto type = static_cast<HurtType>(kind);
    const int32 value = damage.GetValByType(type);
    // The flag tells a kind that struck for less than 1 from one that wasn't in the hit at all.
    monster->NormalHurtView(isCrit, value, type, value < 1 && damage.CheckHurt(type), attacker);
  }
}

// Some stages of the tutorial need a living monster.
void UnitMonsterInfo::KeepAliveForGuide() {
  auto guide = GuideFightingManager::Instance();
  if (!guide->CheckGuideFightingMonsterInvincible(guide->NowStage)) return;
  const int32 least = ToInt(static_cast<float>(HpMax()) * 0.3f);
  if (Hp() < least) SetHp(least);
}
