/*
 * Fills the rows of the camp confrontation: camps with their points, means to attack or help, and
 * news. A clicked camp or means doesn't act by itself but sends a message with itself as the data,
 * and the listener reads the camp or item id from it. A piece of news only shows a log, with names
 * looked up in the tables.
 */
#include "features/challenges/camps/CampConfrontItems.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_camp_info.pb.h"
#include "data/data_item.pb.h"
#include "engine/ui/Widgets.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/friends/HeadIconInfo.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// ---- A camp

void CampConfrontItem::Fields(FieldList& f) {
  f("lbSource", lbSource)("btnSelect", btnSelect)("FlyTipsStartPos", FlyTipsStartPos);
}
void CampConfrontItem::Init(int32 camp, int32 source) {
  camp_ = camp;
  source_ = source;
  SetTxt(lbSource, source);
  BindClick(btnSelect, On<&CampConfrontItem::OnClick>(this));
}
// The amount comes without a sign and isAdd decides it: from 500, an amount of 30 with false shows
// 470.
void CampConfrontItem::ChangeSource(int32 addSource, bool isAdd) {
  source_ += isAdd ? addSource : -addSource;
  SetTxt(lbSource, source_);
}
void CampConfrontItem::OnClick() {
  Click();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::CampConfrontSelectAttackCamp, 0, this);
}

// ---- A means

void CampAttackItem::Fields(FieldList& f) {
  f("btnAttack", btnAttack)("lockRoot", lockRoot)("spCost", spCost)("lbCostVal", lbCostVal)("unlockRoot", unlockRoot);
  f("spCostItem", spCostItem)("lbCostItemNum", lbCostItemNum);
}
// Needs the data from Init, so it mustn't be called before.
int32 CampAttackItem::AttackItemId() const { return itemData->id(); }
void CampAttackItem::Init(Shared<Proto::CS::CampConfrontAttackItem> item) {
  // The same row is given new data again and again, so the click is bound at the first Init only,
  // while the rest below runs each time.
  if (!std::exchange(isInit, true)) BindClick(btnAttack, On<&CampAttackItem::OnClick>(this));
  itemData = item;
  // The locked and the unlocked look have their own icon and label; both are filled, and the end
  // of this method picks the one to show.
  for (auto& icon : {spCost, spCostItem}) ItemShowCompent::UpdateItemIcon(item->cost_item_id(), icon, nullptr);
  for (auto& label : {lbCostVal, lbCostItemNum}) label->SetText("x" + std::to_string(item->cost_item_num()));
  // Just enough is enough: at a cost of 3, a bag with 3 unlocks the row and one with 2 locks it.
  const bool isOwned = Store()->GetRoleBagItemVoQtyByDataId(item->cost_item_id()) >= item->cost_item_num();
  Show(lockRoot, !isOwned);
  Show(unlockRoot, isOwned);
}
void CampAttackItem::OnClick() {
  Click();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::CampConfrontAttackCamp, 0, this);
}

// ---- A piece of news

void CampConfrontLogItem::Fields(FieldList& f) {
  f("headIcon", headIcon)("headframe", headframe)("lvFrame", lvFrame, Optional)("lbLevel", lbLevel)("lbName", lbName);
  f("lbMessage", lbMessage);
}
void CampConfrontLogItem::InitLogInfo(const Proto::CS::CampConfrontLogInfo& log) {
  HeadIconInfo::SetHeadIconByHeadIconNetInfo(headIcon, headframe, lvFrame, log.head_info(), log.role_id(),
                                             log.skill_type());
  lbLevel->SetText(NetDataMgr::GetLevelShow(log.level(), log.top_level()));
  lbName->SetText(CommonUtil::Typed(log.name()));
  const auto& deed = log.message();
  // Attack and help means are told apart by the flag, so the id alone doesn't suffice.
  auto means = Store()->VersionActivityInfoNew()->GetCampAttackItemById(deed.item_id(), deed.is_attack());
  auto item = means ? DataManager::Instance()->GetItemInfo(means->cost_item_id()) : nullptr;
  // Without the item no sentence can be built, and the label keeps its text. A missing camp is
  // milder: its name is left empty below.
  if (!item) return;
  auto camp = DataManager::Instance()->GetCampInfoByCamp(deed.attack_camp());
  auto text = [](const std::string& key, const std::vector<std::string>& args = {}) { return GetUIText(key, args); };
  lbMessage->SetText(
      text(deed.is_attack() ? "CampConfrontAttackLog" : "CampConfrontHelpLog",
           {text(item->name()), camp ? text(camp->camp_name()) : "", std::to_string(deed.attack_source())}));
}
