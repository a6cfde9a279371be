#pragma once
#include <optional>
#include <string>

#include "battle/entries/EntryMap.h"
#include "engine/ui/Widgets.h"
#include "features/skills/AttributeDetails.h"

class TableLayout;

// Who a role is, and what it has: a line for each attribute and affix.
class RoleAttributes : public Component {
 public:
  // Without a value it is a gap. A name may say with "{0}" where the value would stand, and with "%" behind that how it
  // is meant. Colours are tags. Absent when the template lacks its labels.
  Handle<SceneObject> UpdateAttr(const std::string& attrName, const std::optional<std::string>& attrValue,
                                 const std::string& color, const std::string& color2);
  virtual void CloseAllTips();
  void Fields(FieldList& f) override;

 protected:
  void ShowRole(const Proto::Com::RoleInfo& role);
  void ShowAttributes(const Proto::Com::RoleAttrLayer& attributes, const Proto::Com::RoleInfo& role);  // anew
  void ShowEntries(const EntryMap& entries);  // below them, in groups by quality

  bool isCritApart = false;  // from what its rating is worth
  Handle<Sprite> spRoleHead;
  Handle<Label> lbRoleName, lbRoleLevel, lbRoleExperience, lbFightForce;

 private:
  void OfferCritDetails(Handle<SceneObject> line, const Proto::Com::RoleAttrLayer& attributes,
                        const Proto::Com::RoleInfo& role);
  Handle<TableLayout> tableRoleAttr;
  Handle<SceneObject> goItemTemplate, btnAttrDetails;  // templates
  Handle<AttributeDetails> attrDetails;
  std::vector<Handle<SceneObject>> lines_;
};
