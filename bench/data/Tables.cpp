/*
 * Compares the table loader with bare protobuf parsing of the same rows, then times lookups by id
 * and by text key. The table files are made up in memory once and kept in a static map. UseFiles
 * resets the program's statics and points DataManager at that map, so it has to come before
 * DataManager::Instance.
 */
#include <benchmark/benchmark.h>
#include <google/protobuf/message.h>

#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_item.pb.h"
#include "data/data_language.pb.h"
#include "lang/SeededRandom.h"
#include "lang/Statics.h"

namespace {

// A table file whose rows look like real ones: some columns empty, most small numbers, some texts.
template <class Row>
std::string MakeTable(int32 count) {
  // Seeded with the row count, so a table has the same content in every run.
  SeededRandom random(count);
  // Two bytes, the high one first: 40000 is 0x9C40 and becomes 0x9C, 0x40. Row counts and row
  // sizes must therefore stay below 65536.
  auto number = [](size_t value) { return std::string{static_cast<char>(value >> 8), static_cast<char>(value)}; };
  // The layout is 32 bytes of header, the row count, then each row as its size and its bytes.
  std::string file(32, '0');
  file += number(static_cast<size_t>(count));
  for (int32 i = 1; i <= count; i++) {
    Row row;
    const auto* fields = row.GetDescriptor();
    const auto* access = row.GetReflection();
    for (int f = 0; f < fields->field_count(); f++) {
      const auto* field = fields->field(f);
      // The first column is the row number and so is never empty. For the others a first draw of 0
      // leaves the column empty, and otherwise a second draw gives the value.
      const int32 value = f == 0 ? i : random.Range(0, 3) ? random.Range(0, 5000) : 0;
      if (value == 0 || field->is_repeated()) continue;
      if (field->cpp_type() == field->CPPTYPE_INT32) access->SetInt32(&row, field, value);
      if (field->cpp_type() == field->CPPTYPE_FLOAT) access->SetFloat(&row, field, 0.5f);
      if (field->cpp_type() == field->CPPTYPE_BOOL) access->SetBool(&row, field, true);
      if (field->cpp_type() == field->CPPTYPE_STRING)
        access->SetString(&row, field, (f == 0 ? "uiText_" : "some text of a usual length ") + std::to_string(value));
    }
    const std::string bytes = row.SerializeAsString();
    file += number(bytes.size()) + bytes;
  }
  return file;
}

// 100,000 rows in all.
const std::string& File(const std::string& asset) {
  static const Map<std::string, std::string> files = {
      {"assets/data/excel/foe.bytes", MakeTable<Data::Foe>(20000)},
      {"assets/data/excel/item.bytes", MakeTable<Data::Item>(20000)},
      {"assets/data/excel/equip.bytes", MakeTable<Data::Equip>(20000)},
      {"assets/data/excel/language.bytes", MakeTable<Data::Language>(40000)},
  };
  return files.at(asset);
}

void UseFiles() {
  ResetStatics();
  // The lambda returns a string by value, so each load also pays for a copy of the file. ParseBare
  // reads the static text in place.
  DataManager::DataAssetBundle = [](const std::string& asset) { return File(asset); };
}

template <class Row>
void ParseBare(const std::string& asset, std::vector<std::unique_ptr<Row>>& rows) {
  std::string_view rest = File(asset);
  // Skips the header and the row count, 32 + 2 bytes. The rows are read until the text ends, so
  // the count isn't needed.
  rest.remove_prefix(34);
  while (!rest.empty()) {
    // The bytes go through uint8 because char may be signed, and a byte above 127 would then turn
    // negative. 0x01 and 0x2C give 300.
    const size_t size = static_cast<size_t>(static_cast<uint8>(rest[0])) << 8 | static_cast<uint8>(rest[1]);
    rows.push_back(std::make_unique<Row>());
    rows.back()->ParseFromArray(rest.data() + 2, static_cast<int>(size));
    rest.remove_prefix(2 + size);
  }
}

void BareParsing(benchmark::State& state) {
  // Has the files built before the clock starts, as the first call to File makes all 100,000 rows.
  File("assets/data/excel/foe.bytes");
  for (auto _ : state) {
    std::vector<std::unique_ptr<Data::Foe>> foes;
    std::vector<std::unique_ptr<Data::Item>> items;
    std::vector<std::unique_ptr<Data::Equip>> equips;
    std::vector<std::unique_ptr<Data::Language>> texts;
    ParseBare("assets/data/excel/foe.bytes", foes);
    ParseBare("assets/data/excel/item.bytes", items);
    ParseBare("assets/data/excel/equip.bytes", equips);
    ParseBare("assets/data/excel/language.bytes", texts);
    state.PauseTiming();
    // Freeing the rows is not part of parsing, so it happens while the clock stands still.
    foes.clear(), items.clear(), equips.clear(), texts.clear();
    state.ResumeTiming();
  }
}
BENCHMARK(BareParsing)->Unit(benchmark::kMillisecond);

// At most 1.3 times that.
void LoadTables(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    // Repeated in every iteration so that the four loads find nothing loaded yet.
    UseFiles();
    auto data = DataManager::Instance();
    state.ResumeTiming();
    data->_foeDatas.LoadDatas();
    data->_itemList.LoadDatas();
    data->_equipList.LoadDatas();
    data->_languageList.LoadDatas();
  }
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);

// Under 100 ns.
void LookUpById(benchmark::State& state) {
  UseFiles();
  auto data = DataManager::Instance();
  std::vector<int32> ids;
  SeededRandom random(1);
  for (int i = 0; i < 65536; i++) ids.push_back(random.Range(1, 20001));
  // A first lookup outside the loop, so that any loading it sets off isn't timed.
  data->GetFoeItem(1);
  size_t i = 0;
  // The mask works because there are 65536 ids, a power of two: index 65536 becomes 0 again.
  for (auto _ : state) benchmark::DoNotOptimize(data->GetFoeItem(ids[i++ & 65535]));
}
BENCHMARK(LookUpById);

// Under 200 ns.
void LanguageText(benchmark::State& state) {
  Console::Recording log;
  UseFiles();
  auto data = DataManager::Instance();
  data->loadLanguageDatas();
  data->putLanguageInDictionary();
  std::vector<std::string> keys;
  for (auto row : data->_languageList()) keys.push_back(row->stringid());
  size_t i = 0;
  // Steps of 7919 spread the lookups over the table. With 40,000 keys, which share no factor with
  // it, every key comes up before one repeats.
  for (auto _ : state) benchmark::DoNotOptimize(GetUIText(keys[i = (i + 7919) % keys.size()]));
}
BENCHMARK(LanguageText);

}  // namespace
BENCHMARK_MAIN();
