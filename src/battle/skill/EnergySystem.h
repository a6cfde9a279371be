#pragma once
#include "Forward.h"
#include "lang/Lang.h"

class EntityMonsterNormal;
class EntityPlayerMain;
class UnitBaseInfo;
struct EntryAdd;

// The energy of a hero. Enough of it lets the hero transform, which uses it up, and pays for the final skill.
class EnergySystem final : public Object {
 public:
  enum class STATUS { DEFAULT, NORMAL, BS, FINAL };

  explicit EnergySystem(UnitBaseInfo& unit);
  ~EnergySystem() override;

  Action<> onEnergyEnough2BSCallback;         // could transform
  Action<int32> onEnergyZeroCallback;         // the transformation is over; status to go back to
  Action<bool> onEnergyChange4FinalCallback;  // can the final skill be used?
  Action<int32> onEnergyZero4FinalCallback;   // the final skill is over; its status

  // Starts with what affixes give. Callbacks that are to hear of it are there before.
  void Init(int32 maxEnergy, Ptr<Data::RoleBSstate> bsStatus, const EntryAdd& baseEnergy);

  float MaxEnergy = 0;
  float CurEnergy() const { return curEnergy_; }
  void SetCurEnergy(float energy);
  float GetEnergyPer() const { return MaxEnergy == 0 ? 0 : curEnergy_ / MaxEnergy; }
  bool IsEnergyEnough(float need) const { return need <= 0 || curEnergy_ > 0; }
  bool AllowEnterBS() const;
  bool AllowDoFinal() const { return curFinalCD_ <= 0 && curEnergy_ >= static_cast<float>(finalCost_); }
  void UseEnergy(float energy) { SetCurEnergy(curEnergy_ - energy); }
  void AddEnergy(float energy);  // below 1: a share of the maximum
  void SetEnergy(float share) { SetCurEnergy(MaxEnergy * share); }
  void SetCurEnergyMax() { curEnergy_ = static_cast<float>(finalCost_ + 10); }  // the final skill, for the tutorial

  STATUS curStatus() const { return curStatus_; }
  void SetStatus(STATUS status);
  void TriggerStatus(bool isBS) {
    if (isBS) SetStatus(STATUS::BS);
  }
  void TriggerFinalStatus(bool isFinal) {
    if (isFinal) SetStatus(STATUS::FINAL);
  }
  void TriggerEnergyZeroCallback();
  void TriggerEnergyFinalEndCallback(Handle<EntityPlayerMain> player);
  void TriggerEnergyFinalEndCallback(Handle<EntityMonsterNormal> monster);

 private:
  UnitBaseInfo& unit_;  // whose it is

  void StartDrain(void (EnergySystem::*drain)(float));
  void StopDrain();
  void DrainInBS(float deltaTime);
  void DrainForFinal(float deltaTime);
  void CoolDown(float deltaTime);
  bool EndFinal();

  float curEnergy_ = 0;
  STATUS curStatus_ = STATUS::DEFAULT, lastStatus_ = STATUS::DEFAULT;
  Ptr<Data::RoleBSstate> bsStatus_;
  int32 finalCost_ = 1000;
  float maxFinalCD_ = 0, curFinalCD_ = 0;  // s
  float reduceTime_ = 0;                   // s that the final skill still drains
  float hasCostEnergy_ = 0;
  bool allowZeroCallback_ = false, allowFinalCallback_ = false;
  std::string energyTimer_, finalCDTimer_;
};
