/*
 * Lets the main camera follow a bone of a model during a scene between a hero and a monster, and
 * places the two for it. Start finds the bones and stops the level's cameras; LateUpdate then
 * copies the bone's pose each frame until Stop resumes them. StandTogether switches both bodies
 * off, and EnableBody is the way to switch them on again.
 */
#include "player/BoneCamera.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Geometry.h"
#include "engine/physics/CharacterController.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"

static constexpr const char* kLevelCameras = "AllRealCameraEvents";

void BoneCamera::Start(Handle<SceneObject> model, SetUp setUp) {
  isOn_ = true;
  XoqEventManager::SendToLevel(kLevelCameras, XoqTriggerActionType::StopRealCamera);
  bone_ = model->Find("Camera001");
  target_ = model->Find("Camera001.Target");
  setUp_ = std::move(setUp);
}

void BoneCamera::Stop(const std::vector<std::string>& how) {
  isOn_ = false;
  XoqEventManager::SendToLevel(kLevelCameras, XoqTriggerActionType::ResumeRealCamera, how);
}

void BoneCamera::LateUpdate() {
  auto camera = AppGlobal::MainCamera();
  if (!isOn_ || !bone_ || !camera) return;
  // Taken out as it is called, so it runs once, in the first frame that has both bone and camera.
  if (auto setUp = std::exchange(setUp_, nullptr)) {
    Vector3 position, angles;
    setUp(position, angles);
    // One value that isn't zero is enough to write both, so a zero beside it is then taken
    // literally.
    if (!CommonUtil::isVector3Zero(position) || !CommonUtil::isVector3Zero(angles)) {
      bone_->localPosition = position;
      bone_->localRotation = Quaternion::Euler(angles);
    }
  }
  camera->SetPosition(bone_->Position());
  // Without a target the view comes from the bone itself, turned by -90 degrees about its up axis.
  if (target_)
    camera->LookAt(target_->Position());
  else
    camera->SetRotation(Quaternion::AngleAxis(-90, bone_->Up()) * bone_->Rotation());
}

// Who is carried away isn't offered any more what he has left.
void EnableBody(const EntityBase& entity, bool enable) {
  if (!entity.m_EntityGo) return;  // it has died in his hands, and has gone
  auto body = entity.m_EntityGo->Get<CharacterController>();
  auto monster = dynamic_cast<const EntityMonsterNormal*>(&entity);
  // Only enabling is refused for a dead monster; its body can still be switched off.
  if (!body || (enable && monster && monster->monsterInfo->IsDie)) return;  // no corpse is in the way
  if (!enable) body->TakeLeave();
  body->SetEnabled(enable);
}

void StandTogether(EntityMonsterNormal& monster, EntityPlayerMain& hero,
                   const std::function<Vector3(int32& direc)>& distance) {
  EnableBody(monster, false);
  EnableBody(hero, false);
  monster.InitQTEPos();
  int32 direc = 1;
  // Called before the hero is turned, since it may change direc: 1 makes him face against the
  // monster's forward direction, -1 along it.
  const Vector3 offset = distance(direc);
  auto place = monster.m_EntityGo;
  hero.m_EntityGo->SetForward(place->Forward() * static_cast<float>(-direc));
  // The offset is in the monster's own axes, so the monster must already stand in its place.
  hero.m_EntityGo->SetPosition(place->Position() + place->TransformVector(offset));
  // Not before: a place that he has left brings them back.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac_HideUI, 0);
}
