#pragma once
#include "lang/Abandon.h"
#include "lang/Handle.h"
#include "lang/Types.h"

class SceneObject;

// What the player has set, and a few things remembered from day to day.
class GameSystemSetting {
 public:
  static void OnUpdateSeverTime(int64 severTime) { NOT_SHOWN; }  // a new day lets the shop advertise again
  // Brings a widget that follows something in the scene in line with the chosen resolution.
  static void FixUICameraPosOffset(Handle<SceneObject> widget) { NOT_SHOWN; }
};
