/*
 * Feeds the data manager from memory: TableFile packs rows written as text into the bytes of a
 * table file, Put stores them by asset name, and the fixture's loader hands them out on request.
 */
#pragma once
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "lang/Text.h"

// A table file of rows in text form: "id: 1 name: 'Rat'".
template <class Row>
std::string TableFile(std::initializer_list<const char*> rows) {
  // Two bytes, high byte first, so a count or row size must stay below 65536.
  auto number = [](size_t value) { return std::string{static_cast<char>(value >> 8), static_cast<char>(value)}; };
  std::string file = std::string(32, 'h') + number(rows.size());
  for (const char* text : rows) {
    Row row;
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &row)) << text;
    const std::string bytes = row.SerializeAsString();
    file += number(bytes.size()) + bytes;
  }
  return file;
}

// Tests on a few small tables. All others are there and empty.
class TablesTest : public testing::Test {
 protected:
  TablesTest() {
    DataManager::DataAssetBundle = [this](const std::string& asset) -> std::optional<std::string> {
      if (auto* file = files.Find(asset)) return *file;
      // 34 zero bytes are a 32-byte header and a row count of 0. Other assets, such as XML, are
      // reported as missing.
      return asset.starts_with("assets/data/excel/") ? std::optional(std::string(34, '\0')) : std::nullopt;
    };
  }
  // The loader captures this fixture, so it must not outlive it.
  ~TablesTest() override { DataManager::DataAssetBundle = nullptr; }

  template <class Row>
  void Put(const std::string& table, std::initializer_list<const char*> rows) {
    files["assets/data/excel/" + Lower(table) + ".bytes"] = TableFile<Row>(rows);
  }

  Map<std::string, std::string> files;
  const Ptr<DataManager> data = DataManager::Instance();
};
