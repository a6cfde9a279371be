#pragma once
#include "net/records/SkillLinks.h"

namespace local {

struct Role;

SkillLinkInfo_& SkillLinksOf(Role& role);  // a role that has none yet gets its first skills

}  // namespace local
