#pragma once
#include "engine/scene/Component.h"

class Label;
class Sprite;

// Head icons, their frames and titles, of all players.
class HeadIconInfo {
 public:
  int32 EquipHeadshotId = 0, EquipHeadframeId = 0, EquipTitleId = 0;  // what the player has put on; 0: none

  static void SetSelfHeadshotIcon(Handle<Sprite> sprite) { NOT_SHOWN; }
  static void SetSelfHeadframesIconWithLv(Handle<Sprite> frame, Handle<Sprite> levelFrame) { NOT_SHOWN; }
  static void SetSelfTitleIcon(Handle<Sprite> sprite, Handle<Label> label, bool isMoving, float size) { NOT_SHOWN; }

  // Of any player. A job's own icon stands for one that the tables don't know.
  static void SetHeadshotIcon(Handle<Sprite> sprite, int32 id, int32 job, int32 skillType) { NOT_SHOWN; }
  static void SetHeadframesIconWithLv(Handle<Sprite> frame, int32 id, Handle<Sprite> levelFrame) { NOT_SHOWN; }
  static void SetTitleIcon(Handle<Sprite> sprite, Handle<Label> label, int32 id, bool isMoving, float size) {
    NOT_SHOWN;
  }
};
