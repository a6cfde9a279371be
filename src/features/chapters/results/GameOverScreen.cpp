/*
 * Decides whether the closing picture is due, shows it and then leads on to a plot. The number of
 * worlds in which kSluicemasterLevel is passed is compared with the number kept in a sign of the
 * role. Closing the screen writes the current number back, which settles the matter until one more
 * world is won.
 */
#include "features/chapters/results/GameOverScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_difficulty_mode.pb.h"
#include "features/chapters/results/GameOverScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "player/MotionState.h"
#include "story/PlotManager.h"
#include "story/SensibilityEventManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"

static int32 EndsWon() {
  int32 ends = 0;
  for (int32 world = 1; world <= 3; world++) ends += Store()->IsInstancePass(kSluicemasterLevel, world);
  return ends;
}

// The role's sign says how many he has seen.
bool GameOverScreen::IsDue() {
  // With two worlds won and a sign of 1 it is due, as 2 > 1; once the sign is 2 it has to wait for
  // the third.
  return EndsWon() > Ex::ParseInt(Store()->GetSignStrValueWithOutClear(AppGlobal::RolePassedSignV4_0_0));
}
void GameOverScreen::CheckShowGameOverScreen() {
  ShowGameOverScreen = IsDue();
  if (!ShowGameOverScreen) return;
  GameAppStateManager::Instance()->backToWorld = 0;  // the last word is said in the city, not over the map
  GameUIRoots::Open<GameOverScreen>();
}

void GameOverScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->BtnClose, On<&GameOverScreen::OnClickClose>(this));
  auto mode = DataManager::Instance()->GetDifficultyModebyId(Store()->DifficultyMode());
  // The click is bound before this, so a mode without a row or a picture still gives a screen that
  // can be closed.
  if (!mode || mode->passed_drawing().empty()) return;
  CommonUtil::PictureSwitch(control->sp2dBg, mode->passed_drawing(),
                            [picture = control->sp2dBg] { Show(picture, true); });
}

// Somebody has a last word, which leads on to a hidden level.
void GameOverScreen::OnClickClose(Handle<SceneObject>) {
  ShowGameOverScreen = false;
  // Stores the count itself, not the old sign plus one: whoever won two worlds since the last time
  // sees the picture once.
  CClientSendMessage::SaveRoleSignStrValue(AppGlobal::RolePassedSignV4_0_0, std::to_string(EndsWon()));
  OnClose();
  int32 word = 1600003;
  if (Store()->RoleJob() == 1001)
    word = SensibilityEventManager::Instance()->CheckSensibilityCds(10011) ? 1600005 : 1600001;
  PlotManager::TriggerPlot(word, nullptr,
                           [] { AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::IDLE, {false}); });
}
SCREEN(GameOverScreen);
