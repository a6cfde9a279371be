#pragma once
#include "engine/scene/Component.h"

class AnimCtrl;
class EntityPlayerNPC;

// Stands on an NPC's model in the city: icons, talking, and what happens when the player comes near.
class NpcCtrl final : public Component {
 public:
  static inline Map<int32, Handle<SceneObject>> npcidToGroupID;  // where each has been put, by its property
  Handle<AnimCtrl> m_AnimCtrl;
  Handle<EntityPlayerNPC> entity;

  static void CreatNPC(int32 id, Handle<SceneObject> place) { NOT_SHOWN; }
  // The hero walks there; what follows is called when he has come.
  static void MoveToNPC(int32 id, Action<> arrived, bool talk) { NOT_SHOWN; }

  void InitCtrl(Handle<EntityPlayerNPC> npc) { NOT_BUILT; }
  void OnEnableNpc(bool enable) { NOT_BUILT; }
};
