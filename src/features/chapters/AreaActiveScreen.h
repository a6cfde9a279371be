/*
 * Declares the screen that opens the next area and the widgets it fills: UpdataUIPanel sets areaID
 * and isEnough, and OnClickActive goes by isEnough.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/DropItemInfo.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class AreaActiveControl final : public UIControlBase {
 public:
  // errorTip shows when no area waits; btnActive, canActive and cost show when one does.
  Handle<SceneObject> btnClose, btnActive, errorTip, canActive, cost;
  Handle<Label> areaID;
  Handle<Grid> costGrid;
  Handle<DropItemInfo> costItem;  // to copy from
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnActive", btnActive)("areaID", areaID)("errorTip", errorTip)("canActive", canActive);
    f("costGrid", costGrid)("costItem", costItem)("cost", cost);
  }
};

// What the next area of the city costs.
class AreaActiveScreen final : public Screen<AreaActiveControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void OnClickActive(Handle<SceneObject>);
  void UpdataUIPanel();
  bool AddMaterialItem(int32 itemId, int32 itemNum);  // is there enough?
  int32 areaID = 0;
  // Holds the result for all materials together; one that falls short makes it false.
  bool isEnough = true;
};
