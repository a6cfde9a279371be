#pragma once
#include <string>

#include "lang/Abandon.h"

namespace CClientSendMessage {

inline void SendActivityPageWeightReq() { NOT_SHOWN; }
inline void SendActivityLoginNewPlayerInfoReq() { NOT_SHOWN; }
inline void SendActivityLoginTimeLimitInfoReq() { NOT_SHOWN; }
inline void SendActivityAccountBindInfoReq() { NOT_SHOWN; }
inline void SendActivityCalendarInfoReq() { NOT_SHOWN; }
inline void SendShopChargeRewardCheckReq() { NOT_SHOWN; }
inline void SendPassportInfoReq() { NOT_BUILT; }
inline void SendDrawCardInfoReq() { NOT_BUILT; }
inline void SendSoulCoreExchangeShopReq() { NOT_BUILT; }
inline void SendInvadeSeasonInfoReq(const std::string& channel) { NOT_SHOWN; }

}  // namespace CClientSendMessage
