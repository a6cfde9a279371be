#pragma once
#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class ScrollView;

// The list at a place on the display, in pixels: between its rows one touches what lies behind them.
Handle<ScrollView> ListAt(Vector2 screenPoint);
bool CanScroll(const ScrollView& list);              // it has more than it shows, or one row in its middle
void TurnWheel(Vector2 screenPoint, float notches);  // of a mouse that lies there
