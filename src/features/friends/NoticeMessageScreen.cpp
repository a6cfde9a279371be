/*
 * Shows invitations one at a time in a popup that slides in, counts down and slides out.
 * ShowInviteMessage takes the front of the queue and starts the tween; its end starts the
 * countdown, and an answer or the end of the time goes through HidePopUI to one of the request's
 * callbacks. The end of the way out brings the next request. IsShow tells whether a request is up,
 * and IsWaiting holds the queue back.
 */
#include "features/friends/NoticeMessageScreen.h"

#include "app/AppGlobal.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/InCity.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/PvpMainScreen.h"
#include "lang/Statics.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/ScreenKeys.h"
#include "ui/UIControlBase.h"

class NoticeMessageControl final : public UIControlBase {
 public:
  Handle<SceneObject> goMsgPop;
  Handle<PositionTween> tweener;  // brings it in and out
  Handle<Label> lbMsg;
  Handle<Button> btnAccept, btnRefuse;
  Handle<Sprite> spTimeProgress;
  // Set by the screen at load, and called when the object is enabled again.
  Action<> onShown;
  void OnEnable() override { onShown(); }
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("goMsgPop", goMsgPop)("tweener", tweener)("lbMsg", lbMsg)("btnAccept", btnAccept)("btnRefuse", btnRefuse);
    f("spTimeProgress", spTimeProgress);
  }
};

// The queue is global, so requests can wait before the screen is there; OnLoadSuccess then shows
// the first.
std::deque<NoticeMessageScreen::NoticeMsg>& NoticeMessageScreen::msgQue() { return Global<std::deque<NoticeMsg>>(); }

// Requests count as the same if their text is equal. False means that it is neither shown nor
// waiting, and nothing has been added.
bool NoticeMessageScreen::Renew(const NoticeMsg& again) {
  auto screen = GameUIRoots::Get<NoticeMessageScreen>();
  if (screen && IsShow && screen->curMsg.msg == again.msg) {
    screen->curMsg = again;
    // The running countdown reads this member, so it goes on from a full bar.
    screen->passed = 0;  // who asks again is heard as long again
    return true;
  }
  auto waiting = std::ranges::find(msgQue(), again.msg, &NoticeMsg::msg);
  if (waiting == msgQue().end()) return false;
  *waiting = again;
  return true;
}

// Withdraws requests without calling one of their callbacks. Those without data are left alone.
void NoticeMessageScreen::TakeBack(const std::string& msg) {
  auto isMeant = [&](const NoticeMsg& asked) {
    return asked.msg == msg && !asked.data.empty() && asked.data[0].Or(std::string()).empty();
  };
  std::erase_if(msgQue(), isMeant);
  if (auto screen = GameUIRoots::Get<NoticeMessageScreen>(); screen && IsShow && isMeant(screen->curMsg))
    screen->HidePopUI();
}

void NoticeMessageScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnAccept, On<&NoticeMessageScreen::OnClickAcceptCallback>(this));
  BindClick(control->btnRefuse, On<&NoticeMessageScreen::OnClickRefuseCallback>(this));
  control->tweener->onFinished.Add(On<&NoticeMessageScreen::OnTweenerFinish>(this));
  control->onShown = On<&NoticeMessageScreen::OnShown>(this);
  // Must come before the next call, which returns at once while the flag is set.
  IsShow = false;
  ShowInviteMessage();
}

// Hiding has ended its time: it gets it anew.
void NoticeMessageScreen::OnShown() {
  // If the tween is still running, its own end will start the countdown.
  if (IsShow && !control->tweener->Enabled()) OnTweenerFinish();
}

// The player has accepted another invitation, or gone into a room by himself.
static bool IsTooLate() {
  return AppGlobal::isInPvp && MultiplayManager::Instance()->RoomProperty && !PvpMainScreen::MayStopSearch();
}
static void LetPass(const NoticeMessageScreen::NoticeMsg& asked) {
  // IsTooLate comes first because it makes sure that RoomProperty is there. An invitation to the
  // very room he is in is dropped without a timeout, since he has come.
  const bool isWithHim = IsTooLate() && !asked.data.empty() &&
                         asked.data[0].Or(std::string()) == MultiplayManager::Instance()->RoomProperty->RoomName;
  if (!isWithHim) asked.timeoutCallback(asked.data);
}

void NoticeMessageScreen::ShowInviteMessage() {
  if (IsShow) return;
  // The queue is emptied before the callbacks run, so one that adds a request does not disturb the
  // loop.
  if (IsTooLate())
    for (auto& asked : std::exchange(msgQue(), {})) LetPass(asked);
  Show(control->goMsgPop, !msgQue().empty());
  if (msgQue().empty()) return;
  curMsg = msgQue().front();
  msgQue().pop_front();
  control->lbMsg->SetText(curMsg.msg);
  control->spTimeProgress->fillAmount = 1;
  passed = 0;
  // Set before the tween starts, because OnTweenerFinish tells the way in from the way out by it.
  IsShow = true;
  control->tweener->PlayForward();
}

void NoticeMessageScreen::OnTweenerFinish() {
  if (IsShow) {
    timeCoro = control->StartRoutine(TimeCountCancel());
    return;
  }
  Show(control->goMsgPop, false);  // a tall display would show its edge
  if (!IsWaiting) ShowInviteMessage();
}

// Ends when the time is over or the player is bound elsewhere. With a stay of 10 s and 4 s passed,
// the bar stands at 0.6.
Routine NoticeMessageScreen::TimeCountCancel() {
  for (passed = 0; passed <= curMsg.stayTime && !IsTooLate();) {
    passed += Time::unscaledDeltaTime;  // his friend waits, whether the fight stands or not
    control->spTimeProgress->fillAmount = (curMsg.stayTime - passed) / curMsg.stayTime;
    AWAIT(EndOfFrame());
  }
  LetPass(HidePopUI());
}

// A refusal here leaves the popup and its countdown running, so he can still accept afterwards.
void NoticeMessageScreen::OnClickAcceptCallback() {
  if (!IsShow) return;
  if (ScreenKeys::IsLed()) return Refuse("uiGuideFirst");                   // it would point at what the room covers
  if (GameUIRoots::Get<DrawRewardsPanel>()) return Refuse("uiDrawsFirst");  // he would never see what he has paid for
  const auto asked = HidePopUI();
  asked.acceptCallback(asked.data);
}
void NoticeMessageScreen::OnClickRefuseCallback() {
  if (!IsShow) return;
  const auto asked = HidePopUI();
  asked.refuseCallback(asked.data);
}

// The next may come while this one's answer is being dealt with.
NoticeMessageScreen::NoticeMsg NoticeMessageScreen::HidePopUI() {
  // Stopped first, so that an answered request does not time out as well.
  control->StopRoutine(timeCoro);
  IsShow = false;
  control->tweener->PlayReverse();
  // The request moves to the caller, and curMsg is not to be read until ShowInviteMessage fills it
  // again.
  return std::move(curMsg);
}

void NoticeMessageScreen::InterruptShowMessage() {
  AtReset([] { IsWaiting = false; });
  // Set before the popup is hidden, or the end of its way out would bring up the next request.
  IsWaiting = true;
  // Back at the front, the interrupted request keeps its turn and later gets its full time again.
  if (auto screen = GameUIRoots::Get<NoticeMessageScreen>(); screen && IsShow) msgQue().push_front(screen->HidePopUI());
  // In the city the queue is kept for later; elsewhere the waiting requests time out at once.
  if (IsInCity()) return;
  for (auto& asked : std::exchange(msgQue(), {})) asked.timeoutCallback(asked.data);
}

SCREEN(NoticeMessageScreen);
