/*
 * Drives the message bus with listeners that write what they hear into one shared string. Messages
 * with delay 0 are delivered inside SendMessage; others wait for a pump, which comes from the stub
 * component as the world advances or from a direct call. The tests check the order of listeners,
 * their removal while a message is being delivered, game time, filters by recipient, and changes
 * to the listeners that are put off until the next pump.
 */
#include "core/MessageDispatcher.h"

#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/events/MSG_Invades.h"
#include "core/events/MessageDispatcherStub.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace {

using Bus = MessageDispatcher<UIMsg>;
constexpr UIMsg kMail = UIMsg::Mail_HandleMailList, kShop = UIMsg::Shop_JumpPage;

// Shared by the listeners and lambdas of the tests; SetUp empties it because it outlives a single
// test.
std::string heard;

struct Listener : Component {
  std::string who = "a";
  // A message without a whole number as its data is noted as -1.
  void Hear(const Message<UIMsg>& message) { heard += who + std::to_string(message.data.Or<int32>(-1)) + " "; }
  // Removes itself in the middle of a delivery, which must neither skip nor repeat the listeners
  // after it.
  void HearOnce(const Message<UIMsg>& message) {
    Bus::RemoveListener(kMail, On<&Listener::HearOnce>(this));
    Hear(message);
  }
  // The handle is empty, so the call fails. The bus has to log that and go on to the next
  // listener.
  void HearAndFail(const Message<UIMsg>&) { Handle<SceneObject>()->SetActive(false); }
};

struct MessageDispatcherTest : testing::Test {
  Handle<Listener> a = SceneObject::Create("A")->Add<Listener>(), b = SceneObject::Create("B")->Add<Listener>();
  Console::Recording console;
  void SetUp() override {
    heard.clear();
    b->who = "b";
  }
  // Reading also empties the string, so each check sees just what came since the last one.
  std::string Heard() { return std::exchange(heard, ""); }
};

// Adding b a second time moves it behind a instead of doubling it, hence one "b1" at the end. The
// first "a1" comes from HearOnce, the second from Hear.
TEST_F(MessageDispatcherTest, ListenersHearInOrderAndOnce) {
  Bus::AddListener(kMail, On<&Listener::HearOnce>(a.Get()));
  Bus::AddListener(kMail, On<&Listener::HearAndFail>(a.Get()));
  Bus::AddListener(kMail, On<&Listener::Hear>(b.Get()));
  Bus::AddListener(kMail, On<&Listener::Hear>(a.Get()));
  Bus::AddListener(kMail, On<&Listener::Hear>(b.Get()));  // goes to the end
  Bus::SendMessage(kMail, 0, 1);
  EXPECT_EQ(Heard(), "a1 a1 b1 ");
  EXPECT_TRUE(console.Has("absent"));
  Bus::RemoveListener(kMail, On<&Listener::Hear>(b.Get()));
  // Destroying the object is enough to silence its listener, without a call to RemoveListener.
  DestroyNow(a->object);
  Bus::SendMessage(kMail, 0, 2);
  EXPECT_EQ(Heard(), "");
  Bus::SendMessage(kShop, 0);
  EXPECT_TRUE(console.Has("Nobody listens to Shop_JumpPage"));
}

TEST_F(MessageDispatcherTest, DelaysRunInGameTime) {
  SceneObject::Create("MessageDispatcherStub")->Add<MessageDispatcherStub>();
  Bus::AddListener(kMail, On<&Listener::Hear>(a.Get()));
  Bus::AddListener(kShop, [](const Message<UIMsg>&) {
    Bus::SendMessage(kMail, -1, 9);  // still in this pump
    for (int32 i = 0; i < 50; i++) Bus::SendMessage(kMail, 100, i);
  });
  Bus::SendMessage(kMail, 2, 2);
  // A negative delay means the next pump, not at once: nothing is heard until the world advances,
  // and then it arrives even while game time stands still.
  Bus::SendMessage(kMail, -5, 1);
  EXPECT_EQ(Heard(), "");
  Time::timeScale = 0;
  World::Advance(0.5f);
  EXPECT_EQ(Heard(), "a1 ");
  Time::timeScale = 1;
  // Three steps make 1.5 seconds of game time, still short of the delay of 2. The paused step
  // before did not count.
  for (int i = 0; i < 3; i++) World::Advance(0.5f);
  EXPECT_EQ(Heard(), "");
  Bus::SendMessage(kShop, -1);
  World::Advance(0.5f);
  EXPECT_EQ(Heard(), "a2 a9 ");
  // Drops the fifty messages that were to arrive after 100 seconds, so advancing by 200 brings
  // none of them.
  Bus::ClearMessages();
  World::AdvanceFor(200, 1);
  EXPECT_EQ(Heard(), "");

  using Invades = MessageDispatcher<MSG_Invades>;
  Invades::AddListener(MSG_Invades::Msg_HideOneInvades, [](const Message<MSG_Invades>&) { heard += "invades"; });
  Invades::SendMessage(MSG_Invades::Msg_HideOneInvades, 0.2f);
  World::Advance(0.5f);
  EXPECT_EQ(Heard(), "invades");
}

TEST_F(MessageDispatcherTest, FiltersMatchTheRecipientsName) {
  using Invades = MessageDispatcher<MSG_Invades>;
  // An empty filter hears every recipient; other filters are compared without regard to case.
  auto add = [](const char* filter, const char* who) {
    Invades::AddListener(
        MSG_Invades::Msg_HideOneInvades, filter, [who](const Message<MSG_Invades>&) { heard += who; }, true);
  };
  add("PointA", "a");
  add("", "*");
  add("PointB", "b");
  Invades::SendMessage(MSG_Invades::Msg_HideOneInvades, "pointa");
  EXPECT_EQ(Heard(), "a*");
  Message<MSG_Invades> message;
  message.type = MSG_Invades::Msg_HideOneInvades;
  message.recipient = SceneObject::Create("POINTB")->Add<Listener>();
  Invades::SendMessage(message);
  EXPECT_EQ(Heard(), "*b");
  // From here on the recipient's tag is compared instead of its name, so the object named PointB
  // reaches the listener for PointA.
  Invades::SetRecipientType(EnumMessageRecipientType::TAG);
  auto tagged = SceneObject::Create("PointB");
  tagged->tag = "PointA";
  message.recipient = tagged;
  Invades::SendMessage(message);
  EXPECT_EQ(Heard(), "a*");
}

// Neither change takes effect before the pump, so message 1 is not heard. The pump removes first
// and adds afterwards, so the listener stays although its removal was asked for last.
TEST_F(MessageDispatcherTest, ChangesThatWaitAreAppliedRemovalsFirst) {
  Bus::AddListener(kMail, "", On<&Listener::Hear>(a.Get()), false);
  Bus::RemoveListener(kMail, "", On<&Listener::Hear>(a.Get()));
  Bus::SendMessage(kMail, 0, 1);
  Bus::Pump();
  Bus::SendMessage(kMail, 0, 2);
  EXPECT_EQ(Heard(), "a2 ");
  Bus::RemoveListener(kMail);
  Bus::SendMessage(kMail, 0, 3);
  EXPECT_EQ(Heard(), "");
}

}  // namespace
