/*
 * Describes a multiplayer room in plain numbers and texts, so that it can travel as named
 * properties and be listed, updated and sorted. Of makes one from a listing, ToDictionary turns it
 * back into properties, and ChangeRoomExtraProperty brings it up to date. Fields that stand for an
 * enum are kept as int32, the form in which they are sent.
 */
#pragma once
#include <string>
#include <vector>

#include "lang/Map.h"
#include "lang/Pointers.h"
#include "lang/Types.h"

// Declared without their contents, which is enough for the signatures below; whoever calls those
// methods needs the full types.
struct RelayProperty;
struct RelayRoom;

// Travels between clients as its number, so a new state belongs at the end: one put in the middle
// would shift the meaning of those after it.
enum class TeamRoomStatus : int32 { Organizing, Fighting, Ending, Finish };
enum class InstanceRankType : int32 { None, Help, isPhotobomb, isWaitJoin };
enum class PvpAttrType : int32 { PvpFairAttrMode, PvpRealAttrMode, PvpFairMode, Max };

// A multiplayer room as its host describes it to everybody.
struct CustomRoomProperty {
  std::string RoomId = {}, RoomName = {}, RoomContent = {};
  std::string RoomPasswordLock = {};  // empty: open
  int32 LevelId = 0;                  // instance
  int32 MatchingMinLevel = 0, MatchingMaxLevel = 0;
  int32 MatchingFightForce = 0, MatchingFightForceMax = 0;
  std::string CreatorId = {}, CreatorName = {};
  // Come from the relay's listing through Of. Property changes don't touch them.
  int32 CurRoomNum = 0, MaxRoomNum = 0;
  int32 BattleMode = 0;  // a MultiplayerType
  int32 Difficulty = 0;
  int32 RoomStatus = 0;  // a TeamRoomStatus
  int32 GuildId = 0;
  int32 AiPlayerNum = 0;
  int32 DifficultyMode = 0;
  int32 RandomSeed = 0;
  int32 TeamBattleType = 0;
  int32 Rank = 0, Chapter = 0;
  // Within the struct this name hides the enum of the same name, which has to be written with a
  // leading :: here.
  int32 InstanceRankType = 0;
  int32 TriedTier = 0;
  int32 PvpMode = 0;  // a PvpAttrType
  int32 ScenceId = 0, RandomTime = 0;
  std::string RandomEnemyPos = {};
  int32 RankLevel = 0;

  // Computer players take seats too: two people and two of them fill a room for four.
  int32 AllRoomerNum() const { return CurRoomNum + AiPlayerNum; }
  bool IsFull() const { return AllRoomerNum() >= MaxRoomNum; }

  static Shared<CustomRoomProperty> Of(const RelayRoom& room);  // as a lobby lists it
  Map<std::string, RelayProperty> ToDictionary() const;
  void ChangeRoomExtraProperty(const Map<std::string, RelayProperty>& changed);  // name, creator and draws stay

  enum class RoomSortType { RoomName, RoomLevel, RoomFightForce };
  static void SortRoom(std::vector<Shared<CustomRoomProperty>>& rooms, RoomSortType sortType, bool isAscending);
};
