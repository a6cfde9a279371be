#pragma once
#include "engine/scene/SceneObject.h"

// Gives the references of components that no text has set something to refer to.
class Wiring {
 public:
  // From the objects below that are called like the fields. What is missing is made, or else given up.
  static void Complete(Component& component, bool makesMissing);
  // A control is a component that can't be without the objects that it refers to.
  static bool IsControl(const ComponentType& type);
};
