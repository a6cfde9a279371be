#pragma once
#include <string>

#include "ui/ScreenBase.h"

// Shows the soul cores that have been drawn.
class DrawRewardsPanel : public ScreenBase {
 public:
  // --- How every screen shows a new core
  static std::string GetQualityColor(int32 quality);  // opens a colour in a label's text
  static std::string GetQualityPic(int32 quality);
  static std::string GetFashionQualityPic(int32 quality);
  static std::string GetSprName(int32 type);
  static std::string SetSoulCoreType(int32 type);  // its name
};
