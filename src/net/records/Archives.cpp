/*
 * Turns the list of archive versions in a database message into a map by archive name.
 */
#include "net/records/Archives.h"

#include "db/db_Archive.pb.h"

Map<std::string, std::string> ModuleArchiveVersionConfigMap(const Proto::DB::ArchiveVersionInfo& versions) {
  Map<std::string, std::string> map;
  // Assigning through the brackets overwrites, so "a" with "1" and then "2" ends as "2".
  for (auto& entry : versions.archive_infos()) map[entry.archive_name()] = entry.archive_version();
  return map;
}
