#pragma once
#include <string>

// "src/player/FSMMotion.cpp:102": where the call was written that returns to this address. The innermost line outside
// the language core, whose inline operators only pass a failure on.
std::string FileAndLine(const void* address);

inline void (*onGivingUp)() = nullptr;  // for tests: while the calls that have led there still stand
