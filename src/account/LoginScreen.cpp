/*
 * Runs the login scene's screen: once loaded, it starts the music, adds a LoginPanel to the
 * goLogin object and hands it this screen. Later calls to log in or create a role pass straight to
 * that panel and do nothing while there is none. It also picks the sprite for a server's state.
 */
#include "account/LoginScreen.h"

#include "account/AccountSystem.h"
#include "account/LoginScreenControl2.h"
#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/Language.h"
#include "db/db_game.pb.h"
#include "engine/files/Preferences.h"

void LoginScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  PlayMusic();
  loginPanel = control->goLogin->object->Add<LoginPanel>();
  // The panel gets its screen before Init, so Init can already rely on it.
  loginPanel->SetLoginScreen(this);
  loginPanel->Init();
  StartRoutine(DestroyLeftovers());
  QevCollectClient::EnterLoginScreen();
}

void LoginScreen::PlayMusic() {
  const std::string role = std::to_string(AccountSystem::Instance()->accountData().role_id());
  // The choice is stored per role id; -1 stands for none stored and leads to the default track.
  const int32 chosen = Preferences::GetInt("Login_BGM_" + role, -1);
  SoundManager::StopBGM(eBGMType::eBGMType_Normal);  // that of the heroes to choose from
  if (chosen == -1)
    SoundManager::PlayUIBGM(UISoundID::LoginBgm, true, 0);
  else
    SoundManager::PlayAnyBGM(chosen, true);
}

void LoginScreen::InitLanguage() {
  ScreenBase::InitLanguage();
  if (control->lbBtnSwitchAcc) control->lbBtnSwitchAcc->SetText(GetUIText("uiLoginTitle"));
}

Routine LoginScreen::DestroyLeftovers() {
  AWAIT(Seconds(0.5f));
  if (auto canvas = CommonUtil::Find("Canvas 1")) Destroy(canvas);
}

void LoginScreen::OnClose() {
  if (loginPanel) loginPanel->OnClose();
  SoundManager::StopAllBGM();
  ScreenBase::OnClose();
}

void LoginScreen::StartLogin() {
  if (loginPanel) loginPanel->StartLogin();
}
void LoginScreen::CreateOneRole(int32 job) {
  if (loginPanel) loginPanel->ShowCreateRolePanel(job);
}

std::string LoginScreen::GetServerStateStr(int32 state, int32 queueCount, int32 queueTime) {
  static constexpr const char* sprites[] = {"Pic_WeiHu", "Pic_LiuChang", "Pic_HuoBao", "Pic_YongJi"};
  // Any queue or waiting time outranks the state: state 1 with 3 players queued gives Pic_HuoBao,
  // not Pic_LiuChang.
  if (queueCount >= 1 || queueTime >= 1) return "Pic_HuoBao";
  // A state outside 0 to 3 gives an empty name.
  return state >= 0 && state < std::ssize(sprites) ? sprites[state] : "";
}
std::string LoginScreen::GetServerStateStr(const ServerInfo& server) {
  return GetServerStateStr(Ex::ParseInt(server.status), server.queue, server.readyTime);
}

SCREEN(LoginScreen);
