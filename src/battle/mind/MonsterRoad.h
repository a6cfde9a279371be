#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

class EntityAIBase;
class SceneObject;

// Roads of monsters: the spawn points of a group, in their order. Which one a monster is on, and where it has got to,
// stands in its variables.
namespace MonsterRoad {

std::vector<Handle<SceneObject>> Points(int32 group);  // -1: the battle's own road

// Parameters from the second on: group, and if two more follow, how to choose the point, and a point of choice.
void Walk(EntityAIBase& entity, const std::vector<std::string>& params);  // to the next point, step by step
void Jump(EntityAIBase& entity, const std::vector<std::string>& params);

void CheckArrival(EntityAIBase& entity);  // every frame while it walks

}  // namespace MonsterRoad
