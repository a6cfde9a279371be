#pragma once
#include <string>

#include "Forward.h"
#include "lang/Types.h"
#include "net/Answers.h"

// Entering and leaving levels, and what happens in them.
namespace CClientSendMessage {

inline int32 SendInstanceLeaveTimes = 0;  // how often the end of the present level has been reported
void ReportAgain(Action<> send);          // as long as nobody answers; in the end the player decides

void SendInstanceEnter();  // into the level that is chosen or played: NetDataMgr::SetInstEnterId
void SendEndlessCloisterEnterReq(int32 instanceId, int32 floorLevelId, int32 endlessType);
void SendInstanceLeave(int32 levelId);  // the end of a level; again and again until the server answers
void SendInstanceQuitReq();             // the server isn't asked: the level is left at once

void SendBattleFoeFinishReq(int32 instanceId, int32 difficulty, const std::string& spaceId, int32 wave);
void SendBattleDropReq(const std::string& spaceId, int32 dropGroup, Answered dropped);
void SendSacrificialReq(const std::string& spaceId, int32 choice, int32 levelId, int32 difficulty, int32 rank,
                        Answered decided);
void SendOpenCollectionReq(int32 levelId, int32 difficulty, int32 collection, const std::string& spaceId,
                           Answered opened);
void SendRandomDiceReq(int32 levelId, int32 difficulty, int32 collection, const std::string& spaceId, int32 dice,
                       Answered rolled);
void SendTombFinishReq(int32 choice, int32 monsterLevel, const std::string& spaceId, Answered dropped);
void SendInstanceDefBossReq(const std::string& roles);  // who comes along, separated by commas
void SendDefBossFinishReq(int32 building, const std::string& spaceId, int32 diceCount, const std::string& roleIds,
                          Answered rewarded);
void SendHeighChaosPilotReq(int32 npcId);
void SendHeighChaosTriggerPilotReq(int32 npcId, int32 pilotIndex);

void SendAreaChangeReq(int32 code, int32 area);  // unlocks or activates an area of the city

// Players who invade the level, and how that ends.
void SendInstanceLuanRuReq(int32 minLevel, int32 maxLevel, bool isTopLevel, int32 count, Proto::CS::InvatesType type,
                           bool isBossBattle, int32 roleId, int32 jobId);
void InvatesSendMailReq(Proto::CS::InvatesType type, bool isWin, int32 surplusHP, uint64 roleid, int32 instanceid,
                        int32 diff);

}  // namespace CClientSendMessage
