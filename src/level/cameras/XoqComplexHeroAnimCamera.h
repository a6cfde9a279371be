#pragma once
#include "engine/scene/SceneObject.h"
#include "level/XoqComplexBase.h"

class Animator;

// Shows a skill or a change of the hero from near by: along points around him, or as an animation says. It takes the
// real camera from the one that runs, and gives it back. Its time doesn't slow down with the game's.
class XoqComplexHeroAnimCamera final : public XoqComplexBase {
 public:
  bool IsStart() const { return state_ == State::Playing; }
  std::string heroName = "hero";  // point on his body
  float backTime = 0;             // s to the place of the camera that ran before
  bool IsHeroForward = false;     // the points stand as he looks, not as the real camera does
  bool Ignore = false;            // it never plays
  bool showUI = true;

  void excuteAnim();
  void ExcuteFBXCamera(const std::string& path);
  void stopAnim();

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Update() override;
  void OnDestroy() override;

 private:
  struct Pose {
    Vector3 position;
    Quaternion rotation;
  };
  struct Point {
    Pose pose;                 // from the hero
    float duration, waittime;  // s to come there, and to stay
  };
  enum class State { Idle, Loading, Playing };

  bool FindHero();
  void TakeOver();
  void GiveWay();
  void Leave();
  Routine PassOn(std::string camera);
  void FaceHero();
  void OnClip(Handle<Object> loaded);
  void PlayClip();
  void PlayPoints();
  Pose PoseOf(size_t point) const;
  Handle<SceneObject> CameraBefore() const;  // the virtual one

  std::vector<Point> points_;
  State state_ = State::Idle;
  Handle<SceneObject> hero_;
  Pose start_, end_;
  size_t curStage_ = 0;    // the point to which it goes; after the last it goes back
  float currentTime_ = 0;  // s since the point before
  std::string nextVirtualCameraName_;
  Handle<SceneObject> clip_;
  Handle<Animator> cameraFBX_anim_;
};
