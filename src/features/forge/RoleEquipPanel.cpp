/*
 * Shows what another role wears and what it adds up to, and holds the small dialog that buys a row
 * for the bag. RoleEquipPanel::Init matches the pieces of a profile to the icons by the place they
 * are worn, then sums the attributes once and uses that sum both for its own labels and for the
 * RoleAttrInfoPanel inside it.
 */
#include "features/forge/RoleEquipPanel.h"

#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/data_equip.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "net/send/Items.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

void RoleAttrInfoPanel::Init(const Proto::Com::RoleInfo& role, const Proto::Com::RoleAttrLayer& attributes,
                             const std::vector<Shared<Proto::Com::EntryAttr>>& entries) {
  ShowRole(role);
  SetFightForce(attributes.fight_force());
  ShowAttributes(attributes, role);
  EntryMap byId;
  // Of two entries with the same id, the later one replaces the earlier.
  for (auto& entry : entries) byId[entry->entry_id()] = entry;
  ShowEntries(byId);
}

void RoleEquipPanel::Fields(FieldList& f) {
  f("equipItemList", equipItemList)("roleAttrInfoPanel", roleAttrInfoPanel)("lbRoleName", lbRoleName);
  f("lbFightForce", lbFightForce)("lbAttack", lbAttack)("lbDefence", lbDefence)("lbHp", lbHp);
}

void RoleEquipPanel::Init(Shared<OtherRoleInfoRes> profile, Proto::Com::RoleAttrInfo& attributes,
                          const std::vector<Shared<Proto::Com::EntryAttr>>& entries) {
  auto& role = profile->roleinfo();
  std::vector<Shared<RoleBagItemVo>> pieces;
  for (auto& info : *profile->mutable_equip_infos())
    if (auto row = DataManager::Instance()->GetEquipInfo(info.item_info().data_id(), role.role_job(), 0)) {
      auto piece = MakeShared<RoleBagItemVo>();
      // Points into the profile and shares its ownership, so the icons can hold on to the piece
      // after the caller lets go of the profile. Pieces without a row in the table are skipped, as
      // their place can't be known.
      piece->eInfo = {profile, &info};
      piece->eData = row;
      pieces.push_back(piece);
    }
  for (auto& icon : equipItemList) {
    // A place where nothing is worn gets null. If two pieces name the same place, the first one is
    // shown.
    auto worn = std::ranges::find_if(pieces, [&](auto& piece) { return piece->eData->wear_pos() == icon->equipPos; });
    icon->Init(worn == pieces.end() ? nullptr : *worn);
  }

  const auto sum = BaseSumLayer(attributes);
  roleAttrInfoPanel->Init(role, sum, entries);
  lbRoleName->SetText(CommonUtil::Typed(role.name()));
  lbFightForce->SetText(std::to_string(sum.fight_force()));
  lbAttack->SetText(Ex::SetValToStringType(sum.attack(), EWT_Damage));
  lbDefence->SetText(Ex::SetValToStringType(sum.defense(), EWT_Defence));
  lbHp->SetText(Ex::SetValToStringType(sum.hp(), EWT_Hp));
}

// ---- More room in the bag

void RoleBagExtendBag::Start() {
  BindClick(btnSure, On<&RoleBagExtendBag::OnClickSure>(this));
  BindClick(btnCancel, On<&RoleBagExtendBag::OnClickCancel>(this));
}
void RoleBagExtendBag::OnClickSure() {
  // The request is counted in cells, so one row is s_GridNumPreRow of them.
  CClientSendMessage::SendExtendBag(EquipBagScreen::s_GridNumPreRow);
  // Closes without waiting for the server's answer.
  OnClickCancel();
}
void RoleBagExtendBag::OnClickCancel() { Show(object, false); }
