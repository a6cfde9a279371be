#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "ui/UIControlBase.h"

// The card of the soul that a portal offers to summon.
class SoulUIControl final : public UIControlBase {
 public:
  void ShowUI(Shared<Proto::CS::OtherRoleInfoRes> foe, int32 camp, int32 SacrificeSavior, bool isAbyssGrave) {
    NOT_SHOWN;
  }
  void ShowBossUI() { NOT_SHOWN; }
  void CloseUI() { object->SetActive(false); }
};
