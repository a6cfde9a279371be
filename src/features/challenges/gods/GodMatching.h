#pragma once
#include "engine/scene/SceneObject.h"

class ChallengeGodLoadingTips;
class ScreenBase;
enum class GameAppState : int32;

// Whether a screen looks for comrades, with the overlay that says so.
class GodMatching {
 public:
  void Init(Handle<SceneObject> overlay);
  bool IsUnderWay() const { return isUnderWay_; }
  void Begin(Action<> cancel);        // without an action there is no overlay
  void End();                         // found, failed or given up
  void EndLater(ScreenBase* screen);  // in 10 s, should nobody answer
  void EnterBattle(ScreenBase* screen, GameAppState state);

 private:
  Handle<ChallengeGodLoadingTips> tips_;
  bool isUnderWay_ = false;
  int32 count_ = 0;
};
