#pragma once
#include <array>

#include "Forward.h"
#include "engine/ui/Widgets.h"

class Animation;
class SkillBranchControl;
struct SoulCoreInfo;

// A leaf of the skill tree, whose number stands in the layout.
class SkillLeafRootItem : public Component {
 public:
  int32 DataId() const { return dataId; }
  Handle<SceneObject> Button() const { return btnLeaf; }
  Shared<Data::SkillTree> data();  // its row for the role, or the one that its soul core puts there; may be absent
  void Init(Handle<SkillBranchControl> control) { branchControl = control; }
  void SetIsLoading(bool isLoading);  // a link has it
  Shared<SoulCoreInfo> soulCoreInfo() const { return soulCoreInfo_; }
  void SetSoulCoreInfo(Shared<SoulCoreInfo> core);  // the one in the main socket of its place
  void UpdateLevel();

  virtual void UpdateUI();
  virtual void UpdateSelecedInfo(int32 selectedId);
  virtual void UpdateInfo(int32 selectedId) { UpdateSelecedInfo(selectedId); }
  virtual void ActiveUpdateInfo(int32 selectedId) { UpdateSelecedInfo(selectedId); }  // it has just been learned
  virtual void UpdateRedPoint() {}

  void Awake() override;
  void Start() override { UpdateUI(); }
  void Fields(FieldList& f) override;

 protected:
  virtual void isLoadingCall(bool) {}
  virtual void onPress();

  Handle<SkillBranchControl> branchControl;
  int32 dataId = 0;
  Handle<SceneObject> btnLeaf, goNormalActive, goSelectedActive, isLoadingTip;
  Handle<Sprite> costIcon1;  // its icon
  Handle<Label> level;
  Handle<SceneObject> skillHunTipEff;  // marks a switched one
  bool isSkillHun = false;

 private:
  void Load();
  Shared<SoulCoreInfo> soulCoreInfo_;
  Shared<Data::SkillTree> data_;
};

// The usual leaf, with what it looks like while it is locked, placed, or of no use for the chosen place.
class SkillLeafItem final : public SkillLeafRootItem {
 public:
  void UpdateUI() override;
  void UpdateSelecedInfo(int32 selectedId) override;
  void UpdateInfo(int32 selectedId) override;
  void ActiveUpdateInfo(int32 selectedId) override;
  void UpdateRedPoint() override;

  void Awake() override;
  void OnEnable() override;
  void Start() override {}  // drawn a frame after it comes on
  void Fields(FieldList& f) override;

 private:
  void isLoadingCall(bool isLoading) override;
  void onPress() override;
  Routine DrawLater();
  void UpdateSoulSkillObj();
  void ShowStyleEffect();
  void CheckLockState();
  bool HasRedPoint();

  Handle<SceneObject> goLocked, goCanUnlock, goCanActive, goSelected, redPoint;
  Handle<Label> lbLocked;
  Handle<Sprite> goNormal, spLine, spZhong;  // spZhong: of the heavy weapon
  Handle<Animation> activeAnim;
  std::array<Handle<SceneObject>, 3> Efs;  // by style
  bool contOpen = false;                   // its style can't be used
  bool locked = false;
};
