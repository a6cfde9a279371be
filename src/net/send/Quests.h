#pragma once
#include "lang/Types.h"

// What a quest counts.
enum class QuestCompleteType : int32 { RoleJobChange = 37, ShopGoodsBuy = 58 };

namespace CClientSendMessage {
// A deed that quests may count; one without a first parameter is not sent.
void SendQuestInfoUpdateReq(QuestCompleteType type, int32 param1, int32 param2, int32 param3);
}  // namespace CClientSendMessage
