#pragma once
#include <cstring>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

struct Scene;

// A place in the scene: name, tag, layer, pose, parent and children, and the components that make it something.
class SceneObject final : public Object {
 public:
  static Handle<SceneObject> Create(std::string name = "New Object", Handle<SceneObject> parent = nullptr);
  // Stands in a scene of its own kind and is never active: something to copy from.
  static Handle<SceneObject> CreateTemplate(std::string name);

  std::string name;
  std::string tag = "Untagged";
  int32 layer = 0;  // 0 to 31

  // Whole subtree with components and their listed fields; references inside it point into the copy. Named
  // "<name>(Clone)". Under a parent the local pose is kept. Awake and OnEnable run before it returns.
  Handle<SceneObject> Copy(Handle<SceneObject> parent = nullptr) const;
  Handle<SceneObject> Copy(Vector3 position, Quaternion rotation, Handle<SceneObject> parent = nullptr) const;

  bool ActiveSelf() const { return active_; }
  bool ActiveInHierarchy() const;  // it and all above it
  void SetActive(bool active);

  // Components.
  template <class T>
  Handle<T> Add() {
    return Add(ComponentType::Of<T>()).template As<T>();
  }
  Handle<Component> Add(const ComponentType& type);
  // The first of exactly this class, else of one derived from it; absent or null if there is none. Any base class or
  // interface will do.
  template <class T>
  auto Get() const;
  template <class T>
  Handle<T> GetOrAdd() {
    Handle<T> found = Get<T>();
    return found ? found : Add<T>();
  }
  template <class T>
  std::vector<Handle<T>> GetAll() const;
  // Here or below, depth first.
  template <class T>
  Handle<T> GetBelow(bool withInactive = false) const;
  template <class T>
  std::vector<Handle<T>> GetAllBelow(bool withInactive = false) const;
  template <class T>
  Handle<T> GetAbove() const;  // here or above
  const std::vector<Component*>& Components() const { return components_; }

  // Tree.
  Handle<SceneObject> Parent() const { return parent_; }
  void SetParent(Handle<SceneObject> parent, bool keepWorldPose = true);  // absent: to the top of the scene
  size_t ChildCount() const { return children_.size(); }
  Handle<SceneObject> Child(size_t position) const;  // beyond the end: given up
  const std::vector<SceneObject*>& Children() const { return children_; }
  Handle<SceneObject> Root() const;
  bool IsChildOf(Handle<SceneObject> other) const;  // of itself too
  size_t SiblingIndex() const;
  void SetSiblingIndex(size_t position);  // beyond the end: last
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(static_cast<size_t>(-1)); }
  Handle<SceneObject> Find(std::string_view path) const;       // "child" or "child/below", inactive ones too
  Handle<SceneObject> FindBelow(std::string_view name) const;  // anywhere below, depth first
  std::string Path() const;                                    // "/root/child"
  Scene* GetScene() const;

  // Pose relative to the parent: plain values.
  Vector3 localPosition;
  Quaternion localRotation;
  Vector3 localScale = Vector3::one;
  Vector3 LocalEulerAngles() const { return localRotation.EulerAngles(); }
  void SetLocalEulerAngles(Vector3 angles) { localRotation = Quaternion::Euler(angles); }
  void ResetLocalPose();

  // Pose in the world.
  Vector3 Position() const;
  void SetPosition(Vector3 position);
  Quaternion Rotation() const;
  void SetRotation(Quaternion rotation);
  Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
  void SetEulerAngles(Vector3 angles) { SetRotation(Quaternion::Euler(angles)); }
  Vector3 Scale() const;  // exact only while nothing above is turned against its scale
  Vector3 Forward() const { return Rotation() * Vector3::forward; }
  Vector3 Right() const { return Rotation() * Vector3::right; }
  Vector3 Up() const { return Rotation() * Vector3::up; }
  void SetForward(Vector3 forward);  // no direction leaves the rotation alone
  void SetRight(Vector3 right);

  void Translate(Vector3 by) { SetPosition(Position() + by); }                                // along the world's axes
  void TranslateLocal(Vector3 by) { SetPosition(Position() + Rotation() * by); }              // along its own axes
  void Rotate(Vector3 angles) { localRotation = localRotation * Quaternion::Euler(angles); }  // about its own axes
  void Rotate(Vector3 axis, float angle) {
    SetRotation(Quaternion::AngleAxis(angle, axis) * Rotation());
  }  // about a world axis
  void RotateAround(Vector3 point, Vector3 axis, float angle);
  void LookAt(Vector3 point, Vector3 up = Vector3::up);

  Vector3 TransformPoint(Vector3 local) const;   // rotation, scale and position
  Vector3 TransformVector(Vector3 local) const;  // rotation and scale
  Vector3 TransformDirection(Vector3 local) const { return Rotation() * local; }
  Vector3 InverseTransformPoint(Vector3 world) const;
  Vector3 InverseTransformVector(Vector3 world) const;
  Matrix4x4 LocalToWorld() const;
  // Another number whenever it stands elsewhere, has turned or changed its size since the last call.
  uint32 PoseVersion() const {
    const uint32 above = parent_ ? parent_->PoseVersion() : 0;
    const Pose pose{localPosition, localRotation, localScale};
    if (above != seenAbove_ || std::memcmp(&pose, &seenPose_, sizeof pose) != 0) {
      seenAbove_ = above;
      seenPose_ = pose;
      poseVersion_ = ++poseVersions_;
    }
    return poseVersion_;
  }

 private:
  friend class Component;
  friend class Scenes;
  friend void DestroyNow(Handle<Object> object);
  SceneObject() = default;

  Component* AddAsleep(const ComponentType& type);
  Handle<SceneObject> Copy(Vector3 position, Quaternion rotation, Handle<SceneObject> parent, bool isWorldPose) const;
  SceneObject* CopyTree(std::unordered_map<const Object*, Object*>& copies) const;
  std::vector<SceneObject*>* Siblings() const;  // the list in which it stands; null for templates
  void Attach(SceneObject* parent, Scene* scene, size_t position);
  void Refresh();  // brings every component here and below in line with the object's activity
  void Die();
  bool PartAll();  // the last callbacks here and below; says whether any were left
  bool IsGoing() const;
  void Bury();
  Vector3 Unscaled(Vector3 v) const;
  template <class F>
  bool Walk(bool withInactive, F&& visit) const;  // until a visit returns true

  struct Pose {
    Vector3 position;
    Quaternion rotation;
    Vector3 scale;
  };
  mutable Pose seenPose_{};  // as PoseVersion last saw it
  mutable uint32 seenAbove_ = ~0u, poseVersion_ = 0;
  static inline uint32 poseVersions_ = 0;

  SceneObject* parent_ = nullptr;
  Scene* scene_ = nullptr;  // of roots only
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;
  bool active_ = true;
  bool dying_ = false;
};

// At the end of this frame, or after some game time. Until then the object works and reads as present.
void Destroy(Handle<Object> object, float seconds = 0);
// Runs the callbacks and makes handles absent at once.
void DestroyNow(Handle<Object> object);

// --- templates ---

template <class T>
auto SceneObject::Get() const {
  if constexpr (std::is_base_of_v<Component, T>) {
    const ComponentType& type = ComponentType::Of<T>();
    for (Component* component : components_)
      if (component->type_ == &type) return Handle<T>(static_cast<T*>(component));
    if constexpr (!std::is_final_v<T>)
      for (Component* component : components_)
        if (auto* found = dynamic_cast<T*>(component)) return Handle<T>(found);
    return Handle<T>();
  } else {
    for (Component* component : components_)
      if (auto* found = dynamic_cast<T*>(component)) return found;
    return static_cast<T*>(nullptr);
  }
}

template <class T>
std::vector<Handle<T>> SceneObject::GetAll() const {
  std::vector<Handle<T>> all;
  for (Component* component : components_)
    if (auto* found = dynamic_cast<T*>(component)) all.push_back(found);
  return all;
}

template <class F>
bool SceneObject::Walk(bool withInactive, F&& visit) const {
  if (visit(*this)) return true;
  for (SceneObject* child : children_)
    if ((withInactive || child->active_) && child->Walk(withInactive, visit)) return true;
  return false;
}

template <class T>
Handle<T> SceneObject::GetBelow(bool withInactive) const {
  Handle<T> found;
  if (withInactive || ActiveInHierarchy())
    Walk(withInactive, [&](const SceneObject& object) { return static_cast<bool>(found = object.Get<T>()); });
  return found;
}

template <class T>
std::vector<Handle<T>> SceneObject::GetAllBelow(bool withInactive) const {
  std::vector<Handle<T>> all;
  if (withInactive || ActiveInHierarchy())
    Walk(withInactive, [&](const SceneObject& object) {
      for (Component* component : object.components_)
        if (auto* found = dynamic_cast<T*>(component)) all.push_back(found);
      return false;
    });
  return all;
}

template <class T>
Handle<T> SceneObject::GetAbove() const {
  for (const SceneObject* object = this; object; object = object->parent_)
    if (Handle<T> found = object->Get<T>()) return found;
  return nullptr;
}

template <class T>
auto Component::Get() const {
  return object->Get<T>();
}
template <class T>
Handle<T> Component::Add() const {
  return object->Add<T>();
}
