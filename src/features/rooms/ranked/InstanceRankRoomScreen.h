#pragma once
#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"
#include "ui/widgets/Cells.h"

class InstanceRankMonsterInfo;
class InstanceRankRoomScreenControl;
class NetworkUserData;
class RoomerInfoItem;

// Where the members of a ranked instance wait for each other.
class InstanceRankRoomScreen final : public Screen<InstanceRankRoomScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  // ---- The floor
  Shared<InstanceRankMonsterInfo> Monsters() const;
  void ShowBossDraw();
  void ShowBossEntry();
  void ShowPassLevelReward();
  void OnClickShowTips();

  // ---- Members
  void HandleUpdateRoomerInfo2UI();
  void HandleUpdatePlayerReadyState(const Message<UIMsg>& message);
  void SetReadlyButton();
  void OnClickStartGame();
  void OnClickReadly();
  void RefreshCostItem();

  // ---- Invitations
  void InitInvietListPanel();
  void OnClickOpenInvitePanel();
  void OnClickCloseInvitePanel();

  void OnClickClose();

  Cells<RoomerInfoItem> teamBattleRoomItems;                  // a card for each seat
  Map<uint64, Handle<RoomerInfoItem>> teamBattleRoomItemDic;  // of members, by their clients
  int32 selectInstanceId = 0;                                 // the host's level
  bool haveEnoughItem = false;                                // to start
};
