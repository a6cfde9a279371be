#pragma once
#include "lang/Lang.h"

namespace local {

// The soul core whose pool is there at present.
struct FeaturedCore {
  int32 core = 0;
  int32 begins = 0, ends = 0;  // s since 1970
};
FeaturedCore FeaturedNow();

}  // namespace local
