#pragma once
#include "net/records/SkillLinks.h"

namespace local {

struct Role;

SkillLinkInfo_& SkillLinksOf(Role& role);  // a role that has none yet gets its first skills
bool IsPlaced(Role& role, int32 leaf);     // a skill, in any of its chains
void SettleSkills(Role& role);

}  // namespace local
