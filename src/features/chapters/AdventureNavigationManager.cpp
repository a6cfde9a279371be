/*
 * Takes the player to a chosen activity by opening a screen, asking the server or walking the hero
 * to a portal. chapterId_ links the methods: ResetDefaultNavInfo sets it to the last unlocked
 * chapter, and GoToChapter compares it with that chapter later.
 */
#include "features/chapters/AdventureNavigationManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "net/send/WorldBoss.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"
#include "ui/GameUIRoots.h"

void AdventureNavigationManager::ResetDefaultNavInfo() { chapterId_ = Store()->GetLastUnLockChapterId(); }

void AdventureNavigationManager::DoNaviAction(AdventureRaidType raidType) {
  using enum AdventureRaidType;
  switch (raidType) {
    case TTOB: return TTOBManager::Instance()->TheTrialOfBraveEnter();
    case TOSA: GameUIRoots::OpenUI("$TreasureLandScreen/treasureLandScreen.prefab"); return;
    case EC: GameUIRoots::OpenUI("$EndlessCorridorScreen/EndlessCorridorScreen.prefab"); return;
    case SZTZ: GameUIRoots::OpenUI("$ChallengeGodScreen/ChallengeGodScreen.prefab"); return;
    // Only a request goes out; no screen is opened here.
    case WorldBoss: return CClientSendMessage::SendWorldBossGetInfoReq();
    case PVP:
    case HDBJ: return;
    // Resets the chapter and then goes on as the default does; the default alone keeps chapterId_
    // as it was.
    case Chapter: ResetDefaultNavInfo(); [[fallthrough]];
    default: GoToChapter();
  }
}

// To the portal of the task's chapter if there is one, otherwise to where levels are chosen.
void AdventureNavigationManager::GoToChapter() {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero || !hero->m_ActorCtrl) return;  // he isn't there yet
  auto store = Store();
  auto feet = hero->m_ActorCtrl->_moveCtrl;
  auto* portal = AppGlobal::PortalDummyDestPos.Find(DataManager::Instance()->GetChapterIdById(store->InstTaskId, 1));
  // Both tests are needed: the map may lack the chapter, or hold an empty handle for it.
  if (portal && *portal) return feet->GoToNavTarget((*portal)->Position());
  const int32 level = store->InstTaskId;
  StoryLevelScreen2::ClearShowChapter();  // there nobody asks which level was meant
  // The task's level is passed on only if chapterId_ is still the last unlocked chapter, as it is
  // right after ResetDefaultNavInfo.
  if (chapterId_ == store->GetLastUnLockChapterId()) QuestTrackScreen::GoToLevels(level);
}
