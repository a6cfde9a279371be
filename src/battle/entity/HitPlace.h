#pragma once
#include "engine/scene/SceneObject.h"

class EntityBase;

// Where the effect of a hit plays.

float TurnHitEffect(Handle<SceneObject> effect, const EntityBase& attacker);  // the way of the blow; gives its height
Vector3 SideOfBody(const EntityBase& defender, const EntityBase& attacker,
                   float height);  // the one towards the attacker
