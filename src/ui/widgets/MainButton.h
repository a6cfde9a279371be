#pragma once
#include "lang/Handle.h"

class Button;
class SceneObject;

// Of the buttons that are shown together one is golden: the way on. Enter presses it.
void MarkMain(Handle<Button> button, bool isMain);
void MarkMain(const SceneObject& button, bool isMain);
bool IsMain(const SceneObject& widget);
void ColorCaption(const SceneObject& button, bool isOnGold);  // of one with a picture of its own

// Of the tabs of a page the open one has a golden edge. Those with a Toggle show it by themselves.
void MarkOpen(Handle<SceneObject> tab, bool isOpen);
