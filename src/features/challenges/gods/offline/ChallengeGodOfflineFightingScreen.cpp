/*
 * Starts and ends the battle that runs without a battle server. On loading it adds the clock, sets
 * up the team through the base class and only then starts the time. Once the result is in, it
 * closes the fight and opens the result screen, at once after a defeat and after the hero's
 * celebration following a win.
 */
#include "features/challenges/gods/offline/ChallengeGodOfflineFightingScreen.h"

#include "account/AccountSystem.h"
#include "battle/flow/BattleSceneManager.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "features/challenges/gods/ChallengeGodFightingScreenControl.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineMgr.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

class ChallengeGodOfflineResultScreen;

void ChallengeGodOfflineFightingScreen::OnLoadSuccess() {
  GodBattleScreen::OnLoadSuccess();
  auto store = Store();
  auto clock = control->Add<ChallengeGodOfflineMgr>();
  if (store->COGMode == COG_MODE::multiplayer) AccountSystem::Instance()->CountCogEntry();
  BeginFight(store->COGOfflineBattleTrap ? store->COGOfflineBattleTrap->members() : Members());
  clock->StartBattle();
}

void ChallengeGodOfflineFightingScreen::NotifyBattleResult() {
  EndFight();
  // EndFight has already closed this screen, so the action captures nothing from it and can still
  // run 3 s later.
  auto end = [] {
    BattleSceneManager::Instance()->OnLevelEnd();
    GameUIRoots::Open<ChallengeGodOfflineResultScreen>();
  };
  if (Store()->COGOfflineResultReward->is_win())
    CelebrateThen(end);
  else
    end();
}

void ChallengeGodOfflineFightingScreen::RebornResult() { Show(control->goReborn, false); }

SCREEN(ChallengeGodOfflineFightingScreen);
