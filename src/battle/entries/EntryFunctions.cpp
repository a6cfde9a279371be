// What function affixes do when they begin, and take back when they end.
#include <algorithm>
#include <cmath>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/StateEventType.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/entries/EntryUtils.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/skill/buffs/BuffAreaCtrl.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/TotalHurt.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/TimerBehaviour.h"
#include "core/common/Draws.h"
#include "core/ex/Parse.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_hurt_entry.pb.h"
#include "data/rows/Affixes.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/EffectManager.h"
#include "lang/Console.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/FemaleSkillUseCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

// One affix as it begins or ends. Those that do their work in one stroke end themselves.
struct EntryFunction {
  // Run's caller fills these first four members. The rest are worked out from them in the order
  // they are declared, so row must stay ahead of parts and value, and entity ahead of unit.
  EntryControl& affixes;
  const Shared<EntryItem>& item;
  const bool isStart;
  const bool isCheckFail;  // it ends because its conditions don't hold any more

  // The row and the unit are bound as references without a test. An item may only come here with
  // its function row loaded, and while its unit still exists.
  const Data::FunctionEntry& row = *item->functionEntryData;
  const std::vector<std::string> parts = Split(row.function_pram(), ';');
  const int32 value = item->EntryVal();
  // What begins with plus value ends with minus value. Functions that run at both ends add this
  // and need no branch of their own: 150 goes in as 150 and comes out as -150.
  const int32 change = isStart ? value : -value;
  const bool isShare = row.variable_type() == 2;  // the value is per mille
  const Handle<EntityBase> entity = affixes.entity_;
  UnitBaseInfo& unit = *entity->GetUnitInfo();

  void Run();

  // A part that is absent reads as 0. Several functions take 0 to mean every element or every
  // link, so leaving a parameter out can widen an affix rather than switch it off.
  int32 Parameter(size_t i) const { return i < parts.size() ? Ex::ParseInt(parts[i]) : 0; }
  // Per mille to a fraction, so 250 gives 0.25. It uses value and not change, and therefore
  // carries no minus sign when the affix ends.
  float Fraction() const { return static_cast<float>(value) / 1000; }
  // Points as they are; of a share, that much of the whole.
  float Of(float whole) const { return isShare ? Fraction() * whole : static_cast<float>(value); }
  // The amount is built from the signed change, so the same call both gives and takes back. Called
  // from a function that runs only at the start, it leaves its share in the sum.
  void Add(EntryAdd& sum) const { sum += AmountOf(row, change); }
  void Misconfigured(const char* text, int32 id) const { Console::Error(text + std::to_string(id)); }
  void End() const { item->OnEntryEnd(); }
  void WorkEverySoOften() const;

  // Damage
  void AddElementLoad();
  // It doesn't look at isStart. At either end it asks again which affix of this function is at
  // work, so the lists must already include a beginning affix, and no longer an ending one, when
  // this runs.
  void ChangeWeaponElement() {
    const auto last = affixes.LastAtWork(item->Function());  // another may burn on when this one ends
    affixes.WeaponElement = last ? static_cast<HurtType>(last->EntryVal()) : HurtType::PHYSICS_TYPE;
  }
  void AddFixedDamage();
  // Worked out anew at both ends like the weapon's element, so the flag stays up while another
  // affix of this kind is still at work.
  void KillTarget() { affixes.KillTarget = static_cast<bool>(affixes.LastAtWork(item->Function())); }
  void Reflect();
  void RaiseSkillHurt();
  void AddCombo() { affixes.AddComber += change; }
  void TradeLife();
  void HurtStatesMore();
  void RaiseDefence() { affixes.Defen_add += change; }
  void ExchangeHurt() { affixes.ExchangeHurt += Parameter(0) == 0 ? change : 0; }
  void CapHits();

  // Life, endurance, energy
  void Heal();
  void ShowHealing() const;
  void HealAgainAndAgain();
  void Revive();
  void StealLife();
  void GiveEnergy();
  void GiveBaseEnergy() { Add(affixes.BaseEnergy); }
  void GiveEndurance();

  // Loads and states of elements
  void ClearLoads();
  void LengthenStates();
  void MakeImmune();

  // Attributes
  void RaiseAttribute() { affixes.RaiseAttribute(*item, isStart, Parameter(0), value, isShare); }
  void ConvertAttribute();
  int32 Count(int32 what) const;
  void RaiseByCount();
  // Only a share counts here, 150 becoming 0.15; an affix given in points changes nothing.
  void ChangeAttackSpeed() { affixes.Attack_speed += isShare ? static_cast<float>(change) / 1000 : 0; }
  void ChangeSpeed();

  // Skills
  void ShortenLink();
  void ShortenSkills();
  void ShortenBreakSkill();
  void HurryCooldowns();
  void RaiseSkillLevel();

  // What comes into the fight
  void Launch();
  void Summon();
  void CopyHero();
  void GiveBuffs();
  void GiveOldBuff() { unit.AddBuffValue(Parameter(0), value, false); }
  void PlaceAura();
  void SlowTime();
};

namespace {

using Kind = ENTRY_FUCTION_TYPE;

// Functions that only add to a sum.
constexpr struct {
  Kind kind;
  // A pointer to a member, so one constant table serves the EntryControl of every unit; Run joins
  // it to the one at hand.
  EntryAdd EntryControl::*sum;
} kSums[] = {
    {Kind::EETFinalHurtBonus, &EntryControl::FinalHurtBonus},
    {Kind::EETFinalHurtReduction, &EntryControl::FinalHurtReduction},
    {Kind::EETEnergyGetAdd, &EntryControl::EnergyGetAdd},
    {Kind::EETDeductEnduranceAdd, &EntryControl::DeductEnduranceAdd},
    {Kind::EETReductEndurance, &EntryControl::ReduceEndurance},
    {Kind::EFTGetHpRecAdd, &EntryControl::GetHpRecAdd},
    {Kind::EFTSendHpRecAdd, &EntryControl::SendHpRecAdd},
    {Kind::EFTDodgeSpLess, &EntryControl::DodgeSpLess},
    {Kind::EFTAllUseSpLess, &EntryControl::UseSpAdd},
};

// Start is for functions that have nothing to undo here: Run skips them when the affix ends. With
// StartAndEnd the function is called twice and must tell the two apart by isStart or change, or
// work its result out afresh.
enum When { Start, StartAndEnd };

// Several kinds may share one function, which then asks the item for its kind, as Summon and
// GiveBuffs do. A new kind needs a row here or in kSums, or it will do nothing.
constexpr struct {
  Kind kind;
  When when;
  void (EntryFunction::*run)();
} kFunctions[] = {
    {Kind::EFTElementECAdd, StartAndEnd, &EntryFunction::AddElementLoad},
    {Kind::EETWeaponElement, StartAndEnd, &EntryFunction::ChangeWeaponElement},
    {Kind::EETDamageAddByAttribute, Start, &EntryFunction::AddFixedDamage},
    {Kind::EETKillTarget, StartAndEnd, &EntryFunction::KillTarget},
    {Kind::EFTReflexDamage, Start, &EntryFunction::Reflect},
    {Kind::EETSkillCdLess, StartAndEnd, &EntryFunction::ShortenLink},
    {Kind::EETPlayEmission, StartAndEnd, &EntryFunction::Launch},
    {Kind::EETRevive, Start, &EntryFunction::Revive},
    {Kind::EFTAtackSpeed, StartAndEnd, &EntryFunction::ChangeAttackSpeed},
    {Kind::EFTAllSkillCd, StartAndEnd, &EntryFunction::ShortenSkills},
    {Kind::EETUpSkillHurt, StartAndEnd, &EntryFunction::RaiseSkillHurt},
    {Kind::EFTBreakSkillCd, StartAndEnd, &EntryFunction::ShortenBreakSkill},
    {Kind::EFTLifeToDamage, StartAndEnd, &EntryFunction::TradeLife},
    {Kind::EFTClearCampEc, Start, &EntryFunction::ClearLoads},
    {Kind::EFTAddComble, StartAndEnd, &EntryFunction::AddCombo},
    {Kind::EFTHealingPerSecond, StartAndEnd, &EntryFunction::HealAgainAndAgain},
    {Kind::EFTAbnormalStateTime, StartAndEnd, &EntryFunction::LengthenStates},
    {Kind::EFTAddEnergy, Start, &EntryFunction::GiveEnergy},
    {Kind::EFTCallMonster, StartAndEnd, &EntryFunction::Summon},
    {Kind::EFTHealing, Start, &EntryFunction::Heal},
    {Kind::EFAddBaseEnergy, Start, &EntryFunction::GiveBaseEnergy},
    {Kind::EFTCreaterPlayMonster, Start, &EntryFunction::CopyHero},
    {Kind::EFTAbnormal, StartAndEnd, &EntryFunction::MakeImmune},
    {Kind::EFTChangeAttribute, StartAndEnd, &EntryFunction::ConvertAttribute},
    {Kind::EFTAbnormalStateExDamage, StartAndEnd, &EntryFunction::HurtStatesMore},
    {Kind::EFTAddEndurance, Start, &EntryFunction::GiveEndurance},
    {Kind::EFTAddAttritube, StartAndEnd, &EntryFunction::RaiseByCount},
    {Kind::EFTBloodSucking, Start, &EntryFunction::StealLife},
    {Kind::EFTDefenPerAdd, StartAndEnd, &EntryFunction::RaiseDefence},
    {Kind::EFTSKillCdLessOnce, Start, &EntryFunction::HurryCooldowns},
    {Kind::EFTExchangeRealHurt, StartAndEnd, &EntryFunction::ExchangeHurt},
    {Kind::EFTAddTagToTarget, StartAndEnd, &EntryFunction::ExchangeHurt},
    {Kind::EFTAddXBuffALv, Start, &EntryFunction::GiveBuffs},
    {Kind::EFTAddOldBuff, StartAndEnd, &EntryFunction::GiveOldBuff},
    {Kind::ETWitchTime, Start, &EntryFunction::SlowTime},
    {Kind::EFTSkillEx, StartAndEnd, &EntryFunction::RaiseSkillLevel},
    {Kind::EFTMoveSpeed, StartAndEnd, &EntryFunction::ChangeSpeed},
    {Kind::EFTCallMonsterSelfAttr, StartAndEnd, &EntryFunction::Summon},
    {Kind::EFTAddAttr, StartAndEnd, &EntryFunction::RaiseAttribute},
    {Kind::EFTAddMultBuffXLv, Start, &EntryFunction::GiveBuffs},
    {Kind::EFTAddRandomBuffXLv, Start, &EntryFunction::GiveBuffs},
    {Kind::EFTPutABuffArea, Start, &EntryFunction::PlaceAura},
    {Kind::EFTBeHurtLessPerMaxHp, StartAndEnd, &EntryFunction::CapHits},
};

}  // namespace

// The helper lives for this one call and remembers nothing. An end reads the row and value again,
// so plain sums only return to where they were if the item yields the same value at both ends.
void EntryControl::ProcessFunctionEntry(const Shared<EntryItem>& item, bool isEnable, bool isCheckFail) {
  EntryFunction{*this, item, isEnable, isCheckFail}.Run();
}

// The sums are searched first and have no When, as they are always changed at both ends. A kind
// found in neither table passes without a message.
void EntryFunction::Run() {
  const Kind kind = item->Function();
  for (auto& [of, sum] : kSums)
    if (of == kind) return Add(affixes.*sum);
  for (auto& [of, when, run] : kFunctions)
    if (of == kind && (isStart || when == StartAndEnd)) return (this->*run)();
}

// Starting puts the affix on the list of those that work every so many seconds, and ending takes
// it off. The comparison is by item, so another affix with the same id keeps its place.
void EntryFunction::WorkEverySoOften() const {
  auto& items = affixes.processPerEntry_;
  if (isStart)
    items.push_back(item);
  else
    std::erase(items, item);
}

// ---- Damage

void EntryFunction::AddElementLoad() {
  // Elements count from 1 and the array from 0: parameter 2 changes only slot 1, while 0 changes
  // all four. A number above 4 matches none.
  for (int32 element = 1; element <= 4; element++)
    if (Parameter(0) == 0 || Parameter(0) == element) Add(affixes.elementERAdd[static_cast<size_t>(element - 1)]);
}

// "attribute;element": a chance, if the affix has one, is for each hit too.
void EntryFunction::AddFixedDamage() {
  if (!isShare || parts.size() < 2) return Misconfigured("An affix is misconfigured: ", row.id());
  // This has to be asked before the next line, because looking the item up with brackets creates
  // its record.
  const bool isNew = !affixes.ExFixDamageList.contains(item);
  ExFixDamage& damage = affixes.ExFixDamageList[item];
  if (isNew) {
    const int32 element = Parameter(1);
    // 0 stays 0, and 1 to 4 become 2 to 5. MakeImmune shifts its index in the same way, so both
    // follow the numbering of HurtType.
    damage.HurtType = static_cast<HurtType>(element > 0 ? element + 1 : element);
    damage.ValueSource = Parameter(0);
    // Without a probability condition the damage comes with every hit. If there are several such
    // conditions, the first one counts.
    damage.Probability = 100;
    for (auto& [kind, parameter] : ConditionsOf(*item->EntryData))
      if (kind == ENTRY_CONDITION_TYPE::ECT_PROBABILITY) {
        damage.Probability = Ex::ParseInt(parameter, 100);
        break;
      }
  }
  // Set on every start, unlike the fields above, so an affix that begins again with another value
  // brings its ratio up to date.
  damage.HurtRatio = Fraction();
  // These points serve the log alone. The record keeps the ratio and the attribute's number, not a
  // finished amount.
  const int32 points = ToInt(unit.GetAttr(damage.ValueSource, true) * damage.HurtRatio);
  Console::Info("More damage of type " + std::to_string(static_cast<int32>(damage.HurtType)) +
                ", per mille: " + std::to_string(points));
}

void EntryFunction::Reflect() {
  // The context is copied here, so the names below keep their values even if context_ is changed
  // while the blow is dealt.
  const auto [attacker, target, taken] = affixes.context_;
  // With nobody to strike back at, the affix does nothing and doesn't end itself either.
  if (!attacker) return;
  // A share of 200 turns 500 damage into 100. In points it is 200 whatever the hit did, even when
  // no damage is known; a share then gives 0.
  const int32 damage = ToInt(Of(taken ? static_cast<float>(taken->TotalVal()) : 0));
  attacker->BeHittedByEntry(entity, damage, Parameter(0));
  End();
}

void EntryFunction::RaiseSkillHurt() {
  auto hurts = DataManager::Instance()->GetSkillHurtAddEntry(Ex::ParseInt(row.function_pram()));
  for (auto& id : Split(hurts->hurt_id(), ';')) {
    // One row may name several hurts, and each gets both bonuses. The ratio comes from the table
    // row and the factor from the affix's own value, with 150 adding 0.15. Records that fall back
    // to zero stay in the map.
    SkillHurtUp& up = affixes.skillHurtUp[Ex::ParseInt(id)];
    up.skillRatio += isStart ? hurts->skill_ratio() : -hurts->skill_ratio();
    up.ratioFactor += static_cast<float>(change) / 1000;
  }
}

// "period;bonus": more damage for life that is lost every so many seconds.
void EntryFunction::TradeLife() {
  // The bonus comes from the second parameter, not from the value, which is why Add can't be used:
  // 300 gives 0.3, taken off again at the end.
  const float bonus = static_cast<float>(Parameter(1)) / 1000;
  affixes.FinalHurtBonus.percentAdd += isStart ? bonus : -bonus;
  WorkEverySoOften();
}

// By element, and 5 for staggered ones; 0: every element.
void EntryFunction::HurtStatesMore() {
  // The roles are turned round here: the value picks the state and the parameter is the amount.
  // With value 3 and parameter 200, slot 2 gains 200. Value 0 covers slots 0 to 3 and leaves out
  // the staggered one.
  const int32 more = isStart ? Parameter(0) : -Parameter(0);
  for (int32 state = 1; state <= 5; state++)
    if (value == state || (value == 0 && state < 5))
      affixes.exDamageAbnormalState[static_cast<size_t>(state - 1)] += more;
}

// The end leaves an empty amount under the item instead of erasing it, so whoever goes through the
// map must expect such entries.
void EntryFunction::CapHits() { affixes.DicBeHurtLessMaxHp[item] = isStart ? item->Amount() : EntryAdd{}; }

// ---- Life, endurance, energy

void EntryFunction::Heal() {
  affixes.Heal(*item);
  // What follows reads only the entity held by this object, so it doesn't depend on the state of
  // the item after its end.
  End();
  ShowHealing();
}

void EntryFunction::ShowHealing() const {
  EffectManager::Instance()->PlayEffect(entity, "heal", Vector3::up, 2);
  SoundManager::PlaySoundAt(entity->m_EntityGo, "heal");
}

void EntryFunction::HealAgainAndAgain() {
  // The first portion is given at once and later ones come through the list. The affix must not
  // end itself here, or it would leave that list again.
  if (isStart) affixes.Heal(*item);
  WorkEverySoOften();
}

void EntryFunction::Revive() {
  if (unit.Hp() > 0) return item->Clear();  // another has got him up: this one is kept
  // Life is set rather than added, since it is at zero or below here: a share of 300 with a
  // maximum of 1000 gives 300.
  unit.SetHp(ToInt(Of(static_cast<float>(unit.HpMax()))));
  auto hero = entity.As<EntityPlayerMain>();
  if (hero && hero->m_NetworkRoleServer)
    return hero->m_NetworkRoleServer->ShowRevivalClientRpc();  // life is taken here only
  EntryUtils::ShowRevival(entity);
}

void EntryUtils::ShowRevival(const Handle<EntityBase>& entity) {
  for (auto [effect, seconds] : {std::pair("heal", 2.0f), {"HP_Max_eff", 4.0f}})
    EffectManager::Instance()->PlayEffect(entity, effect, Vector3::up, seconds);
  SoundManager::PlaySoundAt(entity->m_EntityGo, "heal");
}

void EntryFunction::StealLife() {
  const auto [attacker, target, dealt] = affixes.context_;
  // The value is read as per mille whatever the row's variable type says: 100 of 800 damage heals
  // 80. Without a target or a damage record nothing is healed, yet the affix still ends.
  if (target && dealt && !unit.IsDie)
    unit.RecoverHP(ToInt(Fraction() * static_cast<float>(dealt->TotalVal())), item->EntryFrom());
  End();
}

void EntryFunction::GiveEnergy() {
  if (unit.unitType != UnitType::Player) return;
  unit.EnergyLogic()->AddEnergy(Of(unit.EnergyLogic()->MaxEnergy));
  End();
}

void EntryFunction::GiveEndurance() {
  // A unit whose endurance logic is of another type gets nothing, but its affix ends all the same.
  if (auto* endurance = dynamic_cast<EnduranceSystem*>(unit.EnduranceLogic().Get()))
    endurance->AddEndurance(Of(endurance->MaxEndurance()));
  End();
}

// ---- Loads and states of elements

// The value is a camp, or 4 for itself alone.
void EntryFunction::ClearLoads() {
  if (value != 4)
    BattleLogicManager::Instance()->CleanEPR(value, Parameter(0));
  else if (unit.unitType == UnitType::Player)
    unit.erEntity()->CleanEPR(Parameter(0));
}

void EntryFunction::LengthenStates() {
  // A local sum borrows the sign and the share handling of Add, so the end hands over the same
  // time as a negative amount.
  EntryAdd time;
  Add(time);
  if (auto loads = unit.erEntity()) loads->AddDampingTime(time);
}

void EntryFunction::MakeImmune() {
  unit.CleanBuffByType(value);
  // These are counters and not flags. Two affixes against one element make 2, and when one ends
  // the remaining 1 still protects. The index is one higher than the element, to match HurtType as
  // GetAbnormalImmune reads it.
  for (int32 element = 1; element <= 4; element++)
    if (value == 0 || value == element) affixes.abnormalImmunity[static_cast<size_t>(element + 1)] += isStart ? 1 : -1;
}

// ---- Attributes

// "from;to", rounded up.
void EntryFunction::ConvertAttribute() {
  auto& layers = unit.RoleNetInfo();
  // Only the base and equipment layers are read, so what affixes have raised doesn't feed back
  // into the conversion. With 150 per mille, 333 gives 49.95 and so 50 points.
  const int32 from =
      GetAttrByType(layers.base_layer(), Parameter(0)) + GetAttrByType(layers.equip_layer(), Parameter(0));
  const int32 points = ToInt(std::ceil(Fraction() * static_cast<float>(from)));
  affixes.RaiseAttribute(*item, isStart, Parameter(1), points, false);
}

int32 EntryFunction::Count(int32 what) const {
  // The default branch stands for 3, friends of the same camp, because RaiseByCount lets no other
  // number through.
  switch (what) {
    case 1: return EntryUtils::GetEmptySkillLEaf(affixes.skillLinkDic_).filled;
    case 2: return EntryUtils::GetEmptySkillLEaf(affixes.skillLinkDic_).empty;
    default:
      return BattleLogicManager::Instance()->GetNumber_EntityByCamp(unit.Kyv2NewCamp,
                                                                    unit.unitType != UnitType::Player);
  }
}

// "attribute;what;so many": once for every so many filled or empty skill slots, or friends.
void EntryFunction::RaiseByCount() {
  if (parts.size() < 3) return Misconfigured("An affix's function is misconfigured: ", row.id());
  const int32 what = Parameter(1), each = Parameter(2);
  // Whole groups count: 7 friends with 3 to a group make 2, so a value of 50 raises the attribute
  // by 100. An unknown kind of count works once, and a group size of 0 gives nothing instead of
  // dividing by zero.
  const int32 times = what < 1 || what > 3 ? 1 : each == 0 ? 0 : Count(what) / each;
  affixes.RaiseAttribute(*item, isStart, Parameter(0), value * times, isShare);
}

void EntryFunction::ChangeSpeed() {
  // Normal monsters keep their speed in a sum of its own; for the rest it is an ordinary
  // attribute.
  if (entity.As<EntityMonsterNormal>())
    Add(affixes.MoveSpeed);
  else
    affixes.RaiseAttribute(*item, isStart, Proto::CS::EWT_Speed, value, isShare);
}

// ---- Skills

// "link;least": link 0 is every link.
void EntryFunction::ShortenLink() {
  if (parts.size() < 2) return Misconfigured("An affix is misconfigured: ", row.id());
  const int32 link = Parameter(0);
  // The least cool-down is kept for each link, so link 0 is written to both. The shortening itself
  // is stored once, under the number given, with 0 as a key of its own.
  for (int32 each : {1, 2})
    if (link == 0 || link == each) affixes.setSkillCdMin(each, Parameter(1));
  Add(affixes.SkillCdLess[link]);
  // The refresh has to follow the change of the sum, or the links would be worked out from the old
  // one.
  affixes.RefreshCD();
}

void EntryFunction::ShortenBreakSkill() {
  Add(affixes.BreakSkillCdLess);
  affixes.RefreshCD();
}

void EntryFunction::ShortenSkills() {
  Add(affixes.OneSkillCdLess);
  affixes.RefreshCD();
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  // The panel shows the main player's links, so an affix of another unit must not touch them.
  // There may also be no panel at all.
  if (!panel || entity != AppGlobal::m_MainPlayer) return;
  if (auto* link = unit.SkillLinkLogic()->SLData.Find(panel->ThisGroupId))
    link->CurCD = Store()->GetSkillLinkCD(panel->ThisGroupId + 1) / 1000;
}

// 0: both links, 1: the break skill, 2 and 3: one link, 4: the transformation.
void EntryFunction::HurryCooldowns() {
  // The parameter is one more than the link it means, so 2 reaches link 1 and 3 reaches link 2.
  // The fraction is passed on for points as well: 1500 points become 1.5.
  const int32 what = Parameter(0);
  auto hero = entity.As<EntityPlayerMain>();
  if (hero || entity.As<EntityMonsterNormal>())
    for (int32 link : {1, 2})
      if (what == 0 || what == link + 1) unit.SkillLinkLogic()->UpdateSkillLinkCdTimer(link, Fraction(), isShare);
  if (hero && what == 1) hero->m_ActorCtrl->femaleSkillUseCtrl->SetPoZhaoSoulTimer(Fraction(), isShare);
  // The transformation's timer is on the panel, so only the main player's affix reaches it. A
  // share is taken of the panel's longest cool-down. If nothing fits, the affix still ends below.
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>();
      hero && hero == AppGlobal::m_MainPlayer && what == 4 && panel)
    panel->SetNormal2BSCDTimer(isShare ? Fraction() * panel->GetMaxBSCD() : Fraction());
  End();
}

void EntryFunction::RaiseSkillLevel() {
  // The fallback of -1 tells text that isn't a number from skill 0, which is valid and means every
  // skill.
  const int32 skill = Ex::ParseInt(row.function_pram(), -1);
  if (skill < 0) return Misconfigured("An affix's parameters are misconfigured: ", item->EntryData->id());
  affixes.ExSkillLevelDic[skill] += change;
  // In the main city the skill tree is applied again at once, so a player's changed levels take
  // effect there.
  if (GameAppStateManager::IsIn(GameAppState::MainCity) && unit.unitType == UnitType::Player) Store()->ApplySkillTree();
}

// ---- What comes into the fight

// "group,1": with 1 the emissions end with the affix.
void EntryFunction::Launch() {
  if (!isStart) {
    // The handles may have lost their emission by now, hence the test for each one.
    for (auto& emission : affixes.emissions.Or(item))
      if (emission) emission->EndEmission();
    affixes.emissions.erase(item);
    return;
  }
  // This parameter is split at commas, so parts, which is split at semicolons, is no use here.
  const auto info = Split(row.function_pram(), ',');
  const bool isKept = info.size() > 1 && info[1] == "1";
  // The launch runs after this object is gone and the trigger's context has moved on. It therefore
  // takes copies of the item and of the unit struck; the locked target, used if none was struck,
  // is looked up only at launch.
  auto launch = [entity = entity, struck = affixes.context_.AttackTarget, info, item = item, isKept] {
    if (isKept && !item->IsEnable) return;  // it was a short affix
    EmissionManager::Instance()->PlayEmissionGroupByEntry(entity, struck ? struck : entity->LockTarget(), info, item);
  };
  TimerBehaviour::After(0.05f, Action<>(entity, launch), false);
  // An affix that isn't kept ends before its launch comes due. That is why the launch tests
  // IsEnable only for kept ones; otherwise these would never fire.
  if (!isKept) End();
}

// "foes;2;level": with 2 they stay unless the conditions fail.
void EntryFunction::Summon() {
  if (isStart) {
    // Foes with their summoner's attributes are created with 1 in place of the third parameter.
    const bool withOwnAttributes = item->Function() == Kind::EFTCallMonsterSelfAttr;
    auto place = SceneObject::Create("summon");
    place->SetPosition(entity->GetPos());
    place->SetForward(entity->GetForward());
    BattleSceneManager::Instance()->EntryCreateFoe(Parameter(0), place, unit.Kyv2NewCamp, entity, item,
                                                   withOwnAttributes ? 1 : Parameter(2), withOwnAttributes);
    return;
  }
  // Those that stay also keep their record in summoneds. ClearSummon can still find them later,
  // and passes a failed check so that this line doesn't spare them.
  if (!isCheckFail && Parameter(1) == 2) return;
  for (auto& summoned : affixes.summoneds.Or(item)) {
    if (!summoned || !summoned->m_EntityGo) continue;
    summoned->SendEvent(StateEventType::FSM_EVENT_DIE);
    if (auto monster = summoned.As<EntityMonsterNormal>()) monster->logicDie();
  }
  affixes.summoneds.erase(item);
}

void EntryFunction::CopyHero() {
  if (unit.unitType == UnitType::Player)
    BattleSceneManager::Instance()->EntryCreatePlayerMonster(value, unit.RoleNetInfo());
}

void EntryControl::ClearSummon() {
  // The loop goes over a copy, because ending an affix erases its record from summoneds in Summon.
  // Walking the map itself would break the iteration.
  for (auto& [item, summoned] : Map(summoneds)) EndEntry(item, true);
  summoneds.clear();
}
void EntryControl::ClearEmission() {
  // A copy again, as Launch erases from emissions when the affix ends.
  for (auto& [item, launched] : Map(emissions)) EndEntry(item, true);
  emissions.clear();
}

void EntryFunction::SlowTime() {
  // With a single part, first and last are the same, and that number serves for both.
  BattleSceneManager::Instance()->WitchTime(entity, Ex::ParseFloat(parts[0]), Ex::ParseFloat(parts.back()));
  End();
}

void EntryFunction::PlaceAura() {
  // The parameter names the buff and the value is its level. If there is no such pair, the affix
  // reports it and doesn't end itself.
  auto buff = DataManager::Instance()->GetbuffEntryByIdAndLevel(Parameter(0), value);
  if (!buff) return Misconfigured("An aura's buff is misconfigured: ", row.id());
  auto place = SceneObject::Create("BuffArea" + std::to_string(Parameter(0)));
  place->SetPosition(entity->GetPos());
  place->SetForward(entity->GetForward());
  BuffAreaCtrl::Open(buff, entity, place, 0, 0);
  End();
}

// "buffs;selection;who": the selection's fighters; or itself with 1, with another number whom the trigger is about.
// The value is the buff, whose level the parameter gives; or the level of all buffs listed, or of one that is drawn.
void EntryFunction::GiveBuffs() {
  const int32 id = item->EntryData->id();
  if (parts.size() < 2) return Misconfigured("An affix's parameters are misconfigured: ", id);
  std::vector<Handle<EntityBase>> targets;
  if (parts.size() > 2) {
    // Whoever has hit this unit comes before the one it has hit. If the trigger knows neither, the
    // list holds an empty handle, which the test below turns into an error.
    const auto other = affixes.context_.attack ? affixes.context_.attack : affixes.context_.AttackTarget;
    targets.push_back(Parameter(2) == 1 ? entity : other);
    if (!targets[0]) return Misconfigured("An affix names no earlier event of the fight: ", id);
  } else if (auto selection = DataManager::Instance()->GetSelectionTargetById(Parameter(1))) {
    affixes.Select(selection, targets);
  }
  if (item->Function() == Kind::EFTAddXBuffALv) {
    affixes.SelectBuffTargetAddBuff(value, Parameter(0), targets);
  } else if (item->Function() == Kind::EFTAddMultBuffXLv) {
    for (auto& buff : Split(parts[0], '|')) affixes.SelectBuffTargetAddBuff(Ex::ParseInt(buff), value, targets);
  } else {
    Map<int32, int32> weights;
    // In "5$3|6" buff 5 weighs 3 and buff 6, having no weight, 1. An id listed twice keeps its
    // last weight, not the total.
    for (auto& text : Split(parts[0], '|')) {
      auto pair = Split(text, '$');
      weights[Ex::ParseInt(pair[0])] = pair.size() < 2 ? 1 : Ex::ParseInt(pair[1]);
    }
    affixes.SelectBuffTargetAddBuff(CommonUtil::GetRandomValueByWeight(weights, 0), value, targets);
  }
  End();
}
