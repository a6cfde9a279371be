// What it means for this client that a member has gone, or that it has gone itself.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/scene/World.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/guild/chat/BroadcastManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/session/InCity.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "net/NetDataMgr.h"
#include "net/NetProcessLayer.h"
#include "net/relay/RelayManager.h"
#include "net/send/Common.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

using enum Leaving;

GameAppState State() { return GameAppStateManager::GetCurrentWorldState(); }
Proto::CS::InstanceType LevelType() { return DataManager::Instance()->GetCurrentInstType(); }
constexpr const char* kHostLost = "UIPopTips_MutiPlayerDropLine";
void TellLostLine(Action<> then, const char* text) {
  auto battle = BattleSceneManager::Instance();
  if (battle->IsInLevel()) battle->GoTo(LevelStage::Decided);  // nobody is beaten while he reads
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", text, PopDlgStyle::PS_YES, then);
}

void BackToCityFromDuel() {
  if (IsOnTheWayHome()) return;
  Store()->SetInstEnterId(0);
  GameAppStateManager::GoToCity();
}
void BackToCityFromTrial() {
  if (IsOnTheWayHome()) return;
  TTOBManager::Instance()->TTOBQuit();
  GameUIRoots::RemoveUIs();
  BattleSceneManager::Instance()->OnInstanceQuitRes();
}

}  // namespace

void NetworkUserClient::OnNetworkDespawn() {
  if (World::IsQuitting()) return;  // with all that would hear of it
  Console::Info("Member " + std::to_string(OwnerClientId()) + " has gone");
  Guard("a member leaves", [this] { isSelf_ ? SelfHasGone() : OtherHasGone(); });
  for (auto event : {MsgConst::Msg_StartInterac_Showsacrifice, MsgConst::Msg_BattleStateChange})
    MessageDispatcher<MsgConst>::SendMessage(event, 1, OwnerClientId());
  std::erase(Store()->homeAllPlayer, UserData->UID);
  if (!isSelf_) return;
  AppGlobal::connectNetSuccess = false;
  LeaveRoomBehind();
}

void NetworkUserClient::OtherHasGone() {
  GameNetPortal::Instance()->ConnectPlayerDic.erase(OwnerClientId());
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_RemoveRoomer, 0, UserData->RoomPosition.Value());
  if (LevelType() == Proto::CS::IT_MultiplayerNest && !IsInCity())
    if (auto team = RelaySceneClient::Instance.As<NetworkTeamBattleClient>()) team->PlayerLeaves(*UserData);

  if (!AppGlobal::isInPvp) return;
  if (auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>(); lobby && isHostHere_) lobby->RemoveRoomer();
  const std::vector<std::string> name = {CommonUtil::Typed(UserData->UserName)};
  if (!GameNetPortal::isException) return Tip("UITips_ExitRoom", name);
  if (NetManager()->IsClient()) TellWhy(name);  // or the whole room has gone, and he hears of that
  if (State() == GameAppState::BattlePVP)
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::PVP_DisConnect, 0, OwnerClientId());
}

// Before a fight everybody may come and go. Then nobody says whether somebody has lost his line or has had enough.
static bool IsWaiting() { return IsInCity() || GameUIRoots::Get<TheTrialOfBraveScreen>(); }

void NetworkUserClient::TellWhy(const std::vector<std::string>& name) {
  static const Map<Leaving, const char*> kWords = {
      {Dropped, "UITips_ExitConnect"}, {SentAway, "UITips_OutRoom"}, {GaveUp, "uiClientLeaveTeam"}};
  auto* words = kWords.Find(UserData->DisconnectType);
  auto rooms = MultiplayManager::Instance();
  const bool isDuelOver =  // one that doesn't count has no result
      rooms->BattleMode() == MultiplayerType::PVP && rooms->CheckRoomIsInStatus(TeamRoomStatus::Finish);
  if (!words || isDuelOver || OnceMore::IsAtResult() || GameUIRoots::Get<InstanceResultScreen>())
    return;  // everybody leaves
  if (UserData->DisconnectType == Dropped && IsWaiting()) return Tip("UITips_ExitRoom", name);
  Tip(*words, name);
  if (TTOBManager::Instance()->bRuning)  // which has no list of those who have gone
    BroadcastManager::Instance()->PushServerMessage(GetUIText(*words, name), 2, 1);
}

void NetworkUserClient::SelfHasGone() {
  AppGlobal::isInPvp = false;
  auto rooms = MultiplayManager::Instance();
  if (GameNetPortal::isException) {
    if (rooms->BattleMode() == MultiplayerType::InstanceRank && !IsInCity() && !isHostHere_ && !rooms->TakeVictory() &&
        !rooms->IsLevelFinish())
      TellLostLine(On<&MultiplayManager::LeaveRankedBattle>(), kHostLost);
    if (State() == GameAppState::BattlePVP)
      onPvpDropLine();
    else if (IsInCity())
      rooms->PassiviteDisconnectExitRoom();
  }
  if (isHostHere_) return;
  if (UserData->DisconnectType == HostGaveUp) Tip("uiRoomHostDissolveTeam");
  if (UserData->DisconnectType == SentAway) Tip("UITips_OutRoom_Self");
}

void NetworkUserClient::onPvpDropLine() {
  if (!MultiplayManager::Instance()->CheckRoomIsInStatus(TeamRoomStatus::Finish))  // also while it still loads
    TellLostLine(On<&BackToCityFromDuel>(), isHostHere_ ? "uiRoomServerLost" : "UIPopTips_DuelDropLine");
}

// In a fight a lost line is told by a message. A lost nest goes on to its result, and so does a trial that is won; one
// that still loads ends without a word.
static bool HasMessage() {
  if (IsWaiting() || LevelType() == Proto::CS::IT_MultiplayerNest) return false;
  return LevelType() != Proto::CS::IT_Active || (!TTOBManager::isWon() && GameUIRoots::Get<FightUICommonPanel>());
}

// The host has given up, or all have fallen, and he has left at once. The result says so as soon as the server has
// answered.
static bool AwaitsTrialResult() {
  return LevelType() == Proto::CS::IT_Active && !IsWaiting() && BattleSceneManager::Instance()->IsOver() &&
         CClientSendMessage::GameLogicProcessLayer()->IsConnected();
}

void NetworkUserClient::TellLostTrial(bool isHostHere) {
  TellLostLine(On<&BackToCityFromTrial>(), isHostHere ? "uiRoomServerLost" : kHostLost);
}

void NetworkUserClient::LeaveRoomBehind() {
  auto rooms = MultiplayManager::Instance();
  if (GameNetPortal::isException && !AwaitsTrialResult()) {
    const bool isOnline = CClientSendMessage::GameLogicProcessLayer()->IsConnected();  // else his room may still stand
    if (GameUIRoots::Get<InstanceResultScreen>() && !isHostHere_)
      Tip("uiHostWentOn");  // to the next floor, or home
    else if (UserData->DisconnectType == Dropped && !OnceMore::IsAtResult() && !HasMessage())
      Tip(isHostHere_                                              ? "uiRoomServerLost"
          : isOnline && IsWaiting() && !RelaySceneClient::Instance ? "PushTipDisbandTeam"
                                                                   : "PushTipCaptainDropLine");
    Guard("the battle goes on without the others", [&] { rooms->DisconnectInBattle(); });
    if (LevelType() == Proto::CS::IT_Active) {
      if (auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>()) return lobby->OutRoom();
      if (TTOBManager::isWon())
        TTOBManager::Instance()->Leave(true, true, isHostHere_);
      else if (HasMessage())
        TellLostTrial(isHostHere_);
    }
  }
  rooms->ClearRoomProperty();
  OnceMore::Instance()->ComeHome();
}
