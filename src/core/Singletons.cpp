#include "core/Singletons.h"

Routine LoadFileFrom(std::string url, Action<const std::string&> loaded) {
  NOT_BUILT;
  co_return;
}
