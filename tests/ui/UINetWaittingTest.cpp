/*
 * Tries the overlay that blocks input while the game waits for the network, and the note of an
 * empty list that depends on it. The fixture puts the overlay together from three inactive parts,
 * reads them through Shown, and collects in calls what the waits report when they run out. Waits
 * are added by tag or by a pair of numbers and end by removal or by time.
 */
#include "ui/UINetWaitting.h"
#include "ui/widgets/SmallWidgets.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "net/NetProcessLayer.h"

namespace {

class UINetWaittingTest : public testing::Test {
 protected:
  UINetWaittingTest() {
    auto root = SceneObject::Create("root");
    auto add = [&](const char* name) {
      auto part = SceneObject::Create(name, root);
      part->SetActive(false);
      return part;
    };
    overlay = root->Add<UINetWaitting>();
    overlay->goBoxCollider = add("blocker");
    overlay->goMask = add("mask");
    overlay->spriAnimation = add("spinner")->Add<Sprite>();
    MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_ConnectMiss, [this](const Message<MsgConst>& message) {
      EXPECT_EQ(message.data.As<eNetLayerType>(), eNetLayerType_GameLogic);
      calls += "miss ";
    });
  }
  // One letter for each part that is on: b for the blocker, m for the mask, s for the spinner. A
  // fresh wait gives "b", a longer one "bms".
  std::string Shown() {
    return std::string(overlay->goBoxCollider->ActiveSelf() ? "b" : "") + (overlay->goMask->ActiveSelf() ? "m" : "") +
           (overlay->spriAnimation->object->ActiveSelf() ? "s" : "");
  }
  Action<int32> Call(const char* name) {
    return [this, name](int32) { calls += name; };
  }
  Handle<UINetWaitting> overlay;
  std::string calls;
};

TEST_F(UINetWaittingTest, ShowsForAsLongAsSomebodyWaits) {
  // A wait that isn't to be shown leaves the overlay off, but its tag is kept to the end of the
  // test.
  UINetWaitting::WaitForever("silent", false);
  EXPECT_EQ(Shown(), "");
  UINetWaitting::WaitForever("a", true);
  UINetWaitting::WaitForSeconds("b", 5, Call("b "), true);
  EXPECT_EQ(Shown(), "b");
  World::AdvanceFor(0.3f);
  EXPECT_EQ(Shown(), "bms");
  UINetWaitting::RemoveByTag("a");
  EXPECT_EQ(Shown(), "bms");
  World::AdvanceFor(5);
  EXPECT_EQ(Shown(), "");
  EXPECT_EQ(calls, "b ");
  EXPECT_TRUE(UINetWaitting::GetTagExist("silent"));
}

TEST_F(UINetWaittingTest, NoListIsCalledEmptyWhileItsAnswerIsAwaited) {
  auto page = SceneObject::Create("page");
  // The page stays inactive until the note has its list and its words, so that it doesn't start
  // without them.
  page->SetActive(false);
  auto note = page->Add<EmptyNote>();
  note->list = SceneObject::Create("list", page);
  note->words = SceneObject::Create("words", page);
  page->SetActive(true);
  UINetWaitting::WaitForever("answer", true);
  World::AdvanceFor(2);
  EXPECT_FALSE(note->words->ActiveSelf());
  UINetWaitting::RemoveByTag("answer");
  World::AdvanceFor(1);
  EXPECT_TRUE(note->words->ActiveSelf());
}

TEST_F(UINetWaittingTest, AResponseIsAwaitedFifteenSecondsAtLeast) {
  UINetWaitting::WaitResponse(64, 22, 5, Call("old "), true);
  // The same pair of numbers again replaces the earlier wait, so "old " is never called.
  UINetWaitting::WaitResponse(64, 22, 5, Call("new "), true);
  UINetWaitting::WaitResponse(64, 24, 5, Call("answered "), true);
  UINetWaitting::RemoveWaitResponse(64, 24);
  World::AdvanceFor(14.9f);
  EXPECT_EQ(calls, "");
  // The 5 seconds asked for were raised to 15: nothing at 14.9, and at 15.1 first the callback,
  // then the message of a missed connection.
  World::AdvanceFor(0.2f);
  EXPECT_EQ(calls, "new miss ");

  UINetWaitting::WaitResponse(64, 22, 5, Call("dropped "), true);
  // Removing drops the waits without calling them, even when their 15 seconds have passed.
  UINetWaitting::RemoveAll();
  World::AdvanceFor(16);
  EXPECT_EQ(calls, "new miss ");
  EXPECT_EQ(Shown(), "");
}

}  // namespace
