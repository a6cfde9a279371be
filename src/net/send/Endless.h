#pragma once
#include <string>

#include "lang/Lang.h"

namespace CClientSendMessage {

// The tower of skills and the tower of talents: their season, its ranking, the role's best floor, and who was fastest.
void SendEndlessSeasonInfoReq(const std::string& channel);
void SendEndlessRankListReq(int32 season);
void SendEndlessUpDateReq(int32 season, int32 floor, int32 passTime);
void SendEndlessLevelFastReq(int32 season, int32 instance);

void SendEndlessTalentSeasonInfoReq(const std::string& channel);
void SendEndlessTalentRankListReq(int32 season);
void SendEndlessTalentUpDateReq(int32 season, int32 floor, int32 passTime);
void SendEndlessTalentLevelFastReq(int32 season, int32 instance);

// Mystery rooms. Not every server has them.
void SendECGetMysteryRoomInfoReq();
void SendECEnterMysteryRoomReq(int32 floor);
void SendECLeaveMysteryRoomReq(bool isWon, Action<int64> left);  // after how many seconds

}  // namespace CClientSendMessage
