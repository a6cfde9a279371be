/*
 * Checks the records that describe what is to be drawn: materials and their shaders, renderers,
 * textures and particle systems. Much of it is about copies: what a copy shares with its original,
 * what it has for itself, and what goes when its owner is destroyed.
 */
#include "engine/render/Mesh.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace {

Handle<Material> Skin() {
  auto* shader = new Shader;
  shader->name = "Figure/Skin";
  // Numbers are kept as the first of four, so _Power reads as 3.
  shader->properties = {{"_Color", {1, 0, 0, 1}}, {"_Power", {3, 0, 0, 0}}};
  auto* material = new Material(shader);
  material->name = "skin";
  return material;
}

TEST(Material, HasWhatItsShaderDeclares) {
  auto skin = Skin();
  EXPECT_EQ(skin->shader, Shader::Find("Figure/Skin"));
  EXPECT_FALSE(Shader::Find("Figure/Hair"));
  EXPECT_EQ(3, skin->GetFloat("_Power"));
  // The value is kept and even copied, but the material still doesn't have the property, because
  // its shader doesn't declare it.
  skin->SetFloat("_Other", 5);
  EXPECT_TRUE(skin->HasProperty("_Power"));
  EXPECT_FALSE(skin->HasProperty("_Other"));

  auto copy = skin->Copy();
  copy->SetFloat("_Power", 7);
  copy->EnableKeyword("FOG");
  EXPECT_EQ(5, copy->GetFloat("_Other"));
  EXPECT_EQ(3, skin->GetFloat("_Power"));
  EXPECT_FALSE(skin->IsKeywordEnabled("FOG"));
}

TEST(Renderer, TakesCopiesOfSharedMaterialsOnce) {
  auto figure = SceneObject::Create("figure");
  auto renderer = figure->Add<SkinnedMeshRenderer>();
  auto skin = Skin();
  // The empty slot has to survive the taking of copies.
  renderer->sharedMaterials = {skin, nullptr};
  auto other = figure->Copy()->Get<SkinnedMeshRenderer>();
  EXPECT_EQ(skin, other->SharedMaterial()) << "copies of an object wear the same";

  // The first call replaces the shared materials with copies; later calls return the same ones.
  // The other renderer keeps the original.
  auto own = renderer->OwnMaterials();
  EXPECT_EQ("skin (Instance)", own[0]->name);
  EXPECT_EQ(own, renderer->OwnMaterials());
  EXPECT_EQ(own, renderer->sharedMaterials);
  EXPECT_EQ(skin, other->SharedMaterial());

  renderer->PropertyBlock().SetFloat("_Power", 9);
  renderer->PropertyBlock(1).SetInt("_Mask", 1);
  EXPECT_EQ(9, renderer->PropertyBlock().GetFloat("_Power"));
  EXPECT_EQ(1, renderer->PropertyBlock(1).GetInt("_Mask"));
  // The block for the whole renderer and the one for slot 0 are two different things, and neither
  // writes to the material.
  EXPECT_TRUE(renderer->PropertyBlock(0).IsEmpty());
  EXPECT_EQ(3, own[0]->GetFloat("_Power"));

  // The copies are no longer worn, yet they go with the renderer that took them. The shared
  // material stays.
  renderer->sharedMaterials = {skin};
  DestroyNow(figure);
  EXPECT_FALSE(own[0]);
  EXPECT_TRUE(skin);
}

TEST(Renderer, BoundsFollowTheObject) {
  auto object = SceneObject::Create("object");
  auto renderer = object->Add<MeshRenderer>();
  object->localPosition = {1, 2, 3};
  // Without a mesh the bounds have no size.
  EXPECT_EQ(0, renderer->WorldBounds().extents.y);
  auto* mesh = new Mesh;
  mesh->vertices = {{0, 0, 0}, {0, 4, 0}, {2, 0, 0}};
  mesh->RecalculateBounds();
  object->Add<MeshFilter>()->mesh = mesh;
  object->localScale = {1, 3, 1};
  object->SetLocalEulerAngles({0, 90, 0});
  Bounds bounds = renderer->WorldBounds();
  // The mesh is 4 high and scaled by 3 to 12, so half is 6 and the middle is at 2 + 6 = 8. The
  // turn lays its width of 2 along z.
  EXPECT_NEAR(6, bounds.extents.y, 1e-4f);
  EXPECT_NEAR(1, bounds.extents.z, 1e-4f);
  EXPECT_NEAR(8, bounds.center.y, 1e-4f);
}

TEST(RenderTexture, CountsThoseInUse) {
  auto big = RenderTexture::GetTemporary(100, 50, 16);
  auto own = Handle<RenderTexture>(new RenderTexture(10, 10));
  EXPECT_EQ(2, RenderTexture::InUse());
  RenderTexture::ReleaseTemporary(big);
  // Giving it back twice must not count twice.
  RenderTexture::ReleaseTemporary(big);
  own->Release();
  EXPECT_EQ(0, RenderTexture::InUse());
  // One without the depth of 16 is no match for the texture given back; the next request fits and
  // gets it.
  EXPECT_NE(big, RenderTexture::GetTemporary(100, 50));
  EXPECT_EQ(big, RenderTexture::GetTemporary(100, 50, 16));
  DestroyNow(big);
  World::Advance(0);
  // The one asked for without a depth is still out.
  EXPECT_EQ(1, RenderTexture::InUse());
}

TEST(Texture, PixelsBeyondTheEdgeAreThoseOfTheEdge) {
  auto* texture = new Texture2D(2, 2);
  texture->SetPixel(1, 1, Color::red);
  EXPECT_EQ(Color::red, texture->GetPixel(1, 1));
  // Both coordinates are brought back to 1. Pixels not yet set are white, and so is a texture
  // without any.
  EXPECT_EQ(Color::red, texture->GetPixel(2, 9));
  EXPECT_EQ(Color::white, texture->GetPixel(-1, 1));
  EXPECT_EQ(Color::white, Texture2D().GetPixel(0, 0));
}

TEST(ParticleSystem, PlaysWithAllBelowAndIsCopiedWhole) {
  auto effect = SceneObject::Create("effect");
  auto smoke = effect->Add<ParticleSystem>();
  auto sparks = SceneObject::Create("sparks", effect)->Add<ParticleSystem>();
  // Starts neither on its own now nor in the copy, until the system above it is played.
  sparks->main.playOnAwake = false;
  sparks->main.startSize = 3;
  sparks->emission.bursts = {{.count = 12, .probability = 0.5f}};
  smoke->subEmitters.entries = {{sparks}};
  EXPECT_TRUE(smoke->IsPlaying());

  auto copy = effect->Copy();
  auto copies = copy->GetAllBelow<ParticleSystem>();
  EXPECT_TRUE(copies[0]->IsPlaying());
  EXPECT_FALSE(copies[1]->IsPlaying());
  EXPECT_EQ(3, copies[1]->main.startSize.constantMax);
  EXPECT_EQ(12, copies[1]->emission.bursts.at(0).count.constantMax);
  // The reference must lead to the sparks of the copy, not back to those of the original.
  EXPECT_EQ(copies[1], copies[0]->subEmitters.entries.at(0).system);
  copies[0]->Play();
  EXPECT_TRUE(copies[1]->IsPlaying());
  // With false it stops alone and leaves those below playing.
  copies[0]->Stop(false);
  EXPECT_TRUE(copies[1]->IsPlaying());
  EXPECT_FALSE(copies[0]->IsPlaying());
}

}  // namespace
