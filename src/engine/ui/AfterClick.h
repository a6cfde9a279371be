#pragma once
#include "engine/scene/SceneObject.h"
#include "lang/Action.h"

// Whenever a widget has answered to a click, by mouse, finger or key.
Event<>& AfterClick();
