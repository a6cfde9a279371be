/*
 * Lists people who can be asked into the trial, and the chat channels to look for them in. An
 * entry is filled from a friend's record or from a full role record, and isOnline then decides
 * what a click does: someone online gets a room invitation, while for someone offline a dialog
 * asks whether his image should come. Taking an image stops the connection, names the role in the
 * store and sends OtherRole_Info with his data, for which the trial's screen listens.
 */
#include "features/trial/TheTrialOfBraveFriendItem.h"

#include "battle/unit/FightForce.h"
#include "com/com_role.pb.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildInfoPanel.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "lang/Numbers.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Roles.h"
#include "net/send/Rooms.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

namespace {
// For those of whom nobody knows since when they are away.
constexpr const char* offlineDate = "2021-11-01 17:08:08";
// The same moment as offlineDate read at UTC+8, in Unix seconds; the two must be changed together.
constexpr int64 offlineDateLong = 1635757688;
// The player and one guest, which fits InvitationImage, where more than one connected player means
// a full room.
constexpr int32 kSeats = 2;
}  // namespace

// Puts the button back to its unasked state, undoing what OnClickBtn does to its text and
// collider.
void TheTrialOfBraveFriendItem::Ready() {
  BindClick(btn, On<&TheTrialOfBraveFriendItem::OnClickBtn>(this));
  Show(imageObj, !isOnline);
  lbbtn->SetText(GetUIText("uiTTOBS_ReqBtn"));
  if (auto box = btn->Get<Collider>()) box->SetEnabled(true);
}

void TheTrialOfBraveFriendItem::Init(const FriendCacheInfo& info) {
  // Compared before roleid is overwritten. News of the same role skips Ready, so a button already
  // used keeps its text and stays off.
  const bool isNew = roleid != info.roleId;
  isOnline = info.isOnline;
  roleid = info.roleId;
  rolename = info.name;
  level = info.level;
  name_->SetText(CommonUtil::Typed(rolename));
  level_->SetText(NetDataMgr::GetLevelShow(level, info.topLevel));
  battleNum->SetText(GetUIText("uiTTOBS_lbCombat") + std::to_string(info.fightForce));
  lbState->SetText(GetPlayerStateStr(isOnline, info.offLineTime));
  if (isNew) Ready();
  PlayerInfoItem::LoadCampIcon(info.camp, camp, 1);
  MainCityScreen::SetHeadIconNameByJob(icon, info.roleJob, info.skillType);
}

void TheTrialOfBraveFriendItem::InitRobot(Shared<Proto::CS::OtherRoleInfoRes> info) {
  const auto& role = info->roleinfo();
  RobotInfo = info;
  isRobot = true;
  // Stays false whatever offline_time says, so a click leads to the dialog about his image even if
  // the label below shows him as online.
  isOnline = false;
  roleid = role.id();
  rolename = role.name();
  level = role.level();
  name_->SetText(CommonUtil::Typed(rolename));
  level_->SetText(NetDataMgr::GetLevelShow(role));
  battleNum->SetText(GetUIText("uiTTOBS_lbCombat") + ToText(Ex::CalcuteOtherRoleFightForce(*info)));
  lbState->SetText(
      GetPlayerStateStr(PlayerInfoItem::IsHere(role.offline_time()), static_cast<int64>(role.offline_time())));
  Ready();
  PlayerInfoItem::LoadCampIcon(role.camp(), camp, 1);
  MainCityScreen::SetHeadIconNameByJob(icon, role.role_job(), role.skill_type());
}

std::string TheTrialOfBraveFriendItem::GetPlayerStateStr(bool isOnline, const std::string& offlineTime) {
  // An empty text means that the time is unknown and falls back to offlineDate, as zero or less
  // falls back to offlineDateLong in the other overload.
  return GetPlayerStateStr(isOnline, TimeOf(offlineTime.empty() ? offlineDate : offlineTime));
}
std::string TheTrialOfBraveFriendItem::GetPlayerStateStr(bool isOnline, int64 offlineTime) {
  if (isOnline) return "[6fce7f]" + GetUIText("uiFriendOnline") + "[-]";
  const int64 since = offlineTime > 0 ? offlineTime : offlineDateLong;
  // The clock is divided by 1000 to match offline times, which are in seconds. Someone who left
  // two hours ago is passed on as 7200.
  const int64 now = TimeUtil::GetDateTime() / 1000;
  return "[9fb2c0]" + PlayerInfoItem::GetOfflineTimeFormat(static_cast<int32>(now - since)) + "[-]";
}

// ---- Come along!

void TheTrialOfBraveFriendItem::OnClickBtn() {
  // Checked before the ways part, so the level counts for images as well. Without an unlock row
  // nobody is refused.
  auto unlock = DataManager::Instance()->GetFunctionOpen(FunctionType::TTOB);
  if (unlock && level < unlock->role_level()) return Refuse("uiTTOBS_TipReqfriendErrorTip");
  if (!isOnline)
    return GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiTTOBS_TipReqImageTip", PopDlgStyle::PS_YESNO,
                                                 On<&TheTrialOfBraveFriendItem::InvitationImage>(this));
  Tip("uiTTOBS_TipReqfriendTip", {CommonUtil::Typed(rolename)});
  lbbtn->SetText(GetUIText("uiTTOBS_HaveReqBtn"));
  // Off until Ready runs again, so that repeated clicks do not send more invitations.
  if (auto box = btn->Get<Collider>()) box->SetEnabled(false);
  auto room = MultiplayManager::Instance()->RoomProperty;
  CClientSendMessage::SendRoomSingleInviteReq(roleid, room->RoomName, room->RoomPasswordLock,
                                              static_cast<int32>(MultiplayerType::BossRush), kSeats);
}

// Takes an image of another player along, which needs no room.
void TheTrialOfBraveFriendItem::InvitationImage() {
  if (GameNetPortal::Instance()->ConnectPlayerDic.size() > 1)
    return Tip("PushTipRoomIsFull");         // a friend has come during the question
  if (!object->ActiveInHierarchy()) return;  // his room was lost during the question
  auto store = Store();
  UINetWaitting::WaitForSeconds("bossRush.InvitationImage", 3, nullptr, true);
  // Slot 0 must exist before it is written; a longer list keeps its other entries.
  store->warriorFriends.resize(std::max<size_t>(store->warriorFriends.size(), 1));
  store->warriorFriends[0] = roleid;
  GameNetPortal::Instance()->StopConnection(false);
  // Both ways end here: a robot's data is at hand and announced at once, while another player's
  // comes with the answer to the request.
  auto seat = [](const Shared<Proto::CS::OtherRoleInfoRes>& image) {
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::OtherRole_Info, 0, image);
  };
  if (!isRobot) return CClientSendMessage::SendGetOtherRoleInfoReq(roleid, false, seat);
  // Stored before he is announced, so that a listener can already look him up by id.
  store->OtherRoleInfoResDic[roleid] = RobotInfo;
  seat(RobotInfo);
}

void TheTrialOfBraveFriendItem::Fields(FieldList& f) {
  f("name_", name_)("level_", level_)("battleNum", battleNum)("lbState", lbState)("lbbtn", lbbtn)("btn", btn);
  f("imageObj", imageObj)("camp", camp)("icon", icon);
}

// ---- Channels

void TTOBchannelItem::InitCamp(const std::string& name, Click click) {
  InitWorld(name, std::move(click));
  PlayerInfoItem::LoadCampIcon(Store()->RoleBaseInfo->camp(), icon, 1);
}
void TTOBchannelItem::InitGuild(const std::string& name, Click click) {
  InitWorld(name, std::move(click));
  GuildInfoPanel::GuildIconLoad(Store()->GuildNetInfo()->guildIcon, icon);
}
// The part common to all three kinds of channel. Called directly, it leaves the icon as it is,
// while the other two load their own afterwards.
void TTOBchannelItem::InitWorld(const std::string& name, Click click) {
  BindClick(btn, std::move(click));
  name_->SetText(name);
}
void TTOBchannelItem::Fields(FieldList& f) { f("btn", btn)("name_", name_)("icon", icon); }
