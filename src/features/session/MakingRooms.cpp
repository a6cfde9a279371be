// What a host says of his room, and the way into another's.
#include <algorithm>

#include "com/com_role.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

namespace {

// Writes the player's own role into the room. It serves both a new room and a changed one, so a
// name left empty is replaced by the default each time.
void SignAsCreator(CustomRoomProperty& room) {
  const auto& role = *Store()->RoleBaseInfo;
  if (room.RoomName.empty()) {
    room.RoomName = GetUIText("PvpDefltRoomName", {role.name()});
    std::ranges::replace(room.RoomName, ';', ' ');  // it parts the fields of an invitation
  }
  // The id is kept as text, the form in which it is compared with GameNetPortal::OwnId to tell the
  // host from his guests.
  room.CreatorId = std::to_string(role.id());
  room.CreatorName = role.name();
  room.DifficultyMode = Store()->DifficultyMode();
}

// The common end of making a room in each mode. The room is signed and given its mode before it is
// shared, and it becomes the current room before the connection starts, so both work with finished
// properties.
void Host(CustomRoomProperty room, MultiplayerType mode) {
  SignAsCreator(room);
  room.BattleMode = static_cast<int32>(mode);
  auto shared = MakeShared<CustomRoomProperty>(std::move(room));
  MultiplayManager::Instance()->InitCurRoomProperty(shared);
  GameNetPortal::Instance()->StartHostRelayTransport(*shared);
}

}  // namespace

void MultiplayManager::InstanceRankStartHostConnect(CustomRoomProperty room) {
  // A room he still holds is left first, since Host puts the new one in its place.
  if (RoomProperty) GameNetPortal::Instance()->StopConnection(false);
  auto tables = DataManager::Instance();
  room.RandomSeed = tables->getInstanceRankSeed(room.LevelId, room.Difficulty, room.Rank);  // as the fight will
  // Without a row for this level and difficulty the chapter stays as the caller gave it.
  if (auto row = tables->GetInstByIdByDiff(room.LevelId, room.Difficulty)) room.Chapter = row->chapter_id();
  Host(room, MultiplayerType::InstanceRank);
}

void MultiplayManager::TeamBattleStartHostConnect(CustomRoomProperty room) { Host(room, MultiplayerType::TeamBattle); }

void MultiplayManager::PvpStartHostConnect(CustomRoomProperty room) {
  constexpr int32 kDraws = 6002;
  auto tables = DataManager::Instance();
  if (auto season = Store()->PvpSeasonInfoRes) room.RankLevel = season->rank();
  // Scene, time and enemy positions are drawn once, by the host, and go into the room before it is
  // announced. Guests can then read them instead of drawing their own.
  room.ScenceId = tables->GetPVPRandomScence(kDraws);
  room.RandomTime = tables->GetPVPRandomTime(kDraws);
  room.RandomEnemyPos = tables->GetPVPRandomMonsterPos(kDraws);
  Host(room, MultiplayerType::PVP);
}

void MultiplayManager::TTOBStartHostConnect(CustomRoomProperty room) { Host(room, MultiplayerType::BossRush); }

void MultiplayManager::TeamBattleChangeHostConnect(const std::string& password, int32 limitFight) {
  // This changes the current room in place and then announces it, so there must be one already.
  RoomProperty->RoomPasswordLock = password;
  RoomProperty->MatchingFightForce = limitFight;
  ModifyRoomCustomProperties(*RoomProperty);
}

void MultiplayManager::PvpChangeHostConnect(const CustomRoomProperty& changed) {
  // Only what the host may edit is copied. Scene, time and enemy positions stay as they were drawn
  // when the room was made.
  auto& room = *RoomProperty;
  room.RoomName = changed.RoomName;
  room.RoomPasswordLock = changed.RoomPasswordLock;
  room.MatchingMinLevel = changed.MatchingMinLevel;
  room.MatchingMaxLevel = changed.MatchingMaxLevel;
  room.MatchingFightForce = changed.MatchingFightForce;
  room.MatchingFightForceMax = changed.MatchingFightForceMax;
  room.MaxRoomNum = changed.MaxRoomNum;
  room.PvpMode = changed.PvpMode;
  SignAsCreator(room);
  ModifyRoomCustomProperties(room);
}

// ---- Joining

bool MultiplayManager::IsMatchRoomProperty(Shared<CustomRoomProperty> room, bool isShowTips) const {
  const char* whyNot = room ? WhyNot(*room) : nullptr;
  if (whyNot && isShowTips) Tip(whyNot);
  return room && !whyNot;
}
void MultiplayManager::StartClientConnect(Shared<CustomRoomProperty> room, bool ispvp) {
  // The check comes before anything is changed: a guest who is turned away keeps his current room
  // properties.
  if (!room || !MayComeIn(*room)) return;
  InitCurRoomProperty(room);
  GameNetPortal::Instance()->StartClientRelayTransport(*room, ispvp);
}
