#pragma once
#include <string>

#include "engine/ui/Label.h"

// The power that a place asks for. Whoever has less sees it by a sign as well as by the colour.
void ShowAdvisedPower(Handle<Label> label, const std::string& caption, int32 advised);
