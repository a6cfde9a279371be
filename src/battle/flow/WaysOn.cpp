/*
 * Works out what it means to leave a fight, and carries out leaving it or starting it once more.
 * WaysOn::Now reads the app state, the store and the running battle into one value: what to ask,
 * where to go, and whether another try is offered. RememberPlace writes the page of that value
 * back for the map. Leaving runs from OnExitBattle, which lets a room or a trial take over first,
 * to OnInstanceQuitRes, which clears the level's state and changes scene. The kind of level steers
 * nearly each step, so a new kind needs a look at the switches here.
 */
#include "battle/flow/WaysOn.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SecretAreaOfSoulManager.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/rows/Levels.h"
#include "engine/scene/Scenes.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/challenges/cloister/EndlessMgr.h"
#include "features/chapters/GreedBorderManager.h"
#include "features/guild/GuildData.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/InCity.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "net/send/Levels.h"
#include "story/PlotManager.h"
#include "tools/sandbox/TestBattleNew.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

class ChallengeGodFightingScreen;
class ChallengeGodOfflineFightingScreen;
class EndlessCloisterFightScreen;
class FightLevelTips;
class FightUICommonPanel;
class QTEScreenPanel;

// Narrower than IsLastWaveBeaten, which can also be true for four other kinds of level.
bool IsStoryWon() { return DataManager::Instance()->GetCurrentInstType() == IT_General && IsLastWaveBeaten(); }

bool IsLastWaveBeaten() {
  auto battle = BattleSceneManager::Instance();
  auto level = DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID);
  if (!level || !GameAppStateManager::IsIn(GameAppState::BattlePVE) || Store()->IsChaosInstance) return false;
  switch (DataManager::Instance()->GetCurrentInstType()) {
    case IT_General:
    case IT_LandOfLust:
    case IT_TreasureOfSecrtArea:
    case IT_SoulOfSecrtArea:
    case IT_EndlessCloister: break;
    default: return false;
  }
  // Behind the last battle of the story may wait the guard of a treasure.
  const int32 guards = DataManager::Instance()->GetDefBossInfoByLevelId(Store()->InstEnterId()) ? 1 : 0;
  // Battles count from 1, and a finished one adds 1. Of 3 battles, the third while it runs gives 3
  // > 3, false, and once finished 4 > 3, true. With a guard the bound is 2, so the second one
  // finished is enough. The cast keeps the subtraction signed.
  return battle->CurBattleIndex + battle->IsBattleFinish > static_cast<int32>(BattleIDArr(*level).size()) - guards;
}

namespace {

const char* DuelWarning() {
  // Without a duel to ask, the answer is the same as early in one.
  auto duel = RelaySceneClient::Instance.As<NetworkSoloMgrClient>();
  return !duel || duel->IsEarly() ? "UIPVPMatchingWarning_01" : "UIPVPMatchingWarning_02";
}

}  // namespace

WaysOn WaysOn::Now() {
  WaysOn ways;
  // Against other players there is just the warning; the remaining fields keep their defaults.
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) {
    ways.loses = kWarningTag + GetUIText(DuelWarning());
    return ways;
  }
  auto to = [&](Home home, int32 page, int32 shown) {
    ways.home = home;
    ways.page = page;
    ways.shown = shown;
  };
  auto battle = BattleSceneManager::Instance();
  auto level = Store()->InstEnterData();
  // Without a level the type is IT_Base, which has no case below, so the cases may use level
  // unchecked.
  const int32 type = level ? level->chapter_type() : IT_Base;
  const bool isAlone = !HasCompany(), isGuest = AppGlobal::isJustCliect(),
             isFloor = static_cast<bool>(battle->instanceRank);
  const char* loses = "uiFightLeaveSure";
  switch (type) {
    case IT_General: {
      // The local isWon and ways.isWon differ for a guest: he is warned that the host ends it, but
      // isn't offered to take the win home.
      const bool isWon = IsStoryWon() && !Heroes::HaveAllFallen() && !Heroes::DisturbsOthers();
      ways.isWon = isWon && !isGuest;  // it ends for everybody
      if (ways.isWon) ways.word = "uiFightTakeHome";
      if (isWon) loses = "uiFightHostEndsIt";
      // Who gives a floor up comes into the city. Its result leads onto the map, and lets its host begin anew.
      if (!isFloor || battle->IsOver()) to(Home::Map, level->chapter_id(), level->id());
      if (!isGuest) ways.world = Store()->LevelDif();  // deep chaos can be entered from another one's map
      // Alone, another try is open unless he was a guest on the floor; in company, only to the
      // host of a floor that is over.
      ways.again = isAlone ? !NetworkInstanceRankClient::isFloorGuest : isFloor && !isGuest && battle->IsOver();
      if (isFloor && isWon) ways.again = false;  // its result leads to the next one
      break;
    }
    case IT_LandOfLust:
    case IT_TreasureOfSecrtArea:
    case IT_SoulOfSecrtArea:
      ways.again = true;
      to(Home::Page, type, level->id());
      break;
    case IT_MultiplayerNest:  // a friend may have brought him along
      if (ExFunctionOpen::IsUnlocked(FunctionType::Teambattle)) to(Home::Page, type, level->id());
      break;
    case IT_EndlessCloister:
      ways.again = true;
      to(Home::Page, type, EndlessCloisterFloor::curSelectedFloorNo);
      break;
    case IT_COG_Offline:
    case IT_COG_Quick:
      ways.again = true;
      to(Home::Page, type, Store()->COGCurrentInstanceId);
      break;
    case IT_GuildPlunder:
      // Returns before the text is set, as does IT_TrialRoom, so neither gets a warning.
      // Home::Camp matches where OnInstanceQuitRes leads.
      if (Store()->GuildNetInfo()->BeInGuild()) ways.home = Home::Camp;  // he may have been dismissed meanwhile
      ways.isWon = !SceneDropingManager::Instance()->guildPlunderDropList.empty();
      return ways;
    case IT_TrialRoom: return ways;  // there is nothing to lose
    case IT_Active:
      ways.rests = !isGuest;
      if (!isGuest) ways.word = "uiTTOBGiveUp";
      loses = isGuest ? "uiTTOBLeaveSure" : "uiTTOBGiveUpSure";
      break;
  }
  // Open once, and nothing follows it; the court of the camps is entered from the city, and lies in no land of the map.
  const bool isOnMap = level && DataManager::Instance()->GetChapterMapDataById(level->chapter_id());
  // Comes after the switch because it overrules the place and the second try chosen there.
  if (level && (IsChapterActivity(*level) || (type == IT_General && !isOnMap))) {
    to(Home::City, 0, 0);
    ways.again = false;
  }
  // For a host with company this text goes before whatever the switch chose, as his leaving ends
  // it for the others too.
  ways.loses = GetUIText(AppGlobal::isServer() && HasCompany() ? "uiFightLeaveAllSure" : loses);
  return ways;
}

void WaysOn::RememberPlace() const {
  GameAppStateManager::Instance()->backToWorld = page;
  Store()->ShowCurInstance = shown;
  // A world of 0 or less means that none was chosen, as for a guest, and the map keeps its own.
  if (world > 0) Store()->SetMapWorld(world);
}

// ---- Out

void BattleSceneManager::OnExitBattle() {
  if (IsInCity()) return;
  // The room has the first say: if it handles the leaving, nothing below may run.
  if (auto room = RelaySceneClient::Room(); room && room->OwnPlayerLeaves()) return;
  SoundManager::StopAllBGM();
  SoundManager::SetVolumeZero();
  PlotManager::ClearCommonPlot();
  // The speed is global and would otherwise carry over into the next scene.
  AppGlobal::SetGameTimeSpeed(normalTimeScale);
  if (auto trial = TTOBManager::Instance(); trial->bRuning) {  // its result comes by itself
    // A trial already won isn't left again; either way the steps below are skipped.
    if (!trial->isWon()) trial->Leave(false);
    return;
  }
  GoTo(LevelStage::Left);
  if (DataManager::Instance()->GetCurrentInstType() == IT_LandOfLust) {
    FinishBattleWithSendEvent(nullptr, -1);
    GreedBorderManager::Instance()->StopTimeCountDown();
  }
  if (GameAppStateManager::IsIn(GameAppState::BattleCOG)) CClientSendMessage::SendCOGLeave();
  // Noted now, because OnInstanceQuitRes sends the app into another state and the question would
  // then get another answer.
  const bool isAgainstGod = GameAppStateManager::IsIn(GameAppState::BattleCOGOffline);
  if (isAgainstGod && Store()->COGMode == COG_MODE::QUICK) Store()->ResetCOGOfflineReward();
  OnInstanceQuitRes();
  if (isAgainstGod) OnLevelEnd();
}

// Closes the screens of several kinds of fight without asking which one runs, so leaving and a new
// match against a god can share it.
static void CloseCombatScreens() {
  GameUIRoots::Close<FightUICommonPanel>();
  GameUIRoots::Close<FightLevelTips>();
  GameUIRoots::Close<QTEScreenPanel>();
  GameUIRoots::Close<EndlessCloisterFightScreen>();
  GameUIRoots::Close<ChallengeGodFightingScreen>();
  GameUIRoots::Close<ChallengeGodOfflineFightingScreen>();
}

// Clears what the store holds of the level before the scene changes. A chaos flag left standing
// would make IsLastWaveBeaten false in the next fight.
void BattleSceneManager::OnInstanceQuitRes() {
  auto store = Store();
  CloseCombatScreens();
  store->IsChaosInstance = false;
  store->ChaosBattleId = 0;
  SecretAreaOfSoulManager::Instance()->Exit();
  ProxyUser::Instance()->IsBackOnGeneralLevel = true;
  if (DataManager::Instance()->GetCurrentInstType() == IT_GuildPlunder) {
    store->GuildNetInfo()->HandleGuildPlunderMemberDic();
    // Whoever is no longer in the guild drops out of this branch and goes to the city like the
    // rest.
    if (store->GuildNetInfo()->BeInGuild()) {
      // The level id is set before the change of state is asked for, so that it is there when the
      // camp loads.
      AppGlobal::nLevelID = AppGlobal::GuildCampId;
      return GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::GuildCamp, 0.01f);
    }
  }
  GameAppStateManager::GoToCity();
}

// ---- Once more

void BattleSceneManager::OnInstanceTryAgain() {
  if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);  // from here he goes on alone
  AppGlobal::SetGameTimeSpeed(normalTimeScale);
  if (!instanceRank || !IsOver()) AppGlobal::isEnterBossBattle(true);  // a lost floor goes on at its boss
  auto store = Store();
  switch (DataManager::Instance()->GetCurrentInstType()) {
    case IT_EndlessCloister:
      EndlessMgr::StartBattle();
      EndlessCloisterScreen::EnterSelected();
      break;
    case IT_COG_Offline:
      CloseCombatScreens();
      CClientSendMessage::SendCOGOfflineQuickMatch(store->COGCurrentInstanceId);
      break;
    case IT_COG_Quick:
      CloseCombatScreens();
      // The next match is asked for in the callback of the leave message, not right behind it, so
      // the two don't overtake each other.
      CClientSendMessage::SendCOGOfflineLeave([] { Store()->COGQuickAgain(); });
      break;
    default:
      if (auto test = Scenes::FindComponent<TestBattleNew>())  // no server has let him in
        TestBattleNew::Open(Scenes::Active().name, test->wantedLevel);
      else
        CClientSendMessage::SendInstanceEnter();
  }
  BattleLogicManager::Instance()->ResetLockIndex();
  // Clears the entries but leaves the map by core and level as it is.
  for (auto& [core, levels] : store->DependSoulcoreEntry)
    for (auto& [level, entries] : levels)
      for (auto& entry : entries) entry->Clear();
}
