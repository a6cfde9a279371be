/*
 * Decides what the player sees while a request waits, and what happens when its answer is late or
 * lost. Ask calls Await before it sends; Await registers the reply with Answers and, unless the
 * request is quiet, a covered wait with UINetWaitting. A wait then ends by reply, by time-out or
 * through EndLostWaits. Shared global records keep many failures from becoming many dialogs.
 */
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
#include "net/GatewayServer.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

namespace {

constexpr int32 kDialogDepth = 3600, kDialogOrder = 50;  // above everything

// What the player reads of requests without an answer, until he has said something to it.
struct FailedRequests {
  // One entry for each request that the dialog with the retry button stands for; a list that isn't
  // empty means that this dialog has been opened.
  std::vector<Action<>> again;
  bool isTold = false;
};
// Reading can change the record: with no dialog in the queue the old failures are dropped, so that
// a dialog closed from elsewhere can't silence later ones.
FailedRequests& Failed() {
  auto& failed = Global<FailedRequests>();
  if (GameUIRoots::GetPopDiagQueueCount() == 0) failed = {};  // the dialog has gone with all others
  return failed;
}

// The mark is set before the dialog opens and taken back when it closes, so a second failure in
// between adds no second dialog.
void TellFailure(const char* text) {
  if (CClientSendMessage::IsFailureTold()) return;
  Failed().isTold = true;
  GameUIRoots::SetPopDiaglogDepth(kDialogDepth, kDialogOrder);
  auto close = [] {
    Failed().isTold = false;
    GameUIRoots::RetrunDiaglogDepth();
  };
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", text, PopDlgStyle::PS_YES, close, nullptr);
}

// While those who have asked on a lost line hear that no answer will come.
struct LostLine {
  // isTold silences the single notices while the lost waits are ended; isSeen remembers whether
  // one of those requests had shown the player that it was waiting.
  bool isTold = false, isSeen = false;
};

struct ByTheWay {
  bool isAsked = false;
};

// The requests kept for another try are dropped first, so they aren't sent after the new login.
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
// The state is read at each call, so the result shouldn't be kept across a change into or out of a
// fight.
Ptr<NetProcessLayer> CClientSendMessage::GetNetProcessLayer() {
  auto state = GameAppStateManager::GetCurrentWorldState();
  bool acrossServers = state == GameAppState::BattlePVP || state == GameAppState::BattleCOG;
  return NetManager::GetNetProcessLayer(acrossServers ? eNetLayerType_CrossSrvPVP : eNetLayerType_GameLogic);
}

CClientSendMessage::ReplyWait CClientSendMessage::ReplyWait::IfGranted(Action<> call) const {
  return Then([call](const CNetRecvMsg& msg) {
    if (msg.nRetCode == 0) call();
  });
}
// Then replaces a callback set before, so Outcome can't be combined with an earlier Then or
// IfGranted.
CClientSendMessage::ReplyWait CClientSendMessage::ReplyWait::Outcome(Action<bool> granted) const {
  return Then([granted](const CNetRecvMsg& msg) { granted(msg.nRetCode == 0); }).OrElse([granted] { granted(false); });
}
// Adds to the time-out instead of replacing it: the earlier one runs first, and call follows.
CClientSendMessage::ReplyWait CClientSendMessage::ReplyWait::OrElse(Action<> call) const {
  ReplyWait wait = *this;
  wait.timeOut = [call, tell = timeOut](int32 code) {
    Guard("time-out", [&] { tell(code); });
    call();
  };
  return wait;
}

// The empty function matters. A null time-out on a request that isn't repeated would make Await
// register no wait at all.
CClientSendMessage::ReplyWait CClientSendMessage::OnlyWait(int32 seconds) {
  return {[](int32) {}, seconds};
}
CClientSendMessage::ReplyWait CClientSendMessage::OkDialog(int32 seconds) {
  return {On<&ShowCommonNetFailedDialog>(), seconds};
}
CClientSendMessage::ReplyWait CClientSendMessage::Quietly() { return {}; }
// Overrides the wait that each request chose, but just for those sent before ask returns. One sent
// later from a callback waits as usual.
void CClientSendMessage::AskQuietly(const Action<>& ask) {
  Global<ByTheWay>().isAsked = true;
  Guard("questions by the way", ask);
  Global<ByTheWay>().isAsked = false;
}
CClientSendMessage::ReplyWait CClientSendMessage::Retry() {
  return {.isRepeated = true};  // its time-out offers that
}
CClientSendMessage::ReplyWait CClientSendMessage::Reading() {
  return {.timeOut = [](int32) { TellFailure("uiOvertimeText"); }, .isRepeated = true};
}
// Repeated after a lost line, but silent when the 60 s run out, as the time-out does nothing.
CClientSendMessage::ReplyWait CClientSendMessage::ReadingQuietly() {
  constexpr int32 kPatience = 60;  // s: until a silent line has been given up, and is back
  ReplyWait wait = OnlyWait(kPatience).Hidden();
  wait.isRepeated = true;
  return wait;
}
CClientSendMessage::ReplyWait CClientSendMessage::RankTip() {
  ReplyWait wait = TipOnTimeout("UITips_GetRankFailed");
  wait.isRepeated = true;
  return wait;
}
CClientSendMessage::ReplyWait CClientSendMessage::TipOnTimeout(const char* pushKey) {
  return {[pushKey](int32) {
    if (!IsFailureTold()) Tip(pushKey);
  }};
}
// The event goes out even when the tip is held back, so listeners can still end their own waiting.
CClientSendMessage::ReplyWait CClientSendMessage::TellTimeout(MsgConst event, int32 seconds) {
  return {[event](int32) {
            if (!IsFailureTold()) Tip("uiGodChallengeTips_1");
            MessageDispatcher<MsgConst>::SendMessage(event, 0, "timeout");
          },
          seconds};
}

void CClientSendMessage::Await(Ptr<NetProcessLayer> server, int32 type, int32 code, const ReplyWait& wait,
                               Action<> again) {
  type = wait.type ? wait.type : type;
  // Replies are numbered right after their request: code 100 is answered by 101, unless the wait
  // names another.
  code = wait.code ? wait.code : code + 1;
  const bool isWaiting = (wait.timeOut || again) && !Global<ByTheWay>().isAsked &&
                         !AppGlobal::IsTestScene;  // there no server would answer
  // Runs when the connection was lost. A repeatable request is sent anew, through Reach for the
  // gateway; otherwise its time-out is called with 0. If the covered wait has already gone, one
  // that can't be repeated stays silent, so it isn't reported twice.
  auto isLost = [=, tell = wait.timeOut, isSeen = wait.showAnim] {
    // An earlier one of its kind may have ended the wait for both.
    if (UINetWaitting::HasResponse(type, code))
      UINetWaitting::RemoveWaitResponse(type, code);
    else if (!again)
      return;
    if (again) return server == GatewayProcessLayer() ? GatewayServer::Reach(again) : again();
    Global<LostLine>().isSeen |= isSeen;
    tell(0);
  };
  // Registered for quiet requests too, so their callbacks still hear the reply. The time is at
  // least 15 s: a wait of 5 s listens for 15, one of 40 for 40.
  Answers::Await(server, type, code, wait.answered, std::max(wait.seconds, commonTimeOut),
                 isWaiting ? Action<>(isLost) : nullptr);
  if (!isWaiting) return;
  // Without a time-out of its own the request must be repeatable, or isWaiting would be false; so
  // again is set when the dialog gets it.
  auto giveUp = [=, tell = wait.timeOut](int32 rc) {
    Answers::Forget(type, code);
    tell ? tell(rc) : ShowNetFailedDialog(again);
  };
  UINetWaitting::WaitResponse(type, code, static_cast<float>(wait.seconds), giveUp, wait.showAnim);
}

// With the line back, three lost requests give one tip at the end instead of three, and none if
// all were hidden. With the line still down, each time-out may speak for itself.
void CClientSendMessage::EndLostWaits(Ptr<NetProcessLayer> server) {
  const bool isBack = server->IsConnected();  // then one word is enough for all
  Global<LostLine>() = {.isTold = isBack};
  for (auto& isLost : Answers::TakeLost(server)) Guard("a lost reply", isLost);
  if (std::exchange(Global<LostLine>(), {}).isSeen && isBack) Tip("uiLineWasLost");
}

// However many requests have got no answer, the player reads it once.
void CClientSendMessage::ShowNetFailedDialog(Action<> action) {
  auto& failed = Failed();
  failed.again.push_back(std::move(action));
  // Later failures join the open dialog: after three, one press on retry sends all three.
  if (failed.again.size() > 1) return;
  GameUIRoots::SetPopDiaglogDepth(kDialogDepth, kDialogOrder);
  auto retry = [] {
    GameUIRoots::RetrunDiaglogDepth();
    // The list is taken out before the first retry, so one that fails again starts a new list.
    // Failed() is avoided here, as it would empty the list if the dialog had already left the
    // queue.
    for (auto& again : std::exchange(Global<FailedRequests>(), {}).again) Guard("another try", again);
  };
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiOvertimeText", PopDlgStyle::PS_YESNO, retry,
                                        On<&GoBackToLogin>(),
                                        {GetUIText("uiNetErrorRetry"), GetUIText("uiNetErrorRelogin")});
}

bool CClientSendMessage::IsFailureTold() {
  return Failed().isTold || !Failed().again.empty() || Global<LostLine>().isTold;
}

// What he has bought may have come, though the answer hasn't.
void CClientSendMessage::ShowCommonNetFailedDialog(int32) { TellFailure("uiNoAnswer"); }
