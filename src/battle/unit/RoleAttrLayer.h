#pragma once
#include "Forward.h"
#include "lang/Types.h"

// The attributes of a role stand in layers: its own, of its equipment, and what play adds. Here they are read and
// raised by their type, a number of Proto::CS::EquipWashType; some types stand for a whole group. A type that names
// nothing changes nothing.

int32 GetAttrByType(const Proto::Com::RoleAttrLayer& layer, int32 type);  // -1 when the type names no single one
void AddAttrByEquipWashType(Proto::Com::RoleAttrLayer& layer, int32 type, int32 value);
void AddAttrByEquipWashType(Proto::Com::RoleAttrLayer& layer, const Proto::Com::EquipAttr& attribute);
// Adds so many per mille: of the layer's own value, or of two others' together.
void AddAttrPercentByEquipWashType(Proto::Com::RoleAttrLayer& layer, int32 type, int32 value);
void AddAttrPercentByEquipWashType(Proto::Com::RoleAttrLayer& layer, const Proto::Com::RoleAttrLayer& baseLayer,
                                   const Proto::Com::RoleAttrLayer& equipLayer, int32 type, int32 value);
// What another layer has of that type, so many times.
void AddAttrOfLayer(Proto::Com::RoleAttrLayer& layer, int32 type, const Proto::Com::RoleAttrLayer& other, int32 times);

// What the tables give a role of this job; levels beyond the ordinary ones count extra.
Proto::Com::RoleAttrLayer RoleBaseLayer(int32 job, int32 skillType, int32 level, int32 topLevel);

// A ghost god strengthens its role; the one in use lends it its element, too.
void AddGhostGod(Proto::Com::RoleAttrLayer& layer, const Proto::Com::GhoestGodBaseInfo& ghost);

Proto::Com::RoleAttrLayer BaseSumLayer(Proto::Com::RoleAttrInfo& info);  // of all three

// How strong a role is, in one number. Only its own layer counts, which keeps the result.
int32 FightForce(Proto::Com::RoleAttrInfo& info);
int32 CalFightforce(const Proto::Com::RoleAttrLayer& layer);
float GetAttbuiteScore(int32 type);  // what a point of it is worth
