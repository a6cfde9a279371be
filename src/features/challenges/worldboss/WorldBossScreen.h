#pragma once
#include <string>

#include "ui/Screen.h"

class WorldBossScreenControl;

// Before the fight of all players against one boss.
class WorldBossScreen final : public Screen<WorldBossScreenControl> {
 public:
  static std::string GetOpenTime(const std::string& openTime, int32 minutes);  // today: "20:30:00 - 21:15:00"
  void OnLoadSuccess() override;
  void OnEnter();  // the server lets the player in

 private:
  void UpdateItemInfo();
  void OnClickStart();
};
