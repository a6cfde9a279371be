#pragma once
#include "data/TableEnums.h"
#include "lang/Lang.h"

class EntityBase;
struct EntryAdd;

enum class BELONGS_TYPE : int32 { ROLE, MONSTER, BOSS };

// The load of one element that a fighter has taken.
class ElementResist final : public Object {
 public:
  ELEMENT_RESIST_STATUS ERStatus{};
  void Init(float maxER, Handle<EntityBase> entity, BELONGS_TYPE belongs) { NOT_BUILT; }
  float CurER() const { NOT_BUILT; }
  void SetERValue(float value) { NOT_BUILT; }
};

// All four of them.
class ElementResistEntity final : public Object {
 public:
  void SetElement_value(int32 burn, int32 poison, int32 electrified, int32 frost) { NOT_BUILT; }  // the attacker's
  Ptr<ElementResist> IceResist() { return &ice_; }
  Ptr<ElementResist> FireResist() { return &fire_; }
  Ptr<ElementResist> PoisonResist() { return &poison_; }
  Ptr<ElementResist> ElectricResist() { return &electric_; }
  void ERRecord(ELEMENT_RESIST_TYPE type, int32 value) { NOT_BUILT; }
  void CleanEPR(int32 type) { NOT_BUILT; }  // 0: all
  void AddDampingTime(const EntryAdd& time) { NOT_BUILT; }

 private:
  ElementResist ice_, fire_, poison_, electric_;
};
