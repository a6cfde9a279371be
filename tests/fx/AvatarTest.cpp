/*
 * Follows a hero's look from table rows to the finished model. The AvatarTest cases write their
 * own rows and clips and compare the chosen paths or the playing state. The StarterAvatar cases
 * use StarterContent and build whole models, which come in over world time, so a test has to
 * advance the World before it looks at m_EntityGoTemp. Several of them change the model again,
 * during or after loading, and check that the last wish wins and that the fighter's values outlive
 * the change.
 */
#include "app/GameWorld.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_space.pb.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_resource.pb.h"
#include "data/data_role_init.pb.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "features/items/RoleBagItemVo.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/avatar/AvatarAnimControl.h"
#include "fx/avatar/AvatarManager.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "tests/StarterContent.h"
#include "tests/battle/Battle.h"

using namespace Proto::Com;

namespace {

class AvatarTest : public BattleTest {
 protected:
  // Rows 1 and 2 share wear_pos 2 on purpose: one is of type 1, the other of type 4, so they
  // compete for the same place. The resource rows are matched to the equipment by id.
  AvatarTest() {
    Put<Data::RoleInit>("role_init", {"role_job: 1003 default_clothes: 'plain clothes' default_weapon: 'plain sword'"});
    Put<Data::Equip>("equip", {"id: 1 type: 1 wear_pos: 2", "id: 2 type: 4 wear_pos: 2", "id: 3 type: 4 wear_pos: 6",
                               "id: 4 type: 1 wear_pos: 1", "id: 5 type: 1 wear_pos: 8",
                               "id: 6 type: 4 wear_pos: 8 require_role: 1006"});
    Put<Data::EquipResource>(
        "equip_resource",
        {"id: 1 avatar_res_1001: 'mail coat'", "id: 2 avatar_res_1001: 'silk robe'", "id: 3 avatar_res_1001: 'wings'",
         "id: 4 avatar_res_1001: 'helmet'", "id: 5 avatar_res_1001: 'great axe'", "id: 6 avatar_res_1001: 'scythe'"});
  }
  // Puts a bar after each path, even an empty one, so a bare slot still counts. With only clothes
  // and a weapon the five slots give "plain clothes|plain sword||||".
  static std::string Look(const AvatarManager::Paths& paths) {
    std::string look;
    for (auto& [pos, path] : paths) look += path + "|";
    return look;
  }
};

struct Outfit {
  bool showsFashion;
  std::vector<int32> worn;
  const char* look;  // clothes, weapon, head, wings, feet
};

// Each outfit is written down twice, in the store and in the role info of a hero marked as a net
// player, and both heroes must look the same. With 1, 2 and 3 worn, the robe covers the mail coat
// and the wings show; with fashion switched off the coat returns and the wings go. The last outfit
// expects the axe in place of the sword, but an empty head slot although helmet 4 is worn.
TEST_F(AvatarTest, FashionCoversEquipmentAndBothCoverWhatTheJobBrings) {
  auto own = MakeHero(), other = MakeHero();
  other->bIsNetPlayer = true;
  auto store = Store();
  for (auto& [showsFashion, worn, look] :
       {Outfit{true, {}, "plain clothes|plain sword||||"}, Outfit{true, {1, 2, 3}, "silk robe|plain sword||wings||"},
        Outfit{false, {1, 2, 3}, "mail coat|plain sword||||"}, Outfit{true, {4, 5}, "plain clothes|great axe||||"}}) {
    store->RoleBaseInfo->set_show_equip(showsFashion);
    // Store and role info live on from one outfit to the next, so what the last one wore has to go
    // first, or its pieces would show in the next look.
    store->EquipsOnBody().clear();
    store->FashionsOnBody.clear();
    auto role = other->MySpaceRoleInfo;
    role->clear_equip();
    role->set_show_equip(showsFashion);
    for (int32 id : worn) {
      // The role info keeps equipment and fashions in one list, while the store below has a map
      // for each.
      role->add_equip(id);
      auto piece = MakeShared<RoleBagItemVo>();
      // The row must be fetched before the piece is sorted, because its type decides the map: 4
      // goes to the fashions, as ids 2 and 3 do, the rest to the equipment.
      piece->eData = data->GetEquipInfoById(id, 0);
      (piece->eData->type() == 4 ? store->FashionsOnBody : store->EquipsOnBody())[static_cast<uint64>(id)] = piece;
    }
    for (auto* hero : {own.get(), other.get()})
      EXPECT_EQ(Look(AvatarManager::Instance()->GetAvatarDatas(hero, kJob, true, 0)), look);
  }
}

TEST_F(AvatarTest, PlaysOneAnimationAfterAnotherAndThenIdles) {
  auto owned = std::make_unique<AnimatorController>();
  auto* controller = owned.get();
  for (const char* name : {"maren#bow", "standby", "maren#wave"}) controller->clips.push_back({.name = name});
  // States are what the calls below name, and their clips carry the prefix "maren#". Nothing here
  // is called "unknown".
  controller->states = {
      {.name = "standby"}, {.name = "bow", .clip = "maren#bow"}, {.name = "wave", .clip = "maren#wave"}};
  auto animator = SceneObject::Create("Maren")->Add<Animator>();
  animator->controller = controller;
  World::Advance(0.1f);
  // Moves the clock before it reads the state, so the waits add up: the first three checks are
  // made 0.2, 1.3 and 2.6 seconds after the call.
  auto shown = [&](float after) {
    World::AdvanceFor(after, 0.1f);
    return animator->Current().state->name;
  };
  // The name without a state must be passed over without stopping the row: wave still follows bow,
  // and standby comes when both are done.
  AvatarAnimControl::Instance()->PlayAnimation(animator, {"bow", "unknown", "wave"}, true, "standby");
  EXPECT_EQ(shown(0.2f), "bow");
  EXPECT_EQ(shown(1.1f), "wave");
  EXPECT_EQ(shown(1.3f), "standby");
  // With false the bow doesn't cut in. Standby is still there after 0.2 seconds and the bow has
  // begun by 1.2, whereas the call above, with true, showed it after 0.2.
  AvatarAnimControl::Instance()->PlayOneAnimation(animator, "bow", false, "standby");
  EXPECT_EQ(shown(0.2f), "standby");
  EXPECT_EQ(shown(1), "bow");
}

// Adds nothing to StarterContent and only gives the tests below a suite name of their own.
class StarterAvatar : public StarterContent {};

// The whole road: tables, models, parts.
TEST_F(StarterAvatar, AHeroComesWithItsWeaponInItsHand) {
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  hero->CreateActualModel(1003, 0, nullptr);
  // CreateActualModel only begins the loading; the model is there once world time has passed.
  World::AdvanceFor(1);
  ASSERT_TRUE(hero->m_EntityGo && hero->m_EntityGoTemp);
  auto hand = CommonUtil::FindTransform(hero->m_EntityGoTemp, "Bip001 R Hand", true);
  ASSERT_TRUE(hand);
  EXPECT_TRUE(CommonUtil::FindTransform(hand, "Weapon1003", false));  // what is ready for a fight is hidden
}

TEST_F(StarterAvatar, WearsWhatBecomesKnownWhileItLoads) {
  constexpr int32 kHelm = 5201;
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  hero->CreateActualModel(1003, 0, nullptr);
  // Makes sure the model is still on its way. Were it there already, the call below would be an
  // ordinary change and the test would prove nothing.
  ASSERT_FALSE(hero->m_EntityGo);
  hero->SwitchActualModel(1003, 0,
                          FashionInfoManager::GetFashionInfo({DataManager::Instance()->GetFashionDataById(kHelm)}));
  World::AdvanceFor(1);
  ASSERT_TRUE(hero->m_EntityGoTemp);
  // The slot itself belongs to the model; a child in it shows that the helmet named in the second
  // call was put on.
  EXPECT_FALSE(CommonUtil::FindTransform(hero->m_EntityGoTemp, "slots_helmet", true)->Children().empty());
}

// Changes the second argument from 0 to 1 for the same job, which brings another weapon. Whatever
// the fighter had gathered before must be the same afterwards: 250 of 1000 hp, the attack of 50,
// the ice record of 60 and an endurance of 3.
TEST_F(StarterAvatar, AStyleBringsItsWeaponAndHealsNoWounds) {
  auto& attributes = *Store()->RoleAttackInfo->mutable_base_layer();
  attributes.set_hp(1000);
  attributes.set_sp(100);
  attributes.set_frost_resistance(100);
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  hero->CreateActualModel(1003, 0, nullptr);
  World::AdvanceFor(1);
  hero->roleInfo->InitNetRoleInfo(Store()->RoleAttackInfo.Get());
  hero->roleInfo->RoleNetInfo().mutable_equip_append_layer()->set_attack(50);  // of an affix, once a fight
  hero->roleInfo->erEntity()->ERRecord(ELEMENT_RESIST_TYPE::ICE, 60);
  hero->roleInfo->EnduranceLogic()->SetCurEndurance(3);
  hero->roleInfo->SetHp(250);
  hero->SwitchActualModel(1003, 1, nullptr);
  // These two are read before the clock moves, so the switch itself must not reset them. Attack
  // and hp are read a second later, when the new model has come.
  EXPECT_EQ(hero->roleInfo->EnduranceLogic()->CurEndurance(), 3);
  EXPECT_NEAR(hero->roleInfo->erEntity()->IceResist()->CurER(), 60, 1);
  World::AdvanceFor(1);
  EXPECT_EQ(hero->roleInfo->Atk(), 50);
  EXPECT_EQ(hero->roleInfo->Hp(), 250);
  // Asks for the whole hierarchy, so a weapon under a hidden parent doesn't count as held. One
  // that isn't found gives false.
  auto held = [&](const char* name) {
    auto weapon = CommonUtil::FindTransform(hero->m_EntityGoTemp, name, false);
    return weapon && weapon->ActiveInHierarchy();
  };
  EXPECT_TRUE(held("Second1003"));
  EXPECT_FALSE(held("defaultWeapon"));
}

// The first model has yet to be read when the second, which is known, is there at once.
TEST_F(StarterAvatar, TheLatestOfTwoChangesIsWorn) {
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  hero->CreateActualModel(1003, 0, nullptr);
  World::AdvanceFor(1);
  // Copied as text, because the object it belongs to may be replaced by the changes below.
  const std::string name = hero->m_EntityGoTemp->name;
  // No frame passes between the two calls, so 1006 may arrive after 1003 has been put on and must
  // then be dropped.
  hero->SwitchActualModelByTest(1006, 0);
  hero->SwitchActualModelByTest(1003, 0);
  World::AdvanceFor(1);
  EXPECT_EQ(hero->m_EntityGoTemp->name, name);
  // One child of that name means that the earlier 1003 model was not left beside the new one,
  // which would make two.
  EXPECT_EQ(std::ranges::count(hero->m_EntityGo->Children(), name, &SceneObject::name), 1);

  // Taken only after the changes, so that the material check is made on the body now worn.
  auto body = hero->m_EntityGoTemp->GetBelow<Renderer>();
  const auto own = body->SharedMaterial();
  hero->m_ActorCtrl->materialChangeCtrl->ChangeMaterial(10044, 100);
  World::Advance(0.02f);
  EXPECT_NE(body->SharedMaterial(), own);  // a hit is seen on it
}

}  // namespace
