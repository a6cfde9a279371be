/*
 * Keeps the list of colliders that take part, the rules about who passes through whom, and the
 * contacts between them. Enter and Leave maintain the list. Step refreshes the shapes, gathers
 * trigger overlaps and the bumps noted since the last step, and compares them with the previous
 * contacts to tell components of entering, staying and leaving. Its callbacks run after all
 * contacts are gathered, because they may change who takes part. Contacts hold handles and visit
 * numbers, so one whose collider has gone or come back is recognized as stale.
 */
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>
#include <unordered_set>

#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "lang/Statics.h"

std::vector<PhysicsWorld::Member> PhysicsWorld::members_;

// --- who takes part ---

void PhysicsWorld::Enter(Collider& collider) {
  collider.owner_ = collider.object.Get();
  collider.visit_ = ++visits_;
  collider.place_ = members_.size();
  members_.push_back({collider.owner_, &collider});
}

void PhysicsWorld::Leave(Collider& collider) {
  if (!collider.owner_) return;
  // The last member fills the gap and learns its new place: with five members, when place 1
  // leaves, place 4 moves to 1. Nothing else shifts, but the list doesn't keep its order.
  members_[collider.place_] = members_.back();
  members_[collider.place_].collider->place_ = collider.place_;
  members_.pop_back();
  collider.owner_ = nullptr;
}

// --- who passes through whom ---

namespace {

// Widgets stand in the same world as fighters, but nothing ever bumps into them.
struct Exclusions {
  uint32 layers[32];  // a bit for each layer that is passed through
  std::unordered_set<uint64> pairs;
  Exclusions() {
    for (uint32& others : layers) others = 1u << Layers::kUI;
    layers[Layers::kUI] = ~0u;
  }
} exclusions;

void KeepUntilReset() {
  // Assigning {} runs the constructor again, so the layer rules for widgets return and the pairs
  // are dropped.
  AtReset([] { exclusions = {}; });
}

}  // namespace

void PhysicsWorld::Ignore(int32 layerA, int32 layerB, bool ignore) {
  KeepUntilReset();
  // Both directions are set, because the checks read only one side's row: layers 2 and 5 set bit 5
  // in row 2 and bit 2 in row 5. Masking with 31 keeps the shifts in range.
  auto set = [&](int32 layer, int32 other) {
    uint32 bit = 1u << (other & 31);
    uint32& others = exclusions.layers[layer & 31];
    others = ignore ? others | bit : others & ~bit;
  };
  set(layerA, layerB);
  set(layerB, layerA);
}

// The smaller number goes into the upper half, so 7 and 3 give the same key in either order.
static uint64 PairOf(uint32 a, uint32 b) { return static_cast<uint64>(std::min(a, b)) << 32 | std::max(a, b); }

void PhysicsWorld::Ignore(const Collider& a, const Collider& b, bool ignore) {
  KeepUntilReset();
  if (ignore)
    exclusions.pairs.insert(PairOf(a.number_, b.number_));
  else
    exclusions.pairs.erase(PairOf(a.number_, b.number_));
}

void Collider::OnDestroy() {
  std::erase_if(exclusions.pairs, [this](uint64 pair) { return pair >> 32 == number_ || (pair & ~0u) == number_; });
}

inline bool PhysicsWorld::IsPairIgnored(const Collider& a, const Collider& b) {
  return !exclusions.pairs.empty() && exclusions.pairs.contains(PairOf(a.number_, b.number_));
}
bool PhysicsWorld::CanTouch(const Collider& a, const Collider& b) {
  // Both must have an owner, which they do between Enter and Leave.
  return !(exclusions.layers[a.owner_->layer & 31] >> (b.owner_->layer & 31) & 1) && !IsPairIgnored(a, b);
}

void PhysicsWorld::FindObstacles(const Collider& controller, Vector3 low, Vector3 high, std::vector<Collider*>& found,
                                 bool isNow) {
  found.clear();
  const uint32 passed = exclusions.layers[controller.owner_->layer & 31];
  for (auto& [object, other] : members_) {
    if (passed >> (object->layer & 31) & 1) continue;  // most are widgets
    if (other->isTrigger || other == &controller || IsPairIgnored(controller, *other)) continue;
    // Without isNow the shape is taken as last measured, with no check for changes.
    const Shape& shape = isNow ? other->WorldShape() : other->shape_;
    if (shape.kind == Shape::Nothing || !shape.IsNear(low, high)) continue;
    if (other->owner_->IsChildOf(controller.owner_) || controller.owner_->IsChildOf(other->owner_)) continue;
    found.push_back(other);
  }
}

// --- who touches whom ---

struct PhysicsWorld::Contact {
  uint64 key;  // of this visit of both: whoever goes and comes back enters anew
  Handle<Collider> here, other;

  Contact(Collider& here, Collider& other)
      : key(static_cast<uint64>(here.visit_) << 32 | other.visit_), here(&here), other(&other) {}
  bool operator<(const Contact& contact) const { return key < contact.key; }
  bool operator==(const Contact& contact) const { return key == contact.key; }

  // Who is switched off or destroyed vanishes without a word.
  bool IsCurrent() const { return here && other && here->owner_ && other->owner_ && Contact(*here, *other).key == key; }
  // Only the components of here are told. A callback may remove components or destroy either
  // object, so the size is read anew and both handles are tested in each round.
  void Tell(const char* step, void (Component::*callback)(Handle<Collider>)) const {
    if (!IsCurrent()) return;
    Handle<SceneObject> object = here->object;
    for (size_t i = 0; object && other && i < object->Components().size(); i++) {
      Component* component = object->Components()[i];
      if (component->IsActiveAndEnabled()) Guard(step, [&] { (component->*callback)(other); });
    }
  }
};

// Contacts of one kind: as the last step left them, and as they are now.
struct PhysicsWorld::Contacts {
  std::vector<Contact> before, now;

  void Report(void (Component::*enter)(Handle<Collider>), void (Component::*stay)(Handle<Collider>),
              void (Component::*exit)(Handle<Collider>)) {
    // The searches below need both lists sorted; before is, because it was now in the previous
    // report. Duplicates come from repeated bumps and from contacts that Step carries over.
    std::sort(now.begin(), now.end());
    now.erase(std::unique(now.begin(), now.end()), now.end());
    for (auto& contact : before)
      if (!std::binary_search(now.begin(), now.end(), contact)) contact.Tell("leaving a collider", exit);
    for (auto& contact : now) {
      bool isOld = std::binary_search(before.begin(), before.end(), contact);
      contact.Tell("touching a collider", isOld ? stay : enter);
    }
    std::swap(before, now);
    now.clear();
  }
};

PhysicsWorld::Contacts PhysicsWorld::triggers_, PhysicsWorld::solids_;
std::vector<PhysicsWorld::Contact> PhysicsWorld::bumps_;

void PhysicsWorld::Step() {
  static std::vector<Collider*> volumes, movers;
  volumes.clear();
  movers.clear();
  for (auto& [object, collider] : members_) {
    if (exclusions.layers[object->layer & 31] == ~0u) continue;
    // WorldShape also renews shape_, which the pair tests below read directly.
    if (collider->WorldShape().kind == Shape::Nothing) continue;
    if (collider->isTrigger) volumes.push_back(collider);
    if (collider->isMover_) movers.push_back(collider);
  }
  for (Collider* volume : volumes)
    for (Collider* mover : movers)
      if (volume != mover && volume->shape_.IsNear(mover->shape_.low, mover->shape_.high) &&
          CanTouch(*volume, *mover) && Geometry::Overlap(volume->shape_, mover->shape_))
        triggers_.now.push_back({*volume, *mover});

  // A controller that hasn't tried to move since the last step still touches what it touched then.
  solids_.now.swap(bumps_);
  // In a solid contact other is the controller, as NoteBump arranges it, so it is the controller's
  // hasMoved_ that counts.
  for (auto& contact : solids_.before)
    if (contact.IsCurrent() && !contact.other->hasMoved_) solids_.now.push_back(contact);
  // Cleared only now, because the loop above still needs it.
  for (Collider* mover : movers) mover->hasMoved_ = false;

  triggers_.Report(&Component::OnTriggerEnter, &Component::OnTriggerStay, &Component::OnTriggerExit);
  solids_.Report(&Component::OnCollisionEnter, &Component::OnCollisionStay, &Component::OnCollisionExit);
}

void PhysicsWorld::TakeLeave(const Collider& collider) {
  // The collider must still have its owner, or its contacts count as stale and nobody is told, so
  // this has to come before Leave. After Leave the next report stays silent about them for the
  // same reason.
  const auto contacts = triggers_.before;
  for (auto& contact : contacts)
    if (contact.other.Get() == &collider) contact.Tell("leaving a collider", &Component::OnTriggerExit);
}

void PhysicsWorld::NoteBump(Collider& controller, Collider& solid) { bumps_.push_back({solid, controller}); }
