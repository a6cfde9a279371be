#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/scene/SceneObject.h"

// The city as a player left it, and his way back there from anywhere: he presses whatever leads home.
class WayHome {
 public:
  WayHome();  // remembers the city as it is now

  static bool IsInCity();
  bool IsThere();              // and nobody has left anything behind; otherwise he takes a step
  std::string Change() const;  // what isn't as it was
  std::string steps;           // so far; others may add theirs
  void Say(const std::string& step);
  static Handle<SceneObject> Find(const SceneObject& root, std::string_view name);  // that can be clicked

 private:
  using Notes = std::map<std::string, std::string>;
  static Notes Look();
  void Step();

  Notes home_;
  double next_ = 0;  // s
};

// Days of chance: each has its number, which is printed when it fails. GREYHALL_SEED plays one again, GREYHALL_DAYS as
// many as wanted from there on.
void PlayDays(uint32 usual, const std::function<void(uint32 seed)>& day);
