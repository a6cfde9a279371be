/*
 * Checks the file helpers on real files, in a temporary folder that is named after the process and
 * removed after each test. The fixture doesn't create that folder, since Prepare has to do so
 * itself.
 */
#include "core/ex/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {

struct Files : testing::Test {
  fs::path folder = fs::temp_directory_path() / ("files" + std::to_string(getpid()));
  ~Files() override { fs::remove_all(folder); }
  void Write(const fs::path& path, const char* text) { std::ofstream(path) << text; }
  std::string Read(const fs::path& path) {
    std::string text;
    // Reads the first line only, enough for these one-word files.
    std::getline(std::ifstream(path), text);
    return text;
  }
  size_t Count() { return static_cast<size_t>(std::distance(fs::directory_iterator(folder), {})); }
};

TEST_F(Files, PrepareMakesRoomAndKeepsABackup) {
  fs::path file = folder / "data.bin";
  Ex::Prepare(file, true);
  EXPECT_EQ(Count(), 0u);
  Write(file, "old");
  Ex::Prepare(file, true);
  // One file means that the old one was moved to the backup, not copied.
  ASSERT_EQ(Count(), 1u);
  fs::path backup = *fs::directory_iterator(folder);
  // The time in the name varies, so only its length is compared.
  EXPECT_EQ(backup.filename().string().size(), std::string("data_yyyy-MM-dd-HH-mm-ss.bin").size()) << backup;
  EXPECT_EQ(Read(backup), "old");
  Write(file, "new");
  Ex::Prepare(file, false);
  // Without a backup "new" is deleted, and just the earlier backup remains.
  EXPECT_EQ(Count(), 1u);
}

TEST_F(Files, RenameAndCopy) {
  fs::create_directories(folder);
  Write(folder / "a", "a");
  Write(folder / "b", "b");
  Ex::Rename(folder / "a", "b");
  // A name already taken leaves both files alone.
  EXPECT_EQ(Read(folder / "a"), "a");
  Ex::Rename(folder / "a", "c");
  EXPECT_EQ(Read(folder / "c"), "a");
  Ex::Copy(folder / "c", folder / "new/b");
  Ex::Copy(folder / "b", folder / "new/b");
  EXPECT_EQ(Read(folder / "new/b"), "b");
  Ex::Copy(folder / "b", folder / "new/../b");  // onto itself
  EXPECT_EQ(Read(folder / "b"), "b");
  // A missing source mustn't empty the target.
  Ex::Copy(folder / "none", folder / "b");
  EXPECT_EQ(Read(folder / "b"), "b");
}

}  // namespace
