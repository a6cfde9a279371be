/*
 * Keeps the server's latest reply on the season, storing it before the red points are checked, and
 * counts a season as running until its end date is reached.
 */
#include "features/quests/PassportInfoManager.h"

#include "account/ProxyUser.h"
#include "cs/cs_passport_activity.pb.h"
#include "ui/RedPointManager.h"

void PassportInfoManager::HandlePassportInfoGetRes(Shared<Proto::CS::ResPassportInfo> reply) {
  info_ = reply;
  auto red = RedPointManager::Instance();
  red->CheckPassportLevelReward();
  red->CheckPassportDailyQuestReward();
  red->CheckPassportSeasonQuestReward();
}

bool PassportInfoManager::IsInActivity() const {
  return info_ && info_->activity_id() != 0 && info_->end_date() > ProxyUser::Instance()->ServerTime();
}
