/*
 * Checks that saved preferences survive a restart, a damaged file, an unreadable file and a failed
 * save. A restart is played by ResetStatics, which drops the values in memory so that the next
 * read comes from disk. The tests work on the real file and on its neighbours ending in ".new" and
 * ".damaged". Both backends pass the same checks, and the scrambled one is also compared with what
 * is really stored.
 */
#include "engine/files/Preferences.h"

#include <filesystem>
#include <fstream>

#include "core/QevPlayerPrefs.h"
#include "core/encoding/ExEncrypt.h"
#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "lang/Statics.h"

namespace {

std::string File() { return Device::persistentPath + "/preferences"; }
// The length is given because the text has a zero byte in second place, where it would otherwise
// end.
const std::string kOdd("a\0\xED\xA0\x80\xEF\xBF\xBFz\U0001F600", 13);  // U+0000, a lone surrogate, U+FFFF, a pair

void CheckBackend(IPrefs& prefs) {
  EXPECT_EQ(prefs.GetInt("none", 7), 7);
  EXPECT_FALSE(prefs.HasKey("none"));
  prefs.SetBool("bool", true);
  // A stored 0 must differ from a missing key, so it is read back below with 5 as the default.
  prefs.SetInt("int", 0);
  prefs.SetLong("long", -1);
  prefs.SetFloat("float", 1.5f);
  prefs.SetString("text", kOdd);
  prefs.SetString(kOdd, "odd key");
  prefs.Save();
  ResetStatics();  // a restart
  EXPECT_TRUE(prefs.GetBool("bool", false));
  EXPECT_EQ(prefs.GetInt("int", 5), 0);
  EXPECT_EQ(prefs.GetLong("long", 5), -1);
  EXPECT_EQ(prefs.GetFloat("float", 5), 1.5f);
  EXPECT_EQ(prefs.GetString("text", ""), kOdd);
  EXPECT_EQ(prefs.GetString(kOdd, ""), "odd key");
  // A value of another type gives the default and is not converted.
  EXPECT_EQ(prefs.GetLong("text", 3), 3);
  EXPECT_EQ(prefs.GetInt("text", 3), 3);
  prefs.DeleteKey("text");
  EXPECT_FALSE(prefs.HasKey("text"));
  prefs.DeleteAll();
  EXPECT_EQ(prefs.GetFloat("float", 5), 5);
}

TEST(Preferences, BothBackendsKeepEveryValue) {
  NormalPrefs plain;
  CheckBackend(plain);
  EncryptPrefs scrambled;
  CheckBackend(scrambled);
}

TEST(Preferences, ScrambledEntriesDoNotReadAsTheirValues) {
  auto prefs = QevPlayerPrefs::Instance();
  prefs->SetString("ab", "xy");
  prefs->SetInt("n", 0);
  // Keys and texts are stored with each character moved on by one, so "ab" is found as "bc" and
  // "xy" as "yz".
  EXPECT_EQ(Preferences::GetString("bc"), "yz");
  EXPECT_NE(Preferences::GetInt("o"), 0);
  // The wrapper scrambles the name it is asked for as well, so the stored form of a key is not a
  // key to it.
  EXPECT_FALSE(prefs->HasKey("bc"));
}

TEST(Preferences, OnlyTheOwnerCanReadTheFile) {
  Preferences::SetInt("a", 1);
  Preferences::Save();
  using std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(File()).permissions(), perms::owner_read | perms::owner_write);
}

TEST(Preferences, ADamagedFileIsSetAsideForItsCopy) {
  Preferences::SetInt("a", 1);
  Preferences::Save();
  std::string good = *ReadFile(File());
  // Empty, one byte short, one byte too long and foreign; the last one, added below, has the right
  // length but a single flipped bit.
  std::vector<std::string> damaged = {"", good.substr(0, good.size() - 1), good + "x", "something else entirely"};
  damaged.push_back(good);
  damaged.back()[8] ^= 1;
  // Goes up with each round, which shows that the copy holds the latest save and not the one
  // before it.
  int32 saved = 1;
  for (auto& content : damaged) {
    // The reset has to come before the read, or the value would come from memory and the damage
    // would go unnoticed.
    ResetStatics();
    ReplaceFile(File(), content);
    Console::Recording console;
    EXPECT_EQ(Preferences::GetInt("a", 5), saved);
    EXPECT_TRUE(console.Has("Preferences are damaged"));
    EXPECT_EQ(ReadFile(File() + ".damaged"), content);
    ResetStatics();
    EXPECT_EQ(Preferences::GetInt("a", 5), saved) << "nothing was saved since";
    Preferences::SetInt("a", ++saved);
    Preferences::Save();
    ResetStatics();
    EXPECT_EQ(Preferences::GetInt("a"), saved);
  }
}

TEST(Preferences, AFileThatCantBeReadNowLosesNothing) {
  Preferences::SetInt("a", 1);
  Preferences::Save();
  ResetStatics();
  const std::string aside = File() + ".aside";
  std::filesystem::rename(File(), aside);
  std::filesystem::create_directory(File());  // can be opened, but not read
  // Failing to read is not damage: the default is given for now, and the file is neither set aside
  // nor given up.
  EXPECT_EQ(Preferences::GetInt("a", 5), 5);
  Preferences::SetInt("b", 2);
  Preferences::Save();
  std::filesystem::remove(File());
  std::filesystem::rename(aside, File());
  // There was no reset in between, so the file is tried again by itself. The next save then joins
  // the old a = 1 with the new b = 2, which gives 12.
  EXPECT_EQ(Preferences::GetInt("a", 5), 1);
  Preferences::Save();
  ResetStatics();
  EXPECT_EQ(Preferences::GetInt("a") * 10 + Preferences::GetInt("b"), 12);
}

TEST(Preferences, ASaveThatFailsOrBreaksOffKeepsTheOldFile) {
  Preferences::SetInt("a", 1);
  Preferences::Save();
  Preferences::SetInt("a", 2);
  std::string beside = File() + ".new";
  // A folder stands where the new content would be written, so the save fails before it touches
  // the old file.
  std::filesystem::create_directory(beside);
  Console::Recording console;
  EXPECT_FALSE(Preferences::Save());
  EXPECT_TRUE(console.Has("Preferences are not saved"));
  ResetStatics();
  EXPECT_EQ(Preferences::GetInt("a"), 1);
  std::filesystem::remove(beside);
  // What an interrupted save left behind must not hinder the next one.
  std::ofstream(beside) << "half of";
  Preferences::SetInt("a", 3);
  EXPECT_TRUE(Preferences::Save());
  ResetStatics();
  EXPECT_EQ(Preferences::GetInt("a"), 3);
}

}  // namespace
