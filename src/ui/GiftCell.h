#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"

// One thing of a gift, in a cell with the children "icon", "iconTexture", "name" and "num", and with "iconBG" if it
// has a frame. Everything but the count is filled in; gives the quality that the cell shows.
int32 ShowGiftItem(Handle<SceneObject> cell, int32 itemId);
