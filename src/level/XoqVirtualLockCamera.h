#pragma once
#include "engine/scene/Component.h"

// Keeps the hero and whom it has locked on in view.
class XoqVirtualLockCamera final : public Component {};
