#include "player/ActorCtrl.h"

#include "battle/entity/EntityPlayerBase.h"

void ActorCtrl::SetEntity(Handle<EntityBase> entity) { m_OwnerEnity = entity.As<EntityPlayerBase>(); }
