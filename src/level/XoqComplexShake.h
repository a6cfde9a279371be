#pragma once
#include "engine/scene/Maths.h"
#include "level/XoqComplexBase.h"

class Camera;

struct XoqComplexShakeData {
  std::string name;
  int32 numberOfShakes = 2;               // there and back
  Vector3 shakeAmount = Vector3::one;     // along the camera's axes, times the distance
  Vector3 rotationAmount = Vector3::one;  // degrees
  float distance = 0.1f;
  float speed = 50;    // radians a second
  float decay = 0.2f;  // share that each time takes away
  bool multiplyByTimeScale = true;
  int32 shakeLevel = 0;
  void Fields(FieldList& f);
};

// Shakes what cameras see, not the cameras. Several shakes at once show their mean.
class XoqComplexShake final : public XoqComplexBase {
 public:
  static inline Handle<XoqComplexShake> instance;  // the latest
  std::vector<Handle<Camera>> cameras;             // without any it is the main camera
  int32 shakeLevel = 0;                            // of the latest shake

  void StartShake(const std::string& name);  // nothing happens when there is none of that name
  void StartShake(const XoqComplexShakeData& data);
  void StopShake();               // unless it fades out
  void StopShake(float seconds);  // fades out; what is shown then goes back to the camera's own view
  bool IsShaking() const { return !shakes_.empty() || IsCancelling(); }
  bool IsCancelling() const { return !fades_.empty(); }

  Event<> cameraShakeStarted;        // from rest
  Event<> allCameraShakesCompleted;  // by themselves

  void LoadXML(const std::string& path) override;
  void OnEnable() override;
  void OnDisable() override { Reset(); }
  void LateUpdate() override;

 private:
  struct Shake {
    Handle<Camera> camera;
    XoqComplexShakeData data;
    double begin;        // of this time
    float scale;         // of everything
    float strength = 1;  // what the times before have left
    Vector3 position;
    Quaternion rotation;
    bool IsOver() const;
    void Advance();
  };
  struct View {  // beside the camera's own
    Vector3 position;
    Quaternion rotation;
  };
  struct Fade {
    Handle<Camera> camera;
    View from;
  };
  View Mean(const Camera& camera) const;
  void FadeOut();
  void EndFade();
  void Reset();
  std::vector<XoqComplexShakeData> shakeDatas_;
  std::vector<Shake> shakes_;
  std::vector<Fade> fades_;
  float fadeSeconds_ = 0, fadePast_ = 0;
};
