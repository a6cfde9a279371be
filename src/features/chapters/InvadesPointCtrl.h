#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

class Collider;

// What is known of an invasion point before it stands.
struct InvadesPoint {
  int32 type = 0;  // 1 bell, 2 grave, 4 chaos
  Vector3 position, forward;
  std::string name;
  int32 refreshId = 0;
  std::string triggerName{};
  int32 monsterRefreshId = 0;
  float scale = 1;
  Action<Handle<SceneObject>> created{};
  bool isAbyss = false;
};

// A bell or a grave of the level at which an image of another player waits.
class InvadesPointCtrl final : public Component {
 public:
  Handle<Collider> trigger;
  static void CreateInvadesByType(const InvadesPoint& point) { NOT_BUILT; }
};
