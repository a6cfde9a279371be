/*
 * Tests the places in the city that offer something to a hero who walks up, and two pieces of
 * interface around them. A trigger reacts to colliders that enter, stay or leave: it shows or
 * hides the interact button of the city screen and keeps the static enterTreeArea. Pressing the
 * button then opens the panel of the place. The screen must be shown first, since the trigger
 * works on its button.
 */
#include "battle/scene/SceneEventTrigger.h"

#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/SceneHintTexCtrl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/friends/NoticeMessageScreen.h"
#include "tests/ui/GameUI.h"
#include "ui/SmallWords.h"

namespace {

class CityPlaces : public GameUI {
 protected:
  // Creates the trigger and looks it up again by name, so a place that wasn't created comes back
  // as an empty handle.
  static Handle<SceneObject> Place(const char* name) {
    SceneEventTrigger::CreateSceneEventTrigger("null", SceneObject::Create("anchor"), {2, 2, 2}, name);
    return Scenes::Find(name);
  }
};

TEST_F(CityPlaces, OfferWhatCanBeDoneThere) {
  auto city = Show<MainCityScreen>();
  ASSERT_TRUE(city);
  // The two are bare spheres that differ in nothing but the name of their object.
  auto hero = SceneObject::Create("hero")->Add<SphereCollider>();
  auto rat = SceneObject::Create("rat")->Add<SphereCollider>();
  auto place = Place("EventTrigger")->Get<SceneEventTrigger>();
  place->OnTriggerEnter(rat);
  EXPECT_FALSE(city->btnInteractIsShow);
  place->OnTriggerEnter(hero);
  EXPECT_TRUE(city->btnInteractIsShow && SceneEventTrigger::enterTreeArea);
  place->OnTriggerExit(rat);
  EXPECT_FALSE(city->btnInteractIsShow);
  place->OnTriggerStay(hero);  // another's leaving doesn't take it away
  EXPECT_TRUE(city->btnInteractIsShow);
  city->TriggerInteractBtn();
  // The panel isn't there at once; the world has to run for a moment.
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(GameUIRoots::Get<LevelSelectPanel>());
  place->OnTriggerExit(hero);
  EXPECT_FALSE(city->btnInteractIsShow || SceneEventTrigger::enterTreeArea);

  auto modes = Place("EventTriggerFunction")->Get<SceneEventTrigger>();
  modes->OnTriggerEnter(hero);  // that part of the city sleeps
  EXPECT_FALSE(city->btnInteractIsShow);
  EXPECT_TRUE(SceneEventTrigger::enterTreeArea);
  // The flag is static and would outlive the trigger, so destroying it has to clear the flag even
  // though the hero never left.
  DestroyNow(modes->object);  // with its scene
  EXPECT_FALSE(SceneEventTrigger::enterTreeArea);
  EXPECT_TRUE(Place("EventTriggerGuildCamp"));
}

// Who accepted it now would be in a room that he never sees.
TEST_F(CityPlaces, AnInvitationWaitsWhileHeGoesThroughTheDoor) {
  GameUIRoots::ShowResponsePopupTips("Anna", nullptr, nullptr, nullptr, 30, {});
  World::AdvanceFor(1);
  ASSERT_TRUE(NoticeMessageScreen::IsShow);
  // The message has to be gone as soon as he sets off, so the world isn't advanced before the
  // check.
  Place("EventTriggerGuildCamp")->Get<SceneEventTrigger>()->GoToHall();
  EXPECT_FALSE(NoticeMessageScreen::IsShow);
}

TEST_F(CityPlaces, TheNameOfALevelHasOneLineOrTwo) {
  Handle<SceneHintTexCtrl> name;
  AttachAsset("Prefab/UI/$LoadingScreen/scene_intro/SceneHintTex_Info/SceneHintTex.prefab", SceneObject::Create("top"),
              [&](Handle<SceneObject> copy) { name = copy->Get<SceneHintTexCtrl>(); });
  // The prefab arrives through the callback while the world runs; until then name is empty.
  World::AdvanceFor(0.2f);
  ASSERT_TRUE(name);
  name->UpdataUI(1011, 1);
  EXPECT_EQ(name->LevelName3->Text(), GetUIText("instance_1011"));
  EXPECT_FALSE(name->iTable1->object->ActiveSelf());
  EXPECT_EQ(name->line->spriteName, "Pic_Line_XY");
}

}  // namespace
