#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "lang/Types.h"

// A transfer on the thread that calls, which has to be a worker's: http, https, ftp or file.
struct Download {
  std::string url;
  std::string proxy{};  // empty: none

  // What the other side says before the first byte.
  struct Answer {
    int64 size = -1;  // -1: unknown
    int32 status = 0;
    std::string contentType;
    std::string finalUrl;  // after redirections
  };
  std::function<bool(const Answer&)> onAnswer{};        // false: no more of it
  std::function<bool(std::string_view data)> onData{};  // at most 8192 bytes each; false: no more of it

  // Whether all has come. A failure is given up with its reason, a transfer that breaks off early too.
  bool Run();
};
