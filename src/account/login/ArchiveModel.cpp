// The figure of the chosen archive.
#include "account/login/ArchiveSelectScreen.h"
#include "account/login/ArchiveSelectScreenControl.h"
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_space.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "features/forge/RoleJobManager.h"
#include "fx/AnimEffectCtrl.h"
#include "ui/UINetWaitting.h"

namespace {

// Tags of the two waits, one for each way of loading. Whoever ends a wait has to use the tag it
// was started with.
constexpr const char* kLoadRole = "create_role_load_role";
constexpr const char* kLoadDefault = "role_create.load_model";
constexpr const char* kLayer = "UI3DObject";
constexpr int32 kSmallRole = 1002;

}  // namespace

// Figures that still load aren't wanted any more when they come.
void ArchiveSelectScreen::ForgetLoads() {
  // Each load keeps the number it was started with, and a changed number makes its callback return
  // early. Such a callback doesn't end its wait, so both waits are ended here.
  request_++;
  for (const char* wait : {kLoadRole, kLoadDefault})
    if (UINetWaitting::GetTagExist(wait)) UINetWaitting::RemoveByTag(wait);
}

void ArchiveSelectScreen::LoadSeletedModel() {
  // Has to come before the new load, which takes the raised request_ as its own number.
  ForgetLoads();
  if (auto role = Selected())
    LoadRoleModelWithClothes(*role);
  else
    LoadDefaultModel();
}

void ArchiveSelectScreen::LoadRoleModelWithClothes(const Role& role) {
  // This wait has no time limit: it ends in the callback below or in ForgetLoads.
  UINetWaitting::WaitForever(kLoadRole, true);
  auto look = MakeShared<Proto::CS::SpaceRoleInfo>();
  look->set_show_equip(role.show_equip());
  *look->mutable_equip() = role.show_equip_ids();
  auto wearer = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  wearer->bIsNetPlayer = true;
  wearer->MySpaceRoleInfo = look;
  // Holds a handle instead of the bare pointer, as the screen may be gone when the figure comes. A
  // figure that comes too late is destroyed here, or it would be left in the scene.
  auto loaded = [screen = Handle<ArchiveSelectScreen>(this), request = request_](Shared<ResLoadParams>,
                                                                                 Handle<Object> loaded) {
    auto model = loaded.As<SceneObject>();
    if (!screen || screen->request_ != request) return Destroy(model);  // another one has been chosen since
    // Ended before the model is tested, so that a load that brought nothing doesn't leave the wait
    // standing.
    UINetWaitting::RemoveByTag(kLoadRole);
    if (model) screen->OnModelLoaded(model);
  };
  wearer->GetAvatarObject(ResLoadDelegate(loaded), role.data_id(), 0);
}

// Takes the loaded object itself into the scene, whereas OnModelLoadComplete copies an asset.
// Needs a role at the chosen place, as Selected() is used unchecked.
void ArchiveSelectScreen::OnModelLoaded(Handle<SceneObject> model) {
  if (auto body = model->Get<CharacterController>()) body->SetEnabled(false);
  Ex::SetModelLayer(model, kLayer);
  // The old figure goes before the new one is attached; the other way round, both would be
  // destroyed.
  TransformExtension::DestroyAllChild(control->goModelPoint);
  // Role 1002 gets 1.05 on each axis in place of the model's own scale; the others keep theirs.
  const Vector3 scale = Selected()->data_id() == kSmallRole ? Vector3::one * 1.05f : model->localScale;
  model->SetParent(control->goModelPoint, false);
  model->localPosition = {};
  model->localScale = scale;
  model->Rotate({0, 180, 0});
  // ShowPose and its routine read this field, so it is set first.
  currentRoleModel = model;
  ShowPose();
}

void ArchiveSelectScreen::LoadDefaultModel() {
  auto path = RoleJobManager::GetDefaultModelPrefab(static_cast<RoleTypeIdEnum>(jobId));
  if (!path) return;
  // The routine is stopped before its figure is destroyed. Without a path for the job, the
  // function has already returned and the old figure stays.
  StopPose();
  TransformExtension::DestroyAllChild(control->goModelPoint);
  currentRoleModel = nullptr;
  UINetWaitting::WaitForSeconds(kLoadDefault, 20, nullptr, true);
  auto loaded = [this, request = request_](Shared<ResLoadParams>, Handle<Object> loaded) {
    // Nothing to destroy here: what came is an asset, and no copy has been made of it yet.
    if (request_ != request) return;
    UINetWaitting::RemoveByTag(kLoadDefault);
    if (auto asset = loaded.As<SceneObject>()) OnModelLoadComplete(asset);
  };
  ResourceManager::Instance()->LoadResource(*path + ".prefab", ResLoadDelegate(this, loaded));
}

void ArchiveSelectScreen::OnModelLoadComplete(Handle<SceneObject> asset) {
  auto model = asset->Copy(control->goModelPoint);
  model->localPosition = {};
  model->localRotation = Quaternion();
  model->localScale = asset->localScale;
  if (auto animator = model->GetBelow<Animator>(true)) {
    // Keeps the animation from moving the figure away from its point.
    animator->applyRootMotion = false;
    AppGlobal::GetAnimatorController(
        jobId, {animator, [animator](Handle<AnimatorController> controller) { animator->controller = controller; }},
        false, 1);
  }
  Ex::SetModelLayer(control->goModelPoint, kLayer);
  model->SetActive(true);
  currentRoleModel = model;
  ShowPose();
}

void ArchiveSelectScreen::OnRotateModel(Vector2 delta) {
  // A drag of 10 pixels to the right turns the figure by -10 degrees about the y axis at a
  // rollSpeed of 1.
  if (currentRoleModel) currentRoleModel->Rotate({0, -delta.x * rollSpeed, 0});
}

// ---- He shows himself, then he waits

void ArchiveSelectScreen::StopPose() { control->StopAllRoutines(); }

void ArchiveSelectScreen::ShowPose() {
  // One pose at a time: a routine still running would otherwise start its waiting animation in the
  // middle of the new one.
  StopPose();
  animEffCtrls = currentRoleModel->GetAllBelow<AnimEffectCtrl>(true);
  control->StartRoutine(PlayAnimation());
}

void ArchiveSelectScreen::UpdateAnimEffect(const std::string& animation) {
  for (auto& effects : animEffCtrls)
    if (effects) effects->UpdateEffs(animation);
}

Routine ArchiveSelectScreen::PlayAnimation() {
  // The first animator found sets the pace. Those tagged "Accessory" play along, so that what the
  // figure carries moves with it.
  auto animator = currentRoleModel->GetBelow<Animator>(true);
  std::vector<Handle<Animator>> all{animator};
  for (auto& part : currentRoleModel->GetAllBelow<Animator>(true))
    if (part->object->tag == "Accessory") all.push_back(part);
  auto play = [&](const char* animation) {
    for (auto& one : all)
      if (one) one->Play(animation);
    UpdateAnimEffect(animation);
  };
  play("action03");
  // A frame is given for the new animation to become the current one, before its time is read. A
  // normalizedTime of 1 is one full pass; without an animator the loop ends at once.
  AWAIT(NextFrame());
  while (animator && animator->Current().normalizedTime < 1) AWAIT(NextFrame());
  if (currentRoleModel) play("Longstandby");
}
