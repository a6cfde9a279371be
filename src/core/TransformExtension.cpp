/*
 * Switches, destroys, moves and relayers scene objects and their children. The child functions
 * work on a snapshot of handles and test them before use, because switching one child can run code
 * that destroys another. The SetChildActive variants and the random choice all go through
 * ActivateWhere, which differs just in its test.
 */
#include "core/TransformExtension.h"

#include <charconv>

#include "engine/scene/Random.h"

namespace TransformExtension {

// The children may change under the callbacks of what is switched or destroyed.
static std::vector<Handle<SceneObject>> Children(Handle<SceneObject> t) {
  return {t->Children().begin(), t->Children().end()};
}

template <class F>
static Handle<SceneObject> ActivateWhere(Handle<SceneObject> t, F isWanted) {
  Handle<SceneObject> active;
  auto children = Children(t);
  // The index counts places in the snapshot, so a child that vanishes on the way does not shift
  // the others.
  for (size_t i = 0; i < children.size(); i++) {
    if (!children[i]) continue;
    bool wanted = isWanted(i, *children[i]);
    children[i]->SetActive(wanted);
    // If several match, as with equal names, all are switched on and the last is returned.
    if (wanted) active = children[i];
  }
  return active;
}

// They are hidden at once, so that they take no place in a list that is filled anew.
void DestroyAllChild(Handle<SceneObject> t) {
  for (auto child : Children(t)) {
    if (child) child->SetActive(false);
    Destroy(child);
  }
}

void DestroyImmediateAllChild(Handle<SceneObject> t) {
  for (auto child : Children(t)) DestroyNow(child);
}

Handle<SceneObject> SetChildActive(Handle<SceneObject> t, int32 index) {
  // An index out of range, such as -1, switches all children off and returns null.
  return ActivateWhere(t, [&](size_t i, const SceneObject&) { return static_cast<int32>(i) == index; });
}

Handle<SceneObject> SetChildActive(Handle<SceneObject> t, std::string_view childName) {
  return ActivateWhere(t, [&](size_t, const SceneObject& child) { return child.name == childName; });
}

Handle<SceneObject> RandomOneChildActive(Handle<SceneObject> t) {
  if (!t) return nullptr;
  // Without children the drawn index does not matter: nothing is switched and the result is null.
  return SetChildActive(t, Random::Range(0, static_cast<int32>(t->ChildCount())));
}

void SetAllChildActive(Handle<SceneObject> t, bool show) {
  for (auto child : Children(t))
    if (child && child->ActiveSelf() != show) child->SetActive(show);
}

void SetChildActiveForStar(Handle<SceneObject> t, int32 index, int32 startIndex) {
  for (auto child : Children(t)) {
    if (!child) continue;
    int32 number = 0;
    const char* end = child->name.data() + child->name.size();
    auto [rest, error] = std::from_chars(child->name.data(), end, number);
    // The whole name must be a number: "3" counts, "3a" and "star3" do not. From 1 up to 3, child
    // "4" goes off; an index below the start turns all numbered ones off.
    if (error == std::errc() && rest == end) child->SetActive(startIndex <= number && number <= index);
  }
}

void SetX(Handle<SceneObject> t, float x) {
  // World positions are set as a whole, so the other coordinates are read first.
  Vector3 position = t->Position();
  t->SetPosition({x, position.y, position.z});
}

void SetY(Handle<SceneObject> t, float y) {
  Vector3 position = t->Position();
  t->SetPosition({position.x, y, position.z});
}

void SetLocalX(Handle<SceneObject> t, float x) { t->localPosition.x = x; }
void SetLocalY(Handle<SceneObject> t, float y) { t->localPosition.y = y; }

void AttachChild(Handle<SceneObject> t, Handle<SceneObject> child, bool changeLayer) {
  // False keeps the local pose, so the child moves along to its new parent's place.
  child->SetParent(t, false);
  if (changeLayer) ChangeLayer(child, t->layer, true);
}

void ChangeLayer(Handle<SceneObject> t, int32 layer, bool all) {
  t->layer = layer;
  if (!all) return;
  // Walks the live list, which is fine as setting a layer neither adds nor removes children.
  for (SceneObject* child : t->Children()) ChangeLayer(child, layer, true);
}

}  // namespace TransformExtension
