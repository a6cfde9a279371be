#pragma once
#include "features/items/DetailControl.h"

struct RoleBagItemVo;

class DrawingBagInfoControl final : public DetailControl {
 public:
  Handle<SceneObject> leftPoint, rightPoint;
  void Fields(FieldList& f) override {
    DetailControl::Fields(f);
    f("leftPoint", leftPoint)("rightPoint", rightPoint);
  }
};

// A drawing, and beside it the piece of equipment that it makes.
class EquipDrawingInfo final : public Component {
 public:
  Handle<DrawingBagInfoControl> mControl;
  Action<> close;  // the player has closed it
  void InitEquipDrawingPanel(int32 itemId);
  void Awake() override;

 private:
  void OnClickClose();
  void Raise(Handle<SceneObject> panel) const;  // above this one
};
