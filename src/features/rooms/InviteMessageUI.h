#pragma once
#include "engine/scene/SceneObject.h"
#include "net/StoreRecords.h"

class InviteMessagePopupControl;

// Invitations into battles of others: up to three buttons in the city, and a dialog that asks.
class InviteMessageUI final : public Component {
 public:
  void Start() override;

 private:
  void UpdateItemInfo();
  void CheckInviteTimeout();
  void ShowDialog(int32 index);
  void OnClickSure();
  void OnClickRefuse();
  Handle<InviteMessagePopupControl> mControls;
  InviteMsgItem shown_;  // in the dialog
};
