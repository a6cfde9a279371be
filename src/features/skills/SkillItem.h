#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A skill of the role with what its next level brings and costs. Its layout may leave out whatever it likes.
class SkillItem final : public UIControlBase {
 public:
  void UpdateInfo(Shared<Proto::Com::SkillInfo> skillInfo);
  Shared<Proto::Com::SkillInfo> SkillInfo() const { return skillInfo_; }

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void ShowCost(const Data::SkillUpgrade& row);
  void OnClickLevelUp();

  Handle<Label> lbSkillLevel, lbSkillName, lbCurLevelSkillDes, lbNextLevelSkillDes, lbLevelUpCostNum;
  Handle<Sprite> spSkillIcon, spLevelUpCostMaterial;
  Handle<SceneObject> btnSkillLevelUp, goLockPic;
  Shared<Proto::Com::SkillInfo> skillInfo_;
  int32 costItem_ = 1001, costCount_ = 1;
};
