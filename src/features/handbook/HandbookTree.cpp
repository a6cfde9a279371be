/*
 * Shows the world entries of the handbook, one tree at a time, as a list with a picture and a
 * text. What to show is held in treeType and selectIndex, set by a tab or by SetTargetTreeIndex
 * and read by ShowTree, so they must be set before RefreshPanel. ShowTree fills the list and
 * clicks the chosen entry, which calls back into Refresh to draw its picture and text. An index of
 * -1 asks for the first entry.
 */
#include "features/handbook/HandbookTree.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_handbook_world.pb.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreen.h"
#include "lang/Text.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

using enum UISoundID;
using enum HandbookWorldTreeType;

static constexpr int32 kPerPage = 6;

// ---- An entry

void WorldTreeItem::Init(HandbookWorldTreeType tree, Ptr<Data::HandbookWorld> row, Handle<HandbookTree> panel) {
  BindClick(object, On<&WorldTreeItem::ClickBtn>(this));
  handbookWorld = row;
  handbookTree = panel;
  active = HandbookDataMgr::Instance()->IsHandboobWorldActive(tree, row);
  treeName->SetText(GetUIText(row->territory_name()));
  // The resource is written as "atlas,sprite"; if it doesn't split into exactly two parts, no
  // picture is loaded.
  const auto picture = Split(row->show_pic_res(), ',');
  if (picture.size() == 2) CommonUtil::LoadSprite("Prefab/Atlas/$Handbook/" + picture[0], picture[1], bg);
  Show(bg, active);
  Show(treeName, active);
  Show(lockBg, !active);
  // Items are used again for other trees, so a mark from before has to go.
  Show(select, false);
}

// A locked entry gives a tip and leaves the present choice as it was.
void WorldTreeItem::ClickBtn() {
  SoundManager::PlayUISound(active ? HandBookClickTree : HandBookClickNoTree);
  if (!active) return Tip("uiHandbook_WorldUnlockTips");
  if (worldTreeItemLast) Show(worldTreeItemLast->select, false);
  worldTreeItemLast = this;
  Show(select, true);
  handbookTree->Refresh(*handbookWorld);
}

// ---- The panel

HandbookTree::HandbookTree() : treeType(Geography) {}

void HandbookTree::Fields(FieldList& f) {
  f("treeName", treeName)("treeCon", treeCon)("treeDetailName", treeDetailName);
  f("treeDetailConName", treeDetailConName)("bg2dSp", bg2dSp)("treeGrid", treeGrid)("worldTreeItem", worldTreeItem);
  f("closeBtn", closeBtn)("detailBtn", detailBtn)("detailBtnMask", detailBtnMask)("detailPanel", detailPanel);
  f("closeDetail", closeDetail)("tabBtn", tabBtn, 3)("tabSelect", tabSelect, 3)("scrollView", scrollView);
  f("up", up)("down", down)("left", left)("right", right)("bareBtn", bareBtn);
}

void HandbookTree::SetTargetTreeIndex(HandbookWorldTreeType tree, int32 index) {
  treeType = tree;
  selectIndex = index;
}

void HandbookTree::RefreshPanel(Handle<SceneObject> clicked) {
  if (clicked) SoundManager::PlayUISound(HandBookCanBtn);
  hs->SetActiveHomePanel(false);
  Show(this, true);
  // Bind runs the first time only, and before ShowTree: it notes where the list lies, and ShowTree
  // moves it.
  if (!std::exchange(isBound_, true)) Bind();
  ShowTree();
}

void HandbookTree::Bind() {
  startPos = scrollView->object->localPosition;
  clipOffset = scrollView->GetPanel()->clipOffset;
  BindClick(bareBtn, On<&HandbookTree::HideOrShowUI>(this));
  BindClick(closeBtn, On<&HandbookTree::BackHomeClick>(this));
  BindClick(detailBtn, On<&HandbookTree::ShowDetailPanelClick>(this));
  BindClick(detailBtnMask, On<&HandbookTree::ShowDetailPanelClick>(this));
  BindClick(closeDetail, On<&HandbookTree::CloseDetailPanelClick>(this));
  for (size_t i = 0; i < tabBtn.size(); i++) BindClick(tabBtn[i], {this, [this, i] { ChangeTabClick(i); }});
  Show(detailPanel, false);
  for (auto& tween : {up, down, left, right}) tween->SetEnabled(false);
}

void HandbookTree::ShowTree() {
  // The trees are numbered from 1 and the tabs from 0; ChangeTabClick adds the 1 back.
  ShowOnly(tabSelect, static_cast<int32>(treeType) - 1);
  const auto rows = HandbookDataMgr::Instance()->GetHandbookWorldList(treeType);
  if (selectIndex < 0) selectIndex = 0;  // unlocked ones come first
  RefreshTreeList(rows);
  // Has to follow RefreshTreeList, which resets the scroll position and may set selectIndex to 0.
  SetScrollViewPanelPos();
}

void HandbookTree::RefreshTreeList(const Rows<Data::HandbookWorld>& rows) {
  while (worldTreeItems.size() < rows.size()) worldTreeItems.push_back(AddChild(treeGrid->object, worldTreeItem));
  // The list of items grows but doesn't shrink: with 9 items and 4 rows the last 5 are hidden and
  // kept for a longer tree.
  for (size_t i = 0; i < worldTreeItems.size(); i++) {
    Show(worldTreeItems[i], i < rows.size());
    if (i < rows.size()) worldTreeItems[i]->Init(treeType, rows[i], this);
  }
  Show(worldTreeItem, false);
  treeGrid->Reposition();
  scrollView->ResetPosition();
  if (static_cast<size_t>(selectIndex) >= worldTreeItems.size()) selectIndex = 0;
  // With nothing unlocked a click would bring only the tip and leave the picture of the tree
  // before, so a page for the locked state is drawn instead.
  if (HandbookDataMgr::Instance()->GetTreeActiveCountByType(treeType) < 1) return ShowLockUI();
  worldTreeItems[static_cast<size_t>(selectIndex)]->ClickBtn();
}

void HandbookTree::Refresh(const Data::HandbookWorld& row) {
  SetPicture(row.pic_res());
  const std::string text = GetUIText(row.desc());
  std::string fitting = treeCon->FittingText(text);
  // If the label can't hold the whole text, the detail buttons appear and the text is cut; the
  // detail panel gets it in full.
  const bool goesOn = fitting != text;
  Show(detailBtn, goesOn);
  Show(detailBtnMask, goesOn);
  // In UTF-8 the bytes after the first of a character have the form 10xxxxxx. They are dropped
  // first and then the leading byte, so a character of three bytes goes as a whole and no broken
  // one stands before the dots.
  if (goesOn) {
    while (!fitting.empty() && (fitting.back() & 0xC0) == 0x80) fitting.pop_back();  // the last character, whole
    if (!fitting.empty()) fitting.pop_back();
    fitting += "...";
  }
  treeCon->SetText(fitting);
  treeName->SetText(GetUIText(row.territory_name()));
  treeDetailName->SetText(GetUIText(row.territory_name()));
  treeDetailConName->SetText(text);
}

void HandbookTree::ShowLockUI() {
  SetPicture(treeType == Biography ? "Img_World_3" : treeType == WorldView ? "Img_World_2" : "Img_World_1");
  treeCon->SetText("");
  treeName->SetText(GetUIText("uiHandbook_TipUnlockWorldTree"));
  Show(detailBtn, false);
  Show(detailBtnMask, false);
}

void HandbookTree::SetPicture(const std::string& name) {
  CommonUtil::LoadSprite("Prefab/UI/$HandbookScreen/$WorldTree/" + name, bg2dSp);
}

// The page with the chosen entry begins at the left edge.
void HandbookTree::SetScrollViewPanelPos() {
  // The whole-number division finds the start of the page: index 8 gives 8 / 6 * 6 = 6, so the way
  // is six cells. The view moves left by it and the clipping moves right by as much, which keeps
  // the visible window in place.
  const float way = treeGrid->cellWidth * static_cast<float>(selectIndex / kPerPage * kPerPage);
  scrollView->object->localPosition = {startPos.x - way, startPos.y, 0};
  scrollView->GetPanel()->clipOffset = {clipOffset.x + way, clipOffset.y};
}

void HandbookTree::ChangeTabClick(size_t tab) {
  treeType = HandbookWorldTreeType(tab + 1);
  selectIndex = -1;
  ShowTree();
}

void HandbookTree::ShowDetailPanelClick() {
  SoundManager::PlayUISound(HandbookTreeDetail);
  Show(detailPanel, true);
}
void HandbookTree::CloseDetailPanelClick() {
  SoundManager::PlayUISound(HandbookTreeExitDetail);
  Show(detailPanel, false);
}

// Plays the four edges forward to hide the frame and backward to show it. The state is turned over
// last, as the sound and the direction depend on the old one.
void HandbookTree::HideOrShowUI() {
  SoundManager::PlayUISound(uiShowState ? HandBookEnterFull : HandBookExitFull);
  for (auto& tween : {left, down, up, right}) tween->Play(uiShowState);
  uiShowState = !uiShowState;
}

void HandbookTree::BackHomeClick() {
  SoundManager::PlayUISound(BtnBack);
  if (!uiShowState) HideOrShowUI();  // its frame is there next time
  // Back to the first entry of the first tree, so that the next opening doesn't depend on this
  // one.
  selectIndex = -1;
  treeType = Geography;
  hs->SetActiveHomePanel(true);
  Show(this, false);
}
