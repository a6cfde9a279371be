#pragma once
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/challenges/camps/CampInfoPanel.h"
#include "features/challenges/camps/CampSwitchScreen.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class CampScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnCampRank, btnCampSwitch, btnCampShop, btnCampTask, btnClose;
  Handle<SceneObject> btnCampConfront;                  // while the camps are at it
  Handle<SceneObject> goCampParent, goCampLightParent;  // of the totem and of its light
  Handle<Camera> camera3D;
  Handle<TextureWidget> texture3d;
  Handle<SceneObject> goWaterEff;  // over the view of the totem: only while nothing covers that
  Handle<DragObject> dragObject;
  Handle<CampInfoPanelControl> campInfoControl;
  Handle<CampSwitchScreenControl> campSwitchControl;
  Handle<SceneObject> textureBgPC;
  Handle<Widget> Bg;
  Handle<SceneObject> blackEdge;
  void HideWaterEff(float time);  // for so many seconds
  void Update() override;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnCampRank", btnCampRank)("btnCampSwitch", btnCampSwitch)("btnCampShop", btnCampShop);
    f("btnCampTask", btnCampTask)("btnClose", btnClose)("goCampParent", goCampParent);
    f("btnCampConfront", btnCampConfront, Optional);
    f("goCampLightParent", goCampLightParent)("camera3D", camera3D)("texture3d", texture3d)("goWaterEff", goWaterEff);
    f("dragObject", dragObject)("campInfoControl", campInfoControl)("campSwitchControl", campSwitchControl);
    f("textureBgPC", textureBgPC, Optional)("Bg", Bg, Optional)("blackEdge", blackEdge, Optional);
  }

 private:
  static constexpr float checkTime = 0.3f;  // s
  float curTime = 0;                        // s since it was looked at
};
