#include "battle/mind/FsmConditions.h"

#include "battle/entity/EntityAIBase.h"

void FsmConditions::ResetStateInfo(Handle<EntityAIBase> entity) { entity->fThinkTime = -1; }
