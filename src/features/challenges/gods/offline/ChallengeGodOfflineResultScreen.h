#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class ChallengeGodResultControl;
struct RecRankLst;
struct RecordInfo;

// How a god challenge without a battle server has ended. The time of a quick run goes into its ranking.
class ChallengeGodOfflineResultScreen final : public Screen<ChallengeGodResultControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void NotifyLeaveResult(bool isSuccess);
  void OnClickedAgain();  // the same quick run
  void OnClickedConfirm();

 private:
  Routine Banner();
  void ShowLoss();
  void ShowDamage();
  void UploadRecord();
  void OnRecord(Shared<RecordInfo> before, const std::string& json);
  void ShowRank(const std::string& rank, bool isShown);
  void OnSeason(const std::string& json);
};
