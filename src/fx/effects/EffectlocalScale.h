#pragma once
#include "engine/scene/Component.h"

// The effect keeps its size when it is fixed to something.
class EffectlocalScale final : public Component {};
