#pragma once
#include "engine/scene/Component.h"

// Beside an input field that holds a number: whoever chooses it writes another one, and doesn't add digits to it.
class MarkedWhenChosen final : public Component {};
