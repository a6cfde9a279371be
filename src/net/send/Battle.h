/*
 * Offers battle requests whose whole body is the macro NOT_BUILT, so that alone decides what a
 * call does; the arguments aren't read.
 */
#pragma once
#include <string>

#include "Forward.h"
#include "lang/Abandon.h"
#include "lang/Types.h"

namespace CClientSendMessage {

inline void SendSyncServerTimeReq() { NOT_BUILT; }  // once a level is ready
inline void SendBOSSDropReq(const std::string& uniqid, int32 orderID, int32 diff, int32 bossid) { NOT_BUILT; }
inline void SendWorldBossAttackBossReq(int32 weapon_id, bool isCrit, bool isWeak) { NOT_BUILT; }

}  // namespace CClientSendMessage
