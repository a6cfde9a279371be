#pragma once
#include <string>

#include "engine/scene/Maths.h"

// How affixes look by their quality.
std::string GetEntryColorTxt(int32 quality);  // opens a colour in a label's text
Color GetEntryColor(int32 quality);
