/*
 * Runs a monster's life, gauges and choice of target. SetHp stores HP and keeps the weak state in
 * step with it, and CheckLimitHP holds HP at the floor of the current stage. StartPropertyScale
 * and ResumePropertyScale form a pair around unscaled_, which keeps the values to go back to.
 * Update is the entry for each frame: it drives the affix timers, the base class and then the
 * targeting. What kind of monster it is comes from monsterProperty, so a row must be set first.
 */
#include "battle/unit/UnitMonsterInfo.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "com/com_role.pb.h"
#include "core/common/Comparing.h"
#include "core/ex/Parse.h"
#include "data/TableEnums.h"
#include "data/data_monster_property.pb.h"
#include "data/rows/Monsters.h"
#include "engine/scene/Time.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

constexpr int32 kPlayerAI = 4;  // monster_type

}  // namespace

UnitMonsterInfo::UnitMonsterInfo() { erEntity_ = std::make_unique<ElementResistEntity>(); }
UnitMonsterInfo::~UnitMonsterInfo() = default;

Handle<EnitiyMonsterBase> UnitMonsterInfo::monster() const { return owner.As<EnitiyMonsterBase>(); }
bool UnitMonsterInfo::IsBoss() const { return ::IsBoss(*monsterProperty); }
bool UnitMonsterInfo::IsElite() const { return ::IsElite(*monsterProperty); }
bool UnitMonsterInfo::IsPlayerAI() const { return monsterProperty->monster_type() == kPlayerAI; }

// ---- Life

void UnitMonsterInfo::SetHp(int32 hp) {
  // HP may go below zero here, which CountDamage needs to tell how much of a hit was real. The
  // monster hears of the weak state only when it changes.
  hp_ = hp;
  const bool weak = CanKilled();
  if (weak == isWeak_) return;
  isWeak_ = weak;
  monster()->SetWeakState(weak);
}

// The maximum follows the layers and takes HP along when it grows: it must have seen them first.
void UnitMonsterInfo::SetHpOfNewMaximum(int32 hp) {
  // Called for its effect: a maximum that grew from 1000 to 1500 would otherwise add its 500 to
  // the HP set below the next time it is asked for.
  HpMax();
  SetHp(hp);
}

bool UnitMonsterInfo::CanKilled() {
  if (Hp() < 1 || !monsterProperty->can_killed()) return false;
  // A row with 25 makes a monster of 1000 HP weak at 250 or less; a dead one is never weak.
  const float share = static_cast<float>(monsterProperty->bekilled_hp()) / 100.0f;
  return Hp() <= ToInt(share * static_cast<float>(HpMax()));
}

bool UnitMonsterInfo::IsRidingStage() const { return CurHpStage == monsterProperty->riding_hp_stage(); }

int32 UnitMonsterInfo::GetStageLimitHP(int32 stage) {
  const auto limits = Split(monsterProperty->hp_stage_limit(), ',');  // percent
  // Stages count from 1: with "70,40" the second stage stops at 40 percent and the third has no
  // floor.
  if (stage < 1 || stage > static_cast<int32>(limits.size())) return 0;
  return HpShare(*this, Ex::ParseInt(limits[static_cast<size_t>(stage - 1)]));
}

void UnitMonsterInfo::CheckLimitHP() {
  if (!IsLifeTakenHere()) return;  // who has come late doesn't know the stage
  const int32 floor = IsLimitHP ? LimiteHp : GetStageLimitHP(CurHpStage);
  if (Hp() < floor) SetHp(floor);
}

void UnitMonsterInfo::CheckSoundChangeLogic() {
  if (monsterProperty->monster_type() == static_cast<int32>(MonsterType::WEAK) || !IsBoss()) return;
  if (IsDie) {
    const bool goesOn = GameAppStateManager::IsIn(GameAppState::BattlePVP) ||  // the duel that it had joined
                        BattleLogicManager::Instance()->CheckBattleEnemy(static_cast<int32>(MonsterType::BOSS));
    if (!goesOn) SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::FightExit);
    return;
  }
  const float left = static_cast<float>(Hp()) / static_cast<float>(HpMax());
  // Told once only: the flag isn't reset here, so healing over half and falling again changes
  // nothing.
  if (left > 0.5f || toBossDeformation_) return;
  toBossDeformation_ = true;
  SoundManager::SetBGMParam(left, static_cast<MonsterType>(monsterProperty->monster_type()), eBGMType::eBGMType_Normal);
}

// ---- Gauges

std::unique_ptr<IEnduranceSystem> UnitMonsterInfo::MakeEndurance() {
  // CommonEndurance and BossEndurance cast by the same IsBoss test without checking the type, so
  // the choice here must match theirs.
  if (IsBoss()) return std::make_unique<EnduranceSystem4Boss>();
  return std::make_unique<EnduranceSystem>();
}
Ptr<EnduranceSystem> UnitMonsterInfo::CommonEndurance() {
  return IsBoss() ? nullptr : static_cast<EnduranceSystem*>(EnduranceLogic().Get());
}
Ptr<EnduranceSystem4Boss> UnitMonsterInfo::BossEndurance() {
  return IsBoss() ? static_cast<EnduranceSystem4Boss*>(EnduranceLogic().Get()) : nullptr;
}

// ---- Skills

void UnitMonsterInfo::EndSkill(int32 sid) {
  UnitBaseInfo::EndSkill(sid);
  grabType = ownGrabType_;
}
void UnitMonsterInfo::ResetSkill() {
  UnitBaseInfo::ResetSkill();
  grabType = ownGrabType_;
}

// ---- Property scale

namespace {

using Layer = Proto::Com::RoleAttrLayer;

struct ScaledField {
  int32 (Layer::*get)() const;
  void (Layer::*set)(int32);
};
// Start and Resume both walk this list, so a field added here is scaled and put back alike.
constexpr ScaledField kScaledFields[] = {
    {&Layer::hp, &Layer::set_hp},
    {&Layer::attack, &Layer::set_attack},
    {&Layer::ice_bonus, &Layer::set_ice_bonus},
    {&Layer::fire_bonus, &Layer::set_fire_bonus},
    {&Layer::poison_bonus, &Layer::set_poison_bonus},
    {&Layer::electric_bonus, &Layer::set_electric_bonus},
    {&Layer::ice_reduction, &Layer::set_ice_reduction},
    {&Layer::fire_reduction, &Layer::set_fire_reduction},
    {&Layer::poison_reduction, &Layer::set_poison_reduction},
    {&Layer::electric_reduction, &Layer::set_electric_reduction},
    {&Layer::crit, &Layer::set_crit},
    {&Layer::crit_resis, &Layer::set_crit_resis},
    {&Layer::defense, &Layer::set_defense},
    {&Layer::crit_rating, &Layer::set_crit_rating},
};

}  // namespace

// Kept because dividing by the scale can't bring back what rounding lost: 101 at 0.5 becomes 50 or
// 51, and twice that isn't 101.
struct UnitMonsterInfo::Unscaled {
  Layer own;
  int32 mpMax;
  float maxEndurance, toughnessMax;
};

void UnitMonsterInfo::StartPropertyScale(float scale) {
  Layer& own = *RoleNetInfo().mutable_base_layer();
  // Saved before anything changes. There is room for one copy only, so each start needs its resume
  // before the next.
  unscaled_ =
      std::make_unique<Unscaled>(Unscaled{own, mpMax, EnduranceLogic()->MaxEndurance(), ToughLogic()->ToughnessMax()});
  auto scaled = [scale](int32 value) { return ToInt(static_cast<float>(value) * scale); };
  // Worked out before the layers change, because HP may grow along with the maximum.
  const int32 hp = scaled(Hp());
  for (auto& field : kScaledFields) (own.*field.set)(scaled((own.*field.get)()));
  SetHpOfNewMaximum(hp);
  mp = scaled(mp);
  mpMax = scaled(mpMax);
  EnduranceLogic()->SetCurEndurance(EnduranceLogic()->CurEndurance() * scale);
  EnduranceLogic()->SetMaxEndurance(EnduranceLogic()->MaxEndurance() * scale);
  // Read before the maximum changes, so that whatever SetToughnessMax does to the current value is
  // overwritten.
  const float toughness = ToughLogic()->Toughness() * scale;
  ToughLogic()->SetToughnessMax(ToughLogic()->ToughnessMax() * scale);
  ToughLogic()->SetToughness(toughness);
}

// Its strength is what it was before; what has been used up stays used up.
void UnitMonsterInfo::ResumePropertyScale() {
  const float scale = CurrentPropertyScale();
  const auto before = std::move(unscaled_);
  Layer& own = *RoleNetInfo().mutable_base_layer();
  // Current values are divided, not restored: 1000 HP at scale 2 is 2000, and after a loss of 500
  // the 1500 left become 750.
  const int32 hp = ToInt(static_cast<float>(Hp()) / scale);
  for (auto& field : kScaledFields) (own.*field.set)((before->own.*field.get)());
  SetHpOfNewMaximum(hp);
  mp = ToInt(static_cast<float>(mp) / scale);
  mpMax = before->mpMax;
  const float endurance = EnduranceLogic()->CurEndurance() / scale;
  EnduranceLogic()->SetMaxEndurance(before->maxEndurance);
  EnduranceLogic()->SetCurEndurance(endurance);
  const float toughness = ToughLogic()->Toughness() / scale;
  ToughLogic()->SetToughnessMax(before->toughnessMax);
  ToughLogic()->SetToughness(toughness);
}

// ---- Every frame

void UnitMonsterInfo::Update() {
  if (!monster()->m_EntityGo) return;
  // Out of a fight the affix timers stand still, but targeting goes on.
  if (monster()->IsFight() && !IsDie) {
    if (entryUpdate_.Tick(Time::deltaTime)) EntryControl()->EntryUpdate();
    if (entryDurationUpdate_.Tick(Time::deltaTime)) EntryControl()->EntryDurationUpdate();
  }
  UnitBaseInfo::Update();
  ChooseTarget();
}

void UnitMonsterInfo::ChooseTarget() {
  auto monster = this->monster();
  auto battle = BattleLogicManager::Instance();
  auto target = monster->CurrentAttractionPlayer();
  if (!target) return battle->SelectPlayer(monster);
  // A fallen hero is given up only while another still stands; once all have fallen the target is
  // kept.
  if (!target->m_EntityGo || (Heroes::IsFallen(target) && !Heroes::HaveAllFallen())) {
    monster->SetCurrentAttractionPlayer(nullptr);
    return battle->SetTarget(monster);
  }
  // Both clocks also run while a friend just follows, so its first frame in a fight may switch
  // target at once.
  currentPastSwitchTargetTime_ += Time::deltaTime;
  declineTime_ += Time::deltaTime;

  if (Kyv2NewCamp == Data::Camp::CampFRIENDLY) {  // follows a hero, and fights others
    if (!monster->IsFight()) {
      const Handle<EntityBase> leader = Heroes::LeaderOf(*monster);
      if (target != leader) monster->SetCurrentAttractionPlayer(leader);
      return;
    }
    if (target.As<EntityPlayerBase>() && CampOf(*target) == Kyv2NewCamp) {
      monster->SetCurrentAttractionPlayer(nullptr);
      return battle->SetTarget(monster);
    }
  }
  if (currentPastSwitchTargetTime_ >= switchTargetDuration_) {
    battle->SetTarget(monster);
    currentPastSwitchTargetTime_ = 0;
  }
  // Attraction fades about once a second, by the time really passed: frames of 0.4 seconds add up
  // to 1.2 before it is handed on. DeclineThreat gets 20 each round, whatever the time.
  if (declineTime_ < 1) return;
  for (auto& entry : monster->attractionPlayers) {
    entry.value.Decline(declineTime_);
    entry.value.DeclineThreat(20);
  }
  declineTime_ = 0;
}
