/*
 * Fills one cell in the list of skills for a link place and answers its press. RefashPanel has to
 * run first, as it finds the row that UpdateLevel reads and the id that tells the cell whether it
 * is selected. A press goes by way of the open SkillLinkScreen, which owns the detail panel and
 * the lists of cells.
 */
#include "features/skills/SkillBagItem.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_skill_tree.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/talents/SkillLeafDetail.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void SkillBagControl::Fields(FieldList& f) {
  f("LeafDetail", LeafDetail)("skillBagItem", skillBagItem)("skillbagNormalGrid", skillbagNormalGrid);
  f("skillbagAwakeGrid", skillbagAwakeGrid)("skillbagAwake2Grid", skillbagAwake2Grid)("normalToggle", normalToggle);
  f("awakeToggle", awakeToggle)("awake2Toggle", awake2Toggle)("lbJobToggle0_1", lbJobToggle0_1);
  f("lbJobToggle0_2", lbJobToggle0_2)("lbJobToggle1_1", lbJobToggle1_1)("lbJobToggle1_2", lbJobToggle1_2);
  f("lbJobToggle2_1", lbJobToggle2_1)("lbJobToggle2_2", lbJobToggle2_2);
}

void SkillBagItem::Fields(FieldList& f) {
  f("btn", btn)("goSelectedActive", goSelectedActive)("costIcons", costIcons)("level", level)("goNormal", goNormal);
}
void SkillBagItem::Awake() { BindPress(btn, On<&SkillBagItem::onPress>(this)); }

void SkillBagItem::RefashPanel(int32 leaf) {
  dataId_ = leaf;
  data_ = DataManager::Instance()->GetSkillLeafById(leaf, Store()->RoleJobId(), -1);
  for (auto& icon : costIcons) ItemShowCompent::SetItemIcon(icon, IconRes(*data_));
  UpdateLevel();
  SetIsLoading(Store()->GetSkillisEquipByLeafid(leaf));
}

void SkillBagItem::UpdateLevel() {
  auto store = Store();
  const bool isOpen = store->RoleBaseInfo->level() >= data_->unlock_level();
  // Below the unlock level the number is hidden altogether, and its old text stays unread.
  Show(level, isOpen);
  if (!isOpen) return;
  auto hero = AppGlobal::m_MainPlayer;
  // Levels added by entries turn the number green through a colour code in the text. Without a
  // main player there is nothing to add, so it stays plain.
  const bool isRaised = hero && hero->roleInfo->EntryControl()->GetExSkillLevel(dataId_) > 0;
  level->SetText((isRaised ? "[09D22B]" : "") + std::to_string(store->GetSkillLevel(dataId_, true)));
}

void SkillBagItem::SetIsLoading(bool isLoading) {
  goNormal->spriteName = isLoading ? "Pic_MosaicSlot_4" : "Pic_PuTong";
}
void SkillBagItem::UpdateSelecedInfo(int32 selectedId) { Show(goSelectedActive, selectedId == dataId_); }

void SkillBagItem::onPress(Handle<SceneObject>, bool press) {
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  // Letting go reports a press of false and is ignored. ShowBag also calls this with a null object
  // to choose the first cell.
  if (!press || !screen) return;
  screen->control->bagControl->LeafDetail->UpdateInfo(dataId_, 0, true, 0, true, 0);
  // Cells of all three lists are told, hidden ones too, so that no earlier highlight is left when
  // another list is shown.
  for (auto& list : screen->skillBagItems)
    for (auto& item : list) item->UpdateSelecedInfo(dataId_);
  Click();
}
