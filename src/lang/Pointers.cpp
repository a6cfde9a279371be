/*
 * Counts the holders of a whole: a part adds one, and the last to leave frees the whole.
 */
#include "lang/Pointers.h"

Holder::Holder(const Holder& whole, void* part) : target_(part), whole_(whole.whole_) {
  if (whole_) whole_->holders.fetch_add(1, std::memory_order_relaxed);
}

void Holder::Leave() {
  if (whole_->holders.fetch_sub(1, std::memory_order_acq_rel) == 1) whole_->free(whole_);
}
