/*
 * Reads table files into protobuf rows and indexes them on demand. Read picks the source, ReadRows
 * parses into a fresh Content, and only a file that parsed to its end becomes the current one.
 * Earlier contents stay in contents_, so pointers to their rows remain valid after a replacement.
 * Failures travel as Abandon: a configuration table passes them on to its user, a server table
 * logs them and keeps what it had.
 */
#include "data/Load.h"

#include <google/protobuf/arena.h>
#include <google/protobuf/message.h>

#include <deque>

#include "app/AppGlobal.h"
#include "content/GlobalCfg.h"
#include "core/LuaFileUtil.h"
#include "core/ex/Encode.h"
#include "data/DataManager.h"
#include "data/RowKind.h"

namespace {

constexpr size_t kHeader = 32;

// Walks over a file of big-endian numbers and rows; never beyond its end.
class Reader {
 public:
  Reader(std::string_view rest) : rest_(rest) {}
  // The result points into the file's buffer and must not outlive it.
  std::string_view Take(size_t size) {
    if (size > rest_.size()) Give("the file ends in the middle");
    std::string_view part = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return part;
  }
  size_t Number(size_t size) {
    size_t number = 0;
    // The bytes 01 2C give 1 << 8 | 0x2C = 300. Without the cast, a signed char from 0x80 up would
    // fill all higher bits with ones.
    for (char byte : Take(size)) number = number << 8 | static_cast<uint8>(byte);
    return number;
  }
  size_t Left() const { return rest_.size(); }

 private:
  std::string_view rest_;
};

}  // namespace

// Everything that one reading of a file made. The arena owns the rows, while the list behind
// `rows` only points to them and is dropped separately.
struct Table::Content {
  Content(const RowKind& kind, size_t size) : kind(kind), arena(Options(size)) {}
  ~Content() {
    if (rows) kind.dropRows(rows);
  }

  static google::protobuf::ArenaOptions Options(size_t size) {
    google::protobuf::ArenaOptions options;
    // A file of 3000 bytes starts with a block of 6000; the limits are 256 bytes and 1 MiB.
    options.start_block_size = std::clamp<size_t>(size * 2, 256, 1 << 20);
    options.max_block_size = 1 << 20;
    return options;
  }

  const RowKind& kind;
  google::protobuf::Arena arena;
  void* rows = nullptr;
  size_t count = 0;
  std::deque<std::pair<KeysOf, RowIndex>> indexes;  // they stay in place while a look-up makes another
};

namespace {

// Outlives every table, also while the program ends.
std::vector<Table*>& all = *new std::vector<Table*>;

}  // namespace

Table::Table(Source source, std::string_view path, const RowKind& kind)
    : resRelativePath(Lower(path)), source_(source), kind_(kind) {
  all.push_back(this);
}

Table::~Table() { std::erase(all, this); }

const std::vector<Table*>& Table::All() { return all; }
// After Replace, contents_ still ends with the old file, so rows_ decides whether there is
// anything to count.
size_t Table::Count() const { return rows_ ? contents_.back()->count : 0; }

// Makes one empty row in a throwaway Content and asks it for its name, so the table needn't be
// loaded.
std::string Table::RowType() const {
  Content content(kind_, 0);
  content.rows = kind_.makeRows(1);
  return kind_.add(content.rows, content.arena)->GetTypeName();
}

void Table::Replace(std::string_view path) {
  resRelativePath = Lower(path);
  // A failure of the new file shall be logged even if the old one's was.
  isReported_ = false;
  if (source_ == Source::Server) return Read();  // what is there stays unless the new file is good
  // Makes the next LoadDatas read the new path.
  rows_ = nullptr;
}

void Table::Read() {
  if (source_ == Source::Server) return ReadFromServer();
  try {
    std::optional<std::string> file;
    if (DataManager::DataAssetBundle)
      file = DataManager::DataAssetBundle("assets" + resRelativePath + ".bytes");
    else
      file = LuaFileUtil::GetFileBuffer(CommonVariable::PERSISTENT_DATA_PATH() + resRelativePath + ".bin");
    if (!file) Give("table " + resRelativePath + ": no such file");
    ReadRows(*file, 2);
  } catch (const Abandon& failure) {
    // Guards name a place in the code only now and then; here each table is another matter.
    if (!std::exchange(isReported_, true)) Console::Error(failure.what());
    // rows_ is still null, so each further use tries the file again and fails in the same way,
    // without another log entry.
    throw;
  }
}

void Table::ReadFromServer() {
  const std::string folder = CommonVariable::PERSISTENT_DATA_PATH() + "/" + PathTool::Platform + "Data/";
  std::optional<std::string> file = LuaFileUtil::GetFileBuffer(folder + resRelativePath + ".byte");
  if (!file) {
    Console::Info("No table from the server: " + resRelativePath);
    return;
  }
  try {
    // Decrypts the buffer in place, so it has to come before ReadRows.
    Ex::Decrypt(*file, LuaFileUtil::kTableKey, LuaFileUtil::kTableOffset);
    ReadRows(*file, 4);
  } catch (const Abandon& failure) {
    Console::Error(std::string("A table from the server can't be read: ") + failure.what());
  }
}

// After the header come the number of rows and then, for each row, its length and its protobuf
// bytes.
void Table::ReadRows(std::string_view file, size_t numberSize) {
  auto content = std::make_unique<Content>(kind_, file.size());
  size_t row = 0;
  size_t& count = content->count;
  try {
    Reader reader(file);
    reader.Take(kHeader);
    count = reader.Number(numberSize);
    // Each row needs at least its length field: 10 bytes left with 2-byte numbers allow 5 rows at
    // most. Checking first keeps a damaged count from reserving huge memory.
    if (count > reader.Left() / numberSize) Give("the file ends in the middle");
    content->rows = kind_.makeRows(count);
    for (; row < count; row++) {
      std::string_view bytes = reader.Take(reader.Number(numberSize));
      if (!kind_.add(content->rows, content->arena)->ParseFromArray(bytes.data(), static_cast<int>(bytes.size())))
        Give("the row is damaged");
    }
  } catch (const Abandon& failure) {
    // Rows are counted from 1 here. A file that ends before its count is reported as row 1 of 0.
    Give("table " + resRelativePath + ", row " + std::to_string(row + 1) + " of " + std::to_string(count) + ": " +
         failure.what());
  }
  // Nothing of the table changes before this point, so a failed reading leaves the old rows in
  // use.
  rows_ = content->rows;
  contents_.push_back(std::move(content));
}

// Needs loaded rows. The address of keysOf identifies the index, which is built once per content;
// later changes to a key field don't reach it.
const RowIndex& Table::IndexBy(KeysOf keysOf) {
  auto& indexes = contents_.back()->indexes;
  for (auto& [by, index] : indexes)
    if (by == keysOf) return index;
  std::vector<uint64> keys;
  keysOf(rows_, keys);
  return indexes.emplace_back(keysOf, RowIndex(keys)).second;
}
