/*
 * Puts questions, tips and invitations before the player, answers them with simulated clicks and
 * keys, and reads back what the dialog shows. Callbacks append words to a string, so its content
 * proves which answers ran, how often and in what order. ShowDialogEx and ShowDefDialog queue a
 * question behind the present one, while ShowDialogExImpl puts it in front. Around this core the
 * tests change the game state, remove screens, lose the connection or ask to quit, and check what
 * becomes of an open question. Screens, managers and time are shared statics, so simulated time
 * has to pass before a result that needs frames can be read.
 */
#include "account/ProxyUser.h"
#include "app/GameAppStateManager.h"
#include "battle/flow/Pauses.h"
#include "data/Language.h"
#include "engine/audio/AudioEvents.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/shop/CommonBuyItem.h"
#include "net/LogicServer.h"
#include "net/send/Common.h"
#include "player/input/InputManager.h"
#include "story/PlotManager.h"
#include "tests/ui/GameUI.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/dialogs/QuitAppDialog.h"

namespace {

// GoogleTest builds a new fixture for each test, so story starts empty and holds the answers of
// one test alone.
class DialogTest : public GameUI {
 protected:
  // Looks the screen up at each call and dereferences it unchecked, so the dialog screen must
  // exist by then.
  static PopDialogScreenControl& Control() { return *GameUIRoots::Get<PopDialogScreen>()->control; }
  // The same control also carries tips and flow texts. Its being active is therefore not enough;
  // the part with the question must be visible as well.
  static bool IsAsking() { return Control().object->ActiveSelf() && Control().goPopFunc->ActiveInHierarchy(); }
  std::string story;
  // The word is copied, but the fixture is held by pointer, so the callback must not outlive the
  // test. The space after each word keeps repeated answers countable.
  Action<> Say(std::string what) {
    return [this, what] { story += what + " "; };
  }
};

TEST_F(DialogTest, AskOneAfterTheOther) {
  // This callback asks a fourth question while two others wait. It has to line up behind them, so
  // the texts follow as first, second, third, last.
  GameUIRoots::ShowDialogEx("", "first", PopDlgStyle::PS_YESNO, [this] {
    story += "yes1 ";
    GameUIRoots::ShowDefDialog("last", Say("yes4"));
  });
  GameUIRoots::ShowDialogEx("", "second", PopDlgStyle::PS_YESNO, Say("yes2"), Say("no2"), {"Go", "Stay", "x"});
  GameUIRoots::ShowDialogEx("", "third", PopDlgStyle::PS_YESFORCED, Say("forced"));
  EXPECT_EQ(Control().lbText->Text(), "first");
  EXPECT_FALSE(InputManager::JoyStickEnable);

  Hands::Click(Control().btnYes->object);
  EXPECT_EQ(Control().lbText->Text(), "second");
  EXPECT_EQ(Control().lbBtnSure->Text() + Control().lbBtnCancel->Text(), "GoStay");
  // ScreenKeys::Next takes a direction on the screen and returns a point there, so the buttons are
  // compared by screen position, without the depth.
  const auto place = [](auto& button) { return Vector2(EventCamera::Main()->WorldToScreenPoint(button->Position())); };
  const Vector2 yes = place(Control().btnYes->object), no = place(Control().btnNo->object);
  EXPECT_EQ(ScreenKeys::Next(Control().btnYes->object, (no - yes).Normalized()), no);  // where a gamepad's cross leads
  Hands::Click(Control().btnNo->object);
  // A forced question stays after its button is pressed. Both clicks run the callback, hence
  // "forced forced", and it takes CloseCurrentDialog to bring up the next one.
  Hands::Click(Control().btnSignleYes->object);
  Hands::Click(Control().btnSignleYes->object);
  EXPECT_EQ(Control().lbText->Text(), "third");
  GameUIRoots::CloseCurrentDialog();
  EXPECT_EQ(Control().lbText->Text(), "last");
  Hands::Click(Control().btnSignleYes->object);
  EXPECT_FALSE(IsAsking());
  EXPECT_TRUE(InputManager::JoyStickEnable);
  EXPECT_EQ(story, "yes1 no2 forced forced yes4 ");
}

// Where "no" does something, too, Esc is neither of both.
TEST_F(DialogTest, AThirdButtonAnswersNothing) {
  GameUIRoots::ShowDialogEx("", "help?", PopDlgStyle::PS_YESNO, Say("yes"), Say("no"), {"Help", "Disturb", "Cancel"});
  Hands::Press(Keys::Escape);
  EXPECT_FALSE(IsAsking());
  EXPECT_EQ(story, "");
}

// What comes while the player is asked, or because of his answer, isn't answered with it.
TEST_F(DialogTest, AnAnswerIsToItsOwnQuestion) {
  GameUIRoots::ShowDialogExImpl("", "delete all?", PopDlgStyle::PS_YESNO, [this] {
    // Asked later than "kicked" but shown before it, because it belongs to the answer just given.
    GameUIRoots::ShowDialogExImpl("", "also the new ones?", PopDlgStyle::PS_YESNO, Say("all"));
  });
  GameUIRoots::ShowDefDialog("kicked", Say("left"));
  EXPECT_EQ(Control().lbText->Text(), "delete all?");
  Hands::Click(Control().btnYes->object);
  EXPECT_EQ(Control().lbText->Text(), "also the new ones?");
  Hands::Click(Control().btnYes->object);
  EXPECT_EQ(Control().lbText->Text(), "kicked");
  // Pushes the visible "kicked" aside. That question must come back afterwards with its own
  // callback, which adds "left" last.
  GameUIRoots::ShowDialogExImpl("", "at once", PopDlgStyle::PS_YES, Say("seen"));
  Hands::Click(Control().btnSignleYes->object);
  EXPECT_EQ(Control().lbText->Text(), "kicked");
  Hands::Click(Control().btnSignleYes->object);
  EXPECT_FALSE(IsAsking());
  EXPECT_EQ(story, "all seen left ");
}

TEST_F(DialogTest, AFightBeginsWithoutQuestions) {
  for (auto fight : {GameAppState::BattlePVE, GameAppState::BattlePVP}) {  // into a duel others may have led him
    // Two questions, because closing just the visible one would bring up the other.
    for (const char* text : {"one", "two"}) GameUIRoots::ShowDefDialog(text);
    GameAppStateManager::Instance()->ChangeGameState(fight);
    EXPECT_FALSE(IsAsking());
  }
  // Questions are dropped at the moment of the change, not refused for as long as the fight lasts.
  GameUIRoots::ShowDefDialog("lost connection");
  EXPECT_EQ(Control().lbText->Text(), "lost connection");
}

TEST_F(DialogTest, AQuestionGoesWithWhoeverHasAskedIt) {
  auto page = SceneObject::Create("page");
  // The callback is bound to page: once page is destroyed, the question closes unanswered, and
  // "merged" stays out of the story.
  GameUIRoots::ShowDialogEx("", "merge all?", PopDlgStyle::PS_YESNO, {page, Say("merged")});
  GameUIRoots::ShowDefDialog("invited", Say("seen"));
  World::Advance(0.02f);
  EXPECT_EQ(Control().lbText->Text(), "merge all?");
  Destroy(page);
  World::AdvanceFor(0.1f);
  EXPECT_EQ(Control().lbText->Text(), "invited");
  Hands::Click(Control().btnSignleYes->object);
  EXPECT_FALSE(IsAsking());
  EXPECT_EQ(story, "seen ");
}

TEST_F(DialogTest, NothingOfTheCityComesIntoTheFight) {
  constexpr const char* kMail = "$MailScreen/MailScreen.prefab";
  GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
  GameUIRoots::OpenUI(kMail);  // still loads
  auto purchase = GameUIRoots::Instance->CommonBuyItem->object;
  purchase->SetActive(true);  // when somebody else begins the fight
  PlotManager::TriggerPlot(302302);
  ASSERT_TRUE(PlotManager::IsSimplePlotting);
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::BattlePVE);
  // Gives the mail screen frames in which it could still turn up after the change.
  for (int32 i = 0; i < 3; i++) World::Advance(0.02f);
  EXPECT_FALSE(GameUIRoots::GetUI(kMail));
  EXPECT_FALSE(purchase->ActiveSelf());
  EXPECT_FALSE(PlotManager::IsSimplePlotting) << "who has said that isn't here";
}

TEST_F(DialogTest, QuestionsOutliveTheirScreen) {
  GameUIRoots::ShowDefDialog("lost connection", Say("yes"));
  GameUIRoots::RemoveUIs();
  // Asked before a frame has passed since the removal; it must queue behind the first question,
  // not replace it.
  GameUIRoots::ShowDefDialog("another login", Say("yes"));
  World::AdvanceFor(0.2f);
  EXPECT_EQ(Control().lbText->Text(), "lost connection");
  Hands::Click(Control().btnSignleYes->object);
  EXPECT_EQ(Control().lbText->Text(), "another login");
}

TEST_F(DialogTest, TipsLeaveTheQuestionAlone) {
  GameUIRoots::ShowDefDialog("sure?");
  GameUIRoots::ShowTipEx("by the way");
  GameUIRoots::ShowFlowText("one", 2);
  GameUIRoots::ShowFlowText("two", 1);
  // Flow texts take turns: at 0.5 s "one" is up, at 2.5 s its two seconds are over and nothing
  // shows, at 3.2 s "two" has followed.
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(IsAsking());
  EXPECT_EQ(Control().tipInfoExControl->lb_TipInfo->Text(), "[FFFFFF]by the way");
  EXPECT_EQ(Control().lbFlowText->Text(), "one");
  World::AdvanceFor(2);
  EXPECT_FALSE(Control().goFlowText->ActiveSelf());
  World::AdvanceFor(0.7f);
  EXPECT_EQ(Control().lbFlowText->Text(), "two");
}

TEST_F(DialogTest, ALostConnectionHoldsTheBattleUntilItIsBack) {
  // Lost first, then back, so that the second round proves that the pause, the blocked joystick
  // and the wait tagged "重连" (reconnect) are undone.
  for (bool isLost : {true, false}) {
    LogicServer::showReconnectTips(isLost);
    EXPECT_EQ(IsBattlePaused(), isLost);
    EXPECT_EQ(GameUIRoots::JoystickIsEnable(), !isLost);
    EXPECT_EQ(UINetWaitting::GetTagExist("重连"), isLost);
  }
}

TEST_F(DialogTest, ALostAnswerIsToldAboveTheWaitForOthers) {
  UINetWaitting::WaitForSeconds("another", 15, nullptr, true);
  CClientSendMessage::ShowCommonNetFailedDialog(0);
  // The wait of 15 seconds is still running here, so the button must lie above it. An empty name
  // from Obstacle means that nothing covers it.
  World::AdvanceFor(0.5f);
  EXPECT_EQ(Hands::Obstacle(Control().btnSignleYes->object), "");
}

// The platform asks to leave: the game stands still until the player has answered.
TEST_F(DialogTest, LeavingIsAskedAboveAllElse) {
  GameUIRoots::ShowDefDialog("lost connection");
  // The second request comes while time already stands still. It must not make 0 the scale to
  // return to, nor need a second "no".
  for (int i = 0; i < 2; i++) ProxyUser::Instance()->notifyExit();
  World::AdvanceFor(0.2f);
  auto& box = *QuitAppDialog::Instance;
  EXPECT_EQ(Time::timeScale, 0);
  EXPECT_EQ(box.lbContent->Text(), GetUIText("uiPopDialogQuitGame"));
  Hands::Click(box.btnLeftNo->object);
  EXPECT_FALSE(box.dialogRoot->ActiveSelf());
  EXPECT_EQ(Time::timeScale, 1);
  EXPECT_FALSE(World::IsQuitting());
  ProxyUser::Instance()->notifyExit();
  Hands::Click(box.btnRightYes->object);
  EXPECT_TRUE(World::IsQuitting());
}

using PressTest = GameUI;

TEST_F(PressTest, IsHeardOnce) {
  auto button = SceneObject::Create("button", GameUIRoots::Instance->object);
  button->Add<BoxCollider>();
  for (bool hasItsOwnSound : {false, true}) {
    // The press sounds by itself, and in the second round the callback plays the click too. Both
    // rounds must raise the count by exactly one.
    BindClick(button, [=](auto) {
      if (hasItsOwnSound) Click();
    });
    const int32 before = AudioEvents::Starts("event:/ui/button");
    World::AdvanceFor(0.1f);
    EXPECT_TRUE(EventCamera::Click(button));
    EXPECT_EQ(AudioEvents::Starts("event:/ui/button"), before + 1) << hasItsOwnSound;
  }
}

using InvitationTest = GameUI;

TEST_F(InvitationTest, OneAnswerEach) {
  std::string answers;
  auto answer = [&](const char* kind) {
    // Joins the inviter's name, passed as the first argument, with the kind of answer: "A" and
    // "late " give "Alate ".
    return Action<const Args&>([&answers, kind](const Args& data) { answers += data[0].Or<std::string>("") + kind; });
  };
  for (const char* name : {"A", "B", "A", "B"})  // who asks twice gets one answer
    GameUIRoots::ShowResponsePopupTips(name, answer("+ "), answer("- "), answer("late "), 1, {name});
  // A's second is over by now, while B, whose turn came after A, is still waiting for an answer.
  World::AdvanceFor(2);
  EXPECT_EQ(answers, "Alate ");
  auto screen = GameUIRoots::Get<NoticeMessageScreen>();
  screen->InterruptShowMessage();  // outside the city it counts as over
  World::AdvanceFor(2);
  EXPECT_EQ(answers, "Alate Blate ");
  GameUIRoots::ShowResponsePopupTips("C", answer("+ "), answer("- "), answer("late "), 1, {"C"});
  World::AdvanceFor(2);
  EXPECT_FALSE(NoticeMessageScreen::IsShow);
  // After the interruption C was held back. Clearing the flag and calling without arguments lets
  // the queue go on.
  NoticeMessageScreen::IsWaiting = false;
  GameUIRoots::ShowResponsePopupTips();
  World::AdvanceFor(1);
  GameUIRoots::ShowResponsePopupTips("C", answer("+ "), answer("- "), answer("late "), 1, {"C"});  // he asks again
  World::AdvanceFor(0.9f);
  EXPECT_TRUE(NoticeMessageScreen::IsShow);

  // The next one comes while the player goes where the last has led.
  auto go = [&](const Args& data) {
    // E arrives while D's callback is still running, and data is read after that call, so D's
    // arguments must survive it.
    GameUIRoots::ShowResponsePopupTips("E", nullptr, nullptr, nullptr, 1, {"E"});
    answers += data[0].Or(std::string()) + "! ";
  };
  // Nine seconds, since about four pass before the click; the invitation must not run out earlier.
  GameUIRoots::ShowResponsePopupTips("D", go, nullptr, nullptr, 9, {"D"});
  World::AdvanceFor(3);
  PlotManager::TriggerPlot(101101);  // somebody tells him a story
  World::AdvanceFor(1);
  ScreenKeys::Press(Keys::Return);  // he taps through it
  EXPECT_FALSE(answers.ends_with("D! ")) << "accepted by a press that was meant for the talk";
  Hands::Click(screen->mPanelRoot->FindBelow("btnAccept"));
  EXPECT_TRUE(answers.ends_with("D! ")) << answers;
}

}  // namespace
