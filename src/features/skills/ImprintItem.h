#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "lang/Pointers.h"
#include "ui/UIControlBase.h"

// An imprint of a skill. Its toggle asks for it, unless it is locked.
class ImprintItem final : public UIControlBase {
 public:
  Ptr<Data::ImprintUpgrade> ImprintData;  // absent: the place is free

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void OnChoose();

  Handle<Label> lbImprintName, lbUnLockDes;
  Handle<Sprite> spImprintIcon;
  Handle<SceneObject> btnPreview, goLock, goActivate;
  Handle<Toggle> tgImprintChoose;
};
