#pragma once
#include "engine/scene/SceneObject.h"

class EntityBase;

enum class ServerMonsterState : int32 {
  NONE,
  IDLE,
  WALKING,
  LIGHT_ATTACK,
  HEAVY_ATTACK,
  SKILL_THROW,
  SKILL_BLOCK,
  SKILL_HURT,
  HURT,
  JH,
  DODGE,
  LIGHT_ATTACK_END,
  HEAVY_ATTACK_END,
  MAX
};

// Ties an entity to the mind that the host has for it. Minds of monsters run where they always do; this only holds it.
class ServerAICtrl final : public Component {
 public:
  static Handle<ServerAICtrl> Create(const std::string& name) { return SceneObject::Create(name)->Add<ServerAICtrl>(); }
  Handle<EntityBase> GetEntity() const { return _entity; }
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }
  void OnServerAction() {}

 private:
  Handle<EntityBase> _entity;
  ServerMonsterState _state = ServerMonsterState::NONE;
};
