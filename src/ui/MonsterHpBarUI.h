#pragma once
#include "engine/scene/Component.h"

class EnduranceView;
class EnduranceView4Boss;

enum class HPBarSignType : int32 { None, Attack, Weak };

// The bar over a fighter's head, or that of a boss at the top of the screen. Its views drive the endurance gauges.
class MonsterHpBarUI final : public Component {
 public:
  bool IsBoss = false;
  Handle<EnduranceView> CurEnduranceView;
  Handle<EnduranceView4Boss> CurEnduranceView4Boss;

  void SetEntryNameAndTag() { NOT_SHOWN; }
  void SetName(const std::string& name) { NOT_SHOWN; }
  void SetSign(HPBarSignType type, bool show) { NOT_SHOWN; }
};
