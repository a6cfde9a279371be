#pragma once
#include "ui/Screen.h"

class BagRoleInfoControl;

// The attributes of the role. With a mode's preset role it stands beside its equipment, and whoever shows that shows
// this.
class BagRoleInfo final : public Screen<BagRoleInfoControl> {
 public:
  void OnLoadSuccess() override;
};
