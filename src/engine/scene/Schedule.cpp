/*
 * Keeps three lists of components, one per repeating callback, and runs through them on demand.
 * Add holds a new component back until RunStarts has called its Start; only then does Enter put it
 * into the lists its type asks for. The component remembers its index in each list in places_.
 * Objects given to FreeLater stay in memory until Free.
 */
#include "engine/scene/Schedule.h"

#include "engine/scene/ActiveList.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr uint32 kCallbacks[3] = {ComponentType::Fixed, ComponentType::Frame, ComponentType::Late};
std::vector<Handle<Component>> newcomers, starting;
std::vector<Object*> graveyard;
}  // namespace

Schedule::Line Schedule::lines_[3];

void Schedule::Add(Component& component) {
  if (!component.type_->callbacks) return;
  if (component.started_)
    Enter(component);
  else
    newcomers.push_back(&component);
}

void Schedule::Enter(Component& component) {
  for (int i = 0; i < 3; i++) {
    if (!(component.type_->callbacks & kCallbacks[i])) continue;
    component.places_[i] = static_cast<int32>(lines_[i].members.size());
    lines_[i].members.push_back(&component);
  }
}

void Schedule::Remove(Component& component) {
  for (int i = 0; i < 3; i++) {
    if (component.places_[i] < 0) continue;
    // A gap instead of an erase: the others keep their places_, and a loop that is just running
    // over the list isn't shifted.
    lines_[i].members[static_cast<size_t>(component.places_[i])] = nullptr;
    lines_[i].hasGaps = true;
    component.places_[i] = -1;
  }
}

void Schedule::CloseGaps(int line) {
  auto& members = lines_[line].members;
  size_t kept = 0;
  for (Component* member : members) {
    if (!member) continue;
    // With {A, gap, C}, C moves from place 2 to 1 and is told so, or Remove would later empty the
    // wrong slot.
    member->places_[line] = static_cast<int32>(kept);
    members[kept++] = member;
  }
  members.resize(kept);
  lines_[line].hasGaps = false;
}

void Schedule::RunStarts() {
  // What a Start switches on lands in the other vector and waits for the next call.
  std::swap(newcomers, starting);
  for (auto& newcomer : starting) {
    Component* component = newcomer.Get();
    if (!component || !component->on_ || component->started_) continue;
    component->started_ = true;
    Guard("Start", [&] { component->Start(); });
    if (component->on_) Enter(*component);
  }
  starting.clear();
}

template <class Call>
void Schedule::Run(int line, const char* step, Call call) {
  RunEach(lines_[line].members, step, call);
  if (lines_[line].hasGaps) CloseGaps(line);
}

void Schedule::RunFixed() {
  Run(0, "FixedUpdate", [](Component& component) { component.FixedUpdate(); });
}
void Schedule::RunFrame() {
  Run(1, "Update", [](Component& component) { component.Update(); });
}
void Schedule::RunLate() {
  Run(2, "LateUpdate", [](Component& component) { component.LateUpdate(); });
}

void Schedule::FreeLater(Object* object) { graveyard.push_back(object); }
void Schedule::Free() {
  // By index, as a destructor may add to the list.
  for (size_t i = 0; i < graveyard.size(); i++) delete graveyard[i];
  graveyard.clear();
}
void Schedule::Clear() {
  newcomers.clear();
  for (auto& line : lines_) line = {};
  Free();
}
