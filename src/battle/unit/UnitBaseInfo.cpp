/*
 * Keeps the numbers a unit fights with and works out what they come to. Attributes are summed from
 * three protobuf layers on each read and scaled by buff percentages where those apply, so a change
 * to a layer shows at once. HP needs more: HpMax remembers the last maximum and adjusts the
 * present HP when the sum has moved. The affix control and the gauges are made on first use and
 * then kept, and healing, hit limits and attack speed draw on the affixes.
 */
#include "battle/unit/UnitBaseInfo.h"

#include <algorithm>

#include "app/GameAppStateManager.h"
#include "battle/action/RoleActionData.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/FightForce.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/ToughnessSystem.h"
#include "com/com_role.pb.h"
#include "core/common/Comparing.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"

using Proto::Com::RoleAttrLayer;

UnitBaseInfo::UnitBaseInfo() : layers_(std::make_unique<Proto::Com::RoleAttrInfo>()) {
  layers_->mutable_base_layer();
  layers_->mutable_equip_layer();
  layers_->mutable_equip_append_layer();
}
// Defined here because the header only forward-declares the types that its unique_ptr members own,
// and deleting them needs the full types.
UnitBaseInfo::~UnitBaseInfo() = default;

void UnitBaseInfo::init(int32 uid) {
  property_id = uid;
  SetLevel(1);
  isHarmLessHit = false;
}

// HP, the layers and mechanismBuffs_ are kept as they are.
void UnitBaseInfo::ResetData() {
  buffersValue_.clear();
  currentbuffs.clear();
  atkWeakPercent = 0;
  IsDie = false;
}

// The cached formula belongs to one pair of level and exLevel, so either setter drops it and
// CritProbability fetches it anew.
void UnitBaseInfo::SetLevel(int32 level) {
  level_ = level;
  critFormula_ = nullptr;
}
void UnitBaseInfo::SetExLevel(int32 level) {
  exLevel_ = std::max(level, 0);
  critFormula_ = nullptr;
}

// --- life ---

int32 UnitBaseInfo::HpMax() {
  // At 600 HP, a maximum going from 1000 to 1200 makes HP 800, to 700 leaves it at 600, and to 500
  // cuts it to 500. On a new unit hpMax_ is 0, so the whole sum counts as growth and fills HP.
  const int32 sum = Sum(&RoleAttrLayer::hp);
  if (sum != hpMax_) {
    const int32 grown = sum - hpMax_;
    // Stored before SetHp, which is virtual: an override that calls HpMax then finds both values
    // equal and does not add the growth twice.
    hpMax_ = sum;
    if (sum < Hp())
      SetHp(sum);
    else if (grown > 0)
      SetHp(std::clamp(Hp() + grown, 0, std::max(sum, 0)));
  }
  return hpMax_ = std::max(hpMax_, 1);
}

// Healing gains the affixes of both sides; without a healer the unit is its own sender. For 200
// points, 0.5 on sending, 0.25 on receiving and 10 fixed, it is 10 + 1.5 * 200 * 1.25 = 385. A
// negative amount skips the affixes and takes HP away.
void UnitBaseInfo::RecoverHP(int32 amount, Handle<EntityBase> healer) {
  if (amount == 0) return;
  if (amount > 0) {
    UnitBaseInfo* sender = healer ? healer->GetUnitInfo().Get() : nullptr;
    const EntryAdd& send = (sender ? sender : this)->EntryControl()->SendHpRecAdd;
    const EntryAdd& get = EntryControl()->GetHpRecAdd;
    amount =
        send.fixAdd + get.fixAdd + ToInt((1 + send.percentAdd) * static_cast<float>(amount) * (1 + get.percentAdd));
    if (amount < 0) return;
  }
  // HpMax may itself change HP, so it has to be called before Hp is read.
  const int32 max = HpMax();
  SetHp(std::min(Hp() + amount, max));
}

// With a maximum of 1000, 0.25 asks for 250 and 1 for all 1000, while 20 is 20 points. Negative
// numbers count as shares too, so -0.5 means -500.
void UnitBaseInfo::RecoverHP(float amount, Handle<EntityBase> healer) {
  if (amount <= 1) amount *= static_cast<float>(HpMax());
  RecoverHP(ToInt(amount), healer);
}

int32 UnitBaseInfo::CurrentHpRecover() const { return ToInt(static_cast<float>(hpRecover_) * (1 + HPRecoverPercent)); }

// --- attributes ---

int32 UnitBaseInfo::Sum(int32 (RoleAttrLayer::*field)() const) const {
  return (layers_->base_layer().*field)() + (layers_->equip_layer().*field)() +
         (layers_->equip_append_layer().*field)();
}
int32 UnitBaseInfo::ElementBonus(int32 (RoleAttrLayer::*field)() const) const {
  return ToInt(static_cast<float>(Sum(field)) * CurrentMagicAtkPercent());
}

// The two percentages are added together first: 200 with 0.5 and -0.25 gives 200 * 1.25 = 250.
int32 UnitBaseInfo::Atk() const {
  return ToInt(static_cast<float>(Sum(&RoleAttrLayer::attack)) * CurrentNormalAtkPercent());
}
int32 UnitBaseInfo::Defense() const { return Sum(&RoleAttrLayer::defense); }
int32 UnitBaseInfo::PhyReduction() const { return Sum(&RoleAttrLayer::phy_reduction); }
int32 UnitBaseInfo::IceReduction() const { return Sum(&RoleAttrLayer::ice_reduction); }
int32 UnitBaseInfo::FireReduction() const { return Sum(&RoleAttrLayer::fire_reduction); }
int32 UnitBaseInfo::PoisonReduction() const { return Sum(&RoleAttrLayer::poison_reduction); }
int32 UnitBaseInfo::ElectricReduction() const { return Sum(&RoleAttrLayer::electric_reduction); }
int32 UnitBaseInfo::PhyBonus() const { return Sum(&RoleAttrLayer::phy_bonus); }
int32 UnitBaseInfo::IceBonus() const { return ElementBonus(&RoleAttrLayer::ice_bonus); }
int32 UnitBaseInfo::FireBonus() const { return ElementBonus(&RoleAttrLayer::fire_bonus); }
int32 UnitBaseInfo::PoisonPonus() const { return ElementBonus(&RoleAttrLayer::poison_bonus); }
int32 UnitBaseInfo::ElectricBonus() const { return ElementBonus(&RoleAttrLayer::electric_bonus); }
int32 UnitBaseInfo::DamageAdd() const { return Sum(&RoleAttrLayer::extra_damage); }
int32 UnitBaseInfo::DamageMinus() const { return Sum(&RoleAttrLayer::extra_damage_resis); }
int32 UnitBaseInfo::Crit() const { return Sum(&RoleAttrLayer::crit); }
int32 UnitBaseInfo::CritRating() const { return Sum(&RoleAttrLayer::crit_rating); }
int32 UnitBaseInfo::CritDamage() const { return Sum(&RoleAttrLayer::crit_damage); }
int32 UnitBaseInfo::CritResis() const { return Sum(&RoleAttrLayer::crit_resis); }
int32 UnitBaseInfo::CritDamageResis() const { return Sum(&RoleAttrLayer::crit_damage_resis); }
int32 UnitBaseInfo::DefencePen() const { return Sum(&RoleAttrLayer::defence_pen); }
int32 UnitBaseInfo::MoveSpeed() const { return Sum(&RoleAttrLayer::speed); }
// Only the base layer is written, so MoveSpeed can return more than was set: 300 here with 20 from
// equipment reads as 320.
void UnitBaseInfo::SetMoveSpeed(int32 speed) { layers_->mutable_base_layer()->set_speed(speed); }

int32 UnitBaseInfo::CritProbability() {
  if (!critFormula_) critFormula_ = DataManager::Instance()->GetCritLevelByLv(level_, exLevel_);
  return Ex::GetCritValue(critFormula_, CritRating(), Crit());
}

// getMax matters only for HP and endurance, and an unlisted type yields attack. Whole-numbered
// values go through the lambda; the fractional ones are returned directly so that they are not
// cut. The endurance cases need a class whose MakeEndurance returns a system.
float UnitBaseInfo::GetAttr(int32 type, bool getMax) {
  using namespace Proto::CS;
  auto whole = [&]() -> int32 {
    switch (type) {
      case EWT_Hp: return getMax ? HpMax() : Hp();
      case EWT_Mp: return mp;
      case EWT_Crit: return Crit();
      case EWT_CritResis: return CritResis();
      case EWT_IceAttack: return IceBonus();
      case EWT_FireAttack: return FireBonus();
      case EWT_PoisonAttack: return PoisonPonus();
      case EWT_ElectricAttack: return ElectricBonus();
      case EWT_FullAttack: return IceBonus() + FireBonus() + PoisonPonus() + ElectricBonus();
      case EWT_IceResis: return IceReduction();
      case EWT_FireResis: return FireReduction();
      case EWT_PoisonResis: return PoisonReduction();
      case EWT_ElectricResis: return ElectricReduction();
      case EWT_FullResis: return IceReduction() + FireReduction() + PoisonReduction() + ElectricReduction();
      case EWT_CritDamage: return CritDamage();
      case EWT_CritDamageResis: return CritDamageResis();
      case EWT_ExtraDamage: return DamageAdd();
      case EWT_ExtraDamageResis: return DamageMinus();
      case EWT_Defence: return Defense();
      case EWT_MpRecovery: return mpRecover_;
      case EWT_Speed: return MoveSpeed();
      case EWT_PhyBonus: return PhyBonus();
      case EWT_PhyReduction: return PhyReduction();
      case EWT_DefensePenetration: return DefencePen();
      case EWT_CritRating: return CritRating();
      default: return Atk();
    }
  };
  switch (type) {
    case EWT_HpRecovery: return HPRecoverPercent;
    case EWT_SP: return getMax ? EnduranceLogic()->MaxEndurance() : EnduranceLogic()->CurEndurance();
    case EWT_SP_Recovery: return EnduranceLogic()->EnduranceRecovery();
    default: return static_cast<float>(whole());
  }
}

float UnitBaseInfo::GetAttrPer(int32 type) {
  switch (type) {
    case Proto::CS::EWT_Hp: return static_cast<float>(Hp()) / static_cast<float>(HpMax());
    case Proto::CS::EWT_Mp: return static_cast<float>(mp) / static_cast<float>(mpMax);
    case Proto::CS::EWT_SP: return EnduranceLogic()->CurEndurance() / EnduranceLogic()->MaxEndurance();
    default: return 0;
  }
}

// --- affixes and gauges ---

Ptr<::EntryControl> UnitBaseInfo::EntryControl() {
  // The owner is handed over only on this first call, so it must be set by then.
  if (!entryControl_) {
    entryControl_ = std::make_unique<::EntryControl>();
    entryControl_->SetEntity(owner);
  }
  return entryControl_.get();
}
const EntryAdd& UnitBaseInfo::FinalHurtBonus() { return EntryControl()->FinalHurtBonus; }
const EntryAdd& UnitBaseInfo::FinalHurtReduction() { return EntryControl()->FinalHurtReduction; }
HurtType UnitBaseInfo::WeaponElement() { return EntryControl()->WeaponElement; }
int32 UnitBaseInfo::Defen_add() { return EntryControl()->Defen_add; }
float UnitBaseInfo::EntryAtkSpeedScale() { return 1 + EntryControl()->Attack_speed + AttackSpeedScale; }

bool UnitBaseInfo::KillTarget() { return EntryControl()->KillTarget; }

std::unique_ptr<IEnduranceSystem> UnitBaseInfo::MakeEndurance() { return nullptr; }
Ptr<IEnduranceSystem> UnitBaseInfo::EnduranceLogic() {
  // Made on first use and not in the constructor, where a virtual call would not reach the derived
  // class. While MakeEndurance gives null, each call asks again.
  if (!enduranceLogic_) enduranceLogic_ = MakeEndurance();
  return enduranceLogic_.get();
}
Ptr<EnergySystem> UnitBaseInfo::EnergyLogic() {
  if (!energyLogic_) energyLogic_ = std::make_unique<EnergySystem>(*this);
  return energyLogic_.get();
}
Ptr<SkillLinkSystem> UnitBaseInfo::SkillLinkLogic() {
  if (!skillLinkLogic_) skillLinkLogic_ = std::make_unique<SkillLinkSystem>();
  return skillLinkLogic_.get();
}
Ptr<ToughnessSystem> UnitBaseInfo::ToughLogic() {
  if (!toughLogic_) toughLogic_ = std::make_unique<ToughnessSystem>();
  return toughLogic_.get();
}
Ptr<BreakSystem> UnitBaseInfo::BreakLogic() {
  if (!breakLogic_) breakLogic_ = std::make_unique<BreakSystem>();
  return breakLogic_.get();
}

bool UnitBaseInfo::IsInElementResistStatus(ELEMENT_RESIST_TYPE element, ELEMENT_RESIST_STATUS status) {
  if (!erEntity_) return false;
  switch (element) {
    case ELEMENT_RESIST_TYPE::ICE: return erEntity_->IceResist()->ERStatus == status;
    case ELEMENT_RESIST_TYPE::FIRE: return erEntity_->FireResist()->ERStatus == status;
    case ELEMENT_RESIST_TYPE::POISON: return erEntity_->PoisonResist()->ERStatus == status;
    case ELEMENT_RESIST_TYPE::ELECTRIC: return erEntity_->ElectricResist()->ERStatus == status;
    default: return false;
  }
}

void UnitBaseInfo::SetPropertyScale(float scale) {
  auto isScaled = [this] { return CommonUtil::CompareFloat(CurrentPropertyScale(), 1) != 0; };
  // The old scale has to be undone while propertyScale_ still holds it. A new scale of 0 then
  // starts nothing, which makes SetPropertyScale(0) the way to end one.
  if (isScaled()) ResumePropertyScale();
  propertyScale_ = scale;
  if (isScaled()) StartPropertyScale(CurrentPropertyScale());
}

// --- hits ---

void UnitBaseInfo::SetExtraReward(int32 extraEnergy, int32 extraEndurance, int32 extraHP) {
  ExtraEnergy = extraEnergy;
  ExtraEndurance = extraEndurance;
  ExtraHP = extraHP;
}

void UnitBaseInfo::SetWeakState(bool weak) {
  if (weak == weakState_) return;
  auto hero = owner.As<EntityPlayerMain>();
  Console::Info(weak ? "The unit becomes weak" : "The unit is no longer weak");
  weakState_ = weak;
  if (hero && hero->m_NetworkRoleServer && GameAppStateManager::IsIn(GameAppState::BattlePVP))
    hero->m_NetworkRoleServer->RoleData->RoleWeakStateVariable.Set(weak);
}

// The strictest limit wins. With affixes of 0.5 and of 300 points and a MaxHurtReduce of 25, the
// share becomes 0.25: of 1000 HP that is 250, which is returned; of 2000 HP it is 500, so the 300
// points hold.
int32 UnitBaseInfo::GetOnceMaxHurt() {
  float share = 0;  // of the maximum HP; 0: none
  int32 points = 0;
  for (auto& [affix, limit] : EntryControl()->DicBeHurtLessMaxHp) {
    if (limit.percentAdd > 0)
      share = share > 0 ? std::min(share, limit.percentAdd) : limit.percentAdd;
    else if (limit.fixAdd > 0)
      points = points > 0 ? std::min(points, limit.fixAdd) : limit.fixAdd;
  }
  if (MaxHurtReduce != 100 && MaxHurtReduce > 0)
    share = share > 0 ? std::min(share, MaxHurtReduce / 100) : MaxHurtReduce / 100;
  if (share <= 0) return points;
  const float most = share * static_cast<float>(HpMax());
  return points > 0 && most > static_cast<float>(points) ? points : ToInt(most);
}

void UnitBaseInfo::SetShieldCountAndValue(int32 points, ELEMENT_RESIST_TYPE type) {
  ShieldHp = points;
  ShieldType = type;
}

// Damage of its own element wears a shield down, and what is over gets through. All other damage it stops unharmed.
int32 UnitBaseInfo::Deductionshield(int32 hurtValue, HurtType hurtType) {
  // The numbers of HurtType run one ahead of those of ELEMENT_RESIST_TYPE, hence the + 1.
  const bool isOfItsElement =
      ShieldType != ELEMENT_RESIST_TYPE::NONE && static_cast<int32>(ShieldType) + 1 == static_cast<int32>(hurtType);
  // A shield of 100 hit by 130 of its element ends at 0 and lets 30 through; hit by 40 it keeps 60
  // and returns 0. Call this only while ShieldHp is above 0, because at 0 damage of another
  // element still returns 0.
  const int32 left = ShieldHp - (isOfItsElement ? hurtValue : 0);
  if (ShieldHp > 0) ShieldHp = std::max(left, 0);
  return std::max(-left, 0);
}

// The mask wraps the number, so state 33 uses the same bit as state 1. A bit does not count who
// set it: one call with stay false clears it for all.
void UnitBaseInfo::SetRoleBuffState(int32 state, bool stay) {
  const int32 bit = 1 << (state & 31);
  buffstate_ = stay ? buffstate_ | bit : buffstate_ & ~bit;
}
