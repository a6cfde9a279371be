/*
 * Fills the list of players whom a leader can invite or hire, and sends his requests. Refresh
 * merely raises a flag; the next Update clears the rows and builds them anew from the net store,
 * for the tab and room mode of that moment. Several changes within a frame thus cost one rebuild.
 */
#include "features/challenges/gods/ChallengeGodFriendList.h"

#include "com/com_role.pb.h"
#include "com/com_social.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "core/common/Typed.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_job_change.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "net/send/Roles.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

// A job without a row in the table shows its bare number.
static std::string JobName(int32 job) {
  auto row = DataManager::Instance()->GetJobChangeByIDJOB(job, 0);
  return row ? GetUIText(row->job_name()) : std::to_string(job);
}

void ChallengeGodFriendList::ShowTab(ShowFriendType type) {
  // The exchange stores the new tab and compares the old one, so choosing the open tab again
  // neither asks the server nor rebuilds.
  if (std::exchange(showFriendType, type) == type) return;
  // Strangers are drawn twice: at once from what the store holds, and again when the reply calls
  // Refresh.
  if (type == ShowFriendType::Strangers)
    CClientSendMessage::SendGetStrangerList(On<&ChallengeGodFriendList::Refresh>(this));
  Refresh();
}

void ChallengeGodFriendList::Update() {
  if (!std::exchange(isUpdateItemInfo, false)) return;
  mControls = Get<ChallengeGodFriendListControl>();
  auto store = Store();
  TransformExtension::DestroyAllChild(mControls->gridPlayers->object);
  if (showFriendType == ShowFriendType::Strangers) {
    // The player himself may be among the strangers and is left out.
    for (auto& stranger : store->StrangerInfoList)
      if (stranger->role_id() != store->RoleBaseInfo->id()) AddPlayer(*stranger);
  } else if (showFriendType == ShowFriendType::CommonFriend) {
    for (auto& one : store->mFriendInfoList)
      if (!one->is_black()) AddPlayer(*one);
  }
  mControls->gridPlayers->Reposition();
}

template <class Player>
void ChallengeGodFriendList::AddPlayer(const Player& player) {
  const uint64 role = player.role_id();
  auto row = AddChild(mControls->gridPlayers->object, mControls->goPlayerInfoTemplate);
  row->lbName->SetText(CommonUtil::Typed(player.role_name()));
  row->lbLV->SetText(std::to_string(player.level()));
  row->lbConbatNumber->SetText(std::to_string(player.fighting_force()));
  row->lbProfession->SetText(JobName(player.job_id()));
  BindClick(row->btnInvite, {this, [this, role] { OnClickInvitePlayer(role); }});
  BindClick(row->btnHirePlayer, [role](auto) { OnClickHirePlayer(role); });
  // One of three things shows: the invite button in a normal room, the hire button in a hire room,
  // or there the label for someone already hired.
  const bool canHire = roomMode == RoomMode::Hire, isHired = canHire && Store()->COGIsPlayerInvited(role);
  Show(row->btnInvite, !canHire);
  Show(row->btnHirePlayer, canHire && !isHired);
  Show(row->lbHaveHired, isHired);
}

void ChallengeGodFriendList::OnClickInvitePlayer(uint64 role) {
  constexpr int64 kPause = 6;  // s
  const int64 now = TimeUtil::GetDateTime() / 1000;
  // Asked at second 100, a player is refused at 105, as 5 < 6, and can be asked again at 106. A
  // refusal doesn't renew the entry, so impatient taps don't lengthen the pause.
  if (auto* last = inviteFriendsLog.Find(role); last && now - *last < kPause) return Refuse("PushTipRepeatInvitation");
  inviteFriendsLog[role] = now;
  CClientSendMessage::SendCOGInvite(role);
  Tip("ECCOGInviteHadSend");
}

void ChallengeGodFriendList::OnClickHirePlayer(uint64 role) {
  if (Store()->IsRolerInCOGRoom(role)) return Refuse("PushTipAlreadyHired");
  CClientSendMessage::SendCOGInvitePlayerImageReq(role);
}
