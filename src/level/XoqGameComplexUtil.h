#pragma once
#include <string_view>

#include "engine/scene/Maths.h"

// What the files of levels and actions have in common.
namespace XoqGameComplexUtil {

// "(1.5, 0, -2)". Another shape is logged and gives zero; a part that is no number is given up.
Vector3 Vector3FromString(std::string_view text);

}  // namespace XoqGameComplexUtil
