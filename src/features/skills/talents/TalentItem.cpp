/*
 * Shows talents in three ways: as a cell of the grid, as a picture on a tree's card, and in full
 * for the selected one. Selecting a cell stores it in TopTreeDataMgr, moves the highlight and has
 * the panel refresh the details. Levels, costs and conditions are asked from TopTreeDataMgr at
 * each refresh, so the display is as new as the last refresh. An upgrade click just sends a
 * request; no level is changed here.
 */
#include "features/skills/talents/TalentItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_top_available.pb.h"
#include "data/data_top_available_upgrade.pb.h"
#include "data/rows/Affixes.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "features/skills/talents/TopTreePanel.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/TopTree.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

namespace {

constexpr Color kDimmed{0.35f, 0.35f, 0.35f, 1}, kCost{244 / 255.0f, 166 / 255.0f, 81 / 255.0f, 1};

Ptr<TopTreeDataMgr> Talents() { return TopTreeDataMgr::Instance(); }
int32 Points() { return Store()->GetRoleBagItemVoQtyByDataId(kTalentPoint); }

// Takes the ids from a comma-separated column, in its order. The callers dereference the entries,
// so each id must have a row of its own.
std::vector<Ptr<Data::TopAvailable>> NeedsOf(const Data::TopAvailable& talent) {
  std::vector<Ptr<Data::TopAvailable>> needs;
  if (talent.unlock_top_available().empty()) return needs;
  for (int32 id : Ex::SplitToListInt(talent.unlock_top_available(), ','))
    needs.push_back(DataManager::Instance()->GetTopAvailableByid(id));
  return needs;
}

}  // namespace

std::string TalentFrame(const Data::TopAvailable& talent) {
  return talent.is_activation() ? "Pic_DaZhao" : "Img_Skill_TFS_Frame";
}

// ---- In the grid

void TalentItem::Fields(FieldList& f) {
  f("lineUp", lineUp, Optional)("lineL", lineL, Optional)("lockObj", lockObj, Optional)("level", level)("bg", bg);
  f("icon", icon)("select", select, Optional)("redPoint", redPoint, Optional);
}

void TalentItem::RefershUI(Ptr<Data::TopAvailable> topAvailable, int32 row, int32 column) {
  topAvailable_ = topAvailable;
  const bool isShown = topAvailable && topAvailable->is_display();
  // An empty or undisplayed place is only hidden; its sprites and click handler are left alone.
  object->SetActive(isShown);
  if (!isShown) return;
  const Data::TopAvailable& talent = *topAvailable;
  bg->spriteName = TalentFrame(talent);
  select->spriteName = talent.is_activation() ? "Pic_DaZhao_Selected" : "Img_Skill_TFS_Frame_Choose";

  const auto needs = NeedsOf(talent);
  // row and column count from 0 while the table counts from 1: for row 2, a need with rows() 3
  // lies in the same row and brings up lineL. In the same way, a need in the same column brings up
  // lineUp.
  Show(lineL, std::ranges::any_of(needs, [&](auto& need) { return need->rows() == row + 1; }));
  Show(lineUp, std::ranges::any_of(needs, [&](auto& need) { return need->column() == column + 1; }));
  const bool isOpen = Talents()->GetTopTalentActive(talent.id());
  lineUp->spriteName = lineL->spriteName = isOpen ? "Img_Skill_TFS_Line_Light" : "Img_Skill_TFS_Line_Dark";
  icon->color = bg->color = isOpen ? Color::white : kDimmed;
  Show(lockObj, !isOpen);
  Show(level, isOpen);
  const int32 now = Talents()->GetTopTalentLevel(talent.id());
  if (isOpen) level->SetText((now < 1 ? kWarningTag : "") + std::to_string(now));
  icon->spriteName = talent.icon();
  BindClick(object, On<&TalentItem::OnClick>(this));
  RefreshRedpoint();
}

void TalentItem::RefershTalentDetailNeedUI(const Data::TopAvailable& needed) {
  icon->spriteName = needed.icon();
  // The highest level is shown rather than the present one, because a need counts as met only at
  // its full level.
  SetTxt(level, needed.level_max());
  bg->spriteName = TalentFrame(needed);
}

void TalentItem::RefreshRedpoint() { Show(redPoint, Talents()->CanRise(*topAvailable_)); }

void TalentItem::OnClick() {
  SoundManager::PlayUISound(UISoundID::CheckTopTree);
  Select();
}
void TalentItem::Select() {
  // The earlier item is found through the manager and loses its mark first; the other way round,
  // choosing the same item twice would leave it unmarked.
  if (auto before = Talents()->CheckTalentItem) Show(before->select, false);
  Show(select, true);
  Talents()->CheckTalentItem = this;
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>())
    screen->control->topTreePanel->RefreshTalentDetail(topAvailable_);
}

void ShowTopTreeItem::RefreshUI(const std::string& spName, bool isLock, const std::string& bgspName) {
  icon->spriteName = spName;
  bg->spriteName = bgspName;
  Show(lockObj, isLock);
  icon->color = isLock ? Color{0.3f, 0.3f, 0.3f, 1} : Color::white;
  bg->color = isLock ? kDimmed : Color::white;
}

// ---- Details

void TalentDetail::Fields(FieldList& f) {
  f("lbLeafName", lbLeafName)("lbLeafType", lbLeafType)("lbLeafLevel", lbLeafLevel)("lbLeafNeed", lbLeafNeed);
  f("icon", icon)("entryFuncItem", entryFuncItem)("entryNumItem", entryNumItem, Optional)("entryTable", entryTable);
  f("btnGrid", btnGrid)("BtnUpgrade", BtnUpgrade)("UpgradeCost", UpgradeCost)("BtnFullLevel", BtnFullLevel);
  f("needGrid", needGrid)("needTalent", needTalent)("needTalentObj", needTalentObj)("BtnUpgradeX5", BtnUpgradeX5);
  f("LbUpgradeX5", LbUpgradeX5)("UpgradeCostX5", UpgradeCostX5);
}

int32 TalentDetail::Level() const { return Talents()->GetTopTalentLevel(talent_->id()); }

void TalentDetail::RefreshUI(Ptr<Data::TopAvailable> talent) {
  // Set before anything else, as Level() and the three Show functions below read it.
  talent_ = talent;
  lbLeafName->SetText(GetUIText(talent->top_available_name()));
  lbLeafLevel->SetText(std::to_string(Level()) + "/" + std::to_string(talent->level_max()));
  lbLeafType->SetText(GetUIText(talent->is_activation() ? "uiToptree_lbActive" : "uiToptree_lbPassive"));
  icon->spriteName = talent->icon();
  ShowNeeds();
  ShowButtons();
  ShowEntries();
}

void TalentDetail::ShowNeeds() {
  const auto needs = NeedsOf(*talent_);
  const bool withIcons = !needs.empty() && Level() < 1;
  Show(needTalentObj, withIcons);
  if (needs.empty()) return lbLeafNeed->SetText(GetUIText("TalentDetail_lbNeedNothing"));
  // Icons from the previous refresh would pile up otherwise.
  TransformExtension::DestroyAllChild(needGrid->object);
  std::vector<std::string> names;
  for (auto& need : needs) {
    names.push_back(GetUIText(need->top_available_name()) + " Lv." + std::to_string(need->level_max()));
    if (withIcons) AddChild(needGrid->object, needTalent)->RefershTalentDetailNeedUI(*need);
  }
  lbLeafNeed->SetText(Join(names, GetUIText("、")));
  Show(needTalent, false);
  needGrid->RepositionLater();
}

void TalentDetail::ShowButtons() {
  constexpr int32 kAtOnce = 5;
  const int32 level = Level(), upgrade = talent_->top_available_upgrade_id(), points = Points();
  const bool isFull = level >= talent_->level_max();
  // A full talent has no next level to price, and GetUpgreadCostCount logs an error when it finds
  // no row.
  if (!isFull) {
    const int32 cost = Talents()->GetUpgreadCostCount(upgrade, level);
    SetTxt(UpgradeCost, cost);
    ShowLack(UpgradeCost, points < cost, kCost);
    MarkMain(*BtnUpgrade, points >= cost);
  }
  const bool isOpen = Talents()->GetTopTalentActive(talent_->id());
  Show(btnGrid, isOpen);
  if (!isOpen) return;
  Show(BtnUpgrade, !isFull);
  Show(BtnFullLevel, isFull);
  BindClick(BtnUpgrade, On<&TalentDetail::BtnUpgradeClick>(this));
  BindClick(BtnFullLevel, On<&TalentDetail::BtnFullLevelClick>(this));

  // Counts how many levels in a row the points pay for. At level 3 of 10 with 7 points and costs
  // of 1, 2, 3 and 4, the first three make 6 and the fourth would make 10, so canLevel_ ends at 3
  // and total at 6. At level 9 of 10 at most one level is tried.
  int32 total = 0;
  canLevel_ = 0;
  for (const int32 most = std::min(talent_->level_max() - level, kAtOnce); canLevel_ < most; canLevel_++) {
    const int32 cost = Talents()->GetUpgreadCostCount(upgrade, level + canLevel_);
    if (total + cost > points) break;
    total += cost;
  }
  // BtnUpgrade already covers a single level, so this button needs at least two.
  Show(BtnUpgradeX5, canLevel_ > 1);
  if (canLevel_ > 1) {
    BindClick(BtnUpgradeX5, On<&TalentDetail::BtnUpgradeClickX5>(this));
    SetTxt(UpgradeCostX5, total);
    LbUpgradeX5->SetText(GetUIText("uiToptree_BtnBtnUpgradeS", {std::to_string(canLevel_)}));
  }
  btnGrid->Reposition();
}

void TalentDetail::ShowEntries() {
  const int32 level = Level();
  // At level 0 the row of level 1 is taken, as a preview in the warning colour.
  if (auto row =
          DataManager::Instance()->GetTopAvailableUpgrade(talent_->top_available_upgrade_id(), std::max(level, 1))) {
    // An active talent gives its affixes only while its tree is the chosen one, the rule
    // GetTopTreeEntry follows too, so elsewhere its lines are marked even when it has levels.
    const bool isIdle =
        level == 0 || (talent_->is_activation() == 1 && talent_->top_available_tree_id() != Talents()->CheckTopTree());
    const auto texts = Split(row->entry_desc(), ',');
    TransformExtension::DestroyAllChild(entryTable->object);
    for (size_t i = 0; int32 entry : EntryIDs(*row)) {
      // Texts and affixes are paired by position. With three affixes and two texts, two lines
      // appear and the third affix is only logged.
      if (i >= texts.size()) {
        Console::Error("There is no text for affix " + std::to_string(entry) + " of talent upgrade " +
                       std::to_string(row->id()));
        continue;
      }
      auto line = AddChild(entryTable->object, entryFuncItem);
      line->SetText(GetUIText(texts[i++], {ToText(DataManager::Instance()->GetEntryMaxValue(entry))}));
      if (isIdle) line->color = kWarning;
    }
    entryTable->RepositionLater();
  }
  Show(entryFuncItem, false);
  Show(entryNumItem, false);
}

// The points are compared again at the click, as they may have changed since the button was drawn.
// The level itself changes when the server's reply arrives.
void TalentDetail::BtnUpgradeClick() {
  if (Talents()->IsTopTalentMaxLevel(talent_->id())) return;
  if (Points() < Talents()->GetUpgreadCostCount(talent_->top_available_upgrade_id(), Level()))
    return Refuse("uiTotree_TipTalentNumNotEnough");
  SoundManager::PlayUISound(UISoundID::SkillSoulUpgrade);
  CClientSendMessage::SendUpgradeTopTreeReq(talent_->id(), 1);
}
// Sends the count that ShowButtons put on the button, without counting again.
void TalentDetail::BtnUpgradeClickX5() {
  SoundManager::PlayUISound(UISoundID::SkillSoulUpgrade);
  CClientSendMessage::SendUpgradeTopTreeReq(talent_->id(), canLevel_);
}
// Only a sound: a full talent has nothing to send.
void TalentDetail::BtnFullLevelClick() { SoundManager::PlayUISound(UISoundID::TalentMaxLevelBtn); }
