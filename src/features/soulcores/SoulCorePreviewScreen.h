#pragma once
#include "Forward.h"
#include "lang/Lang.h"
#include "ui/ScreenBase.h"

struct SoulCoreInfo;

// A soul core on its own, whether the role owns it or not.
class SoulCorePreviewScreen : public ScreenBase {
 public:
  static Shared<SoulCoreInfo> GetPreviwSoulCoreInfo(Ptr<Data::Soulcore> soulcore) { NOT_BUILT; }
};
