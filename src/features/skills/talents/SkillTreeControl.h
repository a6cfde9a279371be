#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class SkillBranchControl;
class SkillLeafDetail;

// A choice among the styles of a job.
class JobChangeItemControl final : public Component {
 public:
  Handle<Sprite> Iconspr;
  Handle<Label> LockLab;  // why it can't be chosen
  Handle<SceneObject> lockParent;
  void Fields(FieldList& f) override { f("Iconspr", Iconspr)("LockLab", LockLab)("lockParent", lockParent); }
};

// A job's skill tree: leaves on a wide area that can be pulled to the sides, with two layers behind it.
class SkillTreeControl final : public UIControlBase {
 public:
  std::vector<Handle<SkillBranchControl>> BranchList;
  Handle<SkillLeafDetail> Detail;
  Handle<SceneObject> SkillLeafsArea, btnSkillDrag, btnCloseDetail, bg1, bg2;
  Handle<Sprite> picRoleBg, picRoleName, picRoleWeapon, picRoleWeapon2;
  Handle<Toggle> switchJob1, switchJob2, switchJob3;  // by style
  Handle<Sprite> process;                             // shows how far it has been pulled
  int32 leftVal = 100, rightVal = -1560;              // how far it goes on a display of 1422 units
  Handle<SceneObject> characterBtn, roleBack, roleBackCharacter;
  Handle<Sprite> characterBtnIcon;
  void BindControls() override;
  void Fields(FieldList& f) override;
};
