#pragma once
#include <functional>

#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

class EntityBase;
class EntityMonsterNormal;
class EntityPlayerMain;

// The main camera rides on the camera bone of a monster's model; the cameras of the level rest meanwhile.
class BoneCamera {
 public:
  // Where the bone begins, from the tables. Zero: where it is.
  using SetUp = std::function<void(Vector3& position, Vector3& angles)>;

  bool IsOn() const { return isOn_; }
  void Start(Handle<SceneObject> model, SetUp setUp);
  void Stop(const std::vector<std::string>& how);  // parameters for the level's cameras
  void LateUpdate();

 private:
  bool isOn_ = false;
  Handle<SceneObject> bone_, target_;
  SetUp setUp_;
};

// A monster goes to its place and the hero beside it, as the tables say; they don't push each other, and the signs of
// the fight step aside.
void StandTogether(EntityMonsterNormal& monster, EntityPlayerMain& hero,
                   const std::function<Vector3(int32& direc)>& distance);
void EnableBody(const EntityBase& entity, bool enable);
