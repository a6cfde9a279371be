#pragma once
#include "engine/scene/Component.h"

enum class MaterialChangeType : int32 { Weak = 1, Attack = 2 };

// Lends a character other materials for a while.
class MaterialChangeCtrl final : public Component {
 public:
  void Init(int32 roleResId) { NOT_SHOWN; }
  void ChangeMaterial(int32 id, int32 endTime) { NOT_SHOWN; }  // ms; -1: until reset
  void ResetMaterial(int32 id) { NOT_SHOWN; }
  void ChangeMaterialByType(MaterialChangeType type) { NOT_SHOWN; }
  void ResetMaterialByType(MaterialChangeType type) { NOT_SHOWN; }
};
