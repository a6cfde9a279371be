#pragma once
#include "engine/scene/SceneObject.h"

class Label;

// What a door of the trial brings besides its fight.
enum class TTOBDoorType : int32 { Normal = 1, Rebate, Coin, Buff, Recover, AddCount, Interest, Score };

// A door of the trial at which the hero stands.
struct TTOBDoorInfo {
  int32 typeDoor = 0;  // configuration of the level behind it
};

// What the combat panel says of it.
class TTOBDoorBtnControl final : public Component {
 public:
  Handle<Label> tipName, con1, con2, Num;
  void OpenUI(TTOBDoorInfo door);
  void CloseUI() { object->SetActive(false); }

  void OnEnable() override;
  void Fields(FieldList& f) override;
};
