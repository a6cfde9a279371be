#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

class SkillBagItem;
class SkillLeafDetail;

// The skills that a place can take, by their type: normal, awakened, awakened in the other way.
class SkillBagControl final : public Component {
 public:
  Handle<SkillLeafDetail> LeafDetail;
  Handle<SkillBagItem> skillBagItem;  // template
  Handle<Grid> skillbagNormalGrid, skillbagAwakeGrid, skillbagAwake2Grid;
  Handle<Toggle> normalToggle, awakeToggle, awake2Toggle;
  Handle<Label> lbJobToggle0_1, lbJobToggle0_2, lbJobToggle1_1, lbJobToggle1_2, lbJobToggle2_1, lbJobToggle2_2;
  void Fields(FieldList& f) override;
};

class SkillBagItem final : public Component {
 public:
  void RefashPanel(int32 leaf);
  void onPress(Handle<SceneObject> btn, bool press);
  void UpdateLevel();
  void UpdateSelecedInfo(int32 selectedId);

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void SetIsLoading(bool isLoading);  // a link has it

  Handle<SceneObject> btn, goSelectedActive;
  std::vector<Handle<Sprite>> costIcons;  // all show its icon
  Handle<Label> level;
  Handle<Sprite> goNormal;
  int32 dataId_ = 0;
  Ptr<Data::SkillTree> data_;
};
