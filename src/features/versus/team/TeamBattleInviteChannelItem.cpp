/*
 * Shows one chat channel in the invitation list and limits how often it can be invited. Init sets
 * name and icon and keeps the callback; a click checks the channel's last invitation and only then
 * calls it. Those times are kept in one global map, so they outlast the line and the room.
 */
#include "features/versus/team/TeamBattleInviteChannelItem.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "cs/cs_chat.pb.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildInfoPanel.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

// Server's time of each channel's last one, s.
static int64& LastInvitation(Proto::CS::ChannelType channel) {
  // A channel that hasn't been used yet gets an entry of 0, which lies far enough back to let the
  // first invitation through.
  return Global<Map<Proto::CS::ChannelType, int64>>()[channel];
}

void TeamBattleInviteChannelItem::Fields(FieldList& f) {
  f("spChannel", spChannel)("lbChanelName", lbChanelName)("btnInvite", btnInvite);
}

void TeamBattleInviteChannelItem::Init(Proto::CS::ChannelType channelType, Action<Handle<SceneObject>> callback) {
  this->channelType = channelType;
  clickInviteCallback = callback;
  auto store = Store();
  // Camp, guild and world are the channels known here; another type leaves name and icon
  // untouched.
  if (channelType == Proto::CS::CT_CampChannel) {
    lbChanelName->SetText(GetUIText("uiCampChannel"));
    PlayerInfoItem::LoadCampIcon(store->RoleBaseInfo->camp(), spChannel, 1);
  } else if (channelType == Proto::CS::CT_GuildChannel) {
    lbChanelName->SetText(GetUIText("uiGuildChannel"));
    GuildInfoPanel::GuildIconLoad(store->GuildNetInfo()->guildIcon, spChannel);
    // The guild's icon needs a width and position of its own in this line.
    spChannel->SetWidth(60);
    spChannel->object->localPosition = {};
  } else if (channelType == Proto::CS::CT_WorldChannel) {
    lbChanelName->SetText(GetUIText("uiWorldChannel"));
    spChannel->spriteName = "icon_touxiang";
    spChannel->color = Color::white;
  }
  BindClick(btnInvite, On<&TeamBattleInviteChannelItem::OnClickInvite>(this));
}

void TeamBattleInviteChannelItem::OnClickInvite(Handle<SceneObject> go) {
  constexpr int64 cdTime = 20;  // s
  const int64 now = TimeUtil::GetDateTime() / 1000;
  int64& last = LastInvitation(channelType);
  // With the last one at 1000 and now at 1005, the tip says 20 + 1000 - 1005 = 15 seconds. A last
  // time that lies ahead of now, as after a clock change, doesn't block.
  if (now >= last && now - last <= cdTime) return Refuse("PushTipInviteInCD", {std::to_string(cdTime + last - now)});
  Click();
  // last is a reference into the map, so this holds for every line with the same channel.
  last = now;
  clickInviteCallback(go);
}
