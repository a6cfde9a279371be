#include "features/rooms/InviteMessageUI.h"

#include "app/AppGlobal.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Language.h"
#include "core/common/Typed.h"
#include "features/rooms/InviteMessagePopupControl.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

static auto& Invitations() { return AppGlobal::NetData()->InviteMessages; }

void InviteMessageUI::Start() {
  mControls = Get<InviteMessagePopupControl>();
  auto& c = *mControls;
  const Handle<SceneObject> prompts[] = {c.btnPrompt1, c.btnPrompt2, c.btnPrompt3};
  for (int32 i = 0; i < 3; i++)
    BindClick(prompts[i], Action<Handle<SceneObject>>(this, [this, i](auto) { ShowDialog(i); }));
  BindClick(c.btnSure, On<&InviteMessageUI::OnClickSure>(this));
  BindClick(c.btnRefuse, On<&InviteMessageUI::OnClickRefuse>(this));
  Bus::AddListener(MsgConst::Msg_ReceiveInvite, On<&InviteMessageUI::UpdateItemInfo>(this));
  HideDialog();
  UpdateItemInfo();
  InvokeRepeating(On<&InviteMessageUI::CheckInviteTimeout>(this), 60, 60);
}
void InviteMessageUI::UpdateItemInfo() {
  const size_t count = Invitations().size();
  Show(mControls->btnPrompt1, count > 0);
  Show(mControls->btnPrompt2, count > 1);
  Show(mControls->btnPrompt3, count > 2);
}
void InviteMessageUI::CheckInviteTimeout() { AppGlobal::NetData()->DeleteTimeoutInvite(); }

void InviteMessageUI::ShowDialog(int32 index) {
  if (index >= static_cast<int32>(Invitations().size())) return;
  msgIndex = index;
  mControls->lbDialogText->SetText(CommonUtil::GetUIText(
      "受到{0}的邀请，要加入战斗吗？", {CommonUtil::Typed(Invitations()[static_cast<size_t>(index)].inviterName)}));
  Show(mControls->goDialog, true);
}
void InviteMessageUI::HideDialog() {
  Show(mControls->goDialog, false);
  msgIndex = -1;
}

void InviteMessageUI::OnClickSure() {
  if (msgIndex >= 0 && msgIndex < static_cast<int32>(Invitations().size())) {
    const auto invitation = Invitations()[static_cast<size_t>(msgIndex)];
    if (invitation.type == InviteMsgType::ChallengeGod) {
      CClientSendMessage::SendCOGJoin(invitation.teamid, invitation.instanceId);
      Tip("PushTipInvitationSending");
    }
    AppGlobal::NetData()->DeleteInvite(invitation);
  }
  HideDialog();
}
void InviteMessageUI::OnClickRefuse() {
  AppGlobal::NetData()->DeleteInvite(msgIndex);
  HideDialog();
}
