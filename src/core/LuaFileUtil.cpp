#include "core/LuaFileUtil.h"

#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "core/encoding/Digest.h"
#include "core/ex/Bytes.h"
#include "core/ex/Encode.h"
#include "engine/files/Files.h"
#include "lang/Console.h"

namespace fs = std::filesystem;

namespace {

constexpr size_t kDigestLength = 32;
constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

bool Matches(std::string_view name, std::string_view pattern) {
  if (pattern == "*.*") return true;
  if (pattern.empty()) return name.empty();
  if (pattern[0] == '*') return Matches(name, pattern.substr(1)) || (!name.empty() && Matches(name.substr(1), pattern));
  return !name.empty() && (pattern[0] == '?' || pattern[0] == name[0]) && Matches(name.substr(1), pattern.substr(1));
}

struct Content {
  std::vector<fs::path> folders, files;
};
Content ContentOf(const fs::path& folder, std::string_view pattern) {
  Content content;
  for (auto& entry : fs::directory_iterator(folder)) {
    if (entry.is_directory())
      content.folders.push_back(entry.path());
    else if (Matches(entry.path().filename().string(), pattern))
      content.files.push_back(entry.path());
  }
  std::sort(content.folders.begin(), content.folders.end());
  std::sort(content.files.begin(), content.files.end());
  return content;
}

// Returns whether one of the files was to be kept.
bool DeleteBelow(const std::string& root, const fs::path& folder, std::string_view pattern, bool recursive,
                 const LuaFileUtil::Names& keep) {
  if (!fs::is_directory(folder)) return false;
  Content content = ContentOf(folder, pattern);
  bool isKept = false;
  for (auto& file : content.files) {
    std::string name = Replace(LuaFileUtil::FormatPath(file.string()), root, "");
    if (Has(keep, name))
      isKept = true;
    else
      fs::remove(file);
  }
  if (recursive)
    for (auto& below : content.folders) isKept |= DeleteBelow(root, below, pattern, true, keep);
  if (!isKept) fs::remove(folder);
  return isKept;
}

bool StaysInside(const fs::path& name) { return name.is_relative() && !Has(name, ".."); }

void Extract(zip_t* archive, zip_uint64_t index, const std::string& path) {
  std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen_index(archive, index, 0), zip_fclose);
  std::ofstream file(path, std::ios::binary | std::ios::trunc);
  if (!entry || !file) Give("cannot unpack " + path);
  char block[65536];
  zip_int64_t count;
  while ((count = zip_fread(entry.get(), block, sizeof block)) > 0) file.write(block, count);
  file.close();
  if (count < 0 || !file) Give("cannot unpack " + path);
}

}  // namespace

namespace LuaFileUtil {

std::string FormatPath(std::string path) {
  std::replace(path.begin(), path.end(), '\\', '/');
  return path;
}
std::string ToOneUpper(std::string text) {
  if (!text.empty()) text.replace(0, 1, Ex::Upper(text.substr(0, 1)));
  return text;
}

void CreateDirectory(const std::string& path) {
  std::error_code ignored;
  if (!path.empty()) fs::create_directories(path, ignored);
}
void CreateDirectoryByFile(const std::string& file) { CreateDirectory(fs::path(file).parent_path()); }
bool PathExist(const std::string& path) { return fs::is_directory(path); }
bool FileExist(const std::string& file) { return fs::exists(file) && !fs::is_directory(file); }

void CreateFile(const std::string& fileName, std::string_view content, bool bom) {
  if (fileName.empty()) return;
  Guard("CreateFile", [&] {
    CreateDirectoryByFile(fileName);
    ReplaceFile(fileName, bom ? std::string(kByteOrderMark) + std::string(content) : content);
  });
}
void CreateFile(const std::string& fileName, std::string_view content, bool bom, const Names& folders) {
  for (auto& folder : folders)
    if (!folder.empty()) CreateFile(folder + "/" + fileName, content, bom);
}
std::optional<std::string> GetFileBuffer(const std::string& fileName) {
  try {
    if (!fileName.empty()) return ReadFile(fileName);
  } catch (const std::exception& failure) { Console::Error("A file can't be read: " + std::string(failure.what())); }
  return std::nullopt;
}

std::string_view WithoutByteOrderMark(std::string_view text) {
  if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
  return text;
}
std::optional<std::string> GetFileString(const std::string& fileName) {
  auto text = GetFileBuffer(fileName);
  if (text) text = WithoutByteOrderMark(*text);
  return text;
}

void GetFileList(const std::string& folder, std::string_view pattern, Names& folders, Names& files, bool recursive) {
  if (!PathExist(folder)) return;
  Guard("GetFileList", [&] {
    Content content = ContentOf(folder, pattern);
    files.insert(files.end(), content.files.begin(), content.files.end());
    folders.insert(folders.end(), content.folders.begin(), content.folders.end());
    if (recursive)
      for (auto& below : content.folders) GetFileList(below, pattern, folders, files, true);
  });
}

void DeleteFile(const std::string& fileName) {
  if (FileExist(fileName)) fs::remove(fileName);
}
void DeleteFile(const std::string& fileName, const Names& folders) {
  for (auto& folder : folders)
    if (!folder.empty()) DeleteFile(folder + "/" + fileName);
}
void DeleteFiles(const std::string& folder, std::string_view pattern, bool recursive) {
  DeleteFiles(folder, pattern, recursive, {});
}
void DeleteFiles(const std::string& folder, std::string_view pattern, bool recursive, const Names& keep) {
  DeleteBelow(FormatPath(folder), folder, pattern, recursive, keep);
}

void CopyFile(const std::string& source, const std::string& target, bool overwrite) {
  if (!FileExist(source)) return;
  CreateDirectoryByFile(target);
  fs::copy_file(source, target, overwrite ? fs::copy_options::overwrite_existing : fs::copy_options::none);
}
void MoveFile(const std::string& source, const std::string& target, bool overwrite) {
  if (!FileExist(source)) return;
  CreateDirectoryByFile(target);
  if (!overwrite && fs::exists(target)) Give(target + " is there already");
  fs::rename(source, target);
}
void CopyFolder(const std::string& source, const std::string& target, std::string_view pattern,
                std::string_view ignore1, std::string_view ignore2) {
  auto isIgnored = [&](const fs::path& path) {
    std::string name = path.filename();
    auto has = [&](std::string_view text) { return !text.empty() && name.find(text) != std::string::npos; };
    return has(ignore1) || has(ignore2);
  };
  Content content = ContentOf(source, pattern);
  fs::create_directories(target);
  for (auto& file : content.files)
    if (!isIgnored(file)) fs::copy_file(file, target / file.filename(), fs::copy_options::overwrite_existing);
  for (auto& folder : content.folders)
    if (!isIgnored(folder)) CopyFolder(folder, target / folder.filename(), pattern, ignore1, ignore2);
}

std::string GetMD5FromBuffer(std::string_view bytes) { return Md5Text(bytes); }
std::optional<std::string> GetMD5FromFile(const std::string& fileName) {
  auto content = GetFileBuffer(fileName);
  return content ? std::optional(Md5Text(*content)) : std::nullopt;
}

bool UnpackFiles(const std::string& archive, const std::string& folder) {
  CreateDirectory(folder);
  int error = 0;
  std::unique_ptr<zip_t, void (*)(zip_t*)> zip(zip_open(archive.c_str(), ZIP_RDONLY, &error), zip_discard);
  if (!zip) Give("not a zip archive: " + archive);
  for (zip_uint64_t i = 0, count = static_cast<zip_uint64_t>(zip_get_num_entries(zip.get(), 0)); i < count; i++) {
    std::string name = zip_get_name(zip.get(), i, 0);
    if (!StaysInside(name)) {
      Console::Error(archive + " holds " + name + ", which lies outside of its folder");
      continue;
    }
    std::string path = folder + name;
    CreateDirectoryByFile(path);
    if (!name.ends_with('/')) Extract(zip.get(), i, path);
  }
  return true;
}

void UpdateCsv(const std::string& folder, const std::string& name, const std::vector<std::string>& rows,
               const std::string& md5) {
  Console::Info("Table from the server: " + folder + name);
  if (md5.size() < kDigestLength) Give("the digest of table " + name + " is too short");
  if (name.empty() || name == ".." || name.find_first_of("/\\") != std::string::npos) {
    Console::Error("Not the name of a table file: " + name);
    return;
  }
  std::string content = md5.substr(0, kDigestLength);
  auto add = [&](size_t number) {
    auto bytes = Ex::ToBytes(Ex::ReverseInt(static_cast<uint32>(number)));
    content.append(bytes.data(), bytes.size());
  };
  add(rows.size());
  for (auto& row : rows) {
    add(row.size());
    content += row;
  }
  Ex::Encrypt(content, kTableKey, kTableOffset);
  CreateFile(folder + Lower(name), content);  // tables are looked for by their names in lower case
}

std::optional<std::string> Get32MD5FromFile(const std::string& fileName) {
  std::ifstream file(fileName, std::ios::binary);
  std::string digest(kDigestLength, '\0');
  if (!file.read(digest.data(), kDigestLength)) return std::nullopt;
  Ex::Decrypt(digest, kTableKey, kTableOffset);
  return digest;
}

}  // namespace LuaFileUtil
