#pragma once
#include "features/rooms/hall/BaseRoomInfoPanel.h"

// Stands in the game hall for team battles, whose rooms have a screen of their own.
class TeamBattleRoomPanel final : public BaseRoomInfoPanel {
 public:
  bool isShowTittleBar() const override { return false; }
  std::string TittleContext() const override { return ""; }

 protected:
  void InitRoom() override {}
  void AddRoomer(const Message<UIMsg>&) override {}
  void RemoveRoomer(const Message<UIMsg>&) override {}
};
