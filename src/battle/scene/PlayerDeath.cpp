// The hero has died, or the level says that it is lost: each mode ends in its own way.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/WaysOn.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_death_tips.pb.h"
#include "data/data_instance.pb.h"
#include "engine/scene/Random.h"
#include "features/challenges/gods/ChallengeGodFightingScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineMgr.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/session/RelaySceneClient.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

namespace {
constexpr float kLossDelay = 3, kFalls = 2;  // s

// Who has beaten him hears of it.
void TellInvaders() {
  auto store = Store();
  if (DataManager::Instance()->GetCurrentInstType() == IT_General)
    for (auto& [hp, role] : BattleLogicManager::Instance()->FetchInvateLst())
      CClientSendMessage::InvatesSendMailReq(IT_Grave, false, hp, role, store->InstEnterId(), store->LevelDif());
}

}  // namespace

void SceneEventHandler::RecievePlayerDeadEvent(const Message<MsgConst>& message) {
  auto battle = BattleSceneManager::Instance();
  if (battle->Stage() > LevelStage::Running) return void(ChestInfo::golden = nullptr);  // he opens it no more
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac_HideUI, 0);
  const bool isAlone = GameAppStateManager::IsIn(GameAppState::BattlePVE) && !AppGlobal::isInPvp;
  const bool hasHelp = TTOBManager::Instance()->bRuning;  // his blows may still beat the last boss
  const bool isLost = message.type == MsgConst::Msg_LevelLost;
  AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::PlayerDie, 1, true);
  if (isAlone && !hasHelp && !isLost && IsLastWaveBeaten()) {  // it is won, whatever still burns him
    battle->GoTo(LevelStage::Ending);
    ChestInfo::golden = nullptr;  // nobody waits for him to open it
    TellInvaders();
    return Invoke({this, [this] { levelFinish(0); }}, kFalls);
  }
  if ((isAlone && !hasHelp) || isLost) battle->GoTo(LevelStage::Decided);
  StartRoutine(onPlayerDead());
}

// Says whether the mode sees to the rest.
static bool ReportSharedDeath() {
  auto battle = BattleSceneManager::Instance();
  switch (GameAppStateManager::GetCurrentWorldState()) {
    case GameAppState::BattleCOG:
      if (auto screen = GameUIRoots::Get<ChallengeGodFightingScreen>()) screen->OnHeroDie();
      return true;
    case GameAppState::BattleCOGOffline: return ChallengeGodOfflineMgr::ReportDeath(), true;
    default: break;
  }
  if (battle->Stage() >= LevelStage::Result) return true;  // the run has ended while he fell
  if (auto room = RelaySceneClient::Room()) return room->OwnHeroFell();
  if (TTOBManager::Instance()->bRuning) {
    if (!TTOBManager::isWon()) TTOBManager::Instance()->Leave(false);
    return true;
  }
  // He is alone where nobody fights alone: his room has left a result behind.
  return GameAppStateManager::IsIn(GameAppState::BattlePVP) ||
         DataManager::Instance()->GetCurrentInstType() == IT_MultiplayerNest;
}

// A duel's result is on its way at once: whoever quits now doesn't take it along.
Routine SceneEventHandler::onPlayerDead() {
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVP)) AWAIT(RealSeconds(1));
  if (!ReportSharedDeath())
    LoseLevel();
  else if (AppGlobal::isInPvp && MonsterHpBarManager::Exists())
    MonsterHpBarManager::Instance()->isQTE = false;  // the others fight on, and he watches them
}

void SceneEventHandler::LoseLevel() {
  TellInvaders();
  if (auto guide = GameUIRoots::Get<GuideFightingPanel>()) guide->OnGuideFinish(false);
  AppGlobal::SetTimerScale(1);
  ShowDeathTips();  // on the panel that the result hides
  Invoke(Action<>(this, [this] { OpenResultPanel(false, 0); }), kLossDelay);
}

// ---- Advice, and the offer to revive

void SceneEventHandler::ShowDeathTips() {
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    auto tables = DataManager::Instance();
    auto fight = BattleLogicManager::Instance();
    Rows<Data::DeathTips> tips;
    if (AppGlobal::isEnterBossBattle(false)) {
      auto row = tables->GetInstById(Store()->InstEnterId(), -1);
      tips = tables->GetDeathTipsByType(fight->BossTime() / static_cast<float>(row->boss_time()),
                                        fight->BossHpPercent(), 2);
    } else {
      tips = tables->GetDeathTipsByType(0);
    }
    if (!tips.empty()) {
      auto tip = tips[static_cast<size_t>(Random::Range(0, static_cast<int32>(tips.size())))];
      AchievementMangaer::CheckSpecialAchievement(ACHIEVEMENTKEY::DifferemtDenth, tip->id());
      panel->ShowDeathTips(tip);
    }
  }
  SoundManager::PlayUISound(UISoundID::DeathTipsAppear);
}

Routine SceneEventHandler::playDeathTips() {
  ShowDeathTips();
  AWAIT(RealSeconds(2.3f));
  BlankWhitePanel::FadeIn(nullptr);
  AWAIT(RealSeconds(0.7f));
}

void SceneEventHandler::showReburnTip() {
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>())
    panel->OnHeroDie({this, [this] { OpenResultPanel(false, kLossDelay); }});
}
