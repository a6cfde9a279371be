#pragma once
#include "tests/net/LoggedIn.h"
#include "tests/ui/GameUI.h"

// A role of the local server with the game's widgets, for what it owns and how that grows.
class Growth : public LoggedIn {
 protected:
  void SetUp() override;
  void TearDown() override;

  static int64 Count(int32 item);  // as the client sees it
  // Everything owned, as text; then the same after the next login.
  static std::string Owned();
  std::string OwnedAfterLogin();
  static void Undress();           // new heroes wear their first gear
  static void Pass(int32 level);  // a level of the story, without its fight: opens what waits for it

  // Sends them one by one. None changes what the player has.
  using Requests = std::initializer_list<std::pair<const char*, std::function<void()>>>;
  static void ExpectRefused(Requests requests, const std::function<std::string()>& state = Owned);

  // From one widget to another, as a finger would.
  static void Drag(Handle<SceneObject> from, Handle<SceneObject> to);

  // Waits until it can be clicked, and does, whatever lies above it.
  template <class Widget>
  static testing::AssertionResult Click(Handle<Widget> widget) {
    Handle<SceneObject> object;
    if constexpr (std::is_same_v<Widget, SceneObject>)
      object = widget;
    else if (widget)
      object = widget->object;
    if (!object) return testing::AssertionFailure() << "there is nothing to click";
    if (!Play([&] { return object->ActiveInHierarchy() && EventCamera::Click(object); }, 5))
      return testing::AssertionFailure() << object->Path() << " can't be clicked";
    World::Advance(0.02f);
    return testing::AssertionSuccess();
  }
};
