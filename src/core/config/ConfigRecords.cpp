/*
 * Finds a server by id or by name through one linear search, in which a member pointer selects the
 * field to compare.
 */
#include "core/config/ConfigRecords.h"

namespace {

// Among duplicates the first in the list wins.
const ServerUnit* FindServer(const std::vector<ServerUnit>& servers, std::string ServerUnit::*field,
                             const std::string& value) {
  for (const ServerUnit& server : servers)
    if (server.*field == value) return &server;
  return nullptr;
}

}  // namespace

const ServerUnit* AuthServerCfg::getServerById(const std::string& id) const {
  return FindServer(serverList, &ServerUnit::id, id);
}
const ServerUnit* AuthServerCfg::getServerByName(const std::string& name) const {
  return FindServer(serverList, &ServerUnit::name, name);
}
