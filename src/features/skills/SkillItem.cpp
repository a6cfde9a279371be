/*
 * Shows a skill with its present and next level, and asks the server for an upgrade if the bag
 * covers the price. UpdateInfo stores the skill and, through ShowCost, the item and count that
 * OnClickLevelUp checks later, so it has to run before a click can mean anything.
 */
#include "features/skills/SkillItem.h"

#include "com/com_skill.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Skills.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void SkillItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbSkillLevel", lbSkillLevel, Optional)("lbSkillName", lbSkillName, Optional)("spSkillIcon", spSkillIcon, Optional);
  f("lbCurLevelSkillDes", lbCurLevelSkillDes, Optional)("lbNextLevelSkillDes", lbNextLevelSkillDes, Optional);
  f("spLevelUpCostMaterial", spLevelUpCostMaterial, Optional)("lbLevelUpCostNum", lbLevelUpCostNum, Optional);
  f("btnSkillLevelUp", btnSkillLevelUp, Optional)("goLockPic", goLockPic);
}
void SkillItem::Start() { BindClick(btnSkillLevelUp, On<&SkillItem::OnClickLevelUp>(this)); }

void SkillItem::UpdateInfo(Shared<Proto::Com::SkillInfo> skillInfo) {
  skillInfo_ = skillInfo;
  auto tables = DataManager::Instance();
  auto row = tables->GetSkillUpgrade(skillInfo->data_id(), skillInfo->level());
  if (!row) return;
  Show(goLockPic, false);
  SetTxt(lbSkillLevel, "Lv." + std::to_string(skillInfo->level()));
  SetTxt(lbSkillName, GetUIText(row->name()));
  const auto icon = Split(row->skill_icon(), ',');
  // The column must split into exactly two parts, atlas and sprite, or the picture is left as it
  // was.
  if (spSkillIcon && icon.size() == 2)
    CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + icon[0] + ".prefab", icon[1], spSkillIcon);
  SetTxt(lbCurLevelSkillDes, GetUIText(row->desc()));
  // The highest level has no row after it, and then the text for the next one is blank.
  auto next = tables->GetSkillUpgrade(skillInfo->data_id(), skillInfo->level() + 1);
  SetTxt(lbNextLevelSkillDes, next ? GetUIText(next->desc()) : "");
  ShowCost(*row);
}

void SkillItem::ShowCost(const Data::SkillUpgrade& row) {
  // An item id below 1 stands for gold, and the amount of gold has a column of its own. Id 0 with
  // gold_use 500 costs 500 gold, whatever cost_item_count says; id 2001 with a count of 3 costs
  // three of that item.
  costItem_ = row.cost_item_id() < 1 ? kGold : row.cost_item_id();
  costCount_ = costItem_ == kGold ? row.gold_use() : row.cost_item_count();
  SetTxt(lbLevelUpCostNum, costCount_);
  if (auto item = DataManager::Instance()->GetItemInfo(costItem_))
    ItemShowCompent::SetItemIcon(spLevelUpCostMaterial, IconRes(*item));
}

void SkillItem::OnClickLevelUp() {
  // Nothing is taken from the bag here; the request names only the skill.
  if (Store()->GetRoleBagItemNumByDataId(costItem_) >= costCount_)
    return CClientSendMessage::SendSkillUpgradeReq(skillInfo_->data_id());
  GameUIRoots::ShowDialogEx("", GetUIText("UISkillUpgradeMaterialIsNotEnough"), PopDlgStyle::PS_YES,
                            {this, [this] { GameUIRoots::ShowItemTips(costItem_, btnSkillLevelUp); }});
}
