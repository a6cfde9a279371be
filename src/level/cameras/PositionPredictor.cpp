/*
 * Foretells where a moving thing will be from its smoothed velocity and the smoothed change of
 * that. AddPosition feeds two Gaussian windows, and PredictPosition steps on from the last
 * position with their averages. Reset or a new smoothing empties both, and the next position then
 * starts from rest.
 */
#include "level/cameras/PositionPredictor.h"

#include "engine/scene/Time.h"

GaussianWindow1D_Vector3::GaussianWindow1D_Vector3(float sigma, int32 maxKernelRadius) {
  const int32 radius = std::min(maxKernelRadius, ToInt(std::abs(sigma) * 2.5f));
  for (int32 i = -radius; i <= radius; i++) {
    const float place = static_cast<float>(i);
    // A radius of 0 gets the plain weight 1, as a sigma of 0 would divide by zero.
    kernel_.push_back(radius == 0 ? 1 : std::exp(-place * place / (2 * sigma * sigma)));
    kernelSum_ += kernel_.back();
  }
}

void GaussianWindow1D_Vector3::AddValue(Vector3 value) {
  if (data_.empty()) {
    data_.assign(KernelSize(), value);
    currentPos_ = 0;
  }
  // Overwrites the oldest value; the position after it is then the oldest.
  data_[currentPos_] = value;
  currentPos_ = (currentPos_ + 1) % KernelSize();
}

Vector3 GaussianWindow1D_Vector3::Value() const {
  Vector3 sum;
  // Goes from the oldest to the newest, so the middle of the window weighs most.
  for (size_t i = 0; i < data_.size(); i++) sum += data_[(currentPos_ + i) % data_.size()] * kernel_[i];
  return sum / kernelSum_;
}

Vector3 GaussianWindow1D_Vector3::Filter(Vector3 value) {
  if (KernelSize() < 3) return value;
  AddValue(value);
  return Value();
}

void PositionPredictor::SetSmoothing(float smoothing) {
  if (smoothing == smoothing_) return;
  smoothing_ = smoothing;
  // A smoothing of 20 gives a radius of 30, hence 61 values.
  const int32 radius = std::max(10, ToInt(std::floor(smoothing * 1.5f)));
  velocity_ = accel_ = GaussianWindow1D_Vector3(smoothing, radius);
}

void PositionPredictor::Reset() {
  velocity_.Reset();
  accel_.Reset();
}

void PositionPredictor::AddPosition(Vector3 pos) {
  if (velocity_.IsEmpty()) {
    velocity_.AddValue(Vector3::zero);
  } else if (Time::deltaTime > 0) {
    // The average must be read before the new velocity goes into it.
    const Vector3 before = velocity_.Value(), now = (pos - position_) / Time::deltaTime;
    velocity_.AddValue(now);
    accel_.AddValue(now - before);
  }
  position_ = pos;
}

Vector3 PositionPredictor::PredictPosition(float lookaheadTime) const {
  if (Time::deltaTime <= 0) return position_;
  // 0.1 s ahead at 0.02 s a frame takes 5 steps. Less than half a frame takes none and returns the
  // last position.
  const int32 steps = std::min(ToInt(std::round(lookaheadTime / Time::deltaTime)), 6);
  const float step = lookaheadTime / static_cast<float>(steps);
  Vector3 place = position_, velocity = velocity_.Value(), accel = accel_.Value();
  for (int32 i = 0; i < steps; i++) {
    place += velocity * step;
    const Vector3 next = velocity + accel * step;
    // The acceleration turns along with the velocity, so a curve goes on as a curve.
    accel = Quaternion::FromToRotation(velocity, next) * accel;
    velocity = next;
  }
  return place;
}
