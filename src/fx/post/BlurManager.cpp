/*
 * Plays blurs by name through one shared effect, which InitBlur creates and fills from its file;
 * without that effect or a name, Blur does nothing.
 */
#include "fx/post/BlurManager.h"

#include "engine/render/Camera.h"
#include "level/ComplexBlurEffect.h"

void BlurManager::InitBlur() {
  auto manager = Instance();
  manager->blurEffect_ = SceneObject::Create("blur", manager->object)->Add<ComplexBlurEffect>();
  manager->blurEffect_->LoadXML("/data/xml/SceneDatas/radial_blur.xml");
}

void BlurManager::Blur(Handle<SceneObject>, const std::string& name, Handle<Camera> camera) {
  if (auto effect = Instance()->blurEffect_; effect && !name.empty()) effect->PlayBlur(name, camera);
}
