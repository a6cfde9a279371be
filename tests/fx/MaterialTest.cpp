/*
 * Lends materials to a monster and then to a hero, by direct calls and by buffs, and checks which
 * one shows at each moment. MaterialChangeCtrl must remember a character's own material through
 * all of it, since that is what comes back when nothing is lent any more.
 */
#include "battle/skill/buffs/BuffController.h"
#include "content/ResourceManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_materialCfg.pb.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "tests/battle/Battle.h"

namespace {

// Weaker materials give way, hits always show, and in the end everybody wears their own again.
TEST_F(BattleTest, CharactersLendMaterialsForAWhile) {
  Put<Data::MaterialCfg>(
      "materialCfg", {"id: 1 priority: 2 path: 'arts/$material/Ice'", "id: 2 priority: 1 path: 'arts/$material/Mud'",
                      "id: 3 priority: 0 path: 'arts/$material/HurtRed'"});
  // Both buffs lend the same material, for 1 and for 1.5 seconds, so the end of the first must not
  // take it from the second.
  Put<Data::Buffer>("buffer", {"id: 1 level: 1 buff_value_need: 1 duration: 1000 material_id: 1",
                               "id: 2 level: 1 buff_value_need: 1 duration: 1500 material_id: 1"});
  auto* shader = new Shader;
  shader->properties = {{"_AlbedoMap", {}}, {"_Metallic", {}}};
  ResourceManager::makeMissing = [shader](const std::string& path) -> Handle<Object> {
    auto* material = new Material(shader);
    material->name = path.substr(path.rfind('/') + 1);
    return material;
  };
  ResourceManager::Instance()->Init();
  World::AdvanceFor(0.5f);

  auto monster = MakeMonster();
  auto skin = SceneObject::Create("skin", monster->m_EntityGo)->Add<SkinnedMeshRenderer>();
  Handle<Material> own = new Material(shader);
  Handle<Texture2D> fur = new Texture2D;
  own->name = "own";
  own->SetTexture("_AlbedoMap", fur);
  own->SetFloat("_Metallic", 0.25f);
  skin->sharedMaterials = {own};
  auto look = monster->m_ActorCtrl->materialChangeCtrl;
  // Called after the skin has its material, so that this is the one kept as its own.
  look->Init(7);

  struct Step {
    int32 id, time;
    float wait;
    const char* worn;
  };
  // The steps build on each other: Mud shows, Ice with priority 2 beats it, Mud asked for again
  // changes nothing, the hit flashes over Ice despite its priority of 0, and 0.3 seconds later Ice
  // is back. Id 0 has no row and only lets time pass.
  for (auto& [id, time, wait, worn] : {Step{2, -1, 0.1f, "Mud"}, Step{1, -1, 0.1f, "Ice"}, Step{2, -1, 0.1f, "Ice"},
                                       Step{3, 100, 0.1f, "NoneAttributeHurt"}, Step{0, 0, 0.3f, "Ice"}}) {
    look->ChangeMaterial(id, time);
    look->Init();  // what it has been lent doesn't become its own
    World::AdvanceFor(wait);
    const auto shown = skin->SharedMaterial();
    // Only the beginning is compared, which leaves room for a longer name.
    EXPECT_EQ(shown->name.substr(0, std::string(worn).size()), worn);
    // Whatever is lent must carry the wearer's own texture and metallic value, or the character
    // would lose its pattern.
    EXPECT_TRUE(shown->GetTexture("_AlbedoMap") == fur);
    EXPECT_EQ(shown->GetFloat("_Metallic"), 0.25f);
  }
  auto shape = SceneObject::Create("shape", monster->m_EntityGo)->Add<SkinnedMeshRenderer>();
  shape->sharedMaterials = {own};
  look->Init();  // whatever it turns into goes on with it
  World::AdvanceFor(0.3f);
  EXPECT_EQ(shape->SharedMaterial()->name.substr(0, 3), "Ice");
  look->ResetMaterial(1);                                       // what lasts has come back after the flash
  EXPECT_EQ(skin->SharedMaterial()->name.substr(0, 3), "Mud");  // and what the stronger one has covered
  look->ResetMaterial(2);
  for (auto& part : {skin, shape}) EXPECT_TRUE(part->SharedMaterial() == own);

  auto hero = MakeHero();  // one who freezes looks so until it is over, too
  skin = SceneObject::Create("skin", hero->m_EntityGo)->Add<SkinnedMeshRenderer>();
  skin->sharedMaterials = {own};
  look = hero->m_ActorCtrl->materialChangeCtrl;
  look->Init(7);
  hero->m_ActorCtrl->buffController->SetEntity(hero.get());
  for (int32 buff : {1, 2}) hero->roleInfo->AddBuffValue(buff, 1, false);
  // From here the checks fall at 0.6, 1.2 and 1.7 seconds: after the flash, between the ends of
  // the two buffs, and after both.
  World::AdvanceFor(0.2f);
  look->ChangeMaterial(3, 100);
  World::AdvanceFor(0.4f);
  EXPECT_EQ(skin->SharedMaterial()->name.substr(0, 3), "Ice");
  World::AdvanceFor(0.6f);
  EXPECT_EQ(skin->SharedMaterial()->name.substr(0, 3), "Ice");  // the other one lasts longer
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(skin->SharedMaterial() == own);
  // No fixture clears the hook here. An ASSERT that failed further up would leave the test before
  // this line, so the checks above are EXPECTs.
  ResourceManager::makeMissing = nullptr;
}

}  // namespace
