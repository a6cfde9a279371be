/*
 * Holds the widgets that lie over a cloister fight: the floor's number, four buttons and a choice
 * panel that is optional and must be tested before use.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class EndlessCloisterFightControl final : public UIControlBase {
 public:
  Handle<SceneObject> choosePancel;
  Handle<Label> lbl_FloorNo;
  Handle<Button> btn_Continue, btn_Exit, btn_RoomIn, btn_ArriveNextFloor;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("choosePancel", choosePancel, Optional)("lbl_FloorNo", lbl_FloorNo)("btn_Continue", btn_Continue);
    f("btn_Exit", btn_Exit)("btn_RoomIn", btn_RoomIn)("btn_ArriveNextFloor", btn_ArriveNextFloor);
  }
};
