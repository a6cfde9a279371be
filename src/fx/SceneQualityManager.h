#pragma once
#include "lang/Types.h"

// Gives the scene the look that the player's graphic quality allows.
namespace SceneQualityManager {
void InitQualitySetting();
void InitQualitySetting(int32 graphic);  // 6 to 9, the best
void setWaterQuality(int32 graphic);     // of scenes with a plain water too
}  // namespace SceneQualityManager
