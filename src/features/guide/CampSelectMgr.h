#pragma once
#include "core/Singletons.h"

class Light;

// Leads the hero through his choice of a camp.
class CampSelectMgr {
 public:
  static Ptr<CampSelectMgr> Instance() { return Singleton<CampSelectMgr>::Instance(); }
  Handle<SceneObject> GetCampPointPos(int32 camp) { NOT_BUILT; }                        // its building
  void Init(Handle<Light> mainLight, int32 viewScale, int32 selectTime) { NOT_BUILT; }  // s
};
