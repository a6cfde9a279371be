#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class TTOBInstanceResultControl;

// The end of a trial: won or lost, and then what it has brought.
class TTOBInstanceResultScreen final : public Screen<TTOBInstanceResultControl> {
 public:
  static inline bool isHostOut = false;  // which is why it ends for his guest
  static inline bool isOfGuest = false;  // it was another's run: the room may be gone by now
  void OnLoadSuccess() override;

  void ShowResult(bool show);
  void ShowSuccessResult(bool show);
  void ShowRewardpanel();
  void UpdateReward();

 private:
  Routine ShowBanner();
  void ShowTicket();
  void ShowDrops();
  void LeaveRoom();
  void CloseOnceCovered();
  void OnClickBackToCity();
  void OnClickBackLevel();
  void OnClickTryAgain();
  void GoToLobby();
  bool isWithFriend_ = false;
};
