#pragma once
#include "Forward.h"

// What can be done for the ghost gods that the role owns, for the tutorial. The red points have a stricter rule.
namespace GhostGodManager {

bool IsCardCanStarUp(const Proto::Com::GhoestGodBaseInfo& ghost);
bool IsAnyCardCanStarUp();
bool IsCardCanLevelUp(const Proto::Com::GhoestGodBaseInfo& ghost);
bool IsAnyCardCanLevelUp();

}  // namespace GhostGodManager
