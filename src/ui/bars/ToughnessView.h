#pragma once
#include "engine/scene/Component.h"

class Sprite;
class ToughnessSystem;
class UnitBaseInfo;

// The armour that keeps a fighter from being broken.
class ToughnessView final : public Component {
 public:
  Handle<Sprite> OuterBg, OuterBar;
  void Init(Handle<UnitBaseInfo> unit, bool isMonster);
  void Fields(FieldList& f) override;
};
