/*
 * Brings the members of a finished room together again. Remember copies the room, its robots and
 * the other members' roles when a fight begins. Meet then either opens that room anew and invites
 * the others, or, for a guest, searches the listed rooms for it and asks the host if it isn't
 * there. Hear judges incoming invitations by the same remembered state and puts off those that
 * come at a result or on the way home, until ComeHome passes them on. askedAt_ limits how long a
 * guest's wish to come holds; StopWaiting ends it early.
 */
#include "features/rooms/OnceMore.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_room.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/scene/Time.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/guild/GuildData.h"
#include "features/guild/chat/BroadcastManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/trial/fight/TTOBInstanceResultScreen.h"
#include "features/trial/fight/TTOBTempBreakScreen.h"
#include "features/versus/PvpResultScreen.h"
#include "features/versus/team/TeamBattleInstanceResultScreen.h"
#include "features/versus/team/TeamBattleRobots.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Rooms.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

static constexpr double kPatience = 60;  // s
static Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
static Handle<GameNetPortal> Portal() { return GameNetPortal::Instance(); }

// Everything is changed in a copy, so the room now being played keeps its status, mode and name.
void OnceMore::Remember() {
  auto room = MakeShared<CustomRoomProperty>(*Rooms()->RoomProperty);
  room->RoomStatus = static_cast<int32>(TeamRoomStatus::Organizing);
  // The robots are kept apart in robots_, and FillOnceOpen adds them again, so the copy has to
  // begin with none.
  room->AiPlayerNum = 0;
  robots_ = Rooms()->AIRoleInfoList;
  if (room->PvpMode == static_cast<int32>(PvpAttrType::PvpFairMode)) {  // strangers look for such rooms
    room->PvpMode = static_cast<int32>(PvpAttrType::PvpFairAttrMode);
    room->RoomName.clear();
  }
  room_ = room;
  others_.clear();
  for (auto& [client, member] : Portal()->ConnectPlayerDic)
    if (client != Portal()->LocalClientId()) others_.push_back(member->UID);
  isOnTheWay_ = false;
  StopWaiting();
}

// A guest needs another player. Robots alone are enough only for the host, since only OpenRoom
// brings them back.
bool OnceMore::IsPossible() const { return !others_.empty() || (!robots_.empty() && IsHost()); }
bool OnceMore::IsHost() const { return room_ && room_->CreatorId == GameNetPortal::OwnId(); }

bool OnceMore::IsTrial() const { return room_ && room_->BattleMode == static_cast<int32>(MultiplayerType::BossRush); }

void OnceMore::MeetInTrial() {
  isOnTheWay_ = true;
  later_.clear();
  // A Meet left here by MeetInCity would run as well once the city loads; on this way
  // ComeIntoLobby calls it.
  MainCityScreen::loadSuccessCallback = nullptr;
  TTOBManager::Instance()->TheTrialOfBraveEnter();
}
void OnceMore::ComeIntoLobby() {
  if (isOnTheWay_ && IsTrial()) Meet();
}

void OnceMore::MeetInCity() {
  isOnTheWay_ = true;
  later_.clear();
  MainCityScreen::loadSuccessCallback = On<&OnceMore::Meet>(this);
}

// Without the trial's screen it only sets out for it, and ComeIntoLobby calls it a second time.
void OnceMore::Meet() {
  if (IsTrial() && !GameUIRoots::Get<TheTrialOfBraveScreen>()) return MeetInTrial();
  // Has to be cleared before the search: while it is set, Hear answers Known and would swallow the
  // host's invitation.
  isOnTheWay_ = false;
  if (IsHost()) return OpenRoom();
  askedAt_ = Time::unscaledTime;  // an invitation may come while he looks
  Portal()->LookForInvitation(On<&OnceMore::LookForRoom>(this));
}

// Takes its arguments by value, because it goes on after OpenRoom has returned and Remember may
// have emptied the lists by then.
static Routine FillOnceOpen(Shared<CustomRoomProperty> room, std::vector<uint64> roles,
                            std::vector<Shared<Proto::CS::OtherRoleInfoRes>> robots) {
  AWAIT(Until([room] { return Rooms()->RoomProperty != room || Portal()->NetManager()->IsHost(); }));
  // The wait also ends when another room has taken this one's place; that one must get neither the
  // robots nor the invitations.
  if (Rooms()->RoomProperty != room) co_return;
  if (!robots.empty()) TeamBattleRobots::Add(std::move(robots));
  for (const uint64 role : roles)
    CClientSendMessage::SendRoomSingleInviteReq(role, room->RoomName, room->RoomPasswordLock, room->BattleMode,
                                                room->MaxRoomNum);
  if (!roles.empty()) Tip("uiSendMoreInviteTips");
}

void OnceMore::OpenRoom() {
  // Refused before anything is changed, so the open screens and the asked questions stay as they
  // are.
  if (!IsOpenToMe(*room_)) return Refuse("PushTipNeedSameGroup");
  // Several may have asked for it: all are invited now.
  std::erase_if(NoticeMessageScreen::msgQue(),
                [](auto& asked) { return !asked.data.empty() && asked.data[0].Or(std::string()).empty(); });
  if (room_->TeamBattleType == Proto::CS::GuildInstanceType)  // whoever has left the guild meanwhile stays out
    std::erase_if(others_, [](uint64 role) { return !Store()->GuildNetInfo()->GetFromGuildMemberInfoList(role); });
  // The trial keeps its screens, as Meet comes here only with its lobby open.
  if (!IsTrial()) GameUIRoots::ClearAllScreenOtherMainCityScreen();
  switch (static_cast<MultiplayerType>(room_->BattleMode)) {
    case MultiplayerType::PVP: Rooms()->PvpStartHostConnect(*room_); break;
    case MultiplayerType::BossRush:
      Store()->TTOBDiff = room_->Difficulty;
      MessageDispatcher<UIMsg>::SendMessage(
          UIMsg::TTOB_RoomIn, 0, Args{room_->RoomName, room_->RoomPasswordLock, room_->Difficulty, room_->Rank});
      break;
    default: {  // he may have gone to another of Hask's worlds, where nests have other levels
      const auto levels =
          DataManager::Instance()->GetMultiplayNestDiffList(room_->TeamBattleType, Store()->DifficultyMode());
      // With levels 4, 5 and 6, a remembered 2 becomes 4 and a 5 stays. An empty list changes
      // nothing.
      if (!levels.empty() && !Has(levels, room_->Difficulty)) room_->Difficulty = levels[0];
      Rooms()->TeamBattleStartHostConnect(*room_);
    }
  }
  // The property is read after the switch because FillOnceOpen takes this pointer for the room's
  // identity and gives up as soon as the manager holds a different one.
  Portal()->StartRoutine(FillOnceOpen(Rooms()->RoomProperty, others_, robots_));
}

// Creator, mode and status decide, not the name, which Remember may have cleared. The remembered
// status is Organizing, so a room of the same host with any other status doesn't match.
void OnceMore::LookForRoom(const Map<std::string, RelayRoom>& rooms) {
  for (auto& [name, listed] : rooms) {
    auto room = CustomRoomProperty::Of(listed);
    if (room->CreatorId == room_->CreatorId && room->BattleMode == room_->BattleMode &&
        room->RoomStatus == room_->RoomStatus) {
      StopWaiting();
      room->RoomPasswordLock = room_->RoomPasswordLock;
      return Portal()->JoinRoom(room);
    }
  }
  Portal()->StopConnection(false);
  // Counted anew from the request, so the time spent on the search doesn't shorten the host's 60
  // s.
  askedAt_ = Time::unscaledTime;
  // The empty room name is what marks this as a request to the host: Hear tells it from a real
  // invitation by that alone.
  CClientSendMessage::SendRoomSingleInviteReq(ParseNumber<uint64>(room_->CreatorId).value_or(0), "", "",
                                              room_->BattleMode, room_->MaxRoomNum);
  waiting_ = GetUIText("uiOnceMoreAsked", {CommonUtil::Typed(room_->CreatorName)});
  // 5 runs of 12 s make the 60 s of kPatience.
  constexpr int32 kRuns = 5;  // of some 12 s: as long as he may be called
  BroadcastManager::Instance()->PushServerMessage(waiting_, 2, kRuns);
}

void OnceMore::StopWaiting() {
  // -1000 + 60 is -940, so later comparisons with the clock find the request expired.
  askedAt_ = -1000;
  BroadcastManager::Instance()->TakeBack(waiting_);
}

// The host is told before StopWaiting, which resets the very time that shows whether he still
// expects the player.
void OnceMore::BeginOther() {
  const auto room = Rooms()->RoomProperty;
  const bool isWithHost = room && room_ && room->CreatorId == room_->CreatorId;
  if (Time::unscaledTime < askedAt_ + kPatience && !isWithHost)  // the host would open a room for nobody
    CClientSendMessage::SendRoomSingleInviteTimeoutReq(ParseNumber<uint64>(room_->CreatorId).value_or(0),
                                                       room_->BattleMode);
  StopWaiting();
}

// A refusal ends the waiting if it is the host's, and also removes what the same player had asked
// for earlier, so ComeHome won't bring it up.
void OnceMore::HearNo(const std::string& name) {
  if (room_ && room_->CreatorName == name) StopWaiting();
  std::erase_if(later_, [&](auto& invitation) { return invitation->invite_name() == name; });
}

bool OnceMore::IsAtResult() {
  return GameUIRoots::Get<PvpResultScreen>() || GameUIRoots::Get<TeamBattleInstanceResultScreen>() ||
         GameUIRoots::Get<TTOBInstanceResultScreen>() || GameUIRoots::Get<TTOBTempBreakScreen>();
}

void OnceMore::ComeHome() {
  if (AppGlobal::isInPvp || !GameUIRoots::Get<MainCityScreen>()) return;
  // The list is emptied before the loop, so an invitation put off again during it would go into a
  // fresh list. heardAt_ belongs to the last one and decides for all: with invitations at 10 s and
  // 65 s, both are still passed on at 120 s, and neither from 125 s on.
  for (auto& invitation : std::exchange(later_, {}))
    if (Time::unscaledTime < heardAt_ + kPatience) Portal()->RoomSingleInviteMsg(invitation);
}

OnceMore::Invited OnceMore::Hear(const Proto::CS::RoomSingleInviteRes& invitation) {
  const bool isForHost = invitation.room_name().empty();
  // An invitation from somebody who wasn't in the fight is treated as usual. A request to open the
  // room is dropped if it comes from such a player or reaches somebody who isn't the host.
  if (!Has(others_, static_cast<uint64>(invitation.invite_id())) || (isForHost && !IsHost()))
    return isForHost ? Invited::Known : Invited::AsUsual;
  if (isOnTheWay_) return Invited::Known;
  // The level is already the city, but its screen hasn't been built yet.
  const bool isOnTheWayHome =
      !AppGlobal::isInPvp && AppGlobal::nLevelID == AppGlobal::MainCityId() && !GameUIRoots::Get<MainCityScreen>();
  if (isOnTheWayHome || IsAtResult()) {
    // Only the first one is announced; those that follow join the list silently.
    if (later_.empty()) Tip("uiOnceMoreWanted", {CommonUtil::Typed(invitation.invite_name())});
    std::erase_if(later_, [&](auto& earlier) { return earlier->invite_id() == invitation.invite_id(); });
    later_.push_back(MakeShared<Proto::CS::RoomSingleInviteRes>(invitation));  // if he goes home without a word
    heardAt_ = Time::unscaledTime;
    return Invited::Known;
  }
  if (isForHost) return AppGlobal::isInPvp ? Invited::Known : Invited::AsUsual;  // his own invitation is on its way
  // Only the host's invitation to the same mode, within 60 s of asking, is accepted without a
  // question.
  const bool isSame =
      invitation.mode() == room_->BattleMode && std::to_string(invitation.invite_id()) == room_->CreatorId;
  if (!isSame || Time::unscaledTime > askedAt_ + kPatience) return Invited::AsUsual;
  // Ends the request, so a second invitation from the host is asked about as usual.
  StopWaiting();
  return Invited::Comes;
}
