#pragma once
#include <string_view>

#include "engine/scene/Component.h"

// The class that a level's file calls so, or nothing.
const ComponentType* FindLevelClass(std::string_view classType);
