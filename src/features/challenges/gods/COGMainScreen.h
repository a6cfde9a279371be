#pragma once
#include "Forward.h"
#include "features/challenges/gods/GodMatching.h"
#include "net/StoreRecords.h"
#include "ui/Screen.h"

class COGInstanceList;
class COGScreenControl;
struct RecRankSeason;

// The god challenge: the levels of its modes, helpers, and the way into the battle.
class COGMainScreen final : public Screen<COGScreenControl> {
 public:
  static constexpr const char* QuickCOGAtlasPath = "Prefab/UI/$ChallengeGodFightingScreen/";

  void Init(COG_MODE mode) { defaultCOGMode = mode; }  // that it opens with
  void OnLoadSuccess() override;
  void Update() override;
  void InitLanguage() override;
  void OnClose() override;

  void ChooseHelpers(int32 level);  // whom the player takes along to this god; then it begins
  bool IsMatching() const { return matching.IsUnderWay(); }
  void switchSingleMode();
  void switchQuickMode();
  void switchNetMode();

  // The store passes on what the server says.
  void NotifyGetInfo() {}
  void NotifyQuickMatchResult(bool isSuccess);
  void OnReceivedTeamMatchCanceled() { matching.End(); }
  void NotifyEnterBattleTrap();
  void NotifyEnterBattleFailed() { matching.End(); }
  void NotifyLeaveResult(bool isSuccess);
  void NotifyTrapCOGBattleStart() {}
  void RefreshSingle();  // the season of the mode with helpers
  void RefreshQuickRanking();
  void RefreshCheckMultiplayer();  // those who offer their help

  void RefreshCheckMultiplayerClick();
  bool CanPayOthers() const;
  void ShowWhetherPayable();
  static bool UpdateSingleInfo(int32& day, int32& hour, int32& minute, int32& second);  // until its season ends

  Handle<COGInstanceList> singleInstLst, quickInstLst, netInstLst;

 private:
  void AskForRuns();
  void MarkBattle();  // golden once the helpers are chosen
  void ConfirmHelpers(int32 level);
  void EnterQuickMatch();  // for the store's level
  void BindTabs();
  void BindHelp();
  void ChooseFirstMode();
  void updateModeShow(COG_MODE mode);
  void BackToQuickDetail();
  void refreshQuickLst(const RecRankSeason& season);
  void UpdateCountdown();
  void cancelCOGMatch();
  void GoChallengeShop();
  void OnClickBack();

  COG_MODE defaultCOGMode = COG_MODE::QUICK;
  COG_MODE wanted_ = COG_MODE::QUICK;  // the tab touched last: the quick levels come later
  GodMatching matching;
  bool spaceOp = true;  // other helpers may be asked for
  int32 RefreshCostItemid = 0, RefreshCostCount = 0;
};
