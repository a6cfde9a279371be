/*
 * Decides whether the player can enter a room and words the room's limits for display. WhyClosed
 * holds the tests shared by MayComeIn, which shows the reason, and WhyNot, which returns it and
 * goes on to level and fight force. Reasons are text keys, and null means that nothing stands in
 * the way. The tests run in a fixed order, so a room closed for several reasons gives the first.
 */
#include "features/rooms/lobby/RoomLimits.h"

#include "com/com_role.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/GameWords.h"
#include "data/Language.h"
#include "features/guild/GuildData.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/InCity.h"
#include "features/session/MultiplayManager.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

bool IsOpenToMe(const CustomRoomProperty& room) {
  if (room.TeamBattleType != Proto::CS::GuildInstanceType) return true;
  const int32 guild = Store()->GuildNetInfo()->guildId;
  // Without the test for 0 a player with no guild would match a room whose GuildId is 0.
  return guild != 0 && guild == room.GuildId;
}

// Ranked fights can be joined while their hosts wait for help.
static bool TakesMembers(const CustomRoomProperty& room) {
  const TeamRoomStatus status{room.RoomStatus};
  return status == TeamRoomStatus::Organizing ||
         (status == TeamRoomStatus::Fighting && MultiplayerType{room.BattleMode} == MultiplayerType::InstanceRank);
}

// Trials can be joined from levels, too, but not from a trial's own fight.
bool IsReachable(MultiplayerType mode) {
  if (IsInCity()) return true;
  const bool isInTrial = DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active;
  // Outside the city only trials remain. During a trial's own fight they are reachable only while
  // the trial screen is there.
  return mode == MultiplayerType::BossRush && (!isInTrial || GameUIRoots::Get<TheTrialOfBraveScreen>());
}

// The caller says how many places are taken, as the two callers count differently. With 4 of 4
// taken the answer is that the room is full, even if its fight is over.
static const char* WhyClosed(const CustomRoomProperty& room, int32 taken) {
  const bool isOver = TeamRoomStatus{room.RoomStatus} == TeamRoomStatus::Finish;
  return !IsReachable(MultiplayerType{room.BattleMode}) ? "uiRoomFromCity"
         : taken >= room.MaxRoomNum                     ? "PushTipRoomIsFull"
         : isOver                                       ? "UITips_InstanceRankBattleFinish"
         : !TakesMembers(room)                          ? "PushTipFighting"
         : !IsOpenToMe(room)                            ? "PushTipNeedSameGroup"
                                                        : nullptr;
}

bool MayComeIn(const CustomRoomProperty& room) {
  const char* whyNot = WhyClosed(room, room.CurRoomNum);
  if (whyNot) Tip(whyNot);
  return !whyNot;
}

const char* WhyNot(const CustomRoomProperty& room) {
  if (auto* whyNot = WhyClosed(room, room.AllRoomerNum())) return whyNot;
  // Refuses modes outside these four before any limits are looked at.
  switch (MultiplayerType{room.BattleMode}) {
    case MultiplayerType::PVP:
    case MultiplayerType::TeamBattle:
    case MultiplayerType::BossRush:
    case MultiplayerType::InstanceRank: break;
    default: return "PushTipRoomCannotJoined";  // no lobby lists such rooms
  }
  auto store = Store();
  // Level is tested before fight force, so a player who misses both hears about the level.
  return !IsWithin(store->RoleBaseInfo->level(), room.MatchingMinLevel, room.MatchingMaxLevel) ? "PushTipLevelWithout"
         : !IsWithin(store->FightForce(), room.MatchingFightForce, room.MatchingFightForceMax) ? "PushTipForceWithout"
                                                                                               : nullptr;
}

std::string NameOf(const CustomRoomProperty& room) {
  return GameWords(room.RoomName, "PvpDefltRoomName", {room.CreatorName});
}

// Here 0 means no limit on that side. For "uiLevel", 0 and 30 give the key "uiLevelFloor" with 30,
// 10 and 0 give "uiLevelCeil" with 10, and 10 and 30 give "uiLevelInterval" with both.
static std::string LimitText(int32 min, int32 max, const std::string& level) {
  if (!min && !max) return GetUIText("uiUnlimit");
  if (!min) return GetUIText(level + "Floor", {std::to_string(max)});
  if (!max) return GetUIText(level + "Ceil", {std::to_string(min)});
  return GetUIText(level + "Interval", {std::to_string(min), std::to_string(max)});
}

std::string LevelLimitText(int32 min, int32 max) { return LimitText(min, max, "uiLevel"); }
std::string FightForceLimitText(int32 min, int32 max) { return LimitText(min, max, "UISoulFight"); }
std::string LimitText(const CustomRoomProperty& room) {
  const std::string level = LevelLimitText(room.MatchingMinLevel, room.MatchingMaxLevel);
  const std::string power = FightForceLimitText(room.MatchingFightForce, room.MatchingFightForceMax);
  // With no force limit the level text stands alone, even if it only says that there is none. With
  // a force limit the level gets a line of its own above it only if it is limited too.
  if (!room.MatchingFightForce && !room.MatchingFightForceMax) return level;
  return room.MatchingMinLevel || room.MatchingMaxLevel ? level + "\n" + power : power;
}
