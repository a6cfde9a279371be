// From the lobby, or because somebody has asked.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "core/common/Typed.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_room.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/city/MainCityPushPop.h"
#include "features/city/MainCityScreen.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"
#include "features/session/InCity.h"
#include "features/session/MultiplayManager.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/versus/PvpMainScreen.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Rooms.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"

using namespace CClientSendMessage;

// A room of the trial is its lobby, seen from elsewhere.
static void CloseWhatCoversLobby() {
  // The trial's own page doesn't count as a cover, and no page at all ends the loop as well.
  auto covers = [](Handle<ScreenBase> page) { return page && !page.As<TheTrialOfBraveScreen>(); };
  if (!GameUIRoots::Get<TheTrialOfBraveScreen>()) return;
  Handle<ScreenBase> closed;  // one that takes its time to go is still there
  // With two pages above the trial, the upper one is closed, then the lower, and then the trial
  // itself ends the loop. If a page is still on top after OnClose, the loop stops there, as it
  // would otherwise run for ever.
  for (auto page = GameUIRoots::CheckIfTopmostScreen(); covers(page) && !(page == closed);
       page = GameUIRoots::CheckIfTopmostScreen()) {
    closed = page;
    page->OnClose();
  }
}

void GameNetPortal::JoinRoom(Shared<CustomRoomProperty> room) {
  constexpr int32 kWaitingRanked = 7;                   // a ranked fight whose host has called for help
  if (!MayComeIn(*room)) return StopConnection(false);  // the look into the lobby is over
  Console::Info("Joins a room of mode " + std::to_string(room->BattleMode));
  ForgetWayBack();  // somebody else takes him along
  auto rooms = MultiplayManager::Instance();
  // Set before the ways part, as a start keeps the current room: Prepare carries it across its
  // Stop.
  rooms->InitCurRoomProperty(room);
  const auto mode = static_cast<MultiplayerType>(room->BattleMode);
  // Compared as a plain number and before the other branches: JoinAsWaiting gives such a room the
  // ranked mode itself.
  if (room->BattleMode == kWaitingRanked) return JoinAsWaiting(*room);

  if (mode == MultiplayerType::BossRush) {
    // In the trial, only what lies above its page is closed. From elsewhere, everything but the
    // city goes.
    const bool isInTrial = DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active;
    isInTrial ? CloseWhatCoversLobby() : GameUIRoots::ClearAllScreenOtherMainCityScreen();
    // StopConnection resets this flag, so it holds for this visit only.
    Store()->ttobLobbyIn = !isInTrial;
    rooms->StartClientConnect(room, isInTrial);
    return SetRoomNameAndPassword(room->RoomName, room->RoomPasswordLock, mode);
  }

  if (InstanrankRoomItem::WaitsForHelp(*room)) {
    // No connection is held while the player thinks about it. This also clears the current room,
    // but the callback keeps the record alive and hands it over again.
    StopConnection(false);
    return InstanrankRoomItem::AskHelpOrFight(this, [=](InstanceRankType type) {
      GameUIRoots::ClearAllScreenOtherMainCityScreen();  // who declines stays on his page
      // The choice has to be in the record before the connection starts with it.
      room->InstanceRankType = static_cast<int32>(type);
      rooms->StartClientConnect(room, true);
    });
  }
  GameUIRoots::ClearAllScreenOtherMainCityScreen();
  // These modes connect at once. The others open the room's page first and connect from its
  // callback.
  if (mode == MultiplayerType::PVP || mode == MultiplayerType::TeamBattle || mode == MultiplayerType::InstanceRank)
    return StartClientRelayTransport(*room, true);
  // OpenRoomScreenCallback gets no room passed: it reads name, password and mode from these
  // fields, so they must be set before the page opens.
  SetRoomNameAndPassword(room->RoomName, room->RoomPasswordLock, mode);
  rooms->SetPlayerMode(mode);
  GameUIRoots::Open<RoomScreen>({.post = On<&GameNetPortal::OpenRoomScreenCallback>(this)});
}

void GameNetPortal::JoinAsWaiting(const CustomRoomProperty& room) {
  UINetWaitting::WaitForSeconds("InstanceRankJoin", 5, nullptr, true);  // until the host lets this client in
  // Has to come before the start, which takes the password from RoomPassword.
  SetRoomNameAndPassword(room.RoomName, room.RoomPasswordLock, MultiplayerType::InstanceRank);
  StartClientRelayTransport(OwnId(), room.RoomName, true);
  auto rooms = MultiplayManager::Instance();
  // The start has just put a new record in place, so these two values would be lost if they were
  // set before it. The new record has no mode yet, and the 7 of the listed room isn't carried
  // over.
  rooms->RoomProperty->InstanceRankType = static_cast<int32>(InstanceRankType::isWaitJoin);
  rooms->RoomProperty->BattleMode = static_cast<int32>(MultiplayerType::InstanceRank);
  rooms->SetPlayerMode(MultiplayerType::InstanceRank);
  GameUIRoots::ClearAllScreenOtherMainCityScreen();
}

void GameNetPortal::OpenRoomScreenCallback() {
  auto screen = GameUIRoots::Get<RoomScreen>();
  screen->curRoomPanel->Hide();
  // RoomPlayMode was stored by JoinRoom as a number and is turned back here, before the connection
  // starts.
  screen->SetRoomProperty(static_cast<MultiplayerType>(RoomPlayMode));
  StartClientRelayTransport(OwnId(), RoomName, true);
}

// ---- Invitations

std::string GameNetPortal::GetPlayMode(MultiplayerType mode) {
  switch (mode) {
    case MultiplayerType::PVP: return GetUIText("GameRoomDesc4");
    case MultiplayerType::TeamBattle: return GetUIText("GameRoomDesc10");
    case MultiplayerType::BossRush: return GetUIText("GameRoomDesc7");
    case MultiplayerType::InstanceRank: return GetUIText("GameRoomDesc1");
    // A mode without a name gives an empty text, so the invitation is still shown, just without
    // it.
    default: return "";
  }
}

std::string GameNetPortal::Invitation(const std::string& inviter, int32 mode) {
  return GetUIText("uiSingleInviteTips", {CommonUtil::Typed(inviter), GetPlayMode(static_cast<MultiplayerType>(mode))});
}

// Who only searches for a duel can still go elsewhere.
static bool IsTaken() { return AppGlobal::isInPvp && !PvpMainScreen::MayStopSearch(); }

// Sorts an invitation into one of four: ignored, accepted at once, answered with a timeout, or put
// to the player. The order counts: a room he is in already and one that OnceMore knows end without
// an answer to the inviter, before anything is shown.
void GameNetPortal::RoomSingleInviteMsg(Shared<Proto::CS::RoomSingleInviteRes> invitation) {
  const auto inviter = static_cast<uint64>(invitation->invite_id());
  const int32 mode = invitation->mode();
  const auto kind = static_cast<MultiplayerType>(mode);
  // A level whose start has been asked for but not answered makes him as busy as one that runs.
  const bool beginsLevel = UINetWaitting::HasResponse(Proto::CS::CT_Instance, Proto::CS::CC_InstanceEnterRes);
  const bool isFree = !beginsLevel && !GameUIRoots::Get<DrawRewardsPanel>() &&  // he is asked, and sees his cores first
                      (IsInCity() || (kind == MultiplayerType::BossRush && GameUIRoots::Get<TheTrialOfBraveScreen>()));
  // The order is fixed: OnRoomSingleInviteAcceptCallbaak reads name, mode, password and inviter by
  // index 0 to 3.
  const Args room = {invitation->room_name(), mode, invitation->room_password(), inviter};
  auto own = MultiplayManager::Instance()->RoomProperty;
  if (isFree && own && own->RoomName == invitation->room_name()) return;  // he has found it himself
  const auto again = OnceMore::Instance()->Hear(*invitation);
  if (again == OnceMore::Invited::Known) return;
  // An expected invitation needs no question, but if he isn't free it falls through and is treated
  // like any other.
  if (again == OnceMore::Invited::Comes && isFree) return OnRoomSingleInviteAcceptCallbaak(room);
  const std::string text = Invitation(invitation->invite_name(), mode);
  if (IsTaken() || !IsReachable(kind)) {
    UISuspendTextMgr::PushCommonTipText(text);  // both may have opened a room, and wait for each other
    // The inviter hears at once that nothing will come of it, instead of waiting for the 30
    // seconds of a question.
    return SendRoomSingleInviteTimeoutReq(inviter, mode);
  }

  constexpr float kPatience = 30;  // s: he may have to finish a page, or ask his friend what it is about
  // Refusal and silence are told apart for the inviter. Both answers hold inviter and mode by
  // value, as they may be sent long after this method has returned.
  GameUIRoots::ShowResponsePopupTips(
      text, On<&GameNetPortal::OnRoomSingleInviteAcceptCallbaak>(this),
      [=](auto&) { SendRoomSingleInviteRefuseReq(inviter, mode); },
      [=](auto&) { SendRoomSingleInviteTimeoutReq(inviter, mode); }, kPatience, room);
}

void GameNetPortal::OnRoomSingleInviteAcceptCallbaak(const Args& invitation) {
  // Asked again, because up to 30 seconds have passed since the question appeared, and he may have
  // entered a battle meanwhile.
  if (IsTaken()) return Tip("PushTipIsAcceptedInvite");
  if (auto city = GameUIRoots::Get<MainCityScreen>(); city && city->CurrentPushPop)
    Destroy(city->CurrentPushPop->object);
  std::string whyNot;
  const int32 mode = invitation[1].Or(0);
  if (static_cast<MultiplayerType>(mode) == MultiplayerType::InstanceRank &&
      !DataManager::Instance()->IsFunctionOpen(FunctionType::NutralMode, whyNot)) {
    UISuspendTextMgr::PushCommonTipText(whyNot);
    return SendRoomSingleInviteTimeoutReq(invitation[3].Or(uint64{}), mode);  // his friend would wait for him
  }
  if (auto duels = GameUIRoots::Get<PvpMainScreen>())
    duels->OnClickQuitMatching();  // it would end in a room of his own
  // Kept in fields because the list of rooms comes later, to CheckRoomProperty, which gets nothing
  // but the list.
  invitedTo_ = invitation[0].Or(std::string());
  invitedWith_ = invitation[2].Or(std::string());
  // Without a room name there is nothing to look for in the lobby, so OnceMore takes over and no
  // search starts.
  if (invitedTo_.empty()) return OnceMore::Instance()->Meet();
  LookForInvitation(On<&GameNetPortal::CheckRoomProperty>(this));
}

void GameNetPortal::CheckRoomProperty(const Map<std::string, RelayRoom>& rooms) {
  if (auto* listed = rooms.Find(invitedTo_)) {
    auto room = CustomRoomProperty::Of(*listed);
    // The password is the one from the invitation; JoinRoom needs it in the record.
    room->RoomPasswordLock = invitedWith_;
    return JoinRoom(room);
  }
  Tip("PushTipContFindRoom");
  // Closes the lobby and takes the wait of LookForInvitation away, so its timeout doesn't report a
  // second failure.
  StopConnection(true);
}
