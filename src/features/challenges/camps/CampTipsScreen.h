#pragma once
#include "engine/ui/Widgets.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class CampTipsScreenControl final : public UIControlBase {
 public:
  Handle<Label> lbTitle, lbCreed, lbSign;
  Handle<Sprite> spCamp;
  Handle<SceneObject> btnClose;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbTitle", lbTitle)("lbCreed", lbCreed)("lbSign", lbSign)("spCamp", spCamp)("btnClose", btnClose);
  }
};

// For a moment: which camp the role belongs to from now on.
class CampTipsScreen final : public Screen<CampTipsScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void OnClickClose();
};

// The name of a thing in a scene, while the hero is near.
class CampTips final : public Component {
 public:
  Handle<Label> lbTitle;
  std::string targetPath;
  int32 showDistance = 30;
  Vector3 vOffset{0, 4.15f, 0};
  float midDistance = 2;
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  bool IsNear() const;
  Handle<SceneObject> target;
};
