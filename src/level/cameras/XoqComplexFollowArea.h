#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class Collider;

// Volumes by name, below its object, inside or outside of which a camera follows the hero. Those that are inactive at
// its start don't count.
class XoqComplexFollowArea final : public Component {
 public:
  // Whether to follow somebody there: inside the volumes of that name, or, with isAreaFollow off, outside of them.
  // Tells which volume he is in. Without a name everywhere.
  bool IsInFollowArea(Vector3 targetPos, const std::string& name, bool isAreaFollow,
                      Handle<SceneObject>* found = nullptr) const;
  // Where somebody on his way to a volume comes upon it; a little nearer to it when that isn't known.
  Vector3 followPos(Vector3 heroPos, Handle<SceneObject> go) const;

  void AddSphere(const std::string& name, bool isActive, Vector3 position, float radius);
  void AddBox(const std::string& name, bool isActive, Vector3 position, Vector3 scale, Vector3 forward);
  void Start() override;

 private:
  Handle<SceneObject> AddVolume(const std::string& name, Vector3 position);
  std::vector<Handle<Collider>> area_;
};
