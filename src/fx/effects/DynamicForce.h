#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class SpringBone;

// Wind that swings to and fro, for hair and cloth.
class DynamicForce final : public Component {
 public:
  float minForceX = 0, maxForceX = 0, minForceY = 0, maxForceY = 0, minForceZ = 0, maxForceZ = 0;
  float speed = 2.5f;
  std::string dbName;  // part of the name of the root that it moves

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  struct Axis {
    float force = 0;
    float rate = 0;  // s since it last turned
    bool isRising = true;
  };
  void Swing(Axis& axis, float least, float most) const;
  Axis x_, y_, z_;
  Handle<SpringBone> db_;
};
