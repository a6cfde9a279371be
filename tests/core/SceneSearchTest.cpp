/*
 * Checks how objects are found by path or name, and how children are switched, destroyed and
 * attached. The trees are small and use the same name twice, so the object returned shows the
 * order of the search. Switching is compared through a string of the active children's names.
 * Destroying has two forms, of which one takes effect when the world advances and the other at
 * once.
 */
#include "core/common/SceneSearch.h"

#include <gtest/gtest.h>

#include "core/TransformExtension.h"
#include "engine/scene/World.h"

namespace {

// The object is made inactive after it got its parent, so hidden objects stand in the tree like
// others.
Handle<SceneObject> Make(const std::string& name, Handle<SceneObject> parent = nullptr, bool active = true) {
  auto object = SceneObject::Create(name, parent);
  object->SetActive(active);
  return object;
}

TEST(SceneSearch, ByPathAndByName) {
  auto root = Make("Root");
  auto first = Make("first", root);
  auto deep = Make("wanted", first, false);
  auto direct = Make("wanted", root, false);
  auto hidden = Make("Hidden", nullptr, false);

  EXPECT_EQ(CommonUtil::Find("Root/first"), first);
  EXPECT_EQ(CommonUtil::Find("/Root/first"), first);
  EXPECT_FALSE(CommonUtil::Find(""));
  // Find does not see an inactive root; FindHiddenRoot is there for that.
  EXPECT_FALSE(CommonUtil::Find("Hidden"));
  EXPECT_EQ(CommonUtil::FindHiddenRoot("Hidden"), hidden);
  EXPECT_EQ(CommonUtil::GetTransPath(deep), "Root/first/wanted");
  EXPECT_EQ(CommonUtil::GetTransPath(root), "Root");

  // What stands right below the root is tried before the search goes deeper, so direct wins
  // although the branch with deep comes earlier.
  EXPECT_EQ(CommonUtil::FindTransform(root, "wanted", true), direct);
  EXPECT_EQ(CommonUtil::FindTransform(root, "wanted", false), deep);  // only what stands right below must be active
  EXPECT_EQ(CommonUtil::FindTransform(root, "first/wanted", true), deep);
  EXPECT_FALSE(CommonUtil::FindTransform(nullptr, "wanted", true));
  // The excluded name is left out even when it is the one looked for, and so is what lies below
  // it.
  EXPECT_FALSE(CommonUtil::FindTransformExclude(root, "first", "first"));
  EXPECT_EQ(CommonUtil::FindTransformExclude(root, "wanted", "first"), direct);
}

TEST(TransformExtension, SwitchesChildren) {
  auto root = Make("root");
  for (auto name : {"1", "2", "3", "4", "bg"}) Make(name, root);
  auto active = [&] {
    std::string names;
    for (auto* child : root->Children())
      if (child->ActiveSelf()) names += child->name + " ";
    return names;
  };
  // Given 3 and 2, the children 2 and 3 are on and 1 and 4 are off, while bg is not touched.
  TransformExtension::SetChildActiveForStar(root, 3, 2);
  EXPECT_EQ(active(), "2 3 bg ");
  // The place counts from 0, so 3 means the child named "4". The others go off, bg included.
  EXPECT_EQ(TransformExtension::SetChildActive(root, 3)->name, "4");
  EXPECT_EQ(active(), "4 ");
  // An unknown name gives null, but the children are switched off all the same.
  EXPECT_FALSE(TransformExtension::SetChildActive(root, "none"));
  EXPECT_EQ(active(), "");
  TransformExtension::SetAllChildActive(root, true);
  EXPECT_TRUE(TransformExtension::RandomOneChildActive(root));
  // The first space is also the last character, so exactly one name is in the list.
  EXPECT_EQ(active().find(' '), active().size() - 1);
  EXPECT_FALSE(TransformExtension::RandomOneChildActive(Make("leaf")));

  TransformExtension::DestroyAllChild(root);
  // The children are still there until the world advances; code that needs them gone at once has
  // to use DestroyImmediateAllChild.
  EXPECT_EQ(root->ChildCount(), 5u);
  World::Advance(0.1f);
  EXPECT_EQ(root->ChildCount(), 0u);
  Make("again", root);
  TransformExtension::DestroyImmediateAllChild(root);
  EXPECT_EQ(root->ChildCount(), 0u);
}

TEST(TransformExtension, AttachesWithItsLocalPlaceAndLayer) {
  auto root = Make("root"), child = Make("child"), below = Make("below", child);
  root->layer = 7;
  root->SetPosition({10, 0, 0});
  child->SetPosition({1, 2, 3});
  TransformExtension::AttachChild(root, child, true);
  // The child's place is kept as a local one: x = 1 below a parent at x = 10 makes 11.
  EXPECT_EQ(child->Position(), Vector3(11, 2, 3));
  // The parent's layer is passed on to the child's own children too.
  EXPECT_EQ(below->layer, 7);
  TransformExtension::SetX(child, 0);
  TransformExtension::SetLocalY(child, 5);
  EXPECT_EQ(child->Position(), Vector3(0, 5, 3));
}

}  // namespace
