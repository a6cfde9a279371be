/*
 * Turns the text files of the table folder into serialized rows for the server's typed tables.
 * Each table object enters itself in a shared list as it is built, and ReadAll walks that list so
 * that mistakes show when the server starts. A table that is asked for a row earlier reads itself
 * at that moment.
 */
#include "localserver/Tables.h"

#include <filesystem>

#include "data/data_global.pb.h"
#include "engine/files/Files.h"
#include "lang/Text.h"
#include "tools/TableText.h"

using namespace local;

static const ServerTable<Data::Global> kGlobals("global");

// A table without a source has no rows.
std::vector<std::string> local::ReadTable(const std::string& name, const std::string& rowType) {
  const std::filesystem::path file = TABLE_FOLDER "/" + name + ".txt";
  auto text = ReadFile(file);
  if (!text) return {};
  std::vector<std::string> mistakes;
  TextMistakes collector(file.lexically_normal(), mistakes);
  auto rows = ReadTableText(*text, rowType, &collector).rows;
  if (!mistakes.empty()) Give(Join(mistakes, "\n"));
  return rows;
}

std::string local::ReadBanner(std::string_view name) {
  return ReadFile(TABLE_FOLDER "/../streaming/Banners" + std::string(name)).value_or("");
}

// Inside a function, the list exists before the first table enters itself, whatever order the
// source files' globals are built in.
static std::vector<const AnyServerTable*>& All() {
  static std::vector<const AnyServerTable*> tables;
  return tables;
}

AnyServerTable::AnyServerTable() { All().push_back(this); }

void AnyServerTable::ReadAll() {
  // A read that throws leaves the once_flag unset, so the next object of that table fails with the
  // same text.
  std::set<std::string> mistakes;  // several know the same table
  for (auto* table : All()) try {
      table->Read();
    } catch (const std::exception& failure) { mistakes.insert(failure.what()); }
  if (!mistakes.empty()) Give(Join({mistakes.begin(), mistakes.end()}, "\n"));
}

std::string local::GlobalValue(int32 id) {
  auto* row = kGlobals.Find(id);
  return row ? row->value() : "";
}
