/*
 * Keeps the server's reply and the camp scores of the version event and announces changes to both.
 * Without a reply, or with an activity id of 0, the event counts as not running.
 */
#include "features/activities/VersionActivityManager.h"

#include "account/ProxyUser.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_activity.pb.h"

void VersionActivityManager::Init(Shared<Proto::CS::VersionActivityRes> reply) {
  // Stored before the message goes out, so that listeners who ask back get the new reply.
  info_ = reply;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::VersionActivity, 0);
}

bool VersionActivityManager::bVersionActivityActive() const {
  const int64 now = ProxyUser::Instance()->ServerTime();
  return info_ && info_->activityid() > 0 && now >= info_->activity_start_time() && now <= info_->activity_end_time();
}

void VersionActivityManager::UpdateInvadeScore(int32 zhixu, int32 hunluan, int32 tianming) {
  scores_[0] = zhixu, scores_[1] = hunluan, scores_[2] = tianming;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::VersionActivityCampScore, 0);
}
