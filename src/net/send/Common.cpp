#include "net/send/Common.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "net/CNetRecvMsg.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

namespace {

constexpr int32 kDialogDepth = 3600, kDialogOrder = 50;  // above everything

// What the player reads of requests without an answer, until he has said something to it.
struct FailedRequests {
  std::vector<Action<>> again;
  bool isTold = false;
};
FailedRequests& Failed() {
  auto& failed = Global<FailedRequests>();
  if (GameUIRoots::GetPopDiagQueueCount() == 0) failed = {};  // the dialog has gone with all others
  return failed;
}

void GoBackToLogin() {
  Failed() = {};
  GameUIRoots::RetrunDiaglogDepth();
  SoundManager::StopAllBGM();
  AchievementMangaer::CloseAchievementFun();
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::ReLogin);
}

}  // namespace

Ptr<NetProcessLayer> CClientSendMessage::GatewayProcessLayer() {
  return NetManager::GetNetProcessLayer(eNetLayerType_Gateway);
}
Ptr<NetProcessLayer> CClientSendMessage::GameLogicProcessLayer() {
  return NetManager::GetNetProcessLayer(eNetLayerType_GameLogic);
}
Ptr<NetProcessLayer> CClientSendMessage::GetNetProcessLayer() {
  auto state = GameAppStateManager::GetCurrentWorldState();
  bool acrossServers = state == GameAppState::BattlePVP || state == GameAppState::BattleCOG;
  return NetManager::GetNetProcessLayer(acrossServers ? eNetLayerType_CrossSrvPVP : eNetLayerType_GameLogic);
}

void CClientSendMessage::CheckTimeout(int32 cmdType, int32 cmdCode, MsgConst msgId, int32 seconds, bool showAnimal) {
  CheckTimeout(cmdType, cmdCode, TellTimeout(msgId).timeOut, seconds, showAnimal);
}

CClientSendMessage::ReplyWait CClientSendMessage::ReplyWait::IfGranted(Action<> call) const {
  return Then([call](const CNetRecvMsg& msg) {
    if (msg.nRetCode == 0) call();
  });
}
CClientSendMessage::ReplyWait CClientSendMessage::ReplyWait::Outcome(Action<bool> granted) const {
  return Then([granted](const CNetRecvMsg& msg) { granted(msg.nRetCode == 0); }).OrElse([granted] { granted(false); });
}
CClientSendMessage::ReplyWait CClientSendMessage::ReplyWait::OrElse(Action<> call) const {
  ReplyWait wait = *this;
  wait.timeOut = [call, tell = timeOut](int32 code) {
    Guard("time-out", [&] { tell(code); });
    call();
  };
  return wait;
}

CClientSendMessage::ReplyWait CClientSendMessage::OnlyWait(int32 seconds) {
  return {[](int32) {}, seconds};
}
CClientSendMessage::ReplyWait CClientSendMessage::OkDialog(int32 seconds) {
  return {On<&ShowCommonNetFailedDialog>(), seconds};
}
CClientSendMessage::ReplyWait CClientSendMessage::Retry(Action<> again, int32 seconds) {
  return {[again](int32) { ShowNetFailedDialog(again); }, seconds};
}
CClientSendMessage::ReplyWait CClientSendMessage::TipOnTimeout(const char* pushKey) {
  return {[pushKey](int32) { Tip(pushKey); }};
}
CClientSendMessage::ReplyWait CClientSendMessage::TellTimeout(MsgConst event, int32 seconds) {
  return {[event](int32) {
            Tip("uiGodChallengeTips_1");
            MessageDispatcher<MsgConst>::SendMessage(event, 0, "timeout");
          },
          seconds};
}

void CClientSendMessage::CheckTimeout(int32 cmdType, int32 cmdCode, Action<int32> callback, int32 seconds,
                                      bool showAnim) {
  if (AppGlobal::IsTestScene) return;  // no server is there to answer
  UINetWaitting::WaitResponse(cmdType, cmdCode, static_cast<float>(seconds), std::move(callback), showAnim);
}

// However many requests have got no answer, the player reads it once.
void CClientSendMessage::ShowNetFailedDialog(Action<> action) {
  auto& failed = Failed();
  failed.again.push_back(std::move(action));
  if (failed.again.size() > 1) return;
  GameUIRoots::SetPopDiaglogDepth(kDialogDepth, kDialogOrder);
  auto retry = [] {
    GameUIRoots::RetrunDiaglogDepth();
    for (auto& again : std::exchange(Global<FailedRequests>(), {}).again) Guard("another try", again);
  };
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiOvertimeText", PopDlgStyle::PS_YESNO, retry,
                                        On<&GoBackToLogin>(),
                                        {GetUIText("uiNetErrorRetry"), GetUIText("uiNetErrorRelogin")});
}

bool CClientSendMessage::IsFailureTold() { return Failed().isTold || !Failed().again.empty(); }

void CClientSendMessage::ShowCommonNetFailedDialog(int32) {
  if (IsFailureTold()) return;
  Failed().isTold = true;
  GameUIRoots::SetPopDiaglogDepth(kDialogDepth, kDialogOrder);
  auto close = [] {
    Failed().isTold = false;
    GameUIRoots::RetrunDiaglogDepth();
  };
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiOvertimeText", PopDlgStyle::PS_YES, close, nullptr);
}
