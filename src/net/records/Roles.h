#pragma once
#include <functional>

#include "Forward.h"
#include "lang/Lang.h"

// Rises by one camp level at most, however large the gain.
using CampLevelLookup = std::function<Ptr<Data::CampLevel>(int32 camp, int32 level)>;
void AddCampExp(Proto::Com::RoleInfo& role, int32 camp_Exp, const CampLevelLookup& getCampLevelByCamp);

void Init(Proto::Com::VIPInfo& vip);  // to the state that a role starts with

int32 TotalFightForce(const Proto::Com::RoleBattleInfo& role);  // of all three attribute layers

bool HaveGetChest(const Proto::Com::AreaInfo& area);

// Without elements: the table knows none.
Proto::Com::SkillHurtInfo MakeSkillHurtInfo(const Data::SkillHurt& hurt);
