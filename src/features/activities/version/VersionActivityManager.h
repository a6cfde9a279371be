#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

class NewQuestInfo;

enum class OpenState : int32 { Waiting, Doing, Finish };

// A part of it: a soul core or fashions that it brings.
struct VersionSubActivityInfo {
  int32 sub_activity_type = 0;                                   // 1: a soul core
  std::string sub_activity_detail_ids;                           // it, or kinds of heroes
  int32 sub_activity_start_time = 0, sub_activity_end_time = 0;  // s since 1970
  int32 sub_activity_highlight_btn = 0;                          // door to it, from 1 on
  std::string sub_activity_extend;                               // place and size of the soul core
  std::string sub_activity_title, sub_activity_title_key;

  OpenState GetOpenState() const;
  int32 GetRemainStateDays() const;  // whole days until it starts
};

// A large event that comes with a version: it has a screen of its own.
class VersionActivityManager {
 public:
  void Init(Shared<Proto::CS::VersionActivityRes> reply);
  bool bVersionActivityActive() const;  // it runs now
  std::string activityNameKey, activityRule;
  const std::vector<VersionSubActivityInfo>& GetSubActivityList() const { return subActivityInfos; }

  void UpdateInvadeScore(int32 zhixu, int32 hunluan, int32 tianming);
  const std::vector<int32>& GetInvadeScore() const { return scores_; }  // of the three camps

  // ---- Its quests, and what they bring of its own currency
  void HandleVersionActivityQuestInfoRes(Shared<Proto::CS::ResVersionActivityQuestInfo> reply);
  void HandleVersionActivityQuestClaimRes(Shared<Proto::CS::ResVersionActivityQuestClaim> reply);
  std::vector<Shared<NewQuestInfo>> GetQuestListByRefreshType(int32 type) const;
  int32 DailyTokenMax() const;
  int32 TodayTokenCount() const;

  // ---- The camps against each other
  void HandleCampConfrontInfo(Shared<Proto::CS::ResCampConfrontInfo> reply);
  void HandleAttackCampInfo(Shared<Proto::CS::ResCampConfrontAttackCamp> reply);
  Shared<Proto::CS::CampConfrontAttackItem> GetCampAttackItemById(int32 id, bool isAttack) const;
  Shared<Proto::CS::ResCampConfrontInfo> ConfrontInfo;
  Shared<Proto::CS::ResCampConfrontAttackCamp> AttackCampInfo;
  int32 CampConfrontSelfSource = 0;

 private:
  int32 activityId = 0;
  int64 activityStartTime = 0, activityEndTime = 0;
  std::vector<VersionSubActivityInfo> subActivityInfos;
  std::vector<int32> scores_{1, 1, 1};
  Shared<Proto::CS::ResVersionActivityQuestInfo> questInfo;
};
