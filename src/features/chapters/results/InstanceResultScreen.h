#pragma once
#include "Forward.h"
#include "player/LedHero.h"
#include "ui/Screen.h"

class InstanceResultScreenControl;
enum class MsgConst : int32;

// The view of a level that was passed.
class InstanceSuccessResult final : public Component {
 public:
  int32 ActivityOpenId = 0;  // of a chapter that opened meanwhile
  void Show(Shared<Proto::CS::InstanceLeaveRes> reply);

 private:
  Shared<Proto::CS::InstanceLeaveRes> mLeaveRes;
};

// The end of a level: asks the server to leave it; its answer says whether the level was passed and what it brought.
class InstanceResultScreen final : public Screen<InstanceResultScreenControl> {
 public:
  static void Show();

  Shared<Proto::CS::InstanceLeaveRes> mLeaveRes;  // the last one
  bool isAnswered = false;                        // by the server

  void OnLoadSuccess() override;
  void OnClose() override;

  void OnInstanceLeaveRes(Shared<Proto::CS::InstanceLeaveRes> reply);
  void OnInstanceLeaveFaild();
  void OnInstanceEnterRes();  // once more
  void ShowNetWaitingMask(bool show);
  void ShowBanner();  // the drops are picked
  void ShowFaildReward();
  void ShowEndButton();
  void ShowSuccessResult(bool show);

 private:
  void Report();  // until the server has answered
  void TellGuide();
  void RecordTasks();
  void BackToCity();
  Routine PickDrops(Shared<Proto::CS::InstanceLeaveRes> reply);
  Routine Banner();
  void OnRoleLevelUp();
  void OnActivity(const Message<MsgConst>& message);  // a level of the chapter has opened for some minutes

  Handle<InstanceSuccessResult> mSuccessResult;
  Held<LeadHero> waits_;  // there is nothing to click until it has more to show
};
