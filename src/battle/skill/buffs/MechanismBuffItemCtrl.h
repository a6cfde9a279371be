#pragma once
#include "battle/skill/buffs/BuffItemCtrl.h"

class MechanismBuffView;
class UnitBaseInfo;

// A shield or a state of a monster that the right element breaks, with a gauge on its health bar.
class MechanismBuffItemCtrl final : public BuffItemCtrl {
 public:
  void StartBuffer(Ptr<Data::Buffer> buf) override;
  void UpdateBuff() override;
  void FinishBuffer() override;
  void SetMaxValue(float value);

 private:
  bool IsBroken() const;
  void ForAttached(void (*step)(UnitBaseInfo& unit, int32 buff, int32 value));

  Ptr<Data::MonsterMechanismBuff> monsterMechanismBuff;
  int32 effCount = 0;  // times that it has ended
  Handle<MechanismBuffView> uiEffect;
  bool isShield = false;
};
