/*
 * Plays dialogues through PlotManager and answers them on their screen by finger, gamepad and
 * Escape key. The callbacks write into one log, so its text shows which of them came, how often
 * and in what order. Time::timeScale is watched as well, because a row can stop the game and every
 * way out has to let it run again. Input goes through the buttons' EventListener or the keys, and
 * the outcome is read from the screen, the log and the stored signs.
 */
#include "data/data_PlotDialog.pb.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "net/NetDataMgr.h"
#include "story/PlotDialogControl.h"
#include "story/PlotDialogScreen.h"
#include "story/PlotManager.h"
#include "tests/ui/GameUI.h"

namespace {

class PlotTest : public GameUI {
 protected:
  // TriggerPlot takes the callback for the end first and the one for the start second. The 0.6 s
  // give the screen time to load, so that Screen() can be used afterwards.
  void Play(int32 id) {
    PlotManager::TriggerPlot(
        id, [this] { log += "ended "; }, [this] { log += "started "; });
    World::AdvanceFor(0.6f);
  }
  static Handle<PlotDialogScreen> Screen() { return GameUIRoots::Get<PlotDialogScreen>(); }
  // Gives the text of the first layout that is active, or nothing if none is. The screen must be
  // open.
  static std::string Words() {
    for (auto& layout : Screen()->control->pdContorls)
      if (layout->object->ActiveSelf()) return layout->LbDialog->Text();
    return "";
  }
  // As a finger would; false while the button can't be touched.
  static bool Press(Handle<Button> button) {
    // ActiveInHierarchy also turns down a button that is on itself but lies below a hidden parent.
    if (!button->object->ActiveInHierarchy()) return false;
    auto events = EventListener::Of(button->object);
    events->onPress(button->object, true);
    events->onClick(button->object);
    return true;
  }
  std::string log;
};

TEST_F(PlotTest, RowsFollowEachOtherUpToTheEnd) {
  Play(101101);
  EXPECT_EQ(log, "started ");
  ASSERT_TRUE(Screen());
  auto& control = *Screen()->control;
  EXPECT_EQ(Time::timeScale, 0) << "this row stops the game";
  const std::string begun = Words();
  // The row is still being typed, so what stands there must be a beginning of it. The text is cut
  // at the first '[', where colour marks such as [ff8080] begin; without one, find gives npos and
  // substr keeps everything.
  EXPECT_TRUE(std::string("The tide has brought").starts_with(begun.substr(0, begun.find('[')))) << begun;
  EXPECT_FALSE(Press(control.BtnNext)) << "not all is said";
  EXPECT_TRUE(Press(control.BtnSpeed));
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(Words().ends_with("row it."));
  EXPECT_TRUE(Press(control.BtnNext));
  World::AdvanceFor(2);

  EXPECT_FALSE(Press(control.BtnNext)) << "a choice is to be made";
  // The second answer stores "looked" under "landfall", and the row after it lets time run again.
  EXPECT_TRUE(Press(control.pdContorls[2]->BtnChoices[1]));
  World::AdvanceFor(1.2f);
  EXPECT_EQ(Store()->GetSignStrValueWithOutClear("landfall"), "looked");
  EXPECT_EQ(Time::timeScale, 1);

  World::AdvanceFor(3);
  EXPECT_TRUE(Words().ends_with("[ff8080]wind[-] today."));
  EXPECT_TRUE(Press(control.BtnNext));
  World::AdvanceFor(0.5f);
  EXPECT_EQ(log, "started ended ");
  EXPECT_FALSE(PlotManager::IsPlotting);
  EXPECT_FALSE(Screen());
}

// Somebody always waits for the end.
TEST_F(PlotTest, EveryDialogueEndsOnce) {
  // Neither id opens a dialogue, yet the end is told before TriggerPlot returns: no time passes
  // until the log is read.
  PlotManager::TriggerPlot(0, [this] { log += "none "; });
  PlotManager::TriggerPlot(999, [this] { log += "missing "; });
  EXPECT_EQ(log, "none missing ");
  log.clear();
  Play(101101);
  // While 101101 runs, another plot is turned down and its callback stays silent, so the log below
  // holds just the words of the first.
  PlotManager::TriggerPlot(101103, [this] { log += "refused "; });
  Input::SetKey(Keys::Escape, true);
  World::AdvanceFor(0.5f);
  Input::SetKey(Keys::Escape, false);
  EXPECT_EQ(log, "started ended ");
  EXPECT_EQ(Time::timeScale, 1);
  log.clear();
  Play(101101);
  GameUIRoots::ClearAllScreenOtherMainCityScreen();  // a friend takes him along
  World::AdvanceFor(0.5f);
  EXPECT_EQ(log, "started ended ");
  for (float seconds : {0.0f, 0.6f}) {  // while its screen loads, and later
    PlotManager::TriggerPlot(101101);
    World::AdvanceFor(seconds);
    PlotManager::ClearPlot();
    World::AdvanceFor(0.5f);
    EXPECT_FALSE(PlotManager::IsPlotting || Screen());
    EXPECT_EQ(Time::timeScale, 1);
  }
}

TEST_F(PlotTest, AHastyPlayerMissesNothing) {
  // The row is changed in the table itself, so the plot started below reads the new values.
  auto shaken = const_cast<Data::PlotDialog*>(DataManager::Instance()->GetPlotDialogById(201002).Get());
  shaken->set_dialog_speed(0);
  shaken->set_shake("4,2,3,25,20");  // the whole screen, for 3 s
  DataManager::Instance()->GetPlotDialogById(shaken->next_dialog())->set_dialog_speed(0);
  Play(201002);
  auto& control = *Screen()->control;
  EXPECT_NE(Screen()->mPanelRoot->localPosition, Vector3());
  EXPECT_TRUE(Press(control.BtnNext));
  // The second click comes 0.05 s after the first and must not carry the player past the next row
  // unread. The shake of 3 s has to stop with its row, too, and leave the panel at zero.
  World::Advance(0.05f);
  Press(control.BtnNext);  // a double click
  World::Advance(0.05f);
  EXPECT_EQ(PlotManager::CurPlot()->id(), shaken->next_dialog());
  EXPECT_EQ(Screen()->mPanelRoot->localPosition, Vector3());
}

TEST_F(PlotTest, AGamepadGoesOnAndAnswersWithOneButton) {
  Play(101101);
  auto& control = *Screen()->control;
  // Four presses make the way: the first completes the words, the second goes on to the choice,
  // the third puts the pointer on the first answer and the fourth takes it, which leads to 101103.
  auto press = [] {
    Hands::Press(Keys::Gamepad);
    World::AdvanceFor(0.2f);
  };
  press();  // all words at once
  press();
  World::AdvanceFor(2);
  ASSERT_TRUE(control.pdContorls[2]->BtnChoices[0]->object->ActiveInHierarchy());
  press();
  EXPECT_EQ(EventCamera::HoveredObject(), control.pdContorls[2]->BtnChoices[0]->object);
  press();
  World::AdvanceFor(1);
  EXPECT_EQ(PlotManager::CurPlot()->id(), 101103);
}

TEST_F(PlotTest, WhoChoosesAndSkipsHasChosen) {
  Play(101101);
  auto& control = *Screen()->control;
  Press(control.BtnSpeed);
  World::AdvanceFor(0.1f);
  Press(control.BtnNext);
  World::AdvanceFor(2);
  auto layout = control.pdContorls[2];
  auto leaving = layout->object->Add<AlphaTween>();  // it takes longer than the choice
  leaving->duration = 0.3f;
  // This row holds timeScale at 0, so a tween bound to game time would never finish.
  leaving->ignoreTimeScale = true;
  leaving->SetEnabled(false);
  layout->ExitTweens = {leaving};
  EXPECT_TRUE(Press(layout->BtnChoices[1]));
  // Skip is pressed 0.95 s after the answer, before the dialogue has gone on by itself. The answer
  // must be stored all the same, and the end told once.
  World::AdvanceFor(0.95f);
  EXPECT_TRUE(Press(control.BtnSkip));
  World::AdvanceFor(1);
  EXPECT_EQ(log, "started ended ");
  EXPECT_EQ(Store()->GetSignStrValueWithOutClear("landfall"), "looked");
}

}  // namespace
