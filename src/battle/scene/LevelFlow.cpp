// A level starts, fights its battles, and ends with a result.
#include "account/PlatformInteraction.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/rows/Levels.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/chapters/GreedBorderManager.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "features/trial/TTOBManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "story/PlotManager.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarScreen.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

class SacrificeSaviorScreen;

using namespace Proto::CS;
using Bus = MessageDispatcher<MsgConst>;

namespace {

constexpr float kLuckyDrawLimit = 5, kSuccessTime = 3;  // s

// 45 of 180 gives 25. A whole of 0, as without a hero, gives 0 instead of a division by zero.
int32 Percent(int32 part, int32 whole) {
  return whole ? ToInt(static_cast<float>(part) * 100 / static_cast<float>(whole)) : 0;
}

// What this level or floor brings once. Empty when it has been won before.
std::string FirstRewards() {
  // Asks in a fixed order: ranked floor, cloister floor, ordinary level. A floor counts as new
  // while the stored progress is below its number: progress 4 brings the reward of floor 5,
  // progress 5 doesn't. The progress is read at this moment, so this has to run before the win is
  // entered there.
  auto store = Store();
  auto tables = DataManager::Instance();
  const int32 level = store->InstEnterId(), difficulty = store->LevelDif();
  if (auto floor = BattleSceneManager::Instance()->instanceRank)
    return store->GetInstanceRankPassProcess(level, difficulty) < floor->rank_id() ? floor->firstitem_list() : "";
  if (tables->GetCurrentInstType() == IT_EndlessCloister) {
    const int32 number = EndlessCloisterFloor::curSelectedFloorNo;
    const auto tower = EndlessCloisterScreen::EndlessTypeCur;
    auto floor = tables->GetFloorInfo(number, tower);
    return floor && store->GetHEndlessCloisterFloor(tower) < number ? floor->first_drop_icon() : "";
  }
  auto row =
      store->IsInstancePass(level, difficulty) ? nullptr : tables->GetInstByIdByJob(level, store->RoleJobId(), -1);
  return row ? row->first_drop() : "";
}

}  // namespace

void SceneEventHandler::Start() {
  for (MsgConst lost : {MsgConst::Msg_Player_Dead, MsgConst::Msg_LevelLost})
    Bus::AddListener(lost, On<&SceneEventHandler::RecievePlayerDeadEvent>(this));
  Bus::AddListener(MsgConst::Msg_ToSceneEditor, On<&SceneEventHandler::RecieveToSceneEditorEvt>(this));
}

// Puts the handler back to its beginning. isInMovieStory is static and would outlive the level,
// and _curEnableScene must be 1 again, because SetCurEnableScene ignores a request for the number
// that it already holds.
void SceneEventHandler::Leave() {
  StopAllRoutines();
  CancelInvoke();
  PlayerAIeditor::isInMovieStory = false;  // nobody ends it any more
  _curEnableScene = 1;
  story_ = movie_ = dialogue_ = timeline_ = watches_ = film_ = defeat_ = false;
}

void SceneEventHandler::levelStart() {
  Bus::SendMessage(MsgConst::Msg_LevelStart, 0);
  Bus::SendMessage(MsgConst::Msg_ShowSceneIntro, 0);
  AchievementMangaer::StartLevel();
}

void SceneEventHandler::battleStart(int32 battleInfoID) {
  auto store = Store();
  auto battle = BattleSceneManager::Instance();
  if (BattleSceneManager::IsMonsterPreloading())
    return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "monsters are still loading: no battle starts");
  if (store->IsChaosInstance) battle->InitHeighChaosLevel();
  // The room can take the battle over; true means that nothing more is to start here.
  if (auto room = RelaySceneClient::Room(); room && room->BattleComes(battleInfoID)) return;
  // If battle 3 is the current one, ids up to 3 are ignored, and 4 starts.
  if (battle->wasShared && battleInfoID <= battle->CurBattleIndex) return;  // a friend had run ahead, and has gone
  if (DataManager::Instance()->GetCurrentInstType() == IT_Active && store->NextLevelBossCount != 0) {
    battle->TTOBMonsterEntryTagSeed = Random::Range(0, std::numeric_limits<int32>::max());
    battle->RandomTTOBBoss(battle->TTOBMonsterEntryTagSeed);
  }
  battle->StartBattle(battleInfoID);
}

void SceneEventHandler::battleFinish() { Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "battleFinish"); }

// ---- Won

static void NoteVictory() {
  // Called by levelFinish, and by OpenResultPanel for a win that didn't come through there.
  SceneDropingManager::Instance()->PrepareFirstDrop(FirstRewards());
  AchievementMangaer::CheckCommonAchievement(ACHIEVEMENTKEY::LowHpPass);
  AchievementMangaer::FinishLevel();
}

// What a chest holds is taken first, and a golden one is told of.
Routine SceneEventHandler::FinishAfterChests(int32 refreshGroupID) {
  constexpr float kFalls = 3, kPatience = 120;  // s
  // The 120 s cover the golden chest alone: an open lucky draw holds up the end for as long as it
  // is open. A robot hero doesn't wait for the chest.
  const auto limit = Time::time + kPatience;
  if (ChestInfo::golden) Tip("PushTipGoldenChestLeft");
  AWAIT(Until([limit] {
    const bool isLeft = !ChestInfo::golden || AppGlobal::m_MainPlayer->IsRobot || Time::time >= limit;
    return isLeft && !LuckyDrawControl::IsOpen();
  }));
  // levelFinish comes back to this routine while a golden chest is set, so without this line the
  // two would go round in circles.
  ChestInfo::golden = nullptr;
  AWAIT(Seconds(kFalls));
  levelFinish(refreshGroupID);
}

// May run twice for one win. With a chest or draw open, the first call just enters Ending and
// leaves the rest to FinishAfterChests, which calls again; so Ending must not count as over.
// Whatever is to happen once belongs below that branch.
void SceneEventHandler::levelFinish(int32 refreshGroupID) {
  auto battle = BattleSceneManager::Instance();
  if (battle->IsOver()) return;
  // A floor ends with its host: a guest may have had his treasure long before.
  if (AppGlobal::isJustCliect() && RelaySceneClient::Room<NetworkInstanceRankServer>()) return;
  battle->GoTo(LevelStage::Ending);
  auto hero = AppGlobal::m_MainPlayer;
  if (hero->IsRobot) ChestInfo::golden = nullptr;  // he doesn't look for it
  if (LuckyDrawControl::IsOpen() || ChestInfo::golden)
    return void(battle->StartRoutine(FinishAfterChests(refreshGroupID)));
  if (auto guide = GameUIRoots::Get<GuideFightingPanel>()) guide->OnGuideFinish(false);
  NoteVictory();
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    panel->ReturnToFree();
    Show(panel->control->battleLevelTipIcon, false);  // he was strong enough
    Show(panel->control->lbBattleLevelTip, false);
  }
  battle->IsHeroCameraEnable = true;
  hero->SetIsRobot(false, {});
  // A trial ends here through its own manager, without the Decided stage and without a result
  // panel from this method.
  if (TTOBManager::Instance()->bRuning) {
    hero->ForceChangeMotionState(MotionState::IDLE);
    return TTOBManager::Instance()->Leave(true);
  }
  if (DataManager::Instance()->GetCurrentInstType() == IT_LandOfLust) {
    GreedBorderManager::Instance()->StopTimeCountDown();
    GreedBorderManager::Instance()->updateShowAward();
  }
  Bus::SendMessage(MsgConst::Msg_StartInterac_HideUI, 0);
  // From here on IsOver has to hold, or OpenResultPanel would note the victory again.
  battle->GoTo(LevelStage::Decided);
  // A choice left open could keep setLHeroPos waiting for its full 5 s; LuckyDrawFinish lets it go
  // on at once.
  if (auto soul = SceneDropingManager::Instance()->DOAEffCtrl; soul && soul->isUndecided) {  // and stays so
    GameUIRoots::Close<SacrificeSaviorScreen>();
    LuckyDrawControl::LuckyDrawFinish = true;  // nothing of it is still to fall
  }
  PlotManager::ClearCommonPlot();
  Bus::SendMessage(MsgConst::Msg_EndBS, 0, hero);
  StartRoutine(setLHeroPos(refreshGroupID));
}

// In a room everybody hears of the result from the host. Nobody is in a nest without one: if it has closed, it has left
// a result behind.
static bool ReportSharedWin() {
  // True tells setLHeroPos to stop before it moves the hero or opens a result itself.
  if (auto room = RelaySceneClient::Room()) return room->OwnSideWon();
  return DataManager::Instance()->GetCurrentInstType() == IT_MultiplayerNest;
}

Routine SceneEventHandler::setLHeroPos(int32 refreshID) {
  AWAIT(EndOfFrame());
  // Waits for the lucky draw, but no longer than 5 s, so that a draw that reports no end can't
  // hold back the result.
  const auto limit = Time::time + kLuckyDrawLimit;
  AWAIT(Until([limit] { return LuckyDrawControl::LuckyDrawFinish || Time::time >= limit; }));
  if (ReportSharedWin()) co_return;
  float delay = 0;
  // Group 0 means no victory pose: the hero stays put and delay remains 0. Any other group gives
  // the pose and 3 s before the result, even if it has no places to move to.
  if (refreshID != 0) {
    const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(refreshID);
    auto hero = AppGlobal::m_MainPlayer;
    if (!places.empty()) {
      hero->m_EntityGo->SetPosition(places[0]->Position());
      hero->m_EntityGo->SetForward(places[0]->Forward());
    }
    hero->ForceChangeMotionState(MotionState::SUCCESS);
    delay = kSuccessTime;
  }
  OpenResultPanel(true, delay);
}

// ---- The result

void SceneEventHandler::OpenResultPanel(bool bWin, float delay) {
  auto store = Store();
  const auto kind = DataManager::Instance()->GetCurrentInstType();
  const bool isGod = kind == IT_COG_Offline || kind == IT_COG_Quick,
             isPrologue = store->InstEnterId() == kPrologue && store->LevelDif() == 1;
  const bool goesOn = isGod || (isPrologue && !bWin);  // it ends in its own way
  // Has to be read before GoTo below, which changes the stage that it asks about.
  const bool isNoted = BattleSceneManager::Instance()->IsOver();
  // When GoTo refuses, nothing is noted or shown. The kinds that go on skip this step and leave
  // the stage alone.
  if (!goesOn && !BattleSceneManager::Instance()->GoTo(LevelStage::Result)) return;
  if (bWin && !isNoted) NoteVictory();  // the host has seen it first
  Guard("the record of a level", [&] { QevCLevelEventExit(bWin); });
  PlotManager::ClearCommonPlot();
  if (isGod) return;
  // Loot makes up for a defeat: with something in the plunder list the player doesn't count as
  // dead.
  const bool hasPlundered = kind == IT_GuildPlunder && !SceneDropingManager::Instance()->guildPlunderDropList.empty();
  AppGlobal::isPlayerDead = !bWin && !hasPlundered;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    panel->onToPause(nullptr);  // the result would wait for the menu, which goes with the panel
    panel->mPanelRoot->SetActive(false);
    if (auto bars = GameUIRoots::Get<MonsterHpBarScreen>()) bars->mPanelRoot->SetActive(false);  // over any page
  }
  // Back to normal speed before anything is timed below.
  AppGlobal::SetTimerScale(1);
  // Daily levels ignore the delay; for the others, a win with a delay of 3 shows the result 3 s
  // later.
  if (IsDailyLevel(kind)) return ShowResultPanel();
  const Action<> show = On<&SceneEventHandler::ShowResultPanel>();
  if (bWin && delay > 0) return Invoke(show, delay);
  if (isPrologue) {
    // The flag is cleared as it is read, so the event goes out once.
    if (std::exchange(store->EnterNewPlayerGuide, false))
      PlatformInteraction::Instance()->SendGameEvent("battle_guide_end");
    if (!bWin) {
      BattleSceneManager::Instance()->GoTo(LevelStage::Running);  // it has yet to finish, perhaps at once
      defeat_ = true;
      return XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Water_Finish, {});
    }
  }
  // General levels go through Invoke even without a delay, and a negative one counts as 0.
  if (kind == IT_General)
    Invoke(show, std::max(delay, 0.0f));
  else
    ShowResultPanel();
}

void SceneEventHandler::ShowResultPanel() { InstanceResultScreen::Show(); }

void SceneEventHandler::QevCLevelEventExit(bool isWon) {
  auto store = Store();
  auto fight = BattleLogicManager::Instance();
  auto battle = BattleSceneManager::Instance();
  auto row = DataManager::Instance()->GetInstById(store->InstEnterId(), -1);
  if (!row) return Console::Error("no row for the level: it isn't counted");
  const bool inBossFight = AppGlobal::isEnterBossBattle(false);
  auto hero = AppGlobal::m_MainPlayer;
  // Health below 0 counts as 0, and without a hero both numbers are 0, which Percent turns into 0.
  const int32 hp = hero ? std::max(hero->roleInfo->Hp(), 0) : 0, hpMax = hero ? hero->roleInfo->HpMax() : 0;

  QevCollectClient::Record record;
  auto add = [&](const char* name, auto value) { record[name] = value; };
  add("instanceid", row->id());
  add("instancespaceid", store->InstanceSpaceId.empty() ? std::string("0") : store->InstanceSpaceId);
  add("diffcult", store->LevelDif());
  add("chaptertype", static_cast<int32>(row->chapter_type()));
  // 0 stands for won and 1 for lost, the other way round from isWon.
  add("state", isWon ? 0 : 1);
  add("rolejob", store->RoleJob());
  add("combatpower", store->FightForce());
  add("rolehp", hp);
  add("hppercentage", Percent(hp, hpMax));
  add("combattime", GameUIRoots::Instance ? ToInt(GameUIRoots::Instance->playtime) : 0);
  add("treasurenum", battle->TreasureNum());
  add("treasurenumtop", battle->treasureNumTop);
  add("enterbosshpper", inBossFight ? Percent(fight->StartBossPlayerHp(), hpMax) : 0);
  add("bosstime", inBossFight ? ToInt(fight->BossTime()) : 0);
  // Set to 0 first, so that the record has these fields in any case; the block below overwrites
  // two of them for defeats in general and hero levels.
  for (const char* name : {"noncombattime", "deadposition", "bosshpper"}) add(name, 0);
  if (!isWon && (row->chapter_type() == IT_General || row->chapter_type() == IT_Hero)) {
    // Monsters made as Grave or AbyssGrave count as invaders, and one among the entities is
    // enough.
    const bool hasInvader = std::ranges::any_of(fight->battleEntities, [](auto& entity) {
      auto monster = Handle<EntityBase>(entity).As<EntityMonsterNormal>();
      return monster && (monster->monsterCreateType == MonsterCreateType::Grave ||
                         monster->monsterCreateType == MonsterCreateType::AbyssGrave);
    });
    // An invader goes before the boss: with both present the place is 3, not 2.
    const int32 place = hasInvader ? 3 : inBossFight ? 2 : 1;  // 1: before the boss
    auto boss = MonsterHpBarManager::Instance()->BossMonster;
    add("deadposition", place);
    // Before the fight with it the boss is taken as unhurt, 100. Later it is the share of its
    // health, 300 of 1200 giving 25, or 0 when no boss is set.
    add("bosshpper", place == 1 ? 100 : boss ? Percent(boss->monsterInfo->Hp(), boss->monsterInfo->HpMax()) : 0);
  }
  QevCollectClient::LevelEventExit(record);
}
