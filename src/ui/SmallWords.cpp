/*
 * Short helpers that screens share for showing, fading, copying and placing things, and for the
 * click and the floating message. They keep no state of their own. AttachAsset ends in AddChild,
 * so a loaded template gets the same layer, pose and depths as a copy of something already there.
 */
#include "ui/SmallWords.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "data/Language.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "features/settings/GameSystemSetting.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"

void Show(Handle<SceneObject> object, bool on) {
  if (object) object->SetActive(on);
}
void Show(Handle<Component> component, bool on) {
  if (component) component->object->SetActive(on);
}

void SetAlpha(Handle<SceneObject> object, float a) {
  if (auto panel = object->Get<Panel>()) panel->alpha = a;
  for (auto& widget : object->GetAll<Widget>()) widget->color.a = a;
}
void SetAlpha(Handle<Component> component, float a) { SetAlpha(component->object, a); }

Handle<SceneObject> AddChild(Handle<SceneObject> parent, Handle<SceneObject> copyFrom) {
  auto child = copyFrom->Copy(parent);
  TransformExtension::ChangeLayer(child, parent->layer, true);
  child->ResetLocalPose();
  // Its panels lie as far above the one that takes it as they did where it comes from, never below. What comes out of a
  // file counts its depths from 0.
  if (auto panel = parent->GetAbove<Panel>()) {
    auto former = copyFrom->Parent() ? copyFrom->Parent()->GetAbove<Panel>() : nullptr;
    // With a former panel at 20 and the new one at 50 the copy is raised by 30: its panel at 23
    // comes to 53. With the new one at 10 the difference of -10 becomes 0, and it stays at 23.
    GameUIRoots::AddPanelsDepth(child, std::max(panel->depth - (former ? former->depth : 0), 0));
  }
  child->SetActive(true);
  return child;
}

void AttachAsset(const std::string& path, Handle<SceneObject> parent, Action<Handle<SceneObject>> then) {
  // Runs once the load is done, so the parent is tested then and not at the call.
  auto attach = [parent, then](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto copyFrom = loaded.As<SceneObject>();
    if (copyFrom && parent) then(AddChild(parent, copyFrom));
  };
  ResourceManager::Instance()->LoadResource(path, ResLoadDelegate(attach));
}

// Also false without either camera. A negative z means behind the camera, where the projected x
// and y would mislead.
bool FollowOnScreen(Handle<SceneObject> widget, Vector3 worldPoint) {
  auto camera = AppGlobal::MCamera(), uiCamera = EventCamera::Current();
  if (!camera || !camera->IsActiveAndEnabled() || !uiCamera) return false;  // a map may cover the scene
  Vector3 point = camera->WorldToScreenPoint(worldPoint);
  if (point.z < 0) return false;
  widget->SetPosition(uiCamera->ScreenToWorldPoint({point.x, point.y, 0}));
  GameSystemSetting::FixUICameraPosOffset(widget);
  return true;
}

void Click() { SoundManager::PlayUISound(UISoundID::BtnNormalClick); }

void Tip(const std::string& key, const std::vector<std::string>& args) {
  UISuspendTextMgr::PushCommonTipText(GetUIText(key, args), false);
}
