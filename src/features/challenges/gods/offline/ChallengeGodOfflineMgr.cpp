/*
 * Times an offline god battle and reports its outcome to the server. StartBattle sets both clocks,
 * and Update moves the one that fits the mode while a foe is there. Timeout, the hero's death and
 * the god's fall all end in Report, which lets an outcome through only if the battle can move on
 * to its decided stage.
 */
#include "features/challenges/gods/offline/ChallengeGodOfflineMgr.h"

#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Time.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "lang/Map.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"

using enum ACHIEVEMENTKEY;

static bool IsQuick() { return Store()->COGMode == COG_MODE::QUICK; }
bool ChallengeGodOfflineMgr::Report(int32 passTime, bool isBossDead, int32 damage) {
  // Changing the stage comes before sending, so an outcome that can't make the change sends
  // nothing, and its caller learns so from the false.
  if (!BattleSceneManager::Instance()->GoTo(LevelStage::Decided)) return false;
  CClientSendMessage::SendCOGOfflineFinishBattleReq(Store()->InstEnterId(), passTime, isBossDead, damage);
  return true;
}

void ChallengeGodOfflineMgr::Awake() {
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_FinishBattle,
                                           On<&ChallengeGodOfflineMgr::OnFinishBattleHandler>(this));
}
// BossInfo is static and would otherwise outlive the battle it belongs to.
void ChallengeGodOfflineMgr::OnDestroy() { BossInfo = nullptr; }

void ChallengeGodOfflineMgr::StartBattle() {
  // These start values also tell Update that the boss battle hasn't begun; the static one would
  // otherwise keep what the last battle left.
  cogQuickBossTime = 0;
  cogOfflineBossTime = cogOfflineBossTimeSet;
}

void ChallengeGodOfflineMgr::Update() {
  const bool isQuick = IsQuick();
  if (!BattleSceneManager::Instance()->IsInLevel() || !BattleLogicManager::Instance()->EnimyExist() ||
      AreMonstersPaused())
    return;
  // A clock still at its start value means that no time has been counted yet. The check must stay
  // ahead of the counting below, which moves the clock off that value.
  if (isQuick ? cogQuickBossTime == 0 : cogOfflineBossTime == cogOfflineBossTimeSet)  // the god has come
    BattleLogicManager::Instance()->StartBossBattle();
  auto bars = MonsterHpBarManager::Instance();
  if (isQuick) {
    // A quick run has no time limit here, and its bar gets milliseconds: 83.25 s become 83250.
    cogQuickBossTime += Time::deltaTime;
    return bars->UpdateCOGOllineLeftTimeMs(ToInt(cogQuickBossTime * 1000));
  }
  cogOfflineBossTime -= Time::deltaTime;
  bars->UpdateCOGOllineLeftTime(ToInt(cogOfflineBossTime));
  if (cogOfflineBossTime <= 0) Report(cogOfflineBossTimeSet, false, DamageDone());
}

// With 5000 health at most and 1200 left, the damage is 3800; without a known boss it is 0.
int32 ChallengeGodOfflineMgr::DamageDone() { return BossInfo ? BossInfo->HpMax() - BossInfo->Hp() : 0; }

void ChallengeGodOfflineMgr::ReportDeath() { Report(ToInt(cogOfflineBossTime), false, DamageDone()); }

// Ends the fight when the god has fallen.
void ChallengeGodOfflineMgr::OnFinishBattleHandler() {
  constexpr int32 kUnknownDamage = 9999;
  static const Map<int32, ACHIEVEMENTKEY> kDeeds = {
      {12003, PassSingleCog1}, {12002, PassSingleCog2}, {12001, PassSingleCog3}, {13005, PassQuickCog},
      {13002, PassQuickCog1},  {13008, PassQuickCog2},  {13006, PassQuickCog3}};
  const bool isQuick = IsQuick();
  const float seconds = isQuick ? cogQuickBossTime : cogOfflineBossTimeSet - cogOfflineBossTime;
  // A quick run is reported in milliseconds, the other mode in seconds: 45.5 s become 45500 there,
  // while 75 s left of 120 give 45 here.
  const int32 passTime = ToInt(isQuick ? seconds * 1000 : seconds);
  // If the battle was already decided otherwise, neither the play time nor the achievements
  // change.
  if (!Report(passTime, true, BossInfo ? BossInfo->HpMax() : kUnknownDamage)) return;
  GameUIRoots::Instance->playtime = seconds;  // as the result tells it
  // A level outside the table only adds to the general count below. For a listed one, a quick run
  // hands over its seconds, the other mode a 1.
  if (auto* deed = kDeeds.Find(Store()->InstEnterId()))
    AchievementMangaer::UpdateProgressByType(*deed, isQuick ? ToInt(seconds) : 1, true);
  AchievementMangaer::UpdateProgressByType(isQuick ? PassQuickCogNum : ChallengeCog, 1, true);
}
