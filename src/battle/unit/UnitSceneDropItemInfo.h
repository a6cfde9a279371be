#pragma once

#include "battle/unit/UnitBaseInfo.h"

struct Color;
enum class ItemOREquipQuality : int32;

// The attributes of something on the ground that can be picked up.
class UnitSceneDropItemInfo final : public UnitBaseInfo {
 public:
  bool isEquip = false;     // a piece of equipment; set before init
  int32 Mount = 0;          // how many
  float SafeTime = 0;       // s on the ground before it can be picked up
  float triggerRadius = 1;  // from how far

  void init(int32 uid) override;
  std::string ItemName() const;
  ItemOREquipQuality ItemQuality() const;
  Color ItemColor() const;

 private:
  Ptr<Data::Equip> itemEquip_;
  Ptr<Data::Item> item_;
};
