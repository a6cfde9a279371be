#pragma once
#include "account/LoginPanel.h"
#include "account/ServerInfo.h"
#include "ui/Screen.h"

class LoginScreenControl2;

// The screen of the login scene. Its panel does the work.
class LoginScreen final : public Screen<LoginScreenControl2> {
 public:
  Handle<LoginPanel> loginPanel;

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void StartLogin();
  void CreateOneRole(int32 job);

  static void PlayMusic();  // what the player has chosen for it in the handbook, or its own

  // The sprite for how full a server is.
  static std::string GetServerStateStr(int32 state, int32 queueCount, int32 queueTime);
  static std::string GetServerStateStr(const ServerInfo& server);

 private:
  Routine DestroyLeftovers();
};
