#pragma once
#include "net/records/SkillLinks.h"

namespace local {

struct Role;

// A role that has none yet gets its first skills.
SkillLinkInfo_& SkillLinksOf(Role& role);

}  // namespace local
