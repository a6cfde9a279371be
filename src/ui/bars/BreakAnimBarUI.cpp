/*
 * Holds a bar over its target for three seconds of game time, then removes it and ends the hurt
 * status of its entity.
 */
#include "ui/bars/BreakAnimBarUI.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "features/settings/GameSystemSetting.h"

static constexpr float kLifetime = 3;  // s

void BreakAnimBarUI::SetFollowTarget(Handle<SceneObject> target, bool isMonster, Handle<EntityBase> entity) {
  target_ = target;
  entity_ = entity;
  offset_.y = isMonster ? 2.5f : 2;
}

void BreakAnimBarUI::Update() {
  shownTime_ += Time::deltaTime;
  if (shownTime_ >= kLifetime) End();
  if (target_) Follow();
}

void BreakAnimBarUI::End() {
  object->SetActive(false);
  Destroy(object);
  // The bar is already on its way out, so these conditions only decide about the status: the dead
  // keep theirs, and of the living only the main player and normal monsters leave it.
  if (!entity_ || entity_->GetUnitInfo()->IsDie) return;
  if (entity_ == AppGlobal::m_MainPlayer || entity_.As<EntityMonsterNormal>()) entity_->ExitHurtStatus(0);
}

void BreakAnimBarUI::Follow() {
  const auto camera = AppGlobal::MCamera();
  const float distance = (camera->object->Position() - target_->Position()).Length();
  // Nearer means larger: 0.65 at a distance of 20, 2 at a distance of 3.
  object->localScale = Vector3::one * Maths::Lerp(0.65f, 2, (20 - distance) / 17);
  const Vector3 point = camera->WorldToScreenPoint(target_->Position() + offset_);
  if (auto uiCamera = EventCamera::Current()) object->SetPosition(uiCamera->ScreenToWorldPoint({point.x, point.y, 0}));
  GameSystemSetting::FixUICameraPosOffset(object);
}
