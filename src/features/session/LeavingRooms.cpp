// By choice, or because the way to the others is lost.
#include <array>

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/flow/WaysOn.h"
#include "battle/scene/SceneEventHandler.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/InCity.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "net/NetProcessLayer.h"
#include "net/send/Common.h"
#include "net/send/InstanceRank.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class FightUICommonPanel;
class InstanceRankRoomScreen;
class InstanceResultScreen;
class PvpRoomScreen;
class TeamBattleInstanceResultScreen;
class TeamBattleRoomScreen;

bool IsInCity() {
  const auto state = GameAppStateManager::GetCurrentWorldState();
  return state == GameAppState::MainCity || state == GameAppState::GuildCamp;
}
bool IsOnTheWayHome() { return IsInCity() || BattleSceneManager::Instance()->Stage() == LevelStage::Left; }

// He was to help on a floor that was won while he still loaded: the host has sent him home.
static bool HasComeTooLate(const CustomRoomProperty& room) {
  return (!RelaySceneClient::Instance || LoadingPanel::IsLoading) && room.CreatorId != GameNetPortal::OwnId() &&
         InstanceRankType{room.InstanceRankType} != InstanceRankType::None &&
         CClientSendMessage::GameLogicProcessLayer()->IsConnected();
}

void MultiplayManager::ActiveDisconnectExitRoom() {
  const auto mode = BattleMode();
  if (mode == MultiplayerType::PVP || mode == MultiplayerType::TeamBattle || mode == MultiplayerType::InstanceRank)
    PopUI(true);
  GameNetPortal::Instance()->StopConnection(false);
}

// In the city he is back where he has come from, as when he leaves by himself.
void MultiplayManager::PassiviteDisconnectExitRoom() {
  if (!RoomProperty) return;
  if (!IsInCity()) {
    if (BattleMode() == MultiplayerType::InstanceRank) InstanceRankDisconnect();
    return;
  }
  GameUIRoots::ClearAllScreenOtherMainCityScreen();
  GameUIRoots::Close<PvpRoomScreen>();  // they may still load
  GameUIRoots::Close<TeamBattleRoomScreen>();
  GameUIRoots::Close<InstanceRankRoomScreen>();
  const bool wasInside =
      std::ranges::any_of(std::array{ScreenRow::Of<PvpRoomScreen>().name, ScreenRow::Of<TeamBattleRoomScreen>().name,
                                     ScreenRow::Of<InstanceRankRoomScreen>().name},
                          [this](auto& room) { return !uiNameStack.empty() && uiNameStack.back().name == room; });
  wasInside ? PopUI(true) : OpenLastUI();  // who wasn't let in still has the list of rooms
}

static Handle<SceneEventHandler> Level() {
  return XoqComplexLevelConfig::Instance()->levelLogicInterface.As<SceneEventHandler>();
}

// Only treasure was left, and the way to the others is lost: what they have won is theirs.
bool MultiplayManager::TakeVictory() {
  auto level = Level();
  if (!level || Heroes::DisturbsOthers() || !IsStoryWon() || IsLevelFinish()) return false;
  auto store = Store();
  const bool isGuest = NetworkInstanceRankClient::isFloorGuest;
  if (isGuest)
    CClientSendMessage::SendInstanceRankLeave(store->InstEnterId(), store->LevelDif(), store->LevelRank,
                                              SceneDropingManager::Instance()->isDead);
  Tip(isGuest ? "PushTipCaptainDropLine" : "uiRoomServerLost");
  level->OpenResultPanel(true, 3);
  return true;
}

// The host's fight is his own as long as he stands, whoever was with him. It begins once all have loaded.
static bool GoesOnAlone(const MultiplayManager& rooms) {
  if (AppGlobal::IsWaitHelp) return true;
  return rooms.RoomProperty->CreatorId == GameNetPortal::OwnId() && !LoadingPanel::IsLoading &&
         BattleSceneManager::Instance()->IsInLevel() && !Heroes::IsFallen(AppGlobal::m_MainPlayer);
}

void MultiplayManager::InstanceRankDisconnect() {
  if (RelaySceneClient::Instance && !AppGlobal::IsWaitHelp)  // whoever still loads has done nothing
    BattleSceneManager::Instance()->wasShared = true;
  if (GoesOnAlone(*this)) {
    MemberHeroes::KeepOwn(true);
    NetworkMonsterServer::BringLoadingAgain();
    return Tip("uiRoomServerLost");
  }
  auto client = RelaySceneClient::Instance;
  auto ranked = client ? client->Get<NetworkInstanceRankServer>() : Handle<NetworkInstanceRankServer>();
  if (GameNetPortal::Instance()->isPhotobomb && ranked && !ranked->GetIsHelp()) {
    Tip("PushTipRandomEntry");
    Level()->OpenResultPanel(true, 3);
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RankAction, 1, 4, 0);
  } else if (!TakeVictory() && !IsLevelFinish()) {
    const bool isHost = RoomProperty->CreatorId == GameNetPortal::OwnId(), isTooLate = HasComeTooLate(*RoomProperty);
    if (isHost && Heroes::IsFallen(AppGlobal::m_MainPlayer)) {  // he is beaten, and may begin anew
      Tip("uiRoomServerLost");
      return Level()->OpenResultPanel(false, 3);
    }
    auto self = GameNetPortal::Instance()->LocalUser();
    const bool hasHostGivenUp = self && !isTooLate && self->DisconnectType == Leaving::HostGaveUp;
    if (self && (isTooLate || hasHostGivenUp)) self->DisconnectType.Set(Leaving::GaveUp);  // the dialog says why
    const char* why = isHost           ? "uiRoomServerLost"
                      : hasHostGivenUp ? "uiRoomHostDissolveTeam"
                      : isTooLate      ? "UITips_InstanceRankBattleFinish"
                                       : "UIPopTips_HostDropLine";
    BattleSceneManager::Instance()->GoTo(LevelStage::Decided);  // nobody is beaten while he reads
    GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", why, PopDlgStyle::PS_YES,
                                          On<&MultiplayManager::LeaveRankedBattle>());
  }
}

// The battle may be over: a guest who has won waits for the host's word.
void MultiplayManager::LeaveRankedBattle() {
  if (IsOnTheWayHome()) return;
  BattleSceneManager::Instance()->OnExitBattle();
  GameUIRoots::Close<InstanceResultScreen>();
}

void MultiplayManager::DisconnectInBattle() {
  if (!std::exchange(IsStartBattle, false)) return;
  const auto state = GameAppStateManager::GetCurrentWorldState();
  if (state != GameAppState::BattlePVE && state != GameAppState::BattlePVP && state != GameAppState::WorldBoss) return;
  if (DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_MultiplayerNest) TeamBattleDisconnect();
}

void MultiplayManager::TeamBattleDisconnect() {
  Console::Info("The team has lost its host: the battle is lost");
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBS, 0, AppGlobal::m_MainPlayer);
  GameUIRoots::Close<FightUICommonPanel>();
  BattleSceneManager::Instance()->GoTo(LevelStage::Result);
  GameUIRoots::Open<TeamBattleInstanceResultScreen>();
  GameAppStateManager::Instance()->RemoveLoadingMask();
}
