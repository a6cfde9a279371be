#pragma once
#include <string_view>
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "lang/Lang.h"

// A piece of fashion that has been loaded. Its objects belong to the model that wears them.
struct FashionTryOnInfo {
  Ptr<Data::FashionInfo> fashionData;          // absent for the usual clothes
  Handle<SceneObject> goPrefab, goPrefab2;     // the second only where a piece consists of two
  Map<int32, Handle<SceneObject>> goModelDic;  // of clothes: a whole figure for each style of the job
  bool isActive = true;                        // shall be seen
  bool isDefault = false;                      // comes with the job, and is no fashion
  Map<int32, std::vector<int32>> wearInfo;     // of weapons: the states in which a job holds it

  void SetFashion(Handle<SceneObject> model, int32 jobSign);
  void SetFashionActive(bool isShow);
  void SetFashionActive(bool isShow, int32 skillType);  // of clothes: shows that style alone, hides all
  bool IsCurrentStateWear(int32 jobId, int32 status) const;
  void AddWearInfo(int32 jobId, int32 status);
  bool IsDoublePrefab() const { return goPrefab && goPrefab2; }

  void SetGoLayer(std::string_view layerName) const;
};
