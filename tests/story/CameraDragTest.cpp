/*
 * Sends drags and clicks from the reset panel through the shared controller to a camera that logs
 * what reaches it. Cameras register with the controller, the latest one still registered gets the
 * calls, and the panel shows itself or hides accordingly. Logs are emptied between steps, so each
 * comparison covers just the calls since the last.
 */
#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "story/CameraDragCtrl.h"
#include "story/CameraDragResetPanel.h"

namespace {

class TurningCamera final : public Component, public IXoqCameraDrag {
 public:
  std::string log;
  DragCameraResetState state = DragCameraResetState::CanReset;
  void OnDragCamera(Vector2 delta) override { log += "drag" + ToText(delta.x) + " "; }
  void OnDragCameraStart() override { log += "start "; }
  void OnDragCameraEnd() override { log += "end "; }
  void ResetCamera() override { log += "reset "; }
  void OnDragSetCamera(Vector2 angles) override { log += "set" + ToText(angles.y) + " "; }
  DragCameraResetState CanReset() override { return state; }
};

TEST(CameraDrag, GoesToTheLatestCameraAndThePanelShowsWhatIsPossible) {
  auto panel = SceneObject::CreateTemplate("panel");
  panel->Add<CameraDragResetPanel>()->btnCameraReset = SceneObject::Create("button")->Add<Sprite>();
  auto shown = panel->Copy();
  auto surface = shown->Get<CameraDragResetPanel>();
  auto button = surface->btnCameraReset;
  auto click = [&] { EventListener::Of(button->object)->onClick(button->object); };
  World::Advance(0.02f);
  EXPECT_FALSE(shown->ActiveSelf());
  // Without a registered camera the drag has to pass without effect.
  surface->OnDrag({3, 0});  // nobody to turn

  auto drags = CameraDragCtrl::Instance();
  auto first = SceneObject::Create()->Add<TurningCamera>(), second = SceneObject::Create()->Add<TurningCamera>();
  drags->EnableCameraDrag(first);
  drags->EnableCameraDrag(second);
  // Taking out the older camera must not disturb the newer, which stays the one in charge.
  drags->UnableCameraDrag(first);
  EXPECT_TRUE(shown->ActiveSelf());
  EXPECT_EQ(button->color, Color::white);
  surface->OnDragStart();
  surface->OnDrag({3, 0});
  surface->OnDragEnd();
  click();
  EXPECT_EQ(first->log, "");
  EXPECT_EQ(std::exchange(second->log, ""), "start drag3 end reset ");

  // Set from outside, the camera gets a whole drag of its own, start to end. During the player's
  // drag the end is left out, or his would stop there.
  drags->OnPaneSetCamera({0, 5});  // it follows the hero again afterwards
  EXPECT_EQ(std::exchange(second->log, ""), "start set5 end ");
  surface->OnDragStart();
  drags->OnPaneSetCamera({0, 5});
  surface->OnDrag({3, 0});  // the player's own goes on
  EXPECT_EQ(std::exchange(second->log, ""), "start start set5 drag3 ");
  surface->OnDragEnd();

  second->state = DragCameraResetState::CannotReset;
  drags->SetEnableDrag(true);
  EXPECT_EQ(button->color, Color::gray);
  // A gray button swallows the click, so the log gets no "reset" from it. The one expected below
  // comes from OnClickReset, which works although dragging is off.
  click();
  drags->SetEnableDrag(false);
  EXPECT_FALSE(shown->ActiveSelf());
  drags->OnClickReset();  // the game itself still can
  EXPECT_EQ(second->log, "end reset ");

  drags->SetEnableDrag(true);
  // The camera is destroyed without having been taken out, and dragging is still switched on. The
  // controller must notice by itself that nobody is left.
  DestroyNow(second->object);
  EXPECT_FALSE(drags->CanDrag());
}

}  // namespace
