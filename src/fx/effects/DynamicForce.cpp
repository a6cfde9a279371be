/*
 * Moves a force to and fro between two bounds on each axis separately and hands the result to one
 * spring bone every frame; without a matching bone, Update does nothing.
 */
#include "fx/effects/DynamicForce.h"

#include "engine/animation/SpringBone.h"
#include "engine/scene/Time.h"

void DynamicForce::Fields(FieldList& f) {
  f("minForceX", minForceX, Optional)("maxForceX", maxForceX, Optional)("minForceY", minForceY, Optional);
  f("maxForceY", maxForceY, Optional)("minForceZ", minForceZ, Optional)("maxForceZ", maxForceZ, Optional);
  f("speed", speed, Optional)("dbName", dbName, Optional);
}

void DynamicForce::Start() {
  // If several roots match, the last one wins.
  for (auto& bone : object->GetAll<SpringBone>())
    if (bone->root && bone->root->name.find(dbName) != std::string::npos) db_ = bone;
}

void DynamicForce::Swing(Axis& axis, float least, float most) const {
  const float bound = axis.isRising ? most : least;
  // The margin of 0.001 lets it turn although easing may never land exactly on the bound. With
  // equal bounds it just turns every frame and the force stays there.
  if (axis.isRising ? axis.force < bound - 0.001f : axis.force > bound + 0.001f) {
    // Eases from the present force, by a share that grows with the time since the turn: at speed
    // 2.5 the share reaches 1 after 0.4 s.
    axis.force = Maths::Lerp(axis.force, bound, axis.rate * speed);
  } else {
    axis.rate = 0;
    axis.isRising = !axis.isRising;
  }
  axis.rate += Time::deltaTime;
}

void DynamicForce::Update() {
  if (!db_) return;
  Swing(x_, minForceX, maxForceX);
  Swing(y_, minForceY, maxForceY);
  Swing(z_, minForceZ, maxForceZ);
  db_->force = {x_.force, y_.force, z_.force};
}
