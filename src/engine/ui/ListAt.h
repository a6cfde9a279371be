#pragma once
#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class ScrollView;

// The list at a place on the display, in pixels: between its rows one touches what lies behind them.
Handle<ScrollView> ListAt(Vector2 screenPoint);
void TurnWheel(Vector2 screenPoint, float notches);  // of a mouse that lies there
