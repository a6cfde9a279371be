/*
 * Declares the lobby row of a team battle's room. The texts and the icon come from static helpers,
 * so other screens can use them without having a row.
 */
#pragma once
#include <string>

#include "features/rooms/lobby/BaseRoomItem.h"

class Sprite;

// A team battle's room in the lobby.
class TeamBattleRoomItem final : public BaseRoomItem {
 public:
  static std::string GetInstanceTypeName(int32 instanceType);
  static std::string GetDifficultyStr(int32 hardMode, int32 diff);
  static void SetHardModeIcon(Handle<Sprite> sprite, int32 hardMode);

  Handle<Label> lbInstance, lbBoss, lbDifficulty, lbLimitLv, lbLimitFight;
  Handle<Sprite> spHardMode;
  void Fields(FieldList& f) override;

 protected:
  void InitData(const CustomRoomProperty& room) override;
};
