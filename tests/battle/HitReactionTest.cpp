/*
 * Checks how a hit pushes the limbs of a body and how the push dies away. The fixture builds a
 * model with one arm and loads the hit strengths from an XML table; each test step then hits, lets
 * time pass and reads the first effector's links through Pushed.
 */
#include "battle/skill/HitReaction.h"

#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "tests/data/Tables.h"

namespace {

struct HitReactionTest : TablesTest {
  HitReactionTest() {
    auto body = model->Add<FullBodySolver>();
    body->leftArm.end = SceneObject::Create("hand", model);
    body->leftArm.end->Add<SphereCollider>();
    reaction = model->Add<HitReaction>();
    // The level named cat comes first and has no strength 0, so picking the wrong level would
    // show. The key is in lower case and starts with assets, unlike the path given to LoadXML.
    files["assets/data/xml/ikdatas/rat.xml"] =
        "<actionEditor><IKPowerLevel name='cat'><IKPowerInfo name='1'/></IKPowerLevel><IKPowerLevel name='rat'>"
        "<IKPowerInfo name='0'><Hand name='左手'><IKPowerLinks name='LeftShoulder' weight='0.6'/></Hand></IKPowerInfo>"
        "<IKPowerInfo name='1'><Hand name='左手'><IKPowerLinks name='Body' weight='1'/></Hand></IKPowerInfo>"
        "</IKPowerLevel></actionEditor>";
    reaction->LoadXML("/data/xml/IKDatas/rat.xml");
  }
  // How far it pushes the first effector, and how many there are.
  std::pair<float, size_t> Pushed() {
    auto& links = reaction->effectorHitPoints.at(0).effectorLinks;
    return {links.at(0).current.z, links.size()};
  }

  Handle<SceneObject> model = SceneObject::Create("rat");
  Handle<HitReaction> reaction;
};

TEST_F(HitReactionTest, ABodyFlinchesForASecond) {
  reaction->Hit({0, 0, 1}, {}, -1);
  EXPECT_FALSE(reaction->InProgress());
  reaction->Hit({0, 0, 1}, {}, 3);  // unknown: as the weakest
  World::Advance(0.1f);
  // The push is the link's weight times 0.14 at 0.1 s after the hit: 0.6 × 0.14 = 0.084 here, and
  // 1 × 0.14 for strength 1 below.
  EXPECT_NEAR(Pushed().first, 0.6f * 0.14f, 0.001f);
  EXPECT_EQ(Pushed().second, 2u);  // the body goes along
  reaction->Hit({0, 0, 1}, {}, 1);
  World::Advance(0.1f);
  EXPECT_NEAR(Pushed().first, 0.14f, 0.001f);
  // Strength 1 already names the body as its link, so no second one is added.
  EXPECT_EQ(Pushed().second, 1u);
  World::AdvanceFor(1);
  EXPECT_FALSE(reaction->InProgress());
}

}  // namespace
