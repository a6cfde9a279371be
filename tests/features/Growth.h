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

  // Sends them one by one. None changes what the player has.
  using Requests = std::initializer_list<std::pair<const char*, std::function<void()>>>;
  static void ExpectRefused(Requests requests, const std::function<std::string()>& state = Owned);

  // Waits until it can be clicked, and does.
  template <class Widget>
  static testing::AssertionResult Click(Handle<Widget> widget) {
    return ClickOnceShown([&] { return widget; }, 5);
  }
};
