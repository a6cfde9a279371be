#pragma once
#include "engine/scene/Component.h"

// Mixes the colours of what a camera sees, for a while.
class Vistaform_Colors_Adjust_PreFilters2 final : public Component {};
