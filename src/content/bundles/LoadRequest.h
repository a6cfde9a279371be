#pragma once
#include <string>

#include "engine/bundles/BundleFile.h"
#include "engine/scene/Maths.h"
#include "lang/Action.h"
#include "lang/Boxed.h"
#include "lang/Pointers.h"

// Goes with a load and comes back with what was loaded.
struct ResLoadParams {
  Vector3 pos, scale;
  Quaternion rot;
  std::string info, info2;
  Boxed userdata0, userdata1, userdata2, userdata3, userdata4, userdata5;
  uint32 reqIndex = 0;

  bool bBundleLoaded = false;  // the asset came out of this bundle
  std::string bundleName;
  void MarkSuccess(const std::string& bundle) {
    bBundleLoaded = true;
    bundleName = bundle;
  }
};

// What was loaded is absent when the load has failed.
using ResLoadDelegate = Action<Shared<ResLoadParams>, Handle<Object>>;

enum class LoadSceneMode : int32 { Single, Additive };

struct LoadRequest {
  ResLoadDelegate callbackFunc;
  Shared<ResLoadParams> param;
  std::string path;
  AssetKind resType = AssetKind::Template;
  std::string resName;     // of the asset or scene
  std::string bundleName;  // with its folders
  bool isScene = false;
  bool isAtOnce = false;  // it is there before the call returns
  LoadSceneMode loadSceneMode = LoadSceneMode::Single;

  bool DoCallBack(Handle<Object> loaded) const {
    if (!callbackFunc) return false;
    callbackFunc(param, loaded);
    return true;
  }
};
