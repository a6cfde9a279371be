#pragma once
#include "Forward.h"
#include "lang/Handle.h"
#include "lang/Pointers.h"

class NetworkUserData;

// Attribute layers of a role: built from the tables, added up, copied. None of these touches fight_force.
namespace ExProto {

using Proto::Com::RoleAttrInfo;
using Proto::Com::RoleAttrLayer;

RoleAttrLayer GetRoleAttrLayer(const Data::RoleProperty& property);
void InitRoleAttrLayer(RoleAttrLayer& layer, const Data::RoleProperty& property);
void InitRoleAttrLayer(RoleAttrLayer& layer, const RoleAttrLayer& from);
// Adds the attributes that add up; the others are replaced: resistances, abnormal states, sp, toughness, energy.
void UnionRoleAttrLayer(RoleAttrLayer& layer, const Data::RoleProperty& property);
// What so many extra levels gain. Nothing happens without a row.
void RoleAttrLayerAddExlvAttr(RoleAttrLayer& layer, Ptr<const Data::RoleExlvProperty> gains, int32 exlv);
void ClearRoleAttrLayer(RoleAttrLayer& layer);

void InitRoleAttrInfo(RoleAttrInfo& info, const RoleAttrInfo& from);              // all three layers
void InitRoleInfo(Proto::Com::RoleInfo& info, const Proto::Com::RoleInfo& from);  // who it is, not what it has
Shared<Proto::CS::PVPRoleInfo> GetPVPRoleInfo(Handle<NetworkUserData> user);      // none when the member has left

}  // namespace ExProto
