#pragma once
#include <vector>

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/Component.h"

class Grid;
class InputField;
class PlayerInfoItem;
class SocialFriendPanel;
struct FriendCacheInfo;

// A page of the window in which friends are found.
class FriendPanel : public Component {
 public:
  virtual void Init(Handle<SocialFriendPanel> friendSocialPanel);
  virtual void OnClickBtnPage(Handle<SceneObject> go);  // absent: chosen by the program, without a sound
  void SetSelect(bool isSelected);

  Handle<SceneObject> btnPage, spSelect, goPanel;
  Handle<Grid> gridItemList;
  Handle<PlayerInfoItem> itemTemplate;
  void Fields(FieldList& f) override;

 private:
  Handle<SocialFriendPanel> friendPanel;
};

// Who would like to be a friend.
class FriendApplyPanel final : public FriendPanel {
 public:
  void Init(Handle<SocialFriendPanel> friendSocialPanel) override;
  Handle<SceneObject> btnDisagreeAll, btnAgreeAll, spRedpoint;
  void Fields(FieldList& f) override;

 private:
  void UpdateFriendApplyItemList();
  std::vector<uint64> ShownApplicants() const;
  void OnClickBtnAgreeAll();
  void OnClickBtnDisagreeAll();
  std::vector<Handle<PlayerInfoItem>> friendApplyItemList;  // used again; those beyond the applicants are hidden
};

// Players to ask: some that the server proposes, four at a time, or those found by a name.
class FriendAddPanel final : public FriendPanel {
 public:
  void Init(Handle<SocialFriendPanel> friendSocialPanel) override;
  Handle<InputField> inputField;
  Handle<SceneObject> btnSearch, btnCancelSearch, btnRefresh, btnApplyAll, goNoResultTip;
  Handle<Grid> gridRecommenList, gridSearchList;
  void Fields(FieldList& f) override;
  void Update() override;

 private:
  using Rows = std::vector<Handle<PlayerInfoItem>>;
  using Msg = const Message<UIMsg>&;
  Rows Fill(Handle<Grid> grid, const std::vector<Shared<FriendCacheInfo>>& players);
  void ShowNextPage();
  void AskForPlayers();
  void HandleRecommendList(Msg message);
  void HandleSearch(Msg message);
  void HandleAddListAdd();
  void HandleAddListReduce(Msg message);
  void OnClickBtnSearch();
  void OnClickBtnCancelSearch();
  void EndSearch();
  void OnClickBtnRefresh();
  void OnClickBtnApplyAll();
  size_t count = 0;  // of pages shown so far
  Rows recommendItemList, searchItemList;
};
