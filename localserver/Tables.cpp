#include "localserver/Tables.h"

#include "engine/files/Files.h"
#include "tools/TableText.h"

// A table without a source has no rows.
std::vector<std::string> local::ReadTable(const std::string& name, const std::string& rowType) {
  auto text = ReadFile(TABLE_FOLDER "/" + name + ".txt");
  return text ? ReadTableText(*text, rowType) : std::vector<std::string>();
}
