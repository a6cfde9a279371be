#pragma once
#include <string>
#include <vector>

#include "core/UIMsg.h"
#include "lang/Map.h"
#include "ui/Screen.h"

class RoomerInfoItem;
class TeamBattleRoomScreenControl;
struct NetworkChatMessage;
struct RelayProperty;

// Where the members of a team battle gather. Its host fills free seats with robots and begins the fight; the others say
// that they are ready.
class TeamBattleRoomScreen final : public Screen<TeamBattleRoomScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void ShowTittle();
  void RefreshMultiplayerNestNetData();
  void ShowBossDraw();
  void LayOutBoss();
  Routine SetAnchorsUpdate();

  void HandleUpdateRoomerInfo2UI();
  Handle<RoomerInfoItem> Card(size_t seat);
  void ShowEmptySeat(Handle<RoomerInfoItem> card);
  void SetReadlyButton();
  void ShowReady(bool isReady);
  void HandleUpdatePlayerReadyState(const Message<UIMsg>& message);
  void OnClickStartGame();
  void OnClickReadly();
  void OnClickAddAI();
  void OnRemoveRobot(Handle<RoomerInfoItem> card);

  void InitInvietListPanel();
  void OnClickOpenInvitePanel();
  void OnClickCloseInvitePanel();

  void InitChat();
  void UpdateNewMessage(const NetworkChatMessage& message);
  void HandleChatRoomMsgTrap();
  void OnClickChatMessageSend();
  void InitVoice();

  void OnBtnChatClicked();
  void OnBtnSettingClicked();
  void OnClickClose();
  void RefreshRoomExtraProperty(const Map<std::string, RelayProperty>& changed);

  std::vector<Handle<RoomerInfoItem>> teamBattleRoomItems;    // by seat; they stay
  Map<uint64, Handle<RoomerInfoItem>> teamBattleRoomItemDic;  // by the member's client
  int32 maxNum = 0;
};
