/*
 * Shows how long the player has to wait for a server and offers others that have no queue.
 * StartQueue fills in the figures each time it is called, but builds the list of other servers
 * just when the panel is about to open. A click on one of those goes through the login panel,
 * which has to accept the server before it is entered. Cancelling goes through the network while
 * there is a connection, and the panel then stays until the callback hides it.
 */
#include "account/login/QueuingPanel.h"

#include "account/AccountSystem.h"
#include "account/LoginScreen.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "net/send/Login.h"
#include "ui/SmallWords.h"

namespace {

constexpr const char* kSmooth = "1";
constexpr const char* kCrowded = "3";

// From an hour upwards the text is fixed at one hour. Below that the minutes are rounded down, but
// never under 1: 150 s gives 2, 3599 s gives 59, and 20 s gives 1 instead of 0.
std::string WaitText(int32 seconds) {
  if (seconds >= 3600) return GetUIText("login_queuetime_overhour", {"1"});
  return GetUIText("login_queuetime_min", {std::to_string(std::max(seconds / 60, 1))});
}

}  // namespace

void QueuingPanel::Fields(FieldList& f) {
  f("lbCurServer", lbCurServer)("lbQueueLength", lbQueueLength)("lbReadyTime", lbReadyTime);
  f("lbStatusDesc", lbStatusDesc)("spState", spState)("goQueueInfo", goQueueInfo);
  f("tableShowInfo", tableShowInfo, Optional)("gridServers", gridServers)("goServerItemTemp", goServerItemTemp);
  f("btnSwitchServer", btnSwitchServer)("btnCancel", btnCancel)("btnSure", btnSure);
}

void QueuingPanel::Init(Handle<LoginScreen> login) {
  loginScreen_ = login;
  BindClick(btnSwitchServer, On<&QueuingPanel::onClickSelectServer>(this));
  BindClick(btnCancel, On<&QueuingPanel::onClickCancel>(this));
  BindClick(btnSure, On<&QueuingPanel::onClickSure>(this));
}

// Can be called again while the panel is open: the figures are renewed, and the early return
// leaves the offered servers as they are, so that the rows don't change under the player's hand.
void QueuingPanel::StartQueue(int32 serverId, int32 queueLength, int32 readyTime,
                              const std::vector<Shared<ServerInfo>>& servers) {
  // Has to come first, since it sets curServerid_, by which UpdateRecommendServers leaves out the
  // server that is being waited for.
  updateQueue(serverId, queueLength, readyTime);
  if (object->ActiveSelf()) return;
  UpdateRecommendServers(servers);
  object->SetActive(true);
}

void QueuingPanel::updateQueue(int32 serverId, int32 queueLength, int32 readyTime) {
  curServerid_ = serverId;
  auto server = AccountSystem::Instance()->GetServerById(serverId);
  if (!server) return Console::Error("There is no server " + std::to_string(serverId));
  spState->spriteName = LoginScreen::GetServerStateStr(*server);
  lbCurServer->SetText(server->ServerName());
  // A crowded server has no place in a queue to report, so it gets an explanation and btnSure. For
  // any other status the length, the waiting time and btnCancel are shown instead.
  const bool isCrowded = server->status == kCrowded;
  if (isCrowded) {
    lbStatusDesc->SetText(GetUIText("login_server_tips2"));
  } else {
    lbQueueLength->SetText(std::to_string(queueLength));
    lbReadyTime->SetText(WaitText(readyTime));
  }
  Show(lbStatusDesc, isCrowded);
  Show(btnSure, isCrowded);
  Show(goQueueInfo, !isCrowded);
  Show(btnCancel, !isCrowded);
  // Comes after the widgets have been switched on and off, so that the table is laid out for those
  // that are now visible.
  if (tableShowInfo) tableShowInfo->Reposition();
}

void QueuingPanel::UpdateRecommendServers(const std::vector<Shared<ServerInfo>>& servers) {
  constexpr int32 kMax = 4;
  TransformExtension::DestroyAllChild(gridServers->object);
  int32 count = 0;
  for (auto& server : servers) {
    if (server->status != kSmooth || server->queue >= 1 || server->readyTime >= 1 || server->id == curServerid_)
      continue;
    // The test uses the count before it is raised: four rows are added with 0 to 3, and the fifth
    // server that fits ends the loop.
    if (count++ == kMax) break;
    AddChild(gridServers->object, goServerItemTemp)->Show(server, On<&QueuingPanel::onClickServer>(this));
  }
  Show(goServerItemTemp, false);
  Show(object->Find("others"), count > 0);  // the line above them
  gridServers->Reposition();
}

// The row carries its server in ServerItemsControl, where Show has put it. The click sounds like a
// success only if the server was accepted and entering it was asked for too.
void QueuingPanel::onClickServer(Handle<SceneObject> item) {
  auto panel = loginScreen_->loginPanel;
  bool isAsked = panel->SetCurrentServer(item->Get<ServerItemsControl>()->serverInfo);
  if (isAsked) {
    // Hidden before entering: if the new server has a queue as well, StartQueue then finds the
    // panel inactive and builds the list anew.
    object->SetActive(false);
    isAsked = panel->EnterServer();
  }
  SoundManager::PlayUISound(isAsked ? UISoundID::BtnNormalClick : UISoundID::NoClick);
}

void QueuingPanel::onClickSelectServer() {
  const bool isAsked = loginScreen_->loginPanel->OpenServerSelectPanel();
  SoundManager::PlayUISound(isAsked ? UISoundID::BtnNormalClick : UISoundID::NoClick);
}

// Belongs to the crowded case, where there is no queue to leave, so nothing is sent.
void QueuingPanel::onClickSure() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  object->SetActive(false);
}

void QueuingPanel::onClickCancel() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  if (!GameAppStateManager::Instance()->IsGateValid()) return EndQueue();  // it has ended with the connection
  CClientSendMessage::CancelServerQueueReq(curServerid_, {this, [this] { object->SetActive(false); }});
}
