#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class PartsControl;

// A fighter takes a weapon of another status, and its outfit changes with it.
struct OutfitChange {
  int32 job = 0, jobSign = 0;
  uint64 fighter = 0;  // its id in the fight
  Handle<PartsControl> parts;
  Handle<SceneObject> lastWeapon, weapon;
  int32 from = 0, to = 0;  // statuses
  bool isAtOnce = false;

  void Play() const;
};

std::vector<std::pair<std::string, int32>> BonesAndItems(const std::string& text);  // "bone,item,bone,item"
