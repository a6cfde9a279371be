#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"

// A piece of fashion on a model.
struct FashionTryOnInfo {
  Ptr<Data::FashionInfo> fashionData;
  void SetFashion(Handle<SceneObject> model, int32 jobSign) { NOT_SHOWN; }
};
