#include "localserver/Tables.h"

#include "data/data_global.pb.h"
#include "engine/files/Files.h"
#include "tools/TableText.h"

// A table without a source has no rows.
std::vector<std::string> local::ReadTable(const std::string& name, const std::string& rowType) {
  auto text = ReadFile(TABLE_FOLDER "/" + name + ".txt");
  return text ? ReadTableText(*text, rowType) : std::vector<std::string>();
}

std::string local::GlobalValue(int32 id) {
  static const ServerTable<Data::Global> globals("global");
  auto* row = globals.Find(id);
  return row ? row->value() : "";
}
