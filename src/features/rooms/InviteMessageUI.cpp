/*
 * Offers the invitations in the store as buttons and answers the chosen one through a dialog. The
 * list stays in the store; a new invitation makes UpdateItemInfo count it again. A press copies
 * its entry into shown_, and both answers work on that copy.
 */
#include "features/rooms/InviteMessageUI.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Typed.h"
#include "data/Language.h"
#include "features/rooms/InviteMessagePopupControl.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

static auto& Invitations() { return Store()->InviteMessages; }

void InviteMessageUI::Start() {
  mControls = Get<InviteMessagePopupControl>();
  auto& c = *mControls;
  const Handle<SceneObject> prompts[] = {c.btnPrompt1, c.btnPrompt2, c.btnPrompt3};
  for (int32 i = 0; i < 3; i++) BindClick(prompts[i], {this, [this, i] { ShowDialog(i); }});
  BindClick(c.btnSure, On<&InviteMessageUI::OnClickSure>(this));
  BindClick(c.btnRefuse, On<&InviteMessageUI::OnClickRefuse>(this));
  Bus::AddListener(MsgConst::Msg_ReceiveInvite, On<&InviteMessageUI::UpdateItemInfo>(this));
  Show(c.goDialog, false);
  UpdateItemInfo();
  // The first look is after a minute, so an expired invitation can stay that much longer.
  InvokeRepeating(On<&InviteMessageUI::CheckInviteTimeout>(this), 60, 60);
}
void InviteMessageUI::UpdateItemInfo() {
  const size_t count = Invitations().size();
  // With two invitations the first two buttons show, each standing for the entry at its own index.
  Show(mControls->btnPrompt1, count > 0);
  Show(mControls->btnPrompt2, count > 1);
  Show(mControls->btnPrompt3, count > 2);
}
void InviteMessageUI::CheckInviteTimeout() { Store()->DeleteTimeoutInvite(); }

void InviteMessageUI::ShowDialog(int32 index) {
  // The list may have become shorter since the buttons were set, for instance by the timeout.
  if (index >= static_cast<int32>(Invitations().size())) return;
  shown_ = Invitations()[static_cast<size_t>(index)];
  mControls->lbDialogText->SetText(GetUIText("受到{0}的邀请，要加入战斗吗？", {CommonUtil::Typed(shown_.inviterName)}));
  Show(mControls->goDialog, true);
}

void InviteMessageUI::OnClickSure() {
  // Other types send nothing; they are just taken off the list below.
  if (shown_.type == InviteMsgType::ChallengeGod) {
    CClientSendMessage::SendCOGJoin(shown_.teamid, shown_.instanceId);
    Tip("PushTipInvitationSending");
  }
  // An accepted invitation is used up as well: this removes it and closes the dialog.
  OnClickRefuse();
}
void InviteMessageUI::OnClickRefuse() {
  Store()->DeleteInvite(shown_);
  Show(mControls->goDialog, false);
}
