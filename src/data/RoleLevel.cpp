/*
 * Reads a role's level and experience into one form, whether it is still on ordinary levels or
 * already on peak levels, and words them for display.
 */
#include "data/RoleLevel.h"

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_role_upgrade.pb.h"
#include "data/data_top_level.pb.h"
#include "net/NetDataMgr.h"

RoleLevel RoleLevel::Of(const Proto::Com::RoleInfo& role) {
  auto data = DataManager::Instance();
  if (role.top_level() > 0) {
    const int32 level = role.top_level(), last = data->MaxTopLevel();
    auto row = data->GetTopLevel(level);
    // At the last peak level, or without a row, need is 0.
    return {true, level, last, role.top_exp(), row && level < last ? row->exp() : 0};
  }
  auto row = data->GetRoleUpgrade(role.level());
  return {false, role.level(), AppGlobal::MaxLevel, role.exp(), row ? row->exp_upgrade() : 0};
}
RoleLevel RoleLevel::Own() { return Of(*Store()->RoleBaseInfo); }

std::string RoleLevel::ExpText() const {
  return IsHighest() ? GetUIText("UpgradeMax") : std::to_string(exp) + "/" + std::to_string(need);
}
// Without a need the bar is full, which also avoids dividing by 0. 120 of 900 gives about 0.13.
float RoleLevel::ExpShare() const { return need > 0 ? static_cast<float>(exp) / static_cast<float>(need) : 1; }
