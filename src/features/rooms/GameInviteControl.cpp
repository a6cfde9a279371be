/*
 * Fills the two lists of an invitation panel, people and chat channels, and posts invitations into
 * the channel that is picked. Init makes one row per channel and hangs RefreshFriends on the
 * friend and guild messages, so that the people are listed anew from the store when either
 * changes. The rows of people stay in friends_ and are used again; whether a row is shown says if
 * it counts, and IsOfUse relies on that. The static functions need no panel: they work on the
 * store, the portal's members and the current room.
 */
#include "features/rooms/GameInviteControl.h"

#include "audio/SoundManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_chat.pb.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/guild/GuildData.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/versus/team/TeamBattleInviteChannelItem.h"
#include "features/versus/team/TeamBattleInviteFriendItem.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/records/Chat.h"
#include "net/send/Social.h"
#include "ui/SmallWords.h"

using enum Proto::CS::ChannelType;

void GameInviteControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("toggleFriend", toggleFriend)("toggleChannel", toggleChannel)("itemFriend", itemFriend)("itemChannel", itemChannel);
  f("gridFriend", gridFriend)("gridChannel", gridChannel);
}

static FriendCacheInfos Members() {
  FriendCacheInfos members;
  // This is a copy, so turning it round leaves the order of the store's own list as it is.
  auto guild = Store()->GuildNetInfo()->GuildMemberInfoList;
  std::ranges::reverse(guild);  // newest first
  for (auto& member : guild) {
    if (!member->isOnline || member->roleId == Store()->roleId) continue;
    auto& info = *members.emplace_back(MakeShared<FriendCacheInfo>());
    info.roleId = member->roleId;
    info.name = member->roleName;
    info.level = member->roleLevel;
    info.topLevel = member->TopLevel;
    info.roleJob = member->roleJob;
    info.skillType = member->roleSkillType;
    info.fightForce = member->fightForce;
    info.camp = member->camp;
    info.isOnline = true;
  }
  return members;
}

void GameInviteControl::Init(Options options) {
  options_ = std::move(options);
  isInit_ = true;
  Show(itemFriend, false);
  Show(itemChannel, false);
  for (auto channel : options_.channels) {
    auto row = AddChild(gridChannel->object, itemChannel);
    row->Init(channel, [channel] { InviteChannel(channel); });
  }
  gridChannel->Reposition();
  RefreshFriends();
  for (auto event : {UIMsg::Friend_ListGet, UIMsg::Friend_List_Add, UIMsg::Friend_List_Reduce, UIMsg::Guild_Info,
                     UIMsg::Guild_Member_InfoChange, UIMsg::Guild_Member_Add, UIMsg::Guild_Member_Reduce})
    MessageDispatcher<UIMsg>::AddListener(event, On<&GameInviteControl::RefreshFriends>(this));
  // The listeners stand before the list is asked for, so a change that the answer brings is heard.
  // Until then the list shows what the store had already.
  CClientSendMessage::SendFriendListGetReq();
  BindClick(toggleFriend, {this, [this] { OnToggle(true); }});
  BindClick(toggleChannel, {this, [this] { OnToggle(false); }});
  ShowFriends(true);
}

void GameInviteControl::RefreshFriends() {
  // A guild or friend message means nothing yet while options_ doesn't say which grid and which
  // people are wanted.
  if (!isInit_) return;
  constexpr size_t kMost = 30;
  auto grid = options_.isForGuild ? gridChannel : gridFriend;
  FriendCacheInfos friends;
  if (options_.isForGuild)
    friends = Members();
  else
    for (auto& [role, friendInfo] : Store()->FriendInfo()->FriendDic) friends.push_back(friendInfo);
  // Who is online comes first because only kMost rows are given out. With 40 friends, 12 of them
  // online and nobody in the room, the 12 are listed and 18 of the others follow.
  Sort(friends, [](auto& a, auto& b) { return a->isOnline && !b->isOnline; });  // not all have a place
  size_t shown = 0;
  for (auto& friendInfo : friends) {
    if (shown == kMost) break;
    // Skipped before shown grows, so members of the room take no place from the others.
    if (IsInRoom(friendInfo->name)) continue;
    // A new row is made only when the old ones are used up: with 5 rows and 8 people, three are
    // added.
    if (shown == friends_.size()) friends_.push_back(AddChild(grid->object, itemFriend));
    Show(friends_[shown], true);
    friends_[shown++]->InitFriendInfo(friendInfo, options_.withMirrors);
  }
  // Rows left over are hidden, not destroyed. They must be hidden, or IsOfUse would count people
  // who are no longer listed.
  for (size_t i = shown; i < friends_.size(); i++) Show(friends_[i], false);
  grid->Reposition();
}

bool GameInviteControl::IsOfUse() const {
  auto rooms = MultiplayManager::Instance();
  // Computer players take seats as well: a room for 2 with one member and one of them gives 2 < 2,
  // so no seat is free.
  const size_t taken = GameNetPortal::Instance()->ConnectPlayerDic.size() + rooms->AIRoleInfoList.size();
  return taken < static_cast<size_t>(rooms->RoomProperty->MaxRoomNum) &&
         std::ranges::any_of(friends_, [](auto& row) { return row->object->ActiveSelf(); });
}

void GameInviteControl::CloseBefore(Handle<SceneObject> shade, const Action<>& close) {
  constexpr float kMoment = 0.5f;  // s
  if (!shade->ActiveSelf()) return;
  // The copy has to be made before close runs, while the shade is still shown. It is destroyed
  // half a second later.
  auto stays = shade->Copy(shade->Parent());
  close();
  Invoke({this, [stays] { Destroy(stays); }}, kMoment);
}

void GameInviteControl::OnToggle(bool friends) {
  SoundManager::PlayUISound(options_.tabSound);
  ShowFriends(friends);
}
void GameInviteControl::ShowFriends(bool on) {
  Show(gridFriend, on);
  Show(gridChannel, !on);
}

bool GameInviteControl::IsInRoom(const std::string& userName) {
  // An entry can be there without its user data, hence the check before the name is read.
  return std::ranges::any_of(GameNetPortal::Instance()->ConnectPlayerDic,
                             [&](auto& member) { return member.value && member.value->UserName == userName; });
}

std::vector<Proto::CS::ChannelType> GameInviteControl::OpenChannels() {
  std::vector channels{CT_WorldChannel};
  if (Store()->MyCamp() != 0) channels.push_back(CT_CampChannel);
  return channels;
}
std::vector<Proto::CS::ChannelType> GameInviteControl::AllChannels() {
  auto channels = OpenChannels();
  if (Store()->GuildNetInfo()->BeInGuild()) channels.push_back(CT_GuildChannel);
  return channels;
}

void GameInviteControl::InviteChannel(Proto::CS::ChannelType channel) {
  Tip("uiSendMoreInviteTips");
  // There must be a current room here, as its record is read without a check.
  const std::string text = InvitationText(*MultiplayManager::Instance()->RoomProperty);
  switch (channel) {
    case CT_CampChannel: return CClientSendMessage::SendChatCampMsgSendReq(text, kInvitation);
    case CT_GuildChannel: return CClientSendMessage::SendChatGuildMsgSendReq(text, kInvitation);
    // Whatever is neither camp nor guild goes to the world channel.
    default: return CClientSendMessage::SendChatWorldMsgSendReq(text, kInvitation);
  }
}
std::string GameInviteControl::InvitationText(const CustomRoomProperty& room) {
  // InviteConverseInfo splits this at the semicolons, so order and separator must agree with
  // SetConverseContext. Room A with password 12, mode 7 and two seats becomes "A;12;7;2".
  std::string text = room.RoomName + ";" + room.RoomPasswordLock + ";" + std::to_string(room.BattleMode) + ";" +
                     std::to_string(room.MaxRoomNum);
  // The reader takes a fifth part for team battles only, so other modes end after the seats.
  if (MultiplayerType{room.BattleMode} == MultiplayerType::TeamBattle)
    text += ";" + std::to_string(room.MatchingFightForce);
  return text;
}
