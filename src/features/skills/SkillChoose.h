#pragma once
#include "engine/ui/Widgets.h"
#include "net/StoreRecords.h"
#include "ui/UIControlBase.h"

// A place of the carousel with the role's skills.
class SkillChoose final : public UIControlBase {
 public:
  SkillChoosePos skillPos{};

  void UpdateSkill(int32 skill);  // 0: there is none
  void Clear();                   // without a picture until it has turned
  void TweenRight(bool bRight);   // the carousel turns

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Handle<SceneObject> goLock, goUnLock, btnSkillIcon;
  Handle<Label> lbCurrentLv;
  Handle<Sprite> spSkillIcon, spTweenLock, spTweenUnlock, spTweenMid;
};
