#pragma once
#include "engine/scene/Component.h"

// Beside a body that an object has only for those who listen: while nobody does, touches go through it.
class HeardOnly final : public Component {};
