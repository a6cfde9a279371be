#pragma once
#include "engine/ui/Widgets.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class RoleInfoLimitControl final : public UIControlBase {
 public:
  Handle<Toggle> tgSkillLink, tgEquip;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("tgSkillLink", tgSkillLink)("tgEquip", tgEquip);
  }
};

// What a quick god challenge lends: it switches between the bag and the skill links, which are open already.
class RoleInfoLimitScreen final : public Screen<RoleInfoLimitControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void OnChange();
  void OnClickClose();
};
