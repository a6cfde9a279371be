#pragma once
#include <string>

#include "battle/StateEventType.h"
#include "lang/Lang.h"

class EntityPlayerBase;

// When presses count while an action plays.
enum class SubStateActionEventType {
  SUBSTATE_ACTION_EVENT_TYPE_NONE,
  SUBSTATE_ACTION_EVENT_INPUT_IGNORE,
  SUBSTATE_ACTION_EVENT_ACCESSINPUT_WAIT,
  SUBSTATE_ACTION_EVENT_ACCESSINPUT_IMME,
  SUBSTATE_ACTION_EVENT_ACCESSINPUT_FIN
};

enum class RollState : int32 { NORMAL, HIT, SENIOR, LIMIT };

// One state of a hero. It stays for the hero's life and keeps what it knows from one entry to the next. Arguments are
// those of whoever asks for the change or sends the event.
class IStatePlayer {
 public:
  static constexpr const char* LAtk = "LAttack";
  static constexpr const char* HAtk = "HAttack";

  explicit IStatePlayer(std::string name) : name(std::move(name)) {}
  virtual ~IStatePlayer() = default;

  const std::string name;

  virtual int32 NeedEnergy(EntityPlayerBase& owner, const Args& args) { return 0; }
  virtual bool NeedEndurance(EntityPlayerBase& owner, const Args& args) { return false; }
  virtual bool PreEnter(EntityPlayerBase& owner, const Args& args) { return true; }
  virtual void Enter(EntityPlayerBase& owner, const Args& args);  // it is the hero's state from now on
  virtual void Process(EntityPlayerBase& owner, const Args& args) {}
  virtual void Exit(EntityPlayerBase& owner, const Args& args) {}  // with the arguments of the new state
  virtual void UpdateState(EntityPlayerBase& owner) {}             // every frame
  virtual bool IsMotionMove() const { return false; }
  virtual bool IsHeavyAttack() const { return false; }

  // Says whether the event is left to the caller. States look at their own events and leave the rest to this.
  virtual bool UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args);

  void ForgetPresses();  // that wait for the next attack

  // Into a state that follows from an event. Everybody's copy of the hero gets the event, so that nobody is told.
  static bool Force(EntityPlayerBase& owner, const std::string& state, const Args& args = {});

  static bool IsOwnHero(const EntityPlayerBase& owner);  // whom the panel shows and whose deeds are counted

 protected:
  static void PlayAnim(EntityPlayerBase& owner, const std::string& animName);
  static void MoveByAnimation(EntityPlayerBase& owner);              // not by the root bone
  static void Rest(EntityPlayerBase& owner, const Args& args = {});  // whoever has lost his life meanwhile dies now
  static bool StartLightAttack(EntityPlayerBase& owner);
  static bool StartLongAttack(EntityPlayerBase& owner, bool isHeavy);

  // Attacks, skills and dodges that are pressed for, whether or not their windows are open.
  static void StartAnything(EntityPlayerBase& owner, StateEventType event, const Args& args);

  bool BS_UpdateStateEvent(EntityPlayerBase& owner, StateEventType event, const Args& args);  // of the rage form

  void HandleInput(StateEventType event);  // presses, and the windows in which they count

  bool IsPursueAreaOpen = false;  // a press now is remembered for the pursue action
  std::string IsPressAttack;      // LAtk, HAtk or nothing
  bool bAttackBtnPressed = false;
  SubStateActionEventType mSubState = SubStateActionEventType::SUBSTATE_ACTION_EVENT_INPUT_IGNORE;

 private:
  void Pursue(EntityPlayerBase& owner, const Args& args);
};
