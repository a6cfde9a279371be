#pragma once
#include <vector>

#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "ui/Holds.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
class CNetRecvMsg;
class ChestInfo;
class DiceRotate;
class Label;
class SceneObject;
class Sprite;

// A multiplier on the wheel.
class LuckyRewardItem final : public Component {
 public:
  Handle<Label> LbNum;
  Handle<SceneObject> Selected, LuckyEffect;
  int32 Ratio = 1, RatioMinVal = 0, RatioMaxVal = 0;  // drawn numbers from the first to below the second are its
  void Init(int32 ratio, int32 min, int32 max, bool selected);
  void SetRatio(int32 ratio);
  void Select(bool on);
  void SetEffect();
  bool IsInWinningProbability(int32 value) const { return RatioMinVal <= value && value < RatioMaxVal; }
  void Fields(FieldList& f) override;
};

// Dice that multiply a reward. The server has thrown them already: here they roll to its numbers, then the reward
// falls. Those of a chest can be thrown again for a treasure.
class LuckyDrawControl final : public Component {
 public:
  static inline bool LuckyDrawFinish = true;  // nobody waits for a reward

  using Items = std::vector<Shared<Proto::Com::InstanceDropItem>>;
  // All say whether the dice can be shown; if not, nothing has happened.
  static bool ShowUI(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items, Vector3 place,
                     int32 first, int32 second, Handle<ChestInfo> chest);
  static bool ShouDice(float delay, const Items& items, Vector3 place, int32 multiple, Action<> done);
  static bool ShowDiceDefBoss(float delay, Vector3 place, const std::vector<int32>& numbers, const Items& items);
  static bool IsOpen();           // a chest's dice wait for the player
  static void TakeOpen();         // as they lie
  void CloseRefrsh(bool active);  // may they be thrown again?

  // The same reward with a wheel of multipliers: each a "ratio$weight", with ";" between them.
  void ShowUI2(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items, Vector3 place,
               const std::string& ratioWeight);
  void SetIntgral(int32 points);
  void Update() override;

  Handle<SceneObject> diceRotate, diceRotateParent, diceEff;  // the die, what holds it, and an effect below it
  Handle<Label> currRatiotext;
  Handle<SceneObject> newPanel, BtnReward, BtnRefresh, goLock;
  Handle<Label> refreshCost;
  std::vector<Handle<LuckyRewardItem>> rewardItem;  // the wheel
  Handle<Label> LbRatio, LbBtnRefresh, LbIntegral, LbTitle, LbDesc;
  Handle<SceneObject> Refresh, RefreshAlready, RewardItemTemplate, goIntegral;
  Handle<Sprite> RefreshProgress;
  void Fields(FieldList& f) override;

 private:
  Held<HoldJoystick> joystick_;
  Held<PauseMonsters> monsters_;
  Held<PauseBattle> battle_;
  static Handle<LuckyDrawControl> Find();
  Handle<DiceRotate> Die() const;
  float RollTime() const;
  void Roll(int32 number, Action<> done = nullptr);
  void ShowNumbers();
  void ShowButtons();
  void PlaceDie(Vector3 die, Vector3 effect);
  void HideDie();
  static Routine Open(Handle<LuckyDrawControl> draw, int32 number);
  static Routine RollAndDrop(Handle<LuckyDrawControl> draw, float delay, Items items, Vector3 place, int32 number,
                             Action<> done);
  static Routine RollMany(Handle<LuckyDrawControl> draw, float delay, Vector3 place, std::vector<int32> numbers,
                          Items items);
  void BindButtons();
  void OnClickRefresh(Handle<SceneObject> button);
  void OnClickReward(Handle<SceneObject> button);
  void OnRandomDice(const CNetRecvMsg& msg);
  int32 Kind() const;  // of the chest, for the operator

  int32 rewardRandomIndex = 1;  // the first or the second die
  int32 multipFristNum = 0, multipSecendNum = 0;
  bool DiceSecond = false;  // another one is still to be thrown
  bool isLeaving_ = false;  // he has asked to go home meanwhile
  Vector3 pos;
  Items dropItems;
  Handle<ChestInfo> chestInfo;

  bool luckyrunning = false, isLuckyEnd = false;  // of the wheel
  size_t currentIndex = 0, wanningIndex = 0;
  float luckyTime = 0, jumpToNextTime = 0, jumpToNextTimeTick = 0;
  int32 currRatio = 1;
};
