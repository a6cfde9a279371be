#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "lang/Map.h"

class Label;
class Sprite;

// Covers the screen while the player must wait: for an answer of the server, a screen, a room. Each wait has a tag and
// may end by itself after some real time. Without the overlay nobody waits.
class UINetWaitting final : public Component {
 public:
  // A wait with the same tag is replaced. The callback gets 0, and only when time runs out.
  static void WaitForSeconds(const std::string& tag, float seconds, Action<int32> callback, bool showAnim);
  static void WaitForever(const std::string& tag, bool showAnim) { WaitForSeconds(tag, 0, nullptr, showAnim); }
  static void RemoveByTag(const std::string& tag);
  static void RemoveAll();
  static bool GetTagExist(const std::string& tag);
  static bool KeepsInputAway() { return instance_ && instance_->isShowing; }

  // For the reply with this command, 15 s at least. When time runs out the connection is looked after as well.
  static void WaitResponse(int32 cmdType, int32 cmdCode, float seconds, Action<int32> timeoutHdlr, bool showAnim);
  static void RemoveWaitResponse(int32 cmdType, int32 cmdCode);
  static bool HasResponse(int32 cmdType, int32 cmdCode);  // somebody waits for it

  Handle<SceneObject> goBoxCollider;  // keeps input away
  Handle<SceneObject> goMask;
  Handle<Sprite> spriAnimation;
  Handle<Label> loadingTip;

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  struct WaitActionNode {
    float seconds = 0;
    Action<int32> callback;
    Handle<RoutineRun> coroutine;
    bool showAnim = false;
  };

  Routine EndAfter(float seconds, std::string tag);
  Routine ShowSoon();
  void Refresh();
  void Hide();

  static inline Handle<UINetWaitting> instance_;
  Map<std::string, WaitActionNode> waittingActions;
  Handle<RoutineRun> delayShowWaitting;
  bool isShowing = false;
};
