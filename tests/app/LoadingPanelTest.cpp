#include "app/loading/LoadingPanel.h"

#include "tests/ui/GameUI.h"

// Somebody travels on while the screen still waits for what he has left.
TEST_F(GameUI, ALoadingScreenServesTheNextSceneToo) {
  auto loading = Show<LoadingPanel>();
  loading->FadeOut();
  World::AdvanceFor(0.5f);
  loading->Reset();
  World::AdvanceFor(5);
  EXPECT_TRUE(GameUIRoots::Get<LoadingPanel>() && LoadingPanel::IsLoading);
  loading->FadeOut();
  World::AdvanceFor(5);
  EXPECT_FALSE(GameUIRoots::Get<LoadingPanel>() || LoadingPanel::IsLoading);
}
