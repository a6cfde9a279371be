/*
 * Compares the version recorded for each kind of saved data with the one that the built-in
 * configuration names, and rewrites the stored texts where they differ. CheckVersionUpgrade drives
 * it: for each recorded kind it finds a chain of registered steps, runs the texts of the local
 * roles or of the account through it, and stores the results with the new version. The steps come
 * from the list that Upgraders returns, so they must be registered before the check runs.
 */
#include "account/saves/ArchiveUpgrade.h"

#include <set>

#include "account/saves/DBDataMrg.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "db/db_Archive.pb.h"
#include "db/db_game.pb.h"
#include "engine/bundles/AssetBundle.h"

namespace {

struct VersionCfg {
  Map<std::string, std::string> modules;
  void Fields(FieldList& f) { f("modules", modules); }
};

// Versions of what is saved. Without a record it is all as the first release wrote it.
Proto::DB::ArchiveVersionInfo RunningVersions() {
  Proto::DB::ArchiveVersionInfo versions;
  DBDataMrg::Read(0, versions);
  for (auto& type : NamesOf(DB_TYPE()).Values()) {
    auto& infos = versions.archive_infos();
    // A kind that is already recorded keeps its version; the others are added at 1.0.0, so a
    // partly filled record is completed, not replaced.
    if (std::any_of(infos.begin(), infos.end(), [&](auto& info) { return info.archive_name() == type.name; })) continue;
    auto* info = versions.add_archive_infos();
    info->set_archive_name(std::string(type.name));
    info->set_archive_version("1.0.0");
  }
  return versions;
}

// The steps from one version to another; empty when they don't lead there.
std::vector<const ArchiveUpgrader*> StepsBetween(DB_TYPE module, std::string version, const std::string& target) {
  std::vector<const ArchiveUpgrader*> steps;
  auto& all = ArchiveUpgrade::Upgraders();
  while (version != target) {
    auto next = std::find_if(all.begin(), all.end(),
                             [&](auto& step) { return step.module == module && step.preArchiveVer == version; });
    // A chain has no more steps than are registered, so a longer one runs in a circle. With steps
    // 1.0.0 to 1.1.0 and 1.1.0 to 1.2.0, going from 1.0.0 to 1.2.0 takes both.
    if (next == all.end() || steps.size() > all.size()) return {};
    steps.push_back(&*next);
    version = next->postArchiveVer;
  }
  return steps;
}

std::set<uint64> LocalRoles() {
  std::set<uint64> roles;
  if (auto account = DBDataMrg::Get<Proto::DB::AccountInfo>()) roles.insert(account->role_id());
  if (auto player = DBDataMrg::Get<Proto::DB::Player>()) {
    roles.insert(player->active_role_id());
    for (auto& role : player->login_role_info()) roles.insert(role.id());
  }
  // Role 0 stands for the account's own records, so an unset id must not count as a role.
  roles.erase(0);
  return roles;
}

}  // namespace

std::vector<ArchiveUpgrader>& ArchiveUpgrade::Upgraders() {
  static std::vector<ArchiveUpgrader> upgraders;
  return upgraders;
}

void ArchiveUpgrade::CheckVersionUpgrade() {
  VersionCfg config;
  if (!BuiltIn::Read("archive_version/VersionCfg", config)) return;
  auto versions = RunningVersions();
  auto roles = LocalRoles();
  for (auto& info : *versions.mutable_archive_infos()) {
    const std::string* target = config.modules.Find(info.archive_name());
    auto type = ParseEnum<DB_TYPE>(info.archive_name());
    if (!target || !type || *target == info.archive_version()) continue;
    auto steps = StepsBetween(*type, info.archive_version(), *target);
    if (steps.empty()) {
      Console::Error(info.archive_name() + ": no way from version " + info.archive_version() + " to " + *target);
      continue;
    }
    Map<uint64, std::string> upgraded;  // all are ready before the first is written: a step may fail
    for (uint64 uid : DBDataMrg::IsOfRole(*type) ? roles : std::set<uint64>{0}) {
      std::string text = DBDataMrg::GetArchiveString(*type, uid);
      if (text.empty()) continue;
      for (auto* step : steps) text = step->upgrade(text);
      upgraded[uid] = text;
    }
    // These texts are only set in the preferences; the Save below writes them to disk along with
    // the version. A version saved earlier could claim an upgrade that the texts never got.
    for (auto& [uid, text] : upgraded) DBDataMrg::SetArchiveString(*type, text, uid);
    info.set_archive_version(*target);
    DBDataMrg::Save(0, versions);
  }
}
