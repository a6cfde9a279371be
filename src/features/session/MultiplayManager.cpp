/*
 * Holds this client's room and leads from its screens to the start of a game. RoomProperty is the
 * shared centre: status checks, BattleMode and the start methods read it, and ClearRoomProperty
 * drops it together with the robots. SelectMode stands beside it, picks the screen to open and
 * outlives the room. A start first checks the members in ConnectPlayerDic, may then wait for a
 * question or the server, checks again, and ends in an RPC of the local NetworkUserServer. The
 * start methods need a room to be there.
 */
#include "features/session/MultiplayManager.h"

#include <bit>

#include "app/AppGlobal.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "features/session/RelaySceneClient.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Versus.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

class InstanceRankRoomScreen;
class PvpRoomScreen;
class TeamBattleRoomScreen;

// ---- The way back through the screens of rooms

void MultiplayManager::OpenUI(std::string_view uiName, bool isPush, Action<> postAction) {
  curOpneUIName = uiName;
  GameUIRoots::OpenUI(uiName, {.post = std::move(postAction)});
  // The mode is kept with the name, so that going back can restore both. OpenLastUI passes false,
  // as its page is on the stack already.
  if (isPush) uiNameStack.push_back({std::string(uiName), SelectMode});
}

void MultiplayManager::OpenLastUI() {
  if (uiNameStack.empty()) return;
  const Page last = uiNameStack.back();
  // The mode goes back before the screen opens, so that the screen finds the mode it was pushed
  // with.
  SelectMode = last.mode;
  OpenUI(last.name, false);
}

void MultiplayManager::PopUI(bool isOpenLastScreen) {
  // The top is the present screen, so it goes first: with A and B on the stack, true drops B and
  // opens A, which stays as the new top.
  if (!uiNameStack.empty()) uiNameStack.pop_back();
  isOpenLastScreen ? OpenLastUI() : ClearUI();
}

void MultiplayManager::OpenPlayModeScreen() {
  UINetWaitting::RemoveByTag("RoomNetWaiting");
  if (CloseLastPanel && !curOpneUIName.empty() && GameUIRoots::GetUI(curOpneUIName))
    GameUIRoots::CloseUI(curOpneUIName);
  // A request to keep the last panel holds for one opening only; the next one closes it again
  // unless asked anew.
  CloseLastPanel = true;
  switch (SelectMode) {
    case MultiplayerType::PVP: return Open<PvpRoomScreen>();
    case MultiplayerType::TeamBattle: return Open<TeamBattleRoomScreen>();
    case MultiplayerType::InstanceRank: return OpenInstanceRankRoom();
    default: return;
  }
}

// Who helps or disturbs goes straight into the fight.
void MultiplayManager::OpenInstanceRankRoom() {
  // Needs a room: the type is read from RoomProperty without a check.
  if (RoomProperty->InstanceRankType != static_cast<int32>(InstanceRankType::None)) return ForgetWayBack();
  Open<InstanceRankRoomScreen>();
}

void MultiplayManager::ClosePlayModeScreen() {
  if (SelectMode == MultiplayerType::PVP)
    GameUIRoots::Close<PvpRoomScreen>();
  else if (SelectMode == MultiplayerType::TeamBattle || SelectMode == MultiplayerType::InstanceRank)
    GameUIRoots::ClearAllScreenOtherMainCityScreen();
  // Done for every mode, also for those without a screen to close, so that no later step back
  // leads into this room.
  ClearUI();
}

// ---- The room

void MultiplayManager::InitCurRoomProperty(Shared<CustomRoomProperty> room) {
  RoomProperty = room;
  // BattleMode reads RoomProperty, so the room must be set first. Without a room the last chosen
  // mode stays.
  if (room) SelectMode = BattleMode();
}

void MultiplayManager::SetClientRoomProperty(const std::string& roomName, const std::string& password, int32 mode,
                                             int32 maxNum) {
  // Takes 0 or a single bit up to 8. A 3 has two bits and a 16 lies past the last mode: SelectMode
  // then stays as it was, while the room below still gets the number as given.
  if (mode == 0 || (mode <= 8 && std::has_single_bit(static_cast<uint32>(mode))))
    SelectMode = static_cast<MultiplayerType>(mode);
  RoomProperty = MakeShared<CustomRoomProperty>(
      CustomRoomProperty{.RoomName = roomName, .RoomPasswordLock = password, .MaxRoomNum = maxNum, .BattleMode = mode});
}

void MultiplayManager::ClearRoomProperty() {
  RoomProperty = nullptr;
  IsUseAI = false;
  ClearAIRoleInfos();
}

void MultiplayManager::ModifyRoomCustomProperties(const CustomRoomProperty& room) {
  GameNetPortal::Instance()->SetRelayRoomCustomProperties(room);
}

// Every member keeps it; the host tells the lobby.
void MultiplayManager::ChangeRoomStateTo(TeamRoomStatus status) {
  // A late change of status may come when the room has been cleared already; it is logged and
  // dropped.
  if (!RoomProperty) return Console::Error("There is no room whose state could change");
  // Changed here first, because the host then sends this same object as a whole.
  RoomProperty->RoomStatus = static_cast<int32>(status);
  if (GameNetPortal::Instance()->NetManager()->IsHost()) ModifyRoomCustomProperties(*RoomProperty);
}
void MultiplayManager::ChangeRoomStateToFighting() { ChangeRoomStateTo(TeamRoomStatus::Fighting); }
void MultiplayManager::ChangeRoomStateToFinish() { ChangeRoomStateTo(TeamRoomStatus::Finish); }

bool MultiplayManager::CheckRoomIsInStatus(TeamRoomStatus status) const {
  // Without a room this is false for every status, so a caller that negates it gets true.
  return RoomProperty && RoomProperty->RoomStatus == static_cast<int32>(status);
}

MultiplayerType MultiplayManager::BattleMode() const {
  return RoomProperty ? static_cast<MultiplayerType>(RoomProperty->BattleMode) : MultiplayerType::None;
}
bool MultiplayManager::IsInMultiplayBattle(MultiplayerType mode) const {
  return RelaySceneClient::Instance && RoomProperty && BattleMode() == mode;
}
// Relies on the order of LevelStage: Result and all stages after it count as finished.
bool MultiplayManager::IsLevelFinish() { return BattleSceneManager::Instance()->Stage() >= LevelStage::Result; }

// ---- Robots

void MultiplayManager::SetAISetting() {
  // With 3 of 4 seats taken this turns robots on. A full room leaves the flag as it is; it is
  // turned off when the room is cleared or the last robot is removed.
  if (RoomProperty && RoomProperty->CurRoomNum < RoomProperty->MaxRoomNum) IsUseAI = true;
}

void MultiplayManager::SetAIRoleInfo(Shared<Proto::CS::OtherRoleInfoRes> role) {
  // Keeps null out of the list, which RemoveAIRoleInfos relies on when it reads the id of each
  // entry.
  if (!role) return;
  AIRoleInfoList.push_back(role);
  Tip("UITips_EnterRoom", {CommonUtil::Typed(role->roleinfo().name())});
}
void MultiplayManager::SetAIRoleInfos(const std::vector<Shared<Proto::CS::OtherRoleInfoRes>>& roles) {
  for (auto& role : roles) SetAIRoleInfo(role);
}

void MultiplayManager::RemoveAIRoleInfos(Shared<Proto::CS::OtherRoleInfoRes> role) {
  if (!role) return;
  auto& robots = AIRoleInfoList;
  // Compared by role id and not by pointer, so another copy of the same role finds its robot too.
  auto found = std::ranges::find(robots, role->roleinfo().id(), [](auto& each) { return each->roleinfo().id(); });
  if (found != robots.end()) robots.erase(found);
  if (robots.empty()) IsUseAI = false;
}

void MultiplayManager::SetRoomAIPlayerNum(int32 num) {
  // An unchanged number isn't sent again.
  if (RoomProperty->AiPlayerNum == num) return;
  RoomProperty->AiPlayerNum = num;
  ModifyRoomCustomProperties(*RoomProperty);
}

// ---- Members

bool MultiplayManager::IsAllPlayerReadly() const {
  // The host passes whatever his flag says, since nobody asks him to be ready. With nobody in the
  // dictionary the answer is true.
  return std::ranges::all_of(GameNetPortal::Instance()->ConnectPlayerDic, [](auto& member) {
    return member.key == RelayManager::kHost ||
           (member.value->IsReady && member.value->DisconnectType != Leaving::SentAway);  // he is still there
  });
}

static void TellIfThere(UIMsg event, uint64 clientId) {
  if (GameNetPortal::Instance()->ConnectPlayerDic.contains(clientId))
    MessageDispatcher<UIMsg>::SendMessage(event, 0, clientId);
}
void MultiplayManager::UpdatePlayerReadlyState(uint64 clientId) { TellIfThere(UIMsg::Room_IsReady, clientId); }
void MultiplayManager::NewPlayerEnterRoom(uint64 clientId) { TellIfThere(UIMsg::Room_AddRoomer, clientId); }
void MultiplayManager::PlayerExitRoom(uint64 clientId) {
  // Sent without looking him up, unlike the two above: whoever leaves may be out of the dictionary
  // already.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_RemoveRoomer, 0, clientId);
}

bool MultiplayManager::CheckNetUserProgress(NetUserProgress progress) const {
  const std::string step = std::to_string(static_cast<int32>(progress));
  for (auto& member : GameNetPortal::Instance()->NetManager()->ConnectedClients()) {
    auto user = member.player ? member.player->Get<NetworkUserData>() : nullptr;
    // Compares by order, so a member who is further on counts as well. One whose player object or
    // data isn't there yet holds the others up.
    if (user && user->ProgressStatus >= progress) continue;
    Console::Info("Member " + std::to_string(member.id) + " hasn't come to step " + step);
    return false;
  }
  Console::Info("All members have come to step " + step);
  return true;
}

// ---- Starting the game

void MultiplayManager::StartInstanceRankGame() {
  if (!IsAllPlayerReadly()) return Refuse("PvpRoomPlayerNotReadly");
  NetworkUserServer::Local()->SyncStartInstanceRankServerRpc(RoomProperty->LevelId, RoomProperty->Difficulty,
                                                             RoomProperty->Rank);
}

void MultiplayManager::StartTeamBattleGame() {
  if (!IsAllPlayerReadly()) return Refuse("UITips_AnyPlayerNotReady");
  // A full room starts at once; otherwise the host is asked whether to go on with empty seats.
  if (RoomProperty->IsFull()) return startTeamBattleGame();
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIPopTips_PlayerNotEnough", PopDlgStyle::PS_YESNO,
                                        {NetworkUserServer::Local(), [this] { startTeamBattleGame(); }});
}
void MultiplayManager::startTeamBattleGame() {
  if (!IsAllPlayerReadly()) return Refuse("UITips_AnyPlayerNotReady");  // somebody has come during the question
  const auto& room = *RoomProperty;
  const int32 nest = DataManager::Instance()->GetMultiplayerNestIdByModeDiff(room.TeamBattleType, room.Difficulty,
                                                                             room.DifficultyMode);
  // Only an id from 1 up starts a level; with a lower one nothing is sent.
  if (nest >= 1) NetworkUserServer::Local()->SyncStartTeamBattleServerRpc(room.LevelId, nest);
}

bool MultiplayManager::pvpCheckCanStart(int32 patchMode) const {
  const char* whyNot = nullptr;
  const int32 members = ToInt(GameNetPortal::Instance()->ConnectPlayerDic.size());
  // Mode 0 needs all seats taken: one member in a room for 2 is refused. Mode 1 lets that one
  // start alone, but is refused as soon as a second is there.
  if (patchMode < 1 && members < RoomProperty->MaxRoomNum)
    whyNot = "PvpRoomPlayerNotEnough";
  else if (!IsAllPlayerReadly() || (patchMode > 0 && members > 1))  // somebody has come in place of the mirror
    whyNot = "PvpRoomPlayerNotReadly";
  if (whyNot) Refuse(whyNot);
  return !whyNot;
}

// The room is still seen while the duel begins: a second click on its button would lead out of it, into an empty one.
static Handle<NetworkUserServer> inDuel;
// Compared with the present local user, so a mark left from an earlier room doesn't block a duel
// in a new one.
static bool IsInDuel() { return inDuel && inDuel == NetworkUserServer::Local(); }

bool MultiplayManager::HasBegun() const {
  const auto mode = BattleMode();
  if (mode == MultiplayerType::PVP) return IsInDuel();  // a room that searches says that it fights
  return mode != MultiplayerType::InstanceRank && !CheckRoomIsInStatus(TeamRoomStatus::Organizing);
}

bool MultiplayManager::StartPvpGame(int32 patchMode) {
  if (IsInDuel() || !pvpCheckCanStart(patchMode)) return false;
  // Set only once the checks have passed, so a refused click doesn't change what the last duel
  // was.
  IsAgainstMirror = patchMode > 0;
  std::vector<uint64> members;
  for (auto& [id, member] : GameNetPortal::Instance()->ConnectPlayerDic) members.push_back(id);
  CClientSendMessage::SendPVPStartReq(RoomProperty->BattleMode, patchMode, members, [patchMode] {
    // Asked again after a broken line, it may come when the other has left.
    if (IsInDuel() || !NetworkUserServer::Local() || !Instance()->pvpCheckCanStart(patchMode)) return;
    // Marked before the call, so that a second answer or click is turned away from here on.
    inDuel = NetworkUserServer::Local();
    inDuel->StartPVPGameServerRpc();
  });
  // Says only that the request is on its way; the answer may still be dropped by the checks above.
  return true;
}
