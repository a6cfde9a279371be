#pragma once
#include <string>

#include "lang/Types.h"

// Pictures that turn in the city and lead somewhere: those of starter/streaming/Banners, and rows of quest_guide.

namespace local {

struct Banner {
  std::string_view path;  // of the web services
  int32 guide;
};
constexpr Banner kBanners[] = {{"/festival.png", 15}, {"/draws.png", 5}, {"/together.png", 16}};

}  // namespace local
