#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "core/events/MSG_SP.h"
#include "engine/scene/Component.h"

class EnduranceSystem4Boss;
class Slider;
class Sprite;
class UnitBaseInfo;

// The endurance bar of a boss. It tells the boss when it is worn out; what costs endurance goes through it.
class EnduranceView4Boss final : public Component {
 public:
  Handle<Slider> CurSprite;            // the value
  Handle<Sprite> MaxSprite;            // its ceiling
  Handle<Sprite> CostSprite;           // what the ceiling has lost
  Handle<SceneObject> CurSpriteLight;  // at the ends of value and ceiling
  Handle<SceneObject> CurSpriteLimit;

  Handle<EnduranceSystem4Boss> EnduranceLogic;

  void Init(Handle<UnitBaseInfo> unit, Action<int32, int32> onStagger, Action<std::string> onStaggerExit);
  void EnduranceCostReactive(float cost, float costLimit);  // of being hit: from the value, from its ceiling
  void EnterStaggerStatus(float seconds, float recoverEndurance, std::string animName);

  void Fields(FieldList& f) override;

 private:
  using Change = Message<MSG_SP>;
  void OnStagger(const Change& change);
  void OnEndurance(const Change& change);
  void OnCeiling(const Change& change);
  bool IsOwn(const Args& values) const;
  void ExitStagger(std::string animName);
  void DrawEndurance(float share);
  void DrawCeiling(float share);

  Action<int32, int32> onStagger_;  // status before and now
  Action<std::string> onStaggerExit_;
};
