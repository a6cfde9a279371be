#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;

// A projectile, or a zone that moves and hits, on its way from one fighter to another.
class XoqEmission final : public Component {
 public:
  Handle<EntityBase> launcher;
  Handle<EntityBase> enermy;
  std::string param;
  Shared<const Data::XoqEmissionData> emissionData;  // shared by all of its name
  float currentPastTime = 0;                         // seconds since it was launched
  int32 hurtEnemy = 0;                               // how many it has hurt
  int32 grabEffNum = -1;                             // which of its grabs is on; -1: none

  float CurPassTime() const { return currentPastTime; }

  void EndEmission() { NOT_BUILT; }

  static Handle<XoqEmission> Create(Handle<EntityBase> launcher, Handle<EntityBase> enemy,
                                    Shared<const Data::XoqEmissionData> data, std::string param, Vector3 pos,
                                    Vector3 forward, Vector3 launchPos, Vector3 launchForward,
                                    std::vector<Handle<EntityBase>> entities) {
    NOT_BUILT;
  }
};
