/*
 * Runs one branch of the skill tree: it keeps track of the chosen leaf, marks it among the others
 * and feeds the shared detail panel. A choice comes in through BtnInfo or SetCurId and is written
 * to the store's CurLeafSkillSelect, which OnEnable reads to find where to start. Scrolling and
 * centring are left to the tree screen, which is looked up each time it is needed.
 */
#include "features/skills/talents/SkillBranchControl.h"

#include "core/ExUIEvent.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/talents/SkillLeafDetail.h"
#include "features/skills/talents/SkillLeafRootItem.h"
#include "features/skills/talents/SkillTreeScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/DragObject.h"

static Handle<SkillTreeScreen> Tree() {
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  return screen ? screen->treeScreen : nullptr;
}

void SkillBranchControl::Fields(FieldList& f) {
  f("leafs", leafs)("CenterItem", CenterItem, Optional)("LeftItem", LeftItem, Optional);
  f("RightItem", RightItem, Optional);
}

// Prepares the leaves. Whoever pulls at one pulls the whole tree.
void SkillBranchControl::Awake() {
  for (auto& leaf : leafs) {
    if (!leaf) {
      Console::Error("A leaf is missing in the skill tree: " + object->Parent()->name + "/" + object->name);
      continue;
    }
    leaf->Init(this);
    auto drag = leaf->Button()->GetOrAdd<DragObject>();
    // The tree is looked up at each pull instead of being captured, so a pull without the screen
    // does nothing.
    drag->DragPanel = [](Vector2 pixels) {
      if (auto tree = Tree()) tree->OnDragSkillArea(pixels);
    };
    drag->PressPanel = [](bool pressed) {
      if (auto tree = Tree()) tree->OnPressSkillDrag(pressed);
    };
  }
}

void SkillBranchControl::OnEnable() {
  if (leafs.empty()) return;
  const int32 remembered = Store()->CurLeafSkillSelect;
  Handle<SkillLeafRootItem> item = CenterItem;
  // With nothing remembered the centre leaf comes first. Otherwise the search starts at the
  // remembered leaf, or at the first if it isn't here, and takes the next visible one: of 11, 12
  // and 13 with 12 remembered but hidden, it takes 13.
  if (remembered != 0 || !item) {
    auto start = std::ranges::find_if(leafs, [=](auto& leaf) { return leaf && leaf->DataId() == remembered; });
    if (start == leafs.end()) start = leafs.begin();
    auto isShown = [](auto& leaf) { return leaf && leaf->object->ActiveInHierarchy(); };
    auto found = std::find_if(start, leafs.end(), isShown);
    item = found == leafs.end() ? leafs.front() : *found;
    curId_ = item->DataId();
  } else {
    SetCurId(item->DataId());
  }
  CenterOn(item);
  updateLeafDetail(curId_);
  for (auto& leaf : leafs)
    if (leaf && leaf->object->ActiveInHierarchy()) leaf->UpdateInfo(curId_);
  Show(leafDetail_, false);
}

void SkillBranchControl::BtnInfo(Handle<SkillLeafRootItem> item) {
  // Set before SetCurId, which fills the details with the soul core of this leaf.
  leafRootItem_ = item;
  SetCurId(item->DataId());
}

void SkillBranchControl::SetCurId(int32 leaf) {
  if (curId_ != leaf) curId_ = Store()->CurLeafSkillSelect = leaf;
  // Zero only forgets the choice, as when the branch is disabled; leaves and details aren't
  // redrawn.
  if (leaf == 0) return;
  updateLeafDetail(leaf);
  for (auto& item : leafs)
    if (item) item->UpdateSelecedInfo(leaf);
}

void SkillBranchControl::updateLeafDetail(int32 leaf) {
  if (!leafDetail_) return;
  // The soul core is that of the leaf chosen last through BtnInfo; without one, its id and stars
  // are given as 0.
  auto core = leafRootItem_ ? leafRootItem_->soulCoreInfo() : nullptr;
  leafDetail_->UpdateInfo(leaf, 0, true, core ? core->DataId : 0, true, core ? core->StarLv : 0);
}

void SkillBranchControl::ShowSoftWeaponOrHeavy(bool isSoft) { CenterOn(isSoft ? LeftItem : RightItem); }

void SkillBranchControl::CenterOn(Handle<SkillLeafRootItem> item) {
  auto tree = Tree();
  if (!tree || !item) return;
  // The tree is updated before it is centred on the leaf.
  tree->UpdateSkillTree();
  tree->CenterOn(*item->object, 0);
}

// Each leaf is redrawn, but only the changed one gets the activation variant, and only if active
// is set. The details follow if that leaf is in this branch and is the chosen one.
void SkillBranchControl::ChangeUpdate(int32 leaf, bool active) {
  bool isHere = false;
  for (auto& item : leafs) {
    const bool isChanged = item->DataId() == leaf;
    isHere = isHere || isChanged;
    active&& isChanged ? item->ActiveUpdateInfo(curId_) : item->UpdateInfo(curId_);
  }
  if (isHere && leaf == curId_) updateLeafDetail(curId_);
}
