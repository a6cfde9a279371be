/*
 * Drives menus and the fight with simulated gamepad buttons and axes, and checks what the pointer
 * hovers, whether the cursor shows and what a press sets off. The page tests open real screens or
 * a yes/no dialog, and some copy a button of that dialog to set out cells at known offsets. Time
 * matters throughout: the world is advanced after the input so that the menus can answer it, and
 * the pauses decide whether a second press counts. The last test leaves the pages for the fight,
 * where the menu, a help page and the settings open and close in turn.
 */
#include "battle/flow/Pauses.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Widgets.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/EquipBagScreenControl.h"
#include "features/quests/achievements/AchievementScreen.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "tests/tools/Sandbox.h"
#include "tests/ui/GameUI.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/tips/SystemHelperDialog.h"
#include "ui/widgets/DragObject.h"

namespace {

// The values count up from Keys::Gamepad, so kLB is Keys::Gamepad + 4 and kStart is + 7; the order
// has to match that of the button codes.
enum Button : int32 { kA = Keys::Gamepad, kB, kX, kY, kLB, kRB, kBack, kStart };

// One push is the axis at 1 for 0.06 seconds and then at 0 for as long. Without the release the
// axis would stay held, and a held cross goes on from cell to cell.
void PushCross(const char* way) {
  for (float value : {1.0f, 0.0f}) {
    Input::SetAxis(std::string("AxisDirection") + way, value);
    World::AdvanceFor(0.06f);
  }
}

using PadOnPage = GameUI;

// The answers gather in story: A with nothing chosen says yes, B says no, A on the chosen no says
// no, and A in a fresh dialog says yes again.
TEST_F(PadOnPage, TakesTheGoldenButtonUntilThePlayerHasChosenAnother) {
  std::string story;
  auto ask = [&] {
    GameUIRoots::ShowDialogEx(
        "", "sure?", PopDlgStyle::PS_YESNO, [&] { story += "yes "; }, [&] { story += "no "; });
    World::AdvanceFor(0.1f);
  };
  auto press = [](int32 button) {
    Hands::Press(button);
    World::AdvanceFor(0.1f);
  };
  ask();
  press(kA);
  ask();
  press(kB);
  ask();
  auto& dialog = *GameUIRoots::Get<PopDialogScreen>()->control;
  PushCross("Up");  // where nothing lies: he sees where he begins
  EXPECT_EQ(EventCamera::HoveredObject(), dialog.btnYes->object);
  EXPECT_TRUE(Input::cursorVisible);
  const bool isLeft = dialog.btnNo->object->Position().x < dialog.btnYes->object->Position().x;
  PushCross(isLeft ? "Left" : "Right");
  EXPECT_EQ(EventCamera::HoveredObject(), dialog.btnNo->object);
  EXPECT_TRUE(Input::cursorVisible);
  press(kA);
  ask();  // the pointer still lies where "no" is, but nobody has chosen it this time
  EXPECT_FALSE(Input::cursorVisible);
  // Pulling a trigger and letting it go must not count as a choice: the A that follows still has
  // to say yes.
  for (float pulled : {1.0f, 0.0f}) {
    Input::SetAxis("TriggerRight", pulled);
    World::AdvanceFor(0.1f);
  }
  press(kA);
  EXPECT_EQ(story, "yes no no yes ");
  EXPECT_TRUE(CustomInputManager::Instance()->IsGamePadInput());  // also after a click of its own
}

// The copies lie 70, 140 and 210 above yes. The one at 140 is an empty cell, so the second step of
// the held cross goes from 70 straight to 210.
TEST_F(PadOnPage, GoesOnWhileTheCrossIsHeldAndPassesOverEmptyCells) {
  GameUIRoots::ShowDialogEx("", "sure?", PopDlgStyle::PS_YESNO, nullptr, nullptr);
  World::AdvanceFor(0.1f);
  auto yes = GameUIRoots::Get<PopDialogScreen>()->control->btnYes->object;
  std::vector<Handle<SceneObject>> cells;
  for (int32 i = 1; i <= 3; i++) {
    cells.push_back(yes->Copy(yes->Parent()));
    cells.back()->localPosition = yes->localPosition + Vector3(0, static_cast<float>(i) * 70, 0);
    cells.back()->Get<Sprite>()->spriteName = "button";
    BindClick(cells.back(), [](auto) {});
  }
  cells[1]->Add<EmptyCell>();
  Input::SetAxis("AxisDirectionUp", 1);
  World::AdvanceFor(0.3f);
  EXPECT_EQ(EventCamera::HoveredObject(), cells[0]);
  World::AdvanceFor(0.2f);
  EXPECT_EQ(EventCamera::HoveredObject(), cells[2]);
  Input::SetAxis("AxisDirectionUp", 0);
  // The choice belongs to the cell and not to a point on the screen, so it has to go along by 300.
  cells[2]->localPosition += Vector3(300, 0, 0);  // its page slides aside
  World::AdvanceFor(0.1f);
  EXPECT_EQ(EventCamera::HoveredObject(), cells[2]);
  auto anew = cells[2]->Copy(yes->Parent());  // its list is filled again
  anew->name = cells[2]->name;
  BindClick(anew, [](auto) {});
  Destroy(cells[2]);
  World::AdvanceFor(0.1f);
  EXPECT_EQ(EventCamera::HoveredObject(), anew);
  EXPECT_TRUE(Input::cursorVisible);
}

// The copy at 190 is nearer but 70 higher; the one at 450 lies level with yes and wins. From there
// the last copy is 50 to the right but 80 down, so a push to the right leaves the choice alone.
TEST_F(PadOnPage, RatherStaysInItsRow) {
  GameUIRoots::ShowDialogEx("", "sure?", PopDlgStyle::PS_YESNO, nullptr, nullptr);
  World::AdvanceFor(0.1f);
  auto yes = GameUIRoots::Get<PopDialogScreen>()->control->btnYes->object;
  auto copy = [&](Vector3 aside) {
    auto button = yes->Copy(yes->Parent());
    button->localPosition = yes->localPosition + aside;
    button->Get<Sprite>()->spriteName = "button";
    BindClick(button, [](auto) {});
    return button;
  };
  copy({190, 70, 0});
  const auto sameRow = copy({450, 0, 0});
  PushCross("Right");
  EXPECT_EQ(EventCamera::HoveredObject(), sameRow);
  copy({500, -80, 0});  // nothing is left in the row: this one lies below rather than beside
  PushCross("Right");
  EXPECT_EQ(EventCamera::HoveredObject(), sameRow);
}

// The presses fall at 0, 0.3 and 1.1 seconds. The second comes 0.3 after the first and is dropped,
// the third comes 0.8 after the second and counts, which makes two draws.
TEST_F(PadOnPage, PaysForNoMoreLuckWhileHeTapsOn) {
  GameUIRoots::ShowDialogEx("", "sure?", PopDlgStyle::PS_YESNO, nullptr, nullptr);
  World::AdvanceFor(0.1f);
  auto draw = GameUIRoots::Get<PopDialogScreen>()->control->btnNo->object;
  int32 draws = 0;
  BindClick(draw, [&](auto) { draws++; });
  draw->Add<PaysForLuck>();
  PushCross("Left");
  ASSERT_EQ(EventCamera::HoveredObject(), draw);
  for (float pause : {0.3f, 0.8f, 0.3f}) {  // the second press is too soon
    Hands::Press(kA);
    World::AdvanceFor(pause);
  }
  EXPECT_EQ(draws, 2);
}

// The first press opens the question, the second follows 0.1 seconds later and must not answer it,
// and the third, half a second on, does.
TEST_F(PadOnPage, AnswersNoQuestionByADoublePress) {
  Show<SystemSettingV2Screen>();
  World::AdvanceFor(1);
  PushCross("Down");
  int32 answers = 0;
  BindClick(EventCamera::HoveredObject(), [&](auto) {
    GameUIRoots::ShowDialogEx(
        "", "sure?", PopDlgStyle::PS_YESNO, [&] { answers++; }, nullptr);
  });
  for (float pause : {0.1f, 0.5f, 0.1f}) {  // the second press is too soon
    EXPECT_EQ(answers, 0);
    Hands::Press(kA);
    World::AdvanceFor(pause);
  }
  EXPECT_EQ(answers, 1);
}

TEST_F(PadOnPage, BeginsInTheMiddleWhereverTheUnseenPointerLies) {
  GameUIRoots::ShowDialogEx("", "sure?", PopDlgStyle::PS_YESNO, nullptr, nullptr);
  World::AdvanceFor(0.1f);
  auto yes = GameUIRoots::Get<PopDialogScreen>()->control->btnYes->object;
  // Renamed before the copy is made, so yes and its copy bear the same sprite name and it can't
  // tell them apart.
  yes->Get<Sprite>()->spriteName = "button";
  auto aside = yes->Copy(yes->Parent());
  aside->localPosition = yes->localPosition + Vector3(400, 0, 0);
  BindClick(aside, [](auto) {});
  // The pointer is put 200 to the left of the copy, so a step to the right from there would lead
  // to it. That the copy isn't hovered shows that the step began elsewhere.
  Input::SetMousePosition(Hands::AreaOf(*aside->Get<Collider>()).Center() - Vector2(200, 0));
  World::AdvanceFor(0.1f);
  PushCross("Right");
  EXPECT_NE(EventCamera::HoveredObject(), aside);
  EXPECT_TRUE(Input::cursorVisible);
}

TEST_F(PadOnPage, GivesThePointerToWhoTakesUpTheMouse) {
  GameUIRoots::ShowDialogEx("", "sure?", PopDlgStyle::PS_YESNO, nullptr, nullptr);
  World::AdvanceFor(0.1f);
  auto& dialog = *GameUIRoots::Get<PopDialogScreen>()->control;
  Hands::Press(kX);  // does nothing, but tells that he has a gamepad
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(Input::cursorVisible);
  Input::SetMousePosition({20, 20});
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(Input::cursorVisible);
  PushCross("Up");
  ASSERT_EQ(EventCamera::HoveredObject(), dialog.btnYes->object);
  Input::SetMousePosition(Hands::AreaOf(*dialog.btnNo->object->Get<Collider>()).Center());
  World::AdvanceFor(0.1f);
  EXPECT_EQ(EventCamera::HoveredObject(), dialog.btnNo->object);
  EXPECT_TRUE(Input::cursorVisible);
}

TEST_F(PadOnPage, MovesTheListInSight) {
  auto page = Show<EquipBagScreen>();  // the attributes, a longer one, wait beyond its edge
  World::AdvanceFor(1);
  const auto slot = page->control->roleEquips.at(0)->object;
  const auto list = ScreenKeys::ListFor(Hands::AreaOf(*slot->GetBelow<Collider>()).Center());
  ASSERT_TRUE(list);
  EXPECT_EQ(list->object->name, "bagScrollView");
}

TEST_F(PadOnPage, StandsWhereItWasOnceAWindowHasClosed) {
  Show<SystemSettingV2Screen>();
  World::AdvanceFor(1);
  PushCross("Down");
  PushCross("Down");
  const auto chosen = EventCamera::HoveredObject();
  ASSERT_TRUE(ScreenKeys::PressableAt(Input::MousePosition()));
  GameUIRoots::ShowDialogEx("", "sure?", PopDlgStyle::PS_YESNO, nullptr, nullptr);
  World::AdvanceFor(0.1f);
  PushCross("Left");
  PushCross("Right");
  EXPECT_NE(EventCamera::HoveredObject(), chosen);
  Hands::Press(kB);
  World::AdvanceFor(0.1f);
  EXPECT_EQ(EventCamera::HoveredObject(), chosen);
  EXPECT_TRUE(Input::cursorVisible);

  // Here the old object is switched off, not destroyed as in the test of the held cross; the
  // choice must pass to the namesake in its place all the same.
  auto next = chosen->Copy(chosen->Parent());  // comes up to its place
  next->name = chosen->name;
  BindClick(next, [](auto) {});
  chosen->SetActive(false);
  World::AdvanceFor(0.1f);
  EXPECT_EQ(EventCamera::HoveredObject(), next);
  EXPECT_TRUE(Input::cursorVisible);
}

TEST_F(PadOnPage, ChoosesCardsOfARing) {
  Show<AchievementScreen>();
  World::AdvanceFor(1);
  PushCross("Down");
  const auto card = EventCamera::HoveredObject();
  ASSERT_TRUE(card && card->Get<DragObject>());
  Hands::Press(kA);
  World::AdvanceFor(1);
  EXPECT_NE(EventCamera::HoveredObject(), card);  // its own page has opened
}

using PadInFight = Sandbox;

TEST_F(PadInFight, StrikesAndOpensAndClosesTheMenu) {
  SendFoesAway();
  World::AdvanceFor(0.2f);
  ASSERT_TRUE(Input::cursorLocked);
  auto input = CustomInputManager::Instance();
  const Vector3 place = AppGlobal::m_MainPlayer->GetPos();
  Input::SetAxis("GamePad_Axis_Y", 1);
  World::AdvanceFor(0.5f);
  Input::SetAxis("GamePad_Axis_Y", 0);
  EXPECT_GT(Vector3::Distance(place, AppGlobal::m_MainPlayer->GetPos()), 0.5f);
  EXPECT_EQ(Widgets().KeyBoard[0]->Get<Sprite>()->spriteName, "RB");
  // Start opens the menu in each round; B, Start and A must close it alike.
  for (int32 way : {kB, kStart, kA}) {
    Hands::Press(kStart);
    World::AdvanceFor(0.5f);
    EXPECT_TRUE(IsBattlePaused());
    EXPECT_TRUE(Widgets().goExitPanel->ActiveSelf());
    Hands::Press(way);
    World::AdvanceFor(0.5f);
    EXPECT_FALSE(IsBattlePaused()) << way;
  }
  GameUIRoots::ShowHelperDialog("Close this page");
  World::AdvanceFor(1.5f);  // a press may still have been meant for the fight
  auto help = GameUIRoots::Instance->itemTipsRoot->GetBelow<SystemHelperDialog>(true);
  ASSERT_TRUE(help && help->rootGo->ActiveInHierarchy());
  for (int32 i = 0; i < 2; i++) {  // he chooses, and presses
    Hands::Press(kA);
    World::AdvanceFor(0.5f);
  }
  EXPECT_FALSE(help->rootGo->ActiveInHierarchy());
  // The second round is the one that counts: the choice made in the first must be gone when the
  // page opens again.
  for (int32 i = 0; i < 2; i++) {
    GameUIRoots::Open<SystemSettingV2Screen>();
    World::AdvanceFor(1);
    EXPECT_FALSE(Input::cursorVisible);  // what he chose there before isn't chosen this time
    PushCross("Down");
    EXPECT_TRUE(Input::cursorVisible);
    Hands::Press(kB);
    World::AdvanceFor(1);
  }
  Hands::Press(kLB);  // parries, and the mouse stays the hero's
  EXPECT_TRUE(Input::cursorLocked);
  EXPECT_TRUE(input->IsGamePadInput());
}

}  // namespace
