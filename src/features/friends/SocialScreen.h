#pragma once
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class SocialScreenControl;

// Chats, friends and rooms, a page each.
class SocialScreen final : public Screen<SocialScreenControl> {
 public:
  static void OpenSocialScreenByType(int32 type);  // 0: chats, others: friends
  static void ShowProfile(uint64 roleId);          // over this screen; a chat that begins there closes it
  void ChatWithFriend(uint64 roleId);              // his row in the list of friends, as if it were clicked

  void OnLoadSuccess() override;
  void OnClose() override;
  void FitScreen() override;
  void OnClickBtnClose(Handle<SceneObject> go);
  // Absent: switched by the program, without a sound.
  void OnClickBtnChat(Handle<SceneObject> go);
  void OnClickBtnFriend(Handle<SceneObject> go);
  void OnClickBtnMultiplay(Handle<SceneObject> go);
  void OnClickBtnRoom(Handle<SceneObject> go);

  static inline int32 openType = 0;  // of the next opening

 private:
  void SwitchTo(Handle<SceneObject> go, Handle<SceneObject> button, Handle<SceneObject> page);
  void OpenFriendListOnce();
  void SetComponentForPCVersion();
  bool isFirst = true;  // the list of friends is still folded
  Handle<SceneObject> curPanel, curBtn;
  std::optional<CoverTitle> title_;
};
