/*
 * Shows the waiting time of a match and lets the player cancel it. A repeating timer runs from
 * Show to Hide, and cancelling hides the tips before the owner hears of it.
 */
#include "features/challenges/gods/ChallengeGodLoadingTips.h"

#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"

void ChallengeGodLoadingTips::Show(Action<> onCanceled) {
  object->SetActive(true);
  mControls = Get<ChallengeGodLoadingTipsControl>();
  BindClick(mControls->btnCancelMatching, On<&ChallengeGodLoadingTips::OnClickCancel>(this));
  onCanceled_ = std::move(onCanceled);
  loadingSeconds = 0;
  // Stops the timer of an earlier Show, or the clock would run at double speed.
  CancelInvoke();
  InvokeRepeating(On<&ChallengeGodLoadingTips::Tick>(this), 0, 1);
}

void ChallengeGodLoadingTips::Hide() {
  CancelInvoke();
  onCanceled_ = nullptr;
  object->SetActive(false);
}

void ChallengeGodLoadingTips::OnClickCancel() {
  // Copied first, as Hide clears the member.
  auto canceled = onCanceled_;
  Hide();
  canceled();
}

void ChallengeGodLoadingTips::Tick() {
  static constexpr const char* kDots[] = {"...", "..", "."};
  // Counted before drawing, so the first tick shows 00:01. At 75 the clock reads 01:15, and 75 % 3
  // = 0 picks three dots.
  loadingSeconds++;
  char time[16];
  std::snprintf(time, sizeof time, "%02d:%02d", loadingSeconds / 60, loadingSeconds % 60);
  mControls->lblCancelMatchingTime->SetText(time);
  mControls->lblCancelMatchingTitle->SetText(GetUIText("uiCOGBattleMatching", {kDots[loadingSeconds % 3]}));
}

void ChallengeGodOfflineLoadingTips::Show(Action<> onCanceled) {
  ChallengeGodLoadingTips::Show(std::move(onCanceled));
  // Must follow the base's Show, whose CancelInvoke would drop this request. Hide drops it in the
  // same way.
  Invoke({this, [] { CClientSendMessage::SendCOGOfflineQuickMatch(Store()->COGCurrentInstanceId); }}, 1);
}
