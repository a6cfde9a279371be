#pragma once
#include <optional>
#include <string_view>

#include "engine/scene/Maths.h"

// Width and height in pixels of a whole PNG or JPEG file; absent when it is cut short, damaged or something else.
std::optional<Vector2> PictureSize(std::string_view file);
