#pragma once
#include "Forward.h"
#include "lang/Types.h"

// Attributes by their type, a number of Proto::CS::EquipWashType.
float GetAttbuiteScore(int32 type);  // what a point of it is worth
void AddAttrByEquipWashType(Proto::Com::RoleAttrLayer& layer, int32 type, int32 value);
void AddAttrByEquipWashType(Proto::Com::RoleAttrLayer& layer, const Proto::Com::EquipAttr& attribute);
