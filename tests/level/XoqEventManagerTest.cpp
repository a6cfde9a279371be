/*
 * Checks that an event reaches exactly those registered at the moment of sending, with Door as the
 * listener that writes down its calls.
 */
#include "level/XoqEventManager.h"

#include <gtest/gtest.h>

#include "engine/scene/SceneObject.h"
#include "level/XoqTriggerActionType.h"

namespace {

struct Door {
  XoqEventManager& bus;
  std::string log;
  void OnOpen(XoqTriggerActionType action, const std::vector<std::string>& params) {
    log += NameOf(action) + ":" + params.at(0) + " ";
  }
  void OnOnce() {
    log += "once ";
    // Removes itself while the event is being delivered, which the manager has to bear.
    bus.RemoveEvent("Doors", On<&Door::OnOnce>(this));
  }
};

TEST(XoqEventManagerTest, ReachesWhoListensNow) {
  EXPECT_FALSE(XoqEventManager::Instance());
  // Without a manager an event is simply lost.
  XoqEventManager::SendToLevel("Doors", XoqTriggerActionType::OpenAirwall);
  auto bus = SceneObject::Create()->Add<XoqEventManager>();
  EXPECT_EQ(XoqEventManager::Instance(), bus);
  Door door{*bus, {}};
  auto send = [&] {
    door.log.clear();
    bus->SendEvent("Doors", XoqTriggerActionType::OpenAirwall, {"gate"});
    return door.log;
  };
  EXPECT_EQ(send(), "");
  bus->RegisterEvent("Doors", On<&Door::OnOnce>(&door));
  EXPECT_EQ(send(), "once ");
  bus->RegisterEvent("Doors", On<&Door::OnOpen>(&door));
  // Registering twice means being called twice, and one RemoveEvent takes back only one of the
  // two. The registration under an empty name adds no call for "Doors".
  bus->RegisterEvent("Doors", On<&Door::OnOpen>(&door));
  bus->RegisterEvent("", On<&Door::OnOpen>(&door));
  EXPECT_EQ(send(), "OpenAirwall:gate OpenAirwall:gate ");
  bus->RemoveEvent("Doors", On<&Door::OnOpen>(&door));
  EXPECT_EQ(send(), "OpenAirwall:gate ");
  bus->Clear();
  EXPECT_EQ(send(), "");
}

}  // namespace
