#pragma once
#include "engine/scene/SceneObject.h"

// Two buttons beside an NPC that can be fought: fight, and a look at it.
class ChaosDrawNpcControl final : public Component {
 public:
  void ShowUI(int32 _id) { NOT_SHOWN; }  // of the monster
  void CloseUI() { object->SetActive(false); }
};
