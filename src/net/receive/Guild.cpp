/*
 * Keeps the player's own guild in step with the server and tells the screens about guilds,
 * applicants, members, idle rewards and altars. The shared state is the store's GuildData, reached
 * by Own(): handlers change it first and send events after, because many events carry no data.
 * Joining, founding and leaving all pass through HandleGuildInfo, which replaces the whole guild.
 * Lists of guilds, news and applicants aren't kept here but go straight to an open screen or into
 * an event.
 */
#include "net/send/Guild.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_guild.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildScreen.h"
#include "features/guild/GuildScreenControl.h"
#include "features/session/InCity.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/records/GuildAltars.h"
#include "net/send/Social.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;
using CommonUtil::Typed;

namespace CHandleRecveMsg {
namespace {

// There is an object even for a player without a guild; BeInGuild tells the two cases apart.
Shared<GuildData> Own() { return Store()->GuildNetInfo(); }

// "7,9"; one that is no number, and nothing of it counts.
template <class Id>
std::vector<Id> Ids(const std::string& text) {
  std::vector<Id> ids;
  for (auto& part : Split(text, ',')) {
    auto id = ParseNumber<Id>(part);
    // "7,x,9" gives up the whole list, not just the x. The next line relies on Give not returning,
    // as it reads the number unchecked.
    if (!id) Give("unreadable ids: " + text);
    ids.push_back(*id);
  }
  return ids;
}

// ---- Guilds

void HandleGuildListRes(Shared<ResGuildList> guilds) {
  // With the screen closed the list is dropped; it is kept nowhere else.
  if (auto screen = GameUIRoots::Get<GuildScreen>())
    Guard("the list of guilds", [&] { screen->control->guildListPanel->HandleGuildListRes(*guilds); });
}

void HandleGuildSearchRes(Shared<ResGuildList> found) {
  std::vector<GuildSimpleInfo> guilds;
  for (auto& guild : found->GuildList) guilds.emplace_back(guild);
  Tell<UIMsg::Guild_Search>(guilds);
}

// True as long as the sign has no value. It is only read here, so asking twice gives the same
// answer.
bool IsFirst() { return Store()->GetSignStrValueWithOutClear(SignValueConst::FirstJoinGuild).empty(); }

// Also the first to tell who came or went while he was away, or his line broken.
void HandleGuildInfoRes(Shared<ResGuildInfo> guild) {
  // Both are taken before HandleGuildInfo overwrites them. The list is a copy, since a reference
  // would show the new members and nobody would be missed.
  const int32 before = Own()->guildId;
  const auto members = Own()->GuildMemberInfoList;
  Own()->HandleGuildInfo(*guild);
  // With 1, 2 and 3 before and 1 and 3 now, only 2 is announced as gone. After leaving the guild
  // this names all the former members.
  for (auto& member : members)
    if (!Own()->GetFromGuildMemberInfoList(member->roleId)) Tell<UIMsg::Guild_Member_Reduce>(member->roleId);
  const bool isMember = Own()->BeInGuild();
  if (isMember && IsFirst()) GuildScreen::NoteFirstJoin();
  // Only a new id counts: from no guild to 7, or from 7 to 9, sends Guild_Create; from 7 to none
  // sends Guild_Exit. The same guild loaded again sends neither.
  if (Own()->guildId != before) isMember ? Tell<UIMsg::Guild_Create>() : Tell<UIMsg::Guild_Exit>();
  Tell<UIMsg::Guild_Info>();
  RedPointManager::Instance()->CheckFunctionDailyRedPoint(FunctionType::GuildSystem);
  Tell<UIMsg::Guild_Camp_Change>();
}

// Behind the reward for the first guild, if there is one: its page has the same place.
void Welcome(Action<> tell) {
  // The tip is handed over to the reward and not shown here, so that it can wait for its turn.
  // Without a reward it is shown at once.
  if (IsFirst())
    Guard("the reward for joining", [&] { GuildScreen::GiveFirstJoinReward(tell); });
  else
    tell();
}

void HandleGuildCreateRes(Shared<ResGuildCreate> founded) {
  GameUIRoots::Close<GuildGuideScreen>();
  ResGuildInfo guild;
  // The reply to founding has just the base part of a guild's info. Copying it leaves the rest at
  // its defaults, and HandleGuildInfo can serve both cases.
  static_cast<ResGuildCreate&>(guild) = *founded;
  Own()->HandleGuildInfo(guild);
  Tell<UIMsg::Guild_Create>();
  Welcome([] { Tip("PushTipGuildCreateSuccess"); });
  Tell<UIMsg::Guild_Camp_Change>();
}

// Somebody in the guild has accepted the player, perhaps while he was elsewhere in the game. So
// the reward is offered only if the guild screen is open, and noted for later if not.
void HandleGuildApplySuccessTrap(Shared<ResGuildInfo> guild) {
  GameUIRoots::Close<GuildGuideScreen>();
  Own()->HandleGuildInfo(*guild);
  CClientSendMessage::SendChatMsgListGet(3);  // what its members have said so far
  Tell<UIMsg::Guild_Create>();
  // The name is copied now, because the tip may be shown later, when the own guild has changed.
  auto tell = [name = Typed(Own()->guildName)] { Tip("PushTipPassApplyForGuild", {name}); };
  if (GameUIRoots::Get<GuildScreen>()) {
    Welcome(tell);
  } else {  // the reward waits for the next one
    tell();
    if (IsFirst()) GuildScreen::NoteFirstJoin();
  }
  Tell<UIMsg::Guild_Camp_Change>();
}

// Shared by leaving and being dismissed. An empty guild info resets the own data before Guild_Exit
// goes out; Guild_Camp_Change is left to the callers.
void LeaveGuild(const char* tip) {
  Own()->HandleGuildInfo(ResGuildInfo());
  Store()->guildMessageList.clear();  // the next one has its own
  Tip(tip);
  Tell<UIMsg::Guild_Exit>();
}
void HandleGuildExitRes(const CNetRecvMsg&) {
  LeaveGuild("PushTipGuildExitSuccess");
  Tell<UIMsg::Guild_Camp_Change>();
}

void HandleGuildDynamicRes(Shared<ResGuildDynamic> news) {
  // The news goes to the open panel, after GuildData has converted it; a closed screen has to ask
  // again.
  if (auto screen = GameUIRoots::Get<GuildScreen>())
    screen->control->guildInfoPanel->InitGuildDynamicList(GuildData::HandleGuildDynamicInfoList(news->GuildDynamic));
}

void HandleGuildNotice(Shared<GuildNotice> change) { Own()->guildNotice = change->notice; }
void HandleGuildApplyOptionChangeRes(Shared<ResGuildApplyOptionChange> change) {
  // Only the two changed fields are replaced, the rest of the guild stays as it is. The row below
  // names the event for it.
  Own()->joinLevel = change->joinLv;
  Own()->operationType = change->operationType;
}

// ---- Applications

void HandleGuildApplyRes(Shared<ResGuildApply> reply) { Tell<UIMsg::Guild_Apply>(Ids<int32>(reply->guildIds)); }

void HandleGuildApplyListRes(Shared<ResGuildApplyList> applicants) {
  if (auto screen = GameUIRoots::Get<GuildScreen>())
    screen->control->guildInfoPanel->InitGuildApplyList(GuildData::HandleGuildApplyList(applicants->memberList));
}

void HandleGuildApplyHandleRes(Shared<ResGuildApplyHandle> reply) {
  // Type 0 just takes the applicants off the list. Type 1 asks for the guild anew, and
  // HandleGuildInfoRes then brings the members up to date. Other types do nothing.
  if (reply->type == 0) Tell<UIMsg::Guild_Apply_Reduce>(Ids<uint64>(reply->roleIds));
  if (reply->type == 1) CClientSendMessage::SendGuildInfoReq();
}
void HandleGuildApplyFailTrap(Shared<TrapGuildApplyFail> trap) {
  Tell<UIMsg::Guild_Apply_Reduce>(Ids<uint64>(trap->roleIds));
}

void HandleGuildApplyTrap(Shared<TrapGuildApply> trap) {
  auto& role = trap->roleInfo;
  GuildApplyInfo applicant;
  applicant.UID = role.UserId;
  applicant.Name = role.UserName;
  applicant.CP = role.ZDL;
  applicant.LV = role.UserLv;
  applicant.TopLv = role.TopLv;
  // A job of 0 is left out, so the default of GuildApplyInfo stays.
  if (role.JOB != 0) applicant.job = role.JOB;
  applicant.IsOnLine = role.IsOnLine;
  applicant.offlineTime = role.offlineTime;
  applicant.HeadshotId = role.HeadshotId;
  applicant.HeadframeId = role.HeadframeId;
  applicant.TitleId = role.TitleId;
  // The converter works on lists, so the applicant goes in as a list of one and is taken out
  // again.
  Tell<UIMsg::Guild_Apply_Add>(GuildData::HandleGuildApplyList({applicant})[0]);
  // The event is for everybody, the tip only for the president and only in the city.
  if (Own()->IsPresident() && IsInCity()) Tip("uiGuildApplicant", {Typed(role.UserName)});
}

// ---- Members

void HandleGuildMemberAddTrap(Shared<TrapGuildMemberAdd> trap) {
  Own()->AddToGuildMemberInfoList(trap->memberInfo);
  // The guild's force is a running sum: 1000 with a newcomer of 200 makes 1200.
  // HandleGuildMemberExitTrap takes the member's share off again.
  Own()->guildFightForce += trap->memberInfo.Power;
  // Both events carry lists of roles, even for one. He is a member now, so he also leaves the
  // applicants.
  const std::vector<uint64> roles = {trap->memberInfo.UID};
  Tell<UIMsg::Guild_Member_Add>(roles);
  Tell<UIMsg::Guild_Apply_Reduce>(roles);
}

void HandleGuildMemberExitTrap(Shared<TrapGuildMember> trap) {
  // The trap gives only an id, so the force to subtract comes from the stored member. An unknown
  // id leaves the sum alone, yet the event is still sent.
  if (auto gone = Own()->GetFromGuildMemberInfoList(trap->roleId, true)) Own()->guildFightForce -= gone->fightForce;
  Tell<UIMsg::Guild_Member_Reduce>(trap->roleId);
}
void HandleGuildMemberDismissTrap(Shared<TrapGuildMember> trap) {
  // The same trap tells the dismissed player and those who stay: he loses the guild, they lose a
  // member.
  if (trap->roleId == Store()->roleId)
    LeaveGuild("PushTipBeKickOutOfTheGuild");
  else
    HandleGuildMemberExitTrap(trap);
  Tell<UIMsg::Guild_Camp_Change>();
}

// One body for both rows. The time of leaving is set only when he goes offline.
template <bool isOnline>
void HandleGuildMemberOnline(Shared<TrapGuildMember> trap) {
  if (auto member = Own()->GetFromGuildMemberInfoList(trap->roleId)) {
    member->isOnline = isOnline;
    // Kept in the larger unit: 5000 from GetDateTime becomes 5.
    if (!isOnline) member->offlineTime = TimeUtil::GetDateTime() / 1000;
  }
  Tell<UIMsg::Guild_Member_InfoChange>(trap->roleId);
}

void HandleGuildGetInteractedTrap(Shared<ResPlayerInteract> trap) {
  constexpr int32 kHealing = 1;
  // Other kinds of interaction have no effect here. The level gets the amount as text.
  if (trap->type == kHealing)
    XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_RecoverPlayerHp, {"0.5"});
}

// ---- Altars

void FloatTip(const std::string& text) { UISuspendTextMgr::PushCommonTipText(text, false); }
std::string Position(int32 position) { return GuildData::GetPositonName(static_cast<GuildPosition>(position)); }

// The two guilds that fight for it are told, each in its own words.
void TellOfAltar(int32 guild, const std::string& who, const char* own, const char* enemy) {
  // With own guild 7 and enemy 9, an altar taken by 7 gives the own words, by 9 the enemy's, and
  // by 4 no key and no tip.
  const char* key = guild == Own()->guildId ? own : guild == Own()->enemyGuildId ? enemy : nullptr;
  // A guild of 0 could equal an own or enemy id that isn't set, so it is ruled out.
  if (key && guild != 0) FloatTip(GetUIText(key, {Typed(who)}));
}
void HandleGuildAltarOccupyStartTrap(Shared<TrapGuildAltarOccupyStart> trap) {
  TellOfAltar(trap->GuildInfo.GuildId, trap->GuildInfo.UserName, "AltarTips 1", "AltarTips 2");
}
void HandleGuildAltarOccupyFinishTrap(Shared<TrapGuildAltarOccupyFinish> trap) {
  // Saved before the event, whose listeners look up the holder.
  Own()->altarGuildId = trap->GuildInfo.GuildId;
  Tell<UIMsg::Guild_Camp_Change>();  // it takes the colour of who holds it
  TellOfAltar(trap->GuildInfo.GuildId, trap->GuildInfo.UserName, "AltarTips 3", "AltarTips 4");
}

void HandleGuildMemberBePlunderTrap(Shared<TrapGuildMemberBePlunder> trap) {
  auto& robber = trap->MemberInfo;
  // The sentence itself is the key. Its three places take the guild, the position and the name, in
  // this order.
  FloatTip(GetUIText("旅团{0}{1}{2}掠夺了你的挂机奖励",
                     {Typed(robber.GuildName), Position(robber.Position), Typed(robber.UserName)}));
}
void HandleGuildMemberHelpTrap(Shared<TrapGuildMemberHelp> trap) {
  FloatTip(GetUIText("旅团{0}{1}帮助你领取了挂机奖励",
                     {Position(trap->MemberInfo.Position), Typed(trap->MemberInfo.UserName)}));
  // Builds the reply that a request for help would bring, with the player as the one helped, so
  // the listeners of that event serve both cases.
  auto helped = MakeShared<ResGuildHURewardGetHelp>();
  helped->be_user_id = Store()->roleId;
  Tell<UIMsg::Guild_HUReward_GetHelp>(helped);
}

void HandleGuildHURewardPlunderRes(Shared<ResGuildHURewardPlunder> reply) { Tell<UIMsg::Guild_Plunder>(reply->Reward); }
void HandleGuildHURewardFirstPlunderRes(Shared<ResGuildHURewardPlunder> reply) {
  // Cleared before the event goes out, so a screen that redraws on it no longer sees a first
  // plunder.
  Own()->isFirstPlunder = false;
  HandleGuildHURewardPlunderRes(reply);
}

}  // namespace

std::span<const Handler> GuildHandlers() {
  // The rows belong to three modules: guild, activity and guild ranking. Told rows pass a reply on
  // as an event without changing the guild's data here. A refused request for help shows a tip in
  // place of a dialog.
  static constexpr Handler handlers[] = {
      {CT_Guild, CC_GuildListRes, Into<HandleGuildListRes>},
      {CT_Guild, CC_GuildSearchRes, Into<HandleGuildSearchRes>},
      {CT_Guild, CC_GuildCreateRes, Into<HandleGuildCreateRes>},
      {CT_Guild, CC_GuildInfoRes, Into<HandleGuildInfoRes>},
      {CT_Guild, CC_GuildMemberListRes, Into<&NetDataMgr::HandleGuildMemberListRes>},
      {CT_Guild, CC_GuildExitRes, By<HandleGuildExitRes>},
      {CT_Guild, CC_GuildDynamicRes, Into<HandleGuildDynamicRes>, Silent},
      {CT_Guild, CC_GuildNoticeChangeRes, Into<HandleGuildNotice>},
      {CT_Guild, CC_GuildNoticeChangeTrap, Into<HandleGuildNotice, UIMsg::Guild_Notice_Change>},
      {CT_Guild, CC_GuildApplyOptionChangeRes, Into<HandleGuildApplyOptionChangeRes, UIMsg::Guild_Apply_Option>},

      {CT_Guild, CC_GuildApplyRes, Into<HandleGuildApplyRes>},
      {CT_Guild, CC_GuildApplyListRes, Into<HandleGuildApplyListRes>, Silent},
      {CT_Guild, CC_GuildApplyHandleRes, Into<HandleGuildApplyHandleRes>},
      {CT_Guild, CC_GuildApplySuccessTrap, Into<HandleGuildApplySuccessTrap>},
      {CT_Guild, CC_GuildApplyFailTrap, Into<HandleGuildApplyFailTrap>},
      {CT_Guild, CC_GuildApplyTrap, Into<HandleGuildApplyTrap>},

      {CT_Guild, CC_GuildMemberAddTrap, Into<HandleGuildMemberAddTrap>},
      {CT_Guild, CC_GuildMemberExitTrap, Into<HandleGuildMemberExitTrap>},
      {CT_Guild, CC_GuildMemberDismissTrap, Into<HandleGuildMemberDismissTrap>},
      {CT_Guild, CC_GuildMemberOnlineTrap, Into<HandleGuildMemberOnline<true>>},
      {CT_Guild, CC_GuildMemberOfflineTrap, Into<HandleGuildMemberOnline<false>>},
      {CT_Guild, CC_GuildRoleInfoRes, Told<Nothing>},
      {CT_Guild, CC_GuildOnlineMemberRes, Told<Nothing>},
      {CT_Guild, CC_GuildMemberCurrentStateRes, Told<GuildMemeberCurState, UIMsg::Guild_RefreshMemberStatus>},
      {CT_Guild, CC_GuildGetAllMemberStateRes, Told<ResGuildGetAllMemberState, UIMsg::Guild_GetGuildAllMemberState>},
      {CT_Guild, CC_GuildGetInteractedTrap, Into<HandleGuildGetInteractedTrap>},

      {CT_Guild, CC_GuildHURewardListRes, Told<ResGuildHURewardList, UIMsg::Guild_HUReward_List>},
      {CT_Guild, CC_GuildHURewardGetRes, Told<ResGuildHURewardGet, UIMsg::Guild_HUReward_Get>},
      {CT_Guild, CC_GuildHURewardGetHelpRes, Told<ResGuildHURewardGetHelp, UIMsg::Guild_HUReward_GetHelp>,
       CommonNetErrorTipsEx},
      {CT_Guild, CC_GuildHURewardGetPlunderRes, Into<HandleGuildHURewardPlunderRes>},
      {CT_Guild, CC_GuildHURewardFirstPlunderRes, Into<HandleGuildHURewardFirstPlunderRes>},
      {CT_Guild, CC_GuildDailyBoxRes, Told<Nothing>},
      {CT_Guild, CC_GuildAltarInfoRes, Told<ResGuildAltarInfo, UIMsg::Guild_Altar_Info>},
      {CT_Guild, CC_GuildAltarStateTrap, Told<TrapGuildAltarState, UIMsg::Guild_Altar_StateChange>},
      {CT_Guild, CC_GuildAltarOccupyStartTrap, Into<HandleGuildAltarOccupyStartTrap>},
      {CT_Guild, CC_GuildAltarOccupyFinishTrap, Into<HandleGuildAltarOccupyFinishTrap, UIMsg::Guild_Altar_OccupyFinish>,
       Silent},
      {CT_Guild, CC_GuildMemberBePlunderTrap, Into<HandleGuildMemberBePlunderTrap>},
      {CT_Guild, CC_GuildMemberHelpTrap, Into<HandleGuildMemberHelpTrap>},

      {CT_Activity, CC_GuildGraceClaimRes, Into<&NetDataMgr::HandleGuildGraceClaimRes>, Silent},
      {CT_GuildRank, CC_GuildSeasonInfoRes, Into<&NetDataMgr::HandleGuildSeasonInfoRes>},
      {CT_GuildRank, CC_GuildRankInfoRes, Into<&NetDataMgr::HandleGuildRankInfoRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
