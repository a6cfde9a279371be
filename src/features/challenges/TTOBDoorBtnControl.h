#pragma once
#include "engine/scene/SceneObject.h"

// A door of the trial at which the hero stands.
struct TTOBDoorInfo {
  int32 typeDoor = 0;  // configuration of the level behind it
};

// What the combat panel says of it.
class TTOBDoorBtnControl final : public Component {
 public:
  void OpenUI(TTOBDoorInfo door) { NOT_SHOWN; }
  void CloseUI() { object->SetActive(false); }
};
