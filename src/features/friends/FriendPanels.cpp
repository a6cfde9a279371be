/*
 * Runs the pages for applications and for finding players to ask. The SocialFriendPanel they share
 * remembers the selected page, and choosing another hides the old one first. Buttons send
 * requests, and the lists change only when a bus message reports the outcome. The second page
 * keeps recommended and found players in separate grids. Recommendations come in one batch that is
 * leafed through locally, and a new batch is requested when removals have used it up.
 */
#include "features/friends/FriendPanels.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/common/Widgets.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/SocialFriendPanel.h"
#include "net/NetDataMgr.h"
#include "net/send/Social.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;
using Bus = MessageDispatcher<UIMsg>;
using Page = FriendAddPanel;

static Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }

// ---- What both pages have

void FriendPanel::Fields(FieldList& f) {
  // The grid is optional because the page for asking players has two grids of its own.
  f("btnPage", btnPage)("spSelect", spSelect)("gridItemList", gridItemList, Optional)("itemTemplate", itemTemplate);
  f("goPanel", goPanel);
}
void FriendPanel::Init(Handle<SocialFriendPanel> friendSocialPanel) {
  friendPanel = friendSocialPanel;
  BindClick(btnPage, On<&FriendPanel::OnClickBtnPage>(this));
}
void FriendPanel::OnClickBtnPage(Handle<SceneObject> go) {
  // Set even when the page is already selected, so that clicking the active tab can't leave its
  // toggle off.
  if (auto toggle = btnPage->Get<Toggle>()) toggle->SetValue(true);
  if (friendPanel->selectPanel.Get() == this) return;
  // Without a clicked object the page is opened silently.
  if (go) SoundManager::PlayUISound(AddFriends);
  if (friendPanel->selectPanel) friendPanel->selectPanel->SetSelect(false);
  friendPanel->selectPanel = this;
  SetSelect(true);
}
void FriendPanel::SetSelect(bool isSelected) {
  Show(spSelect, isSelected);
  Show(goPanel, isSelected);
}

// ---- Applications

void FriendApplyPanel::Fields(FieldList& f) {
  FriendPanel::Fields(f);
  f("btnDisagreeAll", btnDisagreeAll)("btnAgreeAll", btnAgreeAll)("spRedpoint", spRedpoint);
}
void FriendApplyPanel::Init(Handle<SocialFriendPanel> friendSocialPanel) {
  for (auto event : {UIMsg::Friend_ApplyList_Add, UIMsg::Friend_ApplyList_Reduce})
    Bus::AddListener(event, On<&FriendApplyPanel::UpdateFriendApplyItemList>(this));
  FriendPanel::Init(friendSocialPanel);
  // The listeners only report later changes, so the present applications are drawn here.
  UpdateFriendApplyItemList();
  BindClick(btnDisagreeAll, On<&FriendApplyPanel::OnClickBtnDisagreeAll>(this));
  BindClick(btnAgreeAll, On<&FriendApplyPanel::OnClickBtnAgreeAll>(this));
}

// Rows are reused and never destroyed. If five applications shrink to three, rows 3 and 4 are
// hidden and wait for the next growth.
void FriendApplyPanel::UpdateFriendApplyItemList() {
  auto& applicants = Friends()->FriendApplyList;
  for (size_t i = 0; i < applicants.size(); i++) {
    // The index passes the number of rows by one at most, so a single new row is always enough.
    if (i == friendApplyItemList.size()) friendApplyItemList.push_back(AddChild(gridItemList->object, itemTemplate));
    Show(friendApplyItemList[i], true);
    friendApplyItemList[i]->InitFriendApplyInfo(applicants[i], static_cast<int32>(i));
  }
  for (size_t i = applicants.size(); i < friendApplyItemList.size(); i++) Show(friendApplyItemList[i], false);
  for (auto& button : {btnDisagreeAll, btnAgreeAll}) Show(button, !applicants.empty());
  gridItemList->Reposition();
}

// Hidden rows still hold the applicant they last showed, so only active ones may be counted.
// Otherwise roles already dealt with would be sent again.
std::vector<uint64> FriendApplyPanel::ShownApplicants() const {
  std::vector<uint64> roles;
  for (auto& row : friendApplyItemList)
    if (row->object->ActiveSelf()) roles.push_back(row->friendApplyInfo->roleId);
  return roles;
}
void FriendApplyPanel::OnClickBtnAgreeAll() {  // as many as there is room for
  if (HasRoomOrTells()) CClientSendMessage::SendFriendAgreeAllReq(ShownApplicants());
}
void FriendApplyPanel::OnClickBtnDisagreeAll() {
  const auto roles = ShownApplicants();
  if (roles.empty()) return Tip("UISocialScreen_NoFriendApply");
  CClientSendMessage::SendFriendDisagreeReq(roles);
}

// ---- Players to ask

void Page::Fields(FieldList& f) {
  FriendPanel::Fields(f);
  f("inputField", inputField)("btnSearch", btnSearch)("btnCancelSearch", btnCancelSearch);
  f("gridRecommenList", gridRecommenList)("gridSearchList", gridSearchList)("btnRefresh", btnRefresh);
  f("btnApplyAll", btnApplyAll)("goNoResultTip", goNoResultTip);
}
void Page::Init(Handle<SocialFriendPanel> friendSocialPanel) {
  FriendPanel::Init(friendSocialPanel);
  BindClick(btnSearch, On<&Page::OnClickBtnSearch>(this));
  BindClick(btnCancelSearch, On<&Page::OnClickBtnCancelSearch>(this));
  BindClick(btnRefresh, On<&Page::OnClickBtnRefresh>(this));
  BindClick(btnApplyAll, On<&Page::OnClickBtnApplyAll>(this));
  Bus::AddListener(UIMsg::Friend_Search, On<&Page::HandleSearch>(this));
  Bus::AddListener(UIMsg::Friend_AddList_Add, On<&Page::HandleAddListAdd>(this));
  Bus::AddListener(UIMsg::Friend_AddList_Reduce, On<&Page::HandleAddListReduce>(this));
  Bus::AddListener(UIMsg::Friend_RecommendList_LoadSuccess, On<&Page::HandleRecommendList>(this));
  // Asked for last, when the listener for the answer is in place.
  AskForPlayers();
}
void Page::AskForPlayers() {
  Show(gridRecommenList, false);  // nobody has said yet that it is empty
  CClientSendMessage::SendFriendRecommendListGetReq();
}

// The index is kept outside the lambda so that it counts on from row to row, telling each its
// place from 0.
Page::Rows Page::Fill(Handle<Grid> grid, const FriendCacheInfos& players) {
  int32 index = 0;
  auto fill = [&](const Shared<FriendCacheInfo>& info, Handle<PlayerInfoItem> row) {
    row->InitFriendAddInfo(info, index++);
  };
  return CommonUtil::InitGridList(players, grid, itemTemplate, fill, true);
}

void Page::HandleRecommendList(Msg message) {
  FriendCacheInfos strangers;
  for (auto& info : *message.data.As<FriendCacheInfos>())
    if (!Friends()->IsInFriendDic(info->roleId)) strangers.push_back(info);
  // The cancel button is visible exactly while search results are open. Recommendations that
  // arrive meanwhile are filled in but stay hidden.
  Show(gridRecommenList, !btnCancelSearch->ActiveSelf());
  recommendItemList = Fill(gridRecommenList, strangers);
  ShowNextPage();
}
// Shows the next four rows and starts over after the last page. Ten rows make (10 + 3) / 4 = 3
// pages, so counts 0, 1, 2, 3 start at rows 0, 4, 8 and 0 again, and the third page has only two
// rows.
void Page::ShowNextPage() {
  constexpr size_t kRows = 4;
  const size_t page = count++, rows = recommendItemList.size(), pages = (rows + kRows - 1) / kRows;
  // This also keeps the modulo below from dividing by zero pages.
  if (rows == 0) return;  // whoever has asked all reads so
  const size_t first = page % pages * kRows;
  for (size_t i = 0; i < rows; i++) Show(recommendItemList[i], i >= first && i < first + kRows);
  gridRecommenList->Reposition();
}
// Leafs through the batch at hand without asking the server. The search is ended first, since it
// hides the grid being turned.
void Page::OnClickBtnRefresh() {
  SoundManager::PlayUISound(BtnNormalClick);
  EndSearch();
  ShowNextPage();
}

void Page::OnClickBtnSearch() {
  const std::string name = inputField->Value();
  SoundManager::PlayUISound(name.empty() ? NoClick : BtnNormalClick);
  if (name.empty()) return Tip("UISocialScreen_SearchInputTip");
  CClientSendMessage::SendFriendSearchReq(name);
}
// When nobody is found, rows of an earlier search stay in searchItemList. Their grid is hidden, so
// neither Update nor OnClickBtnApplyAll counts them.
void Page::HandleSearch(Msg message) {
  auto& found = *message.data.As<FriendCacheInfos>();
  Show(btnCancelSearch, true);
  Show(gridRecommenList, false);
  Show(goNoResultTip, found.empty());
  Show(gridSearchList, !found.empty());
  if (found.empty()) return ScreenKeys::WriteIn(inputField->object);  // another name
  searchItemList = Fill(gridSearchList, found);
}
void Page::OnClickBtnCancelSearch() {
  SoundManager::PlayUISound(BtnBack);
  EndSearch();
}
// Changes nothing but the input when no search is open, so the refresh button can call it
// regardless.
void Page::EndSearch() {
  inputField->SetValue("");
  Show(gridRecommenList, true);
  Show(gridSearchList, false);
  Show(goNoResultTip, false);
  Show(btnCancelSearch, false);
  searchItemList.clear();
}

void Page::Update() {
  // Checks the whole hierarchy, so buttons in a hidden grid or on another page of four don't
  // count.
  auto canBeAsked = [](auto& row) { return row->btnAddFriend->ActiveInHierarchy(); };
  MarkMain(*btnApplyAll,
           std::ranges::any_of(recommendItemList, canBeAsked) || std::ranges::any_of(searchItemList, canBeAsked));
}
// Takes every found player, but of the recommended ones only those on the visible page. With ten
// recommended, four on show and one of them asked before, three ids are sent.
void Page::OnClickBtnApplyAll() {
  const bool isSearch = gridSearchList->object->ActiveSelf();
  std::vector<uint64> roles;
  for (auto& row : isSearch ? searchItemList : recommendItemList)
    if ((isSearch || row->object->ActiveInHierarchy()) && !Friends()->GetFromFriendAddList(row->friendAddInfo->roleId))
      roles.push_back(row->friendAddInfo->roleId);
  if (roles.empty()) return Tip("UISocialScreen_NoFriendAdd");
  CClientSendMessage::SendFriendApplyAllReq(roles);
}

static auto RowOf(std::vector<Handle<PlayerInfoItem>>& rows, uint64 role) {
  return std::ranges::find_if(rows, [&](auto& row) { return row->friendAddInfo->roleId == role; });
}
// Marks whom one has asked, and whom one can ask again after a refusal.
void Page::HandleAddListAdd() {
  // A player may be both recommended and found, so both lists are refreshed.
  for (auto* rows : {&recommendItemList, &searchItemList})
    for (auto& row : *rows) row->RefreshFriendAddInfo();
}
// Whoever has become a friend, or has been blocked, leaves the lists of those who could be asked.
void Page::HandleAddListReduce(Msg message) {
  // The rows come by reference, as the erase must reach the member list itself. A list without
  // this role is left as it is.
  auto leave = [role = message.data.Or(uint64())](Rows& rows, Handle<Grid> grid) {
    auto row = RowOf(rows, role);
    if (row == rows.end()) return;
    Show(*row, false);
    Destroy((*row)->object);
    rows.erase(row);
    // Rows after the gap move up one place, and the background depends on the place: once row 1 is
    // gone, the old row 2 is redrawn as 1.
    for (size_t i = 0; i < rows.size(); i++) rows[i]->RefreshSpBg(static_cast<int32>(i));
    grid->Reposition();
  };
  leave(recommendItemList, gridRecommenList);
  leave(searchItemList, gridSearchList);
  // The row's own flag is checked, not the hierarchy, because a search may be hiding the whole
  // grid. The page turns only when its last row has left. If the first four of eight leave, the
  // other four make up the single page that is shown next.
  if (std::ranges::any_of(recommendItemList, [](auto& row) { return row->object->ActiveSelf(); })) return;
  if (recommendItemList.empty()) return AskForPlayers();
  ShowNextPage();
}
