/*
 * Runs named camera shakes through one XoqComplexShake. InitShake creates and loads it and must
 * come before AddCamera; Shake does nothing without it or for an empty name.
 */
#include "battle/ShakeManager.h"

#include "level/XoqComplexShake.h"

void ShakeManager::InitShake() {
  auto manager = Instance();
  manager->complexShake_ = SceneObject::Create("shake", manager->object)->Add<XoqComplexShake>();
  manager->complexShake_->LoadXML("/data/xml/SceneDatas/shake.xml");
}

void ShakeManager::AddCamera(Handle<Camera> camera) { Instance()->complexShake_->cameras.push_back(camera); }

void ShakeManager::Shake(const std::string& name, int32) {
  auto shake = Instance()->complexShake_;
  if (name.empty() || !shake) return;
  shake->StopShake();
  shake->StartShake(name);
}
