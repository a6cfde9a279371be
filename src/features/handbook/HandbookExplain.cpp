/*
 * Runs a page of questions sorted into groups. A click on a group row goes to RefreshMenuSon,
 * which puts that group's questions below it and opens the first; a question row passes its data
 * to RefreshRight, which splits the answer into pages for ShowPage and Turn. Text in the input
 * field swaps the menu for a table of matching questions, whose rows open answers the same way.
 */
#include "features/handbook/HandbookExplain.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "data/data_handbook_qa.pb.h"
#include "data/data_handbook_qa_group.pb.h"
#include "engine/ui/Tweening.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreen.h"
#include "lang/Text.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

using enum UISoundID;

// ---- Rows of the menu

void HandbookExplainMenuItem::Init(Ptr<Data::HandbookQaGroup> group, Handle<HandbookExplain> panel) {
  qaGroup = group;
  explain = panel;
  con->SetText(GetUIText(group->group_name()));
  Show(selectObj, false);
  BindClick(object, On<&HandbookExplainMenuItem::ClickBtn>(this));
}
void HandbookExplainMenuItem::ClickBtn() {
  SoundManager::PlayUISound(HandBookSysMenu);
  // Empty before the first click. The old mark goes before the new one comes, so a second click on
  // the same row leaves it marked.
  if (selectItem) Show(selectItem->selectObj, false);
  selectItem = this;
  Show(selectObj, true);
  explain->RefreshMenuSon(*qaGroup, this);
}

void HandbookExplainMenuSonItem::Init(Ptr<Data::HandbookQa> question, Handle<HandbookExplain> panel) {
  question_ = question;
  explain = panel;
  con->SetText(GetUIText(question->tag_name()));
  BindClick(object, On<&HandbookExplainMenuSonItem::ClickBtn>(this));
}
void HandbookExplainMenuSonItem::ClickBtn() {
  SoundManager::PlayUISound(HandBookSysSonMenu);
  ClickBtnLogic();
}
// Serves openings without a click too. RefreshRight still plays its own sound for the change of
// page.
void HandbookExplainMenuSonItem::ClickBtnLogic() {
  if (selectItem) selectItem->Mark(false);
  selectItem = this;
  Mark(true);
  explain->RefreshRight(*question_);
}
void HandbookExplainMenuSonItem::Mark(bool isSelected) {
  con->color = isSelected ? Color{1, 237 / 255.0f, 151 / 255.0f, 1} : Color::white;
  bg->spriteName = isSelected ? "Img_ShuoMing_BG_1" : "Img_ShuoMing_BG_2";
}

// ---- The menu

void HandbookExplain::Fields(FieldList& f) {
  f("closeBtn", closeBtn)("menuItem", menuItem)("menuSonItem", menuSonItem)("iTable", iTable);
  f("iTableSearch", iTableSearch)("iScrollView", iScrollView)("title", title)("descriptionLb", descriptionLb);
  f("descriptionSp", descriptionSp)("leftBtn", leftBtn)("rightBtn", rightBtn)("rightInfoPanel", rightInfoPanel);
  f("iInput", iInput);
}

void HandbookExplain::RefreshPanel(Handle<SceneObject> clicked) {
  if (clicked) SoundManager::PlayUISound(HandBookCanBtn);
  hs->SetActiveHomePanel(false);
  Show(this, true);
  // Bindings and rows are made at the first opening only; later ones find the menu as it was left.
  if (std::exchange(isBuilt_, true)) return;
  BindClick(closeBtn, On<&HandbookExplain::BackHomeClick>(this));
  BindClick(leftBtn, On<&HandbookExplain::ShowLast>(this));
  BindClick(rightBtn, On<&HandbookExplain::ShowNext>(this));
  BindClick(iInput, {this, [] { SoundManager::PlayUISound(HandBookSysOpenSearch); }});
  iInput->onChange.Add(On<&HandbookExplain::InputOnChange>(this));
  Show(iTableSearch, false);
  RefreshMenu();
}

void HandbookExplain::RefreshMenu() {
  for (auto group : HandbookDataMgr::Instance()->handbookQaGroupsActive) {
    auto row = AddChild(iTable->object, menuItem);
    row->Init(group, this);
    explainMenuItems.push_back(row);
  }
  Show(menuItem, false);
  Show(menuSonItem, false);
  iTable->Reposition();
  if (!explainMenuItems.empty()) explainMenuItems[0]->ClickBtn();
  StartRoutine(ScrollTo(0));
}

// Waits a frame so that rows just added or moved have their places before the view scrolls. A
// share of 0 is the top, 1 the bottom.
Routine HandbookExplain::ScrollTo(float share) {
  AWAIT(NextFrame());
  iScrollView->ResetPosition();
  iScrollView->SetDragAmount(0, share);
}

void HandbookExplain::RefreshMenuSon(const Data::HandbookQaGroup& group, Handle<HandbookExplainMenuItem> groupRow) {
  const auto questions = HandbookDataMgr::Instance()->GetActiveMenuSon(group.id());
  while (explainMenuSonItems.size() < questions.size())
    explainMenuSonItems.push_back(AddChild(iTable->object, menuSonItem));
  // The question rows go to the end first, so that none stands above the group row when its index
  // is read. With A, A1, A2, B, C and a click on B, the order becomes A, B, C, A1, A2; below is 2,
  // and the reused rows land at 2 and 3, before C.
  for (auto& row : explainMenuSonItems) row->object->SetAsLastSibling();
  const size_t below = groupRow->object->SiblingIndex() + 1;
  for (size_t i = 0; i < explainMenuSonItems.size(); i++) {
    auto& row = explainMenuSonItems[i];
    Show(row, i < questions.size());
    if (i >= questions.size()) continue;
    row->object->SetSiblingIndex(below + i);
    row->Init(questions[i], this);
  }
  if (!questions.empty()) explainMenuSonItems[0]->ClickBtnLogic();
  iTable->Reposition();

  // Keeps about two groups in view above the open one. With 10 rows and index 4 the share is 2 / 4
  // = 0.5; index 1 gives a negative share, which becomes 0. Below 7 rows it stays at the top,
  // which also keeps the divisor at 1 or more.
  const size_t shown = iTable->GetChildList().size();
  const auto index = std::ranges::find(explainMenuItems, groupRow) - explainMenuItems.begin();
  StartRoutine(
      ScrollTo(shown >= 7 ? std::max(static_cast<float>(index - 2) / static_cast<float>(shown - 6), 0.0f) : 0));
}

// Follows a search that was cleared. The first row is hidden if the open group has no questions;
// then the last answer stays.
void HandbookExplain::SelectFirst() {
  if (!explainMenuSonItems.empty() && explainMenuSonItems[0]->object->ActiveSelf())
    explainMenuSonItems[0]->ClickBtnLogic();
}

void HandbookExplain::InputOnChange() {
  const std::string search = iInput->Value();
  Show(iTable, search.empty());
  Show(iTableSearch, !search.empty());
  // Old results must be gone at once, or Reposition would still lay them out among the new ones.
  TransformExtension::DestroyImmediateAllChild(iTableSearch->object);
  if (search.empty()) return SelectFirst();
  for (auto question : HandbookDataMgr::Instance()->GetSearchResult(search))
    AddChild(iTableSearch->object, menuSonItem)->Init(question, this);
  iTableSearch->Reposition();
  StartRoutine(ScrollTo(0));
}

// ---- The answer

void HandbookExplain::RefreshRight(const Data::HandbookQa& question) {
  showIndex = 0;
  descs = Split(question.desc(), ',');
  pics = Split(question.pic_res(), ',');
  // The nth text belongs to the nth picture, so one showIndex has to fit both lists.
  if (descs.size() != pics.size())
    return Console::Error("handbook_qa.xlsx: pictures and texts don't correspond: " + std::to_string(question.id()));
  title->SetText(GetUIText(question.tag_name()));
  ShowPage();
  RefreshLRBtn();
}

void HandbookExplain::ShowPage() {
  descriptionLb->SetText(GetUIText(descs.at(showIndex)));
  CommonUtil::PictureSwitch(descriptionSp, pics.at(showIndex));
}

void HandbookExplain::RefreshLRBtn() {
  SoundManager::PlayUISound(HandBookSysChangeTab);
  // Adding 1 on the left, instead of taking 1 from the size, keeps an empty list from wrapping
  // round.
  Show(rightBtn, showIndex + 1 < descs.size());
  Show(leftBtn, showIndex > 0);
}

// The old page leaves on one side, the new one comes from the other.
void HandbookExplain::Turn(int32 by) {
  constexpr float kLeft = -616, kRight = 1037, kPlace = 212, kSeconds = 0.2f;
  // For -1 the cast wraps and the sum wraps back, so 2 becomes 1. The hidden buttons of
  // RefreshLRBtn are what keeps the index within the pages.
  showIndex += static_cast<size_t>(by);
  auto arrive = [this, by] {
    ShowPage();
    TransformExtension::SetLocalX(rightInfoPanel, by > 0 ? kRight : kLeft);
    Tweening::MoveLocalX(rightInfoPanel, kPlace, kSeconds);
  };
  Tweening::MoveLocalX(rightInfoPanel, by > 0 ? kLeft : kRight, kSeconds)->OnComplete(Action<>(this, arrive));
  RefreshLRBtn();
}

void HandbookExplain::BackHomeClick() {
  SoundManager::PlayUISound(BtnBack);
  hs->SetActiveHomePanel(true);
  Show(this, false);
}
