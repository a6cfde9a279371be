/*
 * Shows the role's talent trees on two pages: a home page with a card for each tree, and behind a
 * card the grid of that tree's talents. The cards, the grid's cells, the tree opened last and the
 * selected talent are kept in TopTreeDataMgr, so that both pages work on the same state. Clicks
 * that choose a tree or reset the talents only send a request; the display changes later, when
 * RefreshCheckTopTree, UpgradeTopTree or RefreshTopTreeHome is called. A side list of what the
 * talents bring slides in and out, and is rebuilt only when it opens or while it is out.
 */
#include "features/skills/talents/TopTreePanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_top_available.pb.h"
#include "data/data_top_available_tree.pb.h"
#include "data/data_top_available_upgrade.pb.h"
#include "features/skills/SkillLinkControl.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "net/NetDataMgr.h"
#include "net/send/TopTree.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

constexpr const char* kPictures = "Prefab/Atlas/$TopTree/";
// Ends in the middle of a file name: SetLook adds "active" and "_eff.prefab" to get
// UI_Talenttree_active_eff.prefab.
constexpr const char* kEffects = "arts/effect/$2d_prefeb/$Common/UI_Talenttree_";
// Colour tags for the progress labels: bright for what is reached, pale for what is not.
constexpr const char* kBright = "[F9EDB9]";
constexpr const char* kPale = "[D19C6A]";

Ptr<TopTreeDataMgr> Talents() { return TopTreeDataMgr::Instance(); }
// The range test comes before the index, so a tree id outside 1 to 4 gives no red point instead of
// reading past the array. Tree 3 reads marks[2].
bool HasRedPoint(int32 tree) {
  auto points = RedPointManager::Instance();
  const bool marks[] = {points->TalentTree_1, points->TalentTree_2, points->TalentTree_3, points->TalentTree_4};
  return tree >= 1 && tree <= 4 && marks[tree - 1];
}

}  // namespace

// ---- Cards

void HomeTopTreeItem::Fields(FieldList& f) {
  f("icon", icon)("title", title)("progressMax", progressMax)("progressCur", progressCur)("checkBtn", checkBtn);
  f("uiGrid", uiGrid)("talentItems", talentItems)("lockLb", lockLb)("bg", bg)("redPoint", redPoint);
  f("checkObj", checkObj);
}

// Fills the card, and is called again on the same card after an upgrade. It sets isLockTree_,
// which SetCheck, CancelCheck and the click handlers read, so it has to run before them.
void HomeTopTreeItem::RefreshUI(Ptr<Data::TopAvailableTree> tree) {
  topAvailableTree_ = tree;
  icon->spriteName = tree->top_tree_icon();
  CommonUtil::PictureSwitch(title, tree->top_tree_name_sprite());
  const int32 level = Talents()->GetTopTreeAllLevel(tree->id());
  const int32 most = DataManager::Instance()->GetTopAvailableTreeMaxLevel(tree->id());
  // The two halves are coloured apart. With 40 as the most, level 0 gives a pale "0" and a pale
  // "/40", level 12 a bright "12" and a pale "/40", and level 40 makes both bright.
  progressMax->SetText((level < most ? kPale : kBright) + ("/" + std::to_string(most)));
  progressCur->SetText((level > 0 ? kBright : kPale) + std::to_string(level));
  ShowTalents();

  // The tree opens at the very level it asks for: with an unlock level of 20, a role at 19 finds
  // it locked and one at 20 does not.
  isLockTree_ = Store()->RoleBaseInfo->top_level() < tree->unlock_level();
  for (auto& part : {progressMax->object, progressCur->object, title->object, icon->object, uiGrid})
    Show(part, !isLockTree_);
  Show(checkBtn, !isLockTree_ && tree->id() != Talents()->CheckTopTree());
  Show(lockLb, isLockTree_);
  if (isLockTree_) lockLb->SetText(GetUIText("uiToptree_TipUnLockTopLevel", {std::to_string(tree->unlock_level())}));
  BindClick(checkBtn, On<&HomeTopTreeItem::CheckClick>(this));
  BindClick(object, On<&HomeTopTreeItem::OpenTopTreeInfoPanel>(this));
  Show(redPoint, HasRedPoint(tree->id()));
}

void HomeTopTreeItem::ShowTalents() {
  const auto talents = DataManager::Instance()->GetTopAvailableByShowHome(topAvailableTree_->id());
  // The slots are fixed in the card while the talents come from the tables. When the counts
  // differ, all slots stay as they were, since the loop below uses one index for both.
  if (talents.size() != talentItems.size())
    return Console::Error("The card of talent tree " + std::to_string(topAvailableTree_->id()) + " shows " +
                          std::to_string(talentItems.size()) + " talents instead of " + std::to_string(talents.size()));
  for (size_t i = 0; i < talents.size(); i++)
    talentItems[i]->RefreshUI(talents[i]->icon(), Talents()->GetTopTalentLevel(talents[i]->id()) < 1,
                              TalentFrame(*talents[i]));
}

// Gives the card the look of the chosen tree. A locked tree gets the mark too, but keeps the
// closed look and has neither burst nor sound.
void HomeTopTreeItem::SetCheck(bool refreshCheckEffect) {
  Show(checkObj, true);
  Show(checkBtn, false);
  if (isLockTree_) return SetLook("Img_Skill_TFS_JiHuo_BG_3", "close");
  SetLook("Img_Skill_TFS_JiHuo_BG_1", "active");
  icon->color = Color::white;
  if (!refreshCheckEffect) return;
  // The burst is loaded in the background. If CancelCheck has hidden checkObj by the time it
  // arrives, it is removed without delay; otherwise it stays for 3 seconds.
  auto play = [this](Handle<SceneObject> effect) {
    Destroy(effect, checkObj->ActiveSelf() ? 3 : 0);  // another one may have been chosen before it came
  };
  // Each tree has its own burst, named by its id: tree 2 loads
  // UI_Talenttree_activation_2_eff.prefab.
  AttachAsset(kEffects + ("activation_" + std::to_string(topAvailableTree_->id())) + "_eff.prefab", object,
              {this, play});
  SoundManager::PlayUISound(UISoundID::ActiveTopTree);
}

// The opposite of SetCheck. The choose button comes back only on an unlocked tree, and only there
// is the icon dimmed, as RefreshUI hides the icon of a locked one.
void HomeTopTreeItem::CancelCheck() {
  Show(checkObj, false);
  Show(checkBtn, !isLockTree_);
  SetLook("Img_Skill_TFS_JiHuo_BG_3", "close");
  if (!isLockTree_) icon->color = {0.6f, 0.6f, 0.6f, 1};
}

void HomeTopTreeItem::SetLook(const char* background, const char* effect) {
  CommonUtil::LoadSprite(kPictures + std::string(background), bg, {this, [this] {
                                                                     if (isLockTree_) bg->color = {0.6f, 0.6f, 0.6f, 1};
                                                                   }});
  const std::string path = kEffects + std::string(effect) + "_eff.prefab";
  // Notes the wanted effect at once, before it is loaded. A second call for the same effect ends
  // here, whether the first has been shown or is still loading.
  if (std::exchange(look_, path) == path) return;
  auto place = [this, self = Handle<HomeTopTreeItem>(this), path](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto copyFrom = loaded.As<SceneObject>();
    // The order matters: self tells whether the card still exists, and look_ may be read only
    // after that. If "close" is followed by "active" before it has loaded, look_ no longer matches
    // and the late "close" is dropped, so one effect at most hangs on the card.
    if (!copyFrom || !self || look_ != path) return;
    // The former effect stays until its successor is there, so the card is not bare during the
    // load.
    Destroy(effect_);
    effect_ = copyFrom->Copy(object);
    effect_->SetActive(true);
  };
  ResourceManager::Instance()->LoadResource(path, ResLoadDelegate(place));
}

void HomeTopTreeItem::OpenTopTreeInfoPanel() {
  if (isLockTree_) {
    Tip("uiLock");
    return SoundManager::PlayUISound(UISoundID::ClickLockTopTree);
  }
  Click();
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>())
    screen->control->topTreePanel->OpenTopTreeInfo(topAvailableTree_);
}
// Changes nothing on the card itself. SetCheck and CancelCheck do that once RefreshCheckTopTree
// runs with the new choice.
void HomeTopTreeItem::CheckClick() {
  if (isLockTree_) return Tip("uiLock");
  if (Talents()->CheckTopTree() != topAvailableTree_->id())
    CClientSendMessage::SendSetCheckTopTreeReq(topAvailableTree_->id());
}

// ---- All trees

void TopTreePanel::Fields(FieldList& f) {
  f("homeTopTreeItem", homeTopTreeItem)("homeTopTreeGrid", homeTopTreeGrid)("home", home)("topTreeInfo", topTreeInfo);
  f("talentItem", talentItem)("talentGrid", talentGrid)("talentNumTip", talentNumTip)("talentDetail", talentDetail);
  f("darkTip", darkTip)("lightTip", lightTip)("Bg", Bg)("setToptreeBtn", setToptreeBtn)("openAttBtn", openAttBtn);
  f("attItem", attItem)("attTable", attTable)("ShowAttTrf", ShowAttTrf)("talentNum", talentNum)("btnHelp", btnHelp);
  f("resetBtn", resetBtn);
}

// Builds all cards anew. The list is emptied before the old cards are destroyed, so that no handle
// to them is left in it.
void TopTreePanel::RefreshUI() {
  auto& cards = Talents()->HomeTopTreeItems;
  cards.clear();
  TransformExtension::DestroyAllChild(homeTopTreeGrid->object);
  for (auto& tree : DataManager::Instance()->GetTopAvailableTreeAll()) {
    auto card = AddChild(homeTopTreeGrid->object, homeTopTreeItem);
    card->RefreshUI(tree);
    cards.push_back(card);
  }
  Show(homeTopTreeItem, false);
  homeTopTreeGrid->RepositionLater();
  // Has to follow the loop, because RefreshCheckTopTree walks the list filled there. The text "0"
  // asks for the marks alone, without the burst and sound that "1" brings.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::CheckTopTreeChange, 0, "0");
  BindClick(openAttBtn, On<&TopTreePanel::BtnOpenAtt>(this));
  BindClick(resetBtn, On<&CClientSendMessage::SendResetTopTreeReq>());
  BindClick(btnHelp, On<&TopTreePanel::BtnHelpClick>(this));
}

// Exactly the card whose id equals the chosen tree is marked and the others are cleared. A message
// without text counts as "0".
void TopTreePanel::RefreshCheckTopTree(const Message<UIMsg>& message) {
  const auto text = message.data.As<std::string>();
  for (auto& card : Talents()->HomeTopTreeItems) {
    if (!card) continue;
    if (card->TopAvailableTree()->id() == Talents()->CheckTopTree())
      card->SetCheck(text && *text == "1");
    else
      card->CancelCheck();
  }
  // While the list is in, nothing is lost by skipping it, as BtnOpenAtt rebuilds it before it
  // slides out.
  if (stateShow_) RefreshAttShow();
}

// Refreshes both pages in place after a talent has risen. The tree page counts only while it is
// visible, because OpenTopTreeInfo keeps its value after closing.
void TopTreePanel::UpgradeTopTree() {
  if (topTreeInfo->ActiveSelf()) RefreshTopTreeUI(Talents()->OpenTopTreeInfo, true);
  for (auto& card : Talents()->HomeTopTreeItems)  // the points are gone for the others, too
    if (card) card->RefreshUI(card->TopAvailableTree());
}

// ---- One tree

void TopTreePanel::OpenTopTreeInfo(Ptr<Data::TopAvailableTree> tree) {
  // Kept for UpgradeTopTree, which redraws this tree without being told which one it is.
  Talents()->OpenTopTreeInfo = tree;
  RefreshTopTreeUI(tree, false);
  TittleBar::ShowTittleNew(true, On<&TopTreePanel::CloseTopTreeInfo>(this), GetUIText(tree->top_tree_name()), 1000, 3,
                           false, {TittleConType::gem, TittleConType::coin, TittleConType::talentNum});
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) Show(screen->control->LeftArea, false);
  Show(home, false);
  Show(topTreeInfo, true);
  // Listens only while the page is open. CloseTopTreeInfo has to remove the same handler, or each
  // opening would leave one more behind.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::CheckTopTreeChange,
                                        On<&TopTreePanel::RefreshTopTreeInfoByCheckTree>(this));
}

// Bound to the title bar's back button; undoes what OpenTopTreeInfo has shown, hidden and
// registered.
void TopTreePanel::CloseTopTreeInfo() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) Show(screen->control->LeftArea, true);
  Show(home, true);
  Show(topTreeInfo, false);
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::CheckTopTreeChange,
                                           On<&TopTreePanel::RefreshTopTreeInfoByCheckTree>(this));
}

// Needs openTopAvailableTree_, which RefreshTopTreeUI sets just before calling this for a newly
// opened tree.
void TopTreePanel::ShowTips() {
  const bool isChosen = openTopAvailableTree_->id() == Talents()->CheckTopTree();
  Show(darkTip, !isChosen);
  Show(lightTip, isChosen);
  Show(setToptreeBtn, !isChosen);
}

// Draws a tree in one of two ways. Without upgreade the tree is new: background, tips and all
// cells are made again. With it, the cells stay and only their contents, the points spent and the
// selection are refreshed.
void TopTreePanel::RefreshTopTreeUI(Ptr<Data::TopAvailableTree> tree, bool upgreade) {
  talentNumTip->SetText(GetUIText("uiToptree_lbUseTalentNum",
                                  {"[f7e5be]" + std::to_string(Talents()->GetTalentNumDepleteByTreeID(tree->id()))}));
  auto& cells = Talents()->TalentItems;
  if (!upgreade) {
    openTopAvailableTree_ = tree;
    ShowTips();
    CommonUtil::LoadSprite(kPictures + tree->top_tree_bg(), Bg, {Bg, [bg = Bg] { bg->color = {1, 1, 1, 0.02f}; }});
    TransformExtension::DestroyImmediateAllChild(talentGrid->object);  // the grid counts them
    // Makes 16 copies, row by row, so that cells[row][column] stands for the same place as the
    // talents' positions below.
    for (auto& row : cells)
      for (auto& cell : row) cell = AddChild(talentGrid->object, talentItem);
    BindClick(setToptreeBtn, On<&TopTreePanel::CheckClick>(this));
  }
  // Rows and columns have to stay below 4, the size of cells. A place may be null, and is still
  // passed to its cell so that the cell can show itself as empty.
  const auto talents = DataManager::Instance()->GetTopAvailablePosByTreeid(tree->id());
  Handle<TalentItem> selected;
  for (size_t row = 0; row < talents.size(); row++)
    for (size_t column = 0; column < talents[row].size(); column++) {
      auto talent = talents[row][column];
      cells[row][column]->RefershUI(talent, static_cast<int32>(row), static_cast<int32>(column));
      // The first talent on display, in reading order, is selected when a tree is opened.
      if (!selected && talent && talent->is_display()) selected = cells[row][column];
    }
  // After an upgrade the player stays on the talent just raised. The handle is still good because
  // the cells were not rebuilt; for a newly opened tree it would belong to the former grid and is
  // ignored.
  if (upgreade && Talents()->CheckTalentItem) selected = Talents()->CheckTalentItem;
  Show(talentItem, false);
  talentGrid->Reposition();
  if (selected) selected->Select();
  if (stateShow_) RefreshAttShow();
}

// Another tree has been chosen while this page is open. The current cell is selected again, so the
// page stays on the same talent.
void TopTreePanel::RefreshTopTreeInfoByCheckTree() {
  ShowTips();
  if (auto cell = Talents()->CheckTalentItem) cell->Select();
}

void TopTreePanel::CheckClick() {
  Click();
  if (openTopAvailableTree_ && openTopAvailableTree_->id() != Talents()->CheckTopTree())
    CClientSendMessage::SendSetCheckTopTreeReq(openTopAvailableTree_->id());
}

// ---- All that talents bring

void TopTreePanel::BtnOpenAtt() {
  constexpr float kIn = -37, kOut = -278;
  // Filled before it slides out and before stateShow_ turns, since the other callers leave the
  // list alone while it is in.
  if (!stateShow_) RefreshAttShow();
  stateShow_ = !stateShow_;
  openAttBtn->Get<Sprite>()->flip = stateShow_ ? Flip::Horizontal : Flip::None;
  SoundManager::PlayUISound(stateShow_ ? UISoundID::ShowTopTreeAtt : UISoundID::DisTopTreeAtt);
  // Starts from the present position, so y and z stay and only x moves, between -37 and -278.
  Vector3 to = ShowAttTrf->localPosition;
  to.x = stateShow_ ? kOut : kIn;
  PositionTween::Begin(ShowAttTrf, 1, to);
}

// Counts the points of the chosen tree, not of the tree that happens to be open.
void TopTreePanel::RefreshAttShow() {
  SetTxt(talentNum, Talents()->GetTalentNumDepleteByTreeID(Talents()->CheckTopTree()));
  TransformExtension::DestroyImmediateAllChild(attTable->object);
  EntryMap entries;
  // Only the first map is wanted here. Entries come merged by kind, so two talents that bring the
  // same kind share a line with their sum.
  Talents()->GetTopTreeEntry(&entries, nullptr);
  for (auto& [id, entry] : entries)
    if (auto row = DataManager::Instance()->GetTopAvailableUpgradeByEntryid(std::to_string(id)))
      AddChild(attTable->object, attItem)->SetText(GetUIText(row->entry_desc(), {std::to_string(entry->val())}));
  Show(attItem, false);
  attTable->Reposition();
}

void TopTreePanel::BtnHelpClick() {
  Click();
  GameUIRoots::ShowHelperDialog("18");
}
