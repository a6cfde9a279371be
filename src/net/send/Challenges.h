/*
 * Stands in the same way for leaving and finishing challenges: NOT_BUILT is the whole body, and no
 * argument is read.
 */
#pragma once
#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendCOGOfflineLeave() { NOT_BUILT; }
inline void SendCOGLeave(bool isWon) { NOT_BUILT; }
inline void SendCOGOfflineQuickMatch(int32 instance) { NOT_BUILT; }
inline void SendCOGOfflineFinishBattleReq(bool isWon) { NOT_BUILT; }
inline void SendTheTrialOfBraveLeaveReq(bool success, int32 layer) { NOT_BUILT; }
}  // namespace CClientSendMessage
