#pragma once
#include <string>

#include "ui/Holds.h"
#include "ui/Screen.h"

class TTOBFightUIControl;
enum class MsgConst : int32;
enum class UIMsg : int32;

void HoldControls(bool hold);  // joystick and camera

// Beside the combat panel during a whole trial: layer, score, coins, and how the party stands.
class TTOBFightUIScreen final : public Screen<TTOBFightUIControl> {
 public:
  Held<HoldControls> rests;  // between the last boss and the next layer
  int32 layer = -1;          // shown last
  void UpdateScreen();
  void SetScore(int32 score);
  void AddScore(int32 score);  // counts up
  void SetActive(bool show);
  void ShowTip(const std::string& layer, const std::string& diff, float delay, bool isUpdate);

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void EnableJoystick(bool) override {}  // the fight goes on
  void OnClose() override;

 private:
  void OnClickArrow();
  void OnReborn();
  void OnCoins(const Message<UIMsg>& message);
  bool bIsShow = true;  // the panel at the side has slid in
  int32 rankScoreNum = 0;
};
