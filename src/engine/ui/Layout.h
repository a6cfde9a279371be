#pragma once
#include <vector>

#include "engine/scene/ActiveList.h"
#include "engine/scene/SceneObject.h"

class Arranger;
class Panel;
class ScrollView;
class Widget;

// Keeps places and sizes in line with each other.
class Layout {
 public:
  static void Advance();  // once a frame, after LateUpdate

  // Around all active widgets here and below, as the other object sees them; nothing when there are none.
  static std::optional<Bounds> BoundsOf(const SceneObject& object, const SceneObject& seenFrom);

 private:
  friend class Arranger;
  friend class Panel;
  friend class Widget;
  ActiveList<Widget> widgets_;
  ActiveList<Panel> panels_;
  std::vector<Handle<Arranger>> waiting_;

  // A scrolled list follows rows that go. Those that are destroyed are gone a frame later.
  struct Length {
    Handle<ScrollView> list;
    Vector3 size;
    bool hasChanged = false;
  };
  static void FollowRows(Length& length);
  std::vector<Length> lengths_;
  std::vector<Handle<ScrollView>> changed_;
};
