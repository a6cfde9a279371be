/*
 * Keeps a tree of objects, wakes and switches their components, copies and destroys whole
 * branches, and works out poses. What is stored is relative to the parent, so world values come
 * from climbing parent_. After a change of activity, Refresh walks down and Component::Sync
 * compares what a component should be with what it was last told. Destruction has two phases:
 * PartAll delivers the last callbacks while the tree still stands, then Bury takes it down.
 * Callbacks may change the tree under a running walk, hence VisitEach and flags that are set
 * before the calls.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <unordered_map>

#include "engine/scene/Scenes.h"
#include "engine/scene/Schedule.h"
#include "lang/FieldCopy.h"

// --- birth and copies ---

Handle<SceneObject> SceneObject::Create(std::string name, Handle<SceneObject> parent) {
  auto* object = new SceneObject;
  object->name = std::move(name);
  object->Attach(parent.Get(), &Scenes::Active(), static_cast<size_t>(-1));
  return object;
}

Handle<SceneObject> SceneObject::CreateTemplate(std::string name) {
  auto* object = new SceneObject;
  object->name = std::move(name);
  object->Attach(nullptr, &Scenes::Templates(), static_cast<size_t>(-1));
  return object;
}

Handle<Component> SceneObject::Add(const ComponentType& type) {
  Component* component = AddAsleep(type);
  Component::Sync(*component);
  return component;
}

Component* SceneObject::AddAsleep(const ComponentType& type) {
  if (!type.make) Give(type.name + " can't be made: it is abstract or its constructor takes arguments");
  Component* component = type.make();
  component->type_ = &type;
  component->object = this;
  components_.push_back(component);
  return component;
}

Handle<SceneObject> SceneObject::Copy(Handle<SceneObject> parent) const {
  return Copy(localPosition, localRotation, parent, false);
}
Handle<SceneObject> SceneObject::Copy(Vector3 position, Quaternion rotation, Handle<SceneObject> parent) const {
  return Copy(position, rotation, parent, true);
}

// CopyTree builds the twins, then fields are copied between the pairs it recorded, then the new
// root is attached and woken. Fields wait for the whole tree because a reference may point to
// something twinned later.
Handle<SceneObject> SceneObject::Copy(Vector3 position, Quaternion rotation, Handle<SceneObject> parent,
                                      bool isWorldPose) const {
  std::unordered_map<const Object*, Object*> copies;
  SceneObject* copy = CopyTree(copies);
  copy->name += "(Clone)";
  // Null and objects outside the copied branch aren't in the map and stay as they are.
  auto repoint = [&](Object* object) -> Object* {
    auto found = copies.find(object);
    return found == copies.end() ? object : found->second;
  };
  for (auto [from, to] : copies) {
    auto* original = dynamic_cast<const Component*>(from);
    if (!original) continue;
    Guard("copying fields", [&] {
      CopyFields(FieldsOf(const_cast<Component&>(*original)), FieldsOf(static_cast<Component&>(*to)), repoint);
    });
  }
  // Standing in the tree, but asleep until the pose is right.
  bool active = copy->active_;
  // SetActive below has to see a change: with true it goes on to Refresh and so to Awake, with
  // false it returns at once and the copy stays asleep.
  copy->active_ = false;
  copy->Attach(parent.Get(), &Scenes::Active(), static_cast<size_t>(-1));
  if (isWorldPose) {
    copy->SetPosition(position);
    copy->SetRotation(rotation);
  }
  // Taken before the callbacks run, since one of them may destroy the copy.
  Handle<SceneObject> handle = copy;
  copy->SetActive(active);
  return handle;
}

SceneObject* SceneObject::CopyTree(std::unordered_map<const Object*, Object*>& copies) const {
  auto* copy = new SceneObject;
  copies[this] = copy;
  copy->name = name;
  copy->tag = tag;
  copy->layer = layer;
  copy->localPosition = localPosition;
  copy->localRotation = localRotation;
  copy->localScale = localScale;
  copy->active_ = active_;
  for (Component* component : components_) {
    Component* twin = copy->AddAsleep(*component->type_);
    twin->enabled_ = component->enabled_;
    copies[component] = twin;
  }
  for (SceneObject* child : children_) {
    SceneObject* twin = child->CopyTree(copies);
    twin->parent_ = copy;
    copy->children_.push_back(twin);
  }
  return copy;
}

// --- activity ---

bool SceneObject::ActiveInHierarchy() const {
  // The root decides last: it needs a scene, and an open one. So templates, a scene still being
  // filled and a copy not yet attached are inactive whatever their own flags say.
  const SceneObject* object = this;
  for (; object->parent_; object = object->parent_)
    if (!object->active_) return false;
  return object->active_ && object->scene_ && object->scene_->isOpen;
}

void SceneObject::SetActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  Refresh();
}

// Leaves nobody out whose neighbour moves away or is destroyed during its visit. Some may be visited twice.
template <class T, class Visit>
static void VisitEach(const std::vector<T*>& members, Visit visit) {
  // The index moves on only if the same member still stands there. In A, B, C, a visit to A that
  // removes it leaves B in slot 0, which comes next. If the visit to B puts X in front, slot 1
  // holds A again, so visits must bear repetition, as Sync and Part do.
  for (size_t i = 0; i < members.size();) {
    T* member = members[i];
    visit(*member);
    if (i < members.size() && members[i] == member) i++;
  }
}

// Parents first.
void SceneObject::Refresh() {
  VisitEach(components_, [this](Component& component) {
    if (!dying_) Component::Sync(component);
  });
  // A child that is itself switched off was inactive before and stays so, with its whole branch.
  VisitEach(children_, [this](SceneObject& child) {
    if (!dying_ && child.active_) child.Refresh();
  });
}

// Calls back only where the wanted state differs from awake_ or on_, so extra calls do no harm.
// Awake needs an active object, even if the component is disabled; OnEnable needs both. A
// component still asleep when its object is going stays asleep.
void Component::Sync(Component& component) {
  if (component.parted_ || (!component.awake_ && component.object->IsGoing())) return;
  bool isActive = component.object->ActiveInHierarchy();
  if (isActive && !component.awake_) {
    component.awake_ = true;
    Guard("Awake", [&] { component.Awake(); });
    if (component.parted_) return;
    isActive = component.object->ActiveInHierarchy();
  }
  bool on = isActive && component.enabled_;
  if (on != component.on_) {
    // Set before the callback: if OnEnable disables its own component, the nested Sync finds on_
    // true, clears it and runs OnDisable.
    component.on_ = on;
    if (on) {
      Schedule::Add(component);
      Guard("OnEnable", [&] { component.OnEnable(); });
    } else {
      Schedule::Remove(component);
      Guard("OnDisable", [&] { component.OnDisable(); });
    }
  }
  // Tests the object, not the component: routines outlast SetEnabled(false) but not an inactive
  // object.
  if (!isActive) component.StopAllRoutines();
}

void Component::SetEnabled(bool on) {
  if (enabled_ == on) return;
  enabled_ = on;
  // Before AddAsleep has set object, as in a constructor, the flag is merely stored and read by a
  // later Sync.
  if (object) Sync(*this);
}

// --- tree ---

std::vector<SceneObject*>* SceneObject::Siblings() const {
  return parent_ ? &parent_->children_ : scene_ ? &scene_->roots : nullptr;
}

// Runs no callbacks and leaves the local pose alone; callers see to both. The old entry goes
// first, so position counts without it: in A, B, C, moving A to 2 leaves B, C, and min(2, 2) puts
// it last.
void SceneObject::Attach(SceneObject* parent, Scene* scene, size_t position) {
  if (auto* siblings = Siblings()) std::erase(*siblings, this);
  parent_ = parent;
  scene_ = parent ? nullptr : scene;
  auto* siblings = Siblings();
  if (!siblings) return;
  position = std::min(position, siblings->size());
  siblings->insert(siblings->begin() + static_cast<std::ptrdiff_t>(position), this);
}

void SceneObject::SetParent(Handle<SceneObject> parent, bool keepWorldPose) {
  // IsChildOf counts the object itself too. Either case would close a loop that climbs along
  // parent_ couldn't leave.
  if (parent && parent->IsChildOf(this)) Give(name + " can't hang below itself");
  if (dying_) return;  // it goes with what it hangs on
  if (parent.Get() == parent_ && parent_) return;
  // Activity, pose and scene are read before Attach, while the old parents still lead to them.
  bool wasActive = ActiveInHierarchy();
  Vector3 position = Position(), scale = Scale();
  Quaternion rotation = Rotation();
  Scene* scene = GetScene();
  Attach(parent.Get(), scene ? scene : &Scenes::Active(), static_cast<size_t>(-1));
  if (keepWorldPose) {
    SetPosition(position);
    SetRotation(rotation);
    Vector3 above = parent ? parent->Scale() : Vector3::one;
    // A world scale of 6 below a parent of 2 becomes a local 3. Below 0 no factor could restore
    // it, so the whole value is kept as the local one.
    auto share = [](float whole, float part) { return part == 0 ? whole : whole / part; };
    localScale = {share(scale.x, above.x), share(scale.y, above.y), share(scale.z, above.z)};
  }
  if (ActiveInHierarchy() != wasActive) Refresh();
}

Handle<SceneObject> SceneObject::Child(size_t position) const {
  if (position >= children_.size()) Give(name + " has no child " + std::to_string(position));
  return children_[position];
}

Handle<SceneObject> SceneObject::Root() const {
  auto* object = const_cast<SceneObject*>(this);
  while (object->parent_) object = object->parent_;
  return object;
}

Scene* SceneObject::GetScene() const { return Root()->scene_; }

bool SceneObject::IsChildOf(Handle<SceneObject> other) const {
  for (const SceneObject* object = this; object; object = object->parent_)
    if (object == other.Get()) return true;
  return false;
}

size_t SceneObject::SiblingIndex() const {
  auto* siblings = Siblings();
  if (!siblings) return 0;
  return static_cast<size_t>(std::find(siblings->begin(), siblings->end(), this) - siblings->begin());
}

void SceneObject::SetSiblingIndex(size_t position) { Attach(parent_, scene_, position); }

Handle<SceneObject> SceneObject::Find(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (SceneObject* child : children_) {
    if (child->name != first) continue;
    if (slash == std::string_view::npos) return child;
    // A miss doesn't end the search: for "a/b" with two children named a, the second is tried if
    // the first has no b.
    if (auto found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Handle<SceneObject> SceneObject::FindBelow(std::string_view wanted) const {
  for (SceneObject* child : children_) {
    if (child->name == wanted) return child;
    if (auto found = child->FindBelow(wanted)) return found;
  }
  return nullptr;
}

std::string SceneObject::Path() const { return (parent_ ? parent_->Path() : "") + "/" + name; }

// --- pose ---

void SceneObject::ResetLocalPose() {
  localPosition = Vector3::zero;
  localRotation = Quaternion::identity;
  localScale = Vector3::one;
}

Vector3 SceneObject::Position() const { return parent_ ? parent_->TransformPoint(localPosition) : localPosition; }
void SceneObject::SetPosition(Vector3 position) {
  localPosition = parent_ ? parent_->InverseTransformPoint(position) : position;
}
Quaternion SceneObject::Rotation() const { return parent_ ? parent_->Rotation() * localRotation : localRotation; }
void SceneObject::SetRotation(Quaternion rotation) {
  localRotation = parent_ ? parent_->Rotation().Inverse() * rotation : rotation;
}
Vector3 SceneObject::Scale() const { return parent_ ? Vector3::Scale(parent_->Scale(), localScale) : localScale; }

void SceneObject::SetForward(Vector3 forward) {
  if (forward.Normalized() != Vector3::zero) SetRotation(Quaternion::LookRotation(forward));
}
void SceneObject::SetRight(Vector3 right) {
  if (right.Normalized() != Vector3::zero) SetRotation(Quaternion::FromToRotation(Vector3::right, right));
}
void SceneObject::RotateAround(Vector3 point, Vector3 axis, float angle) {
  // Offset and rotation get the same turn. Half a turn about y through (1, 0, 0) flips the offset
  // of an object at (2, 0, 0) to (-1, 0, 0), so it lands at (0, 0, 0).
  Quaternion turn = Quaternion::AngleAxis(angle, axis);
  SetPosition(point + turn * (Position() - point));
  SetRotation(turn * Rotation());
}
void SceneObject::LookAt(Vector3 point, Vector3 up) {
  Vector3 way = point - Position();
  if (way.Normalized() != Vector3::zero) SetRotation(Quaternion::LookRotation(way, up));
}

Vector3 SceneObject::TransformPoint(Vector3 local) const {
  Vector3 inParent = localRotation * Vector3::Scale(local, localScale) + localPosition;
  return parent_ ? parent_->TransformPoint(inParent) : inParent;
}
Vector3 SceneObject::TransformVector(Vector3 local) const {
  Vector3 inParent = localRotation * Vector3::Scale(local, localScale);
  return parent_ ? parent_->TransformVector(inParent) : inParent;
}
Vector3 SceneObject::InverseTransformPoint(Vector3 world) const {
  // Undoes TransformPoint in reverse, outermost parent first, then shift, turn and scale. For a
  // root at x = 10 with scale 2 and no turn, local 3 is world 16, and (16 - 10) / 2 gives 3 back.
  Vector3 inParent = parent_ ? parent_->InverseTransformPoint(world) : world;
  return Unscaled(localRotation.Inverse() * (inParent - localPosition));
}
Vector3 SceneObject::InverseTransformVector(Vector3 world) const {
  Vector3 inParent = parent_ ? parent_->InverseTransformVector(world) : world;
  return Unscaled(localRotation.Inverse() * inParent);
}
Vector3 SceneObject::Unscaled(Vector3 v) const {  // what a scale of zero has swallowed comes back as zero
  auto divide = [](float value, float scale) { return scale == 0 ? 0 : value / scale; };
  return {divide(v.x, localScale.x), divide(v.y, localScale.y), divide(v.z, localScale.z)};
}
Matrix4x4 SceneObject::LocalToWorld() const {
  Matrix4x4 local = Matrix4x4::TRS(localPosition, localRotation, localScale);
  return parent_ ? parent_->LocalToWorld() * local : local;
}

// --- destruction ---

// Callbacks first, parents before children, then everything vanishes together.
void SceneObject::Die() {
  if (dying_) return;
  // Below a parent that is already dying, the callbacks run now but removal is left to the
  // parent's Bury, which comes here through children_.
  bool isWhole = !parent_ || !parent_->dying_;
  while (PartAll()) {}  // callbacks may have put more here
  if (!isWhole) return;
  if (auto* siblings = Siblings()) std::erase(*siblings, this);
  Bury();
}

bool SceneObject::PartAll() {
  // Marked before the callbacks: from here on SetParent does nothing, and IsGoing keeps newly
  // added components asleep.
  dying_ = true;
  bool wereAny = false;
  VisitEach(components_, [&](Component& component) { wereAny |= component.Part(); });
  VisitEach(children_, [&](SceneObject& child) { wereAny |= child.PartAll(); });
  return wereAny;
}

// Climbs, because PartAll marks parents before it reaches the children.
bool SceneObject::IsGoing() const { return dying_ || (parent_ && parent_->IsGoing()); }

// The lists aren't edited, as they go with their owners. Freeing is left to Schedule because the
// callback that led here may belong to one of these objects and still be running.
void SceneObject::Bury() {
  for (Component* component : components_) component->Bury();
  for (SceneObject* child : children_) child->Bury();
  Vanish();
  Schedule::FreeLater(this);
}

// The result tells Die whether another pass is needed. parted_ is set first, so a callback that
// destroys its own component again gets no second round, and Sync leaves it alone from then on.
bool Component::Part() {
  if (parted_) return false;
  parted_ = true;
  if (on_) {
    on_ = false;
    Schedule::Remove(*this);
    Guard("OnDisable", [&] { OnDisable(); });
  }
  StopAllRoutines();
  if (awake_) Guard("OnDestroy", [&] { OnDestroy(); });
  return true;
}

void Component::Bury() {
  // OnDestroy runs after Part has stopped the routines and may have started new ones.
  StopAllRoutines();
  Vanish();
  Schedule::FreeLater(this);
}

void DestroyNow(Handle<Object> object) {
  if (auto whole = object.As<SceneObject>()) {
    whole->Die();
  } else if (auto component = object.As<Component>()) {
    SceneObject& owner = *component->object;
    component->Part();
    if (!component) return;  // its own callback has destroyed the whole object
    std::erase(owner.components_, component.Get());
    component->Bury();
  } else if (object) {
    Object* other = object.Get();
    other->Vanish();
    Schedule::FreeLater(other);
  }
}
