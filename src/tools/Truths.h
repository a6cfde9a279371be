#pragma once
#include <string>

// What holds whatever is played: tests, roads and journeys ask after each frame. A new truth stands here if it needs no
// list of exceptions.
std::string BrokenTruth();  // what hasn't held for a moment; empty: all does
