#pragma once
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "features/friends/chat/ChatPanel.h"

enum class PlayerInfoType : int32;
struct FriendCacheInfo;

// The chat with whoever is chosen among the friends, and what can be done about him.
class FriendChatPanel final : public ChatPanel {
 public:
  void Init(Handle<ChatSystemScreen> host) override;
  void UpdateSelectPlayer(Shared<FriendCacheInfo> player, PlayerInfoType type);
  void ResetFriendChatPanel();    // he is gone
  void RefreshFriendChatPanel();  // after the list of friends has changed
  void OnClickBtnSend(Handle<SceneObject> go) override;
  void OnEnable() override { Read(); }
  void Fields(FieldList& f) override;

  static void AskToBlock(uint64 role, const std::string& name);  // a friend: both end the friendship
  static void AskToRemove(uint64 role, const std::string& name);

 private:
  void HandleMessage(const Message<UIMsg>& message);
  void Read();
  bool IsAwaited() const;
  void OnClickBtnBlackList();
  void OnClickBtnDelete();
  void OnClickBtnReback();
  void TurnTo(Shared<FriendCacheInfo> player);
  void ShowButtons(bool isFriend, bool isBlocked);
  void ShowInput(bool canChat);

  Handle<Label> lbFightForce;
  Handle<Grid> gridButton;
  Handle<SceneObject> btnBlackList, btnDelete, btnReback, lbBlackListTip;
  Handle<Label> lbNoFriendTip;
  Shared<FriendCacheInfo> partner;   // his row may show somebody else by now
  Map<uint64, std::string> drafts_;  // by role
  bool wasAwaited_ = false;          // his lines, when he was chosen
};
