/*
 * Fills a lobby row for a team battle's room and supplies the difficulty text that the filter
 * chips and the room's own screen use too. InitData() writes the labels from the room's data.
 * Modes from kFirstHardMode up get another form of difficulty text and an icon.
 */
#include "features/versus/team/TeamBattleRoomItem.h"

#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "ui/SmallWords.h"

constexpr int32 kFirstHardMode = 2;

void TeamBattleRoomItem::Fields(FieldList& f) {
  BaseRoomItem::Fields(f);
  f("lbInstance", lbInstance)("lbBoss", lbBoss)("lbDifficulty", lbDifficulty)("lbLimitLv", lbLimitLv);
  f("lbLimitFight", lbLimitFight)("spHardMode", spHardMode);
}

std::string TeamBattleRoomItem::GetInstanceTypeName(int32 instanceType) {
  return GetUIText(instanceType == Proto::CS::GuildInstanceType ? "uiGuildInstance" : "uiMoreInstance");
}
std::string TeamBattleRoomItem::GetDifficultyStr(int32 hardMode, int32 diff) {
  // Difficulty 40 in mode 1 gives 40. In mode 2 it gives 60[91b9ff](40)[-], a fixed 60 followed by
  // the tagged number.
  const std::string number = std::to_string(diff);
  return hardMode < kFirstHardMode ? number : "60[91b9ff](" + number + ")[-]";
}
void TeamBattleRoomItem::SetHardModeIcon(Handle<Sprite> sprite, int32 hardMode) {
  sprite->spriteName =
      hardMode < kFirstHardMode ? "" : DataManager::Instance()->GetHardModeIconName(hardMode, false).second;
}

void TeamBattleRoomItem::InitData(const CustomRoomProperty& room) {
  // A room counts as locked when it has a password.
  Show(goLock, !room.RoomPasswordLock.empty());
  lbRoomName->SetText(NameOf(room));
  lbRoomerNum->SetText(std::to_string(room.AllRoomerNum()) + "/" + std::to_string(room.MaxRoomNum));
  lbInstance->SetText(GetInstanceTypeName(room.TeamBattleType));
  lbBoss->SetText(TeamBattleTexts::InstanceName(room.TeamBattleType));
  lbDifficulty->SetText(GetUIText("uiShowLevel2", {GetDifficultyStr(room.DifficultyMode, room.Difficulty)}));
  lbLimitLv->SetText(LevelLimitText(room.MatchingMinLevel, room.MatchingMaxLevel));
  // A power of 0 stands for no limit and is shown in words.
  const int32 power = room.MatchingFightForce;
  lbLimitFight->SetText(power ? std::to_string(power) : GetUIText("uiUnlimit"));
  SetHardModeIcon(spHardMode, room.DifficultyMode);
  RefreshRoomState(room.RoomStatus);
}
