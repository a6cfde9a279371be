/*
 * Gives each object a slot, reusing freed ones before new ones. Slot 0 is never given out: it
 * marks an object that has already vanished.
 */
#include "lang/Handle.h"

#include <vector>

namespace {
std::vector<uint32>& FreeSlots() {
  static auto* slots = new std::vector<uint32>;  // outlives objects that are destroyed at exit
  return *slots;
}
uint32 nextSlot = 1;
}  // namespace

uint32 Object::generations[kSlots];

uint32 Object::TakeSlot() {
  auto& free = FreeSlots();
  if (free.empty()) {
    if (nextSlot == kSlots) Give("more than 4 million objects are alive");
    generations[nextSlot] = 2;
    return nextSlot++;
  }
  uint32 slot = free.back();
  free.pop_back();
  return slot;
}

void Object::Vanish() {
  if (slot_ == 0) return;
  // From 2 to 4, say, so a generation noted earlier no longer matches when the slot is reused.
  generations[slot_] += 2;
  FreeSlots().push_back(slot_);
  slot_ = 0;
}
