/*
 * Shows one player who can be invited to a room and sends the invitation. A line holds either a
 * friend or the record of another player, and the two Init methods clear the one they don't set.
 * Both click handlers end in SendRoomSingleInvite, which checks the waiting time and the guild,
 * and contacts only friends who are online. Those who are not there are seated through a UI
 * message with their record instead. The wait is counted in steps by a routine and not taken from
 * the clock.
 */
#include "features/versus/team/TeamBattleInviteFriendItem.h"

#include <algorithm>

#include "battle/unit/FightForce.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/Language.h"
#include "engine/scene/Random.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildData.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Roles.h"
#include "net/send/Rooms.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

static std::string Here() { return "[6fce7f]" + GetUIText("uiFriendOnline") + "[-]"; }
// since is in seconds, as is the server's time after the division.
static std::string Away(int64 since) {
  const int64 passed = TimeUtil::GetDateTime() / 1000 - since;
  return "[9fb2c0]" + PlayerInfoItem::GetOfflineTimeFormat(static_cast<int32>(passed)) + "[-]";
}

void TeamBattleInviteFriendItem::Fields(FieldList& f) {
  f("lbRoleName", lbRoleName)("lbRoleLv", lbRoleLv)("lbFightForce", lbFightForce)("onlineState", onlineState);
  f("spRoleCamp", spRoleCamp)("spHeadIcon", spHeadIcon)("btnInvite", btnInvite)("lbInviteDesc", lbInviteDesc);
}

void TeamBattleInviteFriendItem::Ready() {
  // A full count means ready. It also ends a countdown still running for an earlier player, whose
  // loop finds its condition false at the next step.
  cdTimeProgress = cdTime;
  lbInviteDesc->SetText(GetUIText("uiInvite"));
}

void TeamBattleInviteFriendItem::InitFriendInfo(Shared<FriendCacheInfo> info, bool IsMirror) {
  // Lists are filled again while they are open. The same friend keeps his countdown, and only
  // another one starts out ready.
  if (!friendInfo || friendInfo->roleId != info->roleId) Ready();
  friendInfo = info;
  RobotInfo = nullptr;
  lbRoleName->SetText(CommonUtil::Typed(info->name));
  lbRoleLv->SetText(NetDataMgr::GetLevelShow(info->level, info->topLevel));
  PlayerInfoItem::LoadCampIcon(info->camp, spRoleCamp, 1);
  MainCityScreen::SetHeadIconNameByJob(spHeadIcon, info->roleJob, info->skillType);
  SetTxt(lbFightForce, info->fightForce);
  const std::string& left = info->offLineTime;
  // A friend without a recorded time is shown as away since a fixed date.
  onlineState->SetText(info->isOnline ? Here() : Away(TimeOf(left.empty() ? PlayerInfoItem::offlineDate : left)));
  // Whoever is away can be invited only where a likeness may take his place.
  Show(btnInvite, info->isOnline || IsMirror);
  BindClick(btnInvite, On<&TeamBattleInviteFriendItem::OnClickInvite>(this));
}

void TeamBattleInviteFriendItem::InitRobot(Shared<Proto::CS::OtherRoleInfoRes> info) {
  constexpr int64 kUnknown = 1'635'757'688;  // PlayerInfoItem::offlineDate
  friendInfo = nullptr;
  RobotInfo = info;
  // Unlike with a friend, this resets the wait even if the same player is set again.
  Ready();
  auto& role = *info->mutable_roleinfo();
  // A record without combat power gets a plausible one, for level 30 about 30000, give or take
  // 500. It is written into the shared record, so it stays the same when the line is filled again,
  // and it has to be there before the fight force is calculated below.
  if (role.combat_power() == 0) role.set_combat_power(role.level() * 1000 + Random::Range(-500, 500));
  lbRoleName->SetText(CommonUtil::Typed(role.name()));
  lbRoleLv->SetText(NetDataMgr::GetLevelShow(role));
  PlayerInfoItem::LoadCampIcon(role.camp(), spRoleCamp, 1);
  MainCityScreen::SetHeadIconNameByJob(spHeadIcon, role.role_job(), role.skill_type());
  SetTxt(lbFightForce, Ex::CalcuteOtherRoleFightForce(*info));
  const bool isHere = PlayerInfoItem::IsHere(role.offline_time());
  // Times below 1 mean that none is known.
  onlineState->SetText(isHere ? Here() : Away(role.offline_time() < 1 ? kUnknown : role.offline_time()));
  Show(btnInvite, true);
  BindClick(btnInvite, On<&TeamBattleInviteFriendItem::OnClickInviteRobot>(this));
}

// Whoever isn't there fights as a likeness: the room's screen gets his record, and seats him.
void TeamBattleInviteFriendItem::Seat(const Shared<Proto::CS::OtherRoleInfoRes>& likeness) {
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::PVPOtherRole_Info, 0, likeness);
}
void TeamBattleInviteFriendItem::OnClickInvite() {
  if (!friendInfo->isOnline)
    CClientSendMessage::SendGetOtherRoleInfoReq(friendInfo->roleId, false, On<&TeamBattleInviteFriendItem::Seat>());
  SendRoomSingleInvite(friendInfo->roleId, friendInfo->name);
}
void TeamBattleInviteFriendItem::OnClickInviteRobot() {
  Seat(RobotInfo);
  // friendInfo is null for such a line, so no request goes out to the player; the call only
  // checks, and starts the wait.
  SendRoomSingleInvite(static_cast<uint64>(RobotInfo->roleinfo().id()), RobotInfo->roleinfo().name());
}

void TeamBattleInviteFriendItem::SendRoomSingleInvite(uint64 role, const std::string& name) {
  // With 4 of the 10 steps done the tip says 6 seconds.
  if (cdTimeProgress < cdTime) return Refuse("uiDelayInviteTips", {std::to_string(cdTime - cdTimeProgress)});
  Click();
  auto rooms = MultiplayManager::Instance();
  const CustomRoomProperty& room = *rooms->RoomProperty;
  const auto& members = Store()->GuildNetInfo()->GuildMemberInfoList;
  // A guild instance takes members of the player's own guild only. The refusal returns before the
  // countdown starts, so it costs no waiting time.
  if (room.TeamBattleType == Proto::CS::GuildInstanceType &&
      std::ranges::none_of(members, [&](auto& member) { return member->roleId == role; }))
    return Tip("uiTeamBattleNotInviteGuildInsTips", {CommonUtil::Typed(name)});

  if (friendInfo && friendInfo->isOnline)  // a likeness comes without being asked
    CClientSendMessage::SendRoomSingleInviteReq(role, room.RoomName, room.RoomPasswordLock,
                                                static_cast<int32>(rooms->SelectMode), room.MaxRoomNum);
  lbInviteDesc->SetText(GetUIText("uiBeInvite"));
  // Two routines at once would count the same field and halve the wait.
  if (coolDown_) StopRoutine(coolDown_);
  cdTimeProgress = 0;
  coolDown_ = StartRoutine(InviteCd());
}

// Goes on with the countdown, which stands still while the line is hidden.
void TeamBattleInviteFriendItem::OnEnable() {
  // A line that was ready passes straight through InviteCd to Ready. One that was waiting goes on
  // from the count in the field, so hidden time doesn't shorten the wait.
  if (friendInfo || RobotInfo) coolDown_ = StartRoutine(InviteCd());
}
Routine TeamBattleInviteFriendItem::InviteCd() {
  while (cdTimeProgress < cdTime) {
    // Counts before it waits: the first step is taken at once, and the tenth is followed by a last
    // second before Ready.
    cdTimeProgress++;
    AWAIT(Seconds(1));
  }
  Ready();
}
