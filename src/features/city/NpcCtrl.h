#pragma once
#include <deque>

#include "Forward.h"
#include "engine/scene/Component.h"

class AnimCtrl;
class EntityPlayerNPC;
class NpcFunctionIcons;

// Stands on an NPC's model in the city: what happens when the player comes near, and talks to it.
class NpcCtrl final : public Component {
 public:
  static inline Map<int32, Handle<SceneObject>> npcidToGroupID;  // where each has been put, by its property
  Handle<AnimCtrl> m_AnimCtrl;
  Handle<EntityPlayerNPC> entity;
  Handle<NpcFunctionIcons> functionIcon;  // over its head

  static void CreatNPC(int32 id, Handle<SceneObject> place);
  // The hero walks there, through other scenes if need be; what follows is called when he has come, or given it up.
  static void MoveToNPC(int32 id, Action<> arrived, bool talk);

  void InitCtrl(Handle<EntityPlayerNPC> npc);
  void OnEnableNpc(bool enable);
  void UpdateAttention();  // the mark of those who have something on their mind

  void Update() override;

 private:
  void Meet(const Action<>& arrived, bool talk);  // at the end of a walk
  void Interact();
  Routine WatchHero();
  void LookForHero();
  void Call();
  Routine CallOut();
  void OnLanguageSwitch();

  bool isInCallArea_ = false, isInInteractionArea_ = false;
  bool isCalling_ = false;
  std::deque<Ptr<Data::Talk>> calls_;  // still to come
  Handle<SceneObject> attention_;
  bool isAttentionWanted_ = false, isAttentionAsked_ = false;
};
