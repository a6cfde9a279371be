#pragma once
#include <vector>

#include "engine/scene/Maths.h"

// The latest values of something, smoothed. It lags behind by half of them.
class GaussianWindow1D_Vector3 {
 public:
  GaussianWindow1D_Vector3(float sigma, int32 maxKernelRadius);
  size_t KernelSize() const { return kernel_.size(); }
  bool IsEmpty() const { return data_.empty(); }
  void Reset() { data_.clear(); }
  void AddValue(Vector3 value);  // the first one fills the window
  Vector3 Value() const;         // zero when it is empty
  Vector3 Filter(Vector3 value);

 private:
  std::vector<Vector3> data_;  // a ring
  std::vector<float> kernel_;
  float kernelSum_ = 0;
  size_t currentPos_ = 0;  // of the oldest
};

// Where something that moves will be.
class PositionPredictor {
 public:
  void SetSmoothing(float smoothing);
  void Reset();
  void AddPosition(Vector3 pos);  // once a frame
  Vector3 PredictPosition(float lookaheadTime) const;

 private:
  Vector3 position_;
  float smoothing_ = 10;
  GaussianWindow1D_Vector3 velocity_{10, 10}, accel_{10, 10};
};
