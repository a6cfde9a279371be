#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/Action.h"
#include "lang/Pointers.h"

class AnimEffectCtrl;
class Animator;
class Camera;
class DragObject;
class EntityPlayerMain;
class RenderTexture;
class SceneObject;
class TextureWidget;
struct LoadFashionInfo;
struct Vector2;

// A hero in a screen: a camera of its own draws him into a texture, and drags turn him. It belongs to the screen, which
// releases it when it closes:
//
//   std::optional<Show3DRoleModel> model;
//   model.emplace(control->goRoleParent, control->camera3D, control->texture3d, control->dragObject, 1024, 1024);
//   model->UpdateRoleModel(jobId, jobSign, fashion);
class Show3DRoleModel final : public Object {
 public:
  using LoadDown = Action<Handle<SceneObject>>;

  Show3DRoleModel(Handle<SceneObject> goRoleParent, Handle<Camera> camera3D, Handle<TextureWidget> texture3d,
                  Handle<DragObject> dragObject, int32 width, int32 height);
  ~Show3DRoleModel() override;
  void UpdateRenderTexture(int32 width, int32 height);
  void Release();

  // The latest one asked for is shown. Only the first model is turned by the angle; later ones stand as he was turned.
  void UpdateRoleModel(int32 jobId, int32 jobSign, Shared<LoadFashionInfo> fashionInfo, LoadDown loadDownCall = nullptr,
                       float rootangle = 0, int32 state = 1);
  void UpdateAnimContronal(const std::string& animName);
  void SetAnimCtrl();              // the animations of duels
  float GetCurAnimLength() const;  // s, of the attack of duels; otherwise 0
  void SetAnimSpeed(float speed);
  void UpdateRoleEquip(int32 state);  // weapons of a state

  Handle<SceneObject> goRoleModel;
  std::vector<Handle<Animator>> ActorAnims;  // his own first, then those of his things

 private:
  void OnModelLoad(Handle<SceneObject> model, int32 request);
  void OnDragPanel(Vector2 delta);
  void FollowPage();
  void StandInPlace();

  Handle<SceneObject> goRoleParent_;
  Handle<Camera> camera3D_;
  Vector3 ownScale_;
  Handle<TextureWidget> texture3d_;
  Handle<RenderTexture> render_;
  Handle<EntityPlayerMain> entity3dPlayer_;  // only puts models together
  Shared<LoadFashionInfo> fashion_;
  LoadDown loadDownCallback_;
  int32 job_ = 0, jobSign_ = 0, state_ = 1, request_ = 0;
  float roteAngle_ = 0;
  struct Turn;
  std::shared_ptr<Turn> turned_;  // as the player has left him
};
