#pragma once
#include <vector>

#include "Forward.h"
#include "features/challenges/gods/GodMatching.h"
#include "lang/Held.h"
#include "ui/Screen.h"

class COGQuickDetailScreenControl;
class COGRankItemControl;
struct RecRankLst;
struct RecordInfo;
void WaitForSeason(bool wait);  // nobody can go back meanwhile

// A level of the quick god challenge: its boss, the fastest of the season, and the role that everybody fights with.
// That role takes the place of the player's own until he goes back.
class COGQuickDetailScreen final : public Screen<COGQuickDetailScreenControl> {
 public:
  static inline bool showsEquip = false;  // what the details of the role begin with; otherwise skills

  void OnClickedSystemHelp() override;  // what places bring
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void InitControl(Ptr<Data::Instance> level, Shared<RecRankLst> ranking);  // absent: there is none yet

  bool EnterQuickMatch();
  bool IsMatching() const { return matching.IsUnderWay(); }
  void NotifyEnterBattleTrap();

 private:
  void ShowRole();
  void ShowInstance();
  void ShowRanking();
  void ShowOwnRank();
  std::string RewardRules() const;
  void Challenge();
  void OnSeason(const std::string& json);
  void EndWait(bool isStarting);
  void StopMatching();

  GodMatching matching;
  Held<WaitForSeason> season_;
  Ptr<Data::Instance> inst;
  Shared<RecRankLst> rankLst;
  std::vector<Handle<COGRankItemControl>> cacheLst, activeLst;  // rows to use again, and those that show
};
