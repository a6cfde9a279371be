/*
 * Keeps a list of planned troubles and a count of the answers per word, both behind one mutex.
 * Next counts every answer, planned for or not.
 */
#include "localserver/Trouble.h"

namespace local {

void Troubles::Plan(int32 word, Trouble trouble, int32 times) {
  std::lock_guard lock(mutex_);
  planned_.push_back({word, std::move(trouble), times});
}

Trouble Troubles::Next(int32 word) {
  std::lock_guard lock(mutex_);
  sent_[word]++;
  auto next = std::ranges::find(planned_, word, &Planned::word);
  if (next == planned_.end()) return {};
  Trouble trouble = next->trouble;
  // Plans for one word are used up in the order they were made; with times 2, two answers get the
  // trouble.
  if (--next->times == 0) planned_.erase(next);
  return trouble;
}

std::vector<int32> Troubles::Sent() const {
  std::lock_guard lock(mutex_);
  std::vector<int32> words;
  for (auto [word, times] : sent_) words.insert(words.end(), times, word);
  return words;
}

}  // namespace local
