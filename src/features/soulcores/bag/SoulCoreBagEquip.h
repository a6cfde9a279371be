#pragma once
#include "features/soulcores/SoulCoreInfoControl.h"
#include "features/soulcores/SoulCoreRows.h"

class SoulCoreBagInfo;

class SoulCoreBagEquipControl final : public Component {
 public:
  Handle<SceneObject> btnClose;
  std::vector<Handle<Toggle>> tgTypes;  // all, attack, defence, recovery, skill
  std::vector<Handle<Label>> lbTypes;
  Handle<SoulCoreRows> rows;
  Handle<Label> lbBagStatistic, lbSort, lbSortOrder, lbSoulCoreCost;
  Handle<SceneObject> btnSort, btnSortOrder;
  Handle<SoulCoreInfoControl> soulCoreInfoControl;
  Handle<SceneObject> spSoulCoreSelect, spIsEquip, spSoulCoreRedpoint, spProtected;  // templates for the cells
  Handle<SceneObject> goFetterSign, goSoulSkillSign;
  Handle<Sprite> spFetterIcon, spSoulSkillIcon;  // their pictures
  void Fields(FieldList& f) override;
};

// On the screen of skill links: the soul cores that can be put into the chosen socket.
class SoulCoreBagEquip final : public Component {
 public:
  Handle<SoulCoreBagEquipControl> mControl;
  Handle<SoulCoreBagInfo> mSoulCoreBagInfo;
  void SetUpSoulCoreBag();  // once, when the screen has loaded
  void ShowEquipPanel();
  void UpdateBagInfo();                        // another core has been selected
  void OnClickClose(Handle<SceneObject> btn);  // absent: no player did
  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void UpdateBagRows();
  Handle<SoulCoreBagItem> ScrollToFree();
  void ShowCounts();
  void FollowBag();
  void Choose(size_t type);
  void OnClickSort();
  void OnClickSortOrder();
  void ShowSort();
  SoulCoreBagShowType Shown() const;
  int32 Count() const;
  size_t type_ = 0;
};
