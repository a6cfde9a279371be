/*
 * Drives the loading panel through simulated time: one test reuses it while it is fading out, the
 * other watches the two fighters it shows before a duel. Progress comes only from
 * World::AdvanceFor, so what is checked right after a call must have happened within it.
 */
#include "app/loading/LoadingPanel.h"

#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Scenes.h"
#include "features/forge/RoleInfoScreen.h"
#include "net/NetDataMgr.h"
#include "tests/ui/GameUI.h"

// Somebody travels on while the screen still waits for what he has left.
TEST_F(GameUI, ALoadingScreenServesTheNextSceneToo) {
  auto loading = Show<LoadingPanel>();
  loading->FadeOut();
  World::AdvanceFor(0.5f);
  bool isCovered = false;
  GameUIRoots::CloseUIPostAction([&] { isCovered = true; });
  loading->Reset();
  // No time passes between Reset and this check, so the waiting callback has to run before Reset
  // returns.
  EXPECT_TRUE(isCovered);
  // Five seconds without another FadeOut leave the panel open, so Reset has also called off the
  // first one.
  World::AdvanceFor(5);
  EXPECT_TRUE(GameUIRoots::Get<LoadingPanel>() && LoadingPanel::IsLoading);
  loading->FadeOut();
  World::AdvanceFor(5);
  EXPECT_FALSE(GameUIRoots::Get<LoadingPanel>() || LoadingPanel::IsLoading);
}

// Before a duel both fighters stand ready, then strike for as long as the picture stays.
TEST_F(GameUI, FightersStrikeBeforeADuel) {
  auto store = Store();
  store->RoleBaseInfo->set_role_job(1003);
  auto other = RoleInfoScreen::GetMyRoleInfoRes();
  // The opponent is made from the player's own record; the different id tells the two apart.
  other->mutable_roleinfo()->set_id(77);
  store->curImageInfo = other;
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
  auto loading = Show<LoadingPanel>();
  auto doing = [](const char* movement) {
    int count = 0;
    Scenes::WalkRoots([&](SceneObject& root) {
      // An animator that has the right movement but stands still, with speed 0, does not count.
      for (auto& animator : root.GetAllBelow<Animator>(true))
        count += animator->Current().IsName(movement) && animator->speed > 0;
      return false;
    });
    return count;
  };
  World::AdvanceFor(5);
  EXPECT_EQ(doing("standby_pvp"), 2);
  loading->FadeOut();
  World::AdvanceFor(2.5f);
  EXPECT_EQ(doing("attack_pvp"), 2);
}
