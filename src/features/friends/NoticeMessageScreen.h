#pragma once
#include <deque>
#include <string>

#include "ui/Screen.h"

class NoticeMessageControl;

// Invitations slide in, one after the other, and each gets one answer. Everybody goes through
// GameUIRoots::ShowResponsePopupTips.
class NoticeMessageScreen final : public Screen<NoticeMessageControl> {
 public:
  struct NoticeMsg {
    std::string msg;
    Action<const Args&> acceptCallback, refuseCallback, timeoutCallback;
    float stayTime = 0;  // s
    Args data;           // for the callbacks
  };
  static std::deque<NoticeMsg>& msgQue();
  static bool Renew(const NoticeMsg& again);     // the question that he hasn't answered yet, if it is the same
  static void TakeBack(const std::string& msg);  // of who wanted to be asked into a room, and doesn't come any more
  // Hides the invitation. In the city and the hall all come again once the display has loaded; elsewhere it is too
  // late.
  static void InterruptShowMessage();
  static inline bool IsWaiting = false;  // the display loads: none may come up now
  static inline bool IsShow = false;     // one is there

  void ShowInviteMessage();                     // the next one, unless one is there
  bool IsNew() const { return passed < 0.7f; }  // it has slid in for 0.3 s: nobody has read it yet

 private:
  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // the player can go on running
  void OnClickAcceptCallback();
  void OnClickRefuseCallback();
  void OnTweenerFinish();
  void OnShown();
  Routine TimeCountCancel();
  NoticeMsg HidePopUI();  // what was asked
  NoticeMsg curMsg;
  float passed = 0;  // s since it was asked
  Handle<RoutineRun> timeCoro;
};
