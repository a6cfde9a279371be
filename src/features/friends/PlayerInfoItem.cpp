/*
 * Fills one row of a player list, whichever list that is. Every function named InitSomething keeps
 * its record, writes the common part through UpdatePlayerInfo and binds the clicks of its kind of
 * row; Init for a ranking place writes its texts itself. ShowHead stores role, job and skill in
 * the row, so that the head can be drawn again whenever new head data is announced or the row is
 * enabled. Clicks change hardly anything here: they send a request or a message, and whoever
 * listens for the outcome refreshes the rows.
 */
#include "features/friends/PlayerInfoItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_camp_level.pb.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/chat/MessageList.h"
#include "features/rooms/GameNetPortal.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Rooms.h"
#include "net/send/Social.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using enum UISoundID;

void PlayerInfoItem::Fields(FieldList& f) {
  // Everything is optional because templates differ in what they have. Code that uses a widget
  // directly has to test it first or rely on its template, as RefreshFriendAddInfo does with
  // gridButtonGroup.
  f("spHeadIcon", spHeadIcon, Optional)("spHeadframe", spHeadframe, Optional)("spLvFrame", spLvFrame, Optional);
  f("lbLevel", lbLevel, Optional)("lbName", lbName, Optional)("lbFightForce", lbFightForce, Optional);
  f("spCamp", spCamp, Optional)("lbState", lbState, Optional)("lbPosition", lbPosition, Optional);
  f("btnSelect", btnSelect, Optional)("btnAgree", btnAgree, Optional)("btnDisagree", btnDisagree, Optional);
  f("goRedPoint", goRedPoint, Optional)("goAddTip", goAddTip, Optional)("spBg", spBg, Optional);
  f("btnAddFriend", btnAddFriend, Optional)("gridButtonGroup", gridButtonGroup, Optional);
  f("goSelect", goSelect, Optional)("btnInvite", btnInvite, Optional)("goInvited", goInvited, Optional);
  f("lbNoMember", lbNoMember, Optional)("lbHUTime", lbHUTime, Optional)("scRewardList", scRewardList, Optional);
  f("gridRewardList", gridRewardList, Optional)("btnGetReward", btnGetReward, Optional);
  f("btnPlunder", btnPlunder, Optional)("goPlundering", goPlundering, Optional);
}

void PlayerInfoItem::Awake() {
  // The handler takes no data from the message, so each listening row draws its own head again
  // from the stored uid, whoever the news is about.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::HeadIcon_UpdateNetPlayerInfo,
                                        On<&PlayerInfoItem::UpdatePlayerHeadIconInfo>(this));
}

// ---- What all rows show

static std::string GetPlayerStateStr(bool isOnline, const std::string& offlineTime) {
  // The colour is markup within the text, and [-] ends it, so the label's own colour needn't
  // change.
  if (isOnline) return "[6fce7f]" + GetUIText("UISoicalScreen_Online") + "[-]";
  // Without a time the fixed offlineDate counts. That is so long ago that the row shows the
  // longest absence, 7 days. The clock gives milliseconds, hence the division by 1000 before the
  // two are compared.
  const int64 left = TimeOf(offlineTime.empty() ? PlayerInfoItem::offlineDate : offlineTime);
  const int64 passed = TimeUtil::GetDateTime() / 1000 - left;
  return "[9fb2c0]" + PlayerInfoItem::GetOfflineTimeFormat(static_cast<int32>(passed)) + "[-]";
}

void PlayerInfoItem::UpdatePlayerInfo(const FriendCacheInfo& info) {
  SetTxt(lbName, CommonUtil::Typed(info.name));
  SetTxt(lbLevel, NetDataMgr::GetLevelShow(info.level, info.topLevel));
  SetTxt(lbFightForce, info.fightForce);
  SetTxt(lbState, GetPlayerStateStr(info.isOnline, info.offLineTime));
  ShowHead(info.roleId, info.roleJob, info.skillType);
  // The badge is that of level 1 of the camp, whatever level the player has there.
  LoadCampIcon(info.camp, spCamp, 1);
}

// The three values must be stored before the drawing, which reads only the fields. They also serve
// the later calls from OnEnable and from the message.
void PlayerInfoItem::ShowHead(uint64 role, int32 job, int32 skill) {
  uid = role;
  roleId = job;
  skillType = skill;
  UpdatePlayerHeadIconInfo();
}
void PlayerInfoItem::UpdatePlayerHeadIconInfo() {
  if (uid == 0) return;  // a template, or not filled yet
  // Asked for anew where a broken line has lost it.
  HeadIconInfo::SetNetPlayerHeadshot(uid, spHeadIcon, roleId, skillType, true);
  if (spHeadframe) HeadIconInfo::SetNetPlayerHeadframeWithLv(uid, spHeadframe, spLvFrame, false);
}

void PlayerInfoItem::RefreshSpBg(int32 index) {
  // Even rows get picture 1 and odd rows picture 2: index 0 gives bg_tanchuang1, 1 gives
  // bg_tanchuang2, 2 gives bg_tanchuang1 again.
  if (spBg) spBg->spriteName = "bg_tanchuang" + std::to_string(index % 2 + 1);
}

bool PlayerInfoItem::IsHere(int64 seen) {
  constexpr int64 kMinute = 60;  // s
  // The argument is in seconds, the server's clock in milliseconds. Seen 59 s ago still counts as
  // here, 60 s ago doesn't; a time slightly ahead of the clock counts as here, too.
  return TimeUtil::GetServerTimestamp() / 1000 - seen < kMinute;
}
std::string PlayerInfoItem::GetOfflineTimeFormat(int32 seconds) {
  auto text = [](const char* unit, int32 number) {
    return GetUIText(std::string("UISocialScreen_OfflineTime") + unit, {std::to_string(number)});
  };
  // The limits themselves belong to the smaller unit: 86400 s is shown as 24 hours, 86401 s as 1
  // day. Division rounds down, so 200000 s is 2 days. Days stop at 7, and minutes start at 1,
  // which also covers zero and negative values.
  constexpr int32 kDay = 86400, kHour = 3600, kMinute = 60;
  if (seconds > kDay) return text("Day", std::min(seconds / kDay, 7));
  if (seconds > kHour) return text("Hour", seconds / kHour);
  return text("Minute", std::max(seconds / kMinute, 1));
}

const Map<int32, Map<int32, std::string>>& PlayerInfoItem::CampIconDic() {
  // Filled at the first call and kept for the whole program, so the table is read only once.
  auto& icons = Global<Map<int32, Map<int32, std::string>>>();
  if (!icons.empty()) return icons;
  for (auto& row : DataManager::Instance()->GetCampLevelList())
    icons[row->campid()][row->grouplevel()] = row->camp_icon();
  // Camp 0 gets an entry even if the table has none. This also keeps the map from staying empty,
  // which would make each call read the table again.
  if (!icons.contains(0)) icons[0][1] = "";
  return icons;
}

void PlayerInfoItem::LoadCampIcon(int32 camp, Handle<Sprite> sprite, int32 level) {
  // An unknown camp or level leaves the sprite as it is.
  auto* levels = CampIconDic().Find(camp);
  auto* name = levels ? levels->Find(level) : nullptr;
  if (name && sprite) CommonUtil::LoadSprite("Prefab/Atlas/$Icon/Kyv2IconCamp.prefab", *name, sprite);
}

// Loads no picture, as the job isn't read: it only makes the icon clickable, and does nothing at
// all unless isAbleClick is set.
void PlayerInfoItem::LoadJobIcon(int32, Handle<Sprite> headIcon, bool isAbleClick, Action<> onIconClick) {
  if (!isAbleClick) return;
  // The collider is what a click hits, so it gets the size of the widget. GetOrAdd lets a second
  // call reuse it.
  headIcon->object->GetOrAdd<BoxCollider>()->size = {static_cast<float>(headIcon->Width()),
                                                     static_cast<float>(headIcon->Height()), 0};
  BindClick(headIcon, [onIconClick] { onIconClick(); });
}

// ---- To chat with

void PlayerInfoItem::InitPlayerInfo(Shared<FriendCacheInfo> info, PlayerInfoType type) {
  // A row is filled again when its list changes, possibly with another player, so both fields
  // always change together. SocialFriendPanel compares this very pointer and the type to find the
  // row to mark.
  friendInfo = info;
  infoType = type;
  UpdatePlayerInfo(*info);
  // Only the friend list shows unread messages; the same friend's row among the recent chats has
  // no red point from here.
  Show(goRedPoint, type == PlayerInfoType::FriendInfo && info->unreadMsgCount > 0);
  BindClick(btnSelect, On<&PlayerInfoItem::OnClickBtnPlayerSelect>(this));
  BindClick(spHeadIcon, On<&PlayerInfoItem::OnClickBtnFriendHeadIcon>(this));
}

void PlayerInfoItem::OnClickBtnPlayerSelect(Handle<SceneObject>) {
  // Must be set before the message is sent: SocialFriendPanel's handler takes the player from
  // selectPlayer and ignores the message if the roles differ.
  selectPlayer = this;
  SoundManager::PlayUISound(BtnNormalClick);
  const uint64 role = friendInfo->roleId;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Chat_Player_Select, 0, role);  // what he writes now is for him
  // The history is asked for only while none is stored for this role, and never for somebody on
  // the black list.
  if (infoType != PlayerInfoType::BlackListInfo && !Store()->friendMessageListDic.contains(role))
    CClientSendMessage::SendChatFriendMsgListGetReq(role, 1, 20);  // selects him again
}

void PlayerInfoItem::OnClickBtnFriendHeadIcon() {
  SoundManager::PlayUISound(BtnNormalClick);
  SocialScreen::ShowProfile(uid);
}

void PlayerInfoItem::SetFriendSelect(bool isSelect, Handle<SelectionMark> mark) {
  Show(goSelect, isSelect);
  // All rows share one mark, which moves to the selected row. Deselecting leaves it where it is;
  // hiding it when no row is selected is up to the caller.
  if (isSelect) mark->MoveTo(object);
}

// ---- Friends to be

bool HasRoomOrTells() {
  // Plays the click sound for either outcome, so callers mustn't play one themselves. The limit is
  // exclusive: with a maximum of 50, 49 friends leave room and 50 don't, and then the dialog
  // opens.
  auto friends = Store()->FriendInfo();
  const bool hasRoom = static_cast<int32>(friends->FriendDic.size()) < friends->FriendMaxCount();
  SoundManager::PlayUISound(hasRoom ? BtnNormalClick : NoClick);
  if (!hasRoom)
    GameUIRoots::ShowDialogExWithLanguage("UIPopTips_FriendLimitTitle", "UIPopTips_FriendOverLimit",
                                          PopDlgStyle::PS_YES, nullptr);
  return hasRoom;
}

void PlayerInfoItem::InitFriendAddInfo(Shared<FriendCacheInfo> info, int32 index) {
  friendAddInfo = info;
  UpdatePlayerInfo(*info);
  RefreshSpBg(index);
  if (auto mark = goAddTip ? goAddTip->Get<Sprite>() : nullptr) CommonUtil::PictureSwitch(mark, "pic_YiShenQing");
  // Needs the uid that UpdatePlayerInfo has just stored.
  RefreshFriendAddInfo();
  BindClick(btnAddFriend, On<&PlayerInfoItem::OnClickBtnAddFriend>(this));
  BindClick(spHeadIcon, On<&PlayerInfoItem::OnClickBtnFriendHeadIcon>(this));
}
void PlayerInfoItem::RefreshFriendAddInfo() {
  // Somebody already asked shows the tip, a friend shows neither tip nor button, and anybody else
  // shows the button. The grid is laid out afterwards because a hidden entry changes the places of
  // the others.
  const bool isAsked = static_cast<bool>(Store()->FriendInfo()->GetFromFriendAddList(uid));
  Show(goAddTip, isAsked);
  Show(btnAddFriend, !isAsked && !Store()->FriendInfo()->IsInFriendDic(uid));
  gridButtonGroup->Reposition();
}
void PlayerInfoItem::OnClickBtnAddFriend() {
  // The button stays until RefreshFriendAddInfo is called again; the click itself only sends the
  // request.
  if (HasRoomOrTells()) CClientSendMessage::SendFriendApplyAllReq({friendAddInfo->roleId});
}

void PlayerInfoItem::InitFriendApplyInfo(Shared<FriendCacheInfo> info, int32 index) {
  friendApplyInfo = info;
  UpdatePlayerInfo(*info);
  RefreshSpBg(index);
  BindClick(btnAgree, On<&PlayerInfoItem::OnClickBtnAgreeFriendApply>(this));
  BindClick(btnDisagree, On<&PlayerInfoItem::OnClickBtnDisagreeFriendApply>(this));
  BindClick(spHeadIcon, On<&PlayerInfoItem::OnClickBtnFriendHeadIcon>(this));
}
void PlayerInfoItem::OnClickBtnAgreeFriendApply() {
  // Tested first, so that a second quick click neither sends the request again nor opens the
  // dialog. Refusing works the same way but needs no room among the friends.
  if (IsDoubleClick()) return;
  if (HasRoomOrTells()) CClientSendMessage::SendFriendAgreeAllReq({friendApplyInfo->roleId});
}
void PlayerInfoItem::OnClickBtnDisagreeFriendApply() {
  if (IsDoubleClick()) return;
  SoundManager::PlayUISound(BtnNormalClick);
  CClientSendMessage::SendFriendDisagreeReq({friendApplyInfo->roleId});
}

// ---- Into the player's room

void PlayerInfoItem::InitInvitePlayerInfo(Shared<FriendCacheInfo> info, int32 index) {
  invitePlayerInfo = info;
  UpdatePlayerInfo(*info);
  RefreshSpBg(index);
  BindClick(btnInvite, On<&PlayerInfoItem::OnClickInvitePlayer>(this));
}
void PlayerInfoItem::OnClickInvitePlayer() {
  // Leaves before the button is swapped, so the player's own row stays as it was.
  if (invitePlayerInfo->roleId == Store()->roleId) return Refuse("PushTipUnableYourself");
  // Swapped at once, without waiting for an answer, so that the same row can't invite twice. Name,
  // password and mode are read from the portal at the click, not when the list was filled.
  Show(btnInvite, false);
  Show(goInvited, true);
  Tip("PushTipSentMessage");
  auto portal = GameNetPortal::Instance();
  CClientSendMessage::SendRoomSingleInviteReq(invitePlayerInfo->roleId, portal->RoomName, portal->RoomPassword,
                                              portal->RoomPlayMode, 2);
}

// ---- Places

void PlayerInfoItem::Init(Shared<Proto::CS::TurntableLotteryRankInfo> info) {
  rankInfo = info;
  SetTxt(lbName, info ? CommonUtil::Typed(info->name()) : GetUIText("uiNotTips"));
  SetTxt(lbLevel, info && info->index() ? std::to_string(info->index()) : GetUIText("uiNotlisted"));
  Show(lbState, false);
}
