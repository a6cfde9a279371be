#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class GuideFightingControl final : public UIControlBase {
 public:
  Handle<Label> GuideInfoLb;  // on a plate that slides in
  Handle<Sprite> GuideStamp;
  Handle<SceneObject> GuideMask, SkillMask;                          // over everything; over the usual buttons
  Handle<SceneObject> GuideLeftGroup, GuideRightGroup, GuideHand;    // pointers: at the joystick, at a button
  Handle<SceneObject> GuideObject, GuideLight;                       // holds copies of buttons; a ring around them
  Handle<SceneObject> btnClose;                                      // for lessons that are only read
  Handle<Label> lbGuideTip;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("GuideInfoLb", GuideInfoLb)("GuideStamp", GuideStamp)("GuideMask", GuideMask)("SkillMask", SkillMask);
    f("GuideLeftGroup", GuideLeftGroup)("GuideRightGroup", GuideRightGroup)("GuideHand", GuideHand);
    f("GuideObject", GuideObject)("GuideLight", GuideLight)("btnClose", btnClose)("lbGuideTip", lbGuideTip);
  }
};
