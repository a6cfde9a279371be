/*
 * Draws a role model into a render texture and lets drags turn it. UpdateRoleModel starts a load;
 * OnModelLoad places the result, gathers its animators, arms it and then reports it. The counter
 * request_ ties a load to the call that began it, so a late result of an older call is thrown
 * away. The model ends up as a root of the scene, not below goRoleParent_, so StandInPlace and
 * GoesWithPage copy place, scale and visibility to it. The turn given by the player is kept apart
 * from the model and outlives it.
 */
#include "ui/widgets/Show3DRoleModel.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/data_role_init.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UIRoot.h"
#include "features/forge/RoleJobManager.h"
#include "fx/AnimEffectCtrl.h"
#include "fx/avatar/AvatarAnimControl.h"
#include "fx/avatar/HeldWeapons.h"
#include "ui/SmallWords.h"
#include "ui/widgets/DragObject.h"

struct Show3DRoleModel::Turn {
  Quaternion rotation;
};

namespace {

constexpr const char* kStand = "standby";

// He stands beside his page and not below it, but another page that hides it, or puts it aside, does so with him, too.
class GoesWithPage final : public Component {
 public:
  Handle<SceneObject> model;
  void OnEnable() override { Show(model, true); }
  void OnDisable() override { Show(model, false); }
  void Update() override {
    const Vector3 place = object->Position();
    // The exchange stores the new place and returns the old one: when x goes from 2 to 3, this
    // frame moves the model and the next one, comparing 3 with 3, leaves it alone.
    if (place == std::exchange(place_, place)) return;
    if (model) model->SetPosition(place);
  }

 private:
  Vector3 place_;
};

void UseLightProbes(const SceneObject& model, bool isUse) {
  for (auto& renderer : model.GetAllBelow<Renderer>()) renderer->lightProbeUsage = isUse ? 1 : 0;
}

}  // namespace

// --- the picture ---

Show3DRoleModel::Show3DRoleModel(Handle<SceneObject> goRoleParent, Handle<Camera> camera3D,
                                 Handle<TextureWidget> texture3d, Handle<DragObject> dragObject, int32 width,
                                 int32 height)
    : goRoleParent_(goRoleParent), camera3D_(camera3D), texture3d_(texture3d) {
  // This is an assignment, so it replaces a handler that the drag object had before. Without a
  // drag object the model simply can't be turned.
  if (dragObject) dragObject->DragPanel = On<&Show3DRoleModel::OnDragPanel>(this);
  UpdateRenderTexture(width, height);
  UIRoot::OnScreenResize().Add(On<&Show3DRoleModel::FollowPage>(this));
}
Show3DRoleModel::~Show3DRoleModel() {
  // The binding must name the same method and object as the one added in the constructor, or the
  // event would keep calling a destroyed object.
  UIRoot::OnScreenResize().Remove(On<&Show3DRoleModel::FollowPage>(this));
  Release();
}

void Show3DRoleModel::UpdateRenderTexture(int32 width, int32 height) {
  if (render_) Ex::ReleaseRenderTexture(render_);
  Ex::SetRenderTexture(
      camera3D_, [this](Handle<RenderTexture> texture) { render_ = texture; }, width, height);
  // Counts on the callback above having filled render_ before SetRenderTexture returns.
  texture3d_->mainTexture = render_;
}

// The screen may call this before the destructor does: render_ is cleared, so its texture is
// released only once.
void Show3DRoleModel::Release() {
  request_++;  // whatever still loads comes too late
  if (render_) {
    // Camera and widget let go of the texture before it is released. Either may already be gone if
    // the screen's objects went first.
    if (camera3D_) camera3D_->targetTexture = nullptr;
    if (texture3d_) texture3d_->mainTexture = nullptr;
    Ex::ReleaseRenderTexture(render_);
  }
  render_ = nullptr;
  Destroy(goRoleModel);
  goRoleModel = nullptr;
}

// --- the model ---

void Show3DRoleModel::UpdateRoleModel(int32 jobId, int32 jobSign, Shared<LoadFashionInfo> fashionInfo,
                                      LoadDown loadDownCall, float rootangle, int32 state) {
  job_ = jobId;
  jobSign_ = jobSign;
  fashion_ = fashionInfo;
  loadDownCallback_ = std::move(loadDownCall);
  roteAngle_ = rootangle;
  state_ = state;
  Show(goRoleParent_, true);
  if (goRoleModel) DestroyNow(goRoleModel);
  // Made at the first request and kept to put together later models as well.
  if (!entity3dPlayer_) entity3dPlayer_ = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  // Holds a handle and not a bare pointer, as the load may outlive this object. Two quick calls
  // carry 1 and 2; request_ is then 2, so model 1 is destroyed whichever arrives first.
  auto loaded = [self = Handle(this), request = ++request_](Shared<ResLoadParams>, Handle<Object> model) {
    if (self)
      self->OnModelLoad(model.As<SceneObject>(), request);
    else
      Destroy(model);  // its screen has closed
  };
  entity3dPlayer_->GetAvatarObject(ResLoadDelegate(loaded), jobId, jobSign, {}, fashionInfo);
}

void Show3DRoleModel::OnModelLoad(Handle<SceneObject> model, int32 request) {
  // After a failed load the callback is not called.
  if (!model) return;
  if (request != request_) return Destroy(model);  // another has been asked for since
  goRoleModel = model;
  if (auto mover = model->Get<CharacterController>()) mover->SetEnabled(false);
  UseLightProbes(*model, !GameAppStateManager::IsIn(GameAppState::BattlePVP));
  Ex::SetModelLayer(model, "UI3DObject");

  // Clears what stands below the parent before StandInPlace hangs the new model there for a
  // moment.
  TransformExtension::DestroyAllChild(goRoleParent_);
  // One component stays on the parent and is pointed at each new model in turn.
  goRoleParent_->GetOrAdd<GoesWithPage>()->model = model;
  // Must be read before StandInPlace, which leaves the parent's scale in localScale; read
  // afterwards, that scale would be multiplied in again.
  ownScale_ = model->localScale;
  StandInPlace();
  // The model is already detached here, so the rotation is saved and set relative to the scene,
  // not to the page.
  if (!turned_) {
    model->Rotate({0, roteAngle_, 0});
    turned_ = std::make_shared<Turn>(Turn{model->localRotation});
  } else {
    model->localRotation = turned_->rotation;
  }

  // His own animator goes first because GetCurAnimLength reads entry 0. Below him only objects
  // tagged as accessories count; other animators are left alone.
  ActorAnims.clear();
  if (auto own = model->Get<Animator>()) ActorAnims.push_back(own);
  for (auto& animator : model->GetAllBelow<Animator>())
    if (animator->object->tag == "Accessory") ActorAnims.push_back(animator);
  UpdateAnimContronal(kStand);
  for (auto& effects : model->GetAllBelow<AnimEffectCtrl>(true)) effects->UpdateEffs(kStand);
  Guard("weapons of a preview", [&] { UpdateRoleEquip(state_); });
  // The page may have been hidden during the load, when GoesWithPage could not yet hide this
  // model, so its present state is taken over here.
  Show(model, goRoleParent_->ActiveInHierarchy());
  loadDownCallback_(model);
}

// Another display moves the page, and the camera with it, once its widgets have found their places.
void Show3DRoleModel::FollowPage() { TimerBehaviour::After(0.05f, On<&Show3DRoleModel::StandInPlace>(this), true); }

// He stands where the parent is and is as large as the page, but not below it: it goes on being scaled for widgets.
void Show3DRoleModel::StandInPlace() {
  if (!goRoleModel) return;
  // Below the parent for a moment, he takes its place and scale; detaching keeps them as scene
  // values. An own scale of 1 under a parent scaled by 2 ends up as 2.
  goRoleModel->SetParent(goRoleParent_);
  goRoleModel->localPosition = {};
  goRoleModel->localScale = ownScale_;
  goRoleModel->SetParent(nullptr);
}

// Only sideways movement counts: a delta.x of 30 turns him by -30 about the upright axis.
// OnModelLoad sets turned_ together with the model, so a model here means there is a turn to
// update.
void Show3DRoleModel::OnDragPanel(Vector2 delta) {
  if (!goRoleModel) return;
  goRoleModel->Rotate({0, -delta.x, 0});
  turned_->rotation = goRoleModel->localRotation;
}

// --- his weapons ---

void Show3DRoleModel::UpdateRoleEquip(int32 state) {
  // The state isn't stored: a model loaded later takes the one given to its own UpdateRoleModel.
  HoldWeapons(goRoleModel, job_, jobSign_, state, fashion_,
              [](Handle<SceneObject> weapon) { Ex::SetModelLayer(weapon, "UI3DObject"); });
}

// --- what he does ---

void Show3DRoleModel::UpdateAnimContronal(const std::string& animName) {
  for (auto& animator : ActorAnims) AvatarAnimControl::Instance()->PlayOneAnimation(animator, animName, true, kStand);
}

// Changes only the animators gathered by the time the asset arrives. OnModelLoad fills the list
// anew, so another model needs another call.
void Show3DRoleModel::SetAnimCtrl() {
  auto row = DataManager::Instance()->GetRoleInitByRoleJob(job_, jobSign_);
  if (!row) return;
  const std::string name = RoleJobManager::GetAnimCtrPrefabName(job_, "pvp_normal", jobSign_);
  auto loaded = [this](Shared<ResLoadParams>, Handle<Object> asset) {
    auto source = asset.As<SceneObject>();
    if (!source) return;
    // The controllers are swapped first, because the animation started next is looked up by name
    // in the new one.
    for (auto& animator : ActorAnims) animator->controller = source->Get<Animator>()->controller;
    UpdateAnimContronal("standby_pvp");
  };
  ResourceManager::Instance()->LoadResourceFromPreload(row->animatorcontrollers_path() + name,
                                                       ResLoadDelegate(this, loaded));
}

float Show3DRoleModel::GetCurAnimLength() const {
  // No model has been loaded yet, or it has no animators.
  if (ActorAnims.empty()) return 0;
  auto state = ActorAnims[0]->Current();
  return state.IsName("attack_pvp") ? state.length : 0;
}

// The speed isn't remembered, so animators of a model loaded later don't get it.
void Show3DRoleModel::SetAnimSpeed(float speed) {
  for (auto& animator : ActorAnims) animator->speed = speed;
}
