#pragma once
#include "features/soulcores/bag/SoulCoreBagItem.h"

// A core that can be used up, in the list beside a way to grow: a click puts it in or takes it out.
class SoulCoreMaterialItem final : public SoulCoreBagItem {
 public:
  using SoulCoreBagItem::UpdateSoulCoreItem;
  void UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) override;
  void OnClickSoulCoreItem(Handle<SceneObject> btn) override;
  void Start() override;
};

// A place for a material. A click takes out what is there.
class SoulCoreUpgradeChooseItem : public SoulCoreBagItem {
 public:
  Shared<SoulCoreItemVo> mSelect;  // the core that grows; absent: the selected one
  using SoulCoreBagItem::UpdateSoulCoreItem;
  void UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) override;
  void OnClickSoulCoreItem(Handle<SceneObject> btn) override;
  void Start() override;

 protected:
  Handle<SoulCoreUpgradeChooseItemControl> Places() const;
  Shared<SoulCoreItemVo> Grown() const;
};

// One that asks for a certain kind of core, and says so while it is empty.
class SoulCoreBreachChooseItem final : public SoulCoreUpgradeChooseItem {
 public:
  enum Kind : int32 { Any, SameQuality, SameFigure };
  int32 consum_type = Any, consum_star = 0;  // the least star that it takes
  using SoulCoreBagItem::UpdateSoulCoreItem;
  void UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) override;
};
