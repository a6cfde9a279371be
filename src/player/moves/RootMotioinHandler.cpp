/*
 * Carries the root bone's movement over to the body one frame late: LateUpdate first moves by the
 * stored offset plus gravity, then measures the next offset and pins the bone to zero.
 */
#include "player/moves/RootMotioinHandler.h"

#include "core/Logger.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void RootMotioinHandler::Init() {
  m_rootBone = object->FindBelow("Dummy001");
  bEnableRootMotion = bIsInTransitionDuration = false;
  m_rootMotion = {};
  m_lastRootPos = m_rootBone ? m_rootBone->localPosition : Vector3::zero;
}

void RootMotioinHandler::LateUpdate() {
  if (!bEnableRootMotion) return;
  // Init also switches root motion off, so it must be enabled again after this.
  if (!m_rootBone) return Init();
  if (auto body = object->Get<CharacterController>()) {
    constexpr float kGravity = 20;
    verticalSpeed_ = body->IsGrounded() ? 0 : verticalSpeed_ - kGravity * Time::deltaTime;
    body->Move(object->TransformDirection(m_rootMotion) + Vector3::up * (verticalSpeed_ * Time::deltaTime));
  }
  if (exacteEnterState == 1) {
    m_rootMotion = (m_rootBone->localPosition - m_lastRootPos) * motionScale;
    m_lastRootPos = m_rootBone->localPosition;
  } else {
    Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "Root motion between states", exacteEnterState);
  }
  // Comes after the measuring, which needs the animated position.
  m_rootBone->localPosition = Vector3::zero;
}
