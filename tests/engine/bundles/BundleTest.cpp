/*
 * Writes bundles to disk with MakeBundle, opens them and checks what can be loaded. An asset is
 * found by name and kind; templates come as objects to be copied, which refer to other assets of
 * the bundle. Several tests depend on loaded assets being shared: the same asset is handed out
 * again until a bundle is unloaded together with its assets.
 */
#include "engine/bundles/AssetBundle.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "lang/Console.h"

namespace {

std::string PathOf(const std::string& name) {
  std::filesystem::create_directories(Device::persistentPath);
  return Device::persistentPath + "/" + name;
}

std::string Write(const std::string& name, const std::string& content) {
  // The stream lives for this statement only, so the file is closed before its path is returned.
  // Binary mode keeps line ends and lengths as they are.
  std::ofstream(PathOf(name), std::ios::binary) << content;
  return PathOf(name);
}

std::string HeroBundle() {
  return MakeBundle({
      {"arts/$hero/Hero.prefab", AssetKind::Template,
       "Hero/\n  tag: hero\n  MeshRenderer\n    sharedMaterials: Skin\n"},
      {"arts/$hero/Skin.mat", AssetKind::Material, "renderQueue: 7\n"},
      {"arts/$hero/Skin.txt", AssetKind::Text, std::string(100000, 'x')},
  });
}

TEST(AssetBundle, AssetsAreFoundByTheirNamesAndKinds) {
  // The bundle begins after twelve foreign bytes, and Open is told to start there.
  auto bundle = AssetBundle::Open(Write("hero", std::string(12, '\0') + HeroBundle()), 12);
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Load<Material>("skin")->renderQueue, 7);
  // The full path and the short name, in whatever case, lead to the same object and not to a
  // second one.
  EXPECT_EQ(bundle->Load("ARTS/$hero/Skin.mat"), bundle->Load<Material>("Skin.mat"));
  EXPECT_EQ(bundle->Load<TextAsset>("skin")->text.size(), 100000u);
  EXPECT_FALSE(bundle->Load<Material>("Hero"));
  EXPECT_FALSE(bundle->Load("nobody"));

  auto hero = bundle->Load<SceneObject>("Hero.prefab")->Copy();
  EXPECT_EQ(hero->tag, "hero");
  EXPECT_EQ(hero->Get<Renderer>()->SharedMaterial(), bundle->Load<Material>("Skin"));
}

TEST(AssetBundle, AnObjectLikeATemplateChangesItsCopyAlone) {
  auto bundle = AssetBundle::Open(Write(
      "shelf",
      MakeBundle(
          {{"a/$b/Box.prefab", AssetKind::Template,
            "Box/\n  scale: 2 2 2\n  BoxCollider\n    size: 1 2 3\n  lid/\n    position: 0 1 0\n"},
           {"a/$b/Shelf.prefab", AssetKind::Template,
            "Shelf/\n  first/\n    like: a/$b/Box.prefab\n    BoxCollider\n      isTrigger: true\n    lid/\n      "
            "active: false\n"}})));
  auto first = bundle->Load<SceneObject>("Shelf")->Find("first");
  // The collider listed under "like" changes the one that came with Box instead of adding another,
  // and keeps its size. The same goes for the lid.
  ASSERT_EQ(first->GetAll<BoxCollider>().size(), 1u);
  EXPECT_EQ(first->Get<BoxCollider>()->size, Vector3(1, 2, 3));
  EXPECT_TRUE(first->Get<BoxCollider>()->isTrigger);
  EXPECT_EQ(first->localScale, Vector3(2, 2, 2));
  ASSERT_EQ(first->ChildCount(), 1u);
  EXPECT_EQ(first->Child(0)->localPosition, Vector3(0, 1, 0));
  EXPECT_FALSE(first->Child(0)->ActiveSelf());
  // The changes must not reach the template, or every later copy of Box would have them.
  auto box = bundle->Load<SceneObject>("Box");
  EXPECT_FALSE(box->Get<BoxCollider>()->isTrigger);
  EXPECT_TRUE(box->Child(0)->ActiveSelf());
}

TEST(AssetBundle, AssetsOutliveTheirBundleIfTheyMay) {
  std::string path = Write("hero", HeroBundle());
  auto bundle = AssetBundle::Open(path);
  auto skin = bundle->Load<Material>("Skin");
  bundle->Unload(false);
  EXPECT_FALSE(bundle);
  ASSERT_TRUE(skin);
  auto again = AssetBundle::Open(path);
  // The material that survived is taken up again when the same file is opened, so unloading the
  // second bundle with its assets destroys it as well.
  EXPECT_EQ(again->Load<Material>("Skin"), skin);
  again->Unload(true);
  EXPECT_FALSE(skin);
}

// Whatever is wrong with a file, the answer is nothing and a line in the console.
TEST(AssetBundle, DamagedFilesGiveNothing) {
  Console::Recording console;
  std::string whole = HeroBundle();
  EXPECT_FALSE(AssetBundle::Open(PathOf("missing")));
  for (size_t size : {0, 5, 31, 40, 150}) EXPECT_FALSE(AssetBundle::Open(Write("cut", whole.substr(0, size)))) << size;
  for (size_t at = 0; at < whole.size(); at += 3) {
    std::string damaged = whole;
    damaged[at] = static_cast<char>(damaged[at] ^ 0x10);
    auto bundle = AssetBundle::Open(Write("damaged", damaged));
    // Damage may show on opening or only when an asset is loaded; it is enough that one of the
    // three fails.
    if (!bundle) continue;
    bool isWhole = bundle->Load("Hero") && bundle->Load<Material>("Skin") && bundle->Load<TextAsset>("Skin");
    EXPECT_FALSE(isWhole) << at;
    // Destroys the assets, since those left over could be handed out in the next round and hide
    // its damage.
    bundle->Unload(true);
  }
  EXPECT_TRUE(console.Has("damaged"));
}

TEST(AssetBundle, MistakesNameAssetAndLine) {
  auto bundle = AssetBundle::Open(
      Write("bad", MakeBundle({{"a/$b/Skin.mat", AssetKind::Material, "renderQueue: 7\nglow: 1\n"}})));
  // The unknown property in the second line is reported with path and line, while the bundle
  // itself still opens.
  ASSERT_EQ(bundle->Mistakes().size(), 1u);
  EXPECT_NE(bundle->Mistakes()[0].find("a/$b/Skin.mat:2: "), std::string::npos) << bundle->Mistakes()[0];
}

}  // namespace
