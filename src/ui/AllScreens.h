#pragma once
#include <vector>

#include "ui/ScreenBase.h"
#include "ui/ScreenRows.h"

// For those few who look at more than one screen.
std::vector<Handle<ScreenBase>> ScreensMade();  // all that are alive, those that load too
std::vector<Handle<ScreenBase>> OpenScreens();  // in the order in which they have been opened: the later ones lie above
bool IsPageLoading();                           // one above the city, or an answer that may bring one

template <class... Classes>  // declared is enough
bool IsOneOf(const ScreenBase& screen) {
  return ((screen.mStrUIName == ScreenRow::Of<Classes>().name) || ...);
}
