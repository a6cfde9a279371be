#pragma once
#include "engine/scene/Routine.h"

// Waits of routines under their customary names.
namespace Yielders {

inline Wait EndOfFrame() { return ::EndOfFrame(); }
inline Wait FixedStep() { return ::FixedStep(); }
inline Wait WaitForSeconds(float seconds) { return Seconds(seconds); }
// With a time limit in seconds of game time it gives up after that and logs who was waited for.
Wait WaitUntil(std::function<bool()> condition, float timeout = 0, const char* name = "condition");

}  // namespace Yielders

// Waits once in each way that there is, then ends.
Routine IEnumeratorHelper();
