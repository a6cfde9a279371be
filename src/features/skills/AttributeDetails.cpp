/*
 * Shows how a role's critical chance comes about: the direct share, the share gained from rating,
 * and their total. The caller passes the numbers in, and the lines are reused between calls.
 */
#include "features/skills/AttributeDetails.h"

#include "battle/unit/FightForce.h"
#include "core/ExUIEvent.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "ui/SmallWords.h"

void AttributeDetails::Fields(FieldList& f) {
  f("lbTitle", lbTitle)("lbDesc", lbDesc, Optional)("btnClose", btnClose)("tableDetails", tableDetails);
  f("attrItem", attrItem)("totalAttrItem", totalAttrItem);
}
void AttributeDetails::Awake() {
  BindClick(btnClose, {this, [this] { object->SetActive(false); }});
}

void AttributeDetails::ShowCritDetails(int32 critRating, int32 crit, int32 level, int32 topLevel) {
  auto text = [](const char* key) { return GetUIText(key); };
  auto share = [](int32 value) { return Ex::SetValToStringType(value, Proto::CS::EWT_Crit); };
  // What the rating is worth depends on level and top level, so the same rating can give another
  // share.
  const int32 extra = Ex::GetCritValue(DataManager::Instance()->GetCritLevelByLv(level, topLevel), critRating);
  lbTitle->SetText(text("uiRoleInfoCrit") + text("uiRoleInfoCritDesc"));
  Show(lbDesc, false);
  // Must come before lines_ is indexed, as it creates the two lines.
  lines_.Show(2, tableDetails, attrItem, totalAttrItem);
  lines_[0].SetValue(share(crit), GetUIText(Ex::GetAttributeName(Proto::CS::EWT_Crit)));
  lines_[1].SetValue(std::to_string(critRating) + " → " + share(extra), text("uiRoleInfoCritRatingToCrit"));
  // The raw values are added first and formatted once.
  totalAttrItem->SetValue(share(crit + extra), text("uiRoleInfoTotalCrit"));
}
