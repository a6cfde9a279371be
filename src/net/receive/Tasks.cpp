/*
 * Routes the replies on daily tasks, cumulative tasks and achievements to the code that keeps
 * them. It is a plain table: no reply needs work on the way, so each row names its final receiver
 * directly. Daily and cumulative tasks go to NetDataMgr, achievements to their own manager.
 */
#include "cs/cs_achievement.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_task.pb.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;

std::span<const Handler> TaskHandlers() {
  // No row names a way to treat refusals, so Handler's default holds for all of them. A row that
  // must stay quiet or see failures itself needs a fourth entry.
  static constexpr Handler handlers[] = {
      {CT_DailyTask, CC_DailyTaskTrap, Into<&NetDataMgr::HandleDailyTaskTrap>},
      {CT_DailyTask, CC_DailyTaskRes, Into<&NetDataMgr::HandleDailyTaskRes>},
      {CT_DailyTask, CC_UpdateDailyTaskRes, Into<&NetDataMgr::HandleUpdateDailyTaskRes>},
      {CT_DailyTask, CC_ReceiveDailyTaskRes, Into<&NetDataMgr::HandleReceiveDailyTaskRes>},
      {CT_AddupTask, CC_AddupTaskTrap, Into<&NetDataMgr::HandleAddupTaskTrap>},
      {CT_AddupTask, CC_AddupTaskRes, Into<&NetDataMgr::HandleAddupTaskRes>},
      {CT_AddupTask, CC_UpdateAddupTaskRes, Into<&NetDataMgr::HandleUpdateAddupTaskRes>},
      {CT_AddupTask, CC_ReceiveAddupTaskRes, Into<&NetDataMgr::HandleReceiveAddupTaskRes>},
      {CT_Achievement, CC_AchievementInfoTrap, Into<AchievementMangaer::HandleAchievementTrap>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
