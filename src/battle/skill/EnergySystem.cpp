/*
 * Keeps a hero's energy and runs the transformation and the final skill that spend it. SetStatus
 * starts a drain on the shared EnduranceTimer, and each of its steps goes through SetCurEnergy,
 * which limits the value and tells the callbacks. When a drain is through, a flag is armed; the
 * matching Trigger method consumes it, changes the status and reports the end, so an end is
 * reported once.
 */
#include "battle/skill/EnergySystem.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/mind/SwitchStateCtrl.h"
#include "battle/skill/EnduranceTimer.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/data_role_BSstate.pb.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

static constexpr float kFinalDrainTime = 0.5f;  // s

EnergySystem::EnergySystem(UnitBaseInfo& unit) : unit_(unit) {
  static int32 count = 0;
  const std::string number = std::to_string(count++);
  // Timers are removed by name from a shared instance, so every gauge needs names of its own or it
  // would stop another's.
  energyTimer_ = "EnergyTimer" + number;
  finalCDTimer_ = "FinalCDTimer" + number;
}
EnergySystem::~EnergySystem() = default;

void EnergySystem::Init(int32 maxEnergy, Ptr<Data::RoleBSstate> bsStatus, const EntryAdd& baseEnergy) {
  bsStatus_ = bsStatus;
  MaxEnergy = static_cast<float>(maxEnergy);
  // From milliseconds: 5000 becomes 5 s.
  maxFinalCD_ = static_cast<float>(bsStatus->energy_cd()) / 1000;
  finalCost_ = bsStatus->energy_cost();
  // Needs bsStatus_ and MaxEnergy from above. A maximum of 1000 with 0.1 and 50 starts at 150.
  SetCurEnergy(baseEnergy.percentAdd * MaxEnergy + static_cast<float>(baseEnergy.fixAdd));
  allowZeroCallback_ = allowFinalCallback_ = false;
}

void EnergySystem::SetCurEnergy(float energy) {
  // Arms on the fall from above zero, so costs at an empty gauge don't arm it again.
  if (energy <= 0 && curEnergy_ > 0) {
    if (curStatus_ == STATUS::BS) allowZeroCallback_ = true;
    if (curStatus_ == STATUS::FINAL) allowFinalCallback_ = true;
  }
  curEnergy_ = std::max(std::min(energy, MaxEnergy), 0.0f);
  // Called on every change while there is enough, not just when the threshold is crossed.
  if (AllowEnterBS() && (curStatus_ == STATUS::NORMAL || curStatus_ == STATUS::DEFAULT)) onEnergyEnough2BSCallback();
  onEnergyChange4FinalCallback(AllowDoFinal());
}

bool EnergySystem::AllowEnterBS() const { return bsStatus_ && curEnergy_ >= bsStatus_->energy_condition() * MaxEnergy; }

void EnergySystem::AddEnergy(float energy) {
  if (energy > 0) {
    // With a maximum of 1000, 0.2 becomes 200, and a gain of 0.1 and 5 makes that 225. Exactly 1
    // is already a point; losses skip both steps.
    if (energy < 1) energy *= MaxEnergy;
    const EntryAdd& gain = unit_.EntryControl()->EnergyGetAdd;
    energy = energy * (1 + gain.percentAdd) + static_cast<float>(gain.fixAdd);
  }
  SetCurEnergy(std::min(MaxEnergy, curEnergy_ + energy));
}

// ---- Transformation and final skill

void EnergySystem::SetStatus(STATUS status) {
  if (status == curStatus_) return;
  lastStatus_ = std::exchange(curStatus_, status);
  if (status == STATUS::BS) {
    allowZeroCallback_ = false;
    // SetCurEnergy arms the end only on a fall from above zero. The tiniest positive value lets an
    // empty gauge make that fall with its first drain.
    if (curEnergy_ <= 0) curEnergy_ = std::numeric_limits<float>::min();  // it drains, too
    StartDrain(&EnergySystem::DrainInBS);
  } else if (status == STATUS::FINAL) {
    allowFinalCallback_ = false;
    reduceTime_ = kFinalDrainTime;
    hasCostEnergy_ = 0;
    StartDrain(&EnergySystem::DrainForFinal);
    // The cooldown starts with the skill, not at its end, and has its own timer, so StopDrain
    // leaves it running.
    curFinalCD_ = maxFinalCD_;
    EnduranceTimer::Instance()->StartTimer(0, 0, std::numeric_limits<int32>::max(), On<&EnergySystem::CoolDown>(this),
                                           nullptr, true, finalCDTimer_);
  } else if (lastStatus_ == STATUS::BS || lastStatus_ == STATUS::FINAL) {
    StopDrain();
    allowZeroCallback_ = allowFinalCallback_ = false;
  }
}

void EnergySystem::StartDrain(void (EnergySystem::*drain)(float)) {
  StopDrain();
  EnduranceTimer::Instance()->StartTimer(
      0, 0, std::numeric_limits<int32>::max(),
      Action<float>(this, [this, drain](float deltaTime) { (this->*drain)(deltaTime); }), nullptr, true, energyTimer_);
}

void EnergySystem::StopDrain() { EnduranceTimer::Instance()->RemoveTimer(energyTimer_); }

void EnergySystem::DrainInBS(float deltaTime) {
  if (unit_.IsDie) return;  // who is raised goes on in it
  // energy_reduce counts per second: 50 over a frame of 0.02 s costs 1.
  UseEnergy(static_cast<float>(bsStatus_->energy_reduce()) * deltaTime);
  if (curEnergy_ > 0) return;
  StopDrain();
  TriggerEnergyZeroCallback();
}

void EnergySystem::TriggerEnergyZeroCallback() {
  if (!std::exchange(allowZeroCallback_, false)) return;
  // Before the callback, which thus finds the status already changed.
  SetStatus(STATUS::NORMAL);
  onEnergyZeroCallback(bsStatus_->returnstatusid());
}

// Spreads the cost over the time, to the point.
void EnergySystem::DrainForFinal(float deltaTime) {
  if (reduceTime_ <= 0) return;
  const auto cost = static_cast<float>(finalCost_);
  float step = deltaTime / kFinalDrainTime * cost;
  reduceTime_ -= deltaTime;
  // The last step pays the rest. A cost of 100 with frames of 0.2 s takes 40, 40 and then 20,
  // where a plain step would take 40 again.
  if (reduceTime_ <= 0 || hasCostEnergy_ + step > cost) step = cost - hasCostEnergy_;
  hasCostEnergy_ += step;
  if (reduceTime_ <= 0) {
    reduceTime_ = 0;
    StopDrain();
    // SetCurEnergy arms this only at zero; with energy left over, the skill could not end without
    // this line.
    allowFinalCallback_ = true;
    return SetCurEnergy(std::round((curEnergy_ - step) * 100) / 100);  // many small steps: half of it is enough again
  }
  UseEnergy(step);
}

void EnergySystem::CoolDown(float deltaTime) {
  curFinalCD_ = std::max(curFinalCD_ - deltaTime, 0.0f);
  if (curFinalCD_ > 0) return;
  EnduranceTimer::Instance()->RemoveTimer(finalCDTimer_);
  // Energy may stand still when the cooldown ends, so the news has to come from here.
  onEnergyChange4FinalCallback(AllowDoFinal());
}

bool EnergySystem::EndFinal() {
  if (!std::exchange(allowFinalCallback_, false)) return false;
  // Back to the status before the skill. If that was BS, SetStatus starts its drain anew.
  SetStatus(lastStatus_);
  return true;
}

void EnergySystem::TriggerEnergyFinalEndCallback(Handle<EntityPlayerMain> player) {
  if (!EndFinal()) return;
  onEnergyZero4FinalCallback(bsStatus_->finalstatusid());
  player->roleInfo->EntryControl()->OnTriggerFinialSkill();
  // The panel shows the main player, so the skills of others leave it alone.
  if (player != AppGlobal::m_MainPlayer) return;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->EndFinalSkill();
}

void EnergySystem::TriggerEnergyFinalEndCallback(Handle<EntityMonsterNormal> monster) {
  if (EndFinal()) monster->StateCtrl().SwitchState(1);
}
