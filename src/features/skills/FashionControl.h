/*
 * Declares the component that handles fashions on a model, taking them as maps of table rows by
 * number and holding one shared try-on record.
 */
#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

class SceneObject;
struct FashionTryOnInfo;

// Dresses the model that it stands on.
class FashionControl final : public Component {
 public:
  Shared<FashionTryOnInfo> clothFashion;

  void InitFashionList(const Map<int32, Ptr<Data::FashionInfo>>& fashions, bool isInScene) { NOT_SHOWN; }
  void ReActive() { NOT_SHOWN; }
  void UpdateDefaultWeapon(int32 onlyJobId, const Map<int32, Ptr<Data::FashionInfo>>& weapons) { NOT_SHOWN; }
  static void ShowModelHead(bool isShow, Handle<SceneObject> model) { NOT_SHOWN; }
};
