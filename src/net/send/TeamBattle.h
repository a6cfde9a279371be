#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

namespace CClientSendMessage {

void SendTeamBattleInstanceListReq(Action<> granted = nullptr);
void SendTeamBattleInstanceEnterReq(int32 level, int32 nest);
// Again and again until the server answers; counted like the ends of other levels.
void SendTeamBattleInstanceFinishReq(bool isSuccess, int32 level, int32 battleTime, int32 battleSource);
void SendTeamBattleInstanceStartTimeReq();
void SendTeamBattleMatchAIReq(Proto::CS::InvatesType type, int32 minLevel, int32 maxLevel, int32 count, bool isTopLevel,
                              int32 minPower, int32 maxPower);  // members driven by AI

void SendTeamBattleSeasonInfoReq(const std::string& channel, Action<> granted = nullptr);
void SendTeamBattleLastSeasonInfoReq(const std::string& channel);
void SendTeamBattleRankInfoReq(int32 season, int32 stage);

}  // namespace CClientSendMessage
