#pragma once
#include <map>
#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

#include "lang/Lang.h"

enum class GlobalType : int32;

namespace local {

std::vector<std::string> ReadTable(const std::string& name, const std::string& rowType);
std::string ReadBanner(std::string_view name);  // a picture; empty when there is none

class AnyServerTable {
 public:
  static void ReadAll();  // gives up with "file:line: what" for each mistake in them

 protected:
  AnyServerTable();
  ~AnyServerTable() = default;
  virtual void Read() const = 0;
};

// The server's own copy of a table: the game's belongs to the game's thread. It stands outside of functions, so that
// all of them are known when the server starts and reads them.
//
//   const ServerTable<Data::Item> kItems("item");
//   if (auto* item = kItems.Find(1001)) ...
template <class Row>
class ServerTable final : AnyServerTable {
 public:
  explicit ServerTable(const char* name) : name_(name), kept_(KeptOf(name)) {}

  const std::vector<Row>& Rows() const { return Content().rows; }
  const Row* Find(int64 id) const {  // null when there is none
    auto& byId = Content().byId;
    auto found = byId.find(id);
    return found == byId.end() ? nullptr : found->second;
  }

 private:
  struct Kept {
    std::once_flag isRead;
    std::vector<Row> rows;
    std::unordered_map<int64, const Row*> byId;
  };
  // All that name the same table share its rows.
  static Kept& KeptOf(const std::string& name) {
    static std::map<std::string, Kept> tables;
    return tables[name];
  }
  const Kept& Content() const {
    std::call_once(kept_.isRead, [this] {
      for (auto& bytes : ReadTable(name_, std::string(Row::default_instance().GetTypeName())))
        kept_.rows.emplace_back().ParseFromString(bytes);
      if constexpr (requires(Row row) { int64{row.id()}; })  // some have texts
        for (auto& row : kept_.rows) kept_.byId.emplace(row.id(), &row);
    });
    return kept_;
  }
  void Read() const override { Content(); }

  const char* name_;
  Kept& kept_;
};

// A value of the table "global"; empty when it has no such row.
std::string GlobalValue(int32 id);
inline std::string GlobalValue(GlobalType type) { return GlobalValue(static_cast<int32>(type)); }

}  // namespace local
