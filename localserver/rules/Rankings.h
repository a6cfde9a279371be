#pragma once
#include "com/com_role.pb.h"
#include "localserver/Roles.h"

namespace local {

inline int32 PackedLevel(const Proto::Com::RoleInfo& role) { return role.level() * 10000 + role.top_level(); }

// Whose place it is, in a row of a ranking. The fields of those rows have one of two sets of names.
template <class Row>
void Describe(const Role& role, int32 place, Row& row) {
  const auto& info = *role.info;
  const std::string power = std::to_string(info.combat_power());
  row.set_rank(place);
  row.set_uid(std::to_string(info.id()));
  row.set_roleid(info.role_job());
  row.set_jobid(info.skill_type());
  if constexpr (requires { row.mutable_head_icon_info(); }) *row.mutable_head_icon_info() = *role.heads;
  if constexpr (requires { row.role_name(); }) {
    row.set_role_name(info.name());
    row.set_role_cp(power);
    row.set_role_camp(info.camp());
    row.set_curlevel(PackedLevel(info));
  } else {
    row.set_name(info.name());
    row.set_cp(power);
    row.set_camp(info.camp());
    row.set_rolelv(PackedLevel(info));
  }
}

}  // namespace local
