#pragma once
#include "engine/scene/SceneObject.h"

class Material;
class MeshRenderer;

// The stage on which roles are created: its camera flies to the job that the player looks at, and back.
class CameraPathData final : public Component {
 public:
  static inline Handle<CameraPathData> instance;            // the latest
  Handle<MeshRenderer> bgMask1003, bgMask1006, bgMask1009;  // behind each job
  Handle<SceneObject> path1003, path1006, path1009;         // their children are the points
  Handle<SceneObject> bgCamera;

  void PlayCamera(int32 roleid, Action<> onComplete);
  void CloseCreatePanel(Action<> closeFinish);

  void Awake() override { instance = this; }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void FadeWeapon(float alpha, float delay);
  int32 roleid_ = 0;  // of the last flight
  Handle<SceneObject> weapon_;
};
