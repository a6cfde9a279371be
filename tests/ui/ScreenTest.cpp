/*
 * Follows screens from their load to their end, in world time that the tests advance by hand.
 * Trial writes a word into the shared story at each of its hooks, so that one comparison tells
 * which hooks ran and in what order; Live clears the story, runs one Trial and gives the story
 * back. The later tests open screens through GameUIRoots and look at handles, which turn empty
 * once their screen is destroyed.
 */
#include "ui/Screen.h"

#include "engine/scene/World.h"
#include "engine/template/ComponentNames.h"
#include "engine/template/Templates.h"
#include "engine/ui/Tween.h"
#include "features/friends/MailScreen.h"
#include "features/friends/MailScreenControl.h"
#include "tests/StarterContent.h"
#include "ui/GameUIRoots.h"
#include "ui/PageTurn.h"
#include "ui/ScreenAnimationConfig.h"

class AccountRegister;

namespace {

constexpr const char* kName = "$MailScreen/MailScreen.prefab";
std::string story;

struct Trial : Screen<MailScreenControl> {
  enum Kind { Plain, ClosesOnLoad, ClosesAtFrameEnd, FailsOnLoad } kind = Plain;
  // Run reads it after OnClose. As it lies on the heap, it would be gone together with a screen
  // that was freed too early.
  std::string own = "a text that is too long to stand inside the record itself";
  ~Trial() override { story += "freed "; }
  void OnLoadSuccess() override {
    ScreenBase::OnLoadSuccess();
    story += "load ";
    // The second call must add nothing: the expected story has a single outro, and neither post
    // nor intro.
    if (kind == ClosesOnLoad) OnClose(), OnClose();
    if (kind == ClosesAtFrameEnd) StartRoutine(Run());
    // Going through an empty handle fails inside the hook, yet the expected story is that of
    // Plain: the failure must not keep the screen from coming or from closing.
    if (kind == FailsOnLoad) Handle<SceneObject>()->SetActive(true);
  }
  void OnPostLoadSuccess() override { story += "post "; }
  void OnScreenIntro() override { story += "intro "; }
  void OnScreenOutro() override { story += "outro "; }
  Routine Run() {
    AWAIT(EndOfFrame());
    OnClose();
    story += own.substr(0, 2);  // the panel is still there
    // It asks for five more frames, but the story expects " latea " once: the routine ends
    // together with its screen.
    for (int i = 0; i < 5; i++) {
      AWAIT(NextFrame());
      story += " late" + own.substr(0, 2);
    }
  }
};

class ScreenTest : public StarterContent {
 protected:
  // The action runs right after StartLoad, before time advances, so a close in it comes before the
  // load and leaves just "freed ". What is still there after a second is closed here; the handle
  // is asked first, because some kinds have closed themselves by then.
  std::string Live(Trial::Kind kind, Action<Trial&> then = nullptr) {
    story.clear();
    auto* screen = new Trial;
    screen->kind = kind;
    screen->StartLoad(kName, {});
    Handle<Trial> handle = screen;
    then(*screen);
    World::AdvanceFor(1);
    if (handle) handle->OnClose();
    World::AdvanceFor(0.1f);
    EXPECT_FALSE(handle);
    EXPECT_FALSE(GameUIRoots::GetUI(kName));
    EXPECT_EQ(GameUIRoots::GetJoystickControlCount(), 0);
    return story;
  }
};

TEST_F(ScreenTest, LivesFromItsLoadToItsClose) {
  EXPECT_EQ(Live(Trial::Plain), "load post intro outro freed ");
  EXPECT_EQ(Live(Trial::ClosesOnLoad), "load outro freed ");
  EXPECT_EQ(Live(Trial::ClosesAtFrameEnd), "load post intro outro a  latea freed ");
  EXPECT_EQ(Live(Trial::FailsOnLoad), "load post intro outro freed ");
  EXPECT_EQ(Live(Trial::Plain, [](Trial& screen) { screen.OnClose(); }), "freed ");
}

// Both are told when the tweens that its template names have played.
TEST_F(ScreenTest, ComesAndGoesWithItsTweens) {
  Templates::Check("panel/\n  ScreenAnimationConfig\n    triggerType: Intro\n    target: .\n    tweensValue: 0\n",
                   "panel");
  story.clear();
  auto* screen = new Trial;
  Handle<Trial> handle = screen;
  // The configs and the tween must hang on the panel before the intro begins. With a tween of 0.4
  // seconds, nothing is told after 0.2, and the intro is told by 0.6.
  screen->StartLoad(kName, {.pre = [screen] {
                      for (auto kind : {AnimTriggerEvent::Intro, AnimTriggerEvent::Outro}) {
                        auto config = screen->mPanelRoot->Add<ScreenAnimationConfig>();
                        config->triggerType = kind;
                        config->target = screen->mPanelRoot;
                        config->tweensValue = "0";
                      }
                      screen->mPanelRoot->Add<AlphaTween>()->duration = 0.4f;
                    }});
  World::AdvanceFor(0.2f);
  EXPECT_EQ(story, "load post ");
  World::AdvanceFor(0.4f);
  EXPECT_EQ(story, "load post intro ");
  screen->OnClose();
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(handle);
  World::AdvanceFor(0.4f);
  EXPECT_FALSE(handle);
}

TEST_F(ScreenTest, OneOfAKind) {
  auto first = GameUIRoots::Open<MailScreen>(), second = GameUIRoots::Open<MailScreen>();
  EXPECT_EQ(first, second);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(GameUIRoots::Open<MailScreen>(), first);
  EXPECT_TRUE(GameUIRoots::Close<MailScreen>());
  EXPECT_FALSE(GameUIRoots::Close<MailScreen>());
  // The closed one may still be on its way out, but must not be handed out again.
  auto third = GameUIRoots::Open<MailScreen>();  // in the same frame
  EXPECT_FALSE(third == first);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(GameUIRoots::Get<MailScreen>());
  EXPECT_FALSE(first);
}

// Pictures wait for the next page, or what lies below both would flash up.
TEST_F(ScreenTest, TakesTheNextOnesPlaceUnseen) {
  auto mail = GameUIRoots::Open<MailScreen>();
  while (!mail->mPanelRoot) World::Advance(0.02f);
  EXPECT_TRUE(IsTurningPage());  // its rows have no places yet
  World::AdvanceFor(1);
  EXPECT_FALSE(IsTurningPage());
  auto next = GameUIRoots::OpenInsteadOf<AccountRegister>(mail);
  for (; !next->mPanelRoot; World::Advance(0.02f)) ASSERT_TRUE(IsTurningPage());
  // The mail is hidden, not closed, so closing its successor brings it back.
  EXPECT_FALSE(mail->mPanelRoot->ActiveSelf());
  GameUIRoots::Close<AccountRegister>();
  EXPECT_TRUE(mail->mPanelRoot->ActiveSelf());
  World::Advance(0.02f);
  EXPECT_FALSE(IsTurningPage());
}

TEST_F(ScreenTest, OneThatIsClosedWhileItLoadsDoesNotCome) {
  GameUIRoots::Open<MailScreen>();
  GameUIRoots::Close<MailScreen>();
  World::AdvanceFor(1);
  EXPECT_FALSE(GameUIRoots::Get<MailScreen>());
  GameUIRoots::Open<MailScreen>();
  World::AdvanceFor(1);
  EXPECT_TRUE(GameUIRoots::Get<MailScreen>());
}

TEST_F(ScreenTest, ATextHoldsOnlyWhatIsDifferent) {
  GameUIRoots::Open<MailScreen>();
  World::AdvanceFor(0.5f);
  auto& control = *GameUIRoots::Get<MailScreen>()->control;
  EXPECT_EQ(control.itemTemplet->lbTitle->object->Path(), "/MailScreen/itemTemplet/lbTitle");
  EXPECT_TRUE(control.itemTemplet->lbSender);
  for (int i = 0; i < 3; i++) {
    GameUIRoots::Close<MailScreen>();
    // With gaps of 0, 0.02 and 0.04 seconds, the reopening meets the old screen at different
    // moments of its going.
    if (i > 0) World::AdvanceFor(0.02f * static_cast<float>(i));
    GameUIRoots::Open<MailScreen>();
    World::AdvanceFor(0.5f);
    EXPECT_EQ(GameUIRoots::Get<MailScreen>()->control->itemTemplet->object->Path(), "/MailScreen/itemTemplet");
  }
}

}  // namespace
