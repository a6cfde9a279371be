#pragma once
#include "ui/Screen.h"

class PowerBuyScreenControl;
enum class MsgConst : int32;

// Stamina for diamonds, several times at once if the player likes.
class PowerBuyScreen final : public Screen<PowerBuyScreenControl> {
 public:
  void SetMultip(int32 multi);
  void OnLoadSuccess() override;
  void InitLanguage() override;

 private:
  void RefreshScreen();
  bool IsRefused() const;  // and says why
  void OnBuyPower();
  void OnGuideBuyPower();
  void OnMsg_BuyPowerRes(const Message<MsgConst>& message);
  int32 multi_ = 1, remainingTimes = 0;
  int32 costId = 1000, costNum = 0, powerBuyGet = 0;
};
