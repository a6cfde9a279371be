/*
 * The behaviour's side of calls and shared values. A call goes through Post to the manager as a
 * number and bytes, and comes back in at Run, which marks it as arriving so that BeginCall can
 * tell it from a local one. A written value only marks its object as dirty and waits for the
 * manager's next flush, while list entries and calls leave at once, after such a flush.
 */
#include "net/relay/RelayBehaviour.h"

#include <unordered_map>

#include "engine/scene/SceneObject.h"
#include "net/relay/RelayManager.h"

// ---- Objects

void RelayObject::Spawn(uint64 owner, bool destroyWithScene) { manager->Spawn(*this, owner, destroyWithScene); }
// An object that was never spawned has id 0 and is unknown to the manager.
void RelayObject::OnDestroy() {
  if (id && manager) manager->Forget(*this);
}

// ---- Behaviours

Handle<RelayObject> RelayBehaviour::Whole() const {
  // Looked up at first use and kept; while nothing is found, the next call looks again.
  if (!shared_) shared_ = Get<RelayObject>();
  return shared_;
}
Handle<RelayManager> RelayBehaviour::NetManager() const { return Whole() ? shared_->manager : nullptr; }
bool RelayBehaviour::IsSpawned() const { return NetManager() && shared_->id; }
bool RelayBehaviour::IsHost() const { return NetManager() && shared_->manager->IsHost(); }
bool RelayBehaviour::IsOwner() const { return IsSpawned() && shared_->owner == shared_->manager->LocalClientId(); }
uint64 RelayBehaviour::OwnerClientId() const { return Whole()->owner; }
uint64 RelayBehaviour::NetworkObjectId() const { return Whole()->id; }

// What the host calls itself is its own, also in the middle of another's call.
bool RelayBehaviour::BeginCall(const char* call) {
  // Keys are compared by address. The mark is used up here, so if the running method calls itself
  // again, that second call counts as local.
  const bool isArriving = arriving_ == call;
  if (isArriving) arriving_ = nullptr;
  if (auto manager = NetManager()) sender_ = isArriving ? manager->sender_ : manager->LocalClientId();
  return isArriving;
}

bool RelayBehaviour::AdmitOwnersCall(const char* call) {
  // Leaves the mark in place, since SentToHostByAnybody still has to find it. Only a refusal uses
  // it up, through BeginCall, which also sets the sender_ that the warning names.
  const bool may = arriving_ == call ? shared_->manager->sender_ == OwnerClientId() : IsOwner();
  if (may) return true;
  BeginCall(call);
  Refuse("what only its owner may ask for");
  return false;
}

void RelayBehaviour::Refuse(const char* what) const {
  Console::Warning(object->name + " refuses member " + std::to_string(sender_) + " " + what);
}

static const RelayCalls& CallsOf(RelayBehaviour& behaviour) {
  static std::unordered_map<const ComponentType*, RelayCalls> known;
  // Filled once per class. A call travels as its position in this list, so all members need the
  // same order.
  auto [place, isNew] = known.try_emplace(&behaviour.Type());
  if (isNew) behaviour.Calls(place->second);
  return place->second;
}

std::string RelayBehaviour::Describe() {
  std::string out;
  for (auto* value : values_) {
    out += static_cast<char>('0' + static_cast<int32>(value->right_));
    relay::Describe(out, value->type_, value->place_);
  }
  RelayCalls calls;
  Calls(calls);
  for (auto& call : calls.calls_) call.describe(out += ' ');
  return out;
}

void RelayBehaviour::Post(const char* call, std::string arguments) {
  if (!IsSpawned()) return;
  auto& calls = CallsOf(*this).calls_;
  auto found = std::ranges::find(calls, call, &RelayCalls::Call::key);
  if (found == calls.end()) Give("a call that its class doesn't list");
  auto& manager = *shared_->manager;
  manager.FlushValues();  // what was written before arrives before
  manager.Tell(
      RelayManager::Entry::Call,
      RelayManager::CallEntry{shared_->id, place_, static_cast<int32>(found - calls.begin()), std::move(arguments)});
}

bool RelayBehaviour::Run(int32 call, std::string_view arguments) {
  auto& calls = CallsOf(*this).calls_;
  // The number comes from another member, so both ends are checked before it is used as an index.
  if (call < 0 || static_cast<size_t>(call) >= calls.size()) return false;
  return calls[static_cast<size_t>(call)].run(*this, arguments);
}

// ---- Values

RelayValueBase::RelayValueBase(RelayBehaviour* owner, RelayRight right, const FieldType& type, void* value)
    : owner_(owner), right_(right), type_(type), place_(value), index_(static_cast<int32>(owner->values_.size())) {
  // Its index_ is the length before this push: the first value declared gets 0, the next 1.
  // Members find each other's values by it.
  owner->values_.push_back(this);
}

bool RelayValueBase::MayWrite(uint64 member) const {
  return member == RelayManager::kHost || right_ == RelayRight::Anybody ||
         (right_ == RelayRight::Owner && member == owner_->OwnerClientId());
}

void RelayValueBase::Wrote() {
  // Before the spawn nothing needs sending, as Spawn describes all values anyway. Without the
  // right to write, the change stays local.
  if (!owner_->IsSpawned() || !MayWrite(owner_->NetManager()->LocalClientId())) return;
  isDirty_ = true;
  auto object = owner_->Whole();
  // The object is queued once however many values change; writes of 1, 2 and 3 before a flush send
  // just the 3.
  if (object->isDirty_) return;
  object->isDirty_ = true;
  object->manager->dirty_.push_back(object);
}

void RelayValueBase::WroteEntry(const FieldType& type, const void* entry) {
  if (!owner_->IsSpawned() || !MayWrite(owner_->NetManager()->LocalClientId())) return;
  RelayManager::ValueEntry value{owner_->place_, index_, ""};
  if (entry) relay::Write(value.bytes, type, entry);
  auto& manager = *owner_->NetManager();
  // Values written earlier go first, so others see both in the order they were written.
  manager.FlushValues();
  RelayManager::ObjectEntry change{.object = owner_->NetworkObjectId()};
  change.values.push_back(std::move(value));
  manager.Tell(entry ? RelayManager::Entry::ListAdd : RelayManager::Entry::ListClear, change);
}
