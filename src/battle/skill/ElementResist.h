#pragma once
#include <memory>

#include "Forward.h"
#include "data/TableEnums.h"
#include "lang/Lang.h"
#include "net/StoreRecords.h"

class EntityBase;

enum class BELONGS_TYPE : int32 { ROLE, MONSTER, BOSS };

// The load of one element that a fighter has taken. Any load gives it the element's normal state; a full one the
// abnormal state, which lasts until the load has drained.
class ElementResist final : public Object {
 public:
  // The attacker's strength chooses what the states do.
  ElementResist(ELEMENT_RESIST_TYPE type, int32 elementValue) : ERType(type), elementValue_(elementValue) {}
  void Init(float maxER, Handle<EntityBase> entity, BELONGS_TYPE belongs);

  const ELEMENT_RESIST_TYPE ERType;
  ELEMENT_RESIST_STATUS ERStatus{};
  Action<float, float> OnERChange;  // load and maximum, for the bar that shows it
  EntryAdd exTime;                  // affixes make its states longer
  Handle<EntityBase> Owner() const { return entity_; }
  BELONGS_TYPE Belongs() const { return belongs_; }
  float MaxER() const { return maxER_; }
  float CurER() const { return curER_; }
  void SetERValue(float value);
  void ERRecord(float delta);     // a hit loads it
  void Damping(float deltaTime);  // every frame

 private:
  void UpdateStatus();
  void GiveBuff(Ptr<Data::ExceptResist> state, bool again);
  void ShowEffect() const;

  const int32 elementValue_;
  Ptr<Data::ExceptResist> normalResist_, exceptResist_;
  float normalParam_ = 1, exceptParam_ = 1;
  Handle<EntityBase> entity_;
  BELONGS_TYPE belongs_{};
  float maxER_ = 0, curER_ = 0;
  float recordTime_ = 0;  // s of real time
};

// The four gauges of one fighter, one for each element.
class ElementResistEntity final : public Object {
 public:
  void SetElement_value(int32 burn, int32 poison, int32 electrified, int32 frost);  // the attacker's strengths
  Ptr<ElementResist> IceResist() { return Gauge(ELEMENT_RESIST_TYPE::ICE); }
  Ptr<ElementResist> FireResist() { return Gauge(ELEMENT_RESIST_TYPE::FIRE); }
  Ptr<ElementResist> PoisonResist() { return Gauge(ELEMENT_RESIST_TYPE::POISON); }
  Ptr<ElementResist> ElectricResist() { return Gauge(ELEMENT_RESIST_TYPE::ELECTRIC); }
  void ERRecord(ELEMENT_RESIST_TYPE type, int32 value) { Gauge(type)->ERRecord(static_cast<float>(value)); }
  void CleanEPR(int32 type);  // 0: all
  // In a battle between members only the host loads them, and tells the others how far: a byte for each.
  int32 Loads();
  void TakeLoads(int32 loads);
  void AddDampingTime(const EntryAdd& time);
  void Damping(float deltaTime);

 private:
  Ptr<ElementResist> Gauge(ELEMENT_RESIST_TYPE type);

  std::array<int32, 4> elementValues_{};  // ice, fire, poison, electric
  std::array<std::unique_ptr<ElementResist>, 4> gauges_;
};
