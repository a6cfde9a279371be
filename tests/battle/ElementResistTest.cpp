/*
 * Drives a monster's fire gauge through filling, waiting, draining and copying to another game.
 * Hits add load through ERRecord, and World's time takes it away again: after a pause in the
 * normal state, at once when the gauge is full. The bar only listens to the gauge, so the tests
 * hide and destroy it to show that the load doesn't depend on it. The last test passes the loads
 * from one monster to a second one, as between host and friend.
 */
#include "battle/skill/ElementResist.h"

#include "app/AppGlobal.h"
#include "battle/skill/ElementResistView.h"
#include "data/data_except_resist.pb.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"
#include "net/NetDataMgr.h"
#include "tests/battle/Battle.h"

namespace {

class ElementResistTest : public BattleTest {
 protected:
  ElementResistTest() {
    // A normal load loses 120 a second; a full one is gone after 3 s.
    Put<Data::ExceptResist>("except_resist", {"id: 1 element_type: 2 status: 1 param: 2 element_value_up: 100",
                                              "id: 2 element_type: 2 status: 2 param: 3000 element_value_up: 100"});
    monster = MakeMonster();
    monster->m_ActorCtrl->buffController->SetEntity(monster.get());
    gauge = monster->monsterInfo->erEntity()->FireResist();
  }
  // Builds by hand the widgets the view refers to and binds it to the gauge last, when none of
  // these fields is empty any more.
  Handle<ElementResistView> MakeBar() {
    auto bar = SceneObject::Create("bar")->Add<ElementResistView>();
    auto child = [&] { return SceneObject::Create("widget", bar->object); };
    bar->Icon = child()->Add<Sprite>();
    bar->Bar = child()->Add<Sprite>();
    bar->BarBg = child()->Add<Sprite>();
    bar->BarBgTween = bar->BarBg->Add<FillTween>();
    bar->Light = child();
    bar->ERLbl = child()->Add<Label>();
    bar->Init(gauge.Get());
    return bar;
  }
  std::unique_ptr<EntityMonsterNormal> monster;
  Ptr<ElementResist> gauge;
};

TEST_F(ElementResistTest, FallsWhetherOrNotItsBarShows) {
  auto bar = MakeBar();
  bar->object->SetActive(false);  // of several bosses one has a bar
  gauge->ERRecord(40);
  // Two seconds of rest and 40 / 120 = 0.33 s of draining fit into these 3 s.
  World::AdvanceFor(3, 0.1f);
  EXPECT_EQ(gauge->CurER(), 0);

  bar->object->SetActive(true);
  gauge->ERRecord(41);
  EXPECT_FLOAT_EQ(bar->Bar->fillAmount, 0.41f);
  World::AdvanceFor(1.9f, 0.1f);
  EXPECT_EQ(gauge->CurER(), 41);  // until it has been left alone for 2 s
  // Now 2.1 s have passed since the hit, so the fall has just begun. The next step of 0.05 s must
  // take 120 * 0.05 = 6 in one go.
  World::AdvanceFor(0.2f, 0.01f);
  const float load = gauge->CurER();
  EXPECT_LT(load, 41);
  World::Advance(0.05f);  // at every frame rate
  EXPECT_NEAR(gauge->CurER(), load - 6, 0.01f);
  World::AdvanceFor(3, 0.1f);
  EXPECT_EQ(gauge->ERStatus, ELEMENT_RESIST_STATUS::NONE);
  EXPECT_FALSE(bar->Bar->object->ActiveSelf());

  DestroyNow(bar->object);
  gauge->ERRecord(5);  // nobody is told any more
  EXPECT_EQ(gauge->CurER(), 5);
}

TEST_F(ElementResistTest, AFullOneDrainsBeforeItTakesMore) {
  auto bar = MakeBar();
  gauge->ERRecord(40);
  // 40 + 70 would be 110; the load stops at 100 and the status changes to EXCEPT.
  gauge->ERRecord(70);
  EXPECT_EQ(gauge->ERStatus, ELEMENT_RESIST_STATUS::EXCEPT);
  EXPECT_EQ(gauge->CurER(), 100);
  World::AdvanceFor(1.5f, 0.1f);
  // Halfway through the 3 s the load is 50, and this hit adds nothing to it.
  gauge->ERRecord(40);
  EXPECT_NEAR(gauge->CurER(), 50, 0.1f);
  EXPECT_EQ(bar->Bar->spriteName, "Pic_bar_JiHuo");
  World::AdvanceFor(1.6f, 0.1f);
  EXPECT_EQ(gauge->ERStatus, ELEMENT_RESIST_STATUS::NONE);
}

TEST_F(ElementResistTest, AFriendsGameFollows) {
  auto copy = MakeMonster();
  auto seen = copy->monsterInfo->erEntity()->FireResist();
  // The order matters. A full gauge refuses ERRecord, so the way down uses SetERValue, and the
  // load has to reach 0 before 20 can be recorded again. At 30 the gauge is still draining, which
  // the copy can't tell from the number alone; hence the status is compared as well.
  for (float load : {40.0f, 100.0f, 30.0f, 0.0f, 20.0f}) {
    load > gauge->CurER() ? gauge->ERRecord(load - gauge->CurER()) : gauge->SetERValue(load);
    copy->monsterInfo->erEntity()->TakeLoads(monster->monsterInfo->erEntity()->Loads());
    EXPECT_NEAR(seen->CurER(), load, 1);
    EXPECT_EQ(seen->ERStatus, gauge->ERStatus) << load;
  }
  // It drains there when the host says so: ahead of him, the end of a freeze would be the beginning of another.
  copy->m_ActorCtrl->buffController->SetEntity(copy.get());
  // Left to itself, a load of 20 would be gone after 2 + 20 / 120 = 2.17 s. The flag is global and
  // must be reset below, or later tests would run with it.
  AppGlobal::isInPvp = true;
  World::AdvanceFor(3, 0.1f);
  AppGlobal::isInPvp = false;
  EXPECT_NEAR(seen->CurER(), 20, 1);
}

}  // namespace
