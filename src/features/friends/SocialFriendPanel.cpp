/*
 * Runs the friends' page: the lists of friends, blocked players and recent chats, the chat beside
 * them and the pages for adding friends. Init fills the lists from what FriendNetInfo already
 * holds, asks the server for fresh ones and listens for messages that redraw them. A choice goes
 * from the clicked row through PlayerInfoItem::selectPlayer and Chat_Player_Select to
 * HandlePlayerSelect, which keeps it in selected_ and selectedType_ and opens the chat. These two,
 * not the row, say who is chosen, because rows are reused for other players.
 */
#include "features/friends/SocialFriendPanel.h"

#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/QevPlayerPrefs.h"
#include "core/common/Widgets.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/FriendPanels.h"
#include "features/friends/FriendScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/chat/FriendChatPanel.h"
#include "net/NetDataMgr.h"
#include "net/send/Social.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;
using Bus = MessageDispatcher<UIMsg>;
using Clicked = Action<Handle<SceneObject>>;

// Height of a row. It spaces the grids and also tells how far the black list moves down, so both
// always agree.
static constexpr float kRow = 89;

static Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }
// A friend is known better than a stranger: the server tells when he changes.
static Shared<FriendCacheInfo> AsFriend(const Shared<FriendCacheInfo>& info) {
  return Friends()->FriendDic.Or(info->roleId, info);
}
static std::string Share(size_t count, int32 most) { return std::to_string(count) + "/" + std::to_string(most); }

void SocialFriendPanel::Fields(FieldList& f) {
  f("btnFriend", btnFriend)("spRedPoint", spRedPoint)("btnChat", btnChat)("friendMenuObject", friendMenuObject);
  f("goRecentChatMenu", goRecentChatMenu)("lbFriendList", lbFriendList)("lbBlackList", lbBlackList);
  f("lbRecentChatList", lbRecentChatList)("btnFriendList", btnFriendList)("btnFriendListTween", btnFriendListTween);
  f("spRedPoint1", spRedPoint1)("btnBlackList", btnBlackList)("btnBlackListTween", btnBlackListTween);
  f("btnRecentChat", btnRecentChat)("btnRecentChatTween", btnRecentChatTween)("spRedPoint2", spRedPoint2);
  f("gridFriendList", gridFriendList)("gridBlackList", gridBlackList)("gridRecentChat", gridRecentChat);
  f("itemTemplate", itemTemplate)("friendChatPanel", friendChatPanel)("btnOpenFriendAdd", btnOpenFriendAdd);
  f("spRedPoint3", spRedPoint3)("btnCloseFriendAdd", btnCloseFriendAdd)("friendAddPanelObject", friendAddPanelObject);
  f("effPos", effPos, Optional)("friendAddPanel", friendAddPanel)("friendApplyPanel", friendApplyPanel);
}

void SocialFriendPanel::Init() {
  // The places of the black list with no friends above it. They must be saved before the first
  // UpdateFriendItemList, which moves both objects, so Init mustn't run a second time.
  initBtnPos = btnBlackList->localPosition;
  initGridPos = gridBlackList->object->localPosition;
  mark_ = object->GetOrAdd<SelectionMark>();
  BindClick(btnFriend, Clicked(this, [this](auto) { ChooseMenu(true); }));
  BindClick(btnChat, Clicked(this, [this](auto) { ChooseMenu(false); }));
  BindClick(btnFriendList, On<&SocialFriendPanel::OnClickBtnFriendList>(this));
  BindClick(btnBlackList, Clicked(this, [this](auto) { Fold(gridBlackList, btnBlackListTween); }));
  BindClick(btnRecentChat, Clicked(this, [this](auto) { Fold(gridRecentChat, btnRecentChatTween); }));
  BindClick(btnOpenFriendAdd, On<&SocialFriendPanel::OnClickBtnOpenFriendAdd>(this));
  BindClick(btnCloseFriendAdd, On<&SocialFriendPanel::OnClickBtnCloseFriendAdd>(this));
  UpdateFriendItemList();
  UpdateBlackItemList();
  btnRecentChatTween->Play(true);
  UpdateLeftMenu(false, gridRecentChat);  // until it is known
  CClientSendMessage::SendFriendListGetReq();
  CClientSendMessage::SendFriendRecentChatListGetReq();
  Friends()->AskForBlackList();

  Bus::AddListener(UIMsg::Chat_Player_Select, On<&SocialFriendPanel::HandlePlayerSelect>(this));
  for (auto event : {UIMsg::Friend_ListGet, UIMsg::Friend_List_Add, UIMsg::Friend_List_Reduce})
    Bus::AddListener(event, On<&SocialFriendPanel::UpdateFriendItemList>(this));
  Bus::AddListener(UIMsg::Friend_BlackList_Add, On<&SocialFriendPanel::UpdateBlackItemList>(this));
  Bus::AddListener(UIMsg::Friend_BlackList_Reduce, On<&SocialFriendPanel::HandleFriendBlackListReduce>(this));
  Bus::AddListener(UIMsg::Friend_RecentChatList_LoadSuccess,
                   On<&SocialFriendPanel::HandleRecentChatListLoadSuccess>(this));
  Bus::AddListener(UIMsg::Friend_RecentChatList_Add, On<&SocialFriendPanel::HandleRecentChatListAdd>(this));
  Bus::AddListener(UIMsg::Friend_Redpoint, On<&SocialFriendPanel::RefreshRedPoint>(this));

  friendAddPanel->Init(this);
  friendApplyPanel->Init(this);
  friendChatPanel->Init(nullptr);
  FriendScreen::ForgetNew();
  // Draws the red points for the first time through the listener added above. It comes after the
  // panels' Init because RefreshRedPoint uses the apply panel and the chat panel.
  Bus::SendMessage(UIMsg::Friend_Redpoint, 0);
  if (effPos) AttachAsset("arts/effect/$2d_prefeb/$Common/window_fire_eff.prefab", effPos);
  QevCOpenFriendsUI();
}

// Reports the first look at the friends, once on each device.
void SocialFriendPanel::QevCOpenFriendsUI() {
  auto prefs = QevPlayerPrefs::Instance();
  if (prefs->GetBool("AlreadyOpenFriendUI", false)) return;
  prefs->SetBool("AlreadyOpenFriendUI", true);
  QevCollectClient::OpenFriendsUI();
}

// ---- The lists

void SocialFriendPanel::Fill(Rows& rows, Handle<Grid> grid, const FriendCacheInfos& players, PlayerInfoType type) {
  auto& clicked = PlayerInfoItem::selectPlayer;  // his row may become another's
  // Rows are filled by position, so the clicked player is remembered by role before they are
  // overwritten. With A, B, C shown and B clicked, a new order A, C, B moves selectPlayer from the
  // second row to the third. 0 means that the click was in another list.
  const uint64 meant = clicked && clicked->infoType == type ? clicked->friendInfo->roleId : 0;
  for (size_t i = 0; i < players.size(); i++) {
    if (i == rows.size()) rows.push_back(AddChild(grid->object, itemTemplate));
    Show(rows[i], true);
    rows[i]->InitPlayerInfo(players[i], type);
  }
  // Surplus rows are only hidden and wait for a longer list. They keep their old record, so
  // whoever walks through the rows must expect it.
  for (size_t i = players.size(); i < rows.size(); i++) Show(rows[i], false);
  for (size_t i = 0; i < players.size(); i++)
    if (players[i]->roleId == meant) clicked = rows[i];
  // Passing the present state keeps a folded list folded, while the places are worked out again
  // for the new number of players.
  UpdateLeftMenu(grid->object->ActiveSelf(), grid);
  MarkSelected();
}
void SocialFriendPanel::UpdateFriendItemList() {
  // Goes first, because Fill ends with MarkSelected, which has to see that the choice is gone.
  UnselectUnless(PlayerInfoType::FriendInfo, &FriendNetInfo::IsInFriendDic);
  Fill(friendItemList, gridFriendList, Friends()->GetFriendInfoList(), PlayerInfoType::FriendInfo);
  lbFriendList->SetText(Share(Friends()->FriendDic.size(), Friends()->FriendMaxCount()));
  // Recent chats take over the newer record of a friend. Somebody who isn't in FriendDic, or no
  // longer is, keeps the record that his row had.
  for (auto& row : recentChatItemList) row->InitPlayerInfo(AsFriend(row->friendInfo), PlayerInfoType::RecentChatInfo);
  friendChatPanel->RefreshFriendChatPanel();
}
void SocialFriendPanel::UpdateBlackItemList() {
  UnselectUnless(PlayerInfoType::BlackListInfo, &FriendNetInfo::IsInBlackList);
  Fill(blackItemList, gridBlackList, Friends()->FriendBlackList, PlayerInfoType::BlackListInfo);
  lbBlackList->SetText(Share(Friends()->FriendBlackList.size(), Friends()->BlackListMaxCount()));
}

void SocialFriendPanel::CountRecentChats() {
  lbRecentChatList->SetText(Share(recentChatItemList.size(), Friends()->RecentChatMaxCount()));
}
void SocialFriendPanel::HandleRecentChatListLoadSuccess(Msg message) {
  auto fill = [](const Shared<FriendCacheInfo>& info, Handle<PlayerInfoItem> row) {
    // A friend's row gets the record from FriendDic instead of the one in the message, so both
    // lists share one object.
    row->InitPlayerInfo(AsFriend(info), PlayerInfoType::RecentChatInfo);
  };
  recentChatItemList =
      CommonUtil::InitGridList(*message.data.As<FriendCacheInfos>(), gridRecentChat, itemTemplate, fill, true);
  UpdateLeftMenu(true, gridRecentChat);  // there is nothing else on its page
  CountRecentChats();
}
void SocialFriendPanel::HandleRecentChatListAdd(Msg message) {
  auto& info = *message.data.As<Shared<FriendCacheInfo>>();
  auto found = std::ranges::find_if(recentChatItemList, [&](auto& row) { return row->uid == info->roleId; });
  if (found != recentChatItemList.end()) {
    // Brings the row to the front and keeps the order of the others: A, B, C becomes C, A, B when
    // C writes. The order of the objects has to change with it, since the grid is laid out by that
    // and not by this list. The number of chats stays the same, so it isn't written again.
    std::rotate(recentChatItemList.begin(), found, found + 1);
    recentChatItemList[0]->object->SetAsFirstSibling();
    return gridRecentChat->Reposition();
  }
  auto row = AddChild(gridRecentChat->object, itemTemplate);
  row->object->SetAsFirstSibling();
  row->InitPlayerInfo(info, PlayerInfoType::RecentChatInfo);
  recentChatItemList.insert(recentChatItemList.begin(), row);
  // One row was added, so at most one is too many: with a maximum of 50, the 51st at the end goes,
  // the one whose chat moved up longest ago. It leaves the list as well, so that no later loop
  // touches a destroyed row.
  if (static_cast<int32>(recentChatItemList.size()) > Friends()->RecentChatMaxCount()) {
    Show(recentChatItemList.back(), false);
    Destroy(recentChatItemList.back()->object);
    recentChatItemList.pop_back();
  }
  CountRecentChats();
  UpdateLeftMenu(gridRecentChat->object->ActiveSelf(), gridRecentChat);
}

// ---- Folding

void SocialFriendPanel::OnClickBtnFriendList(Handle<SceneObject>) { Fold(gridFriendList, btnFriendListTween); }
void SocialFriendPanel::Fold(Handle<Grid> grid, Handle<RotationTween> arrow) {
  SoundManager::PlayUISound(SidebarNormalClick);
  const bool isShown = grid->object->ActiveSelf();
  // True turns the arrow to open, as in Init, where the recent chats start unfolded.
  arrow->Play(!isShown);
  // Lays the rows out before anything is measured or scrolled, as the bounds of the list depend on
  // them.
  UpdateLeftMenu(!isShown, grid);
  if (isShown) return;
  auto list = grid->object->GetAbove<ScrollView>();  // its first two players are seen, also below many friends
  // Heights grow upwards, so this is how far the lower edge of the second row lies below the lower
  // edge of the view. With the view's edge at -300 and the grid at -250, that row ends at -428 and
  // the list moves up by 128. With the grid at -100 it ends at -278, and nothing needs to move.
  const float hidden = list->GetPanel()->View().y - (grid->object->localPosition.y - 2 * kRow);
  if (hidden <= 0) return;
  list->MoveRelative({0, hidden, 0});
  // Takes back what was moved too far, for instance if the opened list has fewer than two players.
  list->RestrictWithinBounds();
}
// The black list stands below the friends.
void SocialFriendPanel::UpdateLeftMenu(bool isShow, Handle<Grid> grid) {
  // A folded list takes no height.
  grid->cellHeight = isShow ? kRow : 0;
  if (grid == gridFriendList) {
    // Ten unfolded friends move the black list down by 890, folded ones by nothing. The shift is
    // added to the saved places, not to the present ones, so repeated calls don't add up.
    const Vector3 down{0, isShow ? -kRow * static_cast<float>(Friends()->FriendDic.size()) : 0, 0};
    btnBlackList->localPosition = initBtnPos + down;
    gridBlackList->object->localPosition = initGridPos + down;
  }
  Show(grid, isShow);
  grid->Reposition();
}

void SocialFriendPanel::ChooseMenu(bool isFriends) {
  // The page that is open already is left alone, without a sound.
  if (friendMenuObject->ActiveSelf() == isFriends) return;
  SoundManager::PlayUISound(BtnNormalClick);
  Show(goRecentChatMenu, !isFriends);
  Show(friendMenuObject, isFriends);
  MarkOpen(btnFriend, isFriends);
  MarkOpen(btnChat, !isFriends);
}
void SocialFriendPanel::OnClickBtnOpenFriendAdd() {
  SoundManager::PlayUISound(BtnNormalClick);
  Show(friendAddPanelObject, true);
  // Opens the applications if there are any, otherwise the search for new friends, in the same way
  // as a click on that page's tab.
  if (Friends()->FriendApplyList.empty())
    friendAddPanel->OnClickBtnPage(nullptr);
  else
    friendApplyPanel->OnClickBtnPage(nullptr);
}
void SocialFriendPanel::OnClickBtnCloseFriendAdd() {
  SoundManager::PlayUISound(BtnBack);
  Show(friendAddPanelObject, false);
}

// ---- Who is chosen

void SocialFriendPanel::SelectFriend(uint64 role) {
  // Unfolded first, so that the chosen row can be seen. A role that isn't among the friends then
  // selects nobody; a known one takes the same path as a click on his row.
  if (!gridFriendList->object->ActiveSelf()) Fold(gridFriendList, btnFriendListTween);
  auto row = std::ranges::find_if(friendItemList, [&](auto& row) { return row->uid == role; });
  if (row != friendItemList.end()) (*row)->OnClickBtnPlayerSelect();
}

// A chat that took long to load isn't opened over the one that was chosen after it.
void SocialFriendPanel::HandlePlayerSelect(Msg message) {
  auto row = PlayerInfoItem::selectPlayer;
  // If A is clicked and then B, a late message for A finds B in selectPlayer and ends here. A
  // message without a role counts as 0 and matches no player.
  if (!row || row->friendInfo->roleId != message.data.Or(uint64())) return;
  // Copied, since the row may soon be filled with somebody else.
  selected_ = row->friendInfo;
  selectedType_ = row->infoType;
  MarkSelected();
  friendChatPanel->UpdateSelectPlayer(selected_, selectedType_);
  MarkMain(*btnOpenFriendAdd, selectedType_ == PlayerInfoType::BlackListInfo);  // "Send" is golden, too
}

void SocialFriendPanel::MarkSelected() {
  bool isMarked = false;
  for (auto* rows : {&friendItemList, &blackItemList, &recentChatItemList})
    for (auto& row : *rows) {
      const bool isSelected =
          selected_ && row->object->ActiveSelf() && row->friendInfo == selected_ && row->infoType == selectedType_;
      row->SetFriendSelect(isSelected, mark_);
      isMarked |= isSelected;
    }
  // The shared mark would otherwise stay on the row that was selected before.
  if (!isMarked) Show(mark_->goEffSelect, false);
}

void SocialFriendPanel::HandleFriendBlackListReduce(Msg) { UpdateBlackItemList(); }

// Whoever was chosen in a list may have left it.
void SocialFriendPanel::UnselectUnless(PlayerInfoType list, bool (FriendNetInfo::*isThere)(uint64) const) {
  // Nothing happens if nobody is chosen, if the choice was made in another list, or if the player
  // is still in this one. The rows aren't touched here: the callers fill them right afterwards,
  // and that renews the marks.
  if (!selected_ || selectedType_ != list || (*Friends().*isThere)(selected_->roleId)) return;
  selected_ = nullptr;
  friendChatPanel->ResetFriendChatPanel();
  MarkMain(*btnOpenFriendAdd, true);
}

// ---- What is new

void SocialFriendPanel::RefreshRedPoint() {
  for (auto& row : friendItemList) Show(row->goRedPoint, row->friendInfo->unreadMsgCount > 0);
  const bool isUnread = Friends()->IfHaveUnreadMsg(), hasApplicants = !Friends()->FriendApplyList.empty();
  // The outer point stands for both kinds of news, so it goes out only when there are neither
  // unread messages nor applications. The inner ones lead to the place: the first two to messages,
  // the third and the one on the apply page to applications.
  Show(spRedPoint, isUnread || hasApplicants);
  Show(spRedPoint1, isUnread);
  Show(spRedPoint2, isUnread);
  Show(spRedPoint3, hasApplicants);
  Show(friendApplyPanel->spRedpoint, hasApplicants);
  friendChatPanel->RefreshFriendChatPanel();
}
