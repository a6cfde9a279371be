#pragma once
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
class ChestInfo;
class DiceRotate;
class Label;
class SceneObject;
enum class MsgConst : int32;

// Dice that multiply a reward. The server has thrown them already: here they roll to its numbers, then the reward
// falls. Those of a chest can be thrown again for a treasure.
class LuckyDrawControl final : public Component {
 public:
  static inline bool isLuckState = false;     // they roll; fights stand still
  static inline bool LuckyDrawFinish = true;  // nobody waits for a reward

  using Items = std::vector<Shared<Proto::Com::InstanceDropItem>>;
  // All say whether the dice can be shown; if not, nothing has happened.
  static bool ShowUI(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items, Vector3 place,
                     int32 first, int32 second, Handle<ChestInfo> chest);
  static bool ShouDice(float delay, const Items& items, Vector3 place, int32 multiple, Action<> done);
  static bool ShowDiceDefBoss(float delay, Vector3 place, const std::vector<int32>& numbers, const Items& items);
  void CloseRefrsh(bool active);  // may they be thrown again?

  Handle<SceneObject> diceRotate, diceRotateParent, diceEff;  // the die, what holds it, and an effect below it
  Handle<Label> currRatiotext;
  Handle<SceneObject> newPanel, BtnReward, BtnRefresh, goLock;
  void Fields(FieldList& f) override;

 private:
  static Handle<LuckyDrawControl> Find();
  Handle<DiceRotate> Die() const;
  float RollTime() const;
  void Roll(int32 number, Action<> done = nullptr);
  void ShowNumber(int32 number);
  void ShowButtons();
  void PlaceDie(Vector3 die, Vector3 effect);
  void HideDie();
  static Routine Open(Handle<LuckyDrawControl> draw, int32 number);
  static Routine RollAndDrop(Handle<LuckyDrawControl> draw, float delay, Items items, Vector3 place, int32 number,
                             Action<> done);
  static Routine RollMany(Handle<LuckyDrawControl> draw, float delay, Vector3 place, std::vector<int32> numbers,
                          Items items);
  void OnClickRefresh(Handle<SceneObject> button);
  void OnClickReward(Handle<SceneObject> button);
  void OnRandomDice(const Message<MsgConst>& message);
  int32 Kind() const;  // of the chest, for the operator

  int32 rewardRandomIndex = 1;  // the first or the second die
  int32 multipFristNum = 0, multipSecendNum = 0;
  bool DiceSecond = false;  // another one is still to be thrown
  Vector3 pos;
  Items dropItems;
  Handle<ChestInfo> chestInfo;
};
