// What buffs do to a fighter, and how that is undone.
#include "battle/StateEventType.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmissionGroup.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/skill/buffs/MechanismBuffItemCtrl.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/common/Draws.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_monster_mechanism_buff.pb.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"

using enum StateEventType;

// Does and undoes a row's kinds for one item, as a short-lived view made anew for each run.
// ForKinds walks the row, puts the kind's part into value and hands over its table entry, whose
// functions then act on the unit. The members are set up in the order they stand in, so item has
// to come first, and the entity must exist, as unit is taken from it.
struct BuffKinds {
  BuffItemCtrl& item;
  Handle<EntityBase> entity = item._entity;
  UnitBaseInfo& unit = *entity->GetUnitInfo();
  Handle<EntityPlayerMain> hero = entity.As<EntityPlayerMain>();
  Handle<EntityMonsterNormal> monster = entity.As<EntityMonsterNormal>();
  std::string value = "";  // the kind's part of the row

  struct Kind {
    int32 number;  // a row's hurt_type; one without a function has no row here
    void (BuffKinds::*execute)();
    // Also tells which kinds do the same: GoesOn compares it, so Slow and Hasten, which share
    // EndSpeed, stand in for each other. Where kinds share an undo and one has a goOn, the others
    // need one too, as it is called without a check.
    void (BuffKinds::*undo)();
    // What another buff that does the same does when this one ends, in place of the undoing. Absent: each undoes its
    // own.
    void (BuffKinds::*goOn)() = nullptr;
  };
  static const Kind kKinds[];
  template <class F>
  void ForKinds(F&& run);
  bool GoesOn(const Kind& ended);

  int32 Int() const { return Ex::ParseInt(value); }
  float Number() const { return Ex::ParseFloat(value); }
  float Share() const { return Number() / 100; }

  // As an undo it leaves a lasting result alone; as a goOn it leaves on what is already on.
  void Nothing() {}
  template <float UnitBaseInfo::*Field>
  void SetShare() {
    unit.*Field = Share();
  }
  template <float UnitBaseInfo::*Field>
  void ClearShare() {
    unit.*Field = 0;
  }
  template <bool UnitBaseInfo::*Field, bool on>
  void Switch() {
    unit.*Field = on;
  }

  // ---- Speed
  Handle<AnimCtrl> Animation() const {
    if (hero) return hero->m_ActorCtrl->m_AnimCtrl;
    return monster ? monster->m_ActorCtrl->m_AnimCtrl : nullptr;
  }
  Handle<AdditiveMove> Moves() const {
    if (hero) return hero->m_ActorCtrl->additiveMove;
    return monster ? monster->m_ActorCtrl->additiveMove : nullptr;
  }
  void TellSpeed() const {
    if (auto animation = Animation()) animation->BuffSpeedChanged();
  }
  // Replaces the scale and doesn't add to it, so with several buffs the last one executed counts.
  // A value of "30" makes -0.3 when slowing and 0.3 when hastening.
  void SetSpeed(float scale) {
    unit.AttackSpeedScale = unit.MoveSpeedScale = scale;
    TellSpeed();
  }
  void Slow() { SetSpeed(-Share()); }
  void Hasten() { SetSpeed(Share()); }
  void EndSpeed() { SetSpeed(0); }
  void RunFaster() {
    // A field apart from those of Slow and Hasten, so EndSpeed leaves it alone.
    unit.MoveSpeedScale2 = Share();
    TellSpeed();
  }
  void EndRunFaster() {
    unit.MoveSpeedScale2 = 0;
    TellSpeed();
  }

  void Push() {
    const auto way = Split(value, ',');  // speed, angle, stop at walls
    if (way.size() < 3) Give("MOVING_AREA params must have speed,offsetangle,ischeckforwardmove error " + value);
    if (auto moves = Moves())
      moves->StartMove(Ex::ParseFloat(way[0]), Ex::ParseFloat(way[1]), Ex::ParseInt(way[2]) == 1, false, 0);
  }
  void EndPush() {
    if (auto moves = Moves()) moves->EndMove();
  }

  // ---- Out of the fight
  void Stun() {
    if (!unit.IsDie) entity->SendEvent(FSM_EVENT_FAINT);
  }
  void EndStun() { entity->SendEvent(FSM_EVENT_FAINT_FINISH); }
  void Freeze() {
    if (unit.IsDie) return;
    entity->SendEvent(FSM_EVENT_FROZEN);
    entity->isFrozen = true;
    if (monster) {
      Animation()->SetFrozenSpeed(0);
      unit.buffRotateSpeed = 0;
    }
    if (hero && hero->CurrentMotionState == MotionState::HIT) hero->ExitHurtStatus(0);
    // Pauses a push and doesn't end it, so that Thaw can let it go on.
    if (auto moves = Moves()) moves->isPause = true;
  }
  // Doesn't ask whether the fighter lives: Die ends the buffs of a dead one through here too, and
  // a monster's animation would otherwise stay stopped. The flag is cleared before the event, so
  // its handlers find the fighter no longer frozen.
  void Thaw() {
    entity->isFrozen = false;
    entity->SendEvent(FSM_EVENT_FROZEN_FINISH);
    if (monster) {
      Animation()->SetFrozenSpeed(1);
      unit.buffRotateSpeed = 1;
    }
    if (auto moves = Moves()) moves->isPause = false;
  }

  // ---- Health
  void LoseHealth() { entity->HurtPercent(Share()); }
  void Heal() {
    // "20" of 500 is 100 points; at 450 health the clamp stops at 500. A negative value takes
    // health, down to 0.
    const int32 points = ToInt(Share() * static_cast<float>(unit.HpMax()));
    unit.SetHp(std::clamp(unit.Hp() + points, 0, unit.HpMax()));
  }
  void Wound() {
    auto hurt = DataManager::Instance()->GetSkillHurt(Int(), 1);
    const auto from = item.bufController->enemy;
    if (!hurt || !from) return;  // whoever has given it is gone
    if (hero)
      hero->ProcessNormalHurt(hurt, from, 0);
    else if (monster)
      monster->ProcessNormalHurt(hurt, from, 0);
  }
  void Shield() {
    // In 64 bits, as the product comes before the division: 50,000,000 times 50 is past what int32
    // holds, while the result of 25,000,000 fits.
    const auto points = static_cast<int32>(int64{unit.HpMax()} * Int() / 100);
    const int32 id = item.currentBuffer->id();
    auto mechanism = DataManager::Instance()->GetMechanismBufferByID(id);
    const int32 element = mechanism ? mechanism->counter_bufftype() : item.currentBuffer->magic_type();
    unit.SetShieldCountAndValue(points, static_cast<ELEMENT_RESIST_TYPE>(element));
    if (auto shield = dynamic_cast<MechanismBuffItemCtrl*>(&item)) shield->SetMaxValue(static_cast<float>(points));
  }
  void EndShield() { unit.SetShieldCountAndValue(0, ELEMENT_RESIST_TYPE::NONE); }

  // ---- Attributes
  void Weaken() { unit.atkWeakPercent = -Share(); }
  void ScaleProperties() { unit.SetPropertyScale(Share()); }
  void EndScaleProperties() { unit.SetPropertyScale(0); }
  int32 DrawRadio(const char* log) const {
    const auto parts = Split(value, ',');  // chance, amount
    // "30,15" gives 15 if the draw with 30 succeeds and 0 if not; a value without exactly two
    // parts gives 0 too.
    if (parts.size() != 2 || !CommonUtil::IsRadomTrue(Ex::ParseInt(parts[0]))) return 0;
    Logger::Log(LoggerChannel::FIGHTING_CHANNEL, log, parts[1]);
    return Ex::ParseInt(parts[1]);
  }
  // Notes the amount in the item as well as in the unit's sum. Draws of 15, 0 and 15 leave 30 in
  // the item, and the end takes just these 30 off again, whatever other buffs have added.
  static void Add(int32& field, int32& added, int32 amount) {
    field += amount;
    added += amount;
  }
  void AddCrit() { Add(unit.BuffRadio, item.BuffRadio, DrawRadio("buffRadio +")); }
  void EndCrit() { unit.BuffRadio -= std::exchange(item.BuffRadio, 0); }
  void AddEnemyCrit() { Add(unit.EnermyBuffRadio, item.EnermyBuffRadio, DrawRadio("EnermyBuffRadio +")); }
  void EndEnemyCrit() { unit.EnermyBuffRadio -= std::exchange(item.EnermyBuffRadio, 0); }
  void AddSteel() { Add(unit.steelAddBuff, item.SteelAdd, Int()); }
  void EndSteel() { unit.steelAddBuff -= std::exchange(item.SteelAdd, 0); }
  void LimitHurt() { unit.MaxHurtReduce = Number(); }
  // The state without this buff is 100 here, not 0 as with the shares.
  void EndLimitHurt() { unit.MaxHurtReduce = 100; }
  void Electrify() {
    unit.isElectrified = true;
    unit.ElectriHurtID = Int();
  }
  void AvoidFight() { entity->NOFightHurt = true; }
  void EndAvoidFight() { entity->NOFightHurt = false; }
  // Its undo is Nothing, so the end of the buff doesn't take the entry back.
  void GiveEntry() { BattleLogicManager::Instance()->AddEntry(entity, Int(), false); }

  // ---- Gauges
  void DeductToughness() { unit.ToughLogic()->DeductToughness(Number()); }
  void DeductEndurance() {
    // The gauge may be of either class, each with its own arguments; with one of neither, nothing
    // happens.
    if (auto gauge = dynamic_cast<EnduranceSystem*>(unit.EnduranceLogic().Get()))
      gauge->DeductEndurance(Number(), false);
    else if (auto ofBoss = dynamic_cast<EnduranceSystem4Boss*>(unit.EnduranceLogic().Get()))
      ofBoss->DeductEndurance(Number(), 0);
  }
  void DeductEnergy() {
    if (hero) unit.EnergyLogic()->UseEnergy(Number());
  }
  void SetRecovery(float share) {
    if (auto gauge = dynamic_cast<EnduranceSystem*>(unit.EnduranceLogic().Get())) gauge->spRecoverSpd = share;
  }
  void SpeedRecovery() { SetRecovery(Share()); }
  void EndSpeedRecovery() { SetRecovery(0); }
  void GrantBreaks() {
    const auto parts = Split(value, ',');  // how many, animation
    if (parts.size() < 2) return;
    unit.BreakLogic()->BuffBeBrokenNum = Ex::ParseInt(parts[0]);
    unit.BreakLogic()->SetBeBrokenAnimName(parts[1]);
  }
  void EndGrantBreaks() { unit.BreakLogic()->BuffBeBrokenNum = 0; }

  // ---- Projectiles: at the fighter, or its own
  void Launch() {
    const bool isHarmful = item.currentBuffer->buff_type() == 0;
    // A harmful buff fires from the enemy at the fighter, a good one from the fighter with no
    // target given.
    const auto from = isHarmful ? item.bufController->enemy : entity;
    if (!from) return;  // whoever has given it is gone
    for (auto& name : Split(value, ','))
      if (auto group = EmissionManager::Instance()->PlayEmissionGroupByBuff(from, isHarmful ? entity : nullptr, name))
        item._buffemission.push_back(group);
  }
  void EndLaunch() { item.ClearBuffEmission(); }
};

using K = BuffKinds;
using U = UnitBaseInfo;
// Numbers without an entry, such as 20 and 24, are skipped by ForKinds. A goOn that repeats
// execute puts the other buff's value in place; Nothing serves where the state just stays. Kinds
// 7, 8 and 17 need none, as the item takes back its own sum.
const BuffKinds::Kind BuffKinds::kKinds[] = {
    {1, &K::Slow, &K::EndSpeed, &K::Slow},
    {2, &K::LoseHealth, &K::Nothing},
    {3, &K::Weaken, &K::ClearShare<&U::atkWeakPercent>, &K::Weaken},
    {4, &K::Stun, &K::EndStun, &K::Nothing},
    {5, &K::Hasten, &K::EndSpeed, &K::Hasten},
    {6, &K::ScaleProperties, &K::EndScaleProperties, &K::ScaleProperties},
    {7, &K::AddCrit, &K::EndCrit},
    {8, &K::AddEnemyCrit, &K::EndEnemyCrit},
    {9, &K::Switch<&U::BuffInvincible, true>, &K::Switch<&U::BuffInvincible, false>, &K::Nothing},
    {10, &K::RunFaster, &K::EndRunFaster, &K::RunFaster},
    {11, &K::SetShare<&U::NormalAtkPercent>, &K::ClearShare<&U::NormalAtkPercent>, &K::SetShare<&U::NormalAtkPercent>},
    {12, &K::SetShare<&U::HPRecoverPercent>, &K::ClearShare<&U::HPRecoverPercent>, &K::SetShare<&U::HPRecoverPercent>},
    {13, &K::SetShare<&U::MagicAtkPercent>, &K::ClearShare<&U::MagicAtkPercent>, &K::SetShare<&U::MagicAtkPercent>},
    {14, &K::Heal, &K::Nothing},
    {15, &K::Push, &K::EndPush},
    {16, &K::Freeze, &K::Thaw, &K::Nothing},
    {17, &K::AddSteel, &K::EndSteel},
    {18, &K::LimitHurt, &K::EndLimitHurt, &K::LimitHurt},
    {19, &K::Switch<&U::RollCombo, true>, &K::Switch<&U::RollCombo, false>, &K::Nothing},
    {21, &K::DeductToughness, &K::Nothing},
    {22, &K::DeductEndurance, &K::Nothing},
    {23, &K::DeductEnergy, &K::Nothing},
    {25, &K::Electrify, &K::Switch<&U::isElectrified, false>, &K::Electrify},
    {26, &K::Wound, &K::Nothing},
    {27, &K::SetShare<&U::beHurtPer>, &K::ClearShare<&U::beHurtPer>, &K::SetShare<&U::beHurtPer>},
    {28, &K::Launch, &K::EndLaunch},
    {29, &K::SpeedRecovery, &K::EndSpeedRecovery, &K::SpeedRecovery},
    {30, &K::AvoidFight, &K::EndAvoidFight, &K::Nothing},
    {31, &K::GiveEntry, &K::Nothing},
    {32, &K::GrantBreaks, &K::EndGrantBreaks, &K::Nothing},
    {33, &K::Shield, &K::EndShield},
};

template <class F>
void BuffKinds::ForKinds(F&& run) {
  const auto buff = item.currentBuffer;
  // The lists run side by side: "1;3" with "30;20" slows by 30 and weakens by 20. An unknown kind
  // still uses up its place, so the rest stay matched, and a missing value is empty.
  const auto kinds = Split(buff->hurt_type(), ';'), values = Split(buff->value(), ';');
  for (size_t i = 0; i < kinds.size(); i++) {
    const auto* kind = std::ranges::find(kKinds, Ex::ParseInt(kinds[i]), &Kind::number);
    if (kind == std::end(kKinds)) continue;
    value = i < values.size() ? values[i] : "";
    run(*kind);
    // Compares with the row it began with, so that the rest of a row doesn't act after it has been
    // undone.
    if (item.currentBuffer != buff) return;  // it has ended of that
  }
}

// Another buff may do the same, with a value of its own.
bool BuffKinds::GoesOn(const Kind& ended) {
  bool goesOn = false;
  if (!ended.goOn) return false;
  for (auto& [id, other] : item.bufController->Items()) {
    // One that hasn't executed yet has nothing to go on with; its own first execution follows in
    // its update.
    if (!other || other.Get() == &item || !other->IsStartingBuffer() || other->_excuteTimes == 0) continue;
    BuffKinds kinds{*other};
    kinds.ForKinds([&](auto& kind) {
      // The goOn runs on the other item, with that one's value: when a Slow of 30 ends beside one
      // of 20, the scale becomes -0.2 and the undo is left out. With several others, the last in
      // the map counts.
      if (kind.undo != ended.undo) return;
      (kinds.*kind.goOn)();
      goesOn = true;
    });
  }
  return goesOn;
}

bool BuffItemCtrl::IsKind(int32 number) {
  return std::ranges::find(BuffKinds::kKinds, number, &BuffKinds::Kind::number) != std::end(BuffKinds::kKinds);
}

void BuffItemCtrl::Execute() {
  // Counted first, so that an execution that breaks off isn't taken for a missing first one in the
  // next frame, and a restart within it keeps its 0.
  _excuteTimes++;
  Guard("a buff", [this] {
    BuffKinds kinds{*this};
    kinds.ForKinds([&](auto& kind) { (kinds.*kind.execute)(); });
  });
}
void BuffItemCtrl::Undo() {
  BuffKinds kinds{*this};
  kinds.ForKinds([&](auto& kind) {
    // Each kind gets a Guard of its own here, where Execute has one around the whole row.
    Guard("the end of a buff", [&] {
      if (!kinds.GoesOn(kind)) (kinds.*kind.undo)();
    });
  });
}
