/*
 * Fills the lines that show growth: an attribute's name with its old and new value, and a skill's
 * icon with its name. The InitAttr forms and InitAttrPre differ only in how they turn numbers into
 * text; Write sets the labels for all of them.
 */
#include "features/items/GrowUpItems.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_skill_tree.pb.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "ui/Pictures.h"

void AttrGrowUpItem::Write(const std::string& name, const std::string& oldValue, const std::string& newValue) {
  SetTxt(attrName, name);
  SetTxt(attrOldValue, oldValue);
  SetTxt(attrNewValue, newValue);
}
void AttrGrowUpItem::InitAttr(const std::string& name, int32 oldValue, int32 newValue) {
  Write(name, std::to_string(oldValue), std::to_string(newValue));
}
void AttrGrowUpItem::InitAttr(const std::string& name, float oldValue, float newValue) {
  Write(name, ToText(oldValue), ToText(newValue));
}
// The values are already in per cent: 5 just gets a % sign and is not multiplied by 100.
void AttrGrowUpItem::InitAttrPre(const std::string& name, float oldValue, float newValue) {
  Write(name, ToText(oldValue) + "%", ToText(newValue) + "%");
}

void SkillGrowUpItem::InitSkillTree(const Data::SkillTree& row) {
  // The column holds atlas and sprite with a comma between them; without one the old icon stays.
  if (const auto icon = Split(row.icon(), ','); icon.size() > 1)
    CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + icon[0] + ".prefab", icon[1], spIcon);
  SetTxt(lbName, GetUIText(row.name()));
}
