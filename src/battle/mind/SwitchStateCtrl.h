#pragma once
#include "Forward.h"
#include "lang/Lang.h"

class EntityBase;

// Weapon states of one who fights like a hero without being one.
class SwitchStateCtrl {
 public:
  void Init(Handle<EntityBase> entity, int32 roleJob, int32 jobSign) { NOT_BUILT; }
  void SwitchState(int32 status) { NOT_BUILT; }
  void InitWeaponFashion() { NOT_SHOWN; }
  Ptr<Data::DataPVPFunction> GetPVPFunctionState(int32 breakState) { NOT_BUILT; }
};
