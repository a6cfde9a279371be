/*
 * Tells from the stored server reply whether the lottery runs now, both ends included, and which
 * tokens its two steps use.
 */
#include "features/activities/TurntableLotteryInfoManager.h"

#include "account/ProxyUser.h"
#include "cs/cs_shop.pb.h"

bool TurntableLotteryInfoManager::IsActive() const {
  const int64 now = ProxyUser::Instance()->ServerTime();
  return info && info->starttime() <= now && now <= info->endtime();
}
// Reads info without a check, so IsActive must have been true first.
int32 TurntableLotteryInfoManager::StepOneTokenId() const { return info->stepone().tokenid(); }
int32 TurntableLotteryInfoManager::StepTwoTokenId() const { return info->steptwo().tokenid(); }
