#pragma once
#include <functional>
#include <string>
#include <vector>

#include "account/saves/DBTypes.h"

// Brings saved texts from the layout of an older release to that of this one, kind by kind and step by step.
struct ArchiveUpgrader {
  DB_TYPE module;
  std::string preArchiveVer, postArchiveVer;
  std::function<std::string(const std::string& text)> upgrade;
};

namespace ArchiveUpgrade {

std::vector<ArchiveUpgrader>& Upgraders();  // all steps that this release knows

// Upgrades the account's records and those of its roles to the versions that the program came with. They and their new
// versions reach the disk together.
void CheckVersionUpgrade();

}  // namespace ArchiveUpgrade
