#pragma once
#include "engine/scene/Component.h"

class AnimCtrl;
class EntityPlayerNPC;

// Stands on an NPC's model in the city: icons, talking, and what happens when the player comes near.
class NpcCtrl final : public Component {
 public:
  Handle<AnimCtrl> m_AnimCtrl;

  void InitCtrl(Handle<EntityPlayerNPC> npc) { NOT_BUILT; }
  void OnEnableNpc(bool enable) { NOT_BUILT; }
};
