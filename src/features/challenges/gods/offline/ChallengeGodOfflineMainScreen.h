/*
 * Declares the screen for choosing and entering an offline level; the Notify methods and the
 * cancel notice bring news from outside into it.
 */
#pragma once
#include "ui/Screen.h"

class ChallengeGodOfflineInstanceList;
class ChallengeGodOfflineLoadingTips;
class ChallengeGodScreenControl;

// The levels that need no battle server.
class ChallengeGodOfflineMainScreen final : public Screen<ChallengeGodScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  bool EnterQuickMatch();  // false when nothing begins
  bool IsMatching() const { return isMatching; }

  void NotifyGetInfo();
  void NotifyEnterBattleTrap();
  void OnReceivedTeamMatchCanceled();

 private:
  Handle<ChallengeGodOfflineInstanceList> instanceList;
  Handle<ChallengeGodOfflineLoadingTips> loadingTips;
  // True from a successful EnterQuickMatch until cancel or battle; a further search is refused
  // meanwhile.
  bool isMatching = false;
};
