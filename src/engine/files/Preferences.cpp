/*
 * Holds the preferences in a sorted map in memory and moves them to and from a file with a check
 * sum. All access goes through All, which makes the map and, until a reading has succeeded, tries
 * to load the file again. Setters and deletions touch only the map and set isChanged; Save packs
 * the map and writes the file, then its copy. Load turns to the copy when the first file is absent
 * or damaged.
 */
#include "engine/files/Preferences.h"

#include <bit>
#include <filesystem>
#include <map>
#include <variant>

#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "lang/Console.h"
#include "lang/Hash.h"
#include "lang/Statics.h"

namespace {

using Value = std::variant<int32, float, std::string>;  // the position is stored
using Entries = std::map<std::string, Value, std::less<>>;

Entries* entries = nullptr;
bool isRead = false;  // is there all that the file has?
// Set by changes in memory; cleared by a Save that wrote both files, and at a reset.
bool isChanged = false;

std::string Path() { return Device::persistentPath + "/preferences"; }

// Layout: mark, then each entry as kind, key, value, then a check sum over all before it. Numbers are little-endian,
// texts follow their length.
constexpr std::string_view kMark = "PREF1\n";

void Put(std::string& out, uint32 number) {
  // Lowest byte first, whatever the machine: 258 becomes 02 01 00 00.
  for (int shift = 0; shift < 32; shift += 8) out += static_cast<char>(number >> shift);
}
void Put(std::string& out, std::string_view text) {
  Put(out, static_cast<uint32>(text.size()));
  out += text;
}
uint32 TakeNumber(std::string_view& in) {
  if (in.size() < 4) Give("cut short");
  uint32 number = 0;
  // The step through uint8 matters: where char is signed, 0x80 would otherwise widen to 0xFFFFFF80
  // and spoil the upper bytes.
  for (size_t i = 0; i < 4; i++) number |= static_cast<uint32>(static_cast<uint8>(in[i])) << (8 * i);
  in.remove_prefix(4);
  return number;
}
std::string TakeText(std::string_view& in) {
  uint32 length = TakeNumber(in);
  if (in.size() < length) Give("cut short");
  std::string text(in.substr(0, length));
  in.remove_prefix(length);
  return text;
}

std::string Pack(const Entries& all) {
  std::string out(kMark);
  for (auto& [key, value] : all) {
    out += static_cast<char>(value.index());
    Put(out, key);
    if (auto* number = std::get_if<int32>(&value)) Put(out, static_cast<uint32>(*number));
    if (auto* real = std::get_if<float>(&value)) Put(out, std::bit_cast<uint32>(*real));
    if (auto* text = std::get_if<std::string>(&value)) Put(out, *text);
  }
  // The sum covers the mark and all entries, and Unpack has to hash the same range.
  Put(out, HashOf(out));
  return out;
}

Entries Unpack(std::string_view in) {
  // The length is tested before the last 4 bytes are cut off, so even an empty file is refused
  // properly.
  if (in.size() < kMark.size() + 4 || !in.starts_with(kMark)) Give("not a preference file");
  std::string_view sum = in.substr(in.size() - 4);
  in.remove_suffix(4);
  if (TakeNumber(sum) != HashOf(in)) Give("wrong check sum");
  in.remove_prefix(kMark.size());
  Entries all;
  while (!in.empty()) {
    char kind = in[0];
    in.remove_prefix(1);
    // The key is taken before the value, as Pack wrote them. If a key stood twice, the later value
    // would win.
    Value& value = all[TakeText(in)];
    switch (kind) {
      case 0: value = static_cast<int32>(TakeNumber(in)); break;
      case 1: value = std::bit_cast<float>(TakeNumber(in)); break;
      case 2: value = TakeText(in); break;
      default: Give("unknown kind of entry");
    }
  }
  return all;
}

constexpr const char* kCopy = ".copy";  // for a guest, the only key to his account stands here

// What has been set before the file could be read stays. A damaged file is kept beside for whoever wants to look into
// it.
void Load() {
  const std::string path = Path();
  try {
    // The copy is tried only if the first file is missing or damaged; the break below ends the
    // search at the first that can be unpacked.
    for (const std::string& file : {path, path + kCopy}) {
      const auto content = ReadFile(file);
      if (!content) continue;
      try {
        // merge leaves keys that are already there alone, which is how earlier settings win over
        // the file. Unpack finishes first, so a damaged file adds none of its entries.
        entries->merge(Unpack(*content));
        break;
      } catch (const Abandon& failure) {
        std::error_code ignored;
        // With an error code a failed renaming doesn't throw, and loading goes on to the copy.
        std::filesystem::rename(file, file + ".damaged", ignored);
        Console::Error("Preferences are damaged (" + std::string(failure.what()) + "): the old file is " + file +
                       ".damaged");
      }
    }
    // Also reached when there was no file or none was usable: then there is nothing more to read.
    // A file system error skips it, so the next All tries again.
    isRead = true;
  } catch (const std::filesystem::filesystem_error& failure) {
    Console::Warning("Preferences can't be read now: " + std::string(failure.what()));
  }
}

Entries& All() {
  if (!entries) {
    AtReset([] {
      delete std::exchange(entries, nullptr);
      isRead = isChanged = false;
    });
    entries = new Entries;
  }
  if (!isRead) Load();
  return *entries;
}

template <class T>
void Set(std::string_view key, T value) {
  auto& all = All();
  // The map compares with std::less<>, so the search needs no string; one is made only for a new
  // key.
  auto found = all.find(key);
  if (found == all.end())
    all.emplace(std::string(key), std::move(value));
  else
    found->second = std::move(value);
  isChanged = true;
}

}  // namespace

// The pointer leads into the map. It holds until the entry is deleted or gets a value of another
// type, or the map is reset.
template <class T>
const T* Preferences::Find(std::string_view key) {
  auto found = All().find(key);
  return found == All().end() ? nullptr : std::get_if<T>(&found->second);
}
// The body stands in this file only, so other files can link just these three types.
template const int32* Preferences::Find(std::string_view);
template const float* Preferences::Find(std::string_view);
template const std::string* Preferences::Find(std::string_view);

void Preferences::SetInt(std::string_view key, int32 value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetString(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

int32 Preferences::GetInt(std::string_view key, int32 otherwise) {
  auto* value = Find<int32>(key);
  return value ? *value : otherwise;
}
float Preferences::GetFloat(std::string_view key, float otherwise) {
  auto* value = Find<float>(key);
  return value ? *value : otherwise;
}
std::string Preferences::GetString(std::string_view key, std::string_view otherwise) {
  auto* value = Find<std::string>(key);
  return value ? *value : std::string(otherwise);
}

bool Preferences::HasKey(std::string_view key) { return All().contains(key); }
void Preferences::DeleteKey(std::string_view key) {
  auto found = All().find(key);
  // Deleting what isn't there leaves isChanged alone and causes no writing.
  if (found == All().end()) return;
  All().erase(found);
  isChanged = true;
}
void Preferences::DeleteAll() {
  All().clear();
  isChanged = true;
}

bool Preferences::Save() {
  if (!isChanged) return true;
  // Must come before the test of isRead, since All makes another attempt at loading.
  const Entries& all = All();
  if (!isRead) return false;  // it would wipe out what the file has
  try {
    std::filesystem::create_directories(Device::persistentPath);
    const std::string bytes = Pack(all);
    ReplaceFile(Path(), bytes);
    // Begun only when the first file is complete, so a stop in between leaves one whole file. If
    // either writing fails, isChanged stays set and the next Save writes both again.
    ReplaceFile(Path() + kCopy, bytes);
    isChanged = false;
  } catch (const std::exception& failure) {
    Console::Error("Preferences are not saved: " + std::string(failure.what()));
  }
  return !isChanged;
}
