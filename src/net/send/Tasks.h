/*
 * Declares the senders for two families of tasks, each with a call to fetch, to update and to
 * receive, and one for achievements.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

namespace CClientSendMessage {
void SendDailyTaskReq();
void SendUpdateDailyTaskReq(int32 day, const std::vector<Proto::Com::TaskInfo>& tasks);
void SendReceiveDailyTaskReq(int32 day, const Proto::Com::TaskInfo& task);
void SendAddupTaskReq();
void SendUpdateAddupTaskReq(int64 start, int64 end, const std::vector<Proto::Com::TaskInfo>& tasks);
void SendReceiveAddupTaskReq(int64 now, const Proto::Com::TaskInfo& task);

// Entries must not be null; their contents are copied into the request.
void SendUpdateAchievementInfo(const std::vector<Shared<Proto::Com::AchievementInfo>>& achievements);
}  // namespace CClientSendMessage
