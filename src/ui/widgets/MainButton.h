#pragma once
#include "lang/Handle.h"

class Button;

// Of the buttons that are shown together one is golden: the way on. Enter presses it.
void MarkMain(Handle<Button> button, bool isMain);
