#pragma once
#include <optional>

#include "engine/scene/SceneObject.h"

// Where an object stands in the world, on a walk down from the roots. Only reckoned where somebody asks: most objects
// of a scene are nothing that one sees.
class Place {
 public:
  Place(const SceneObject& object, Place* above) : object_(object), above_(above) {}
  const Matrix4x4& World() {
    if (!world_) {
      const auto own = Matrix4x4::TRS(object_.localPosition, object_.localRotation, object_.localScale);
      world_ = above_ ? Below(above_->World(), own) : own;
    }
    return *world_;
  }

  // Below a scale and a turn the last row stays 0 0 0 1.
  static Matrix4x4 Below(const Matrix4x4& a, const Matrix4x4& b) {
    Matrix4x4 c;
    for (int row = 0; row < 3; row++)
      for (int column = 0; column < 4; column++)
        c.m[row][column] = a.m[row][0] * b.m[0][column] + a.m[row][1] * b.m[1][column] + a.m[row][2] * b.m[2][column] +
                           (column == 3 ? a.m[row][3] : 0);
    return c;
  }

 private:
  const SceneObject& object_;
  Place* const above_;
  std::optional<Matrix4x4> world_;
};
