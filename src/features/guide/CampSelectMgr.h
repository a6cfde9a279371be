#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "engine/scene/Maths.h"

class CampSelectPoint;
class Light;
class VolumetricFog;

// Leads the hero through his choice of a camp: the scene darkens, he walks to the camp's circle and joins, the other
// camps sink and it is light again.
class CampSelectMgr {
 public:
  static Ptr<CampSelectMgr> Instance() { return Singleton<CampSelectMgr>::Instance(); }
  static std::string RoleCampKey();  // of the preference that keeps his choice

  void Init(Handle<Light> mainLight, int32 viewScale, int32 selectTime);  // s
  Handle<SceneObject> GetCampPointPos(int32 camp);                        // its building
  void OnCampSelected(int32 camp);
  float SelectTime = 3;  // s

 private:
  Handle<CampSelectPoint> PointOf(int32 camp) const;
  void OnSucceed();
  void OnWalkEnded();
  void ChangeView();
  void EndChange();
  void Lighten(float share) const;  // 1: as it was before

  Handle<Light> sceneMainLight, maskLight;  // the second shines on the hero alone
  float normalLightValue = 1, maskLightValue = 1;
  Handle<VolumetricFog> volumetricFog;
  float volumetricFogAlpha = 0.5f;
  Color fogColor{0, 0, 0, 0};
  Handle<SceneObject> goViewMask, fog_;
  std::vector<Handle<CampSelectPoint>> listCampPoint;
  Handle<CampSelectPoint> selectCampPoint;
  int32 changeTimes = 0, changedTimes = 0;  // steps of the change, and those done
};
