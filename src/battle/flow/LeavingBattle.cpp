// Leaving a battle and playing it again, by the kind of the fight.
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "battle/action/emissions/XoqEmissionManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SecretAreaOfSoulManager.h"
#include "battle/skill/EnduranceTimer.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/challenges/gods/ChallengeGodFightingScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineFightingScreen.h"
#include "features/chapters/GreedBorderManager.h"
#include "features/guild/GuildData.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/session/modes/NetworkTeamBattleServer.h"
#include "features/trial/TTOBManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

class FightUICommonPanel;
class QTEScreenPanel;

namespace {

void CloseCombatScreens() {
  GameUIRoots::Close<FightUICommonPanel>();
  GameUIRoots::Close<QTEScreenPanel>();
}

// The level id is written at once, while the change of state is only requested with a delay of
// 0.01. Code that runs in between already finds the new id under the old state.
void Travel(GameAppState state, int32 scene) {
  AppGlobal::nLevelID = scene;
  GameAppStateManager::Instance()->ChangeGameStateDelay(state, 0.01f);
}
void ReturnToCity() { Travel(GameAppState::MainCity, AppGlobal::MainCityId()); }

}  // namespace

// The order counts: the stage, the sound and the speed of time are settled before the world state
// picks the way out. A state without a case gets just these first steps and stays where it is. The
// kind of level matters only for BattlePVE, which ExitLevel splits up further.
void BattleSceneManager::OnExitBattle() {
  if (!TTOBManager::Instance()->bRuning) GoTo(LevelStage::Left);  // a trial that is given up has a result
  SoundManager::SetVolumeZero();
  AppGlobal::SetGameTimeSpeed(normalTimeScale);
  switch (GameAppStateManager::GetCurrentWorldState()) {
    case GameAppState::BattlePVE: return ExitLevel();
    case GameAppState::BattlePVP: CloseCombatScreens(); return ReturnToCity();
    case GameAppState::WorldBoss: GameUIRoots::Close<FightUICommonPanel>(); return ReturnToCity();
    case GameAppState::BattleCOG:
      CloseCombatScreens();
      GameUIRoots::Close<ChallengeGodFightingScreen>();
      CClientSendMessage::SendCOGLeave();
      return ReturnToCity();
    case GameAppState::BattleCOGOffline:
      if (Store()->COGMode == COG_MODE::QUICK) {
        AppGlobal::COGQuickReset();
        Store()->ResetCOGOfflineReward();
      }
      CloseCombatScreens();
      GameUIRoots::Close<ChallengeGodOfflineFightingScreen>();
      ReturnToCity();
      // OnLevelEnd sets ended_ and stands_ itself, so they hold even if GoTo refuses the step to
      // Result because the level is already further on.
      return OnLevelEnd();
    default: return;
  }
}

void BattleSceneManager::ExitLevel() {
  switch (DataManager::Instance()->GetCurrentInstType()) {
    case IT_LandOfLust:
      FinishBattleWithSendEvent(nullptr, -1);
      GreedBorderManager::Instance()->StopTimeCountDown();
      return OnInstanceQuitRes();
    case IT_Tower: return PVEArenaInstanceQuit();
    // This branch sends the request and closes the screens, but neither travels nor calls
    // OnInstanceQuitRes itself.
    case IT_EndlessCloister:
      CClientSendMessage::SendInstanceQuitReq();
      GameUIRoots::Close<EndlessCloisterFightScreen>();
      return CloseCombatScreens();
    case IT_Active:
      if (!TTOBManager::Instance()->bRuning) {  // the server hasn't let him in yet, nor does the other wait for him
        if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
        return OnInstanceQuitRes();
      }
      if (TTOBManager::Instance()->isWon()) return;  // the result comes by itself
      if (AppGlobal::isServer())
        return RelaySceneClient::Instance->netServer.As<NetworkTTOBMgrServer>()->TTOBHostDieServerRpc();
      // The reason has to be set before Leave. Without a local user there is nothing to mark, and
      // the trial is left all the same.
      if (auto self = GameNetPortal::Instance()->LocalUser()) self->DisconnectType.Set(Leaving::GaveUp);
      return TTOBManager::Instance()->Leave(false);
    case IT_MultiplayerNest: return ExitTeamBattle();
    default: return OnInstanceQuitRes();
  }
}

// The way out depends on the role. Outside a shared fight the player quits at once. The host notes
// his reason and sends the RPC, but doesn't quit here. A mere client notes his reason and quits
// through a delayed routine. Whoever is neither quits at once, too.
void BattleSceneManager::ExitTeamBattle() {
  if (!AppGlobal::isInPvp) return OnInstanceQuitRes();
  auto portal = GameNetPortal::Instance();
  auto self = portal->ConnectPlayerDic.Or(portal->LocalClientId());
  if (AppGlobal::isServer()) {
    if (self) self->DisconnectType.Set(Leaving::HostGaveUp);
    RelaySceneClient::Instance->netServer.As<NetworkTeamBattleServer>()->SendMidwayQuitGameClientRpc();
  } else if (AppGlobal::isJustCliect()) {
    // Only Dropped is replaced, so a more exact reason that was set earlier is kept.
    if (self && self->DisconnectType == Leaving::Dropped) self->DisconnectType.Set(Leaving::GaveUp);
    MultiplayManager::Instance()->IsStartBattle = false;  // or it would count as lost with the line
    StartRoutine(delayExitTeamBattle());
  } else {
    OnInstanceQuitRes();
  }
}

// The connection stays open for another 0.1 seconds after the reason is set, and is closed before
// the way home begins.
Routine BattleSceneManager::delayExitTeamBattle() {
  AWAIT(Seconds(0.1f));
  GameNetPortal::Instance()->StopConnection(true);
  OnInstanceQuitRes();
}

void BattleSceneManager::OnInstanceQuitRes() {
  auto store = Store();
  CloseCombatScreens();
  // The kind is read before Clear and Travel run, so the choice below can't depend on what they
  // change.
  const auto kind = DataManager::Instance()->GetCurrentInstType();
  store->IsChaosInstance = false;
  store->ChaosBattleId = 0;
  switch (kind) {
    case IT_General:
    case IT_Hero:
    case IT_TrialRoom:
      // Clear runs before Travel writes nLevelID, so it can't touch the id of the place he goes
      // to.
      AppGlobal::Clear();
      ReturnToCity();
      ProxyUser::Instance()->IsBackOnGeneralLevel = true;
      break;
    case IT_GuildPlunder:
      AppGlobal::Clear();
      Travel(GameAppState::GuildCamp, AppGlobal::GuildCampId);
      store->GuildNetInfo()->HandleGuildPlunderMemberDic();
      break;
    // Kinds without a case of their own end here, so Exit also runs after levels such as
    // IT_LandOfLust or IT_MultiplayerNest, not just after a secret area.
    default: SecretAreaOfSoulManager::Instance()->Exit(); ReturnToCity();
  }
}

// The cases break instead of returning, because the lock and the entries at the end must be reset
// whichever way is taken, even if the default leads to the city.
void BattleSceneManager::OnInstanceTryAgain() {
  AppGlobal::SetGameTimeSpeed(normalTimeScale);
  auto store = Store();
  switch (DataManager::Instance()->GetCurrentInstType()) {
    case IT_General:
    case IT_Hero:
    case IT_LandOfLust:
    case IT_TreasureOfSecrtArea:
    case IT_SoulOfSecrtArea: CClientSendMessage::SendInstanceEnter(); break;
    case IT_EndlessCloister:
      // The floor and its type come from static fields, so the same floor is asked for again only
      // as long as nobody has changed them since.
      CClientSendMessage::SendEndlessCloisterEnterReq(store->InstEnterId(), EndlessCloisterFloor::curSelectedFloorNo,
                                                      static_cast<int32>(EndlessCloisterScreen::EndlessTypeCur));
      break;
    case IT_COG_Offline:
      CloseCombatScreens();
      GameUIRoots::Close<ChallengeGodOfflineFightingScreen>();
      CClientSendMessage::SendCOGOfflineQuickMatch(store->COGCurrentInstanceId);
      break;
    default: ReturnToCity();
  }
  // An index into the old list of enemies must not reach the next fight. The entries below are
  // emptied in place: the map keeps its cores and levels.
  BattleLogicManager::Instance()->ResetLockIndex();
  for (auto& [core, levels] : store->DependSoulcoreEntry)
    for (auto& [level, entries] : levels)
      for (auto& entry : entries) entry->Clear();
}

void BattleSceneManager::PVEArenaInstanceQuit() {
  CloseCombatScreens();
  ReturnToCity();
}

void BattleSceneManager::OnCOGModeHeroDie() {
  if (auto screen = GameUIRoots::Get<ChallengeGodFightingScreen>()) screen->OnHeroDie();
}
void BattleSceneManager::OnECPVEResult() {
  if (auto screen = GameUIRoots::Get<EndlessCloisterFightScreen>()) screen->OnFightFinished();
}
