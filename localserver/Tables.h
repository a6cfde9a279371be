#pragma once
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

// The server's own copy of a table, read at its first use: the game's belongs to the game's thread. Those outside of
// functions are read when the server starts.
//
//   const ServerTable<Data::Item> kItems("item");
//   if (auto* item = kItems.Find(1001)) ...
template <class Row>
class ServerTable final : AnyServerTable {
 public:
  explicit ServerTable(const char* name) : name_(name) {}

  const std::vector<Row>& Rows() const { return Content().rows; }
  const Row* Find(int64 id) const {  // null when there is none
    auto& byId = Content().byId;
    auto found = byId.find(id);
    return found == byId.end() ? nullptr : found->second;
  }

 private:
  struct Kept {
    std::vector<Row> rows;
    std::unordered_map<int64, const Row*> byId;
  };
  // Whoever names the same table shares it.
  const Kept& Content() const {
    static const Kept kept = [this] {
      Kept read;
      for (auto& bytes : ReadTable(name_, std::string(Row::default_instance().GetTypeName())))
        read.rows.emplace_back().ParseFromString(bytes);
      if constexpr (requires(Row row) { int64{row.id()}; })  // some have texts
        for (auto& row : read.rows) read.byId.emplace(row.id(), &row);
      return read;
    }();
    return kept;
  }
  void Read() const override { Content(); }

  const char* name_;
};

// Of the table "global"; empty when there is none.
std::string GlobalValue(int32 id);
inline std::string GlobalValue(GlobalType type) { return GlobalValue(static_cast<int32>(type)); }

}  // namespace local
