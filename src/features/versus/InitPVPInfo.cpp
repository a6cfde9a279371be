/*
 * Looks for the object "pvpinfo" on each update, shows it once found, and enters the battlefield
 * three seconds later. The handle mTransformPing, once set, keeps further updates from starting
 * the routine again.
 */
#include "features/versus/InitPVPInfo.h"

#include "core/Logger.h"
#include "cs/cs_space.pb.h"
#include "engine/scene/SceneObject.h"
#include "features/session/NetPlayerManager.h"
#include "ui/GameUIRoots.h"

void InitPVPInfo::Update() {
  if (mTransformPing) return;
  mTransformPing = GameUIRoots::Instance->object->FindBelow("pvpinfo");
  if (!mTransformPing) return;
  mTransformPing->SetActive(true);
  StartRoutine(DelayEnterPVP());
}

Routine InitPVPInfo::DelayEnterPVP() {
  AWAIT(Seconds(3));
  NetPlayerManager::Instance()->C2SEnterWorld(Proto::CS::SpaceTypeBattleField, true);
  Logger::Log(LoggerChannel::NORMAL_CHANNEL, "The duel is entered");
}
