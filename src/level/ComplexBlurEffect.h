#pragma once
#include "level/XoqComplexBase.h"

class Camera;
class RadialBlurPostProcess;

struct ComplexBlurData {
  std::string name;
  float blurStrength = 4, blurDist = 0.5f;
  float blurRadius = 0.1f;  // of the clear middle
  float blurTime = 2;       // s
};

// Bursts of blur by name, one at a time.
class ComplexBlurEffect final : public XoqComplexBase {
 public:
  static inline Handle<ComplexBlurEffect> instance;  // the latest
  void PlayBlur(const std::string& name, Handle<Camera> cam);

  void LoadXML(const std::string& path) override;
  void OnEnable() override { instance = this; }
  void Update() override;

 private:
  std::vector<ComplexBlurData> blurItems_;
  Handle<RadialBlurPostProcess> rb_;  // the latest
  bool animating_ = false;
};
