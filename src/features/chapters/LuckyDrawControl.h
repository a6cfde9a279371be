#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
class SceneObject;

// The wheel at the end of a level.
class LuckyDrawControl final : public Component {
 public:
  static inline bool isLuckState = false;  // it turns; fights stand still

  static inline bool LuckyDrawFinish = true;  // nobody waits for it

  using Items = std::vector<Shared<Proto::Com::InstanceDropItem>>;
  // The dice multiply a reward that falls at the place. They say whether they can be shown.
  static bool ShowUI(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items, Vector3 place,
                     int32 first, int32 second, Handle<Component> chest) {
    NOT_SHOWN;
    return false;
  }
  static bool ShouDice(float delay, const Items& items, Vector3 place, int32 multiple, Action<> done) {
    NOT_SHOWN;
    return false;
  }

  Handle<SceneObject> diceRotate, diceRotateParent, diceEff;  // the die, what holds it, and an effect below it
};
