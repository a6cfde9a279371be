#pragma once
#include <string>
#include <utility>
#include <vector>

// A request to a web server with the fields of a form.
class HttpRequest {
 public:
  enum class State { Initial, Queued, Processing, Finished, Error, Aborted, ConnectionTimedOut, TimedOut };

  std::string url;
  std::vector<std::pair<std::string, std::string>> fields;  // in the order they were added; sent like that
  State state = State::Initial;
};
