/*
 * Turns the text that GameInviteControl::InvitationText writes into a readable chat line, and a
 * click on it into the way to that room. The constructor notes sender and time, SetConverseContext
 * adds what the text says, and the click gets a copy of both. A click first checks this client and
 * the age of the line, then has the lobby searched; the room found there is compared with the line
 * before GameNetPortal::JoinRoom takes over.
 */
#include "features/rooms/InviteConverseInfo.h"

#include <memory>

#include "app/AppGlobal.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Label.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"
#include "features/session/MultiplayManager.h"
#include "lang/Numbers.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

class SocialScreen;

using Invitation = InviteConverseInfo::Invitation;

InviteConverseInfo::InviteConverseInfo(Handle<ConverseItem> item, const std::string& sendTime) : ConverseInfo(item) {
  invitation_.sender = item->RoleId();
  // A time that can't be read leaves 0, which makes the line far older than 15 minutes: a click is
  // then refused as expired.
  if (auto date = DateTime::Parse(sendTime)) invitation_.sendTime = date->Ticks();
}

// ---- Into the room

namespace {

void RefuseInvite(const std::string& reason) {
  UISuspendTextMgr::PushCommonTipText(reason);
  // By now the lobby connection is open for the search. A refusal has to close it, unlike those in
  // OnClickJoinRoom, which come before it.
  GameNetPortal::Instance()->StopConnection(true);
}

// Somebody else may have made another room of the same name.
bool IsTheSame(const Invitation& invitation, const CustomRoomProperty& room) {
  // Only team battles are compared; for other modes the name is enough. A line with limit 5000 no
  // longer fits once the listed room asks for 6000, even if the sender made both.
  return MultiplayerType{room.BattleMode} != MultiplayerType::TeamBattle ||
         (ParseNumber<uint64>(room.CreatorId) == invitation.sender &&
          room.MatchingFightForce == invitation.fightForceLimit);
}

void CheckRoomProperty(const Invitation& invitation, const Map<std::string, RelayRoom>& rooms) {
  // An empty name isn't looked up at all and counts as a room that doesn't exist.
  auto* listed = invitation.roomName.empty() ? nullptr : rooms.Find(invitation.roomName);
  if (!listed) return RefuseInvite(GetUIText("PushTipRoomNonExistent"));
  // Mode and limits are taken from the listed room, not from the line, which may be out of date.
  auto room = CustomRoomProperty::Of(*listed);
  const bool isRanked = MultiplayerType{room->BattleMode} == MultiplayerType::InstanceRank;
  std::string whyLocked;
  if (isRanked && !DataManager::Instance()->IsFunctionOpen(FunctionType::NutralMode, whyLocked))
    return RefuseInvite(whyLocked);
  if (!IsTheSame(invitation, *room)) return RefuseInvite(GetUIText("PushTipRoomInfoFailure"));
  if (auto* whyNot = WhyNot(*room)) return RefuseInvite(GetUIText(whyNot));
  // The password comes from the line, and must be in the record before JoinRoom passes it on.
  room->RoomPasswordLock = invitation.roomPassword;
  GameNetPortal::Instance()->JoinRoom(room);
  if (!InstanrankRoomItem::WaitsForHelp(*room)) GameUIRoots::Close<SocialScreen>();  // who is asked may decline
}

void OnClickJoinRoom(const Invitation& invitation) {
  constexpr int64 kValid = 900 * DateTime::kTicksPerSecond;
  // A search would run Prepare, and that would stop the connection to the team he is in.
  if (AppGlobal::isServer() || AppGlobal::isJustCliect()) return Refuse("uiInTeamTips");
  if (TimeUtil::GetDate().Ticks() - invitation.sendTime > kValid) return Refuse("PushTipMessageFailure");
  auto isWaiting = std::make_shared<bool>(true);  // later changes of the lobby don't count
  GameNetPortal::Instance()->LookForInvitation([=](const Map<std::string, RelayRoom>& rooms) {
    // The flag is shared because the callback may be copied: exchange yields true for the first
    // list and false for later ones, whichever copy is called.
    if (std::exchange(*isWaiting, false)) CheckRoomProperty(invitation, rooms);
  });
}

}  // namespace

// ---- The line

void InviteConverseInfo::SetConverseContext(const std::string& context) {
  constexpr int32 kWaitingRank = 7, kRank = 8;
  const auto parts = Split(context, ';');
  // A text that is too short changes neither the label nor the click.
  if (parts.size() < 3)
    return Logger::Error(LoggerChannel::UI_CHANNEL, "An invitation needs three parts, this one has ", parts.size(),
                         ": ", context);
  auto& room = invitation_;
  room.roomName = parts[0];
  room.roomPassword = parts[1];
  room.playMode = Ex::ParseInt(parts[2]);
  const bool isTeamBattle = MultiplayerType{room.playMode} == MultiplayerType::TeamBattle;
  // Parts four and five count for team battles only. With "3" and "5000" there, these are 3 seats
  // and a limit of 5000; if they are missing, or in another mode, 2 and 0.
  room.maxNum = isTeamBattle && parts.size() > 3 ? Ex::ParseInt(parts[3]) : 2;
  room.fightForceLimit = isTeamBattle && parts.size() > 4 ? Ex::ParseInt(parts[4]) : 0;

  // A ranked room that waits for help is named like a ranked one: 7 is looked up as 8. The mode in
  // the invitation stays 7.
  const std::string mode =
      GameNetPortal::GetPlayMode(MultiplayerType{room.playMode == kWaitingRank ? kRank : room.playMode});
  const std::string condition =
      room.fightForceLimit < 1 ? ""
                               : GetUIText("UISocialScreen_FightForceRequire", {std::to_string(room.fightForceLimit)});
  converseItem->ChatContext->SetText(GetUIText("UISocialScreen_MultiInvite", {mode, condition}));
  // A reference into the item: a collider that is made here is kept there and found again next
  // time.
  auto& touched = converseItem->ChatContextCollider;
  if (!touched) touched = converseItem->ChatContext->object->GetOrAdd<BoxCollider>();
  touched->SetEnabled(true);
  // The invitation is captured by value, so the click doesn't depend on this object being alive.
  BindClick(converseItem->ChatContext, [room] { OnClickJoinRoom(room); });
}
