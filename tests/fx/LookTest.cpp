/*
 * Checks what changes a look over time: dissolving bodies, fading outfits and weapons, the picture
 * after rendering and the lights of a closing circle. Each test builds a small scene by hand,
 * starts a change, moves the World and then reads the value the renderer or shader would use.
 * Since components may act as soon as they are added or switched on, cameras, profiles and store
 * entries are set up first.
 */
#include "battle/skill/EnduranceTimer.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/PostProcessing.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shader.h"
#include "engine/scene/World.h"
#include "fx/avatar/OutfitParts.h"
#include "fx/avatar/WeaponAnimCtrl.h"
#include "fx/avatar/WeaponVisibleAnim.h"
#include "fx/materials/DissolveCtrl.h"
#include "fx/post/PostProcessValueChange.h"
#include "fx/post/ScenePostProcessing.h"
#include "fx/post/ScenePostProcessingControl.h"
#include "fx/scene/Distance.h"
#include "fx/scene/ShrinkCircle.h"
#include "net/NetDataMgr.h"
#include "tests/battle/Battle.h"

namespace {

class LookTest : public BattleTest {
 protected:
  // Makes a new shader and material for each skin, so a value set on one can't show on another.
  // The shader declares _t, from which the tests read how far a fade has come.
  Handle<SkinnedMeshRenderer> Skin(const char* name) {
    auto* shader = new Shader;
    shader->properties = {{"_t", {}}, {"_Dissolve", {}}};
    auto skin = SceneObject::Create(name)->Add<SkinnedMeshRenderer>();
    skin->sharedMaterials = {new Material(shader)};
    return skin;
  }
};

// In _t, 0 is whole and 1 is gone. The skin appears by itself once the component is there, falling
// to 0; bStart then runs it the other way, over the 1 second set just before, so half of that
// gives about 0.5.
TEST_F(LookTest, WhoDiesDissolvesAndWhoComesAppears) {
  auto skin = Skin("skin");
  auto dissolve = skin->object->Add<DissolveCtrl>();
  dissolve->skr = {skin};
  auto gone = [&](float after) {
    World::AdvanceFor(after);
    return skin->SharedMaterial()->GetFloat("_t");
  };
  EXPECT_GT(gone(0.5f), 0.5f);
  EXPECT_EQ(gone(2), 0);
  dissolve->SetDissolveTotalTime(1);
  dissolve->bStart = true;
  EXPECT_NEAR(gone(0.5f), 0.5f, 0.05f);
  EXPECT_EQ(gone(1), 1);
}

// Each fade gives itself back once, in real time, and leaves the new look.
TEST_F(LookTest, OutfitAndWeaponChangeWithTheStatus) {
  auto hose = Skin("hose");
  auto part = hose->object->Add<HoseAnimCtrl>();
  part->render = hose;
  part->hose_2 = new Material;
  part->hose_1_2_fx = new Material;
  int32 ended = 0;
  PartsVisibleAnim fade;
  ASSERT_TRUE(fade.Init(part, {0, 1, 0}, [&] { ended++; }));
  // Init already puts on the material for the change; the new look follows only when the fade is
  // over.
  EXPECT_TRUE(hose->SharedMaterial() == part->hose_1_2_fx);
  fade.PlayAnimHide(1, 0);
  World::AdvanceFor(0.5f);
  // The fade writes to the property block of this renderer, so it has to be read there and not
  // from the material.
  EXPECT_NEAR(hose->PropertyBlock().GetFloat("_t"), 0.5f, 0.05f);
  World::AdvanceFor(1);
  EXPECT_TRUE(hose->SharedMaterial() == part->hose_2);
  // Without a part there is nothing to fade, and Init says so by returning false.
  EXPECT_FALSE(fade.Init(nullptr, {0, 1, 0}, nullptr));

  auto weapon = SceneObject::Create("sword")->Add<WeaponAnimCtrl>();
  weapon->weapon = SceneObject::Create("steel", weapon->object);
  weapon->render = SceneObject::Create("mist", weapon->object)->Add<MeshRenderer>();
  WeaponVisibleAnim blade;
  ASSERT_TRUE(blade.Init(weapon, {}, {}, {}, {}));
  blade.PlayAnimShow(1, 0, [&] { ended++; });
  // The steel stays hidden while the mist fades, and the two change places at the end of the
  // second.
  EXPECT_FALSE(weapon->weapon->ActiveSelf());
  World::AdvanceFor(1.2f);
  EXPECT_TRUE(weapon->weapon->ActiveSelf());
  EXPECT_FALSE(weapon->render->object->ActiveSelf());
  // One call from the hose and one from the blade. A fade that reported its end twice would make
  // it 3.
  EXPECT_EQ(ended, 2);
}

// SetEffectDirection holds the spark back until it can be turned. If the sword is destroyed
// meanwhile, the spark must be shown anyway, or it would stay hidden.
TEST_F(LookTest, ABlowShowsThoughTheWeaponIsGone) {
  auto weapon = SceneObject::Create("sword")->Add<WeaponAnimCtrl>();
  weapon->weaponDirection = SceneObject::Create("tip");
  auto spark = SceneObject::Create("spark");
  weapon->SetEffectDirection(spark, "slash");
  DestroyNow(weapon->object);
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(spark->ActiveSelf());
}

TEST_F(LookTest, TheDifficultyChoosesTheWorldAndFightsDrawACircle) {
  auto scene = SceneObject::Create("ScenePostProcessing");
  // Kept off while the worlds and the store are filled, because switching it on makes the choice.
  // Difficulty 2 takes index 1, the red one.
  scene->SetActive(false);
  auto control = scene->Add<ScenePostProcessingControl>();
  for (const char* name : {"green", "red", "blue"}) {
    control->threeWorld.push_back(SceneObject::Create(name));
    control->threeWorld.back()->Add<ScenePostProcessing>();
  }
  Store()->SetInstEnterId(1011, 2);
  scene->SetActive(true);
  for (size_t i = 0; i < 3; i++) EXPECT_EQ(control->threeWorld[i]->ActiveSelf(), i == 1);
  EXPECT_TRUE(ShaderGlobals::IsKeywordEnabled("_POSTPROCESSING"));

  int32 closed = 0;
  control->openWaterWallRender.Add([&](bool) { closed++; });
  control->currentSPP->SetCircle({1, 2, 3}, 1000, 50, true);
  World::AdvanceFor(3);
  // Three seconds are many frames, yet the end of the circle is reported once, with the range at
  // its final 50.
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(ShaderGlobals::Values().GetFloat("_BattleFiledRange"), 50);
  EXPECT_EQ(ShaderGlobals::Values().GetFloat("_BattlefiledHeight"), control->YaxisHeight);
}

TEST_F(LookTest, WhatFacesTheCameraIsNeverSeenFromBehind) {
  auto eye = SceneObject::Create("eye");
  eye->tag = "MainCamera";
  eye->Add<Camera>();
  // Turned by 90 degrees, the camera looks along +x, and the name must point to -x. No frame
  // passes here, so the turn has to happen when the component is added, with the camera already
  // there.
  eye->SetRotation(Quaternion::Euler(0, 90, 0));
  auto name = SceneObject::Create("name");
  name->Add<FaceToCamera>();
  EXPECT_NEAR(name->Forward().x, -1, 0.01f);
}

TEST_F(LookTest, ARingOfLightFollowsItsOwnClips) {
  auto light = SceneObject::Create("light", SceneObject::Create("ring", SceneObject::Create("root")));
  light->Add<ParticleSystem>();
  auto ring = light->Parent()->Add<ShrinkLightCircle>();
  ring->SetCircle({}, {3, 1, 3}, nullptr, nullptr);
  ring->OnAnimationEvent("ShrinkOn");
  EXPECT_EQ(ring->object->localScale.x, 60);  // the clip brings it back
  World::AdvanceFor(2);
  EXPECT_NEAR(light->localScale.x, 3, 0.01f);
  // Does by hand what the clip would do, bringing the ring back to its size of 3. From then on the
  // light must be left alone: set to 1, it stays 1.
  ring->object->localScale = {3, 1, 3};
  World::AdvanceFor(0.1f);
  light->localScale = Vector3::one;
  World::AdvanceFor(0.1f);
  EXPECT_EQ(light->localScale.x, 1);
}

// A timeline animates the fields by their names in the content.
TEST_F(LookTest, ATimelineLeadsTheWholePicture) {
  auto scene = SceneObject::Create("volume");
  auto profile = scene->Add<PostProcessVolume>()->profile = new PostProcessProfile;
  profile->settings.bloom.emplace().threshold.Override(3);
  auto timeline = scene->Add<PostprocessingTimeline>();
  // Takes over what the profile holds, hence the threshold of 3 in the timeline.
  timeline->Reset();
  EXPECT_EQ(timeline->bloom.threshold.value, 3);
  for (auto& field : FieldsOf(*timeline)) {
    const std::string name = field.name;
    // The values are reached through untyped pointers, so each cast must match the type of its
    // field: bool for the switches, float for the intensity.
    if (name == "bloomEnable" || name == "IntensityActive") *static_cast<bool*>(field.value) = true;
    if (name == "Intensity") *static_cast<float*>(field.value) = 2;
  }
  World::Advance(0.1f);
  EXPECT_EQ(profile->settings.bloom->intensity.value, 2);
  // With bloom switched off in the timeline, its 5 must not reach the profile, which keeps the 2
  // from before.
  timeline->bloom.enabled.value = false;
  timeline->bloom.intensity.value = 5;
  World::Advance(0.1f);
  EXPECT_EQ(profile->settings.bloom->intensity.value, 2);
}

}  // namespace
