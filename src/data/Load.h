#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/RowIndex.h"
#include "lang/Pointers.h"

template <class T>
using Rows = std::vector<Ptr<T>>;

struct RowKind;

// What every table has, whatever its rows are.
class Table {
 public:
  Table(const Table&) = delete;
  Table& operator=(const Table&) = delete;

  static const std::vector<Table*>& All();

  bool IsLoaded() const { return rows_; }
  size_t Count() const;  // rows so far
  void LoadDatas() {
    if (!rows_) Read();
  }
  // Another file from now on, read at the next use (the server's at once). Rows of the old one stay for who holds them.
  void Replace(std::string_view path);

  std::string resRelativePath;  // lower case

  bool IsConfiguration() const { return source_ == Source::Configuration; }  // and not sent by the server
  std::string RowType() const;                                               // "Data.Foe"

 protected:
  enum class Source { Configuration, Server };
  Table(Source source, std::string_view path, const RowKind& kind);
  ~Table();
  void Read();

  using KeysOf = void (*)(const void* rows, std::vector<uint64>& keys);
  const RowIndex& IndexBy(KeysOf keysOf);

  const void* rows_ = nullptr;  // Rows<T>

 private:
  struct Content;
  void ReadFromServer();
  void ReadRows(std::string_view file, size_t numberSize);  // numbers in the file have so many bytes
  const Source source_;
  const RowKind& kind_;
  bool isReported_ = false;
  std::vector<std::unique_ptr<Content>> contents_;  // the last one counts
};

// One table of the configuration, by the path of its file: "/data/excel/foe". It is read at its first use. Without such
// a file, or with a damaged one, every use is given up.
// Rows are the table's own, may be written into and keep their places for the whole run.
template <class T>
class Load : public Table {
 public:
  explicit Load(std::string_view path);  // in data/MakeLoad.h

  // All rows in file order.
  const Rows<T>& operator()() {
    LoadDatas();
    return rows_ ? *static_cast<const Rows<T>*>(rows_) : None();
  }

  // Rows with these values in these fields, found through an index: foes.First<&Data::Foe::id>(7). Not for fields that
  // the game writes into.
  template <auto... fields, class... Values>
  Ptr<T> First(const Values&... values) {
    Ptr<T> found;
    Find<fields...>([&](Ptr<T> row) { return found = row, false; }, values...);
    return found;
  }
  template <auto... fields, class... Values>
  Ptr<T> Last(const Values&... values) {
    Ptr<T> found;
    Find<fields...>([&](Ptr<T> row) { return found = row, true; }, values...);
    return found;
  }
  template <auto... fields, class... Values>
  Rows<T> All(const Values&... values) {
    Rows<T> found;
    Find<fields...>([&](Ptr<T> row) { return found.push_back(row), true; }, values...);
    return found;
  }
  // The same without a list: `take` gets one after the other and returns whether it wants more.
  template <auto... fields, class Take, class... Values>
  void Find(Take take, const Values&... values) {
    const Rows<T>& all = (*this)();
    if (all.empty()) return;
    const RowIndex& index = IndexBy([](const void* rows, std::vector<uint64>& keys) {
      for (Ptr<T> row : *static_cast<const Rows<T>*>(rows)) keys.push_back(RowKey((row.Get()->*fields)()...));
    });
    for (uint32 at = index.First(RowKey(values...)); at; at = index.Next(at)) {
      Ptr<T> row = all[at - 1];
      if constexpr (!kIsWholeKey<Values...>)
        if (!(IsSameKey((row.Get()->*fields)(), values) && ...)) continue;
      if (!take(row)) return;
    }
  }

 protected:
  using Table::Table;

 private:
  static const Rows<T>& None() {
    static const Rows<T> none;
    return none;
  }
};

// A table that the server has sent, by its name: "lang". Without one, or with a damaged one, it is empty, and every use
// looks for it again.
template <class T>
class persistentData : public Load<T> {
 public:
  explicit persistentData(std::string_view name);
  void ReloadDatas() { this->Read(); }  // what is there stays unless the new file is good
};
