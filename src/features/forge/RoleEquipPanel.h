/*
 * Declares the panel for a role's equipment, with the list of attributes that it contains, and the
 * dialog for more room in the bag. The caller hands the role's data to RoleEquipPanel::Init, which
 * passes the summed attributes on to RoleAttrInfoPanel::Init.
 */
#pragma once
#include "Forward.h"
#include "features/forge/RoleAttributes.h"
#include "features/items/equips/EquipIconItem.h"

class RoleAttrInfoPanel final : public RoleAttributes {
 public:
  void Init(const Proto::Com::RoleInfo& role, const Proto::Com::RoleAttrLayer& attributes,
            const std::vector<Shared<Proto::Com::EntryAttr>>& entries);
  // Changes the number alone, without building the lines of attributes anew as Init does.
  void SetFightForce(int32 value) { lbFightForce->SetText(std::to_string(value)); }
};

// What a role wears, and what that makes of it.
class RoleEquipPanel final : public Component {
 public:
  // Their order is free, as each icon is matched by its own equipPos.
  std::vector<Handle<EquipIconItem>> equipItemList;
  Handle<RoleAttrInfoPanel> roleAttrInfoPanel;
  Handle<Label> lbRoleName, lbFightForce, lbAttack, lbDefence, lbHp;
  void Init(Shared<Proto::CS::OtherRoleInfoRes> profile, Proto::Com::RoleAttrInfo& attributes,
            const std::vector<Shared<Proto::Com::EntryAttr>>& entries);
  void Fields(FieldList& f) override;
};

// Asks whether the bag shall have another row.
class RoleBagExtendBag final : public Component {
 public:
  Handle<SceneObject> btnSure, btnCancel;
  void Start() override;
  void Fields(FieldList& f) override { f("btnSure", btnSure)("btnCancel", btnCancel); }

 private:
  void OnClickSure();
  void OnClickCancel();
};
