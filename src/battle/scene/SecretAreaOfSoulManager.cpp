/*
 * Counts the objects broken between Init and Finish as the score, which Finish leaves standing so
 * that it can be read after listening has ended.
 */
#include "battle/scene/SecretAreaOfSoulManager.h"

#include "core/MsgConst.h"

using Bus = MessageDispatcher<MsgConst>;

void SecretAreaOfSoulManager::Init() {
  IsInSecretOfSoul = true;
  breakDoorCount_ = 0;
  Bus::AddListener(MsgConst::Msg_BreakSceneObject, On<&SecretAreaOfSoulManager::OnBreak>(this));
}

void SecretAreaOfSoulManager::Finish() {
  if (!IsInSecretOfSoul) return;
  Bus::RemoveListener(MsgConst::Msg_BreakSceneObject, On<&SecretAreaOfSoulManager::OnBreak>(this));
  IsInSecretOfSoul = false;
}
