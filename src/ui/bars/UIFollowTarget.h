#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Camera;

// Keeps a widget where a camera of the scene sees a point, and hides what stands below it when that is out of view.
class UIFollowTarget : public Component {
 public:
  Handle<SceneObject> target;
  Vector3 targetDeltaPos;  // in the world
  Handle<Camera> gameCamera, uiCamera;
  bool disableIfInvisible = true;

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 protected:
  virtual void OnUpdate(bool /*isVisible*/) {}

 private:
  void SetVisible(bool visible);
  bool mIsVisible = true;
};
