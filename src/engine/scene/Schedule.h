#pragma once
#include <vector>

#include "engine/scene/Component.h"

// Who gets which callback each frame. Only the scene world itself uses this.
class Schedule {
 public:
  static void Add(Component& component);  // it has been switched on
  static void Remove(Component& component);

  static void RunStarts();
  static void RunFixed();
  static void RunFrame();
  static void RunLate();
  static void Clear();

  // Memory in which callbacks may still stand; freed once the frame is over.
  static void FreeLater(Object* object);
  static void Free();

 private:
  // Components in the order in which they came, with a gap where one has left.
  struct Line {
    std::vector<Component*> members;
    bool hasGaps = false;
  };
  static void Enter(Component& component);
  static void CloseGaps(int line);
  template <class Call>
  static void Run(int line, const char* step, Call call);

  static Line lines_[3];  // as Component::places_: fixed, frame, late
};
