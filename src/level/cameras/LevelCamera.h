#pragma once
#include "engine/scene/SceneObject.h"
#include "level/XoqComplexBase.h"

// A camera of a level. It works out a view of its own, that of its virtual camera, and while it runs the real camera
// takes that view. Others are told by name to run in its place.
class LevelCamera : public XoqComplexBase {
 public:
  float rate = 5;                  // how fast it follows
  bool IsRealCameraActive = true;  // off: it runs, but the real camera is somebody else's
  Handle<SceneObject> VirtualCamera;
  Handle<SceneObject> hero;  // whom it follows

  bool IsStart() const { return isStart_; }
  void SetIsStart(bool isStart);
  Handle<SceneObject> realCamera();

  void Awake() override;
  void Start() override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;

 protected:
  void Drive();  // once a frame
  virtual void OnStarted() {}
  virtual void OnStopped() {}
  virtual void FindParams();             // looks for those it needs and doesn't have
  virtual bool HasTargets();             // otherwise the frame is left out
  virtual void MissTargets();            // looks for them, with a word in the log
  virtual void Move(float /*speed*/) {}  // its view towards where it should be; the speed is its rate or less
  virtual void Show();                   // the real camera takes the view
  void KeepInSight();                    // one sees the hero through what hides him, but not through what he rides

  // What it is told. The words are those of the message.
  using Words = std::vector<std::string>;
  virtual void StopRealCamera(const Words& args);
  virtual void ResumeRealCamera(const Words& args);
  virtual void ResumeStart(const Words& args);
  virtual void BeginExcuteHeroAnim();
  virtual void EndExcuteHeroAnim(const Words& args);
  virtual void ChangeTarget(const Words& args);
  virtual void FixCameraPos();

  bool IsMe(const Words& names) const;  // without names everybody is meant
  void BeginHandOver();
  void EndHandOver();
  static float Seconds(const std::string& text);  // given up unless it is a number

  void TakeRealPose();
  virtual void BlendIn(float seconds);  // from the real camera's view, slowly at first
  void StopBlend();
  void Resume(float seconds);  // blends in, or jumps when there is no time for it
  void Jump(float seconds);    // stands right where it should be for so long
  bool IsJumping() const;
  float FullSpeed() const { return IsJumping() ? 1e6f : rate; }
  float Speed();                          // of this frame
  static float ShareOf(float speed);      // of its way that a view goes in this frame
  static float InThisFrame(float share);  // the same for what goes such a share in a sixtieth of a second

  // What stands between the hero and the view brings it in front of that.
  void DetectFloor(int32 layers);
  void MakeVirtualCamera(Vector3 position);  // in place of all children

  bool IsInTranslate = false;  // it blends in
  float translateDuration = 0, currentTranslateTime = 0;
  float translateShare = 0;  // of the blend that has passed; 0 without one

 private:
  Routine SendCurExcuteCamera();
  bool isStart_ = false;
  double jumpEnd_ = -1;  // game time
  Handle<SceneObject> realCamera_;
};

// Distances in the files of cameras are divided by it: some heroes are looked at from nearer.
float CameraScaleOfRole();
