/*
 * Turns engine callbacks into messages on the level's bus. Fire and Touch let only the chosen
 * event through and set the delay; SendEvent then either sends or starts WaitAndSend, which comes
 * back to SendEvent when the time is over. The delay and the count are shared by all sends of the
 * component, and only a send that gets through uses up a count. The end of a level may wait longer
 * than its delay, for treasure, invaders or friends.
 */
#include "level/XoqTriggerEvent.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "level/XoqEventManager.h"
#include "ui/SmallWords.h"

void XoqTriggerEvent::Fire(XoqTriggerEventType event) {
  if (triggerOn != event) return;
  currentDelay_ = delay;
  SendEvent();
}

void XoqTriggerEvent::Touch(XoqTriggerEventType event, Handle<Collider> other) {
  if (triggerOn != event) return;
  // Depends on the order of the enum: collision events have to stand after the trigger events.
  const bool isSolid = event >= XoqTriggerEventType::CollisionEnter;
  const bool isSound = !isSolid && action == XoqTriggerActionType::Level_SetSoundParam;
  // Sound areas react to an object with a tag of its own, and without delay; everything else here
  // reacts to the hero.
  if (other->object->tag != (isSound ? "SoundTrigger" : "hero")) return;
  currentDelay_ = isSound ? 0 : delay;
  SendEvent();
}

// Who has just joined a fight shall see that, and not what has led there.
static bool IsOld(XoqTriggerActionType action) {
  using enum XoqTriggerActionType;
  const bool isShown = action == Level_Start_StoryMovie || action == StoryCameraStart ||
                       action == Level_Dup_PlotDialog || action == Level_Play_Warning;
  return isShown && NetworkInstanceRankClient::HasJustJoined();
}

void XoqTriggerEvent::SendEvent() {
  // A count below 0 moves away from 0 and so goes on. With a count of 1 and two sends waiting, the
  // first to finish takes it to 0 and the second stops here.
  if (count == 0) return;
  auto bus = XoqEventManager::Instance();
  if (currentDelay_ > 0 || !bus) {
    StartRoutine(WaitAndSend());
    return;
  }
  count--;
  if (IsOld(action)) {
    // Whoever waits for the end of the film still hears of it, though the film is left out. The
    // count is used up all the same.
    if (action == XoqTriggerActionType::Level_Start_StoryMovie)
      bus->SendEvent(eventName, XoqTriggerActionType::Level_Recieve_StoryMovieEnd, {});
    return;
  }
  bus->SendEvent(eventName, action, actionParams);
}

// Whose own treasure is taken waits for friends who still have theirs to find, and is told so.
static bool IsFriendSeeking() {
  auto room = RelaySceneClient::Instance;
  auto own = AppGlobal::m_MainPlayer;
  return room && own && std::ranges::any_of(room->networkPlayerList, [&](auto& hero) {
           if (!hero || hero->roleInfo->IsDie || !hero->m_NetworkRoleServer) return false;
           auto& seen = *hero->m_NetworkRoleServer->RoleData;
           const bool isFriend = hero->roleInfo->Kyv2NewCamp == own->roleInfo->Kyv2NewCamp;
           return isFriend && seen.LacksTreasure && !seen.IsAutomatic;
         });
}

// A level that is won leaves two minutes for what still lies there. Heroes who play by themselves don't look for it,
// nor do the fallen.
static bool IsLeftAlone() {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero) return false;
  const bool hasFallen = RelaySceneClient::Instance && hero->roleInfo->IsDie;
  // The fallen count only in a shared room; a robot counts with or without one. A friend who still
  // seeks outweighs both.
  return (hero->IsRobot || hasFallen) && !IsFriendSeeking();
}

// Whoever has opened a grave, or is invaded, fights to the end, and gets what that leaves.
static bool IsInvaded() {
  return BattleSceneManager::Instance()->isLuanRuShowState ||
         std::ranges::any_of(BattleLogicManager::Instance()->enimyEntities, [](auto& entity) {
           using enum MonsterCreateType;
           auto foe = entity.template As<EntityMonsterNormal>();
           return foe && (foe->monsterCreateType == Grave || foe->monsterCreateType == AbyssGrave ||
                          foe->monsterCreateType == LuanRu);
         });
}

Routine XoqTriggerEvent::WaitAndSend() {
  if (currentDelay_ > 0) {
    constexpr float kForTreasure = 120, kSoon = 5;  // s
    const bool isEnd = action == XoqTriggerActionType::LevelFinish;
    const bool isForTreasure = isEnd && currentDelay_ > kForTreasure;
    // Fixed before the first wait, so that waiting in two steps still ends at the full delay.
    const auto end = Time::time + static_cast<double>(currentDelay_);
    // A delay of 180 s first waits 180 - 120 + 5 = 65 s, then until 180 s are over or nobody needs
    // the rest. A delay of exactly 120 s is waited in one piece.
    AWAIT(Seconds(isForTreasure ? currentDelay_ - kForTreasure + kSoon : currentDelay_));
    if (isForTreasure) AWAIT(Until([end] { return Time::time >= end || IsLeftAlone(); }));
    if (isEnd && IsInvaded()) {
      // A limit, so that a foe who is never beaten can't hold up the end for good.
      const auto limit = Time::time + kForTreasure;
      AWAIT(Until([limit] { return !IsInvaded() || Time::time >= limit; }));
      AWAIT(Seconds(kSoon));
    }
    // The long wait has already asked about friends through IsLeftAlone, so only shorter ones ask
    // here.
    if (isEnd && !isForTreasure && IsFriendSeeking()) {
      Tip("uiFightFriendSeeks");
      const auto limit = Time::time + kForTreasure;
      AWAIT(Until([limit] { return !IsFriendSeeking() || Time::time >= limit; }));
      AWAIT(Seconds(kSoon));
    }
    // Otherwise SendEvent would start the whole wait again.
    currentDelay_ = 0;
  } else {
    // Reached when only the bus is missing: tries again each frame.
    AWAIT(EndOfFrame());
  }
  SendEvent();
}
