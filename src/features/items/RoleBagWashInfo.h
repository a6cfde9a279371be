#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// Rolls affixes of a piece anew.
class RoleBagWashInfo : public ScreenBase {
 public:
  void OnWsResult(Shared<Proto::CS::WashAttrEquipRes> reply) { NOT_SHOWN; }
  void OnConfirmWsResult(Shared<Proto::CS::ConfirmWashAttrRes> reply) { NOT_SHOWN; }
};
