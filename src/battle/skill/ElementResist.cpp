/*
 * Builds up a load for each element on a fighter and turns it into buffs. ERRecord adds to the
 * load, and SetERValue passes it through UpdateStatus, which moves ERStatus from NONE over NORMAL
 * to EXCEPT; the table rows of the last two name the buffs. Damping lowers the load again, and
 * EXCEPT ends only at zero. ElementResistEntity owns the four gauges, makes each one when it is
 * first asked for, and packs them into one number with Loads, which TakeLoads reads back.
 */
#include "battle/skill/ElementResist.h"

#include "app/AppGlobal.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_except_resist.pb.h"
#include "features/guide/Lesson.h"
#include "fx/EffectManager.h"
#include "player/ActorCtrl.h"

namespace {

constexpr float kDampingInterval = 2;  // s without a hit until the load falls

struct Params {
  GlobalType normal, except;
};
// Init picks the row by the number of BELONGS_TYPE, so the rows must keep the order of that enum.
constexpr Params kParams[] = {{GlobalType::NORMAL_PARAM_ROLE, GlobalType::EXCEPT_PARAM_ROLE},
                              {GlobalType::NORMAL_PARAM_MONSTER, GlobalType::EXCEPT_PARAM_MONSTER},
                              {GlobalType::NORMAL_PARAM_BOSS, GlobalType::EXCEPT_PARAM_BOSS}};

float GlobalFactor(GlobalType type) { return Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(type, "1")); }

Handle<BuffController> BuffsOf(Handle<EntityBase> entity) {
  if (auto hero = entity.As<EntityPlayerBase>()) return hero->m_ActorCtrl->buffController;
  if (auto monster = entity.As<EnitiyMonsterBase>()) return monster->m_ActorCtrl->buffController;
  return nullptr;
}

float Param(Ptr<Data::ExceptResist> state) { return state ? static_cast<float>(state->param()) : 0; }

}  // namespace

void ElementResist::Init(float maxER, Handle<EntityBase> entity, BELONGS_TYPE belongs) {
  maxER_ = maxER;
  entity_ = entity;
  belongs_ = belongs;
  normalParam_ = GlobalFactor(kParams[static_cast<size_t>(belongs)].normal);
  exceptParam_ = GlobalFactor(kParams[static_cast<size_t>(belongs)].except);
  ERStatus = ELEMENT_RESIST_STATUS::NONE;
  // The status is already NONE here, so emptying the gauge reports no status change to the entry
  // control.
  SetERValue(0);
  exTime = {};
}

void ElementResist::SetERValue(float value) {
  if (value == curER_) return;
  curER_ = value;
  // This comes before the report because it limits the value: with a maximum of 100, a load of 120
  // is reported as 100.
  UpdateStatus();
  OnERChange(curER_, maxER_);
}

void ElementResist::UpdateStatus() {
  auto affixes = [this] { return entity_->GetUnitInfo()->EntryControl(); };
  if (curER_ <= 0) {
    curER_ = 0;
    if (ERStatus != ELEMENT_RESIST_STATUS::NONE) affixes()->OnStatusChangeUpdate();
    ERStatus = ELEMENT_RESIST_STATUS::NONE;
    return;
  }
  if (ERStatus == ELEMENT_RESIST_STATUS::NONE) {
    ERStatus = ELEMENT_RESIST_STATUS::NORMAL;
    affixes()->OnStatusChangeUpdate();
  }
  // Not an alternative to the step above: a single hit that fills an empty gauge passes through
  // NORMAL to EXCEPT in one call and reports both changes.
  if (ERStatus == ELEMENT_RESIST_STATUS::NORMAL && curER_ >= maxER_) {
    curER_ = maxER_;
    ERStatus = ELEMENT_RESIST_STATUS::EXCEPT;
    affixes()->OnStatusExplosionUpdate();
    affixes()->OnStatusChangeUpdate();
  }
}

void ElementResist::ERRecord(float delta) {
  // A full gauge takes no more load until it has drained to zero.
  if (ERStatus == ELEMENT_RESIST_STATUS::EXCEPT || maxER_ <= 0) return;  // without a maximum it would never drain
  recordTime_ = static_cast<float>(AppGlobal::CurServerTimeTick() / 1e7);
  if (!normalResist_) {
    auto tables = DataManager::Instance();
    normalResist_ = tables->GetExceptResist(ERType, ELEMENT_RESIST_STATUS::NORMAL, elementValue_);
    exceptResist_ = tables->GetExceptResist(ERType, ELEMENT_RESIST_STATUS::EXCEPT, elementValue_);
  }
  SetERValue(curER_ + delta);
  if (ERStatus == ELEMENT_RESIST_STATUS::NORMAL) GiveBuff(normalResist_, true);
  if (entity_ == AppGlobal::m_MainPlayer) Teach(Lesson::Element);
  // SetERValue may have moved the status, so from here on only the hit that filled the gauge
  // counts. The NORMAL buff is reset before the EXCEPT one is given.
  if (ERStatus != ELEMENT_RESIST_STATUS::EXCEPT) return;
  if (normalResist_ && normalResist_->buff_id()) entity_->GetUnitInfo()->ResetBuff(normalResist_->buff_id());
  GiveBuff(exceptResist_, false);
  ShowEffect();
}

void ElementResist::GiveBuff(Ptr<Data::ExceptResist> state, bool again) {
  if (!state || !state->buff_id()) return;
  entity_->GetUnitInfo()->SetBuffValueToNeed(state->buff_id(), false);
  auto buffs = BuffsOf(entity_);
  if (!buffs) return;
  // Each further hit in NORMAL restarts the buff; the EXCEPT buff is given once for each filling.
  if (again) buffs->RefleshBuffTime(state->buff_id());
  buffs->SetBuffEntryTime(state->buff_id(), exTime);
}

void ElementResist::ShowEffect() const {
  static constexpr const char* kEffects[] = {"", "effective_Buff_Iceword_eff", "effective_Buff_Fireword_eff",
                                             "effective_Buff_Bioword_eff", "effective_Buff_Thorword_eff"};
  if (!entity_.As<EntityPlayerMain>()) return;
  auto bone = CommonUtil::FindTransform(entity_->m_EntityGo, EntityBase::BIP_POINT, true);
  EffectManager::Instance()->PlayEffectTransform(bone, kEffects[static_cast<size_t>(ERType)], Vector3::zero, 5, true);
}

// A full one drains in a set time. Any other falls by steps once it has been left alone.
void ElementResist::Damping(float deltaTime) {
  constexpr float kSteps = 60;  // in a second
  if (deltaTime <= 0) return;
  if (ERStatus == ELEMENT_RESIST_STATUS::EXCEPT) {
    // The param is in thousandths of a second: 5000 with a factor of 1 gives 5 s, so a maximum of
    // 100 loses 2 in a step of 0.1 s. Without a row the seconds are 0 and the gauge empties at
    // once.
    const float seconds = exceptParam_ * Param(exceptResist_) / 1000;
    SetERValue(curER_ - maxER_ / seconds * deltaTime);
  } else if (ERStatus == ELEMENT_RESIST_STATUS::NORMAL &&
             static_cast<float>(AppGlobal::CurServerTimeTick() / 1e7) >= recordTime_ + kDampingInterval) {
    // With a factor of 0.5 and a param of 1, a step of 0.1 s takes off 3.
    SetERValue(curER_ - normalParam_ * Param(normalResist_) * kSteps * deltaTime);
  }
}

// ---- All four

void ElementResistEntity::SetElement_value(int32 burn, int32 poison, int32 electrified, int32 frost) {
  // Stored in the order in which Gauge counts the elements, not in that of the parameters. A value
  // is handed on only when its gauge is made, so this has to come first.
  elementValues_ = {frost, burn, poison, electrified};
}

// What is none of the first three counts as electric.
Ptr<ElementResist> ElementResistEntity::Gauge(ELEMENT_RESIST_TYPE type) {
  if (type == ELEMENT_RESIST_TYPE::NONE) type = ELEMENT_RESIST_TYPE::ELECTRIC;
  const size_t place = static_cast<size_t>(type) - 1;
  if (!gauges_.at(place)) gauges_[place] = std::make_unique<ElementResist>(type, elementValues_[place]);
  return gauges_[place].get();
}

void ElementResistEntity::CleanEPR(int32 type) {
  for (int32 element = 1; element <= 4; element++)
    if (type == 0 || type == element) Gauge(static_cast<ELEMENT_RESIST_TYPE>(element))->SetERValue(0);
}

void ElementResistEntity::Damping(float deltaTime) {
  for (auto& gauge : gauges_)
    if (gauge) gauge->Damping(deltaTime);
}

static constexpr uint32 kHasHold = 128;  // beside the percent: it has been full, and drains

int32 ElementResistEntity::Loads() {
  uint32 loads = 0;
  for (int32 element = 4; element > 0; element--) {
    auto gauge = Gauge(static_cast<ELEMENT_RESIST_TYPE>(element));
    const float share = gauge->MaxER() > 0 ? gauge->CurER() / gauge->MaxER() : 0;
    // One byte for each element, the first in the lowest. Rounding up keeps a small load from
    // becoming 0. A half full first gauge gives 50, a full second one in EXCEPT 99 + 128 = 227;
    // with the others empty that makes 227 * 256 + 50 = 58162.
    loads = loads << 8 | static_cast<uint32>(ToInt(std::ceil(99 * share)));
    if (gauge->ERStatus == ELEMENT_RESIST_STATUS::EXCEPT) loads |= kHasHold;
  }
  return static_cast<int32>(loads);
}

void ElementResistEntity::TakeLoads(int32 loads) {
  // Unsigned, because the hold bit of the fourth element is the sign bit of the number.
  auto rest = static_cast<uint32>(loads);
  for (int32 element = 1; element <= 4; element++, rest >>= 8) {
    auto gauge = Gauge(static_cast<ELEMENT_RESIST_TYPE>(element));
    const bool hasHold = rest & kHasHold, hadHold = gauge->ERStatus == ELEMENT_RESIST_STATUS::EXCEPT;
    // A new hold goes through ERRecord, so that buffs and effect come with it. One that has ended
    // is set to zero first, the only way out of EXCEPT.
    if (hasHold && !hadHold) gauge->ERRecord(gauge->MaxER());
    if (!hasHold && hadHold) gauge->SetERValue(0);
    // At most 99 percent, so the share alone never fills a gauge; only the hold bit does.
    gauge->SetERValue(gauge->MaxER() * static_cast<float>(std::min(rest % kHasHold, 99u)) / 100);
  }
}

void ElementResistEntity::AddDampingTime(const EntryAdd& time) {
  for (int32 element = 1; element <= 4; element++) {
    EntryAdd& longer = Gauge(static_cast<ELEMENT_RESIST_TYPE>(element))->exTime;
    // Adds to what is there: 5 and then 3 make 8, until Init clears it.
    longer = {longer.fixAdd + time.fixAdd, longer.percentAdd + time.percentAdd};
  }
}
