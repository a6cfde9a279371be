#pragma once
#include "engine/scene/Component.h"

// A dark ground behind a label's text, as wide as that: for numbers that lie on pictures.
class TextStrip final : public Component {};
