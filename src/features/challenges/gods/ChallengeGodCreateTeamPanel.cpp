/*
 * Shows a team's room with its three seats and sends what the player does there to the server:
 * kicking, leaving, starting, inviting by chat. Who sits where comes from COGRoomInfo in the
 * store. Methods that change the view call RefreshUI, and Update does the drawing when
 * bNeedRefreshUI is set. SetRoomMode may be called before Start, so it doesn't rely on what Start
 * prepares.
 */
#include "features/challenges/gods/ChallengeGodCreateTeamPanel.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_cog.pb.h"
#include "data/Language.h"
#include "features/challenges/gods/ChallengeGodFriendList.h"
#include "features/guild/chat/ChatManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/GodChallenge.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

// Starting and ending the wait must use the same tag, or the wait would stay until its time is up.
static constexpr const char* kEnterWait = "COG.enter_battle";

void ChallengeGodCreateTeamControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goContainer", goContainer)("btnBack", btnBack)("btnFriend", btnFriend)("btnGuild", btnGuild);
  f("btnStranger", btnStranger)("btnRefresh", btnRefresh)("btnStart", btnStart)("btnSendToChatRoom", btnSendToChatRoom);
  // The parts of a seat go into one struct each, so that UpdateMemebersInfo can treat the three
  // alike. The seat "me" gets no caption here, which is why captions are set through SetTxt and
  // not on the label itself.
  f("btnStartMember", btnStartMember)("goMe", me.root)("spriteMeHeader", me.head)("lblMeLV", me.level);
  f("lblMeName", me.name)("lblPlayer1", left.caption)("goPlayer1", left.root)("spritePlayer1Header", left.head);
  f("lblPlayer1LV", left.level)("lblPlayer1Name", left.name)("lblPlayer2", right.caption)("goPlayer2", right.root);
  f("spritePlayer2Header", right.head)("lblPlayer2LV", right.level)("lblPlayer2Name", right.name);
  f("goFriendList", goFriendList)("goChat", goChat)("goMatchingTips", goMatchingTips);
  f("goWaittingBattleStart", goWaittingBattleStart)("btnKickLeft", btnKickLeft)("btnKickLeftMask", btnKickLeftMask);
  f("btnKickRight", btnKickRight)("btnKickRightMask", btnKickRightMask)("btnHeaderLeft", btnHeaderLeft);
  f("btnHeaderRight", btnHeaderRight)("goBottomButtonsHost", goBottomButtonsHost);
  f("goBottomButtonsMember", goBottomButtonsMember);
}

void ChallengeGodCreateTeamPanel::Start() {
  using Panel = ChallengeGodCreateTeamPanel;
  using enum ChallengeGodFriendList::ShowFriendType;
  mControls = Get<ChallengeGodCreateTeamControl>();
  auto& c = *mControls;
  friends_ = c.goFriendList->Add<ChallengeGodFriendList>();
  // Passes on a mode that was set before the friend list existed.
  friends_->SetRoomMode(roomMode);
  auto bind = [this](Handle<Button> button, auto run) { BindClick(button, {this, run}); };
  bind(c.btnFriend, [this](auto) { friends_->ShowTab(CommonFriend); });
  bind(c.btnGuild, [this](auto) { friends_->ShowTab(GuildFriend); });
  bind(c.btnStranger, [this](auto) { friends_->ShowTab(Strangers); });
  bind(c.btnRefresh, [this](auto) { friends_->Refresh(); });
  bind(c.btnKickLeft, [this](auto) { Kick(leftRolerId, mControls->btnKickLeft); });
  bind(c.btnKickRight, [this](auto) {
    Kick(rightRolerId, mControls->btnKickRight);
    Tip("ECCOGSendKickReq");
  });
  BindClick(c.btnBack, On<&Panel::OnClickBack>(this));
  // Host and member have a button each, but both do the same.
  for (auto& button : {c.btnStart, c.btnStartMember}) BindClick(button, On<&Panel::OnClickStart>(this));
  BindClick(c.btnSendToChatRoom, On<&Panel::OnClickSendToChatRoom>(this));
  RefreshUI();
}

// Only notes the wish; the container appears or vanishes with the next Update.
void ChallengeGodCreateTeamPanel::Show(bool isShow) {
  bShow = isShow;
  RefreshUI();
}

void ChallengeGodCreateTeamPanel::SetRoomMode(RoomMode mode) {
  roomMode = mode;
  // Fetched afresh because mControls is still null before Start. Below, the leading :: is needed
  // since this class has a Show of its own that hides the global one.
  auto& c = *Get<ChallengeGodCreateTeamControl>();
  const bool isNormal = mode == RoomMode::Normal;
  ::Show(c.btnStranger, isNormal);
  ::Show(c.goChat, isNormal);
  ::Show(c.btnSendToChatRoom, isNormal);
  if (friends_) friends_->SetRoomMode(mode);
  RefreshUI();
}

void ChallengeGodCreateTeamPanel::Update() {
  // However often a refresh was asked for since the last frame, it is drawn once.
  if (!std::exchange(bNeedRefreshUI, false)) return;
  ::Show(mControls->goContainer, bShow);
  UpdateMemebersInfo();
  friends_->Refresh();
}

// ---- Seats

void ChallengeGodCreateTeamPanel::UpdateMemebersInfo() {
  using Seat = ChallengeGodCreateTeamControl::Seat;
  auto& c = *mControls;
  // All seats are emptied first, so whoever has left disappears without being looked for.
  for (Seat* seat : {&c.me, &c.left, &c.right}) {
    seat->head->spriteName = "jinengzhezhao";
    seat->level->SetText("");
    seat->name->SetText(GetUIText("等待加入..."));
    SetTxt(seat->caption, GetUIText("十"));
  }
  // 0 stands for a free seat, and the loop below relies on that to tell left from right.
  leftRolerId = rightRolerId = 0;
  auto room = Store()->COGRoomInfo;
  if (!room) return;
  // Only the leader gets to see the kick buttons and the host's row of buttons.
  const bool isLeader = Store()->RoleBaseInfo->id() == room->leader_id();
  ::Show(c.btnKickLeft, false);
  ::Show(c.btnKickRight, false);
  for (auto& member : room->members()) {
    // The middle seat belongs to the leader, not to whoever is looking. With leader 7 and members
    // 5, 7 and 9, 5 goes left, 7 into the middle and 9 right.
    Seat* seat = &c.me;
    if (member.role_id() != room->leader_id()) {
      const bool isLeft = leftRolerId == 0;
      seat = isLeft ? &c.left : &c.right;
      (isLeft ? leftRolerId : rightRolerId) = member.role_id();
      ::Show(isLeft ? c.btnKickLeft : c.btnKickRight, isLeader);
    }
    constexpr int32 kMage = 1002;
    seat->head->spriteName = member.job_id() == kMage ? "pic_zjm_nvtx" : "pic_zhiyetouxiang_01";
    seat->level->SetText(std::to_string(member.level()));
    seat->name->SetText(CommonUtil::Typed(member.role_name()));
    SetTxt(seat->caption, GetUIText("队友"));
  }
  ::Show(c.goBottomButtonsHost, isLeader);
  ::Show(c.goBottomButtonsMember, false);
}

// Hides the button at once so that the request isn't repeated. The seat itself changes only when
// the room does, and a redraw brings the button back if the member is still there.
void ChallengeGodCreateTeamPanel::Kick(uint64 role, Handle<Button> button) {
  CClientSendMessage::SendCOGKick(role);
  ::Show(button, false);
}

// ---- Out of the room, and into the battle

void ChallengeGodCreateTeamPanel::OnClickBack() {
  // Remembers that the question is open, as a battle can begin meanwhile and must then close it.
  // Both answers take the flag back.
  isShowQuitDialog = true;
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIPopTips_SureLeaveRoom", PopDlgStyle::PS_YESNO,
                                        {this,
                                         [this] {
                                           isShowQuitDialog = false;
                                           Show(false);
                                           CClientSendMessage::SendCOGLeave();
                                         }},
                                        {this, [this] { isShowQuitDialog = false; }});
}

void ChallengeGodCreateTeamPanel::OnClickStart() {
  constexpr int32 kFewest = 3;
  auto room = Store()->COGRoomInfo;
  // A missing room is refused in the same way as one with fewer than three members.
  if (!room || room->members_size() < kFewest) return Refuse("ECCOGThreePlayerNeed");
  // The wait begins before the request is sent, so it is already there when the answer comes to
  // remove it.
  UINetWaitting::WaitForSeconds(kEnterWait, CClientSendMessage::commonTimeOut, nullptr, true);
  CClientSendMessage::SendCOGEnterBattle();
}

void ChallengeGodCreateTeamPanel::OnClickSendToChatRoom() {
  ChatManager::SendChatCOGMsg(Store()->COGCurrentRoomId, Store()->COGCurrentInstanceId);
}

// The wait ends just as after a failure. The dialog is closed only if it is this panel's question
// about leaving, and the flag is lowered along with it.
void ChallengeGodCreateTeamPanel::OnEnterBattleTrap() {
  OnEnterBattleFailed();
  if (std::exchange(isShowQuitDialog, false)) GameUIRoots::CloseCurrentDialog();
}
void ChallengeGodCreateTeamPanel::OnEnterBattleFailed() { UINetWaitting::RemoveByTag(kEnterWait); }
