#pragma once
#include <vector>

#include "engine/scene/Component.h"

class SkillLeafDetail;
class SkillLeafRootItem;

// A branch of the skill tree: leaves that show their details in one place.
class SkillBranchControl final : public Component {
 public:
  std::vector<Handle<SkillLeafRootItem>> leafs;

  void Init(Handle<SkillLeafDetail> detail) { leafDetail_ = detail; }
  void BtnInfo(Handle<SkillLeafRootItem> item);  // it has been chosen
  void SetCurId(int32 leaf);
  void updateLeafDetail(int32 leaf);
  void ShowSoftWeaponOrHeavy(bool isSoft);
  void ChangeUpdate(int32 leaf, bool active);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override { SetCurId(0); }
  void Fields(FieldList& f) override;

 private:
  void CenterOn(Handle<SkillLeafRootItem> item);

  Handle<SkillLeafRootItem> CenterItem, LeftItem, RightItem;  // seen first, of the light and of the heavy weapon
  Handle<SkillLeafDetail> leafDetail_;
  Handle<SkillLeafRootItem> leafRootItem_;  // chosen last
  int32 curId_ = 0;
};
