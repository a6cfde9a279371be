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
  void StopShake();
  bool IsShaking() const { return !shakes_.empty(); }

  void LoadXML(const std::string& path) override;
  void OnEnable() override { instance = this; }
  void OnDisable() override { StopShake(); }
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
  void Show(Camera& camera) const;
  std::vector<XoqComplexShakeData> shakeDatas_;
  std::vector<Shake> shakes_;
};
