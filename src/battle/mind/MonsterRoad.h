#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

class EntityAIBase;
class SceneObject;

// Roads of monsters: the spawn points of a group, in their order. Which one a monster is on, and where it has got to,
// stands in its variables.
namespace MonsterRoad {

using Places = std::vector<Handle<SceneObject>>;

Places Points(int32 group);  // -1: the battle's own road

// Both choose a point by a way that the mind gives as a number, -1 for none; one way takes the special point.
void Walk(EntityAIBase& entity, const Places& road, int32 way, int32 special);  // to the next point, step by step
void Jump(EntityAIBase& entity, const Places& road, int32 way, int32 special);
void CheckArrival(EntityAIBase& entity);  // every frame while it walks

inline constexpr const char* kRoad = "RoadPointsIdx";  // the variable with the group

}  // namespace MonsterRoad
