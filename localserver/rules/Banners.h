#pragma once
#include <string>

#include "lang/Types.h"

// Pictures that turn in the city and lead somewhere: those of starter/streaming/Banners, and rows of quest_guide.

namespace local {

struct Banner {
  std::string_view path, chinese;  // of the web services
  int32 guide;
};
constexpr Banner kBanners[] = {{"/festival-en.png", "/festival-zh.png", 15},
                               {"/draws-en.png", "/draws-zh.png", 5},
                               {"/together-en.png", "/together-zh.png", 16}};

}  // namespace local
