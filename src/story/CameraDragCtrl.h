#pragma once
#include "core/Singletons.h"
#include "engine/scene/Maths.h"

// What a camera says when it is asked whether its view can be reset: it has no such button, not now, now.
enum class DragCameraResetState : int32 { NoShow, CannotReset, CanReset };

// A camera that the player can turn with a finger on the screen.
class IXoqCameraDrag {
 public:
  virtual ~IXoqCameraDrag() = default;
  virtual void OnDragCamera(Vector2 delta) = 0;  // screen pixels since the last call
  virtual void OnDragCameraStart() = 0;
  virtual void OnDragCameraEnd() = 0;
  virtual void ResetCamera() = 0;                    // to the view that it has by itself
  virtual void OnDragSetCamera(Vector2 angles) = 0;  // pitch and heading, degrees
  virtual DragCameraResetState CanReset() = 0;
};

// Leads drags to the one camera that can be turned now. Cameras are components that are IXoqCameraDrag, too.
class CameraDragCtrl {
 public:
  static Ptr<CameraDragCtrl> Instance() { return Singleton<CameraDragCtrl>::Instance(); }

  void EnableCameraDrag(Handle<Component> camera);  // in place of the one before
  void UnableCameraDrag(Handle<Component> camera);  // nothing happens if it is another's turn

  // Without a camera, or while time stands, nothing happens. Locked drags don't keep the game itself from turning it.
  void OnPanelDrag(Vector2 delta);
  void OnPaneSetCamera(Vector2 angles);  // the game turns it, as a whole drag would
  void OnPanelDragStart();
  void OnPanelDragEnd();
  void OnClickReset();
  DragCameraResetState CanReset() const;

  bool EnableDrag() const { return enableDrag_; }
  void SetEnableDrag(bool enable);  // for the player
  bool CanDrag() const { return enableDrag_ && Target(); }

 private:
  IXoqCameraDrag* Target() const { return dynamic_cast<IXoqCameraDrag*>(dragCam_.Get()); }
  Handle<Component> dragCam_;
  std::optional<Handle<Component>> dragged_;  // which the drag under way has begun with
  bool enableDrag_ = true;
};
