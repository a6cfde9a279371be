/*
 * Drives the skill button as a player would, by presses and passing time, and reads the result off
 * its widgets: the marks for uses left and the cooldown ring. Each test sets the main player and
 * the list of skills before it shows the button, because the button takes both from global state.
 * The list holds pointers to rows that are locals of the test, so it is cleared again at the end.
 */
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/data_yoke.pb.h"
#include "engine/template/Templates.h"
#include "engine/ui/EventCamera.h"
#include "features/skills/YokeSkillMgr.h"
#include "net/NetDataMgr.h"
#include "tests/battle/Battle.h"
#include "ui/Holds.h"

namespace {

class YokeSkillTest : public BattleTest {
 protected:
  // The cooldown is in milliseconds, and 0 uses means that there is no limit.
  static Data::Yoke Yoke(int32 id, int32 cd, int32 uses) {
    Data::Yoke row;
    row.set_id(id);
    row.set_active_effect("1");
    row.set_cd(cd);
    row.set_use_time(uses);
    return row;
  }
  static Handle<SceneObject> MakeButton() {
    return Templates::ReadWidgets(
               "button/\n  YokeSkillMgr\n  sprIcon/\n    Sprite\n  Cd/\n    Sprite\n"
               "  usedGrid/\n    Grid\n    temp/\n      lit/\n",
               "button", &ComponentType::Of<YokeSkillMgr>())
        ->Copy();
  }
};

// The one that has been used gives way to one that is ready; one without uses left doesn't come back.
TEST_F(YokeSkillTest, ButtonOffersWhatIsReady) {
  auto hero = MakeHero();
  AppGlobal::m_MainPlayer = hero.get();
  // The idle row has no active effect, so the button never offers it although it comes first in
  // the list.
  Data::Yoke often = Yoke(1, 100000, 0), twice = Yoke(2, 50, 2), idle;
  Store()->YokeList = {&idle, &twice, &often};
  auto button = MakeButton();
  button->SetActive(true);
  World::AdvanceFor(0.1f);
  auto marks = [&] {  // uses of the present one that are left
    int32 lit = 0;
    for (auto* mark : button->Find("usedGrid")->Children()) lit += mark->ActiveSelf() && mark->Child(0)->ActiveSelf();
    return lit;
  };
  auto press = [&] { EventListener::Of(button)->onPress(button, true); };
  EXPECT_EQ(marks(), 2);
  press();
  EXPECT_EQ(marks(), 0) << "the other one has no limit";
  press();
  EXPECT_EQ(marks(), 1) << "the first is ready sooner";
  // The cooldown of 50 milliseconds is over after this, while the other skill still has most of
  // its 100 seconds to wait.
  World::AdvanceFor(0.1f);
  press();
  EXPECT_EQ(marks(), 0);
  EXPECT_TRUE(button->Find("Cd")->ActiveSelf());
  press();
  EXPECT_TRUE(button->ActiveSelf()) << "it waits for the last one";
  AppGlobal::m_MainPlayer = nullptr;
  Store()->YokeList.clear();
}

TEST_F(YokeSkillTest, NobodyWaitsForItInTheMenu) {
  auto hero = MakeHero();
  AppGlobal::m_MainPlayer = hero.get();
  Data::Yoke row = Yoke(1, 2000, 3);
  Store()->YokeList = {&row};
  auto button = MakeButton();
  button->SetActive(true);
  World::AdvanceFor(0.1f);
  auto press = [&] { EventListener::Of(button)->onPress(button, true); };
  press();
  {
    const Held<StopTime> menu(true);
    // None of these 5 seconds count towards the cooldown of 2. Afterwards 1.5 seconds aren't
    // enough, and 2.5 are.
    World::AdvanceFor(5);
  }
  World::AdvanceFor(1.5f);
  EXPECT_TRUE(button->Find("Cd")->ActiveSelf());
  World::AdvanceFor(1);
  EXPECT_FALSE(button->Find("Cd")->ActiveSelf());

  press();
  World::AdvanceFor(2.05f);
  // The third of three uses: with nothing left to wait for, the button must not leave its timer
  // running.
  press();  // for the last time, before the ring has gone round
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(TimerBehaviour::Instance()->IsExecuting("YokeSkillMgr"));
  AppGlobal::m_MainPlayer = nullptr;
  Store()->YokeList.clear();
}

TEST_F(YokeSkillTest, ASecondPressDoesntEndItsMovement) {
  auto hero = MakeHero();
  AppGlobal::m_MainPlayer = hero.get();
  Data::Yoke row = Yoke(1, 100000, 0);
  row.set_active_action("pray");
  row.set_turn_type(true);
  Store()->YokeList = {&row};
  auto button = MakeButton();
  button->SetActive(true);
  World::AdvanceFor(0.1f);
  // The second press comes while the first one's movement is still going on. The finish message
  // must still find the first use and start its cooldown.
  for (int i = 0; i < 2; i++) EventListener::Of(button)->onPress(button, true);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_YokeAniFinish, 0);
  EXPECT_TRUE(button->Find("Cd")->ActiveSelf());
  AppGlobal::m_MainPlayer = nullptr;
  Store()->YokeList.clear();
}

}  // namespace
