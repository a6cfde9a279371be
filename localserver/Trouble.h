#pragma once
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "lang/Types.h"

// What happens to an answer on its way to the client.
struct Trouble {
  double delay = 0;                      // seconds; whatever follows on the same connection waits as well
  int32 copies = 1;                      // 0: it is lost
  size_t pieces = 0;                     // sent by so many bytes at a time; 0: as it comes
  std::optional<size_t> cut = {};        // the connection ends after so many of its bytes
  std::optional<std::string> body = {};  // in place of its own
};

namespace local {

// The troubles that are planned, and what has gone out. Called from any thread.
class Troubles {
 public:
  void Plan(int32 word, Trouble trouble, int32 times);
  Trouble Next(int32 word);         // for the answer that is about to go out
  std::vector<int32> Sent() const;  // in no order

 private:
  struct Planned {
    int32 word;
    Trouble trouble;
    int32 times;
  };

  mutable std::mutex mutex_;
  std::vector<Planned> planned_;
  std::map<int32, size_t> sent_;  // how often
};

}  // namespace local
