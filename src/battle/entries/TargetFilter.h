#pragma once
#include <string>
#include <utility>
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class EntityBase;
class UnitBaseInfo;
enum class ENTRY_Equal : int32;

NAMED_ENUM(TargetSelection, Self, FriendTagrget, EnemyTarget, All, FriendAndSelf);

// Whom affixes and area buffs act on: a row says how near, and under which condition.
namespace Ex {

bool CheckTargetByCamp(Handle<EntityBase> owner, Handle<EntityBase> target, TargetSelection selection);

// Keeps those who pass; without a row, none. The compared entity is whose maximum some conditions go by.
void TargetFilter(Ptr<Data::SelectionTarget> row, std::vector<Handle<EntityBase>>& entities,
                  Handle<EntityBase> compared, Vector3 center);
bool CheckFilter(Ptr<Data::SelectionTarget> row, Handle<EntityBase> target, Handle<EntityBase> compared,
                 Vector3 center);
bool CheckDistance(Vector3 center, Vector3 position, float radius);  // no radius: at any distance
bool CheckTargetCondition(Ptr<Data::SelectionTarget> row, const std::string& condition, Handle<EntityBase> entity,
                          Handle<EntityBase> compared);

// Both thresholds of a comparison that is relative to a base value.
std::pair<float, float> GetFinianVal(ENTRY_Equal comparison, float base, int32 threshold, bool perMille, float upper);
bool CheckVal(ENTRY_Equal comparison, float value, float first, float second);
// The code is status x 100 + element; a part that is 0 stands for any.
bool CheckDeBuffState(Handle<UnitBaseInfo> unit, int32 code);

}  // namespace Ex
