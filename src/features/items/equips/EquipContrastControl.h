#pragma once
#include <string>

#include "engine/ui/Widgets.h"

class EquipBagInfo;
struct RoleBagItemVo;

// What the role wears beside what a shop offers for the same place.
class EquipContrastControl final : public Component {
 public:
  Handle<SceneObject> nowEquipArea, contrastEquipArea, mask;
  Handle<SceneObject> btnBuy;  // belongs to the shop
  Handle<Sprite> costIcon;
  Handle<Label> costLabel;
  void InitPanel(Shared<RoleBagItemVo> equip, int32 costId, const std::string& costNum);
  void Close() { Destroy(object); }
  void Fields(FieldList& f) override {
    f("nowEquipArea", nowEquipArea)("contrastEquipArea", contrastEquipArea)("mask", mask, Optional)("btnBuy", btnBuy);
    f("costIcon", costIcon)("costLabel", costLabel);
  }

 private:
  void ShowOffer();
  Handle<EquipBagInfo> oldEquip, newEquip;
  Shared<RoleBagItemVo> equipItem;
};
