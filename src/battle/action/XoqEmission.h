#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

// Something that flies towards a target: a bullet, a blade, a soul.
class XoqEmission final : public Component {
 public:
  std::string param;                           // a percentage or a text, by the kind of emission
  Shared<Data::XoqEmissionData> emissionData;  // what it is
  int32 hurtEnemy = 0;                         // hits so far
  int32 grabEffNum = -1;                       // grab function at work
  float CurPassTime = 0;                       // s since its start
};
