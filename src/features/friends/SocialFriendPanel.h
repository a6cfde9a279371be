#pragma once
#include <vector>

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class FriendAddPanel;
class FriendApplyPanel;
class FriendChatPanel;
class FriendNetInfo;
class FriendPanel;
class Grid;
class Label;
class PlayerInfoItem;
class RotationTween;
class SelectionMark;
enum class PlayerInfoType : int32;
struct FriendCacheInfo;

// The page of friends: lists that fold, the chat with the one who is chosen, and a window to find more.
class SocialFriendPanel final : public Component {
 public:
  void Init();
  void OnClickBtnFriendList(Handle<SceneObject> go);  // folds the list or opens it
  void SelectFriend(uint64 role);                     // as if his row were clicked

  Handle<FriendPanel> selectPanel;  // the page of the window that is shown
  void Fields(FieldList& f) override;

 private:
  using Rows = std::vector<Handle<PlayerInfoItem>>;
  using Msg = const Message<UIMsg>&;
  void Fill(Rows& rows, Handle<Grid> grid, const std::vector<Shared<FriendCacheInfo>>& players, PlayerInfoType type);
  void UpdateFriendItemList();
  void UpdateBlackItemList();
  void UnselectUnless(PlayerInfoType list, bool (FriendNetInfo::*isThere)(uint64) const);
  void CountRecentChats();
  void MarkSelected();
  void Fold(Handle<Grid> grid, Handle<RotationTween> arrow);
  void UpdateLeftMenu(bool isShow, Handle<Grid> grid);
  void RefreshRedPoint();

  void HandlePlayerSelect(Msg message);
  void HandleFriendBlackListReduce(Msg message);
  void HandleRecentChatListLoadSuccess(Msg message);
  void HandleRecentChatListAdd(Msg message);
  void ChooseMenu(bool isFriends);
  void OnClickBtnOpenFriendAdd();
  void OnClickBtnCloseFriendAdd();
  void QevCOpenFriendsUI();

  Handle<SceneObject> btnFriend, btnChat, friendMenuObject, goRecentChatMenu, btnFriendList, btnBlackList,
      btnRecentChat, btnOpenFriendAdd, btnCloseFriendAdd, friendAddPanelObject, effPos;
  Handle<SceneObject> spRedPoint, spRedPoint1, spRedPoint2, spRedPoint3;  // all; friends, recent chats: unread lines;
                                                                          // the window: applications
  Handle<Label> lbFriendList, lbBlackList, lbRecentChatList;
  Handle<RotationTween> btnFriendListTween, btnBlackListTween, btnRecentChatTween;
  Handle<Grid> gridFriendList, gridBlackList, gridRecentChat;
  Handle<PlayerInfoItem> itemTemplate;
  Handle<FriendChatPanel> friendChatPanel;
  Handle<FriendAddPanel> friendAddPanel;
  Handle<FriendApplyPanel> friendApplyPanel;

  Handle<SelectionMark> mark_;
  Shared<FriendCacheInfo> selected_;  // rows change their players
  PlayerInfoType selectedType_{};
  Vector3 initBtnPos, initGridPos;  // of the black list, below a folded list of friends
  Rows friendItemList, blackItemList, recentChatItemList;
};
