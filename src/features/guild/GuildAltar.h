#pragma once
#include "engine/scene/Component.h"

// On the models of altars: shows the parts of whoever holds it.
class GuildAltarCampControl final : public Component {
 public:
  int32 AltarId() const { return altarId_; }
  void SetAltarId(int32 id) { altarId_ = id; }

 private:
  int32 altarId_ = 0;
};

// An altar in a level: the own guild's (2100), the enemies' (2101) or the one they fight for (2102).
class GuildAltarEntity {
 public:
  static void Create(int32 id, Handle<SceneObject> place) { NOT_SHOWN; }
};
