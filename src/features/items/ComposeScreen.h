#pragma once
#include "ui/ScreenBase.h"

struct RoleBagItemVo;

// Makes a piece of equipment out of materials.
class ComposeScreen : public ScreenBase {
 public:
  void OnClickCompose(Shared<RoleBagItemVo> made) { NOT_SHOWN; }
};
