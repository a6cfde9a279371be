/*
 * Each late update draws a line from the hero to the camera and moves the camera to the hit if
 * that is floor.
 */
#include "story/CameraDetect.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/Logger.h"
#include "core/TagManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

void CameraDetect::LateUpdate() {
  if (!heroTransform_ && AppGlobal::m_MainPlayer) heroTransform_ = AppGlobal::m_MainPlayer->m_EntityGo;
  if (!heroTransform_) return;
  // Ends one forward vector behind the camera, so that floor close at its back counts, too.
  const auto hit = Physics::Linecast(heroTransform_->Position(), object->Position() - object->Forward());
  if (!hit) return;
  auto obstacle = hit->collider->object;
  if (obstacle->tag != TagManager::Floor) return Logger::Debug(LoggerChannel::NORMAL_CHANNEL, obstacle->name);
  object->SetPosition(hit->point);
  Logger::Debug(LoggerChannel::NORMAL_CHANNEL, "Camera lifted to", hit->point.x, hit->point.y, hit->point.z);
}
