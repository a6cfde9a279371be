#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

// Packages on sale, over the screen that asks for them.
class PackageShop : public Component {
 public:
  void Init(Shared<Proto::CS::ResShopPackageInfo> reply) { NOT_SHOWN; }
};
