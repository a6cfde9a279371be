#pragma once
#include <string>
#include <vector>

#include "lang/Action.h"
#include "lang/Lang.h"

namespace CClientSendMessage {

// Rooms of the god challenge. Nobody waits for replies: the room's members are told of everything.
void SendCOGGetInfo();
void SendCOGCreateRoom(int32 instance);
void SendCOGInvite(uint64 role);
void SendCOGJoin(uint64 room, int32 instance);
void SendCOGQuickMatch(int32 instance);
void SendCOGCancelQuickMatch(int32 instance);
void SendCOGEnterBattle();  // by the room's leader
void SendCOGKick(uint64 role);
void SendCOGLeave();
void SendCOGFightingReady();
void SendCOGGetEverInvitedReq();                // players invited before
void SendCOGInvitePlayerImageReq(uint64 role);  // hires a likeness of that player
void SendCOGRebornReq();

// The offline mode: the same fights, alone, against the records of other players.
void SendCOGOfflineQuickMatch(int32 instance);
void SendCOGOfflineCancelQuickMatch(int32 instance);
void SendCOGOfflineFinishBattleReq(int32 instance, int32 passTime, bool isBossDead, int32 bossDamage);
void SendCOGOfflineLeave(Action<> left = nullptr);
void SendCOGOffRewardTimesReq();

// Its seasons and records.
void SendCOGOffRankListReq(int32 rankType, int32 rankIndex, int32 level, const std::string& account, uint64 role,
                           const std::string& roleName);
void SendCOGOffRankSeasonReq(int32 rankType, Action<std::string> onSuccess, Action<> onFailure = {});
void SendCOGOffRankRewardReq(int32 rankType, int32 rankIndex);
struct GodChallengeRecord {
  uint64 role = 0;
  std::string account;
  int32 level = 0;
  int32 passTime = 0;
  int32 rankIndex = 0;
  std::string channel;
};
void SendCOGOffUpdateRecordReq(const GodChallengeRecord& record, Action<std::string> onSuccess,
                               Action<> onFailure = {});

// Seasons of teams.
void SendCOGTeamSEASONReq(const std::string& channel);
void SendCOGTEAMPlayerListReq(const std::string& channel);
void SendCOGTEAMHELPREWARDReq(const std::vector<uint64>& roles);

}  // namespace CClientSendMessage
