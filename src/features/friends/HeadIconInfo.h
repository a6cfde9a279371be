#pragma once
#include "engine/scene/Component.h"

class Label;
class Sprite;

// Head icons, their frames and titles, of all players.
class HeadIconInfo {
 public:
  static void SetSelfHeadshotIcon(Handle<Sprite> sprite) { NOT_SHOWN; }
  static void SetSelfHeadframesIconWithLv(Handle<Sprite> frame, Handle<Sprite> levelFrame) { NOT_SHOWN; }
  static void SetSelfTitleIcon(Handle<Sprite> sprite, Handle<Label> label, bool isMoving, float size) { NOT_SHOWN; }
};
