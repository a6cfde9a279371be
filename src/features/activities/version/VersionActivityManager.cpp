/*
 * Keeps the server's latest replies about the version's event and answers questions from them.
 * Init fills the dates and the list of sub-activities; quest and camp replies are held as shared
 * messages, which later calls read or patch in place. Quest claims and quest lists therefore
 * depend on a quest info reply having come first. New scores and camp data are stored before UIBus
 * announces them, so a listener that reads back gets the new values.
 */
#include "features/activities/version/VersionActivityManager.h"

#include "account/ProxyUser.h"
#include "com/com_quest.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/data_quest_activity.pb.h"
#include "features/quests/NewQuestInfo.h"

using UIBus = MessageDispatcher<UIMsg>;

static int64 Now() { return ProxyUser::Instance()->ServerTime(); }

// ---- When

OpenState VersionSubActivityInfo::GetOpenState() const {
  // Both bounds count as Doing: with start 100 and end 200, 99 is Waiting, 100 and 200 are Doing,
  // 201 is Finish.
  if (Now() < sub_activity_start_time) return OpenState::Waiting;
  return Now() > sub_activity_end_time ? OpenState::Finish : OpenState::Doing;
}
int32 VersionSubActivityInfo::GetRemainStateDays() const {
  // Division drops the fraction: 90000 s ahead gives 1, 86399 s gives 0. More than a day after the
  // start it turns negative.
  return static_cast<int32>((sub_activity_start_time - Now()) / 86400);
}
bool VersionActivityManager::bVersionActivityActive() const {
  return activityId > 0 && Now() >= activityStartTime && Now() <= activityEndTime;
}

void VersionActivityManager::Init(Shared<Proto::CS::VersionActivityRes> reply) {
  activityId = reply->activityid();
  activityNameKey = reply->activity_name_key();
  activityRule = reply->activity_rule();
  activityStartTime = reply->activity_start_time();
  activityEndTime = reply->activity_end_time();
  subActivityInfos.clear();
  for (auto& part : reply->sub_activity_info_list())
    subActivityInfos.push_back({part.sub_activity_type(), part.sub_activity_detail(), part.sub_activity_start_time(),
                                part.sub_activity_end_time(), part.sub_activity_highlight_btn(),
                                part.sub_activity_extend(), part.sub_activity_title(), part.sub_activity_title_key()});
}

void VersionActivityManager::UpdateInvadeScore(int32 zhixu, int32 hunluan, int32 tianming) {
  scores_ = {zhixu, hunluan, tianming};
  UIBus::SendMessage(UIMsg::VersionActivityCampScore, 0);
}

// ---- Quests

void VersionActivityManager::HandleVersionActivityQuestInfoRes(Shared<Proto::CS::ResVersionActivityQuestInfo> reply) {
  questInfo = reply;
}
// Patches the stored quest info, so the claim shows without asking the server again. Shells from a
// reset type 1 quest also raise today's count: 30 with a reward of 20 becomes 50.
void VersionActivityManager::HandleVersionActivityQuestClaimRes(Shared<Proto::CS::ResVersionActivityQuestClaim> reply) {
  if (!questInfo) return;
  for (auto& entry : *questInfo->mutable_quest_info()->mutable_info_map())
    if (entry.key() == reply->id()) entry.mutable_value()->set_is_receive(true);
  for (auto& quest : DataManager::Instance()->GetQuestActivityListByGroup(questInfo->quest_group()))
    if (quest->id() == reply->id() && quest->reset_type() == 1)  // a daily one
      for (auto& reward : reply->reward())
        if (reward.key() == kTideShell) questInfo->set_now_item(questInfo->now_item() + reward.value());
}

std::vector<Shared<NewQuestInfo>> VersionActivityManager::GetQuestListByRefreshType(int32 type) const {
  std::vector<Shared<NewQuestInfo>> quests;
  if (!questInfo) return quests;
  for (auto& row : DataManager::Instance()->GetQuestActivityListByGroup(questInfo->quest_group())) {
    if (row->reset_type() != type) continue;
    auto record = MakeShared<Proto::Com::QuestInfo>();
    // The record shares ownership with the whole reply and points into it; a quest the server did
    // not list keeps the fresh default record.
    for (auto& entry : *questInfo->mutable_quest_info()->mutable_info_map())
      if (entry.key() == row->id()) record = {questInfo, entry.mutable_value()};
    quests.push_back(std::make_shared<NewQuestInfo>(Proto::Com::QT_Activity, record, *row));
  }
  return quests;
}
int32 VersionActivityManager::DailyTokenMax() const {
  // 1 stands in for a missing or zero maximum because the quest screen divides by this value.
  return questInfo && questInfo->max_item() != 0 ? questInfo->max_item() : 1;
}
int32 VersionActivityManager::TodayTokenCount() const { return questInfo ? questInfo->now_item() : 0; }

// ---- Camps

void VersionActivityManager::HandleCampConfrontInfo(Shared<Proto::CS::ResCampConfrontInfo> reply) {
  ConfrontInfo = reply;
  // A closed confrontation is still stored, but own score and listeners are left alone.
  if (!reply->is_open()) return;
  CampConfrontSelfSource = reply->self_camp_source();
  UIBus::SendMessage(UIMsg::CampConfront, 0);
}
void VersionActivityManager::HandleAttackCampInfo(Shared<Proto::CS::ResCampConfrontAttackCamp> reply) {
  AttackCampInfo = reply;
  CampConfrontSelfSource = reply->self_camp_source();
  UIBus::SendMessage(UIMsg::CampConfrontCampleteAttackCamp, 0);
}
// The result points into ConfrontInfo, so writing to it changes the stored reply. It is null
// before the first reply or for an unknown id.
Shared<Proto::CS::CampConfrontAttackItem> VersionActivityManager::GetCampAttackItemById(int32 id, bool isAttack) const {
  auto find = [&](auto& items) -> Shared<Proto::CS::CampConfrontAttackItem> {
    for (auto& entry : items)
      if (entry.key() == id) return {ConfrontInfo, entry.mutable_value()};
    return nullptr;
  };
  if (!ConfrontInfo) return nullptr;
  return isAttack ? find(*ConfrontInfo->mutable_attack_items()) : find(*ConfrontInfo->mutable_help_items());
}
