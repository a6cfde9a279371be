/*
 * Builds a hash table with linear probing, kept at most half full so that a probe reaches an empty
 * slot, and chains rows of equal keys through next_.
 */
#include "data/RowIndex.h"

RowIndex::RowIndex(const std::vector<uint64>& keys) : next_(keys.size() + 1) {
  size_t size = 4;
  while (size < keys.size() * 2) size *= 2;
  slots_.resize(size);
  mask_ = size - 1;
  for (size_t i = 0; i < keys.size(); i++) {
    size_t at = Place(keys[i]);
    while (slots_[at].first && slots_[at].key != keys[i]) at = (at + 1) & mask_;
    Slot& slot = slots_[at];
    const auto position = static_cast<uint32>(i + 1);
    if (slot.first)
      next_[slot.last] = position;
    else
      slot.key = keys[i], slot.first = position;
    slot.last = position;
  }
}
