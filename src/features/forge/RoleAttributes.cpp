/*
 * Fills a role's panel with its head, name and level, then one line for each attribute and each
 * entry of its equipment. Both kinds of line go through UpdateAttr, which copies the template and
 * records the copy in lines_. ShowAttributes destroys all recorded lines before it adds its own,
 * whereas ShowEntries only appends, so the entries have to be shown after the attributes and need
 * a new ShowAttributes before they are shown again.
 */
#include "features/forge/RoleAttributes.h"

#include "battle/unit/FightForce.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/RoleLevel.h"
#include "data/data_entry.pb.h"
#include "engine/ui/Grid.h"
#include "features/city/MainCityScreen.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using Proto::Com::RoleAttrLayer;
using Proto::Com::RoleInfo;

static constexpr const char *kNameColor = "[ffffff]", *kValueColor = "[f7e5be]";

void RoleAttributes::Fields(FieldList& f) {
  f("spRoleHead", spRoleHead)("lbRoleName", lbRoleName)("lbRoleLevel", lbRoleLevel);
  f("lbRoleExperience", lbRoleExperience)("lbFightForce", lbFightForce)("tableRoleAttr", tableRoleAttr);
  f("goItemTemplate", goItemTemplate)("attrDetails", attrDetails)("btnAttrDetails", btnAttrDetails, Optional);
}

void RoleAttributes::CloseAllTips() { Show(attrDetails, false); }

void RoleAttributes::ShowRole(const RoleInfo& role) {
  MainCityScreen::SetHeadIconNameByJob(spRoleHead, role.role_job(), role.skill_type());
  lbRoleName->SetText(CommonUtil::Typed(role.name()));
  lbRoleLevel->SetText(NetDataMgr::GetLevelShow(role.level(), role.top_level()));
  lbRoleExperience->SetText(RoleLevel::Of(role).ExpText());
}

// ---- Lines

Handle<SceneObject> RoleAttributes::UpdateAttr(const std::string& attrName, const std::optional<std::string>& attrValue,
                                               const std::string& color, const std::string& color2) {
  auto line = AddChild(tableRoleAttr->object, goItemTemplate);
  auto labelOf = [&](const char* name) {
    auto found = line->FindBelow(name);
    return found ? found->Get<Label>() : nullptr;
  };
  auto name = labelOf("LbRoleAttribute"), value = labelOf("LbRoleAttributeValue");
  // A line without both labels is removed before it gets into lines_.
  if (!name || !value) {
    Destroy(line);
    return nullptr;
  }
  lines_.push_back(line);
  const size_t place = attrName.find("{0}");
  if (!attrValue) {
    name->SetText(color + attrName);
    value->SetText(color + attrName);
  } else if (place != std::string::npos) {
    // The name ends at the placeholder, and a percent sign behind it moves to the value: "Crit
    // {0}%" with "5" becomes "Crit " and "5%". Other text after the placeholder is dropped.
    name->SetText(color + attrName.substr(0, place));
    value->SetText(color2 + *attrValue + (attrName.find('%', place) == std::string::npos ? "" : "%"));
  } else {
    name->SetText(color + attrName);
    // Without a placeholder the value gets a sign: "120" becomes "+120", while "-5" and an empty
    // text stay as they are.
    value->SetText(color2 + (attrValue->empty() || attrValue->starts_with('-') ? "" : "+") + *attrValue);
  }
  if (attrValue && attrValue->empty()) {  // a sentence has the whole line
    // Half the added width goes into the shift, so the left edge stays put. With widths of 200 and
    // 100, the middle moves by 50 and the label grows to 300.
    name->object->localPosition.x += static_cast<float>(value->Width()) / 2;
    name->SetWidth(name->Width() + value->Width());
  }
  return line;
}

void RoleAttributes::ShowAttributes(const RoleAttrLayer& attributes, const RoleInfo& role) {
  using Value = int32 (RoleAttrLayer::*)() const;
  static constexpr std::pair<EquipWashType, Value> kAttributes[] = {
      {EWT_Hp, &RoleAttrLayer::hp},
      {EWT_Damage, &RoleAttrLayer::attack},
      {EWT_Defence, &RoleAttrLayer::defense},
      {EWT_Crit, &RoleAttrLayer::crit},
      {EWT_CritRating, &RoleAttrLayer::crit_rating},
      {EWT_IceAttack, &RoleAttrLayer::ice_bonus},
      {EWT_FireAttack, &RoleAttrLayer::fire_bonus},
      {EWT_PoisonAttack, &RoleAttrLayer::poison_bonus},
      {EWT_ElectricAttack, &RoleAttrLayer::electric_bonus},
      {EWT_IceResis, &RoleAttrLayer::ice_reduction},
      {EWT_FireResis, &RoleAttrLayer::fire_reduction},
      {EWT_PoisonResis, &RoleAttrLayer::poison_reduction},
      {EWT_ElectricResis, &RoleAttrLayer::electric_reduction},
      {EWT_CritResis, &RoleAttrLayer::crit_resis},
      {EWT_HpRecovery, &RoleAttrLayer::hp_recovery},
      {EWT_CritDamage, &RoleAttrLayer::crit_damage},
      {EWT_CritDamageResis, &RoleAttrLayer::crit_damage_resis},
      {EWT_ExtraDamage, &RoleAttrLayer::extra_damage},
      {EWT_ExtraDamageResis, &RoleAttrLayer::extra_damage_resis},
      {EWT_DefensePenetration, &RoleAttrLayer::defence_pen}};
  // Destroyed at once, so that the old lines are gone before the table is laid out again.
  for (auto& line : lines_) DestroyNow(line);
  lines_.clear();
  for (auto [type, value] : kAttributes) {
    // Unless crit is kept apart, the rating and the crit bonus merge into one value that depends
    // on the role's level, and the line for the rating is left out.
    const bool isWholeCrit = type == EWT_Crit && !isCritApart;
    if (type == EWT_CritRating && !isCritApart) continue;
    const int32 amount =
        isWholeCrit ? Ex::GetCritValue(DataManager::Instance()->GetCritLevelByLv(role.level(), role.top_level()),
                                       attributes.crit_rating(), attributes.crit())
                    : (attributes.*value)();
    auto line = UpdateAttr(GetUIText(isWholeCrit ? "uiRoleInfoCrit" : Ex::GetAttributeName(type)),
                           Ex::SetValToStringType(amount, type), kNameColor, kValueColor);
    // The button is an optional field, and the line may be null if the template didn't fit.
    if (isWholeCrit && line && btnAttrDetails) OfferCritDetails(line, attributes, role);
  }
  tableRoleAttr->Reposition();
}

void RoleAttributes::OfferCritDetails(Handle<SceneObject> line, const RoleAttrLayer& attributes, const RoleInfo& role) {
  auto button = AddChild(line, btnAttrDetails);
  // The label is there, since UpdateAttr returns a line only if it found both.
  auto value = line->FindBelow("LbRoleAttributeValue")->Get<Label>();  // aligned to the right
  const float end = value->object->localPosition.x + static_cast<float>(value->Width()) / 2;
  // Puts the button just left of the printed number, so the text must be set already. With the
  // value at 100, a width of 80 and 30 printed, the right edge is 140 and the button goes to 94.
  button->localPosition = {end - value->PrintedSize().x - 16, 0, 0};
  // The numbers are copied, because the click comes long after the references to the role and its
  // attributes may have ended.
  auto show = [this, rating = attributes.crit_rating(), crit = attributes.crit(), level = role.level(),
               topLevel = role.top_level()](Handle<SceneObject> clicked) {
    Show(attrDetails, true);
    Vector3 place = attrDetails->object->Position();
    // Only the height follows the clicked button; the panel keeps its place across the screen.
    place.y = clicked->Position().y;
    attrDetails->object->SetPosition(place);
    attrDetails->ShowCritDetails(rating, crit, level, topLevel);
  };
  BindClick(button, {this, show});
}

void RoleAttributes::ShowEntries(const EntryMap& entries) {
  std::vector<Shared<Proto::Com::EntryAttr>> sorted;
  for (auto& [id, entry] : entries)
    if (entry) sorted.push_back(entry);
  // Lowest quality first; entries of equal quality keep the order of the map.
  std::ranges::stable_sort(sorted, {}, [](auto& entry) { return entry->quailty(); });
  std::optional<int32> group;
  for (auto& entry : sorted) {
    auto row = DataManager::Instance()->GetEntryById(entry->entry_id());
    if (!DataManager::NeedShowEntryInRoleInfoPanel(row)) continue;
    // A blank line opens each group. The group is unset at first, so one also separates the
    // entries from the attributes above.
    if (group != row->entry_quality()) UpdateAttr(" ", {}, kNameColor, kValueColor);
    group = row->entry_quality();
    const std::string text = GetUIText(row->desc());
    const bool hasValue = text.find("{0}") != std::string::npos;
    // A description without a placeholder passes an empty value, not a missing one, and so gets
    // the whole line.
    UpdateAttr(text, hasValue ? DataManager::GetEntryValueText(static_cast<float>(entry->val()), row, false) : "",
               EntryColorTag(row->entry_quality()), kValueColor);
  }
  tableRoleAttr->Reposition();
}
