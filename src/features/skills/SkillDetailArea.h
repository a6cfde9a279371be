#pragma once
#include "ui/Screen.h"

class SkillDetailAreaControl;

// The details of a leaf of the skill tree alone.
class SkillDetailArea final : public Screen<SkillDetailAreaControl> {
 public:
  void Refresh(int32 leafid, int32 skillLevel, bool needUpdatetData, int32 soulCoreId, bool showBtn);
  void OnLoadSuccess() override;
};
