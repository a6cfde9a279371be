#pragma once
#include <string>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// Lines of what has grown: an attribute with both its values, and a new skill.
class AttrGrowUpItem final : public UIControlBase {
 public:
  Handle<Label> attrName, attrOldValue, attrNewValue;
  float cellHeight = 15;  // half the way to the next line

  void InitAttr(const std::string& name, int32 oldValue, int32 newValue);
  void InitAttr(const std::string& name, float oldValue, float newValue);
  void InitAttrPre(const std::string& name, float oldValue, float newValue);  // in per cent
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("attrName", attrName)("attrOldValue", attrOldValue)("attrNewValue", attrNewValue);
    f("cellHeight", cellHeight, Optional);
  }

 private:
  void Write(const std::string& name, const std::string& oldValue, const std::string& newValue);
};

class SkillGrowUpItem final : public UIControlBase {
 public:
  Handle<Sprite> spIcon;
  Handle<Label> lbName;
  void InitSkillTree(const Data::SkillTree& row);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spIcon", spIcon)("lbName", lbName);
  }
};
