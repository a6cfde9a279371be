#pragma once
#include <vector>

#include "engine/scene/Component.h"

// A component of which every one that is switched on is known, in the order in which they came: nobody searches the
// scene for them in each frame. A class that does more when it is switched on calls these, too.
template <class T>
class Listed : public Component {
 public:
  void OnEnable() override { all_.push_back(static_cast<T*>(this)); }
  void OnDisable() override { std::erase(all_, static_cast<T*>(this)); }
  static const std::vector<T*>& All() { return all_; }

 private:
  static inline std::vector<T*> all_;
};
